/*
 * Runs an editing bench on top of the game: a room or a garden scene is laid out, and its things
 * are chosen, dragged, changed and written to the project's files. Show builds the bench and the
 * list of things, Choose lists the parts of one of them, and Change and OnEndDrag write through
 * the bench. Where content must be cooked, Cook runs the content tool in the background, and
 * OnCooked reloads the bundles and calls Show again. While `places` is set, fingers draw stretches
 * instead of moving things.
 */
#include "devtools/authoring/workshop.h"

#include "devtools/authoring/field_text.h"
#include "devtools/authoring/ho_config_creator.h"
#include "devtools/authoring/level_rules.h"
#include "devtools/authoring/manifest_updater.h"
#include "devtools/authoring/project.h"
#include "devtools/finger.h"
#include "devtools/players.h"
#include "devtools/scene_tools.h"
#include "devtools/whole_game.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/base/background.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "persistence/local_storage.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>
#include <filesystem>

namespace {

std::string Quoted(const std::filesystem::path& path) {
    std::string quoted = "'";
    // Nothing can be escaped inside single quotes, so a quote closes them, follows escaped, and
    // opens them again: it's becomes 'it'\''s'.
    for (const char c : path.string()) quoted += c == '\'' ? std::string("'\\''") : std::string(1, c);
    return quoted + "'";
}

// What the content tool complains of; empty when it is content.
std::string Pack(const std::string& content, const std::string& what) {
    // The link leads to the running program, so the tool is found beside it whatever the working
    // directory is.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::filesystem::path shared = std::filesystem::path(content).parent_path() / "build/content";
    // `what` goes in as it is, because it can hold several arguments; callers quote the paths in
    // it. The order of the redirections matters: errors are sent to the pipe first, then the
    // normal output is dropped. The other way round both would be lost.
    const std::string command = Quoted(program / "tools/pack") + " " + what + " " + Quoted(shared / "pictures") + " " +
                                Quoted(shared / "node_modules/@iconify-json/fluent-emoji/icons.json") +
                                " 2>&1 >/dev/null";
    std::string said;
    FILE* output = popen(command.c_str(), "r");
    if (!output) return "the content can't be cooked here";
    for (char line[1024]; std::fgets(line, sizeof line, output);) said += line;
    // Complaints then name files as the project does, below the content folder.
    for (size_t at; (at = said.find(content + "/")) != said.npos;) said.erase(at, content.size() + 1);
    const bool isDone = pclose(output) == 0;
    // A failure without a word gets a sentence of its own, since an empty answer means success to
    // the callers.
    return isDone || !said.empty() ? said : "the content can't be cooked here";
}

std::string CookContent(const std::string& content) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    return Pack(content, Quoted(content) + " " + Quoted(program / "bundles"));
}

std::string DealThings(const std::string& content, const std::string& room) {
    return Pack(content, "--deal " + Quoted(content + "/" + room));
}

// As much as can be read on the bench.
std::string FirstOf(const std::string& complaints) {
    std::string_view rest = complaints;
    const std::string first(engine::TakeUntil(rest, '\n'));
    // The first line is already taken off: "a\nb\nc\n" gives "a" and 2 more.
    const auto more = std::ranges::count(rest, '\n');
    return more == 0 ? first : engine::Format("{0} (and {1} more: see the terminal)", first, more);
}

// What the log is told last while something is done, errors first.
std::string WordsOf(const std::function<void()>& deed) {
    std::string words;
    bool isError = false;
    // The listener refers to local variables, so it has to be removed before they go out of scope.
    const int id = engine::Log::AddListener([&](const engine::LogLine& line) {
        // After an error only another error may replace the words; of several, the last one stays.
        if (isError && line.level != engine::LogLevel::Error) return;
        words = line.text;
        isError = line.level == engine::LogLevel::Error;
    });
    // A failure is logged while the listener is still there, so its text becomes the answer, and
    // the listener is removed in this case, too.
    try {
        deed();
    } catch (const std::exception& failure) {
        engine::Log::Error(failure.what());
    }
    engine::Log::RemoveListener(id);
    return words;
}

} // namespace

