#pragma once
#include "engine/base/math.h"
#include "engine/classes/type.h"

#include <cstring>
#include <functional>

// The one table of classes. Content, saves, wire records, wired buttons, animation events, cloning and windows by name
// all find a class, a field or an operation here, and nothing else looks at names.
namespace engine {

enum class Write : uint8_t { UnlessDefault, Always, Never };

// How records of a class are written into saves.
enum class SaveForm : uint8_t {
    Keyed,       // a map of the fields that have a key (the usual form)
    Named,       // a map of all fields by their names
    PackedInt,   // one number made of the fields' bits
    PackedArray, // a short array of numbers
    Tagged,      // [class id, map], so that a sub-class comes back as itself; inherited fields are written too
};

// A pointer to an operation of some class, or a small lambda, and how to call it. Not std::function, since thousands of
// these are made and each kind would cost its own code.
template <class... Args> class Operation {
public:
    Operation() = default;
    template <class F> Operation(F operation, void (*thunk)(const void* operation, Args...)) : thunk(thunk) {
        static_assert(sizeof operation <= sizeof stored && std::is_trivially_copyable_v<F>);
        std::memcpy(stored, &operation, sizeof operation);
    }
    explicit operator bool() const { return thunk; }
    void operator()(Args... args) const { thunk(stored, args...); }

private:
    void (*thunk)(const void* operation, Args...) = nullptr;
    alignas(void*) std::byte stored[2 * sizeof(void*)] = {};
};

struct Field {
    std::string name;
    const Type* type;
    ptrdiff_t offset = 0;
    // Set instead of an offset where reading or writing the field is an operation.
    Operation<void*, void*> get;       // (object, into)
    Operation<void*, const void*> set; // (object, from)

    std::string key; // in saves and on the wire; empty: not written there
    Write write = Write::UnlessDefault;
    bool changesByItself = false;
    const Type* writeAs = nullptr; // null: as it is
    int mask = 0x7fffffff, shift = 0, index = -1;

    Field& Key(std::string k, Write w = Write::UnlessDefault) {
        key = std::move(k);
        write = w;
        return *this;
    }
    // The clock, the device or the program changes it, and not what somebody does.
    Field& ByItself() {
        changesByItself = true;
        return *this;
    }
    template <class T> Field& As() {
        writeAs = &TypeOf<T>();
        return *this;
    }
    // Bits and place in a packed record.
    Field& Packed(int atIndex, int itsShift = 0, int itsMask = 0x7fffffff) {
        index = atIndex;
        shift = itsShift;
        mask = itsMask;
        return *this;
    }
};

// A field of one object, whether it is plain memory or a pair of operations: read or change Data(), then call Store().
class FieldValue {
public:
    // `object` points to the part of the class that declared the field (see Class::ForEachField).
    FieldValue(const Field& field, void* object);
    void* Data() { return data; }
    void Store();

private:
    const Field& field;
    void* object;
    std::optional<Value> copy;
    void* data;
};

// An operation that can be called by its name.
struct Method {
    std::string name;
    const Type* argument;               // null: takes none
    Operation<void*, const void*> call; // (object, argument)
};

class Class {
public:
    const std::string& Name() const { return name; } // "Teams.TeamsController"
    std::string_view ShortName() const;              // "TeamsController"
    std::type_index Id() const { return id; }
    bool IsA(const Class& base) const;
    bool CanCreate() const { return createRecord || createShared || createWatched; }

    // Own fields in the order of their declaration.
    const std::vector<Field>& Fields() const { return fields; }
    const std::vector<Method>& Methods() const { return methods; }
    struct BaseLink {
        const Class* base;
        ptrdiff_t offset;
    };
    const std::vector<BaseLink>& Bases() const { return bases; }
    // Every field, inherited ones first: visit(field, part) with the part of `whole` that the field belongs to.
    template <class F> void ForEachField(void* whole, F&& visit) const {
        for (const BaseLink& link : bases) link.base->ForEachField(static_cast<char*>(whole) + link.offset, visit);
        for (const Field& field : fields) visit(field, whole);
    }
    struct Found {
        const Field* field = nullptr;
        void* part = nullptr;
        explicit operator bool() const { return field; }
    };
    Found FindField(void* whole, std::string_view name) const;
    Found FindKey(void* whole, std::string_view key, bool inherited) const;

    // Calls an operation of the object, own or inherited; the argument is converted from a text where it must be. False
    // when there is no such operation or the argument doesn't fit. What the operation throws passes on.
    bool Call(void* whole, std::string_view method, const Any& argument = {}) const;
    bool HasMethod(std::string_view method) const;

    std::shared_ptr<void> Create() const;
    // The same for classes of watched objects that somebody else will own.
    Watched* CreateWatched() const { return createWatched ? createWatched() : nullptr; }

