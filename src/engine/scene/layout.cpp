/*
 * Turns layout XML into a tree of template objects, and finds and calls the operations that
 * layouts name. A Reader works in passes: it makes objects and components and sets plain
 * attributes, putting references and lower-case elements aside; then it resolves the references,
 * reads the lists and records, and has the windows filled. The order matters, because a reference
 * may name an object that stands further down in the file. Setting a single attribute later uses
 * the same code, but resolves references at once. Wire keeps only text and looks for its targets
 * anew at each call.
 */
#include "engine/scene/layout.h"

#include "engine/base/log.h"
#include "engine/scene/copy_as.h"
#include "engine/scene/set_attribute.h"
#include "engine/scene/world.h"
#include "engine/text/pieces.h"

#include <pugixml.hpp>

namespace engine {
namespace {

// An object named in a layout: below `from` or one of its parents, or that parent itself.
SceneObject* FindNear(const SceneObject& from, std::string_view path) {
    // These paths are meant from `from` itself, so the parents aren't tried.
    if (path.starts_with("..") || path == ".") return from.Find(path).Get();
    std::string_view rest = path;
    const std::string_view first = TakeUntil(rest, '/');
    // For "panel/list" each level upwards tries the path as it stands, then "list" from a "panel"
    // somewhere below, then "list" from the level itself if that is called "panel". The nearest
    // level with a match wins, so a name used twice leads to the closer one.
    for (const SceneObject* near = &from; near; near = near->Parent()) {
        if (SceneObject* found = near->Find(path).Get()) return found;
        if (const Ref<SceneObject> start = near->FindBelow(first))
            if (SceneObject* found = start->Find(rest).Get()) return found;
        if (near->Name() == first)
            if (SceneObject* found = near->Find(rest).Get()) return found;
    }
    return nullptr;
}

// Counts the object itself too: one with two childless children gives 3.
size_t CountOf(const SceneObject& object) {
    size_t count = 1;
    for (size_t i = 0; i < object.ChildCount(); ++i) count += CountOf(object.Child(i));
    return count;
}

// Ten copies of what has ten copies, and so on: a few short files would fill the memory. The garden has 500 objects.
constexpr size_t MostCopied = 10'000;

class Reader {
public:
    // Both are only views, so the caller's text has to outlive the reader.
    Reader(std::string_view xml, std::string_view file) : xml(xml), file(file) {}

    std::unique_ptr<SceneObject> Read() {
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
        if (!result) {
            Complain(result.offset, result.description());
            return nullptr;
        }
        auto root = SceneObject::CreateTemplate(std::string(file));
        // The outermost element makes no object and its attributes aren't read; each element
        // directly in it becomes a child of `root`.
        for (const pugi::xml_node element : document.document_element())
            if (element.type() == pugi::node_element) ReadObject(element, *root);
        // Must come before `allThere` is set and before the lists and records: from then on
        // SetValue points references at once, and `references` doesn't grow any more.
        for (const Reference& reference : references) Resolve(reference);
        allThere = true;
        for (const FieldElement& element : fieldElements) ReadFieldElement(element);
        for (Component* window : windows) {
            std::vector<const Field*> unwanted;
            // An attribute given as "" for a reference leaves an entry with empty text. Point sets
            // nothing for it, and here its field is reported, so that fillWindow knows not to make
            // that part. This is why the references are kept after they are resolved.
            for (const Reference& reference : references)
                if (reference.text.empty() && reference.from == &window->Object()) unwanted.push_back(reference.field);
            if (fillWindow) fillWindow(*window, unwanted);
        }
        return root;
    }

    // The object's own attributes go first, then the first component that has the field. True
    // means that the name was found, even if the value couldn't be read and gave an error line.
    bool Set(SceneObject& object, std::string_view name, std::string_view value) {
        allThere = true;
        if (SetOfObject(object, name, value, 0)) return true;
        return std::ranges::any_of(object.Components(), [&](Component* c) { return SetField(*c, name, value, 0); });
    }

private:
    // References of attributes are resolved when all objects are there; lists and records are read only then.
    struct FieldElement {
        pugi::xml_node element;
        SceneObject* object;
        Component* main;
    };
    // Where to write once all objects exist: `part` is the memory that holds the field, `from` the
    // object where the search starts, and `offset` the place in the XML for an error line.
    struct Reference {
        const Type* type;
        const Field* field;
        void* part;
        const SceneObject* from;
        std::string text;
        ptrdiff_t offset;
    };