void Workshop::Describe(ClassInfo<Workshop>& c) {
    c.Base<Component>();
    FIELDS(c, things, parts, button, field, heading, layouts, status, number, mark);
    METHODS(c, ShowLayout);
}

// ---- From the command line

int Workshop::TakeArguments(int count, char** arguments) {
    char** const end = arguments + count;
    char** const at = std::find(arguments + 1, end, std::string_view("--workshop"));
    // Covers both a missing option, where `at` is the end, and one without a name behind it.
    if (end - at < 2) return 0;
    wanted = at[1];
    const int taken = end - at > 2 && engine::ParseNumber(at[2], layout) ? 3 : 2;
    // Brings what was taken to the front and keeps the order of the rest: "play x --workshop
    // ho_3_greenhouse 2" becomes "play --workshop ho_3_greenhouse 2 x", and 3 is returned.
    std::rotate(arguments + 1, at, at + taken);
    return taken;
}

void Workshop::Open(engine::AppOptions& options) {
    if (IsRoom()) {
        options.scene = "Workshop";
        return;
    }
    // A garden scene is reached by the game itself, so the bench waits for it frame by frame.
    engine::App::frameBegins.Add([] {
        static bool isFirst = true;
        if (std::exchange(isFirst, false) &&
            GlobalStorageController::Storage().Look() == engine::SafeFile::Found::Nothing)
            BecomePlayer("settled"); // a new garden has hardly anything to move
        // The test goes on after the bench was made, so a new one is laid whenever the scene is
        // active without one.
        if (engine::World::Get().ActiveScene().Name() != engine::AfterLast(wanted, '/') || !IsInGarden() || Shown())
            return;
        Windows()->GetWindow(UIConstants::WINDOW_GAME_UI)->Object().SetActive(false);
        engine::AssetStore::GetBuiltIn<engine::Layout>("parts/bench")->Make();
    });
}

Ref<Workshop> Workshop::Shown() { return engine::World::Get().FindFirst<Workshop>(); }

// ---- What lies there

void Workshop::OnStarted() {
    camera = engine::Camera::Main();
    layouts->SetActive(IsRoom());
    // After this return `bench` stays null, which OnPointerDown has to allow for.
    if (!Project::Read(wanted + (IsRoom() ? "/room/things.txt" : ".xml")))
        return Say("There is no " + wanted + " here.");
    // The game's own hand lets go of the view.
    for (Component* other : camera->Object().Components())
        if (other != camera.Get()) other->SetEnabled(false);
    if (IsRoom()) engine::AssetStore::Open("ho_configs");
    Show();
}

static Ref<QZ::HOEditor::HOUploadToSceneInEditor> RoomInScene() {
    return engine::World::Get().FindFirst<QZ::HOEditor::HOUploadToSceneInEditor>();
}

void Workshop::ShowLayout(int by) {
    layout += by;
    Show();
}

// Takes away the things as well as the background, which Show makes outside the roots that Clear()
// empties.
void Workshop::ClearRoom() {
    const auto room = RoomInScene();
    room->Clear();
    const Ref<SceneObject> behind = room->Object().Find("background");
    while (behind->ChildCount()) behind->Child(0).DestroyNow();
}

