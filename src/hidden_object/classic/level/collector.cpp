/*
 * Runs the play of a classic level, from a tap on the scene to the window that ends it, once for
 * ordinary levels and once for the speed league. A tap arrives from the raycaster, is checked
 * against the model and either draws a miss reaction or takes the item out of the model at once.
 * The item then flies to the task panel, and the panels and the finish check follow when it lands.
 * Items tapped and items landed are therefore counted apart, the latter in the shared
 * HiddenObjectCounter. Each ending keeps a hold on ClassicTime in the collector.
 */
#include "hidden_object/classic/level/collector.h"

#include "core/audio/sound_controller.h"
#include "data/language/language.h"
#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"
#include "hidden_object/classic/config_loader.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/hud/tooltips.h"
#include "hidden_object/classic/league/speed_event.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/windows/classic_windows.h"
#include "hidden_object/room/raycaster.h"

// ---- Its beginning

HiddenObjectCollector::HiddenObjectCollector(Shared<ClassicLevel> itsLevel,
                                             const Ref<HiddenObjectComponents>& itsComponents,
                                             Shared<IHiddenObjectRaycaster> itsRaycaster,
                                             const HOLevelConfigHelper& itsRules)
    : level(std::move(itsLevel)), components(*itsComponents), raycaster(std::move(itsRaycaster)), rules(itsRules),
      boosters(components, model, {this, &HiddenObjectCollector::CheckFinish}),
      progressHandler(
          level->gameData, rules, [this] { return components.timerPanel->GetRemainTime(); },
          [this] { return components.scorePanel->GetReward(); }) {
    // The handler and the counter are shared by all levels, so both are set anew here. CheckFinish
    // compares the counter with this level's own number of items, and landings left over from an
    // earlier level would spoil that.
    HiddenObjectActionsHandler::Instance()->Collector = this;
    HiddenObjectCounter::Reset();
    raycaster->OnSceneClickEvent.Add(this, &HiddenObjectCollector::OnClick);
}

// The raycaster is shared and may outlive the collector, whose OnClick it calls, so it is shut
// down here.
HiddenObjectCollector::~HiddenObjectCollector() { raycaster->Dispose(); }

void HiddenObjectCollector::Initialize(const Items& taskItems, const HOComponentsConfig& config,
                                       const std::vector<Ref<HoCollectionItemMB>>& collectionItems) {
    // The model comes first, because the counter panel reads it a few lines below and the hint
    // button asks it for items.
    model.Init(taskItems, level->gameData.mode, collectionItems);
    components.speedBonusBar->Init(config.sectionTimeArray);
    components.clickReact->Init(config.invalidClickShowTime, components.timerPanel, components.speedBonusBar);
    // The hint button gets functions instead of lists, so each hint is chosen from what is still
    // to be found at that moment.
    components.hintButton->Init(
        config.hintShowTime, [this] { return model.GetAllActiveObjectsList(); }, [this] { return model.GetFirstHO(); });
    components.menuButton->Init();
    components.itemsCounterPanel->Init(model);
    components.itemsCounterPanel->UpdateRemainItemsLabel();
    components.collectionItemsPanel->Init();
    progressHandler.AddFunctionsForAnalytics([this] { return model.GetCloseness(); },
                                             [this] { return components.timerPanel->GetUsedTime(); },
                                             [this] { return GetMissTapPercent(); });
}

void HiddenObjectCollector::SetTotalItems(const std::vector<Shared<IHiddenObject>>& items) {
    // Items are keyed by name: if two share one, the later replaces the earlier and the map ends
    // up shorter than the list.
    model.totalHO.clear();
    for (const Shared<IHiddenObject>& item : items) model.totalHO[item->HOName()] = item;
}

void HiddenObjectCollector::InitTaskPanel() {
    const HOModeType mode = level->gameData.mode;
    // The type of the panel in the scene decides here, not the mode. A panel of none of the three
    // special types gets the plain Init.
    if (const auto silhouettes = components.taskPanel.As<TaskPanel_SilhouetteMode>()) {
        std::vector<std::string> ids;
        for (const auto& [id, item] : model.HoToCollect()) ids.push_back(id);
        const auto helper = MakeShared<HOSilhouetteModeHelper>();
        // When the helper can't be set up for these ids, the panel falls back to its form without
        // a helper.
        if (helper->Init(level->gameData.roomId, level->gameData.sceneId, ids))
            silhouettes->InitNew(model, helper);
        else
            silhouettes->Init(model);
    } else if (const auto words = components.taskPanel.As<TaskPanel_WordsMode>()) {
        words->Init(model, mode);
    } else {
        components.taskPanel->Init(model);
        if (const auto debris = components.taskPanel.As<TaskPanel_GarbageMode>())
            debris->SetGroupName(rules.GetCurrentGarbageGroupName());
    }
    // False marks the first filling of the panel; AfterCollect passes true for each change after a
    // find.
    components.taskPanel->UpdateTask(false);
}

