/*
 * Runs two countdowns in turn: stay, while a firefly sits on a word, and next, the pause after one
 * was caught. An empty target means that there is none, and it is what keeps a second one from
 * coming. A find counts at once, but the target is held until the thing has landed, and only then
 * does the pause begin.
 */
#include "events/roofs/firefly_controller.h"

VorudUruzadeFireflyController::VorudUruzadeFireflyController(Shared<IHiddenObjectController> level,
                                                             const VorudUruzadeFireflyData& data)
    : room(std::move(level)), data(data) {
    listener.On(room->OnItemFound, [this](std::string id) { ItemFound(id); });
    listener.On(room->OnItemCollectFinish, [this](std::string id) { ItemCollectFinish(id); });
    listener.On(room->OnEnable, [this](bool enabled) { RunTimers(enabled); });
    // A room may have had no word to offer when a firefly was due; a new word then brings it,
    // unless the pause is still running.
    listener.On(room->Progress()->OnActiveItemAdd, [this](std::string, bool allItemsReady) {
        if (allItemsReady && !next.IsSet()) SpawnNewFirefly();
    });
}

void VorudUruzadeFireflyController::RunTimers(bool run) {
    stay.Run(run);
    next.Run(run);
}

// The count stays, so AllFireflyCollected still answers as before.
void VorudUruzadeFireflyController::Reset() {
    listener.Stop();
    stay.Cancel();
    next.Cancel();
    target.clear();
}

void VorudUruzadeFireflyController::SpawnNewFirefly() {
    next.Cancel();
    if (AllFireflyCollected() || !target.empty()) return;
    SelectTargetItem();
    if (target.empty()) return;
    StartStay();
    OnSpawnNewFirefly.Raise(target);
}

void VorudUruzadeFireflyController::SelectTargetItem() {
    std::vector<std::string> words = room->Progress()->GetAvailableItems();
    // The present word is left out only if there is another: from lamp and key it goes from lamp
    // to key, but a lone lamp is chosen again.
    if (words.size() > 1) std::erase(words, target);
    target = words.empty() ? std::string() : words[size_t(Random::Range(0, int(words.size())))];
}

void VorudUruzadeFireflyController::StartStay() {
    canStartBlink = true;
    stay.CountDown(float(data.timeMoveToNextItem), listener.Bind([this] { MoveFireflyToNextItem(); }),
                   listener.Bind<float>([this](float left) {
                       // With 10 to stay and an interval of 3, blinking starts once 3 are left.
                       // Without a second word to fly to it is put off, not used up.
                       if (left > float(data.timeStartBlinkInterval) ||
                           room->Progress()->GetAvailableItems().size() < 2)
                           return;
                       if (std::exchange(canStartBlink, false)) OnFireflyStartBlink.Raise();
                   }));
    // In a room that is not enabled the countdown waits for RunTimers.
    stay.Run(room->Enabled());
}

void VorudUruzadeFireflyController::MoveFireflyToNextItem() {
    const std::string before = target;
    SelectTargetItem();
    if (target.empty() || target == before) return;
    StartStay();
    OnMoveFireflyToNextItem.Raise(target);
}

void VorudUruzadeFireflyController::ItemFound(const std::string& id) {
    if (!IsTargetItem(id)) return;
    stay.Cancel();
    if (AllFireflyCollected()) return;
    ++collected;
    // Kept last, as a listener may call Reset from here.
    OnItemCollect.Raise();
}

void VorudUruzadeFireflyController::ItemCollectFinish(const std::string& id) {
    if (!IsTargetItem(id)) return;
    OnItemCollectFinish.Raise();
    target.clear();
    if (AllFireflyCollected()) return;
    next.CountDown(float(data.timeSpawnNewFirefly), listener.Bind([this] { SpawnNewFirefly(); }));
    next.Run(room->Enabled());
}