void Workshop::Show() {
    // The choice and the stretches belong to the old layout, so both are given up before it is
    // cleared. Closing the places also puts the camera back.
    Choose({});
    ShowPlaces(false);
    const auto room = RoomInScene();
    if (IsRoom()) {
        ClearRoom();
        bench = std::make_unique<RoomOnBench>(wanted, layout, room);
        number->SetText(std::to_string(layout));
        if (const auto picture = engine::AssetStore::Get<engine::Layout>(wanted, "Background"))
            picture->Make(room->Object().Find("background").Get());
    } else {
        bench = std::make_unique<SceneOnBench>(wanted);
    }

    SceneObject& list = things->Content()->Object();
    while (list.ChildCount()) list.Child(0).DestroyNow();
    if (IsRoom()) {
        AddRow(*button, things, "+ a new room").Get<engine::Button>()->onClick.Add(Action<>(this, [this, room] {
            ShowPlaces(false);
            Choose({});
            const auto maker = room->Get<QZ::HOEditor::HOConfigCreator>();
            // Looks for the first number without a finished room. RoomNumbered is empty for a
            // bundle without its list of things, so a room that is only drawn is found here and
            // gives its name below: "ho_3_greenhouse" suggests "The greenhouse".
            for (maker->levelId = 1; !Project::RoomNumbered(maker->levelId).empty();) ++maker->levelId;
            if (const std::string drawn = Project::BundleNamed(engine::Format("ho_{0}_", maker->levelId));
                !drawn.empty())
                maker->hoName = "The " + drawn.substr(drawn.rfind('_') + 1);
            // Takes the number between the first two underscores of the current room: from
            // "ho_3_greenhouse" it is 3.
            engine::ParseNumber(std::string_view(wanted).substr(3, wanted.find('_', 3) - 3), maker->modelId);
            maker->created.Add(this, &Workshop::ShowWhenCooked);
            ShowPart(*maker);
        }));
        AddRow(*button, things, "places").Get<engine::Button>()->onClick.Add(Action<>(this, [this] {
            ShowPlaces(!places);
        }));
        AddRow(*button, things, "deal").Get<engine::Button>()->onClick.Add(Action<>(this, [this] {
            // The flag is used up by the next cooking that really starts.
            deals = true;
            Cook();
        }));
        // A room without things has nothing to choose, so it opens with the drawing of places.
        if (bench->Things().empty()) ShowPlaces(true);
    }
    for (const OnBench::Thing& thing : bench->Things())
        AddRow(*button, things, thing.name)
            .Get<engine::Button>()
            ->onClick.Add(Action<>(this, [this, object = thing.object] {
                Choose(object);
                BringIntoView();
            }));
}

SceneObject& Workshop::AddRow(const SceneObject& likeThis, const Ref<engine::ScrollRect>& column,
                              const std::string& caption) {
    SceneObject& row = *Clone(likeThis, &column->Content()->Object());
    row.SetName(caption);
    row.SetActive(true);
    row.GetInChildren<engine::Text>()->SetText(caption);
    return row;
}

void Workshop::Say(const std::string& words) { status->SetText(words); }

// ---- What was chosen

void Workshop::OnLateFrame() {
    // Runs after the frame's movements, so that the mark sticks to the picture while it or the
    // view moves.
    const auto picture = chosen ? chosen->GetInChildren<engine::SpriteRenderer>() : nullptr;
    mark->Object().SetActive(bool(picture));
    if (!picture) return;
    const Rect area = picture->Bounds();
    const engine::Canvas& canvas = *engine::Canvas::RootOf(Object());
    const auto onCanvas = [&](Vector3 place) {
        return engine::RectTransform::Of(&canvas.Object())
            ->ToLocal(canvas.ScreenToWorld(camera->WorldToScreen(place).XY()));
    };
    // The picture's corners are in the scene and the mark is on the canvas, so both corners go by
    // way of the screen.
    const Vector2 low = onCanvas({area.x, area.y}), high = onCanvas({area.Right(), area.Top()});
    mark->SetAnchoredPosition((low + high) / 2);
    // This leaves 15 units of space on each side.
    mark->SetSize(high - low + Vector2{30, 30});
}

