#pragma once
#include "engine/animation/animator.h"
#include "events/roofs/firefly_controller.h"
#include "ui/windows/base_dialog.h"

class IItemsPanelView;

// What the room's lesson watches.
struct IFireflyView : Watched {
    bool IsFireflyShowed = false; // in this room
    Event<> OnShowFirefly;
};

// The firefly over the tray: what the rules say is played one after the other. It follows its word, and is never a part
// of the tray, which goes before it does.
class FireflyDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FireflyDialog>& c);
    FireflyDialog() { preventQueue = true; }
    const Shared<IFireflyView> View = MakeShared<IFireflyView>();

    void Initialize(VorudUruzadeFireflyController& controller);
    void FlyOffAndClose(); // the last one was caught
    void Dispose();        // at once

    void OnLateFrame() override;
    void OnDisabled() override;
    void TrackWindowOpen() override {}

private:
    enum class Scene { Spawn, Move, Blink, Collected, Leave };
    struct Step {
        Scene scene;
        std::string itemId = {};
    };
    void Add(Step step);
    Routine Play();
    void SitOn(const std::string& itemId);

    Ref<engine::Animator> firefly;
    float showDuration = 0.7f, hideDuration = 0.4f, itemCollectedDuration = 0.9f;
    Ref<SceneObject> word; // that it sits on
    std::vector<Step> steps;
    RoutineHandle playing;
    EventListener listener;
};
