/*
 * Keeps the process-wide table that finds classes by name or by C++ type, and uses their
 * descriptions to create, search, call, copy and walk objects known only by untyped addresses. A
 * class enters the type map when its description is first built, and the name map when it is added
 * under a name. Inheritance is a list of base links with byte offsets, so the recursive functions
 * shift the address on their way to each base. Field values pass through FieldValue, which makes
 * plain members and getter and setter pairs look alike, provided that Store follows a change.
 */
#include "engine/classes/class_info.h"
#include "engine/base/log.h"
#include "engine/text/pieces.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

struct Table {
    std::unordered_map<std::string, const Class*> byName;
    std::unordered_map<std::type_index, const Class*> byType;
    std::vector<const Class*> inOrder; // as they were added
};

Table& TheTable() {
    static Table* table = new Table; // outlives every static that looks something up
    return *table;
}

} // namespace

// typeid sees the object's real class here, not Watched. A class that was described but never
// added has an empty name and gets the placeholder.
std::string Watched::LogName() const {
    const Class* itsClass = Classes::Find(typeid(*this));
    return itsClass && !itsClass->Name().empty() ? itsClass->Name() : "(class without a name)";
}

void Classes::Know(const Class& itsClass) { TheTable().byType.emplace(itsClass.Id(), &itsClass); }

// Adding a class again under the name it has does nothing. A name already taken is logged and
// leaves the class as it was.
void Classes::Add(Class& itsClass, std::string name) {
    Table& table = TheTable();
    if (itsClass.name == name) return;
    if (!table.byName.emplace(name, &itsClass).second) {
        Log::Error("two classes are named " + name);
        return;
    }
    const std::string_view shortName = AfterLast(name, '.');
    if (shortName != name) {
        // Null marks a short name that several classes have.
        const auto [at, isNew] = table.byName.emplace(shortName, &itsClass);
        // After "Teams.Panel", adding "Shop.Panel" sets "Panel" to null, so Find fails for it
        // while both full names still work. A class whose full name is just "Panel" keeps the
        // entry.
        if (!isNew && at->second && at->second->name != shortName) at->second = nullptr;
    }
    itsClass.name = std::move(name);
    table.inOrder.push_back(&itsClass);
}

const Class* Classes::Find(std::string_view name) {
    const auto at = TheTable().byName.find(std::string(name));
    return at == TheTable().byName.end() ? nullptr : at->second;
}

const Class* Classes::Find(const std::type_info& type) {
    const auto at = TheTable().byType.find(type);
    return at == TheTable().byType.end() ? nullptr : at->second;
}

// Searches named classes only, in the order they were added, and leaves out the base itself.
std::vector<const Class*> Classes::DerivedFrom(const Class& base) {
    std::vector<const Class*> found;
    for (const Class* c : TheTable().inOrder)
        if (c != &base && c->IsA(base)) found.push_back(c);
    return found;
}

Class::Class(std::type_index id) : id(id) {}
Class::~Class() = default;

// The reference points into the vector, so finish setting up the field before adding the next one,
// which may move them all.
Field& Class::AddField(std::string fieldName, const Type& type) {
    return fields.emplace_back(Field{std::move(fieldName), &type});
}

void Class::AddMethod(std::string methodName, const Type* argument, Operation<void*, const void*> call) {
    methods.push_back({std::move(methodName), argument, call});
}

void Class::AddBase(const Class& base, ptrdiff_t offset) { bases.push_back({&base, offset}); }

// Gives null for a class that has no way to be created, such as an abstract one.
std::shared_ptr<void> Class::Create() const {
    if (createShared) return createShared();
    if (createRecord) return {createRecord(), destroyRecord};
    if (!createWatched) return nullptr;
    const std::shared_ptr<Watched> object(createWatched());
    // Shares ownership with `object` but points to the start of the complete object, since the
    // Watched part may lie further in and field offsets count from the start.
    return {object, dynamic_cast<void*>(object.get())};
}

std::string_view Class::ShortName() const { return AfterLast(name, '.'); }

bool Class::IsA(const Class& base) const {
    return this == &base ||
           std::any_of(bases.begin(), bases.end(), [&](const BaseLink& link) { return link.base->IsA(base); });
}

bool Class::IsWindow() const {
    return window || std::any_of(bases.begin(), bases.end(), [](const BaseLink& b) { return b.base->IsWindow(); });
}