Ref<SceneObject> Workshop::ThingAt(Vector2 screen) const {
    const Vector2 point = camera->ScreenToWorld(screen).XY();
    Ref<SceneObject> found;
    int highest = INT_MIN;
    // Looks for the picture in front at this point. Among equal sorting orders the one found last
    // wins.
    for (const auto& picture : engine::World::Get().FindAll<engine::SpriteRenderer>()) {
        const Rect area = picture->Bounds();
        if (!picture->Sprite() || picture->SortingOrder() < highest || !area.Contains(point)) continue;
        // Scales the point from the picture's area to the sprite: a quarter of the way across the
        // one is a quarter of the way across the other.
        const Vector2 size = picture->Sprite()->Size(), place = point - Vector2{area.x, area.y};
        // Where a sprite is nearly transparent, the finger reaches through to what lies behind.
        if (picture->Sprite()->OpacityAt({place.x / area.width * size.x, place.y / area.height * size.y}) < 0.1f)
            continue;
        // A picture that belongs to no thing, such as a backdrop, doesn't raise `highest` and so
        // hides nothing.
        if (const Ref<SceneObject> thing = bench->ThingOf(picture->Object())) {
            found = thing;
            highest = picture->SortingOrder();
        }
    }
    return found;
}

// What a finger can't reach, below a panel or outside, comes to the middle between the panels.
void Workshop::BringIntoView() {
    const auto picture = chosen->GetInChildren<engine::SpriteRenderer>();
    if (!picture) return;
    const Vector2 middle = picture->Bounds().Center(), at = camera->WorldToScreen(middle).XY();
    const float width = float(engine::Screen::Width()), height = float(engine::Screen::Height());
    const bool isOutside = at.x < 0 || at.y < 0 || at.x > width || at.y > height;
    // If the bench itself is hit there, no panel covers the spot and the view can stay.
    if (!isOutside && engine::Pointers::HitAt(at).object == &Object()) return;
    SceneObject& view = camera->Object();
    // Moves the camera by the distance between the picture and the scene's point at 46% of the
    // width and half the height, which brings the picture to that spot.
    view.SetPosition(view.Position() + Vector3(middle - camera->ScreenToWorld({width * 0.46f, height / 2}).XY()));
}

void Workshop::Choose(const Ref<SceneObject>& thing) {
    chosen = thing;
    SceneObject& column = parts->Content()->Object();
    while (column.ChildCount()) column.Child(0).DestroyNow();
    if (!thing) return;
    for (const Ref<Component>& component : thing->GetAllInChildren<Component>(true)) ShowPart(*component);
    // The tools for many objects at once are components, too.
    const auto tool = AddRow(*field, parts, "a tool").GetInChildren<engine::InputField>();
    tool->onEndEdit.Add(this, [this](const std::string& name) {
        if (name.empty()) return;
        const engine::Class* itsClass = Classes::Find(name);
        // The name must be registered and belong to a component; other classes can't be added to
        // an object.
        if (!itsClass || !itsClass->IsA(engine::ClassOf<Component>())) return Say("There is no tool " + name);
        const auto add = [&] { chosen->AddComponent(*itsClass); };
        // On a cooked bench Change would start a cooking, after which Show builds the room anew.
        // The tool is therefore added to the live object alone; elsewhere it is written like other
        // changes.
        if (bench->IsCooked())
            add();
        else
            Change(add);
        Choose(chosen);
        parts->SetVerticalPosition(0);
    });
    parts->SetVerticalPosition(1);
}

// Runs a change on the chosen thing and writes the result. False means that the bench refused to
// write it, and the caller must then take the change back. With nothing chosen, as for the maker
// of a new room, the change just runs.
bool Workshop::Change(const std::function<void()>& change) {
    // Kept apart from `chosen`, which the change itself may replace.
    const Ref<SceneObject> thing = chosen;
    if (thing) bench->Remember(*thing, true);
    Say(WordsOf(change));
    if (!thing) return true;
    // Comes after the words of the change, so that a complaint about writing replaces them on the
    // status line.
    const std::string wrong = bench->Write(*thing);
    if (!wrong.empty()) {
        Say(wrong);
        return false;
    }
    if (bench->IsCooked()) Cook();
    return true;
}

