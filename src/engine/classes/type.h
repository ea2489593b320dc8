#pragma once
#include "engine/base/any.h"
#include "engine/base/ref.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <tsl/ordered_map.h>
#include <typeindex>
#include <vector>

// How a value of any C++ type is held, so that one reader or writer serves them all without being a template.
namespace engine {

class Class;
class Asset;

// A map that keeps the order in which its entries came.
template <class K, class V> using OrderedMap = tsl::ordered_map<K, V>;

enum class Kind : uint8_t {
    Bool,
    Byte,  // 8 bits without sign
    Short, // 16 bits
    Int,   // 32 bits
    Long,  // 64 bits
    Float,
    Double,
    Text,     // std::string
    Enum,     // with names; `size` bytes
    Record,   // a described class by value
    List,     // std::vector
    Map,      // OrderedMap
    Nullable, // std::optional
    Shared,   // Shared<T>: a value of its own that may be none; a class may stand for its base
    Ref,      // Ref<T> to an object, component or asset
};

// The names of an enum. Declare beside the enum:
//     inline void Describe(EnumNames<Color>& e) { e.Add("Red", Color::Red); ... }
class EnumTable {
public:
    // Null when the table doesn't know the value.
    const std::string* NameOf(int64_t value) const;
    std::optional<int64_t> ValueOf(std::string_view name, bool ignoreCase = false) const;
    const std::vector<std::pair<std::string, int64_t>>& All() const { return entries; }

protected:
    std::vector<std::pair<std::string, int64_t>> entries;
};

template <class E> class EnumNames : public EnumTable {
public:
    EnumNames& Add(std::string name, E value) {
        entries.emplace_back(std::move(name), int64_t(value));
        return *this;
    }
};

// One of these exists for each type in use. The operations of other kinds are null.
struct Type {
    Kind kind;
    uint32_t size, alignment;
    std::type_index id;
    void (*construct)(void* place);
    void (*destroy)(void* value);
    void (*copy)(void* to, const void* from);

    const Type* item = nullptr;            // of List, Map, Nullable, and Shared to anything but a described class
    const Type* key = nullptr;             // of Map
    const Class& (*record)() = nullptr;    // of Record, and of Shared and Ref to a described class
    const EnumTable& (*names)() = nullptr; // of Enum, if it has names

