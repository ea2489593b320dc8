/*
 * Takes a chosen level from Idle through Loading to Running and back to Idle. StartHO keeps the
 * selection, TryStartHO checks the lives and has the scene loaded, InitializeHO prepares the scene
 * context there, and OnHiddenObjectInitialized charges the energy, fills the bus of task logics
 * and lets the loading screen close. Play begins once the previews are through. A win arrives as
 * an event of the level, other endings through ProcessLeave or ProcessFailLeave, and both finish
 * in End. Most methods rely on the phase and on HoInitializationData, which outlives the level;
 * sceneContext stays until the scene changes.
 */
#include "hidden_object/entry/ho_enter_controller.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/analytics_utils.h"
#include "core/audio/ho_audio_player_assistant.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "events/fair/tournament_points.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/context/preprocessors.h"
#include "hidden_object/context/scene_context.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/entry/lent_clock.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/level_rewards.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/tasks/analytics_task_logics.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr int ClockBonusSeconds = 45;

// Reaches the logics that SetTaskLogics put on the bus, so outside a level it may still find those
// of the last one; callers check the phase first.
template <class F> void TellTaskLogics(F&& tell) { EventManager::Call<IHOTaskLogicHandler>(tell); }
Ref<BaseDialog> LevelLoadingScreen() { return Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN); }
// Compares the exact type, so a helper derived from GameDataHelper does not count as standard,
// which a dynamic_cast would let through. A null helper is not standard either.
bool IsStandard(const Shared<IGameDataHelper>& helper) {
    const IGameDataHelper* rules = helper.get();
    return rules && typeid(*rules) == typeid(GameDataHelper);
}

} // namespace

int HOInitializationData::EnergyCost() const { return helper->EnergyCost(); }

HOEnterController& HOEnter() { return *Game()->HOEnterController(); }

HOEnterController::HOEnterController()
    : RewardController(AssetBundlesLoader::Instance()->GetSettingsAsset<HORewardController>(
          "settings", "HOEnter/Rewards", "HORewardController", "asset")),
      PreLevelBoosterController(MakeShared<::PreLevelBoosterController>()),
      UnlockHoLogic(MakeShared<::UnlockHoLogic>(Save()->Progress())),
      HOAudioPlayerAssistant(MakeShared<::HOAudioPlayerAssistant>()) {
    for (const Ref<HOEnterSO>& room : HOEnterContainer()->enters) GetStandardHOEnterData(room->id);
    SceneLoader& scenes = *SceneLoader::Instance();
    scenes.OnSceneChanged.Add(this, &HOEnterController::OnSceneChanged);
    // A level goes with the session that began it: nobody would end it any more.
    if (scenes.LoadingSceneName() == GameConstants::HO_SCENE)
        scenes.OnSceneChanged.Add(this, [isDue = MakeShared<bool>(true)](std::string, std::string) {
            // The handler stays subscribed, so the flag makes it act on the first scene change
            // only; otherwise every later level would be sent back to the garden. The flag is
            // shared so that copies of the lambda use the same one.
            if (std::exchange(*isDue, false)) SceneLoader::Instance()->LoadGardenScene();
        });
    else if (scenes.CurrentSceneName() == GameConstants::HO_SCENE && !scenes.IsSceneLoading())
        scenes.LoadGardenScene();
}

// SceneContextReadyData is first set just before SetTaskLogics fills the bus, so without it this
// controller has put no logics there to take away.
HOEnterController::~HOEnterController() {
    if (SceneContextReadyData) EventManager::RemoveHandlers<IHOTaskLogicHandler>();
}

const Ref<HOEnterContainerSO>& HOEnterController::HOEnterContainer() {
    // Loaded on first use and kept. The constructor already asks for it, so the loader of settings
    // must be ready before this object is made.
    if (!hoEntersContainer)
        hoEntersContainer = AssetBundlesLoader::Instance()->GetSettingsAsset<HOEnterContainerSO>(
            "settings", "HOEnter", "HOEnterContainerSO", "asset");
    return hoEntersContainer;
}

// ---- Into a level