    void Complain(ptrdiff_t offset, std::string_view what) const {
        const auto line =
            1 + std::count(xml.begin(), xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size())), '\n');
        Log::Error(std::string(file) + ":" + std::to_string(line) + ": " + std::string(what));
    }

    // In a copy of another layout, an element with the name of one of its parts changes that part.
    void ReadObject(pugi::xml_node element, SceneObject& parent, bool inCopy = false) {
        const pugi::xml_attribute name = element.attribute("name"), like = element.attribute("like");
        // Only a written name attribute picks an existing part. An element without one adds a new
        // object to the copy.
        const Ref<SceneObject> part = inCopy && name ? parent.FindBelow(name.value()) : nullptr;
        // An existing part is changed in place, and then `like` isn't used. Otherwise the element
        // gets a copy of the other layout, or an empty object.
        SceneObject& object =
            part ? *part : *Adopt(parent, like ? CopyOf(like, element) : SceneObject::CreateTemplate(""));
        // Without a name attribute the object is called after its element, so <Label/> makes
        // "Label". A copy loses the name of its original in the same way.
        object.SetName(name.as_string(element.name()));
        // Below a rectangle everything is one.
        if (const Component* placer = parent.Placer(); placer && !object.Placer())
            object.AddComponent(placer->GetClass());
        // The component that the element is named after. It stays null for "Object" and for a
        // class that can't be added, so whoever uses it has to check.
        Component* main = nullptr;
        if (std::string_view(element.name()) != "Object") main = AddComponent(element, object, element.name());
        // "with" comes first, so that the other attributes find its fields.
        for (std::string_view others = element.attribute("with").as_string(); !others.empty();)
            if (const std::string_view name = TakeUntil(others, ' '); !name.empty())
                AddComponent(element, object, name);
        for (const pugi::xml_attribute attribute : element.attributes())
            ReadAttribute(element, object, main, attribute.name(), attribute.value());
        for (const pugi::xml_node child : element) {
            if (child.type() != pugi::node_element) continue;
            const char first = child.name()[0];
            // A lower-case element is a field and waits until all references are resolved; others
            // are objects. The last argument lets children change parts by name, and holds on
            // downwards as long as each level is itself a copy or a part found in one.
            if (first >= 'a' && first <= 'z')
                fieldElements.push_back({child, &object, main});
            else
                ReadObject(child, object, part || like);
        }
    }

    // Never gives null: after an error line it returns an empty object, so that the rest of the
    // element can still be read.
    std::unique_ptr<SceneObject> CopyOf(pugi::xml_attribute like, pugi::xml_node element) {
        const auto* layout = FindAsset<Layout>(like.value());
        if (!layout || !layout->Template()) {
            Complain(element.offset_debug(), "there is no layout " + std::string(like.value()));
            return SceneObject::CreateTemplate("");
        }
        // Added up over the whole file and checked before anything is copied. With 9,000 objects
        // copied so far, a layout of 1,500 makes 10,500 and is refused. The sum isn't taken back,
        // so later copies in this file are refused as well.
        if ((copied += CountOf(*layout->Template())) > MostCopied) {
            Complain(element.offset_debug(), "copies of copies make too many objects");
            return SceneObject::CreateTemplate("");
        }
        const Class* const wanted = Classes::Find(element.name());
        const auto isWanted = [wanted](const Component* c) { return &c->GetClass() == wanted; };
        // Where a component has become one of the wanted class, AddComponent finds it when
        // ReadObject asks for the element's own class, and adds no second one. It returns early
        // then, so the window has to be noted for filling here.
        std::unique_ptr<SceneObject> copy = CopyTemplateAs(*layout->Template(), wanted);
        // What a more special window has besides is filled like any other's.
        if (wanted && wanted->IsWindow() && std::ranges::none_of(layout->Template()->Components(), isWanted))
            for (Component* c : copy->Components())
                if (isWanted(c)) windows.push_back(c);
        return copy;
    }

