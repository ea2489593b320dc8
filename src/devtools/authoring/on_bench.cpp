/*
 * Carries what is changed on the bench back into the project's text files. For a room, the shift
 * or new order of one thing is worked out from its config before and after saving, and is put into
 * things.txt or room.svg. For a scene, Remember notes how objects look before a change, and Write
 * compares them with how they look now, edits the XML layout and lets Check read the result back
 * before the file is replaced. So Remember has to run before each change and Write after it; what
 * Write answers is empty when nothing was lost.
 */
#include "devtools/authoring/on_bench.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "devtools/authoring/field_text.h"
#include "devtools/authoring/project.h"
#include "devtools/authoring/things_list.h"
#include "devtools/scene_tools.h"
#include "engine/draw/renderer.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"

using QZ::HOEditor::HiddenObjectMBForEditor;
using QZ::HOEditor::InteractiveObjectMBInEditor;

// ---- A room

constexpr float SceneUnit = 50; // units of a room's drawing for one of the scene

RoomOnBench::RoomOnBench(std::string itsBundle, int& wanted, const Ref<QZ::HOEditor::HOUploadToSceneInEditor>& upload)
    : bundle(std::move(itsBundle)), upload(upload) {
    // The number stands from the fourth character up to the next '_': "abc12_x" gives 12. Without
    // a '_' the rest of the name is taken, as substr cuts a length that is too great. A name
    // shorter than three characters would throw.
    int number = 0;
    engine::ParseNumber(std::string_view(bundle).substr(3, bundle.find('_', 3) - 3), number);
    const auto room = QZ::HOEditor::HOConfigLoaderInEditor::LoadSceneConfig(number, number);
    const int count = room && !room->hoObjects.empty() ? int(room->hoObjects[0].positionConfig.size()) : 1;
    // In C++ the rest of a negative number is negative, hence the second "+ count". Of 3 layouts,
    // 0 becomes 3 and 4 becomes 1. The caller's variable gets the corrected number too.
    layout = wanted = ((wanted - 1) % count + count) % count + 1;
    upload->sceneConfig = room;
    // The upload counts layouts from 0, the bench from 1.
    upload->positionIndex = layout - 1;
    upload->LoadHOGarbageToSceneEditor();
}

// What its pictures are called, less "_shut".
static std::string LayerOf(const InteractiveObjectConfigNoSprite& openable) {
    const std::string& picture = openable.closedImage.spriteName;
    // Without a '_' the whole name stays, since rfind then gives npos.
    return picture.substr(0, picture.rfind('_'));
}

std::vector<OnBench::Thing> RoomOnBench::Things() const {
    std::vector<Thing> all;
    for (const auto& thing : upload->Items()->GetAllInChildren<HiddenObjectMBForEditor>())
        all.push_back({thing->objectName, &thing->Object()});
    for (const auto& openable : upload->Openables()->GetAllInChildren<InteractiveObjectMBInEditor>())
        all.push_back({LayerOf(openable->Config()), &openable->Object()});
    return all;
}

// Looks upwards from the picture, so that a part of a thing answers with the thing itself. Null if
// neither kind of thing is above it.
Ref<SceneObject> RoomOnBench::ThingOf(SceneObject& picture) const {
    if (const auto thing = picture.GetInParents<HiddenObjectMBForEditor>()) return &thing->Object();
    const auto openable = picture.GetInParents<InteractiveObjectMBInEditor>();
    return openable ? &openable->Object() : nullptr;
}

// Whatever isn't an openable is taken for a hidden object without a further check, so only objects
// that come from Things or ThingOf may be given here.
std::string RoomOnBench::Write(SceneObject& thing) {
    if (const auto openable = thing.Get<InteractiveObjectMBInEditor>()) return WriteOpenable(*openable);
    return WriteThing(*thing.Get<HiddenObjectMBForEditor>());
}