// Its described operations, and its fields as far as they can be written down.
void Workshop::ShowPart(Component& component) {
    const engine::Class& itsClass = component.GetClass();
    AddRow(*heading, parts, component.Object().Name() + ": " + std::string(itsClass.ShortName()));
    // Gives the address of the whole object, whatever base the reference is to; the described
    // methods and fields are reached from there.
    void* whole = dynamic_cast<void*>(&component);
    // A button has no argument to give, so methods that need one are left out.
    for (const engine::Method& method : itsClass.Methods())
        if (!method.argument) {
            SceneObject& row = AddRow(*button, parts, method.name);
            row.Get<engine::RectTransform>()->SetWidth(268);
            row.Get<engine::Button>()->onClick.Add(Action<>(
                &component, [this, whole, &itsClass, &method] { Change([&] { itsClass.Call(whole, method.name); }); }));
        }
    itsClass.ForEachField(whole, [&](const engine::Field& one, void* part) {
        const engine::Type& type = *one.type;
        if (!FieldText::CanBeTyped(type)) return;
        const Ref<engine::InputField> typed = AddRow(*field, parts, one.name).GetInChildren<engine::InputField>();
        typed->SetTextQuietly(FieldText::Print(type, engine::FieldValue(one, part).Data()));
        typed->onEndEdit.Add(&component, [this, &one, part, typed](const std::string& text) {
            engine::FieldValue value(one, part);
            const std::string old = FieldText::Print(*one.type, value.Data());
            // Leaving a field without a change must not write or cook anything.
            if (text == old) return;
            // Parsing works on a copy, so text that can't be read leaves the component as it was.
            // `before` holds the old value in case writing is refused.
            engine::Value wanted(*one.type), before(*one.type);
            one.type->copy(before.Data(), value.Data());
            one.type->copy(wanted.Data(), value.Data());
            if (!FieldText::Parse(*one.type, wanted.Data(), text)) return Say(one.name + " can't be " + text);
            const auto set = [&](engine::Value& to) {
                // Store() hands the copied value on to the field; copying alone isn't enough.
                one.type->copy(value.Data(), to.Data());
                value.Store();
            };
            if (Change([&] { set(wanted); })) return;
            set(before); // what can't be written isn't shown, either
            typed->SetTextQuietly(old);
        });
    });
}

// ---- Where things may be

// The whole room lies beside the list then.
void Workshop::ShowPlaces(bool shown) {
    layouts->Parent()->SetActive(!shown);
    SceneObject& view = camera->Object();
    if (!shown) {
        // The saved view exists only while places are shown. Without this test the first Show
        // would set the camera to values that were never saved.
        if (places) {
            camera->size = sizeBefore;
            view.SetPosition(placeBefore);
        }
        return places.reset();
    }
    // If the places are already open, the camera has their view, which must not overwrite the
    // saved one.
    if (!places) {
        sizeBefore = camera->size;
        placeBefore = view.Position();
    }
    Choose({});
    const auto room = RoomInScene();
    places = std::make_unique<Stretches>(wanted, room->Object().Find("places"), room->Object().Find("place"));
    constexpr float RoomWide = 38.4f, List = 0.16f; // the room's width in the scene, and the list's share of the screen
    // The room takes 84% of the screen: 38.4 / 0.84 is about 45.7 units across.
    const float wide = RoomWide / (1 - List);
    // The camera's size is half the height it shows. On a 1920 by 1080 screen that is 22.86 * 1080
    // / 1920, about 12.9.
    camera->size = wide / 2 * float(engine::Screen::Height()) / float(engine::Screen::Width());
    // Shifts the view about 3.7 units to the left, so that the room ends at the right edge and the
    // list has the left 16%.
    view.SetPosition({(RoomWide - wide) / 2, 0, placeBefore.z});
    Say("Draw a line along each shelf, and one down from each hook. A tap takes one away. Then deal.");
}

// ---- Fingers

