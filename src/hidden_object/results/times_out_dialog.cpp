/*
 * Gives the player a few more seconds once the time is up. Opening starts two routines side by
 * side: one counts down, the other points out a missed thing. If the count runs out, TimeOutClose
 * closes this window and opens the one for being out of time; if a clock is used or the time
 * restriction no longer holds, it just closes. Each way out passes through Close, which undoes
 * what OnOpen and the hint have set up.
 */
#include "hidden_object/results/times_out_dialog.h"

#include "core/game/game_controller.h"
#include "economy/booster_type.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "hidden_object/tasks/task_logic.h"
#include "ui/windows/ui_main_controller.h"

void TimesOutDialog::Describe(ClassInfo<TimesOutDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, delayBeforeHint, timer, clockTimer);
    METHODS(c, TimeOutClose);
}

void TimesOutDialog::Open(PopupCallback onClose, Params param) {
    // A second call while the window is open is ignored, so the routines don't run twice.
    if (!IsOpened()) LevelDialog::Open(std::move(onClose), std::move(param));
}

void TimesOutDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    // Opened without finish data, it keeps what it had.
    if (const auto given = param.SharedObject<HiddenObjectFinishData>(0)) finishData = given;
    LevelHud().OnBoosterUse.Add(this, &TimesOutDialog::OnUseBooster);
    StartRoutine(CountDown());
    StartRoutine(ShowMissedItem());
}

Routine TimesOutDialog::CountDown() {
    const auto level = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    bool hasClock = false;
    // Finding everything also ends the loop; TimeOutClose then closes without opening the next
    // window.
    for (float left = timer; left > 0 && !HOEnter().AllItemsCollected();) {
        // In a search for three things a find, which a magnet still makes, fills the clock up.
        if (!level->RestrictionController->IsEnd()) co_return Close();
        const bool isOnTop = Windows()->GetActiveWindows().back() == this;
        // A clock may also have been bought just now.
        if (isOnTop && OutOfTimeDialog::HasClock() && !std::exchange(hasClock, true)) {
            // Happens once in a countdown, through the exchange: with the default times, a clock
            // that turns up at 1.2 seconds left sets the count to 6, and later frames leave it
            // alone.
            left = clockTimer;
            LevelHud().SetHintBoosterAnimation(BoosterType::Clock);
        }
        co_await NextFrame();
        if (isOnTop) left -= Clock::Delta();
    }
    TimeOutClose();
}

Routine TimesOutDialog::ShowMissedItem() {
    const Shared<IHiddenObjectController> room = HOEnter().HiddenObjectController;
    co_await Seconds(delayBeforeHint);
    while (room->FlyingItemsCount() > 0) co_await NextFrame();
    // Asks for a single thing; if none is available, the body is skipped and there is no hint. The
    // id is kept so that Close can set its place in the task panel back to idle.
    for (const std::string& id : room->Progress()->GetRandomAvailableItems(1)) {
        room->LookAt(id);
        room->Progress()->GetHiddenObject(id)->Hint();
        LevelHud().SetHintTaskPanel(pickedItemId = id);
    }
}

void TimesOutDialog::TimeOutClose() {
    // The countdown, the player and the escape button can all end up here, and only the first one
    // counts.
    if (!IsOpened()) return;
    LevelHud().SetIdleBoosterAnimation(BoosterType::Clock);
    Close();
    // A magnet may have fetched the last things meanwhile.
    if (!HOEnter().IsLevelRunning() || HOEnter().AllItemsCollected()) return;
    // The finish data is still needed after Close, so Close must not drop it.
    EventManager::GetHandler<IMainHOTaskLogic>()->HOPopupGetter().GetOutOfTimeDialog<BaseDialog>()->Open({},
                                                                                                         {finishData});
}

void TimesOutDialog::OnUseBooster(BoosterType type) {
    if (type != BoosterType::Clock) return;
    OnBoosterUsed.Raise();
    Close();
}

void TimesOutDialog::Close() {
    // The routines stop first, or the hint could still be set after the task panel was put back.
    // Taking the id out with the exchange makes a second call leave the panel alone.
    StopRoutines();
    LevelHud().OnBoosterUse.RemoveAll(this);
    if (const std::string id = std::exchange(pickedItemId, {}); !id.empty() && HOEnter().IsLevelRunning())
        LevelHud().SetIdleTaskPanel(id);
    LevelDialog::Close();
}