    static SceneObject* Adopt(SceneObject& parent, std::unique_ptr<SceneObject> child) {
        // From here on no unique_ptr holds the child; it lives as part of its parent's tree.
        SceneObject* object = child.release();
        object->SetParent(&parent, Keep::Local);
        return object;
    }

    // Gives the component of exactly this class, adding it if needed; one of a derived class
    // doesn't count. Null after an error line when the name is unknown, isn't a component's, or
    // its class can't be created.
    Component* AddComponent(pugi::xml_node element, SceneObject& object, std::string_view className) {
        const Class* itsClass = Classes::Find(className);
        if (!itsClass || !itsClass->IsA(ClassOf<Component>()) || !itsClass->CanCreate()) {
            Complain(element.offset_debug(), "there is no component " + std::string(className));
            return nullptr;
        }
        for (Component* c : object.Components())
            if (&c->GetClass() == itsClass) return c; // another component needed it, and has brought it
        Component* added = object.AddComponent(*itsClass);
        if (added && itsClass->IsWindow()) windows.push_back(added);
        return added;
    }

    void ReadAttribute(pugi::xml_node element, SceneObject& object, Component* main, std::string_view name,
                       std::string_view value) {
        const ptrdiff_t offset = element.offset_debug();
        // ReadObject has used these already.
        if (name == "name" || name == "with" || name == "like") return;
        // "Label.text" means the field "text" of the component Label, which is added if the object
        // has none. Only the first dot splits.
        if (const size_t dot = name.find('.'); dot != std::string_view::npos) {
            Component* other = AddComponent(element, object, name.substr(0, dot));
            name.remove_prefix(dot + 1);
            // When `other` is null, AddComponent has complained already, so no second line
            // follows.
            if (other && !SetField(*other, name, value, offset) && !Keep(*other, name, value))
                ComplainOfField(offset, name);
            return;
        }
        // The first taker wins: the object, then the main component, then the others. A
        // component's own field called "layer" is therefore hidden by the object's, and is reached
        // only with the class in front, as in "Label.layer".
        if (SetOfObject(object, name, value, offset) || (main && SetField(*main, name, value, offset))) return;
        for (Component* c : object.Components())
            if (c != main && SetField(*c, name, value, offset)) return;
        ComplainOfField(offset, name);
    }

    // A component that sets attributes of others later has a map for them.
    static bool Keep(Component& component, std::string_view name, std::string_view value) {
        const Class::Found found = component.GetClass().FindField(dynamic_cast<void*>(&component), "attributes");
        // Without such a map the name is simply unknown, and false makes the caller complain.
        if (!found || found.field->type->kind != Kind::Map) return false;
        // The map gets the address of a std::string as its key, so "attributes" must be a map with
        // string keys.
        const std::string key(name);
        FieldValue map(*found.field, found.part);
        return ParseValue(*found.field->type->item, found.field->type->entry(map.Data(), &key), value);
    }

    void ComplainOfField(ptrdiff_t offset, std::string_view name) const {
        Complain(offset, "nothing here has a field " + std::string(name));
    }

    bool SetOfObject(SceneObject& object, std::string_view name, std::string_view value, ptrdiff_t offset) {
        // The first argument only gives the type to parse. The result is true even for an
        // unreadable value: the name is known, so no component should be asked for it, and one
        // error line is enough.
        const auto parse = [&](auto v, auto set) {
            if (ParseValue(TypeOf<decltype(v)>(), &v, value))
                set(v);
            else
                Complain(offset, std::string(name) + " can't be " + std::string(value));
            return true;
        };
        if (name == "tag") return parse(std::string(), [&](auto& v) { object.tag = v; });
        if (name == "layer") return parse(0, [&](int v) { object.layer = v; });
        if (name == "active") return parse(true, [&](bool v) { object.SetActive(v); });
        if (name == "position") return parse(Vector3(), [&](Vector3 v) { object.SetLocalPosition(v); });
        if (name == "angles") return parse(Vector3(), [&](Vector3 v) { object.SetLocalAngles(v); });
        // Short for a turn about z: "90" sets the angles to 0, 0, 90 and so clears the other two.
        if (name == "angle") return parse(0.f, [&](float v) { object.SetLocalAngles({0, 0, v}); });
        // Takes two numbers; z is set to 1.
        if (name == "scale") return parse(Vector2(), [&](Vector2 v) { object.SetLocalScale({v.x, v.y, 1}); });
        return false;
    }

