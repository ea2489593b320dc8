/*
 * Takes a look from the start of its build to the moment it is put on, either at once or after a
 * countdown that a skip button can cut short. The running builds are names in `executableBuilds`,
 * and each skin's `endTime` says when it is over; timer and buttons are made anew from these two.
 * Countdown, skip and builds without time all end in ProcessBuildTimeEnd, which completes the look
 * or first offers its reward button. BuildComplete alone takes the build off the list, pays the
 * stars and frees the building for the next look.
 */
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/timing/timer_kinetor.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "engine/assets/asset_store.h"
#include "events/bus/event_manager.h"
#include "events/bus/handlers.h"
#include "location/buildings/building.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/construction/payments.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"

// A build that waits for its reward button still blocks the next one, since the flag falls in
// BuildComplete and not when the time is over.
bool Building::CanStartBuild(const std::string& skinName) const {
    return !buildInProgress && skinOptions.contains(skinName);
}

bool Building::IsTimedBuildingSkin(const std::string& skinName) const {
    const auto skin = GetBuildingSkinOptionById(skinName);
    return skin && skin->buildTime > 0;
}

bool Building::IsRewardableBuildingSkin(const std::string& skinName) const {
    const auto skin = GetBuildingSkinOptionById(skinName);
    return skin && skin->starsReward > 0;
}

// The end if the build began now, not the stored `endTime`: at server time 1000, a build of 300
// seconds gives 1300.
int64_t Building::GetBuildSkinEndTime(const std::string& skinName) const {
    const auto skin = GetBuildingSkinOptionById(skinName);
    return skin ? DateTimeUtils::GetServerTime() + skin->buildTime : 0;
}

// Counts from the stored end, so time also passes while the game is closed. An end of 1300 gives
// 100 at time 1200 and -10 at 1310, which is why callers test for less than 1. An unknown name
// gives 0 and reads as over.
int Building::GetBuildSkinLeftTime(const std::string& skinName) const {
    const auto skin = GetBuildingSkinOptionById(skinName);
    return skin ? Saturated(skin->endTime - DateTimeUtils::GetServerTime()) : 0;
}

// Not stored anywhere, but worked out from the first build in the list: it has stars to give and
// its time is over.
bool Building::IsWaitForGetReward() const {
    return !executableBuilds.empty() && IsRewardableBuildingSkin(executableBuilds.front()) &&
           GetBuildSkinLeftTime(executableBuilds.front()) < 1;
}

// ---- Beginning

void Building::BuildSkin(const std::string& skinName) {
    if (IsTimedBuildingSkin(skinName)) return StartTimedBuild(skinName);
    // Without a build time the look is listed and saved first and ended right after. If it gives
    // stars, it stays listed until they are collected.
    StartBuild(skinName);
    ProcessBuildTimeEnd(skinName, 0);
}

void Building::StartTimedBuild(const std::string& skinName) {
    const auto skin = GetBuildingSkinOptionById(skinName);
    if (!skin) return;
    // Has to be set before StartBuild, which saves: otherwise the save would hold a started build
    // with an old end.
    skin->endTime = GetBuildSkinEndTime(skinName);
    StartBuild(skinName);
    UpdateSceneletCurrentSkin(BuildingTransitionType::None);
    // Sets up the countdown and the skip button, the same way as for a build that is taken up
    // again.
    UpdateExecutableBuildings();
}

void Building::StartBuild(const std::string& skinName) {
    const auto skin = GetBuildingSkinOptionById(skinName);
    if (!skin) return;
    buildInProgress = skin->buildStarted = true;
    AddExecutableBuild(skinName);
    Save()->SaveAll(false);
}

// A name stands in the list once, so that a build which is added again isn't ended twice.
void Building::AddExecutableBuild(const std::string& skinName) {
    if (!std::ranges::count(executableBuilds, skinName)) executableBuilds.push_back(skinName);
}

void Building::UpdateExecutableBuildings() {
    // Walks over a copy, because ProcessBuildTimeEnd may complete the look and erase it from the
    // list meanwhile.
    for (const std::string& name : std::vector(executableBuilds)) {
        const auto skin = GetBuildingSkinOptionById(name);
        if (!skin) continue;
        if (buildingView && skin->buildTime > 0) buildingView->SetBuildingProgressActiveState(true);
        // A build of 300 seconds that is taken up after 100 gets a countdown of 200; one whose
        // time has run out ends here at once.
        if (const int left = GetBuildSkinLeftTime(name); left < 1) {
            ProcessBuildTimeEnd(name, 0);
        } else {
            SetupBuildTimer(left, name);
            ActivateSkipTimeButton(*skin);
        }
    }
}