    int classId = 0; // in tagged records
    SaveForm saveForm = SaveForm::Keyed;
    std::vector<const Class& (*)()> subClasses; // that may stand in this class's place in a save
    bool mayBeNone = false; // in a save a null, or a text of older versions, reads as none instead of a new record
    Operation<void*> beforeWrite, afterRead;
    std::function<bool(void* value, std::string_view text)> parse; // for short texts in layouts
    std::function<std::string(const void* value)> print;
    int order = 0;       // components with a lower one have their per-frame hooks first
    uint32_t hooks = 0;  // which hooks a component class has (see Component)
    bool window = false; // the base of windows: what their layouts leave out is made for them
    bool IsWindow() const;
    // Components that are added with this one, unless the object has one of the wanted sort.
    struct Need {
        const Class& (*wanted)();
        const Class& (*added)();
    };
    std::vector<Need> needs;

protected:
    friend class Classes;
    explicit Class(std::type_index id);
    ~Class();
    engine::Field& AddField(std::string fieldName, const Type& type);
    void AddMethod(std::string methodName, const Type* argument, Operation<void*, const void*> call);
    void AddBase(const Class& base, ptrdiff_t offset);

    std::string name;
    std::type_index id;
    std::vector<BaseLink> bases;
    std::vector<Field> fields;
    std::vector<Method> methods;
    std::shared_ptr<void> (*createShared)() = nullptr; // by those who know their owners; others need less code
    void* (*createRecord)() = nullptr;
    void (*destroyRecord)(void*) = nullptr;
    Watched* (*createWatched)() = nullptr;
};

// What a class says of itself:
//     static void Describe(ClassInfo<RewardDialog>& c) {
//         c.Base<BaseDialog>();
//         FIELDS(c, titleText, icon);
//         c.Field("count", &RewardDialog::count).Key("c");
//         METHODS(c, OnCollectClick, OnSkip);
//     }
// A class without Describe is like its nearest described base; so a base that references ask for needs one. Values that
// can't have a static member are described by a free Describe(ClassInfo<Vector2>&) beside them.
template <class T> class ClassInfo : public Class {
public:
    using Described = T;

    ClassInfo() : Class(typeid(T)) {
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            if constexpr (std::derived_from<T, Watched>)
                createWatched = []() -> Watched* { return new T(); };
            else if constexpr (requires(T & record) { record.weak_from_this(); })
                createShared = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
            else {
                createRecord = []() -> void* { return new T(); };
                destroyRecord = [](void* r) { delete static_cast<T*>(r); };
            }
        }
    }

    template <class B> void Base() {
        static_assert(std::derived_from<T, B>);
        // Where the base's part starts; any address serves to ask, since no object is touched.
        T* probe = reinterpret_cast<T*>(uintptr_t(0x10000));
        AddBase(ClassOf<B>(), reinterpret_cast<char*>(static_cast<B*>(probe)) - reinterpret_cast<char*>(probe));
    }

    template <class V, class C> engine::Field& Field(std::string name, V C::*declared) {
        V T::*const member = declared; // it may stand in a base that isn't described
        static_assert(sizeof member == sizeof(ptrdiff_t));
        engine::Field& f = AddField(std::move(name), TypeOf<V>());
        std::memcpy(&f.offset, &member, sizeof f.offset);
        return f;
    }
    // A property: Count() and SetCount(v).
    template <class G, class S> engine::Field& Property(std::string name, G getter, S setter) {
        using V = std::decay_t<std::invoke_result_t<G, T&>>;
        engine::Field& f = AddField(std::move(name), TypeOf<V>());
        f.get = {getter, [](const void* g, void* o, void* into) {
                     *static_cast<V*>(into) = std::invoke(*static_cast<const G*>(g), *static_cast<T*>(o));
                 }};
        f.set = {setter, [](const void* s, void* o, const void* from) {
                     std::invoke(*static_cast<const S*>(s), *static_cast<T*>(o), *static_cast<const V*>(from));
                 }};
        return f;
    }

    template <class R, class C> void Method(std::string name, R (C::*operation)()) {
        AddMethod(std::move(name), nullptr, {operation, [](const void* m, void* o, const void*) {
                                                 (static_cast<T*>(o)->**static_cast<R (C::*const*)()>(m))();
                                             }});
    }
    template <class R, class C, class A> void Method(std::string name, R (C::*operation)(A)) {
        using V = std::decay_t<A>;
        AddMethod(std::move(name), &TypeOf<V>(),
                  {operation, [](const void* m, void* o, const void* argument) {
                       (static_cast<T*>(o)->**static_cast<R (C::*const*)(A)>(m))(*static_cast<const V*>(argument));
                   }});
    }

