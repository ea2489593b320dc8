/*
 * Runs the beds from watering to harvest. A plant waits in BetweenPour, turns to NeedWater when
 * its time is over, and after the last watering goes to GetReward; the harvest empties it and the
 * round begins again. Each plot drives its plant's timer every frame, and the plot with the same
 * id shows the growth. Times are server times, and both watering and harvest need the server's
 * clock.
 */
#include "journal/belongings/plantation.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/connection/connection_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/rewards/base_reward.h"
#include "engine/scene/world.h"
#include "journal/belongings/garden_list.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"
#include "ui/windows/ui_main_controller.h"

using PourStatus = PlantElement::PlantPourStatus;
using GrowingState = Plantation::PlantationGrowingState;

// The wait comes apart from the data, because the box may pass a shorter one.
PlantElement::PlantElement(const PlantElementData& data, int timeBetweenPour)
    : pourCount(data.pourCount), pourStep(data.pourStep), timeBetweenPour(timeBetweenPour), rewardCount(data.reward),
      questToStartId(data.questToStartId) {
    id = data.id;
    spriteName = data.spriteName;
    elementName = data.elementName;
}

void Plant::Describe(ClassInfo<Plant>& c) {
    c.Base<Component>();
    FIELDS(c, states);
}

// At most one state is active, and a stage outside the list hides them all.
void Plant::ShowStage(int stage) {
    for (size_t i = 0; i < states.size(); ++i) states[i]->SetActive(int(i) == stage);
}

void Plantation::Describe(ClassInfo<Plantation>& c) {
    c.Base<Component>();
    FIELDS(c, id, plants);
}

void Plantation::OnFrame() {
    // A plot without a plant, or a game without the controller, has no timer to run.
    if (plantElement && Game()->Plantation()) Game()->Plantation()->UpdateTimer(*plantElement);
}

// ---- The beds

void PlantationController::Init(const std::vector<Shared<PlantElement>>& all) {
    plants = all;
    // Only the plots in the world at this moment are found; the list isn't renewed elsewhere here.
    plantations = engine::World::Get().FindAll<Plantation>();
    for (const Ref<Plantation>& plot : plantations) RefreshPlantation(plot);
}

void PlantationController::RefreshPlantation(const Ref<Plantation>& plot) {
    if (!plot || plot->id.empty()) return Log::Error("Fix plantation, please!");
    // Plot and plant belong together by equal ids. A plot without a match loses its plant and
    // keeps its looks.
    const auto plant = std::ranges::find(plants, plot->id, [](const auto& one) { return one->id; });
    plot->plantElement = plant == plants.end() ? nullptr : *plant;
    if (!plot->plantElement) return;
    RecalculateTimer(*plot->plantElement);
    ChangeGrowingStateByPourCount(*plot->plantElement, *plot);
}

Ref<Plantation> PlantationController::GetPlantationById(const std::string& id) const {
    const auto plot = std::ranges::find_if(plantations, [&](const auto& one) { return one && one->id == id; });
    return plot == plantations.end() ? Ref<Plantation>() : *plot;
}

// The event needs the shared pointer, so the plant is found in the list by its address; one that
// isn't in the list is told to nobody.
void PlantationController::Tell(const PlantElement& plant) const {
    const auto one = std::ranges::find_if(plants, [&](const auto& each) { return each.get() == &plant; });
    if (one != plants.end()) Windows()->NotifyActiveWindows(UIEventsPlantArgs(*one));
}

// ---- The wait between two waterings

int PlantationController::GetRemainingTime(const PlantElement& plant) {
    // Watered at 1000 with a wait of 20, it gives 5 at 1015 and 0 at 1030, never less.
    return int(std::max<int64_t>(0, plant.lastPourTime + plant.timeBetweenPour - DateTimeUtils::GetServerTime()));
}

void PlantationController::UpdateTimer(PlantElement& plant) {
    // A running scene holds the change back; once it ends, the next frame catches up, since the
    // time comes from the clock and not from counted frames.
    if (ActionManager::IsPlaying() || plant.locked || plant.currentPourState != PourStatus::BetweenPour) return;
    const int remaining = GetRemainingTime(plant);
    // The share of the wait that has passed: with 5 of 20 left it is 0.75. It starts at 0.05
    // instead of 0, and a plant without a wait counts as full, which also avoids a division by
    // zero.
    plant.remainingTimeForNextPour =
        plant.timeBetweenPour > 0 ? std::clamp(1 - float(remaining) / float(plant.timeBetweenPour), 0.05f, 1.f) : 1;
    if (remaining > 0) return;
    RefreshPlantation(GetPlantationById(plant.id)); // the plant's state changes here, so that its need is told once
    // The refresh stops early when the plant has no plot, so the state is worked out here once
    // more. After that it is no longer BetweenPour, and the next frames return at the top.
    RecalculateTimer(plant);
    Tell(plant);
}