    bool SetField(Component& component, std::string_view name, std::string_view value, ptrdiff_t offset) {
        // The cast to void* gives the start of the whole object, whatever its class. A Component
        // pointer need not point there.
        return SetField(component.GetClass(), dynamic_cast<void*>(&component), name, value, offset, component.Object());
    }

    bool SetField(const Class& itsClass, void* whole, std::string_view name, std::string_view value, ptrdiff_t offset,
                  const SceneObject& from) {
        const Class::Found found = itsClass.FindField(whole, name);
        if (!found) return false;
        // The value is changed through Data and handed back by Store, so Store has to come last.
        FieldValue v(*found.field, found.part);
        SetValue(*found.field->type, v.Data(), value, offset, found, from);
        v.Store();
        return true;
    }

    void SetValue(const Type& type, void* data, std::string_view value, ptrdiff_t offset, const Class::Found& found,
                  const SceneObject& from) {
        // Only references are written as a list in one text, parted by ";". Other types go to
        // ParseValue whole.
        const bool many = type.kind == Kind::List && type.item->kind == Kind::Ref;
        if (type.kind == Kind::Ref || many) {
            Reference reference{&type, found.field, found.part, &from, std::string(value), offset};
            // `data` may belong to a FieldValue that is gone when SetField returns, so a reference
            // put aside keeps field and part instead. Once all objects exist it is pointed right
            // here, which also serves items of lists and records, where field and part alone
            // wouldn't lead to the item.
            if (allThere)
                PointAll(reference, data);
            else
                references.push_back(std::move(reference));
        } else if (!ParseValue(type, data, value)) {
            Complain(offset, found.field->name + " can't be " + std::string(value));
        }
    }

    // ---- Lists and records: <rewards><reward count="3"/></rewards>

    void ReadFieldElement(const FieldElement& one) {
        const auto& [element, object, main] = one;
        const auto read = [&](Component* c) {
            return ReadField(element, c->GetClass(), dynamic_cast<void*>(c), *object);
        };
        // As with attributes, the main component goes before the others. False means only that
        // there is no such field, so the complaint waits until all were asked.
        if (main && read(main)) return;
        for (Component* c : object->Components())
            if (c != main && read(c)) return;
        ComplainOfField(element.offset_debug(), element.name());
    }

    bool ReadField(pugi::xml_node element, const Class& itsClass, void* whole, const SceneObject& from) {
        const Class::Found found = itsClass.FindField(whole, element.name());
        if (!found) return false;
        FieldValue v(*found.field, found.part);
        ReadValue(element, *found.field->type, v.Data(), found, from);
        v.Store();
        return true;
    }