bool HOEnterController::StartHO(Shared<HOInitializationData> selection) {
    // Asked before anything is touched: a refused call must not replace the selection of a level
    // that is loading or running. A refusal for want of lives comes later, in TryStartHO, and
    // leaves the new selection in place.
    if (!CanStart()) return false;
    // Takes back the multiplier that a Stamp gave the level before. TryStartHO on its own does not
    // do this.
    Reset();
    HoInitializationData = std::move(selection);
    // The cast gives null for every other kind of helper, so this is called for each level and not
    // just for those of the event.
    RoyalRushHOTaskLogic::ChooseItsRooms(dynamic_cast<RRGameDataHelper*>(HoInitializationData->helper.get()));
    // A lent clock joins the selected boosters like one of the player's own, which is how
    // MakeInitializationData comes to grant the bonus time. UsePreLevelBoosters asks LendsAClock
    // again so as not to spend it. The check keeps it from being listed twice.
    if (LendsAClock(*HoInitializationData) && !PreLevelBoosterController->IsBoosterSelected(BoosterType::Clock))
        PreLevelBoosterController->SelectedBoosters.push_back(BoosterType::Clock);
    return TryStartHO();
}

// Both are needed: End sets the phase to Idle while the level's scene is still there, and the way
// back to the garden is a scene load of its own.
bool HOEnterController::CanStart() const { return phase == Phase::Idle && !SceneLoader::Instance()->IsSceneLoading(); }

bool HOEnterController::TryStartHO() {
    if (!CanStart()) return false;
    LivesController& lives = *LivesController::Instance();
    // Remembered for the whole level: the charge in OnHiddenObjectInitialized goes by this answer,
    // so unlimited lives that run out during loading still cover it.
    StartedWithUnlimLives = lives.IsInfiniteLives();
    if (!StartedWithUnlimLives && lives.GetLivesAmount() < MultipliedEnergyCost()) return false;
    begunAt = DateTimeUtils::GetServerTime();
    // Set before the loader gets its callback. If that ran at once, setting the phase afterwards
    // would overwrite what InitializeHO had made of it.
    phase = Phase::Loading;
    SceneLoader::Instance()->TryStartHO({this, &HOEnterController::InitializeHO});
    TrackTutorialStart();
    return true;
}

// The running level has to end first, because StartHO refuses unless the phase is Idle. Its loss
// is saved by End even if the new attempt then fails for want of lives.
bool HOEnterController::RestartHO() {
    ProcessFailLeave();
    PreLevelBoosterController->ClearSelectedBoosters(); // the boosters that were taken along are spent
    // Passes a copy of the shared pointer, so StartHO can move it into the very member that it
    // came from.
    return StartHO(HoInitializationData);
}

void HOEnterController::InitializeHO() {
    AdsController& ads = *Game()->Ads();
    if (const Ref<IAdUnit> banner = ads.GetAvailableUnit(AdLocation::Banner)) {
        ads.TrackAdAvailable(banner);
        ads.ShowAd(banner);
    }
    // The start can fail in two places: while the context is being prepared, which Guard reports,
    // or later, when Initialize answers false in the callback. Both lead to AbandonStart. The
    // callback holds data by value, so it outlives this method.
    const bool isUnderWay = engine::Guard(this, [this] {
        const Shared<InitializationData> data = MakeInitializationData();
        sceneContext = HoInitializationData->sceneContext();
        sceneContext->Prepare(
            data, {this, [this, data] {
                       if (!sceneContext->Initialize(data, {this, &HOEnterController::OnHiddenObjectInitialized}))
                           AbandonStart();
                   }});
    });
    if (!isUnderWay) AbandonStart();
}

// Undoes what the start has done so far: the phase, without which no later start would pass
// CanStart, and the banner from InitializeHO. The message goes into the garden's queue because the
// player is only now on the way there.
void HOEnterController::AbandonStart() {
    phase = Phase::Idle;
    Game()->Ads()->HideAd(AdLocation::Banner);
    SceneLoader::Instance()->LoadGardenScene();
    const auto tell = [](Ref<BaseDialog> message) { message->OpenInQueue(); };
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<ShowPopupGameEvent<BaseDialog>>("RoomShutDialog", tell, GameEventsPriority::High, ""));
}

