/*
 * Decides when a turn of the fortune wheel is due and carries it out. The helper copies today's
 * wheels from the settings; its Spin draws a sector by weight, writes the turn to the save, grants
 * the prize and then tells the controller, which either opens the paid turn or waits for the free
 * one. The state of the turns lives in the save, and the controller itself keeps only whether its
 * timer runs. Because the helper's weights are copies, a further turn needs a new helper.
 */
#include "events/wheel/fortune_wheel_controller.h"

#include "core/chance/rand_funcs.h"
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using namespace FortuneWheel;

static FortuneWheelData& WheelSave() { return *Save()->SavesData()->fortuneWheelData; }

template <class T> static Ref<T> WheelSetting(std::string_view name) {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<T>("settings", name, false);
}

// ---- When it turns

FortuneWheelController& FortuneWheelController::Made() {
    if (!Game()->FortuneWheelController()) {
        Game()->FortuneWheelController = MakeShared<FortuneWheelController>();
        Game()->AddGameUnit(Game()->FortuneWheelController());
        Game()->FortuneWheelController()->CheckToEnableWheel();
    }
    return *Game()->FortuneWheelController();
}

void FortuneWheelController::CheckToEnableWheel() {
    // A clock that was set back costs at most one wait.
    WheelSave().SetLastSpinedTime(std::min(WheelSave().lastCompletedTime, DateTimeUtils::GetServerTime()));
    if (WheelSave().GetEndTime() < 1)
        WheelSave().SetFortuneWheelPaidSpinAvailable(true);
    else
        StartTimer();
}

void FortuneWheelController::StartTimer() {
    // Game events and turns lead here again and again, so a wait that is under way must not get a
    // second timer.
    if (std::exchange(timerEnabled, true)) return;
    const auto isOver = [wheel = Ref<FortuneWheelController>(this)] {
        // HasSave is asked before WheelSave, which dereferences the save. A lost controller or
        // save ends the wait too.
        return !wheel || !HasSave() || WheelSave().GetEndTime() < 1;
    };
    InvokeHelper::Invoke({this, &FortuneWheelController::OnEndTimer}, Until(isOver));
}

void FortuneWheelController::OnEndTimer() {
    // Cleared before the save is looked at, or no later check could start a timer again.
    timerEnabled = false;
    if (!HasSave()) return;
    WheelSave().SetFortuneWheelPaidSpinAvailable(true);
    OnEndTimerAction.Raise();
}

void FortuneWheelController::WheelSpined() {
    CheckToEnableWheel();
    OnWheelSpinedAction.Raise();
}

void FortuneWheelController::CheatResetProgress() {
    WheelSave().SetLastSpinedTime(0);
    WheelSave().SetFortuneWheelPaidSpinAvailable(true);
    WheelSave().SetFortuneWheelWasPaid(false);
}

void FortuneWheelController::TryShowWindow() {
    if (!WheelSave().FreeSpinEnabled() || !IsMet(WheelSetting<Condition>("OpenBankOnStartCondition"))) return;
    Schedule();
    SetReady(true);
}

void FortuneWheelController::Start() {
    if (const Ref<BaseDialog> bank = Windows()->GetWindow(UIConstants::DIALOG_BANK))
        bank->OpenInQueue({}, {SourceParameters{"default", "GameUI"}, true});
}

// ---- The wheels of today

static WheelData WheelOfToday(std::string_view name) {
    const auto settings = WheelSetting<FortuneWheelConfigData>(name);
    const int day = Assets::Scripts::Quests::QuestSystem::Instance()->GetCurrentDayNumber();
    const FortuneWheelCountConfig* config = settings ? settings->GetConfig(day) : nullptr;
    // An empty wheel has no pack, so CanTurn refuses it.
    if (!config) return {};
    const FortuneWheelDropConfig* drop = config->GetDropConfig(WheelSave().GetSpinByType(config->id));
    return {*config, drop ? drop->probabilities : std::vector<float>()};
}

FortuneWheelWindowHelper::FortuneWheelWindowHelper()
    : freeWheel(WheelOfToday("FreeWheelConfig")), paidWheel(WheelOfToday("PaidWheelConfig")) {
    FortuneWheelController::Made().CheckToEnableWheel();
}

WheelType FortuneWheelWindowHelper::GetWheelType() const {
    const WheelType type = WheelSave().GetWheelType();
    // For NotAwailable, Wheel answers with the free one, but either branch then gives
    // NotAwailable.
    return Wheel(type).CanTurn() ? type : WheelType::NotAwailable;
}

std::optional<WinableSector> FortuneWheelWindowHelper::Spin() const {
    const WheelType type = GetWheelType();
    const WheelData& wheel = Wheel(type);
    if (type == WheelType::NotAwailable || (type == WheelType::Paid && !WheelSave().fortuneWheelWasPaid)) return {};
    // With weights 3, 1 and 0, a result of 2 steps back to 1 below.
    int sector = RandFuncs::Sample(wheel.probabilities);
    // A draw at the very end of the scale belongs to the last sector that can win.
    while (sector > 0 && wheel.probabilities[size_t(sector)] <= 0) --sector;

    const std::string& id = wheel.config.id;
    const WinableSector won{id, wheel.config.productsPack->products[size_t(sector)], sector, type};
    if (type == WheelType::Paid) {
        WheelSave().SetFortuneWheelPaidSpinAvailable(false);
        WheelSave().SetFortuneWheelWasPaid(false);
    } else {
        WheelSave().SetLastSpinedTime(DateTimeUtils::GetServerTime());
    }
    // Counted for each wheel by its id; the next helper picks its weights by the new number.
    WheelSave().SetSpinNumber(id, WheelSave().GetSpinByType(id) + 1);
    Gifts::Give({won.product}, "WheelOfFortune");
    // Comes last, because the check it runs has to see the turn that was just written to the save.
    FortuneWheelController::Made().WheelSpined();
    return won;
}
