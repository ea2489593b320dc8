#pragma once
#include "devtools/authoring/on_bench.h"
#include "devtools/authoring/stretches.h"
#include "engine/input/pointer_events.h"

namespace engine {
class Camera;
class InputField;
class RectTransform;
class ScrollRect;
class Text;
struct AppOptions;
} // namespace engine

// The bench of those who make rooms and scenes: ./play --workshop ho_3_greenhouse 2, or gardenscene/GardenScene. All
// that lies there is in a list, and the fields and operations of what was chosen beside it. A finger moves a thing; a
// finger beside them, and the wheel, move the view. What is put down has its new place in the project. A room is cooked
// again, which tells whether it is still fair; a scene is the running game's, which goes on. Where things may be in a
// room is drawn on it ("places"), and they are dealt to there ("deal").
class Workshop : public Component,
                 public engine::IPointerDown,
                 public engine::IPointerClick,
                 public engine::IBeginDrag,
                 public engine::IDrag,
                 public engine::IEndDrag,
                 public engine::IWheel {
public:
    static void Describe(ClassInfo<Workshop>& c);
    static inline std::string wanted = "ho_1_gates"; // a room's bundle, or a scene
    static inline int layout = 1;                    // of the room, from 1
    static bool IsRoom() { return wanted.find('/') == wanted.npos; }
    // With the program's arguments: brings "--workshop ho_3_greenhouse 2" to their front, and answers how many those
    // are.
    static int TakeArguments(int count, char** arguments);
    // Before the first frame: a room is a scene of its own, over another one the bench is laid when that is there.
    static void Open(engine::AppOptions& options);

    void OnStarted() override;
    void OnLateFrame() override;
    void OnPointerDown(engine::PointerEvent& e) override;
    void OnPointerClick(engine::PointerEvent& e) override;
    void OnBeginDrag(engine::PointerEvent& e) override;
    void OnDrag(engine::PointerEvent& e) override;
    void OnEndDrag(engine::PointerEvent& e) override;
    void OnWheel(engine::PointerEvent& e) override;
    void ShowLayout(int by); // another one of the room: the next, or the one before
    bool IsCooking() const { return isCooking; }
    static Ref<Workshop> Shown();
    // For journeys: "microscope 40,-20" drags that thing so far over the screen, from the bottom left.
    static Routine Carry(std::string thingAndWay);

private:
    void Show();
    void ClearRoom();
    Ref<SceneObject> ThingAt(Vector2 screen) const;
    void Choose(const Ref<SceneObject>& thing);
    void BringIntoView();
    void ShowPart(Component& component);
    // Of what was chosen, and below it. False when it can't be written.
    bool Change(const std::function<void()>& change);
    void ShowPlaces(bool shown);
    void Cook();
    void OnCooked(const std::string& complaints);
    void ShowWhenCooked(const std::string& bundle);
    void Say(const std::string& words);
    SceneObject& AddRow(const SceneObject& likeThis, const Ref<engine::ScrollRect>& column, const std::string& caption);

    std::unique_ptr<OnBench> bench;
    std::unique_ptr<Stretches> places; // while they are drawn
    float sizeBefore = 0;              // of the view, and where it was
    Vector3 placeBefore;
    Ref<engine::Camera> camera;
    Ref<engine::ScrollRect> things, parts;
    Ref<SceneObject> button, field, heading; // templates of rows
    Ref<SceneObject> layouts;                // their buttons
    Ref<engine::Text> status, number;
    Ref<engine::RectTransform> mark; // round what was chosen

    Ref<SceneObject> chosen;
    std::string next; // a new room that comes onto the bench once it is cooked
    bool isCarrying = false, isCooking = false, cooksAgain = false;
    bool deals = false, isDealt = false; // before it is cooked next, and before it was last
};

// With the tools that write into the project.
void AddWorkshop();