// Gathers what the scene needs from three places: the selection, the record of the room and the
// last session. It only reads them; the records change in OnHiddenObjectInitialized, once the room
// stands.
Shared<InitializationData> HOEnterController::MakeInitializationData() const {
    const HOInitializationData& selection = *HoInitializationData;
    const HOEnterData& room = *selection.enterData;
    const auto data = MakeShared<InitializationData>();
    data->HiddenObjectBundle = selection.enterSO->assetBundleName;
    data->SceneId = selection.enterSO->sceneId;
    data->RoomId = selection.enterSO->roomId;
    data->ModeType = selection.hoMode;
    data->Helper = selection.helper;
    data->IsDataOverride = !IsStandard(selection.helper);
    data->HOTaskLogic = selection.mainTaskLogic;
    data->KeysEarnedCount = room.keysEarnedCount;
    data->Attempt = room.attempt;
    // With attempt 1 in this record and 4 in the standard one, the level gets 1 + 4 - 1 = 4. The
    // minus 1 keeps a room that stands at 1 in both at its first attempt.
    if (dynamic_cast<RRGameDataHelper*>(selection.helper.get())) // the Crown counts anew, but the player knows the room
        data->Attempt += GetStandardHOEnterData(room.id)->attempt - 1;
    data->SuccessfulEntranceCount = room.successfulEnterenceCount;
    data->LastPositionConfigIndex = room.lastPositionConfigIndex;
    if (room.lastItemsIds) data->LastItemsIds = *room.lastItemsIds;
    const HOLastSessionData& last = *Save()->SavesData()->lastSessionHOData;
    // Takes the items of the last two levels, whichever rooms they were in. Either list may be
    // missing, and an item in both appears twice.
    for (const auto& task : {last.lastTask, last.taskBefore})
        if (task) data->ItemsOfLastLevels.insert(data->ItemsOfLastLevels.end(), task->begin(), task->end());
    data->PlayedModes.clear();
    if (room.playedModesIds)
        for (const int mode : *room.playedModesIds) data->PlayedModes.push_back(HOModeType(mode));
    // The clock works through this value alone, so the boosters have to be selected before the
    // scene asks for its data.
    data->BonusTime = PreLevelBoosterController->IsBoosterSelected(BoosterType::Clock) ? ClockBonusSeconds : 0;
    return data;
}

// The turning point of a start: from here on the level counts as played. The order matters, since
// later steps read what earlier ones have set, and the save near the end must find all of it.
void HOEnterController::OnHiddenObjectInitialized(Shared<IHiddenObjectSceneContextReadyData> readyData) {
    const InitializationData& data = *readyData->InitializationData;
    HOEnterData& room = *CurrentHOEnterData();
    // Only now: a room that can't be built costs nothing, nor does one that the app didn't live to show.
    if (!StartedWithUnlimLives) LivesController::Instance()->TrySubstractLives(MultipliedEnergyCost(), true);
    // Has to precede the rest: GetFinishData answers null in any other phase, and the analytics
    // below are handed its result.
    phase = Phase::Running;
    SceneContextReadyData = readyData;
    HiddenObjectController = readyData->Controller;
    CurrentMode = data.ModeType;
    LastHOSessionRange = GetRange();
    AnalyticsUtils::Init(room.starsEarned);
    ++room.totalAttempt;
    room.lastPositionConfigIndex = readyData->CurrentPositionConfigIndex;
    // Kept in the room's record, where MakeInitializationData finds it as LastItemsIds for the
    // next level here. Remember gets the same list for the levels of all rooms.
    room.lastItemsIds = MakeShared<std::vector<std::string>>(HiddenObjectController->Progress()->GetAllItems());
    Save()->SavesData()->lastSessionHOData->Remember(room.id, *room.lastItemsIds);

    HOAudioPlayerAssistant->ResetSoundIndex();
    if (const auto& audio = AudioAssistant::Instance()) {
        // In room 5, with totalAttempt just raised from 0 to 1, the index is 6, and 7 the next
        // time. Since totalAttempt was raised above, it is at least 1 higher than before this
        // level.
        audio->SetMenuMusic(room.id + room.totalAttempt); // a room begins with its own tune, and goes through all
        audio->PlayMusic("Menu");
    }
    HiddenObjectController->OnHiddenObjectCompleted.Add(this, &HOEnterController::OnHiddenObjectCompleted);
    HiddenObjectController->OnItemFound.Add(this,
                                            [this](std::string) { HOAudioPlayerAssistant->PlayItemFoundSound(); });
    readyData->MissClickController->OnMissClicked.Add(
        this, [this](const MissClickedData& miss) { OnMissClicked(miss.Penalty); });

    SetTaskLogics(data);
    RewardController->PrepareCashedRewardByStreak();
    // Must come before the multiplier is handed over below, because a Stamp sets MultiplierValue
    // here.
    UsePreLevelBoosters();
    readyData->HiddenObjectRewardController->Multiply = MultiplierValue;

    // Whenever the app ends from here on, the next start knows of this level and what it has cost.
    Save()->SavesData()->lastSessionHOData->isHOStarted = true;
    EventManager::Call<BaseAnalyticsHOTaskLogic>([&](auto& logic) { logic.UpdateHOLastSessionData(GetFinishData()); });
    // The charge, the spent boosters, the raised attempt and the flag are all set by now, so one
    // save holds them together.
    Save()->SaveAll(true);

    // Subscribed before Close, so that a screen which closes at once is not missed; without this
    // call the previews would never start.
    LevelLoadingScreen()->OnDialogCompletelyClose.Add(this, &HOEnterController::OnLoadingScreenClosed);
    LevelLoadingScreen()->Close();
}