// ---- Waiting

void Building::SetupBuildTimer(int seconds, const std::string& skinName) {
    // A building has a single timer. The former one must go first, or it would end the build as
    // well.
    ResetBuildTimer();
    if (!TimerKinetor::HasInstance()) return;
    buildTimer = MakeShared<TimerListener>();
    // The name is captured as a copy, since the callback runs long after the caller's string may
    // be gone.
    buildTimer->InitCountdown(float(seconds), {this, [this, skinName] {
                                                   // The clocks may differ by a second; it is over by both.
                                                   int64_t& end = GetBuildingSkinOptionById(skinName)->endTime;
                                                   // With an end of 1300 and a server time of 1298, the
                                                   // end becomes 1298 and nothing is left. Otherwise
                                                   // IsWaitForGetReward would still say no, and a tap
                                                   // would bring back the skip button beside the
                                                   // reward.
                                                   end = std::min(end, DateTimeUtils::GetServerTime());
                                                   ProcessBuildTimeEnd(skinName, 0);
                                                   OnBuildTimeEnded.Raise(skinName, 0);
                                               }});
    buildTimer->Play();
    TimerKinetor::Instance()->AddTimer(buildTimer);
}

void Building::ResetBuildTimer() {
    // The field is emptied first, so a nested call finds nothing to do; the local pointer keeps
    // the timer alive until it is removed.
    const Shared<TimerListener> timer = std::exchange(buildTimer, nullptr);
    if (!timer) return;
    timer->Stop();
    if (TimerKinetor::HasInstance()) TimerKinetor::Instance()->RemoveTimer(timer);
}

template <class T> void Building::RemoveUIElement() {
    if (const auto& buttons = UIBuildingElementsController::Current()) buttons->RemoveElement<T>(saveId);
}

void Building::Detach() {
    ResetBuildTimer();
    if (!buildingView) return;
    // The view may already belong to another Building. Its link and the buttons, which are found
    // by `saveId`, must then stay as they are.
    if (buildingView->building == this) {
        RemoveUIElement<UIBuildingSkipTimeElement>();
        RemoveUIElement<UIBuildingRewardElement>();
        buildingView->building = nullptr;
    }
    buildingView = nullptr;
}

void Building::ActivateSkipTimeButton(const BuildingSkinOption& skin) {
    const auto& buttons = UIBuildingElementsController::Current();
    if (!buttons || !buildingView) return;
    auto button = buttons->GetUIElement<UIBuildingSkipTimeElement>(saveId);
    // Handlers are added only to a new button. Adding them again to one that exists would run each
    // step twice per click.
    if (!button) {
        button = buttons->CreateSkipButtonElement({{saveId, skin.name, buildingView->TimedBuildButtonPosition()},
                                                   skin.skipPrice,
                                                   skin.endTime,
                                                   skin.starsReward,
                                                   skin.uiSprite,
                                                   buildingName});
        // A skip has two steps: the click moves the end to now and saves, and ProcessBuildTimeEnd
        // follows when the button's view is done. A restart in between finds the time over and
        // completes the build from the list.
        button->OnSkipSuccessButtonClick.Add(this, &Building::BuildingSkipTimeButtonClick);
        button->OnSkipViewComplete.Add(this, &Building::ProcessBuildTimeEnd);
    }
    buttons->ShowIfAllowed(*button);
}

void Building::ProcessBuildInProgressClick() {
    // Once the time is over there is nothing to skip, and the reward button takes the taps.
    if (executableBuilds.empty() || IsWaitForGetReward()) return;
    if (const auto skin = GetBuildingSkinOptionById(executableBuilds.front())) ActivateSkipTimeButton(*skin);
}

void Building::BuildingSkipTimeButtonClick(std::string skinName, int) {
    GetBuildingSkinOptionById(skinName)->endTime = DateTimeUtils::GetServerTime();
    // Stops the countdown, so that it doesn't end the build before the button's view is done.
    ResetBuildTimer();
    Save()->SaveAll(false);
}

// ---- The end