std::string RoomOnBench::WriteThing(HiddenObjectMBForEditor& thing) const {
    // A copy, not a reference: the next line changes the config that it comes from, and the
    // difference between the two is all that gets written.
    const ImageConfigNoSprite before = thing.Place().itemImage;
    thing.SavePositionAndOrderToConfig();
    const ImageConfigNoSprite after = thing.Place().itemImage;
    const std::string file = bundle + "/room/things.txt";
    const std::string old = Project::Read(file).value_or("");
    ThingsList list(old);
    // The shift is added to the place that the file has, so the scene's own position is never
    // written. Half a unit to the right and 0.2 up in the scene adds 25 and -10, as y runs
    // downwards in the drawing.
    const std::optional<Vector2> place = list.Place(thing.id, layout);
    if (!place) return file + " has no " + thing.id;
    if (const Vector2 way = (after.position - before.position).XY(); way != Vector2())
        list.SetPlace(thing.id, layout, *place + way * Vector2{SceneUnit, -SceneUnit});
    if (after.order != before.order) list.SetLayer(thing.id, layout, LayerAt(after.order, thing.id, list));
    return Write(file, old, list.Text());
}

std::string RoomOnBench::Write(const std::string& file, const std::string& old, const std::string& text) const {
    // A finger may well put a thing back where it was, so a drag without a result is silent. After
    // any other change, an unchanged text means that the change was of a kind these files can't
    // hold.
    if (text == old)
        return isDragged ? "" : "That can't be written: a room's files have only places, and what is in front.";
    return Project::Write(file, text) ? "" : file + " can't be written";
}

// A thing's order follows from the layer that it is in front of: it gets that of the next one below it.
std::string RoomOnBench::LayerAt(int order, const std::string& except, const ThingsList& list) const {
    // With orders 3, 5 and 8 around it, a thing at 6 gets the layer of the one at 5. If nothing
    // lies below it, it keeps its own layer. Of several with the same order, the first one found
    // counts.
    std::string next = except;
    int highest = INT_MIN;
    for (const auto& thing : upload->Items()->GetAllInChildren<HiddenObjectMBForEditor>())
        if (const int its = thing->Place().itemImage.order; thing->id != except && its <= order && its > highest) {
            next = thing->id;
            highest = its;
        }
    return list.Layer(next, layout);
}

// What opens is a layer of the drawing, and the one behind it.
std::string RoomOnBench::WriteOpenable(InteractiveObjectMBInEditor& openable) const {
    // Copied before Save, as in WriteThing. The shift is measured on the closed image alone and
    // then given to both layers, so that they stay together.
    const InteractiveObjectConfigNoSprite before = openable.Config();
    openable.Save();
    const Vector2 way =
        (openable.Config().closedImage.position - before.closedImage.position).XY() * Vector2{SceneUnit, -SceneUnit};
    const std::string file = bundle + "/room/room.svg", shut = LayerOf(before);
    const std::string old = Project::Read(file).value_or("");
    // Giving the same text twice lets Write choose the answer for "nothing changed".
    if (way == Vector2()) return Write(file, old, old);
    XmlText drawing(old, "id");
    // Both names are found before either layer is changed. If one is missing, the return leaves
    // the file as it was, since writing comes only after the loop.
    for (const std::string& layer : {shut, drawing.NextTo(shut)}) {
        // A leading translate is taken off and added to the shift, so repeated moves don't pile
        // up. With a shift of 25,-10, "translate(10,5) rotate(3)" becomes "translate(35,-5)
        // rotate(3)". The translate has to stay in front: behind a rotate, the shift itself would
        // be turned.
        std::string moves = drawing.Get(layer, "transform").value_or("");
        float moved[2] = {0, 0};
        constexpr std::string_view start = "translate(";
        if (const size_t end = moves.find(')');
            moves.starts_with(start) &&
            engine::ParseNumbers(std::string_view(moves).substr(start.size(), end - start.size()), moved) == 2)
            moves.erase(0, end + 1);
        moves = std::string(start) + engine::NumberText(moved[0] + way.x, "0.#") + "," +
                engine::NumberText(moved[1] + way.y, "0.#") + ")" + (moves.empty() || moves[0] == ' ' ? "" : " ") +
                moves;
        if (!drawing.Set(layer, "transform", moves)) return file + " has no " + layer;
    }
    return Write(file, old, drawing.Text());
}

// ---- A scene

std::vector<OnBench::Thing> SceneOnBench::Things() const {
    // An object is listed if it has a sprite on or below it and the layout has an element at its
    // path. The file is read at each call, so the list follows what was written last.
    const XmlText layout(Project::Read(file).value_or(""), "name");
    std::vector<Thing> all;
    for (SceneObject* root : engine::World::Get().ActiveScene().Roots())
        root->Visit(true, [&](const SceneObject& object) {
            if (object.GetInChildren<engine::SpriteRenderer>(true) && layout.Get(object.Path(), "name"))
                all.push_back({object.Name(), const_cast<SceneObject*>(&object)});
            return false;
        });
    return all;
}

