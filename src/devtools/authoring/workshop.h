#pragma once
#include "devtools/authoring/upload_to_scene.h"
#include "engine/input/pointer_events.h"

namespace engine {
class Camera;
class InputField;
class ScrollRect;
class Text;
} // namespace engine

// The bench of those who make rooms: ./play --workshop ho_3_greenhouse 2. It has one layout of a room on it, all that
// lies there in a list, and the fields and operations of what was chosen beside it. A finger moves a thing; a finger
// beside them, and the wheel, move the view. What is put down has its new place in the room's things.txt, and the room
// is cooked again, which tells whether it is still fair.
class Workshop : public Component,
                 public engine::IPointerDown,
                 public engine::IBeginDrag,
                 public engine::IDrag,
                 public engine::IEndDrag,
                 public engine::IWheel {
public:
    static void Describe(ClassInfo<Workshop>& c);
    static inline std::string room = "ho_1_gates"; // a bundle
    static inline int layout = 1;                  // from 1

    void OnStarted() override;
    void OnPointerDown(engine::PointerEvent& e) override;
    void OnBeginDrag(engine::PointerEvent& e) override;
    void OnDrag(engine::PointerEvent& e) override;
    void OnEndDrag(engine::PointerEvent& e) override;
    void OnWheel(engine::PointerEvent& e) override;
    void ShowLayout(int number);
    bool IsCooking() const { return isCooking; }

private:
    using Thing = QZ::HOEditor::HiddenObjectMBForEditor;
    void Show();
    Ref<Thing> ThingAt(Vector2 screen) const;
    void Choose(const Ref<Thing>& thing);
    void ShowPart(Component& component);
    void PutDown(Thing& thing, Vector2 way);
    void Cook();
    void OnCooked(const std::string& complaints);
    SceneObject& AddRow(const SceneObject& likeThis, const Ref<engine::ScrollRect>& column, const std::string& caption);

    Ref<QZ::HOEditor::HOUploadToSceneInEditor> upload;
    Ref<SceneObject> background; // behind the things
    Ref<engine::Camera> camera;
    Ref<engine::ScrollRect> things, parts;
    Ref<SceneObject> button, field, heading; // templates of rows
    Ref<engine::Text> status;

    Ref<Thing> chosen;
    Vector2 carried; // how far, since it was taken
    bool isCarrying = false, isCooking = false, cooksAgain = false;
};

void AddWorkshop();