// Adds up the offsets along the first path that reaches `base`: with links at 16 and then 8,
// 0x1000 becomes 0x1018. Null means that `base` is not among the ancestors.
void* ConvertToBase(void* whole, const Class& itsClass, const Class& base) {
    if (!whole || &itsClass == &base) return whole;
    for (const Class::BaseLink& link : itsClass.Bases())
        if (void* part = ConvertToBase(static_cast<char*>(whole) + link.offset, *link.base, base)) return part;
    return nullptr;
}

void Type::Adopt(void* holder, std::shared_ptr<void> whole, const Class& itsClass) const {
    void* part = ConvertToBase(whole.get(), itsClass, record());
    auto& held = *static_cast<std::shared_ptr<void>*>(holder);
    // The holder points to the base's part yet keeps the whole object alive. If the class doesn't
    // derive from the holder's record class, the holder ends up empty.
    held = part ? std::shared_ptr<void>(std::move(whole), part) : nullptr;
}

void detail::AddSharedTo(Type& t) {
    t.clear = [](void* p) { static_cast<std::shared_ptr<void>*>(p)->reset(); };
    t.inside = [](void* p) { return static_cast<std::shared_ptr<void>*>(p)->get(); };
}

// Replaces what the holder had and returns the new record's address, or null when the class can't
// be created.
void* detail::MakeRecord(void* shared, const Class& itsClass) {
    return (*static_cast<std::shared_ptr<void>*>(shared) = itsClass.Create()).get();
}

// Own fields come before inherited ones, so a field hides a namesake in a base. The returned part
// is the one that declared the field, as FieldValue needs.
Class::Found Class::FindField(void* whole, std::string_view fieldName) const {
    for (const Field& f : fields)
        if (f.name == fieldName) return {&f, whole};
    for (const BaseLink& link : bases)
        if (Found found = link.base->FindField(static_cast<char*>(whole) + link.offset, fieldName)) return found;
    return {};
}

Class::Found Class::FindKey(void* whole, std::string_view key, bool inherited) const {
    for (const Field& f : fields)
        if (f.key == key) return {&f, whole};
    if (inherited)
        for (const BaseLink& link : bases)
            if (Found found = link.base->FindKey(static_cast<char*>(whole) + link.offset, key, true)) return found;
    return {};
}

bool Class::HasMethod(std::string_view method) const {
    return std::any_of(methods.begin(), methods.end(), [&](const Method& m) { return m.name == method; }) ||
           std::any_of(bases.begin(), bases.end(), [&](const BaseLink& link) { return link.base->HasMethod(method); });
}

// The first own method of that name decides: if its argument doesn't fit, later namesakes in this
// class aren't tried.
bool Class::Call(void* whole, std::string_view method, const Any& argument) const {
    for (const Method& m : methods) {
        if (m.name != method) continue;
        if (!m.argument) {
            m.call(whole, nullptr);
            return true;
        }
        // This value has the method's argument type. With an empty `argument` and a type other
        // than Ref, it is passed on just as it was constructed.
        Value value(*m.argument);
        if (argument.Type() == m.argument->id)
            m.argument->copy(value.Data(), argument.Data());
        else if (m.argument->kind == Kind::Ref)
            m.argument->point(value.Data(), argument.Object<Watched>());
        else if (const std::string* text = argument.Get<std::string>()) {
            if (!ParseValue(*m.argument, value.Data(), *text)) return false;
        } else if (argument.HasValue())
            return false;
        m.call(whole, value.Data());
        return true;
    }
    for (const BaseLink& link : bases)
        if (link.base->Call(static_cast<char*>(whole) + link.offset, method, argument)) return true;
    return false;
}

// With a getter, Data() is a temporary copy that reaches the object only through Store. Otherwise
// it is the member's own memory, and changes land at once. The Field is held by reference and must
// outlive this.
FieldValue::FieldValue(const Field& f, void* o) : field(f), object(o) {
    if (f.get) {
        copy.emplace(*f.type);
        data = copy->Data();
        f.get(object, data);
    } else {
        data = static_cast<char*>(object) + f.offset;
    }
}

void FieldValue::Store() {
    if (field.set) field.set(object, data);
}