Ref<SceneObject> SceneOnBench::ThingOf(SceneObject& picture) const {
    const XmlText layout(Project::Read(file).value_or(""), "name");
    // Climbs to the nearest object with an element. The loop ends at an object without a parent,
    // so a root is never the answer.
    for (SceneObject* object = &picture; object && object->Parent(); object = object->Parent())
        if (layout.Get(object->Path(), "name")) return object;
    return {};
}

// Names that an element uses for the object itself. A component's field of the same name has to
// keep its component's name in front, or it would be read as the object's.
static bool IsOfObject(const std::string& attribute) {
    constexpr std::string_view all[] = {"name",   "with",     "like",   "tag",   "layer",
                                        "active", "position", "angles", "angle", "scale"};
    return std::ranges::count(all, attribute) > 0;
}

// The order matters: ElementOf makes the first one the tag and lists the others in "with".
std::vector<std::string> SceneOnBench::PartsOf(const SceneObject& object) {
    std::vector<std::string> parts;
    for (const Component* part : object.Components())
        if (part->IsPresent() && !dynamic_cast<const SceneTool*>(part))
            parts.emplace_back(part->GetClass().ShortName());
    return parts;
}

// All that can be compared and written, as text. Numbers are rounded to two decimals, so a change
// smaller than that goes unnoticed; a z of 0 is left out, so 1.5, 2, 0 gives "1.5,2".
SceneOnBench::Looks SceneOnBench::LooksOf(const SceneObject& object) {
    const auto numbers = [](Vector3 value) {
        const auto number = [](float one) { return engine::NumberText(one, "0.##"); };
        return number(value.x) + "," + number(value.y) + (value.z == 0 ? "" : "," + number(value.z));
    };
    Looks looks;
    // An object with a placer has no position here, so none is written for it.
    if (!object.Placer()) looks["position"] = numbers(object.LocalPosition());
    looks["angles"] = numbers(object.LocalAngles());
    looks["scale"] = numbers(object.LocalScale().XY());
    looks["active"] = object.IsActiveSelf() ? "true" : "false";
    looks["tag"] = object.tag;
    looks["layer"] = std::to_string(object.layer);
    for (Component* part : object.Components()) {
        if (!part->IsPresent() || dynamic_cast<SceneTool*>(part)) continue;
        const std::string start = std::string(part->GetClass().ShortName()) + ".";
        // Casting to void* gives the start of the whole object, whatever base the pointer was of;
        // the fields are looked up from there.
        part->GetClass().ForEachField(dynamic_cast<void*>(part), [&](const engine::Field& field, void* its) {
            if (FieldText::CanBeTyped(*field.type))
                looks[start + field.name] = FieldText::Print(*field.type, engine::FieldValue(field, its).Data());
        });
    }
    return looks;
}

// What a new object with these components has by default. ElementOf and WriteParts measure against
// it, so that only what differs gets into the file. Each name must be that of a known class, as
// the result of Find is used unchecked.
SceneOnBench::Looks SceneOnBench::LooksOfNew(const std::vector<std::string>& parts) {
    const std::unique_ptr<SceneObject> fresh = SceneObject::CreateTemplate("");
    for (const std::string& part : parts) fresh->AddComponent(*Classes::Find(part));
    return LooksOf(*fresh);
}

// With components A and B, the tag is A and "with" holds "B"; without any, the tag is Object.
// Children follow inside, each level four spaces deeper.
std::string SceneOnBench::ElementOf(const SceneObject& object, const std::string& indent) {
    std::vector<std::string> parts = PartsOf(object);
    const Looks usual = LooksOfNew(parts);
    const std::string tag = parts.empty() ? "Object" : parts.front();
    std::string element = indent + "<" + tag + " name=\"" + XmlText::Escaped(object.Name()) + "\"", others;
    for (size_t i = 1; i < parts.size(); ++i) others += (i > 1 ? " " : "") + parts[i];
    if (!others.empty()) element += " with=\"" + others + "\"";
    for (const auto& [look, value] : LooksOf(object)) {
        if (usual.contains(look) && usual.at(look) == value) continue;
        // Fields of the tag's component lose their prefix, except those that share a name with an
        // attribute of the object.
        const std::string own = look.starts_with(tag + ".") ? look.substr(tag.size() + 1) : look;
        element += " " + (IsOfObject(own) ? look : own) + "=\"" + XmlText::Escaped(value) + "\"";
    }
    std::string below;
    for (const SceneObject* child : object.Children())
        if (child->IsPresent()) below += ElementOf(*child, indent + "    ");
    return element + (below.empty() ? "/>\n" : ">\n" + below + indent + "</" + tag + ">\n");
}