// Replaces the logics of the last level with those of this one. All set up their analytics first,
// then a companion may push the standard analytics out, and only those that remain hear
// OnLogicSet.
void HOEnterController::SetTaskLogics(const InitializationData& data) {
    EventManager::RemoveHandlers<IHOTaskLogicHandler>();
    // The main logic and the analytics are always there, and those of events join them. The order
    // of this list does not matter, as it is sorted by priority before it goes on the bus.
    std::vector<Shared<IHOTaskLogicHandler>> chain{data.HOTaskLogic.As<IHOTaskLogicHandler>(),
                                                   MakeShared<AnalyticsHOTaskLogic>()};
    for (const Shared<EventPartHOTaskLogic>& logic : HoInitializationData->eventTaskLogics)
        if (logic->EventItem) chain.push_back(logic); // a wish may have ended while the room was loading
    SortByPrior(chain);
    EventManager::AddHandlers(chain);
    TellTaskLogics([](auto& logic) { logic.SetupAnalyticsTaskLogic(); });
    // Runs after SetupAnalyticsTaskLogic, so that logics added by that call are on the bus and can
    // be asked. An entry may be empty, hence the check.
    for (const auto& companion : EventManager::GetHandlersCollection<BaseAnalyticsHOTaskLogic>())
        if (companion && companion->SqueezeOutStandardAnalytics())
            EventManager::RemoveHandlers<StandardAnalyticsHOTaskLogic>(true);
    TellTaskLogics([&](auto& logic) { logic.OnLogicSet(*SceneContextReadyData, data); });
}

// Spends what the player took along. The list itself stays filled, so IsBoosterSelected still
// answers for this level; RestartHO clears it.
void HOEnterController::UsePreLevelBoosters() {
    for (const BoosterType booster : PreLevelBoosterController->SelectedBoosters) {
        if (booster == BoosterType::Stamp) MultiplierValue = StampBooster::StampMultiplyValue;
        const bool isLent = booster == BoosterType::Clock && LendsAClock(*HoInitializationData);
        if (!isLent) PreLevelBoosterController->UseBooster(booster);
    }
}

// The level may have ended before the screen was gone, and then there is nothing to show.
// OnComplete is subscribed before Start, so that a run without previews, if it completes at once,
// still enables the level.
void HOEnterController::OnLoadingScreenClosed() {
    if (!IsLevelRunning()) return;
    TellTaskLogics([](auto& logic) { logic.OnHOEntered(); });
    ILevelPreprocessorService& previews = *SceneContextReadyData->LevelPreprocessorService;
    previews.OnComplete.Add(this, &HOEnterController::EnableHiddenObject);
    previews.Start();
}

