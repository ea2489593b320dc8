/*
 * Adds up points for finds and works out a bonus from the seconds left on a separate countdown.
 * The combo reports the worth of a find, the level reports the find, and the score controller
 * joins the two and announces the new total. The time bonus isn't part of that total but is
 * computed whenever it is asked for.
 */
#include "hidden_object/rules/score.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/combo.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "tutorial/steps/step_tutorials.h"

TimeBonusLogic::TimeBonusLogic(IHiddenObjectController& controller, GameConfiguration::TimeBonus timeBonus,
                               HOModeType mode)
    : timeBonusData(std::move(timeBonus)) {
    timer.CountDown(float(timeBonusData.TimeOf(mode)));
    const auto run = [this](bool enabled) { timer.Run(enabled); };
    listener.On(controller.OnEnable, run);
    // A second switch for the same clock; whichever event came last decides whether it runs.
    listener.On(Match3Engine::FUEController::OnEnableTimeRestriction, run);
    if (const auto settings = ResourceManager::GetGeneralSettings(); settings && settings->IsCheatMode())
        ShowForTesters();
}

int TimeBonusLogic::GetTimeBonusScore() const {
    // Counts whole seconds: 12.9 seconds at 10 points make 120, which a maximum of 100 cuts to
    // 100.
    return std::max(0, std::min(timeBonusData.pointPerEachSecond * int(timer.Time()), timeBonusData.maxTimeBonus));
}

void TimeBonusLogic::Dispose() {
    listener.Stop();
    timer.Cancel();
    if (overlay) overlay->Destroy();
}

void TimeBonusLogic::ShowForTesters() {
    overlay = LevelScene::Make("TimeBonusCheat", LevelScene::WindowsCanvas());
    const Ref<engine::Text> label = overlay->Find("label")->Get<engine::Text>();
    const Ref<engine::Button> less = overlay->Find("less")->Get<engine::Button>();
    // Takes off ten seconds but stops at zero.
    listener.On(less->onClick, [this] { timer.Set(std::max(timer.Time() - 10, 0.f)); });
    listener.On(InvokeHelper::CreateInstance(true)->OnGUIEvent, [=, this] {
        if (!overlay) return;
        label->SetText(engine::Format("Timer: {0:F2}", timer.Time()));
        less->Object().SetActive(timer.Time() > 0);
    });
}

ScoreController::ScoreController(Shared<IHiddenObjectController> controller, IComboController& combo,
                                 const GameConfiguration::Configuration& configuration)
    : hiddenObjectController(std::move(controller)), timeBonus(configuration.timeBonus) {
    // MaxRewardValue takes the last entry, so the configuration has to list the rewards in rising
    // order.
    for (const auto& reward : configuration.dependentRewards) rewardValues.push_back(reward.progressToUnlock);
    // Only stored here, and 0 until the combo first reports.
    listener.On(combo.OnComboChange, [this](const ComboData& data) { itemPoints = data.Points; });
    listener.On(hiddenObjectController->OnItemFound, [this](std::string id) { OnItemFoundHandler(id); });
}

void ScoreController::InitializeTimeBonus(HOModeType mode) {
    // Until this is called the time bonus counts as 0.
    timeBonusLogic = std::make_unique<TimeBonusLogic>(*hiddenObjectController, timeBonus, mode);
}

void ScoreController::Dispose() {
    listener.Stop();
    if (timeBonusLogic) timeBonusLogic->Dispose();
}

void ScoreController::AddScore(int points) { OnScoreChange.Raise(score += points); }

void ScoreController::OnItemFoundHandler(const std::string& hoItemId) {
    // The id has to belong to the task, as there is no position to report for another.
    const Shared<IHiddenObject> item = hiddenObjectController->Progress()->GetHiddenObject(hoItemId);
    // Raised before the points are added, so its listeners still read the old score.
    OnItemFound.Raise({item->GetScenelet()->Position(), itemPoints});
    AddScore(itemPoints);
}