void Building::ProcessBuildTimeEnd(std::string skinName, int skipPrice) {
    const auto skin = GetBuildingSkinOptionById(skinName);
    if (!skin) return;
    RemoveUIElement<UIBuildingSkipTimeElement>();
    // With stars to give, nothing is completed yet: the build stays in the list until
    // BuildingRewardButtonClick.
    if (skin->starsReward > 0)
        ActivateRewardButton(*skin);
    else
        BuildCompleteForce(skinName);
    // Countdown and builds without time pass 0, so only a paid skip is tracked.
    if (skipPrice > 0) Payments::TrackRenovationBuild(*skin, saveId, skipPrice);
}

void Building::ActivateRewardButton(const BuildingSkinOption& skin) {
    const auto& buttons = UIBuildingElementsController::Current();
    // A purchased look has already paid its stars. Without a view the build just stays listed, and
    // a later UpdateExecutableBuildings offers the button.
    if (!buttons || !buildingView || skin.purchased) return;
    auto button = buttons->GetUIElement<UIBuildingRewardElement>(saveId);
    if (!button) {
        button = buttons->CreateRewardButtonElement(
            {{saveId, skin.name, buildingView->TimedBuildButtonPosition()}, skin.starsReward});
        button->OnSuccessButtonClick.Add(this, &Building::BuildingRewardButtonClick);
        // The button stays through its collect animation and is removed only after it.
        button->OnCollectAnimationComplete.Add(this,
                                               [this](std::string) { RemoveUIElement<UIBuildingRewardElement>(); });
    }
    buttons->ShowIfAllowed(*button);
}

void Building::BuildingRewardButtonClick(std::string skinName) {
    const Shared<FUEController> tutorials = Game()->FUE();
    const auto show = [](FUEId id) {
        const Shared<FUEConfig> config = Game()->FUE()->CreateFUEConfig(id);
        config->QueueFUE = true;
        Game()->FUE()->ShowFue(config);
    };
    // Must be asked before BuildCompleteForce, which hands out the stars: afterwards their number
    // would no longer be 0.
    const bool areFirstStars = Game()->GetStars() == 0 && tutorials->CanShowFUE(FUEId::STARS_FIRST_EARN);
    if (areFirstStars) Payments::AfterStarsFlight([show] { show(FUEId::STARS_FIRST_EARN); });
    BuildCompleteForce(skinName);
    // Asked after completion, so the condition sees the new look. At most one of the two tutorials
    // is shown for a click.
    const auto due = engine::AssetStore::Get<Condition>("settings", "RenovationFUECondition");
    if (!areFirstStars && tutorials->CanShowFUE(FUEId::RENOVATION) && due && due->GetCondition())
        show(FUEId::RENOVATION);
}

void Building::BuildComplete(const std::string& skinName) {
    const auto skin = GetBuildingSkinOptionById(skinName);
    if (!skin) return;
    // Pays once: with a reward of 3, the first call gives 3 and marks the look as purchased, and a
    // second gives 0.
    const int stars = std::exchange(skin->purchased, true) ? 0 : skin->starsReward;
    skin->buildStarted = buildInProgress = false;
    // Uses the skin's own name, because `skinName` may refer to the very element that is erased.
    std::erase(executableBuilds, skin->name);
    Payments::GiveStars(stars);

    // Has to be read before MakeCustomizeable, after which it is true in any case. It tells the
    // first look, which opens the building, from later ones.
    const bool wasCustomizable = IsCustomizable();
    MakeCustomizeable();
    ChangeCustomizeSkin(skin->name, wasCustomizable ? BuildingTransitionType::FreeCustomization
                                                    : BuildingTransitionType::MakeCustomizable);
    if (buildingView) buildingView->SetBuildingProgressActiveState(false);
    EventManager::Call<IGetStarHandler>([&](auto& handler) { handler.GotStars(stars); });
    EventManager::Call<IGetStarHandler>([](auto& handler) { handler.ApplyGotStars(); });
    // Badges change if this was the last look.
    if (Game()->UINotifications()) Game()->UINotifications()->NotifyWindows();
    // Comes last, so that stars, list, flags and the new skin reach the save together.
    Save()->SaveAll(false);
}

void Building::BuildCompleteForce(const std::string& skinName) {
    BuildComplete(skinName);
    // A countdown that still runs would otherwise end the same build again.
    ResetBuildTimer();
}