void Workshop::OnPointerDown(engine::PointerEvent& e) {
    e.dragThreshold = 3;
    // Chosen on the press already, so that a drag which follows carries what lies under the
    // finger.
    if (bench && !places) Choose(ThingAt(e.position));
}

void Workshop::OnPointerClick(engine::PointerEvent& e) {
    if (places) places->Tap(camera->ScreenToWorld(e.position).XY());
}

void Workshop::OnBeginDrag(engine::PointerEvent& e) {
    // The drag begins only beyond the threshold, so the line starts where the finger went down and
    // not where it is now.
    if (places) return places->Begin(camera->ScreenToWorld(e.pressPosition).XY());
    // Decided once for the whole drag: a press on nothing moves the view instead.
    isCarrying = bool(chosen);
    if (chosen) bench->Remember(*chosen, false);
}

void Workshop::OnDrag(engine::PointerEvent& e) {
    if (places) return places->Drag(camera->ScreenToWorld(e.position).XY());
    // The difference of two points in the scene, so a thing keeps up with the finger at any zoom.
    const Vector2 way = (camera->ScreenToWorld(e.position) - camera->ScreenToWorld(e.position - e.delta)).XY();
    SceneObject& moved = isCarrying && chosen ? *chosen : camera->Object();
    // The view goes against the finger, which makes the ground follow it.
    moved.SetPosition(moved.Position() + Vector3(&moved == &camera->Object() ? way * -1.f : way));
}

void Workshop::OnEndDrag(engine::PointerEvent& e) {
    if (places) {
        if (!places->End(camera->ScreenToWorld(e.position).XY()))
            Say("Nothing can be looked for there: the game's buttons cover it.");
        return;
    }
    // Moving the view ends here, as there is nothing to write.
    if (!std::exchange(isCarrying, false) || !chosen) return;
    const std::string wrong = bench->Write(*chosen);
    Say(wrong);
    if (wrong.empty() && bench->IsCooked()) Cook();
}

void Workshop::OnWheel(engine::PointerEvent& e) {
    // One step of the wheel multiplies the size by 0.88, from 5 to 4.4, and a step back divides by
    // it. The size stays between 1 and 12.
    camera->size = std::clamp(camera->size * std::pow(0.88f, e.wheel.y), 1.f, 12.f);
}

// ---- Cooking

void Workshop::Cook() {
    // There is one cooking at a time. A request during it is only noted, and OnCooked then starts
    // another, so several requests in between become one.
    cooksAgain = isCooking;
    if (std::exchange(isCooking, true)) return;
    // Stays set over repeated cookings until OnCooked has reloaded the dealt room.
    isDealt |= deals;
    Say(deals ? "Dealing. It takes a minute or two ..." : "Cooking ...");
    const auto said = std::make_shared<std::string>();
    // The work in the background gets copies of the folder and the room's name, and shares only
    // the string for the complaints with the closing action. `deals` is cleared here, so a deal
    // asked for later counts for the next cooking. Dealing goes before cooking, so that the
    // bundles are made from the new lists.
    engine::Background::Run(
        [said, content = Project::Content(), dealt = std::exchange(deals, false) ? wanted : ""] {
            if (!dealt.empty()) *said = DealThings(content, dealt);
            *said += CookContent(content);
        },
        Action<>(this, [this, said] { OnCooked(*said); }));
}

void Workshop::ShowWhenCooked(const std::string& bundle) {
    // `wanted` changes only in OnCooked, so the old room stays on the bench until the new one can
    // be opened.
    next = bundle;
    Cook();
}