    void Order(int value) { order = value; }
    void Window() { window = true; }
    template <class C, class Wanted = C> void Needs() { needs.push_back({&ClassOf<Wanted>, &ClassOf<C>}); }
    // For saves.
    void Form(SaveForm form) { saveForm = form; }
    void Id(int value) { classId = value; }
    void MayBeNone() { mayBeNone = true; }
    template <class S> void SubClass() { subClasses.push_back(&ClassOf<S>); }
    void BeforeWrite(void (T::*operation)()) { beforeWrite = Hook(operation); }
    void AfterRead(void (T::*operation)()) { afterRead = Hook(operation); }
    void Text(bool (*parseText)(T&, std::string_view), std::string (*printText)(const T&)) {
        parse = [parseText](void* o, std::string_view text) { return parseText(*static_cast<T*>(o), text); };
        print = [printText](const void* o) { return printText(*static_cast<const T*>(o)); };
    }

private:
    static Operation<void*> Hook(void (T::*operation)()) {
        return {operation,
                [](const void* m, void* o) { (static_cast<T*>(o)->**static_cast<void (T::*const*)()>(m))(); }};
    }
};

// The classes that can be found by name. Each subsystem adds its own in one function that main calls.
class Classes {
public:
    template <class T> static void Add(std::string name) { Add(const_cast<Class&>(ClassOf<T>()), std::move(name)); }
    // Null when there is none; a short name serves while only one class has it.
    static const Class* Find(std::string_view name);
    static const Class* Find(const std::type_info& type);
    template <class T> static const Class* Of(const T& object) { return Find(typeid(object)); }
    static std::vector<const Class*> DerivedFrom(const Class& base);

private:
    template <class T> friend const Class& ClassOf();
    static void Add(Class& itsClass, std::string name);
    static void Know(const Class& itsClass);
};

// Which component hooks a class has; defined with Component.
template <class T> uint32_t HooksOf();

namespace detail {

template <class T, class B> void InheritFrom(ClassInfo<T>& c, void (*)(ClassInfo<B>&)) { c.template Base<B>(); }

template <class T> void DescribeClass(ClassInfo<T>& c) {
    if constexpr (requires { T::Describe(c); })
        T::Describe(c);
    else if constexpr (requires { &T::Describe; })
        InheritFrom(c, &T::Describe);
    else if constexpr (requires { Describe(c); })
        Describe(c);
    else
        static_assert(std::derived_from<T, Watched>, "a record needs a Describe");
}

} // namespace detail

class Component;

template <class T> const Class& ClassOf() {
    static const ClassInfo<T>* const info = [] {
        auto* c = new ClassInfo<T>(); // stays for the life of the process
        if constexpr (std::is_base_of_v<Component, T>) c->hooks = HooksOf<T>();
        detail::DescribeClass(*c);
        Classes::Know(*c);
        return c;
    }();
    return *info;
}

// What nearly everybody asks for is compiled once.
void Describe(ClassInfo<Vector2>&);
void Describe(ClassInfo<Vector3>&);
void Describe(ClassInfo<Rect>&);
void Describe(ClassInfo<Color>&);
extern template const Class& ClassOf<Vector2>();
extern template const Class& ClassOf<Vector3>();
extern template const Class& ClassOf<Color>();

// A copy with everything it holds; references still point where they did.
std::shared_ptr<void> CopyRecord(const void* whole, const Class& itsClass);
template <class T> Shared<T> CopyOf(const T& object) {
    const Class* itsClass = &ClassOf<T>();
    if (const Class* ofObject = Classes::Of(object)) itsClass = ofObject;
    const void* whole;
    if constexpr (std::is_polymorphic_v<T>)
        whole = dynamic_cast<const void*>(&object);
    else
        whole = &object;
    Shared<T> copy;
    TypeOf<Shared<T>>().Adopt(&copy, CopyRecord(whole, *itsClass), *itsClass);
    return copy;
}
// Copies all described fields; values inside Shared are copied too.
void CopyFields(void* to, const void* from, const Class& itsClass);
// Every reference in a value, however deep: visit(type, ref).
void ForEachRef(const Type& type, void* value, const std::function<void(const Type&, void*)>& visit);

} // namespace engine

// In a Describe: fields or operations that are known by their own names, up to 64 a line.
#define FIELDS(c, ...) DESCRIBE_ALL(DESCRIBE_EACH(c, Field, __VA_ARGS__))
#define METHODS(c, ...) DESCRIBE_ALL(DESCRIBE_EACH(c, Method, __VA_ARGS__))

// The preprocessor has no loops: each further look at the text takes one more name.
#define DESCRIBE_EACH(c, Kind, name, ...)                                                                              \
    c.Kind(#name, &std::remove_reference_t<decltype(c)>::Described::name)                                              \
        __VA_OPT__(; DESCRIBE_NEXT DESCRIBE_LATER(c, Kind, __VA_ARGS__))
#define DESCRIBE_NEXT() DESCRIBE_EACH
#define DESCRIBE_LATER ()
#define DESCRIBE_ALL(...) DESCRIBE_16(DESCRIBE_16(DESCRIBE_16(DESCRIBE_16(__VA_ARGS__))))
#define DESCRIBE_16(...) DESCRIBE_4(DESCRIBE_4(DESCRIBE_4(DESCRIBE_4(__VA_ARGS__))))
#define DESCRIBE_4(...) DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(__VA_ARGS__))))
#define DESCRIBE_1(...) __VA_ARGS__
