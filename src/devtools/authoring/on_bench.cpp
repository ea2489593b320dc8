#include "devtools/authoring/on_bench.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "devtools/authoring/project.h"
#include "devtools/authoring/things_list.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "engine/text/number.h"

using QZ::HOEditor::HiddenObjectMBForEditor;
using QZ::HOEditor::InteractiveObjectMBInEditor;

// ---- A room

constexpr float SceneUnit = 50; // units of a room's drawing for one of the scene

RoomOnBench::RoomOnBench(std::string itsBundle, int& wanted, const Ref<QZ::HOEditor::HOUploadToSceneInEditor>& upload)
    : bundle(std::move(itsBundle)), upload(upload) {
    int number = 0;
    engine::ParseNumber(std::string_view(bundle).substr(3, bundle.find('_', 3) - 3), number);
    const auto room = QZ::HOEditor::HOConfigLoaderInEditor::LoadSceneConfig(number, number);
    const int count = room && !room->hoObjects.empty() ? int(room->hoObjects[0].positionConfig.size()) : 1;
    layout = wanted = ((wanted - 1) % count + count) % count + 1;
    upload->sceneConfig = room;
    upload->positionIndex = layout - 1;
    upload->LoadHOGarbageToSceneEditor();
}

// What its pictures are called, less "_shut".
static std::string LayerOf(const InteractiveObjectConfigNoSprite& openable) {
    const std::string& picture = openable.closedImage.spriteName;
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

Ref<SceneObject> RoomOnBench::ThingOf(SceneObject& picture) const {
    if (const auto thing = picture.GetInParents<HiddenObjectMBForEditor>()) return &thing->Object();
    const auto openable = picture.GetInParents<InteractiveObjectMBInEditor>();
    return openable ? &openable->Object() : nullptr;
}

std::string RoomOnBench::Write(SceneObject& thing) {
    if (const auto openable = thing.Get<InteractiveObjectMBInEditor>()) return WriteOpenable(*openable);
    return WriteThing(*thing.Get<HiddenObjectMBForEditor>());
}

std::string RoomOnBench::WriteThing(HiddenObjectMBForEditor& thing) const {
    const ImageConfigNoSprite before = thing.Place().itemImage;
    thing.SavePositionAndOrderToConfig();
    const ImageConfigNoSprite after = thing.Place().itemImage;
    const std::string file = bundle + "/room/things.txt";
    ThingsList list(Project::Read(file).value_or(""));
    const std::optional<Vector2> place = list.Place(thing.id, layout);
    if (!place) return file + " has no " + thing.id;
    if (const Vector2 way = (after.position - before.position).XY(); way != Vector2())
        list.SetPlace(thing.id, layout, *place + way * Vector2{SceneUnit, -SceneUnit});
    if (after.order != before.order)
        list.SetLayer(thing.id, layout, LayerAt(after.order, thing.id, list));
    return Project::Write(file, list.Text()) ? "" : file + " can't be written";
}

// A thing's order follows from the layer that it is in front of: it gets that of the next one below it.
std::string RoomOnBench::LayerAt(int order, const std::string& except, const ThingsList& list) const {
    std::string next = except;
    int highest = INT_MIN;
    for (const auto& thing : upload->Items()->GetAllInChildren<HiddenObjectMBForEditor>())
        if (const int its = thing->Place().itemImage.order; thing->id != except && its <= order && its > highest)
            next = thing->id, highest = its;
    return list.Layer(next, layout);
}

// What opens is a layer of the drawing, and the one behind it.
std::string RoomOnBench::WriteOpenable(InteractiveObjectMBInEditor& openable) const {
    const InteractiveObjectConfigNoSprite before = openable.Config();
    openable.Save();
    const Vector2 way = (openable.Config().closedImage.position - before.closedImage.position).XY() *
                        Vector2{SceneUnit, -SceneUnit};
    const std::string file = bundle + "/room/room.svg", shut = LayerOf(before);
    XmlText drawing(Project::Read(file).value_or(""), "id");
    for (const std::string& layer : {shut, drawing.NextTo(shut)}) {
        std::string moves = drawing.Get(layer, "transform").value_or("");
        float moved[2] = {0, 0};
        constexpr std::string_view start = "translate(";
        if (const size_t end = moves.find(')');
            moves.starts_with(start) &&
            engine::ParseNumbers(std::string_view(moves).substr(start.size(), end - start.size()), moved) == 2)
            moves.erase(0, end + 1);
        moves = std::string(start) + engine::NumberText(moved[0] + way.x, "0.#") + "," +
                engine::NumberText(moved[1] + way.y, "0.#") + ")" +
                (moves.empty() || moves[0] == ' ' ? "" : " ") + moves;
        if (!drawing.Set(layer, "transform", moves)) return file + " has no " + layer;
    }
    return Project::Write(file, drawing.Text()) ? "" : file + " can't be written";
}

// ---- A scene

std::vector<OnBench::Thing> SceneOnBench::Things() const {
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
    for (SceneObject* object = &picture; object && object->Parent(); object = object->Parent())
        if (layout.Get(object->Path(), "name")) return object;
    return {};
}

SceneOnBench::Looks SceneOnBench::LooksOf(const SceneObject& object) {
    const auto number = [](float value) { return engine::NumberText(value, "0.##"); };
    const Vector3 place = object.LocalPosition();
    Looks looks;
    looks["name"] = object.Name();
    looks["position"] = number(place.x) + "," + number(place.y) + (place.z == 0 ? "" : "," + number(place.z));
    looks["active"] = object.IsActiveSelf() ? "true" : "false";
    if (const auto picture = object.Get<engine::SpriteRenderer>()) {
        looks["sprite"] = picture->Sprite() ? picture->Sprite()->AssetPath() : "";
        looks["sortingOrder"] = std::to_string(picture->SortingOrder());
    }
    return looks;
}

void SceneOnBench::Remember(SceneObject& thing, bool deep) {
    before.clear();
    thing.Visit(true, [&](const SceneObject& object) {
        before.push_back({const_cast<SceneObject*>(&object), object.Path(), LooksOf(object)});
        return !deep;
    });
}

std::string SceneOnBench::Write(SceneObject&) {
    XmlText layout(Project::Read(file).value_or(""), "name");
    const std::string old = layout.Text();
    // Those below first: a new name would change the way to them.
    for (auto known = before.rbegin(); known != before.rend(); ++known) {
        if (!known->object) {
            layout.Set(known->path, "active", "false"); // its line stays its author's
            continue;
        }
        for (const auto& [attribute, value] : LooksOf(*known->object))
            if (known->looks[attribute] != value) layout.Set(known->path, attribute, value);
    }
    if (layout.Text() == old) return {};
    return Project::Write(file, layout.Text()) ? "" : file + " can't be written";
}