// ---- Before a change, and after

void SceneOnBench::Remember(SceneObject& thing, bool deep) {
    // A drag notes the position alone, with no parts or children, and WriteChanges knows it by
    // that. A deep change may touch anything, so the whole scene is walked, parents before
    // children; Write relies on that order.
    const XmlText layout(Project::Read(file).value_or(""), "name");
    before.clear();
    if (deep)
        for (const SceneObject* root : engine::World::Get().ActiveScene().Roots()) Remember(*root, layout, thing);
    else
        before.push_back(
            {&thing, thing.Path(), thing.Name(), true, {{"position", LooksOf(thing)["position"]}}, {}, {}});
}

// What the game has made by itself is looked at only below what was chosen.
void SceneOnBench::Remember(const SceneObject& object, const XmlText& layout, const SceneObject& thing) {
    const std::string path = object.Path();
    // A path that several elements share doesn't count as written, since it wouldn't tell which of
    // them to edit.
    const bool isWritten = layout.Count(path) == 1;
    if (!isWritten && &object != &thing && !object.IsBelow(&thing)) return;
    Known& known = before.emplace_back(const_cast<SceneObject*>(&object), path, object.Name(), isWritten,
                                       LooksOf(object), PartsOf(object), std::vector<const SceneObject*>());
    for (const SceneObject* child : object.Children())
        if (child->IsPresent()) known.children.push_back(child);
    // Goes over a copy: each call adds to "before", which may move its elements and leave "known"
    // pointing nowhere.
    for (const SceneObject* child : std::vector(known.children)) Remember(*child, layout, thing);
}

// Brings the tag, "with" and the attributes in line with the components that are there now. It
// also changes known.looks, which WriteChanges compares with afterwards.
void SceneOnBench::WriteParts(XmlText& layout, Known& known, const std::vector<std::string>& parts) {
    const std::string& path = known.path;
    std::vector<std::string> with;
    const std::string list = layout.Get(path, "with").value_or("");
    for (std::string_view rest = list; !rest.empty();)
        if (const std::string_view part = engine::TakeUntil(rest, ' '); !part.empty()) with.emplace_back(part);
    for (const std::string& part : known.parts) {
        if (std::ranges::count(parts, part)) continue;
        const std::string start = part + ".";
        // A component that is gone was either in "with" or the tag. If it was the tag, the next in
        // "with" takes its place: tag T with "A B" becomes tag A with "B". If none is left, the
        // tag is Object.
        if (!std::erase(with, part) && layout.Tag(path) == part) {
            layout.SetTag(path, with.empty() ? "Object" : with.front());
            if (!with.empty()) with.erase(with.begin());
        }
        for (const std::string& attribute : layout.Attributes(path)) {
            // An attribute without a prefix may also belong to a component that stays. If both
            // have a "size", the plain "size" is kept and only the prefixed one of the lost
            // component goes.
            const bool isOthers = std::ranges::any_of(
                parts, [&](const auto& other) { return known.looks.contains(other + "." + attribute); });
            if (attribute.starts_with(start) ||
                (known.looks.contains(start + attribute) && !isOthers && !IsOfObject(attribute)))
                layout.Remove(path, attribute);
        }
    }
    for (const std::string& part : parts)
        if (!std::ranges::count(known.parts, part)) {
            with.push_back(part);
            // A new component's defaults are noted as if they had been there before, so that only
            // fields set differently are written.
            for (const auto& [look, value] : LooksOfNew({part}))
                if (look.starts_with(part + ".")) known.looks[look] = value;
        }
    std::string now;
    for (const std::string& part : with) now += (now.empty() ? "" : " ") + part;
    if (now != list) {
        if (now.empty())
            layout.Remove(path, "with");
        else
            layout.Set(path, "with", now);
    }
}