// Call it after Initialize: the task panel is filled from the model, and the score panel is handed
// the speed bonus bar that was set up there.
void HiddenObjectCollector::InitializeByRules(const HOComponentsConfig& config) {
    InitTaskPanel();
    // A mode without a timer entry plays with the default StarsAttemptTime. The boosters get the
    // same timer type further down, so clock and boosters agree.
    const auto timer = rules.GetAttempTimerConfig(level->gameData.mode).value_or(HOLevelConfig::StarsAttemptTime{});
    components.timerPanel->Init(timer.timerType, timer.time, {this, &HiddenObjectCollector::OnTimeEnd});
    const ProgressType type = rules.GetCurrentLevelProgressType();
    components.scorePanel->Init(components.speedBonusBar, type, rules.GetCurrentBonusRewardArray(type), false);
    components.scorePanel->InitScoreShowData(config.scoreShowTime, config.scoreFadeTime);
    boosters.Init(config.increaseTime, config.destroyObjectCount, timer.timerType);
}

void HiddenObjectCollector::StartTimer() { components.timerPanel->StartTimer(true, 15); }

// ---- Taps

void HiddenObjectCollector::OnClick(Vector3 screenPosition, std::string id) {
    // While a lesson rejects an item the tap is dropped whole, without even a miss reaction.
    const Ref<TutorialManager> lessons = TutorialManager::Instance();
    if (lessons && !lessons->CheckHoItem(id)) return;
    // Bare background and a wrong item are told apart, as each has its own reaction. An item
    // already collected counts as wrong, because it has left the current list.
    if (id == HiddenObjectCollectorModel::None) return components.clickReact->InvalidPlaceReact(screenPosition);
    if (!model.CurrentItemsToCollectContainId(id)) return components.clickReact->InvalidItemReact(screenPosition);
    CollectHO(id);
    components.clickReact->CollectItemReact();
}

// Takes the item out of the task at once and leaves the rest to AfterCollect, which runs when its
// flight is over. In between the item is gone from the model but not yet counted as destroyed.
void HiddenObjectCollector::CollectHO(const std::string& id) {
    TutorialManager::Tell(CompleteActionType::TapOnHO);
    const Shared<IHiddenObject> item = model.GetHiddenObject(id);
    // Item, target and collection thing are looked up while the id is still current;
    // RemoveCurrentObject has to come after them.
    const Ref<SceneObject> target = components.taskPanel->GetTargetTransform(*item);
    const Ref<HoCollectionItemMB> thing = model.ContainsCollectionItem(id);
    model.RemoveCurrentObject(id);
    if (thing) {
        thing->Show(item->GetScenelet()->Position(), *components.collectionItemsPanel);
        components.scorePanel->AddRewardForCollectionItem();
    }
    components.hintButton->CheckCurrentHint(item);
    components.scorePanel->UpdateScoreItemCollected(*item->GetScenelet());
    components.speedBonusBar->AddBonus(true);
    CollectItemEvent.Raise();
    HiddenObjectActionsHandler::Instance()->CollectHOItemEvent.Raise();
    // Counted after the removal, so zero means this was the last one. The clock stops at the tap,
    // and the flight of the last item costs the player no time.
    const bool isLastItem = model.GetRemainItemsCount() == 0;
    if (isLastItem) components.timerPanel->StopTimer();
    item->Interact(target,
                   {this,
                    [this] {
                        HiddenObjectCounter::DestroyHO();
                        AfterCollect();
                    }},
                   isLastItem);
}

void HiddenObjectCollector::AfterCollect() {
    components.taskPanel->UpdateTask(true);
    components.itemsCounterPanel->UpdateRemainItemsLabel();
    HiddenObjectActionsHandler::Instance()->AfterCollectHOItemEvent.Raise();
    CheckFinish();
}

// ---- Its end