    // Follows the type downwards until a plain value or reference is left, which the lines after
    // the switch read. `found` stays that of the outermost field of this chain and serves for
    // messages and references.
    void ReadValue(pugi::xml_node element, const Type& type, void* data, const Class::Found& found,
                   const SceneObject& from) {
        switch (type.kind) {
        case Kind::List:
            // References are written as text even here: <targets>a;b</targets>.
            if (type.item->kind == Kind::Ref) break;
            // The elements replace what the list held by default, while a map below keeps its
            // entries and changes or adds those that are named.
            type.clear(data);
            for (const pugi::xml_node item : element)
                if (item.type() == pugi::node_element) ReadValue(item, *type.item, type.add(data), found, from);
            return;
        case Kind::Map:
            for (const pugi::xml_node item : element) {
                if (item.type() != pugi::node_element) continue;
                Value key(*type.key);
                if (ParseValue(*type.key, key.Data(), item.attribute("key").value()))
                    ReadValue(item, *type.item, type.entry(data, key.Data()), found, from);
            }
            return;
        case Kind::Record:
            ReadRecord(element, type.record(), data, from);
            return;
        case Kind::Shared: {
            // A shared value that isn't a record: make provides it, and the element is read into
            // it.
            if (type.item) {
                ReadValue(element, *type.item, type.make(data), found, from);
                return;
            }
            // A capital names the class: <CoinReward count="3"/>.
            const Class* itsClass =
                element.name()[0] >= 'A' && element.name()[0] <= 'Z' ? Classes::Find(element.name()) : &type.record();
            // Also catches a lower-case element whose declared class can't be created itself. The
            // field then keeps what it had.
            if (!itsClass || !itsClass->IsA(type.record()) || !itsClass->CanCreate()) {
                Complain(element.offset_debug(), "can't make a " + std::string(element.name()) + " here");
                return;
            }
            // Filled completely before the field adopts it, so the field never holds a half-read
            // record.
            const std::shared_ptr<void> record = itsClass->Create();
            ReadRecord(element, *itsClass, record.get(), from);
            type.Adopt(data, record, *itsClass);
            return;
        }
        case Kind::Nullable:
            ReadValue(element, *type.item, type.make(data), found, from);
            return;
        default:
            break;
        }
        // <count value="3"/> and <count>3</count> mean the same; the attribute wins where both are
        // given.
        const char* value = element.attribute("value") ? element.attribute("value").value() : element.text().get();
        SetValue(type, data, value, element.offset_debug(), found, from);
    }

    void ReadRecord(pugi::xml_node element, const Class& itsClass, void* whole, const SceneObject& from) {
        const ptrdiff_t offset = element.offset_debug();
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            // A map has read "key" already, so it is no error if the record lacks such a field. If
            // it has one, the field is set too.
            if (!SetField(itsClass, whole, name, attribute.value(), offset, from) && name != "key")
                ComplainOfField(offset, name);
        }
        for (const pugi::xml_node child : element)
            if (child.type() == pugi::node_element && !ReadField(child, itsClass, whole, from))
                ComplainOfField(child.offset_debug(), child.name());
        // Runs when all attributes and child elements are in. Records inside this one have had
        // theirs before.
        if (itsClass.afterRead) itsClass.afterRead(whole);
    }

    // ---- References

    void Resolve(const Reference& reference) const {
        FieldValue value(*reference.field, reference.part);
        PointAll(reference, value.Data());
        value.Store();
    }

    void PointAll(const Reference& reference, void* data) const {
        const Type& type = *reference.type;
        if (type.kind == Kind::List) {
            // Each piece gets an item before its path is looked up, so "a;b" adds two even if b
            // isn't found. What the list held before stays.
            for (std::string_view rest = reference.text; !rest.empty();)
                Point(*type.item, type.add(data), reference, TakeUntil(rest, ';'));
        } else {
            Point(type, data, reference, reference.text);
        }
    }

    void Point(const Type& type, void* ref, const Reference& reference, std::string_view path) const {
        // Empty means none on purpose, so there is no error line.
        if (path.empty()) return;
        const Class* wanted = type.record ? &type.record() : nullptr;
        // Art may be missing, silently; objects may not.
        if (wanted && wanted->IsA(ClassOf<Asset>())) {
            if (findAsset) type.point(ref, findAsset(wanted, path));
            return;
        }
        // The reference takes the object itself if it can, otherwise the first of its components
        // that fits.
        if (SceneObject* object = FindNear(*reference.from, path)) {
            if (type.point(ref, object)) return;
            for (Component* c : object->Components())
                if (type.point(ref, c)) return;
        }
        // With no class to go by, the path may also name an asset. This comes last, so an object
        // of that name goes first.
        if (!wanted && findAsset && type.point(ref, findAsset(nullptr, path))) return;
        Complain(reference.offset, reference.field->name + " refers to " + std::string(path) + ", which isn't there");
    }

    std::string_view xml, file;
    std::vector<Reference> references;
    std::vector<FieldElement> fieldElements;
    size_t copied = 0; // objects, from other layouts
    // False only during the first pass of Read; decides whether SetValue puts references aside.
    bool allThere = false;
    // Windows whose components were made here, not those that came ready-made in a copy.
    std::vector<Component*> windows;
};

} // namespace