// Called when the previews are through. The check covers a level that was left while they were
// showing. Taps are enabled first, so listeners of OnHOCompletelyStart find the room ready for
// them.
void HOEnterController::EnableHiddenObject() {
    if (!IsLevelRunning()) return;
    HiddenObjectController->Enable(true);
    OnHOCompletelyStart.Raise();
}

// Once the last item is found, further taps cost nothing and make no sound. A miss also sends the
// sounds for found items back to their beginning, with or without a penalty.
void HOEnterController::OnMissClicked(float penalty) {
    if (AllItemsCollected()) return;
    AnalyticsUtils::AddMissTapTime(penalty);
    HOAudioPlayerAssistant->ResetSoundIndex();
    if (penalty > 0)
        HOAudioPlayerAssistant->PlayPenaltySound();
    else
        HOAudioPlayerAssistant->PlayMissClickSound();
}

// ---- Out of it

// The task logics have heard of the win from the level itself.
void HOEnterController::OnHiddenObjectCompleted(HiddenObjectResult result) {
    // Other results are left to ProcessLeave and ProcessFailLeave. The check of the phase keeps a
    // level that has already ended from being counted twice.
    if (result != HiddenObjectResult::Complete || !IsLevelRunning()) return;
    TrackTutorialWin();
    Game()->SpecialEvents()->TournamentPoints->UploadPoints();
    // Counting starts at 1, so DescribeLevel reports attempt 1 for the next level in this room, 2
    // after one loss and 3 after two.
    CurrentHOEnterData()->failAttempt = 1;
    End(true);
}

void HOEnterController::ProcessLeave() { EndWithoutWin(false); }
void HOEnterController::ProcessFailLeave() { EndWithoutWin(true); }

// The finish data is taken first, since End makes GetFinishData answer null. The logics hear of
// the ending before End, so whatever they write to the progress goes into its save.
void HOEnterController::EndWithoutWin(bool failed) {
    if (!IsLevelRunning()) return;
    const Shared<HiddenObjectFinishData> finish = GetFinishData();
    TellTaskLogics([&](auto& logic) {
        if (failed)
            logic.OnLevelFailed(finish);
        else
            logic.OnManualLeave(finish);
    });
    ++CurrentHOEnterData()->failAttempt;
    Game()->Ads()->HideAd(AdLocation::Banner);
    End(false);
}

// The outcome, what it paid and that no level runs any more go into one save.
void HOEnterController::End(bool won) {
    // Idle comes first: if anything below leads to another leave, it finds no running level and
    // does nothing. The context is disposed of but not released, so Streak and CurrentEventHOData
    // still speak of this level until its scene is gone.
    phase = Phase::Idle;
    Save()->SavesData()->lastSessionHOData->isHOStarted = false;
    Save()->SaveAll(true);
    engine::Guard(this, [this] { sceneContext->Dispose(); });
    ++CompleteCount;
    OnHOComplete.Raise(won);
}

void HOEnterController::ProcessApplicationPause() {
    if (IsLevelRunning()) HiddenObjectController->TellOfWin(); // the player may never come back to see it land
    // TellOfWin may have ended the level, so the data is asked for anew. If no level runs any more
    // it is null and the logics are not told of a pause.
    if (const auto finish = GetFinishData()) TellTaskLogics([&](auto& logic) { logic.OnGamePause(finish); });
}

void HOEnterController::ProcessApplicationUnpause() {
    if (IsLevelRunning()) TellTaskLogics([](auto& logic) { logic.OnGameUnpause(); });
}

// Every scene change clears the ad flag, but only leaving the level's scene does the rest.
// ProcessLeave does nothing if the level has ended properly. The context goes last because
// ProcessLeave still takes its finish data from it.
void HOEnterController::OnSceneChanged(std::string from, std::string to) {
    IsTimesUpAdsWatched = false;
    if (from != GameConstants::HO_SCENE) return;
    ProcessLeave(); // the scene was changed without leaving the level
    if (const Ref<IGameHudView> hud = IGameHudView::Current()) hud->CloseImmediately();
    sceneContext = nullptr;
}

// ---- The level

Shared<HOEnterData> HOEnterController::CurrentHOEnterData() const {
    // Null also when the selection names no room asset, even if it carries a record. Callers here
    // use the result unchecked, so they need a full selection.
    if (CurrentEnterSO()) return HoInitializationData->enterData;
    Log::Error("HOEnterSO is null");
    return {};
}