    // List; `add` appends a default value.
    size_t (*count)(const void* list) = nullptr; // also of Map
    void* (*at)(void* list, size_t index) = nullptr;
    void* (*add)(void* list) = nullptr;
    void (*clear)(void* list) = nullptr; // also of Map; Nullable and Shared become none
    void (*reserve)(void* list, size_t count) = nullptr;
    // Map: entries in their order; `entry` finds or makes the value of a key.
    const void* (*keyAt)(const void* map, size_t index) = nullptr;
    void* (*valueAt)(void* map, size_t index) = nullptr;
    void* (*entry)(void* map, const void* key) = nullptr;
    // Nullable and Shared: the value inside or null; `make` puts a default one there (null for an abstract class).
    void* (*inside)(void* holder) = nullptr;
    void* (*make)(void* holder) = nullptr;
    // Shared to a described class: the object as its own class sees it.
    const std::type_info& (*insideType)(const void* holder) = nullptr;
    void* (*insideWhole)(const void* holder) = nullptr;
    // The same: takes over an object of any class that fits; none if it doesn't.
    void Adopt(void* holder, std::shared_ptr<void> whole, const Class& itsClass) const;
    // Ref: what it points to (null when none), and pointing it elsewhere; false if the object isn't a T.
    Watched* (*target)(const void* ref) = nullptr;
    bool (*point)(void* ref, Watched* target) = nullptr;
};

template <class T> const Type& TypeOf();
template <class T> const Class& ClassOf();
void* ConvertToBase(void* whole, const Class& itsClass, const Class& base);

// A value of a type that is only known at run time.
class Value {
public:
    explicit Value(const Type& type);
    ~Value();
    Value(const Value&) = delete;
    const Type& GetType() const { return type; }
    void* Data() { return data; }

private:
    const Type& type;
    void* data;
    alignas(std::max_align_t) std::byte small[64];
};

// Numbers of every kind, as one. Not for texts and the like.
int64_t ReadWhole(const Type& type, const void* value);
double ReadNumber(const Type& type, const void* value);
// Clamped to what the type can hold.
void WriteWhole(const Type& type, void* value, int64_t whole);
void WriteNumber(const Type& type, void* value, double number);

// Values as people write them in layouts: true, 12, 0.5, a text, an enum's name (several with |), "10,20", "#ffcc00",
// lists separated by ";". False when the text doesn't fit; the value is then unchanged. References aren't texts.
bool ParseValue(const Type& type, void* value, std::string_view text);
std::string PrintValue(const Type& type, const void* value);

namespace detail {

template <class T> struct Of {
    static constexpr bool list = false, map = false, nullable = false, shared = false, ref = false;
};
template <class T> struct Of<std::vector<T>> : Of<void> {
    static_assert(!std::same_as<T, bool>, "items of std::vector<bool> have no address; use std::vector<uint8_t>");
    static constexpr bool list = true;
    using Item = T;
};
template <class K, class V> struct Of<OrderedMap<K, V>> : Of<void> {
    static constexpr bool map = true;
    using Key = K;
    using Item = V;
};
template <class T> struct Of<std::optional<T>> : Of<void> {
    static constexpr bool nullable = true;
    using Item = T;
};
template <class T> struct Of<Shared<T>> : Of<void> {
    static constexpr bool shared = true;
    using Item = T;
};
template <class T> struct Of<Ref<T>> : Of<void> {
    static constexpr bool ref = true;
    using Item = T;
};

template <class T>
constexpr bool IsPlain = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::same_as<T, std::string> || Of<T>::list ||
                         Of<T>::map || Of<T>::nullable || Of<T>::shared || Of<T>::ref;

template <class T> constexpr Kind KindOf() {
    if constexpr (std::same_as<T, bool>)
        return Kind::Bool;
    else if constexpr (std::is_enum_v<T>)
        return Kind::Enum;
    else if constexpr (std::is_integral_v<T>)
        return sizeof(T) == 1 ? Kind::Byte : sizeof(T) == 2 ? Kind::Short : sizeof(T) == 4 ? Kind::Int : Kind::Long;
    else if constexpr (std::same_as<T, float>)
        return Kind::Float;
    else if constexpr (std::same_as<T, double>)
        return Kind::Double;
    else if constexpr (std::same_as<T, std::string>)
        return Kind::Text;
    else if constexpr (Of<T>::list)
        return Kind::List;
    else if constexpr (Of<T>::map)
        return Kind::Map;
    else if constexpr (Of<T>::nullable)
        return Kind::Nullable;
    else if constexpr (Of<T>::shared)
        return Kind::Shared;
    else if constexpr (Of<T>::ref)
        return Kind::Ref;
    else
        return Kind::Record;
}

template <class E> const EnumTable& NamesOf() {
    static const EnumNames<E> names = [] {
        EnumNames<E> n;
        Describe(n);
        return n;
    }();
    return names;
}

// Many types differ only in what they point to. One of each such family serves the others, so that what is done to
// them is compiled once; nobody else gets to see it as another type.
template <class T> struct Alike { using Type = T; };
template <class T>
requires std::is_enum_v<T>
struct Alike<T> {
    using Type = std::underlying_type_t<T>;
};
template <class T> struct Alike<Ref<T>> { using Type = Ref<Watched>; };
template <class T> struct Alike<Shared<T>> { using Type = std::shared_ptr<void>; };
template <class T> struct Alike<std::vector<T>> { using Type = std::vector<typename Alike<T>::Type>; };
template <class K, class V> struct Alike<OrderedMap<K, V>> { using Type = OrderedMap<K, typename Alike<V>::Type>; };

template <class T> void Construct(void* p) { new (p) T(); }
template <class T> void Destroy(void* p) { static_cast<T*>(p)->~T(); }
template <class T> void Copy(void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
template <class T> size_t Count(const void* p) { return static_cast<const T*>(p)->size(); }
template <class T> void Clear(void* p) { static_cast<T*>(p)->clear(); }

template <class T> void AddListTo(Type& t) {
    t.count = Count<T>;
    t.clear = Clear<T>;
    t.at = [](void* p, size_t i) -> void* { return &(*static_cast<T*>(p))[i]; };
    t.add = [](void* p) -> void* { return &static_cast<T*>(p)->emplace_back(); };
    t.reserve = [](void* p, size_t n) { static_cast<T*>(p)->reserve(n); };
}
template <class T> void AddMapTo(Type& t) {
    t.count = Count<T>;
    t.clear = Clear<T>;
    t.keyAt = [](const void* p, size_t i) -> const void* { return &(static_cast<const T*>(p)->begin() + i)->first; };
    t.valueAt = [](void* p, size_t i) -> void* { return &(static_cast<T*>(p)->begin() + i).value(); };
    t.entry = [](void* p, const void* key) -> void* {
        return &(*static_cast<T*>(p))[*static_cast<const typename Of<T>::Key*>(key)];
    };
}
void AddSharedTo(Type& t);
void* MakeRecord(void* shared, const Class& itsClass);

template <class T> Type MakeType() {
    using A = typename Alike<T>::Type;
    static_assert(sizeof(A) == sizeof(T) && alignof(A) == alignof(T));
    Type t{KindOf<T>(), sizeof(T), alignof(T), typeid(T), nullptr, Destroy<A>, nullptr};
    if constexpr (std::is_default_constructible_v<T>) t.construct = Construct<A>;
    if constexpr (std::is_copy_assignable_v<T>) t.copy = Copy<A>;

    if constexpr (Of<T>::list) {
        t.item = &TypeOf<typename Of<T>::Item>();
        AddListTo<A>(t);
    } else if constexpr (Of<T>::map) {
        t.key = &TypeOf<typename Of<T>::Key>();
        t.item = &TypeOf<typename Of<T>::Item>();
        AddMapTo<A>(t);
    } else if constexpr (Of<T>::nullable) {
        t.item = &TypeOf<typename Of<T>::Item>();
        t.clear = [](void* p) { static_cast<T*>(p)->reset(); };
        t.inside = [](void* p) -> void* {
            T& holder = *static_cast<T*>(p);
            return holder ? &*holder : nullptr;
        };
        t.make = [](void* p) -> void* { return &static_cast<T*>(p)->emplace(); };
    } else if constexpr (Of<T>::shared) {
        using Item = typename Of<T>::Item;
        AddSharedTo(t);
        if constexpr (std::is_default_constructible_v<Item>)
            t.make = [](void* p) -> void* {
                if constexpr (IsPlain<Item> || requires(Item & item) { item.weak_from_this(); })
                    return (*static_cast<T*>(p) = std::make_shared<Item>()).get();
                else
                    return MakeRecord(p, ClassOf<Item>());
            };
        if constexpr (IsPlain<Item>) {
            t.item = &TypeOf<Item>();
        } else {
            t.record = &ClassOf<Item>;
            t.insideType = [](const void* p) -> const std::type_info& {
                return typeid(*static_cast<const T*>(p)->get());
            };
            t.insideWhole = [](const void* p) -> void* {
                Item* item = static_cast<const T*>(p)->get();
                if constexpr (std::is_polymorphic_v<Item>)
                    return dynamic_cast<void*>(item);
                else
                    return item;
            };
        }
    } else if constexpr (Of<T>::ref) {
        using Item = typename Of<T>::Item;
        // Interfaces have no description: anything that implements them fits.
        if constexpr (std::derived_from<Item, Watched>) t.record = &ClassOf<Item>;
        t.target = [](const void* p) -> Watched* {
            if constexpr (std::derived_from<Item, Watched>)
                return static_cast<const T*>(p)->Get();
            else
                return dynamic_cast<Watched*>(static_cast<const T*>(p)->Get());
        };
        t.point = [](void* p, Watched* target) {
            Item* item = dynamic_cast<Item*>(target);
            *static_cast<T*>(p) = T(item);
            return item || !target;
        };
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (requires(EnumNames<T> & names) { Describe(names); }) t.names = &NamesOf<T>;
    } else if constexpr (!IsPlain<T>) {
        t.record = &ClassOf<T>;
    }
    return t;
}

} // namespace detail

template <class T> const Type& TypeOf() {
    static const Type type = detail::MakeType<T>();
    return type;
}

} // namespace engine