void HiddenObjectCollector::CheckFinish() {
    // Nothing left to tap isn't enough, since items may still be in flight. With 10 items and the
    // last two tapped quickly, the first landing finds 0 remaining but 9 destroyed and waits; the
    // second makes it 10 and completes the level. The boosters call this too, so the flag keeps
    // the level from being completed twice.
    if (model.GetRemainItemsCount() == 0 && model.AllItemsCount() == HiddenObjectCounter::DestroyedHOCount &&
        !levelIsCompleted)
        CompleteLevel();
}

void HiddenObjectCollector::CompleteLevel() {
    // Set before anything else, so that a further CheckFinish during the steps below does nothing.
    levelIsCompleted = true;
    over = ClassicTime::Stop();
    DataHanler::Data().common.valuesData.AddItemsFound(model.CollectedItemsCount());
    const Shared<FinishData> finish =
        progressHandler.CalculateProgress(model, components.scorePanel->GetCollectionItemReward());
    Log::Info(engine::Format("SECONDS: {0}", components.timerPanel->GetUsedSeconds()));
    TutorialManager::Tell(CompleteActionType::CompleteHOLevel);
    ClassicWindows::ShowFinish(finish);
}

static LoseWindowData LostBy(const HiddenObjectProgressHandler& progress, int found) {
    // Progress above a full star is capped: 1.2 is shown as 1.
    return {progress.GetProgressType(), found, std::min(progress.GetCurrentStarProgressInPercent(), 1.f)};
}

void HiddenObjectCollector::OnTimeEnd() {
    // The last item may still be flying when time runs out. The level is then won, and CheckFinish
    // will end it.
    if (model.GetRemainItemsCount() == 0) return;
    // Running out of time isn't final here: levelIsCompleted stays false and no hold is taken, so
    // the level can still be completed, or given up through Fail.
    progressHandler.ForceSave();
    ++DataHanler::Data().hoTempData.openWindowTimeIsUP;
    SoundController::PlaySound(SoundsSFXName::HO_time_is_up);
    const int found = model.CollectedItemsCount();
    ClassicWindows::ShowTimeIsUp({.itemsFoundText = engine::Format(Language::Get("Older.Level.Found", "HiddenObject"),
                                                                   found, model.AllItemsCount()),
                                  .timerPanel = components.timerPanel,
                                  .boostersPanel = components.boosterPanel,
                                  .loseWindowData = LostBy(progressHandler, found),
                                  .remainItemsCount = model.GetRemainItemsCount()});
}

// The final loss. Progress is saved before the window opens, and the window gets the same figures
// as the one for time running out.
void HiddenObjectCollector::Fail() {
    over = ClassicTime::Stop();
    progressHandler.ForceSave();
    ClassicWindows::ShowLose(LostBy(progressHandler, model.CollectedItemsCount()));
}

void HiddenObjectCollector::Quit() {
    // Save first: leaving takes the scene down, and the collector with it.
    progressHandler.ForceSave();
    HOManagerMB::Leave();
}

// Share of the level's time that went to penalties, cut to a whole percent: 15 of 120 seconds give
// 12.5, so 12. A clock without any time gives 0 instead of a division by zero.
static int PenaltyInPercent(const ClickReact& misses, const TimerPanel& clock) {
    return clock.AllTime() > 0 ? int(misses.AllPenaltyTime() / clock.AllTime() * 100) : 0;
}
int HiddenObjectCollector::GetMissTapPercent() const {
    return PenaltyInPercent(*components.clickReact, *components.timerPanel);
}

// ---- The speed league's

HiddenObjectCollectorSpeedEvent::HiddenObjectCollectorSpeedEvent(
    Shared<ClassicLevel> itsLevel, const Ref<HiddenObjectComponentsSpeedEvent>& itsComponents,
    Shared<IHiddenObjectRaycaster> itsRaycaster)
    : level(std::move(itsLevel)), components(*itsComponents), raycaster(std::move(itsRaycaster)) {
    HiddenObjectCounter::Reset();
    raycaster->OnSceneClickEvent.Add(this, &HiddenObjectCollectorSpeedEvent::OnClick);
    // Quitting stops the time and sets the flag that makes OnTimeEnd return early, so an abandoned
    // level is not reported to the league.
    HiddenObjectAcctionsHandlerSpeedEvent::Instance().Quit.Add(this, [this] {
        over = ClassicTime::Stop();
        isQuited = true;
    });
}

HiddenObjectCollectorSpeedEvent::~HiddenObjectCollectorSpeedEvent() { raycaster->Dispose(); }

