/*
 * Carries out what the boosters do in a classic level. Init fills up the starting stock, sets up
 * the panel and registers a method here for each booster; the panel then calls these when one is
 * used. The key takes items out of the model at once, while the task list, the counter and the
 * check for the end of the level follow in AfterCollect, as each item is done. The radar effect is
 * made on first use and kept.
 */
#include "hidden_object/classic/level/boosters.h"

#include "core/audio/sound_controller.h"
#include "core/timing/timer_kinetor.h"
#include "data/older_game/data_hanler.h"
#include "hidden_object/boosters/booster_effects.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/room/level_scene.h"

// On the first day of the older story there are two of each.
static void GiveStartingStock() {
    using enum HOBoosterType;
    if (DataHanler::Data().renovation.quests.CurrentQuestDayId() > 1) return;
    GameValuesData& values = DataHanler::Data().common.valuesData;
    OrderedMap<HOBoosterType, int> stock = values.hoBoosterDictionary;
    // Only types without an entry get two. A booster that has been used up keeps its entry of 0
    // and is not refilled by starting another level.
    for (const HOBoosterType type : {time, radar, destroy, lantern})
        if (!stock.contains(type)) stock[type] = 2;
    values.SetNewHoBoosterDictionary(std::move(stock));
}

void HiddenObjectBoosters::Init(float boosterIncreaseTime, int boosterDestroyCount, TimerType type) {
    // The gift has to be in the saved values before the panel and its profile are set up from
    // here.
    GiveStartingStock();
    BoostersPanel& panel = *components.boosterPanel;
    panel.level->profile.TakeStock();
    panel.Init(boosterIncreaseTime, boosterDestroyCount, type, components.hintButton);
    // The condition is asked through this object, so boosters are refused when nothing is left to
    // find or while the key is taking its items.
    panel.AddActions({components.hintButton.Get(), &HintButton::DeactivateAllHint}, [this] { return CanUseBooster(); });
    panel.AddTimeBoosterListener({this, &HiddenObjectBoosters::IncreaseTime});
    panel.AddDestroyBoosterListener({this, &HiddenObjectBoosters::DestroyObjects});
    panel.AddRadarBoosterListener({this, &HiddenObjectBoosters::StartRadar});
    components.hintButton->UpdateView();
}

void HiddenObjectBoosters::IncreaseTime(float seconds) {
    components.timerPanel->AddTime(seconds);
    components.timerBooster->StartWork();
    SoundController::PlaySound(SoundsSFXName::Use_booster_clock);
}

void HiddenObjectBoosters::StartRadar() {
    // Making the effect and listening to the timers happen together and once. Outside this block,
    // each use would add another pair of listeners. Through them the radar stops and runs along
    // with all timers.
    if (!components.radar) {
        components.radar = LevelScene::Make("RadarBoosterEffect");
        const Ref<HiddenObjectRadar> radar = components.radar->Get<HiddenObjectRadar>();
        const Ref<TimerKinetor>& all = TimerKinetor::CreateInstance(true);
        all->OnStopEvent().Add(radar.Get(), [radar] { radar->Run(false); });
        all->OnPlayEvent().Add(radar.Get(), [radar] { radar->Run(true); });
    }
    // Asks the model at each call, so the radar follows the list of wanted items as it changes.
    const auto isNamed = [this](const std::string& id) { return model.CurrentItemsToCollectContainId(id); };
    components.radar->Get<HiddenObjectRadar>()->StartWork(isNamed, {});
    SoundController::PlaySound(SoundsSFXName::Use_booster_radar);
}

// ---- The key

void HiddenObjectBoosters::DestroyObjects(int count) {
    // Blocks further boosters while the items are being taken. It is cleared at the end of this
    // method and does not wait for the callbacks of the items.
    keyBoosterIsWorking = true;
    components.keyBooster->StartWork();
    SoundController::PlaySound(SoundsSFXName::Use_booster_three_keys);
    for (const Shared<IHiddenObject>& item : model.GetRandomActiveObjectsList(count, hoToDestroy)) {
        // The item's place in the task panel is looked up while the model still lists it, and
        // turned from screen into room coordinates as the target of its flight.
        const Vector2 slot = components.taskPanel->GetTargetTransform(*item)->Position().XY();
        // From here on the player can't tap the item as well, which would collect it twice.
        item->DisableInteract();
        item->BoosterInteract(CameraManager::Instance()->MainCamera()->ScreenToWorld(slot).XY(),
                              {this, &HiddenObjectBoosters::AfterCollect});
        hoToDestroy.push_back(item);
        // Asked before the item is removed from the model; the result decides below whether a
        // collection thing appears and is rewarded.
        const Ref<HoCollectionItemMB> thing = model.ContainsCollectionItem(item->ID());
        model.RemoveCurrentObject(item->ID());
        if (thing) {
            thing->Show(item->GetScenelet()->Position(), *components.collectionItemsPanel);
            components.scorePanel->AddRewardForCollectionItem();
        }
        components.hintButton->CheckCurrentHint(item);
        components.scorePanel->UpdateScoreItemCollected(*item->GetScenelet());
        components.speedBonusBar->AddBonus(false);
    }
    keyBoosterIsWorking = false;
}

// Runs once for each item taken, so up to three times for a count of 3. The first call ends the
// key's effect and the test keeps later ones from ending it again. The check for the finish comes
// last, when the list and the counter are up to date.
void HiddenObjectBoosters::AfterCollect() {
    if (components.keyBooster->IsWorking()) components.keyBooster->EndWork();
    components.taskPanel->UpdateTask(true);
    components.itemsCounterPanel->UpdateRemainItemsLabel();
    checkFinish();
}