std::string SceneOnBench::WriteChanges(XmlText& layout, Known& known) {
    const SceneObject& object = *known.object;
    // A deep look has angles, scale and more in any case, so a single entry can only come from a
    // drag.
    const bool isMoved = known.parts.empty() && known.looks.size() == 1; // by a finger, and nothing else was changed
    Looks looks = LooksOf(object);
    if (isMoved) looks = {{"position", looks["position"]}};
    const std::vector<std::string> parts = isMoved ? known.parts : PartsOf(object);
    std::vector<const SceneObject*> children;
    for (const SceneObject* child : object.Children())
        if (!isMoved && child->IsPresent()) children.push_back(child);
    if (looks == known.looks && parts == known.parts && children == known.children && object.Name() == known.name)
        return {};
    if (!known.isWritten) return object.Name() + " has no element of its own: that can't be written";

    const std::string& path = known.path;
    // Has to come before the looks: it may change the tag, on which the short names below depend,
    // and it fills in the defaults of new components.
    if (parts != known.parts) WriteParts(layout, known, parts);
    for (const auto& [look, value] : looks) {
        if (known.looks.contains(look) && known.looks.at(look) == value) continue;
        const size_t dot = look.find('.');
        const std::string own = look.substr(dot + 1);
        // On a BoxCollider2D element, "BoxCollider2D.size" is written as "size", unless the long
        // form is already there with a value; then that one is changed, so the field isn't given
        // twice.
        const bool isPlain = dot != look.npos && layout.Tag(path) == look.substr(0, dot) && !IsOfObject(own) &&
                             layout.Get(path, look).value_or("").empty();
        if (look == "angles") layout.Remove(path, "angle");
        layout.Set(path, isPlain ? own : look, value);
    }
    // New children are added as whole elements; those that are gone get removed by Write. As Write
    // goes from below upwards, children already have their new names in the layout when Order asks
    // for them.
    if (children != known.children) {
        std::vector<std::string> names;
        for (const SceneObject* child : children) {
            names.push_back(child->Name());
            if (!std::ranges::count(known.children, child)) layout.Add(path, ElementOf(*child));
        }
        layout.Order(path, names);
    }
    // Comes last, because the path to the element ends with the old name.
    if (object.Name() != known.name) layout.Set(path, "name", object.Name());
    return {};
}

std::string SceneOnBench::Write(SceneObject&) {
    XmlText layout(Project::Read(file).value_or(""), "name");
    // Taken from the parsed layout and not from the file, so that a mere difference in how the
    // text is laid out isn't seen as a change.
    const std::string old = layout.Text();
    std::string lost;
    // Those below first: a new name would change the way to them.
    for (auto known = before.rbegin(); known != before.rend(); ++known) {
        const std::string word = known->object ? WriteChanges(layout, *known) : "";
        if (!known->object && known->isWritten) layout.Remove(known->path);
        // One object that can't be written doesn't stop the others: their changes are still saved,
        // and the last complaint is the answer.
        if (!word.empty()) lost = word;
    }
    if (layout.Text() == old) return lost;
    if (const std::string wrong = Check(layout); !wrong.empty()) return wrong;
    return Project::Write(file, layout.Text()) ? lost : file + " can't be written";
}

// Reads the new text as a layout and compares the result with the live objects. An error while
// reading, or a changed value that doesn't come back, keeps the file from being written.
std::string SceneOnBench::Check(const XmlText& layout) const {
    std::string wrong;
    const int id = engine::Log::AddListener([&](const engine::LogLine& line) {
        if (line.level == engine::LogLevel::Error) wrong = line.text;
    });
    const std::unique_ptr<SceneObject> read = engine::ReadLayout(layout.Text(), file);
    // Removed at once, as the listener holds a reference to a local variable.
    engine::Log::RemoveListener(id);
    if (!wrong.empty() || !read) return "That can't be written: " + wrong;
    // Only what follows the last '/' is compared, so "a/b/cup" and "cup" are the same. A value
    // without a '/' is compared whole.
    const auto end = [](const std::string& value) { return value.substr(value.rfind('/') + 1); }; // of a path
    for (const Known& known : before) {
        // Looked up by its present path, since the layout already has the new names. What is gone,
        // not written or not found is passed over.
        const Ref<SceneObject> its = known.object && known.isWritten ? read->Find(known.object->Path()) : nullptr;
        if (!its) continue;
        const Looks written = LooksOf(*its);
        for (const auto& [look, value] : LooksOf(*known.object))
            if (const auto was = known.looks.find(look); was != known.looks.end() && was->second != value)
                if (const auto now = written.find(look); now == written.end() || end(now->second) != end(value))
                    return known.object->Name() + ": " + look + " can't be written";
    }
    return {};
}