namespace {

// Copies a value; what is shared becomes a copy of its own.
void CopyValue(const Type& type, void* to, const void* from) {
    switch (type.kind) {
    case Kind::List: {
        void* source = const_cast<void*>(from);
        const size_t count = type.count(from);
        // Lists of other items are copied whole below. These three may hold shared objects, so
        // their items are copied one by one.
        if (type.item->kind != Kind::Record && type.item->kind != Kind::Shared && type.item->kind != Kind::List) break;
        type.clear(to);
        type.reserve(to, count);
        for (size_t i = 0; i < count; ++i) CopyValue(*type.item, type.add(to), type.at(source, i));
        return;
    }
    case Kind::Record: {
        const Class& itsClass = type.record();
        if (itsClass.Fields().empty() && itsClass.Bases().empty()) break;
        // Brings over members that aren't described; CopyFields then replaces the shared ones
        // among the described fields with copies of their own.
        if (type.copy) type.copy(to, from);
        CopyFields(to, from, itsClass);
        return;
    }
    case Kind::Shared: {
        // Both sides may hold the same object after a plain copy. This drops only the target's
        // hold, so the source's object stays alive to be copied.
        type.clear(to);
        void* inside = type.inside(const_cast<void*>(from));
        if (!inside) return;
        if (type.item) {
            CopyValue(*type.item, type.make(to), inside);
            return;
        }
        // The object may be of a class derived from the declared one, so its real class is looked
        // up first to copy the derived fields too.
        const Class* itsClass = Classes::Find(type.insideType(from));
        if (!itsClass) itsClass = &type.record();
        type.Adopt(to, CopyRecord(type.insideWhole(from), *itsClass), *itsClass);
        return;
    }
    default:
        break;
    }
    type.copy(to, from);
}

} // namespace

// Base parts are copied first, each at its own offset on both sides, then the class's own fields.
void CopyFields(void* to, const void* from, const Class& itsClass) {
    for (const Class::BaseLink& link : itsClass.Bases())
        CopyFields(static_cast<char*>(to) + link.offset, static_cast<const char*>(from) + link.offset, *link.base);
    for (const Field& field : itsClass.Fields()) {
        FieldValue source(field, const_cast<void*>(from)), target(field, to);
        CopyValue(*field.type, target.Data(), source.Data());
        // Without this a property's setter would never run and its copied value would be lost.
        target.Store();
    }
}

// A null `whole` gives a newly created record with nothing copied into it.
std::shared_ptr<void> CopyRecord(const void* whole, const Class& itsClass) {
    std::shared_ptr<void> copy = itsClass.Create();
    if (copy && whole) CopyFields(copy.get(), whole, itsClass);
    return copy;
}

// The visitor gets the address of the reference itself and may change it; the Store calls below
// carry such changes back into properties.
void ForEachRef(const Type& type, void* value, const std::function<void(const Type&, void*)>& visit) {
    switch (type.kind) {
    case Kind::Ref:
        visit(type, value);
        break;
    case Kind::List:
        // Relies on the order of Kind: what comes before Record is taken to hold no references,
        // which spares a walk through long lists of plain values.
        if (type.item->kind < Kind::Record) break;
        for (size_t i = 0, n = type.count(value); i < n; ++i) ForEachRef(*type.item, type.at(value, i), visit);
        break;
    case Kind::Map:
        if (type.item->kind < Kind::Record) break;
        // Visits the map's values, not its keys.
        for (size_t i = 0, n = type.count(value); i < n; ++i) ForEachRef(*type.item, type.valueAt(value, i), visit);
        break;
    case Kind::Nullable:
        if (void* inside = type.inside(value)) ForEachRef(*type.item, inside, visit);
        break;
    case Kind::Shared: {
        void* inside = type.inside(value);
        if (!inside) break;
        if (type.item) {
            ForEachRef(*type.item, inside, visit);
            break;
        }
        const Class* itsClass = Classes::Find(type.insideType(value));
        // Address and class must match: the complete object goes with its real class, the held
        // pointer with the declared one when the real class isn't known.
        void* whole = itsClass ? type.insideWhole(value) : inside;
        (itsClass ? *itsClass : type.record()).ForEachField(whole, [&](const Field& field, void* part) {
            FieldValue v(field, part);
            ForEachRef(*field.type, v.Data(), visit);
            v.Store();
        });
        break;
    }
    case Kind::Record:
        type.record().ForEachField(value, [&](const Field& field, void* part) {
            FieldValue v(field, part);
            ForEachRef(*field.type, v.Data(), visit);
            v.Store();
        });
        break;
    default:
        break;
    }
}

// These provide the code that the header's extern template declarations promise, so other sources
// link to it instead of compiling their own.
template const Class& ClassOf<Vector2>();
template const Class& ClassOf<Vector3>();
template const Class& ClassOf<Color>();

} // namespace engine