std::unique_ptr<SceneObject> ReadLayout(std::string_view xml, std::string_view file) {
    return Reader(xml, file).Read();
}

bool SetAttribute(SceneObject& object, std::string_view name, std::string_view value) {
    // The path stands in for a file name in error lines. Even a temporary string lives until Set
    // has returned, so the reader's view of it holds.
    return Reader({}, object.Path()).Set(object, name, value);
}

std::unique_ptr<Layout> Layout::Read(std::string_view xml, std::string_view file) {
    std::unique_ptr<SceneObject> content = ReadLayout(xml, file);
    if (!content) return nullptr;
    auto layout = std::make_unique<Layout>();
    layout->content = std::move(content);
    return layout;
}

void Wire::Describe(ClassInfo<Wire>& c) {
    c.Text(
        [](Wire& wire, std::string_view text) {
            // Takes any text; whether somebody has the operation shows only in Call or Missing.
            wire.text = text;
            return true;
        },
        [](const Wire& wire) { return wire.text; });
}

// "panel/list.Refresh(3)"
Wire::Target Wire::TakeTarget(std::string_view& rest, const Component& owner) {
    // The split at ";" comes first, so an argument can't contain one.
    Target target{nullptr, Trim(TakeUntil(rest, ';'))};
    std::string_view& one = target.operation;
    // Cut off before the search for a dot, so that the one in "Set(1.5)" isn't taken for the end
    // of a path. In "Refresh(3)" the brackets are at 7 and 9, which leaves 9 - 7 - 1 = 1
    // character. "Refresh()" gives an empty argument, which still counts as given.
    if (const size_t open = one.find('('); open != std::string_view::npos) {
        target.argument = one.substr(open + 1, one.rfind(')') - open - 1);
        one = one.substr(0, open);
    }
    const SceneObject* start = &owner.Object();
    const size_t dot = one.rfind('.');
    const bool named = dot != std::string_view::npos;
    if (named) {
        const std::string_view path = one.substr(0, dot);
        // Looks around the owner first, then from the roots of its scene in their order, until one
        // of them leads to the object.
        start = FindNear(owner.Object(), path);
        if (const Scene* scene = owner.Object().GetScene())
            for (size_t i = 0; i < scene->Roots().size() && !start; ++i) start = FindNear(*scene->Roots()[i], path);
        one.remove_prefix(dot + 1);
    }
    // A named object is asked alone, while a bare operation climbs from the owner through its
    // parents. The first component present that has the method is taken.
    for (const SceneObject* o = start; o && !target.component; o = named ? nullptr : o->Parent())
        for (Component* c : o->Components())
            if (!target.component && c->IsPresent() && c->GetClass().HasMethod(one)) target.component = c;
    return target;
}

void Wire::Call(const Component& owner, const Any& argument) const {
    for (std::string_view rest = text; !rest.empty();) {
        const auto [target, operation, given] = TakeTarget(rest, owner);
        // Left by a doubled ";" or blanks; passed over. An error below doesn't keep the later
        // operations from being called.
        if (operation.empty()) continue;
        if (!target)
            Log::Error(owner.LogName() + ": nobody has the operation " + std::string(operation));
        else if (!target->GetClass().Call(dynamic_cast<void*>(target), operation, given ? Any(*given) : argument))
            Log::Error(owner.LogName() + ": " + std::string(operation) + " doesn't take what it was given");
    }
}

std::vector<std::string> Wire::Missing(const Component& owner) const {
    std::vector<std::string> missing;
    // The same look-up as in Call, without calling anything, so the answer holds for the place
    // where the owner hangs now.
    for (std::string_view rest = text; !rest.empty();)
        if (const Target target = TakeTarget(rest, owner); !target.component && !target.operation.empty())
            missing.emplace_back(target.operation);
    return missing;
}

template const Class& ClassOf<Layout>();

} // namespace engine