// The price set by the helper of the selection. MultiplierValue belongs to the rewards and has no
// part in it. Needs a selection.
int HOEnterController::MultipliedEnergyCost() const { return HoInitializationData->EnergyCost(); }
int HOEnterController::ChestIndex() const { return RewardController->ChestIndex; }

Ref<HOEventSavePart> HOEnterController::CurrentEventHOData() const {
    return sceneContext ? HoInitializationData->helper->EventHOData() : nullptr;
}

// Outside a level's scene this goes through StreakFor and CoinsModeAvailable, so merely reading
// the streak can move it from one record to another in the progress.
int HOEnterController::Streak() {
    return *(sceneContext ? HoInitializationData->streak : StreakFor(RoyalRushEventHOData()));
}

// StreakFor gets no event here, so outside a level's scene the value goes to the coin record when
// that mode is on and otherwise to the player's progress.
void HOEnterController::SetStreak(int value) { *(sceneContext ? HoInitializationData->streak : StreakFor({})) = value; }

// Without a selection only the streak and the chest are filled in. The chest is counted from 1, so
// index 0 is reported as 1. The two attempts differ: attemptHO is the room's own count, attempt
// the one that a win sets back to 1.
void HOEnterController::DescribeLevel(DTOBoostersSpend& record) const {
    record.winStreak = Save()->Progress()->trueStreak;
    record.chestId = ChestIndex() + 1;
    if (!HoInitializationData) return;
    const HOEnterData& room = *CurrentHOEnterData();
    record.hoName = CurrentEnterSO()->Name();
    record.difficulty = HoInitializationData->presetDifficulty;
    record.attemptHO = room.attempt;
    record.keysHO = room.keysEarnedCount;
    record.attempt = room.failAttempt;
}

// Gives 1 for hard, 2 for super hard and 0 for neither or when there is no difficulty controller.
// Hard is asked first and wins if both should hold.
int HOEnterController::GetHardMode() const {
    const Ref<HODifficultyController>& difficulty = Game()->HODifficultyController();
    return !difficulty ? 0 : difficulty->IsHardMode() ? 1 : difficulty->IsSuperHardMode() ? 2 : 0;
}

// Counted from 1, so config index 0 gives 1, which leaves 0 free to mean no selection or rules
// other than the standard ones.
int HOEnterController::GetRange() const {
    const bool isStandard = HoInitializationData && IsStandard(HoInitializationData->helper);
    return isStandard ? HoInitializationData->helper->ConfigIndex() + 1 : 0;
}

bool HOEnterController::AllItemsCollected() const {
    return HiddenObjectController && HiddenObjectController->Progress()->IsComplete();
}

Shared<HiddenObjectFinishData> HOEnterController::GetFinishData() const {
    return IsLevelRunning() ? sceneContext->GetFinishData() : nullptr;
}

Shared<HiddenObjectCompleteData> HOEnterController::GetCompleteData() const {
    return IsLevelRunning() ? sceneContext->GetCompleteData() : nullptr;
}

// ---- The player

bool HOEnterController::CoinsModeAvailable() {
    // The reseted flag tells on which side the row of wins is, and the work is done only when that
    // side changes. Asking again in the same state changes nothing further.
    ProgressData& progress = *Save()->Progress();
    CoinModeData& coins = *progress.coinMode;
    const Ref<QuestSystem>& story = QuestSystem::Instance();
    const bool isOn = !IsRoyalRushRunning() && story->IsInitialized() && story->IsAllKeysEarnedFromHO();
    // Nobody has lost: older saves left a row behind on the other side, so the longer one counts.
    const auto goesOn = [](int& from, int& to) { to = std::max(to, std::exchange(from, 0)); };
    if (isOn && coins.NeedReset()) {
        coins.Reset(progress);
        // Moved after Reset, so that what Reset does to the coin record cannot undo it. With 4 in
        // the progress and 0 in the coins, the coins get 4 and the progress 0; with 4 and 6 the
        // coins keep 6.
        goesOn(progress.streak, coins.streak);
    } else if (!isOn && std::exchange(coins.reseted, false)) {
        // The exchange has cleared the flag, so this way back is taken once for each time the mode
        // ends.
        goesOn(coins.streak, progress.streak);
    }
    return isOn;
}