void PlantationController::RecalculateTimer(PlantElement& plant) const {
    const int64_t now = DateTimeUtils::GetServerTime();
    // A watering in the future would stretch the wait. With 1100 stored and 1000 on the clock, it
    // becomes 1000, and a wait of 20 ends at 1020.
    plant.lastPourTime = std::min(plant.lastPourTime, now);
    // The count is asked before the time, so a fully watered plant is ready for harvest without
    // another wait.
    plant.currentPourState = plant.currentPourCount >= plant.pourCount           ? PourStatus::GetReward
                             : now >= plant.lastPourTime + plant.timeBetweenPour ? PourStatus::NeedWater
                                                                                 : PourStatus::BetweenPour;
}

// ---- Watering and the harvest

static Routine GrowSoon(Ref<Plantation> plot) {
    // The new look comes a second later, and not while a cutscene is open.
    co_await Seconds(1);
    while (ActionManager::HasInstance() && ActionManager::Instance()->isCutSceneOpen) co_await NextFrame();
    // The plot may have gone or lost its plant during the wait.
    if (plot && plot->plantElement) Game()->Plantation()->ChangeGrowingStateByPourCount(*plot->plantElement, *plot);
}

void PlantationController::PourPlantation(const Shared<PlantElement>& plant, const Ref<Plantation>& plot) {
    // Only a thirsty plant takes water, so a second press right after the first does nothing.
    if (plant->currentPourState != PourStatus::NeedWater || !ConnectionController::HasServerTime()) return;
    plant->lastPourTime = DateTimeUtils::GetServerTime();
    ++plant->currentPourCount;
    // With a pourCount of 3, the first two waterings lead to a wait and the third straight to the
    // reward.
    plant->currentPourState =
        plant->currentPourCount >= plant->pourCount ? PourStatus::GetReward : PourStatus::BetweenPour;
    // The heroine's action is an extra: without her, her AI or a quest the watering counts all the
    // same.
    const Ref<BaseCharacter> heroine = Game()->Characters()->GetCharacterByName(CharactersController::Heroine);
    if (const auto ai = heroine ? heroine->CharacterAI() : nullptr; ai && !plant->questToStartId.empty())
        ai->RunRandomSpecialAction(plant->questToStartId, false);
    // Count and state have changed by now; only the look of the plot follows later.
    if (plot) plot->StartRoutine(GrowSoon(plot));
}

void PlantationController::ChangeGrowingStateByPourCount(const PlantElement& plant, Plantation& plot) const {
    const int count = plant.currentPourCount;
    // With a pourStep of 2 and a pourCount of 5: 0 is None, 1 is Start, 2 to 4 are Growing and 5
    // is Finishing.
    plot.GrowingState = count == 0                ? GrowingState::None
                        : count < plant.pourStep  ? GrowingState::Start
                        : count < plant.pourCount ? GrowingState::Growing
                                                  : GrowingState::Finishing;
    ChangePlantsGrowingState(plant, plot);
}

void PlantationController::ChangePlantsGrowingState(const PlantElement& plant, Plantation& plot) const {
    // An empty bed shows stage 0 on every plant. Otherwise the stage is the state's number less
    // one, so the order of the enum and of the states in Plant must agree. Growth reaches only the
    // plants up to the seed level: at level 1 of four, the first two change and the others stay as
    // they are.
    const bool isEmpty = plot.GrowingState == GrowingState::None;
    const int last = std::clamp(plant.currentSeedLevel, 0, int(plot.plants.size()) - 1);
    for (size_t i = 0; i < plot.plants.size(); ++i)
        if (isEmpty || int(i) <= last) plot.plants[i]->ShowStage(isEmpty ? 0 : int(plot.GrowingState) - 1);
}

// The coins and the empty bed are one save; the window only shows them.
void PlantationController::TakeReward(const Shared<PlantElement>& plant, const Ref<Plantation>& plot) {
    // The state is also the guard against a double harvest, as it is changed below before the
    // coins are given.
    if (plant->currentPourState != PourStatus::GetReward || !ConnectionController::HasServerTime()) return;
    const auto reward =
        BaseReward::CreateRewardByType(RewardType::Coins, plant->rewardCount * plant->CurrentSeedCount());
    // Lasts until the end of the method, so the emptied bed and the coins can't be saved apart.
    const Hold together = Save()->SaveTogether();
    plant->currentPourCount = 0;
    // lastPourTime stays, so the wait for the next round counts from the last watering and not
    // from the harvest.
    plant->currentPourState = PourStatus::BetweenPour;
    reward->ReceiveReward({.dontRefreshUI = true});
    Save()->SaveAll(false);
    const auto window = Windows()->GetWindow<MyGardenDialog>("MyGardenDialog")->RewardWindow();
    window->SetData(reward);
    // The popup's callback redraws the bed from its count of 0 and works out its state again, and
    // then the windows are told. It holds the plant and the plot itself, as this method has long
    // returned.
    window->OpenPopup([plant, plot](PopupCallbackParameters) {
        const auto& beds = Game()->Plantation();
        beds->RefreshPlantation(plot);
        Windows()->NotifyActiveWindows(UIEventsPlantArgs(plant));
    });
}