void HiddenObjectCollectorSpeedEvent::Initialize(const IHiddenObjectCollector::Items& taskItems,
                                                 const HOComponentsConfig& config, float seconds) {
    // The league is played with words whatever mode the level's data holds. There is no speed
    // bonus bar either, hence the empty reference given to clickReact.
    model.Init(taskItems, HOModeType::words);
    components.clickReact->Init(config.invalidClickShowTime, components.timerPanel, {});
    components.taskPanel->Init(model, HOModeType::words);
    components.taskPanel->UpdateTask(false);
    components.menuButton->Init();
    components.itemsCounterPanel->UpdateView();
    components.timerPanel->Init(TimerType::countdown, seconds, {this, &HiddenObjectCollectorSpeedEvent::OnTimeEnd});
    components.timerProgressView->Init(components.timerPanel);
    components._tooltipSpeedEvent->Init(config.timeToShowColouredImage,
                                        [this](const std::string& id) { return model.GetItemObject(id); });
    components._tooltipSpeedEvent->UpdateItems(model.GetCurrentItemsIdArray());
    components.startGamePanel->Init({this, &HiddenObjectCollectorSpeedEvent::StartGame});
}

// The clock first runs from here, when the start panel calls back, so looking at that panel takes
// nothing from the player's time.
void HiddenObjectCollectorSpeedEvent::StartGame() {
    components.startGamePanel->Object().SetActive(false);
    components.timerPanel->StartTimer(true, 5);
}

void HiddenObjectCollectorSpeedEvent::OnClick(Vector3 screenPosition, std::string id) {
    if (id == HiddenObjectCollectorModel::None) return components.clickReact->InvalidPlaceReact(screenPosition);
    if (!model.CurrentItemsToCollectContainId(id)) return components.clickReact->InvalidItemReact(screenPosition);
    // After the end the scene can still be tapped; without this line a late find would raise the
    // number already reported.
    if (levelIsCompleted) return;
    CollectHO(id);
    components.clickReact->CollectItemReact();
}

void HiddenObjectCollectorSpeedEvent::CollectHO(const std::string& id) {
    const Shared<IHiddenObject> item = model.GetHiddenObject(id);
    const Ref<SceneObject> target = components.taskPanel->GetTargetTransform(*item);
    // The sound climbs with the finds, six steps over 40 items: 9 found give 1.35, rounded to 1,
    // and the plain sound; 10 give 1.5, rounded to 2, and "Item_found_x2". From 40 on it stays at
    // 6.
    const int pitch = std::min(int(std::nearbyint(float(model.CollectedItemsCount()) * 6 / 40)), 6);
    SoundController::PlaySound(pitch < 2 ? "Item_found" : "Item_found_x" + std::to_string(pitch), TypeSounds::sfx,
                               false);
    model.RemoveCurrentObject(id);
    CollectItemEvent.Raise();
    item->Interact(target,
                   {this,
                    [this] {
                        HiddenObjectCounter::DestroyHO();
                        AfterCollect();
                    }},
                   model.GetRemainItemsCount() == 0);
}

void HiddenObjectCollectorSpeedEvent::AfterCollect() {
    components.taskPanel->UpdateTask(true);
    components._tooltipSpeedEvent->UpdateItems(model.GetCurrentItemsIdArray());
    components.itemsCounterPanel->UpdateView();
    HiddenObjectActionsHandler::Instance()->AfterCollectHOItemEvent.Raise();
    // The count falls at the tap, not at the landing, so the first item to land after the last tap
    // ends the level. Those that land later reach OnTimeEnd again and are turned away by its flag.
    if (model.GetRemainItemsCount() == 0) OnTimeEnd(); // nothing is left to find
}

void HiddenObjectCollectorSpeedEvent::OnTimeEnd() {
    // Both the clock and the last find lead here, and the result must be reported once.
    if (levelIsCompleted || isQuited) return;
    levelIsCompleted = true;
    over = ClassicTime::Stop();
    const int found = model.CollectedItemsCount();
    SoundController::PlaySound(found > 0 ? SoundsSFXName::HO_win : SoundsSFXName::HO_lose);
    SoundController::PlaySound(SoundsSFXName::HO_time_is_up);
    SpeedEvents::ReportLeagueLevel(level->gameData.sceneId, found);
    ClassicWindows::ShowTimeIsUpInLeague(found);
}

int HiddenObjectCollectorSpeedEvent::GetMissTapPercent() const {
    return PenaltyInPercent(*components.clickReact, *components.timerPanel);
}
