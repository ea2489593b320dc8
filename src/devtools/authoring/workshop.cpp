#include "devtools/authoring/workshop.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "devtools/authoring/ho_config_creator.h"
#include "devtools/authoring/project.h"
#include "devtools/authoring/things_list.h"
#include "engine/assets/asset_store.h"
#include "engine/base/background.h"
#include "engine/draw/renderer.h"
#include "engine/scene/layout.h"
#include "engine/text/number.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"

#include <cstdio>
#include <filesystem>

using QZ::HOEditor::HOConfigLoaderInEditor;

namespace {

constexpr float SceneUnit = 50; // units of a room's drawing for one of the scene

std::string Quoted(const std::filesystem::path& path) {
    std::string quoted = "'";
    for (const char c : path.string()) quoted += c == '\'' ? std::string("'\\''") : std::string(1, c);
    return quoted + "'";
}

// What the cooking of all content says; empty when it is content.
std::string CookContent(const std::string& content) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::filesystem::path shared = std::filesystem::path(content).parent_path() / "build/content";
    const std::string command = Quoted(program / "tools/pack") + " " + Quoted(content) + " " +
                                Quoted(program / "bundles") + " " + Quoted(shared / "pictures") + " " +
                                Quoted(shared / "node_modules/@iconify-json/fluent-emoji/icons.json") + " 2>&1 >/dev/null";
    std::string said;
    FILE* output = popen(command.c_str(), "r");
    if (!output) return "the content can't be cooked here";
    for (char line[1024]; std::fgets(line, sizeof line, output);) said += line;
    const bool isDone = pclose(output) == 0;
    return isDone || !said.empty() ? said : "the content can't be cooked here";
}

} // namespace

void Workshop::Describe(ClassInfo<Workshop>& c) {
    c.Base<Component>();
    FIELDS(c, upload, background, camera, things, parts, button, field, heading, status);
    METHODS(c, ShowLayout);
}

// ---- The room

void Workshop::OnStarted() {
    engine::AssetStore::Open("ho_configs");
    if (!Project::Read(room + "/room/things.txt")) return status->SetText("There is no room " + room + " here.");
    Show();
}

void Workshop::ShowLayout(int number) {
    layout = number;
    Show();
}

void Workshop::Show() {
    int number = 0;
    engine::ParseNumber(std::string_view(room).substr(3, room.find('_', 3) - 3), number);
    upload->sceneConfig = HOConfigLoaderInEditor::LoadSceneConfig(number, number);
    upload->positionIndex = layout - 1;
    upload->LoadHOGarbageToSceneEditor();
    while (background->ChildCount()) background->Child(0).DestroyNow();
    if (const auto picture = engine::AssetStore::Get<engine::Layout>(room, "Background"))
        picture->Make(background.Get());

    SceneObject& list = things->Content()->Object();
    while (list.ChildCount()) list.Child(0).DestroyNow();
    AddRow(*button, things, "+ a new room").Get<engine::Button>()->onClick.Add(Action<>(this, [this] {
        Choose({});
        ShowPart(*upload->GetInParents<QZ::HOEditor::HOConfigCreator>());
    }));
    for (const Ref<Thing>& thing : upload->Items()->GetAllInChildren<Thing>())
        AddRow(*button, things, thing->objectName).Get<engine::Button>()->onClick.Add(Action<>(this, [this, thing] {
            Choose(thing);
        }));
    Choose({});
}

SceneObject& Workshop::AddRow(const SceneObject& likeThis, const Ref<engine::ScrollRect>& column,
                              const std::string& caption) {
    SceneObject& row = *Clone(likeThis, &column->Content()->Object());
    row.SetName(caption);
    row.SetActive(true);
    row.GetInChildren<engine::Text>()->SetText(caption);
    return row;
}

// ---- What was chosen

Ref<Workshop::Thing> Workshop::ThingAt(Vector2 screen) const {
    const Vector2 point = camera->ScreenToWorld(screen).XY();
    Ref<Thing> found;
    int order = INT_MIN;
    for (const Ref<Thing>& thing : upload->Items()->GetAllInChildren<Thing>()) {
        const auto icon = thing->GetInChildren<engine::SpriteRenderer>();
        if (!icon || !icon->Sprite() || icon->SortingOrder() <= order) continue;
        const Rect area = icon->Bounds();
        const Vector2 place = (point - Vector2{area.x, area.y}) * engine::Sprite::PixelsPerUnit;
        if (area.Contains(point) && icon->Sprite()->OpacityAt(place) > 0.1f)
            found = thing, order = icon->SortingOrder();
    }
    return found;
}