void Workshop::OnCooked(const std::string& complaints) {
    isCooking = false;
    // The result is already out of date, so it is neither told nor loaded.
    if (cooksAgain) return Cook();
    const std::string said = complaints.empty() ? (next.empty() ? wanted : next) + " is fair." : FirstOf(complaints);
    Say(said);
    if (!complaints.empty()) std::fputs(complaints.c_str(), stderr);
    // While something is carried nothing is rebuilt, and `isDealt` keeps its value because the
    // test stops at the first part. Complaints leave the bench as it is, except after a deal.
    if (isCarrying || (!std::exchange(isDealt, false) && !complaints.empty())) return;
    if (!next.empty()) {
        wanted = std::exchange(next, "");
        layout = 1;
    }
    // Show replaces the objects, so the choice is found again by its name.
    const std::string name = chosen ? chosen->Name() : "";
    ClearRoom(); // or the pictures on the screen would keep the bundle's old files
    for (const std::string& bundle : {wanted, std::string("ho_configs")}) {
        engine::AssetStore::Close(bundle, engine::AssetStore::Taken::Goes);
        engine::AssetStore::Open(bundle);
    }
    Show();
    // Show may have put up the hint for drawing places. It stays if all went well; otherwise the
    // result is told again.
    if (!places || !complaints.empty()) Say(said);
    for (const OnBench::Thing& thing : bench->Things())
        if (thing.object->Name() == name) Choose(thing.object);
}

// ---- Journeys

Routine Workshop::Carry(std::string thingAndWay) {
    // The views lead into the parameter, which the coroutine holds by value, so they stay valid
    // across the wait. "teapot 40,-10" carries the teapot by that much on the screen.
    std::string_view way = thingAndWay;
    const std::string_view name = engine::TakeUntil(way, ' ');
    float by[2];
    const std::vector<OnBench::Thing> all = Shown()->bench ? Shown()->bench->Things() : std::vector<OnBench::Thing>();
    const auto thing = std::ranges::find(all, name, [](const auto& one) -> std::string_view { return one.name; });
    if (thing == all.end() || engine::ParseNumbers(way, by) != 2)
        throw std::runtime_error("nothing on the bench can be carried like that: " + thingAndWay);
    // Wherever it can be seen.
    const Rect area = thing->object->GetInChildren<engine::SpriteRenderer>()->Bounds();
    // Tries the middles of a grid of 20 by 20 cells over the picture: step 21 is column 1, row 1,
    // at 7.5% of the width and height.
    for (int i = 0; i < 400; ++i) {
        const Vector2 point{area.x + area.width * (float(i % 20) + 0.5f) / 20,
                            area.y + area.height * (float(i / 20) + 0.5f) / 20};
        const Vector2 at = Shown()->camera->WorldToScreen(point).XY();
        // The point must show this very thing in front, and no panel may lie over it, or the
        // gesture would reach something else.
        if (Shown()->ThingAt(at) != thing->object || engine::Pointers::HitAt(at).object != &Shown()->Object()) continue;
        // A real gesture, so choosing, dragging and writing run through the same handlers as with
        // a finger.
        co_await MakeGesture({at, at + Vector2{by[0], by[1]}});
        co_return;
    }
    throw std::runtime_error(std::string(name) + " can't be seen");
}

void AddWorkshop() {
    AddSceneTools();
    // Registered names are what Choose looks up when a tool's name is typed.
    Classes::Add<Workshop>("Workshop");
    Classes::Add<QZ::HOEditor::HOConfigCreator>("HOConfigCreator");
    Classes::Add<QZ::HO::HOLevelConfigEditor>("HOLevelConfigEditor");
    Classes::Add<QZ::HOEditor::HOUploadToSceneInEditor>("HOUploadToSceneInEditor");
    Classes::Add<QZ::HOEditor::HiddenObjectMBForEditor>("HiddenObjectMBForEditor");
    Classes::Add<QZ::HOEditor::InteractiveObjectMBInEditor>("InteractiveObjectMBInEditor");
    Classes::Add<ManifestUpdater>("ManifestUpdater");
    // Lets a journey wait for the end of the cooking that a step has started.
    engine::Journey::AddQuestion("cooked", [](const std::string&) { return !Workshop::Shown()->IsCooking(); });
    engine::Journey::AddLongStep("carry", Workshop::Carry);
}