// The pointer shares ownership of the whole record but points at its streak, so a selection can
// hold it for the length of a level and write straight into the progress. Coin mode goes before an
// event.
Shared<int> HOEnterController::StreakFor(const Ref<HOEventSavePart>& event) {
    const auto of = [](const auto& record) { return Shared<int>(record, &record->streak); };
    if (CoinsModeAvailable()) return of(Save()->Progress()->coinMode);
    return event ? of(event->saveData) : of(Save()->Progress());
}

// Adds up the rooms in the progress itself, not the separate records of coin mode. The tutorial
// tracking uses the sum as an index into its steps.
int HOEnterController::GlobalSuccessfulEnterenceCount() const {
    int wins = 0;
    for (const Shared<HOEnterData>& room : *Save()->Progress()->hoEnterData) wins += room->successfulEnterenceCount;
    return wins;
}

Shared<HOEnterData> HOEnterController::GetStandardHOEnterData(int id) const {
    return Save()->Progress()->GetHOEnterData(id);
}

Shared<HOEnterData> HOEnterController::GetCoinModeHOEnterData(int id) const {
    return Save()->Progress()->coinMode->GetHOEnterData(id);
}

Shared<SpecialEventItem> HOEnterController::AvailableRoyalRush() {
    const auto& events = Game()->SpecialEvents();
    const auto event = events ? events->GetSpecialItemById(GameConstants::ID_EVENT_ROYAL_RUSH) : nullptr;
    return event && event->IsAvailable() ? event : nullptr;
}

// The order protects the second question: without an available event there is nothing to ask
// whether it has started. RoyalRushEventHOData relies on this when it uses the event unchecked.
bool HOEnterController::IsRoyalRushRunning() {
    return AvailableRoyalRush() && AvailableRoyalRush()->Started() && RoyalRushHOTaskLogic::AreItsRoomsChosen();
}

Ref<HOEventSavePart> HOEnterController::RoyalRushEventHOData() {
    return IsRoyalRushRunning() ? AvailableRoyalRush()->GetPart<HOEventSavePart>() : nullptr;
}

// ---- The first levels, as steps of the tutorial

void HOEnterController::TrackTutorialStart() {
    const auto settings = ResourceManager::GetAnalyticsSettings();
    if (!settings) return;
    const AnalyticsTutorialTrackSettings& steps = settings->GetAnalyticsTutorialSettingsData();
    // With no wins yet this is 0, the first step. Levels past the end of the list are no longer
    // part of the tutorial, and the list for loading may be shorter than the one for entrances.
    const auto wins = size_t(GlobalSuccessfulEnterenceCount());
    if (wins >= steps.enterenceData.size()) return;
    AnalyticsTutorialController::SendAnalyticsData(steps.enterenceData[wins].startData);
    if (wins >= steps.hoLoadingData.size()) return;
    AnalyticsTutorialController::SendTutorialBOAnalytics(steps.hoLoadingData[wins].startData.boId, false);
    LevelLoadingScreen()->OnDialogCompletelyClose.Add(this, [id = steps.hoLoadingData[wins].finishData.boId] {
        AnalyticsTutorialController::SendTutorialBOAnalytics(id, false);
    });
}

void HOEnterController::TrackTutorialWin() {
    // Emptied as it is read, so the step is reported for one win only. It comes before the
    // settings are asked for and is sent even without them.
    if (const auto id = std::exchange(customBOId, {})) AnalyticsTutorialController::SendTutorialBOAnalytics(*id, false);
    const auto settings = ResourceManager::GetAnalyticsSettings();
    if (!settings) return;
    const auto& steps = settings->GetAnalyticsTutorialSettingsData().enterenceData;
    // The win is already counted, so the first one gives 1 - 1 = 0 and closes the step that
    // TrackTutorialStart opened with index 0. Should the sum be 0, the -1 becomes a huge size_t
    // and nothing is sent.
    if (const auto won = size_t(GlobalSuccessfulEnterenceCount() - 1); won < steps.size())
        AnalyticsTutorialController::SendAnalyticsData(steps[won].finishData);
}