void Workshop::Choose(const Ref<Thing>& thing) {
    chosen = thing;
    SceneObject& column = parts->Content()->Object();
    while (column.ChildCount()) column.Child(0).DestroyNow();
    if (!thing) return;
    for (const Ref<Component>& component : thing->Object().GetAllInChildren<Component>(true)) ShowPart(*component);
    parts->SetVerticalPosition(1);
}

// Its described fields, as far as they can be written down, and its operations.
void Workshop::ShowPart(Component& component) {
    const engine::Class& itsClass = component.GetClass();
    AddRow(*heading, parts, component.Object().Name() + ": " + std::string(itsClass.ShortName()));
    void* whole = dynamic_cast<void*>(&component);
    itsClass.ForEachField(whole, [&](const engine::Field& one, void* part) {
        const engine::Type& type = *one.type;
        if (type.kind > engine::Kind::Record || (type.kind == engine::Kind::Record && !type.record().print)) return;
        const Ref<engine::InputField> typed = AddRow(*field, parts, one.name).GetInChildren<engine::InputField>();
        typed->SetTextQuietly(engine::PrintValue(type, engine::FieldValue(one, part).Data()));
        typed->onEndEdit.Add(&component, [&one, part](const std::string& text) {
            engine::FieldValue value(one, part);
            if (engine::ParseValue(*one.type, value.Data(), text)) value.Store();
        });
    });
    for (const engine::Method& method : itsClass.Methods())
        if (!method.argument)
            AddRow(*button, parts, method.name)
                .Get<engine::Button>()
                ->onClick.Add(Action<>(&component, [whole, &itsClass, &method] { itsClass.Call(whole, method.name); }));
}

// ---- Fingers

void Workshop::OnPointerDown(engine::PointerEvent& e) {
    e.dragThreshold = 3;
    Choose(ThingAt(e.position));
}

void Workshop::OnBeginDrag(engine::PointerEvent&) {
    carried = {};
    isCarrying = bool(chosen);
}

void Workshop::OnDrag(engine::PointerEvent& e) {
    const Vector2 way = (camera->ScreenToWorld(e.position) - camera->ScreenToWorld(e.position - e.delta)).XY();
    SceneObject& moved = isCarrying && chosen ? chosen->Object() : camera->Object();
    moved.SetPosition(moved.Position() + Vector3(&moved == &camera->Object() ? way * -1.f : way));
    carried += way;
}

void Workshop::OnEndDrag(engine::PointerEvent&) {
    if (std::exchange(isCarrying, false) && chosen) PutDown(*chosen, carried);
}

void Workshop::OnWheel(engine::PointerEvent& e) {
    camera->size = std::clamp(camera->size * std::pow(0.88f, e.wheel), 1.f, 12.f);
}

// ---- Into the project

void Workshop::PutDown(Thing& thing, Vector2 way) {
    thing.SavePositionAndOrderToConfig();
    const std::string file = room + "/room/things.txt";
    ThingsList list(Project::Read(file).value_or(""));
    const std::optional<Vector2> place = list.Place(thing.id, layout);
    if (!place) return status->SetText(file + " has no " + thing.id);
    list.SetPlace(thing.id, layout, *place + way * Vector2{SceneUnit, -SceneUnit});
    if (Project::Write(file, list.Text())) Cook();
}

void Workshop::Cook() {
    cooksAgain = isCooking;
    if (std::exchange(isCooking, true)) return;
    status->SetText("Cooking ...");
    const auto said = std::make_shared<std::string>();
    engine::Background::Run([said, content = Project::Content()] { *said = CookContent(content); },
                            Action<>(this, [this, said] { OnCooked(*said); }));
}

void Workshop::OnCooked(const std::string& complaints) {
    isCooking = false;
    if (cooksAgain) return Cook();
    status->SetText(complaints.empty() ? "The room is fair." : complaints);
    if (isCarrying || !complaints.empty()) return;
    const std::string id = chosen ? chosen->id : "";
    for (const std::string& bundle : {room, std::string("ho_configs")}) {
        engine::AssetStore::Close(bundle, engine::AssetStore::Taken::Goes);
        engine::AssetStore::Open(bundle);
    }
    Show();
    for (const Ref<Thing>& thing : upload->Items()->GetAllInChildren<Thing>())
        if (thing->id == id) Choose(thing);
}

void AddWorkshop() {
    Classes::Add<Workshop>("Workshop");
    Classes::Add<QZ::HOEditor::HOConfigCreator>("HOConfigCreator");
    Classes::Add<QZ::HOEditor::HOUploadToSceneInEditor>("HOUploadToSceneInEditor");
    Classes::Add<QZ::HOEditor::HiddenObjectMBForEditor>("HiddenObjectMBForEditor");
    Classes::Add<QZ::HOEditor::InteractiveObjectMBInEditor>("InteractiveObjectMBInEditor");
}
