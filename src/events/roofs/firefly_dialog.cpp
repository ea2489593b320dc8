/*
 * Turns the events of the rules into steps in a queue, which one routine plays in order, so that a
 * quick find never cuts into an animation still running. Add starts the routine when it is idle;
 * otherwise the step waits its turn. The firefly is placed over its word again on each late frame,
 * until the word is let go.
 */
#include "events/roofs/firefly_dialog.h"

#include "core/audio/audio_manager.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/tray/task_panels.h"

void FireflyDialog::Describe(ClassInfo<FireflyDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, firefly, showDuration, hideDuration, itemCollectedDuration);
}

// The window serves one room after another, so what is left of the last one is stopped before
// listening to the new rules.
void FireflyDialog::Initialize(VorudUruzadeFireflyController& controller) {
    playing.Stop();
    steps.clear();
    word = nullptr;
    View->IsFireflyShowed = false;
    firefly->Play("Away");
    listener.Stop();
    listener.On(controller.OnSpawnNewFirefly, [this](std::string id) { Add({Scene::Spawn, id}); });
    listener.On(controller.OnMoveFireflyToNextItem, [this](std::string id) { Add({Scene::Move, id}); });
    listener.On(controller.OnFireflyStartBlink, [this] { Add({Scene::Blink}); });
    listener.On(controller.OnItemCollectFinish, [this] { Add({Scene::Collected}); });
}

void FireflyDialog::Add(Step step) {
    steps.push_back(std::move(step));
    if (!playing.IsRunning()) playing = StartRoutine(Play());
}

Routine FireflyDialog::Play() {
    while (!steps.empty()) {
        // Copied, because the erase destroys the front element.
        const Step step = steps.front();
        steps.erase(steps.begin());
        // The firefly goes on blinking until something else happens.
        firefly->SetBool("blink", step.scene == Scene::Blink);
        switch (step.scene) {
        case Scene::Move:
            firefly->SetTrigger("hide");
            co_await Seconds(hideDuration);
            // A move is hiding followed by a whole spawn: 0.4 and then 0.7 seconds with the
            // default durations.
            [[fallthrough]];
        case Scene::Spawn:
            SitOn(step.itemId);
            firefly->SetTrigger("show");
            co_await Seconds(showDuration);
            // Set before the event, so that its listeners already find it true.
            View->IsFireflyShowed = true;
            View->OnShowFirefly.Raise();
            break;
        case Scene::Blink:
            break;
        case Scene::Collected:
            word = nullptr; // the field may show the next word before this one has flown
            firefly->SetTrigger("collected");
            AudioManager::Instance()->PlayUISound("get_star", 0.6f);
            co_await Seconds(itemCollectedDuration);
            break;
        case Scene::Leave:
            Dispose();
            co_return;
        }
    }
}

void FireflyDialog::SitOn(const std::string& itemId) {
    const Ref<IGameHudView>& hud = IGameHudView::Current();
    // Without a panel there is no word, and the firefly stays where it was.
    word = hud && hud->PanelView() ? hud->PanelView()->GetItemPosition(itemId) : nullptr;
    OnLateFrame();
}

void FireflyDialog::OnLateFrame() {
    if (word && firefly) firefly->Object().SetPosition(word->Position());
}

void FireflyDialog::FlyOffAndClose() {
    listener.Stop();
    // Waiting steps are dropped, but one being played still finishes before the firefly flies off.
    steps.clear();
    Add({Scene::Collected});
    Add({Scene::Leave});
}

void FireflyDialog::Dispose() {
    listener.Stop();
    steps.clear();
    if (IsOpened()) CloseImmediately();
}

void FireflyDialog::OnDisabled() {
    listener.Stop();
    steps.clear();
    word = nullptr;
}
