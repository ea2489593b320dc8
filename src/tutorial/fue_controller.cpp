/*
 * Decides when a tutorial appears and remembers which ones the player has had. Tutorials go by id
 * or by name, and either kind has a list in the save for those seen and a set in memory for those
 * begun. ShowFue serves direct requests and keeps queued ones in QueuedFUEConfigs; Update waits
 * until the screen is calm, then takes one from that queue or from the schedule. FueStarted,
 * FueSeen and FueCompleted carry a tutorial from begun to seen and let the next one in.
 */
#include "tutorial/fue_controller.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "engine/assets/asset_store.h"
#include "engine/input/input.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/fue_masks.h"
#include "tutorial/fue_settings.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/fue_targets.h"
#include "tutorial/steps/step_tutorials.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// A config whose event is absent or over is dropped from the queue by FueCompleted.
bool EventFUEConfig::CanShow() const { return eventItem && eventItem->IsAvailable(); }

// Reads the progress at once, so the save has to be there before this object is made.
FUEController::FUEController() { ResolveOldSave(); }

Ref<FueSettings> FUEController::Settings() const {
    return engine::AssetStore::Get<FueSettings>("fue_settings", "FueSettingsGardenScene");
}

// ---- What the player has seen

bool FUEController::CanShowFUE(FUEId id) const {
    // A begun tutorial is refused too, though the save knows nothing of it yet. If the game ends
    // before it was seen, it can come again.
    return !begun.contains(id) && !Contains(Save()->Progress()->fueViewedSave, id);
}

void FUEController::SaveFueAsViewed(FUEId id, bool saveAll) {
    // Erased before the early return, so that a tutorial viewed earlier doesn't stay in the begun
    // set.
    begun.erase(id);
    SavedList<FUEId>& viewed = Save()->Progress()->fueViewedSave;
    if (Contains(viewed, id)) return;
    CreateIfMissing(viewed);
    viewed->push_back(id);
    if (saveAll) Save()->SaveAll(false);
}

// Out of the save but in the begun set: the tutorial stays away as long as this controller lives,
// and may return with the next one.
void FUEController::PutOff(FUEId id) {
    begun.insert(id);
    if (const auto& viewed = Save()->Progress()->fueViewedSave) std::erase(*viewed, id);
    Save()->SaveAll(false);
}

void FUEController::PutOff(const std::string& fueName) {
    // Has to come before the insert, because it also takes the name out of begunByName.
    ClearShowedFUE(fueName);
    begunByName.insert(fueName);
    Save()->SaveAll(false);
}

bool FUEController::IsFUEShowed(const std::string& fueName) const {
    return begunByName.contains(fueName) || Save()->SavesData()->IsFUEShowed(fueName);
}
void FUEController::AddShowedFUE(const std::string& fueName) {
    // Has to go first: IsFUEShowed also counts begun names, so with the name still there the save
    // would not receive it.
    begunByName.erase(fueName);
    if (!IsFUEShowed(fueName)) Save()->SavesData()->AddShowedFUE(fueName);
}
void FUEController::ClearShowedFUE(const std::string& fueName) {
    begunByName.erase(fueName);
    Save()->SavesData()->RemoveShowedFUE(fueName);
}

void FUEController::OnBoosterTakenAlong(BoosterType type) {
    // There may be no settings, and then nothing is marked. The loop goes on after a match, so
    // each entry of that type marks its own tutorial.
    if (const Ref<PreLevelBoosterSettings>& settings = HOEnter().PreLevelBoosterController->BoosterSettings())
        for (const auto& item : settings->boosters)
            if (item.boosterType == type) SaveFueAsViewed(item.fue, false);
}

void FUEController::OnBoosterUsed(BoosterType type) {
    if (type == BoosterType::FreeFlashLight) AddShowedFUE("UseLantern");
    if (type == BoosterType::FlashLight) AddShowedFUE("UseFlashlight");
}

void FUEController::OnHurried() {
    if (IsHurryFree()) AddShowedFUE("TimedBuild");
}

// Older saves have a marker for each tutorial.
void FUEController::ResolveOldSave() {
    using enum FUEId;
    const ProgressData& old = *Save()->Progress();
    // One old marker may stand for two tutorials, as that of the energy shop does. Players without
    // a previous version get a plain 1 for the old users' lesson and so count as having seen it.
    const std::pair<int, FUEId> markers[] = {
        {old.energyShopFUEShowed, ENERGY_SHOP},
        {old.energyShopFUEShowed, ENERGY_SHOP_ENTER_DIALOG},
        {old.buildingRenovationFUEShowed, RENOVATION},
        {old.journalUnlockStarQuestFUEShowed, JOURNAL_UNLOCK_STAR_QUEST},
        {old.starsFirstEarnFUEShowed, STARS_FIRST_EARN},
        {old.userHadPreviousVersion ? old.starsInfoFUEOldUserShowed : 1, STARS_INFO_OLD_USER},
        {old.enterDialogFUEArrowHOShowed, ENTER_DIALOG_ARROW_HO},
        {old.diceFUEShowed, DICE_START},
        {old.diceAlpacasFUEShowed, DICE_ALPACAS_START},
        {old.vorudUruzadeFUEShowed, CANDY_KINGDOM_START},
        {old.diceCoinRollFUEShowed, DICE_COIN_ROLL},
        {old.diceCoinRollFUEShowedAlpaca, DICE_COIN_ROLL_ALPACA},
        {old.diceCoinRollFUEShowedVorudUruzade, DICE_COIN_ROLL_CANDY_KINGDOM},
        {old.dailyTaskFUEShowed, DAILY_TASK_FUE},
        {old.dailyTaskFirstCompleteFUEShowed, DAILY_TASK_FIRST_COMPLETE},
        {old.dailyTaskFirstIconClickFUEShowed, DAILY_TASK_FIRST_ICON_CLICK},
    };
    // Runs with each new controller; SaveFueAsViewed passes over ids already in the list, so
    // repeating it adds no duplicates.
    for (const auto& [marker, id] : markers)
        if (marker == 1) SaveFueAsViewed(id, false);
}

// ---- Showing

bool FUEController::IsFUEDialogOpened() const { return bool(GameFUEDialog::Running()); }
// The match-3 part has a tutorial controller of its own, and neither may start over the other.
bool FUEController::IsFUEDialogBusy() const {
    return IsFUEDialogOpened() || Match3Engine::FUEController::IsFueActive();
}

Shared<EventFUEConfig> FUEController::CreateEventFUEConfig(FUEId id, const Ref<SpecialEventItem>& eventItem) const {
    const auto config = MakeShared<EventFUEConfig>(id);
    config->eventItem = eventItem;
    return config;
}

void FUEController::ShowFue(const Shared<FUEConfig>& config) {
    // One config for each id. It is stored before the busy test, so a queued request outlives the
    // return below, while one that isn't queued is dropped there and has to be made again.
    if (config->QueueFUE && std::ranges::none_of(QueuedFUEConfigs, [&](auto& one) { return one->id == config->id; }))
        QueuedFUEConfigs.push_back(config);
    if (IsFUEDialogBusy()) return;
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE);
    // Holds the config itself, which keeps it alive until the window has closed and its listeners
    // have been told.
    const PopupCallback closed = [config](PopupCallbackParameters) { config->OnFUEWindowClosed.Raise(); };
    if (config->QueueFUE) {
        // Otherwise its turn comes when the one that waits there is over.
        if (!Windows()->IsInQueue(window)) window->ForceOpenInQueue(closed, {config});
    } else if (config->OpenFUEDialogInQueue) {
        window->OpenInQueue(closed, {config});
    } else {
        window->Open(closed, {config});
    }
}

// A queued config leaves the queue here and not when its window is requested, so it isn't lost if
// the window doesn't come up. One that was viewed before and is shown again isn't marked as begun.
void FUEController::FueStarted(const FUEConfig& config) {
    if (CanShowFUE(config.id)) begun.insert(config.id);
    std::erase_if(QueuedFUEConfigs, [&](const auto& queued) { return queued->id == config.id; });
}

void FUEController::FueSeen(const Shared<FUEConfig>& config) {
    // Held to the end of the function, so that the save made here and those made by listeners,
    // such as the one in ShowOldUserHUDStarsFUE, go together.
    const Hold together = Save()->SaveTogether();
    SaveFueAsViewed(config->id, true);
    config->OnFUESeen.Raise(config);
}

// Only those of the schedule are kept in mind.
void FUEController::FueSeen(const std::string& fueName) {
    // ShowScheduled puts the name there. The test has to precede AddShowedFUE, which takes it out.
    if (!begunByName.contains(fueName)) return;
    AddShowedFUE(fueName);
    if (const auto record = FUEConditionsLoader::Find(fueName)) record->PostAction(*Save()->SavesData());
    Save()->SaveAll(false);
}

void FUEController::FueCompleted() {
    std::erase_if(QueuedFUEConfigs, [](const auto& queued) { return !queued->CanShow(); });
    // Passes a pointer of its own: FueStarted erases from the queue, and a reference to its front
    // would not survive that. The config is still queued at this point, and ShowFue finds its id
    // and doesn't add it twice.
    if (!QueuedFUEConfigs.empty()) ShowFue(Shared(QueuedFUEConfigs.front()));
}

void FUEController::ShowOldUserHUDStarsFUE() {
    // New players have nothing to relearn, so the lesson is marked as viewed without being shown.
    if (!Save()->Progress()->userHadPreviousVersion) return SaveFueAsViewed(FUEId::STARS_INFO_OLD_USER, false);
    if (IsFUEShowed(FUEId::STARS_INFO_OLD_USER)) return;
    const Shared<FUEConfig> config = CreateFUEConfig(FUEId::STARS_INFO_OLD_USER);
    config->OpenFUEDialogInQueue = true; // the loading screen is still there
    // Seeing this lesson also settles the one about the first stars.
    config->OnFUESeen.Add(this, [this](const Ref<FUEConfig>&) { SaveFueAsViewed(FUEId::STARS_FIRST_EARN, true); });
    ShowFue(config);
}

void FUEController::OnGameReset() {
    // Emptied before the running dialog is closed, so that a FueCompleted that may follow finds
    // nothing to open.
    QueuedFUEConfigs.clear();
    Windows()->RemoveWindowFromQueue(UIConstants::DIALOG_GAME_FUE);
    if (const auto window = GameFUEDialog::Running()) window->CloseImmediately();
}

// ---- The schedule

// Where the player is free to act: the topmost window once it stands still, which in the garden is the HUD.
static Ref<BaseDialog> WindowAtRest() {
    const std::vector<Ref<BaseDialog>>& windows = Windows()->GetActiveWindows();
    const SceneLoader& scenes = *SceneLoader::Instance();
    if (windows.empty() || !windows.back() || windows.back()->State() != DialogState::Open) return {};
    // A finger on the screen counts as unrest, so no tutorial opens in the middle of a touch or
    // drag.
    if (scenes.IsSceneLoading() || GameEventsQueue::covered.Any() || !engine::Input::Touches().empty()) return {};
    const bool isGardenFree =
        scenes.CurrentSceneName() == GameConstants::GARDEN_SCENE && !Game()->isHOMode && !ActionManager::IsPlaying();
    // With more than one window, the top one lies over the HUD and its own state is enough. A
    // single window needs the garden free: no hidden object mode and no scene playing.
    return windows.size() > 1 || isGardenFree ? windows.back() : nullptr;
}

// Small lessons leave their day to others, but for the first ones, on which there is most to learn. In the garden they
// let whatever else comes at a return go first.
static constexpr const char* LastLesson = "LastLessonDate";
// Whole days of server time: second 172799 gives 1, second 172800 gives 2.
static int Today() { return int(DateTimeUtils::GetServerTime() / 86400); }
static bool HasRoomForSmallLesson() {
    constexpr int FirstDays = 3;
    const bool isBeginning = QuestSystem::HasInstance() && QuestSystem::Instance()->GetCurrentDayNumber() <= FirstDays;
    return isBeginning || Save()->SavesData()->sb->GetValueByKey(LastLesson) != Today();
}

// A running event whose icon is there, and into which the player hasn't looked yet. What is always there is none.
static Shared<FUEParams> NewEvent() {
    // The first event in the list that fits is taken. The HUD is asked for an icon just for events
    // that passed the other tests, and may have none.
    for (const Shared<SpecialEventItem>& event : Game()->SpecialEvents()->events) {
        const auto icon = event->Started() && event->IsTimedEvent() && !event->HasInvited()
                              ? Windows()->HUDManager->GetSpecialEventIcon(event->id)
                              : nullptr;
        if (!icon || !icon->Object().IsActive()) continue;
        const auto told = MakeShared<EventFueParams>();
        told->EventItem = event;
        return told;
    }
    return {};
}

static Shared<FUEParams> EndlessEnergy() {
    const auto told = MakeShared<InfiniteLivesFUEParams>();
    // Rounds up to whole minutes: 60 seconds give 1, 61 give 2, and 0 is lifted to 1.
    told->Minutes = std::max((LivesController::Instance()->GetInfinityLivesTimeLeft() + 59) / 60, 1);
    return told;
}

void FUEController::Update() {
    constexpr double calmInGarden = 0.8, calmInWindow = 0.15; // seconds
    // The window in which a tutorial last ran. It gets no scheduled one until it has been closed
    // and opened again.
    if (taughtIn && !taughtIn->IsOpened()) taughtIn = nullptr;
    if (IsFUEDialogOpened()) {
        StringsBlock& save = *Save()->SavesData()->sb;
        // The dialog stays open over many calls, so the date is written just when it differs. A
        // tutorial of any size uses up the day for small ones.
        if (save.GetValueByKey(LastLesson) != Today()) save.SetKeyValuePair(LastLesson, Today());
        for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
            if (window && !window.As<GameFUEDialog>() && !window.As<IUIDisableAutoClose>()) taughtIn = window;
    }

    const Ref<BaseDialog> top = IsFUEDialogBusy() ? nullptr : WindowAtRest();
    // Any change of the top window, also to none, restarts both clocks, so the calm has to be
    // unbroken.
    if (std::exchange(calmOver, top) != top) calmSince = restsSince = Clock::Now();
    if (!top) return;
    const bool isGarden = !Windows()->HasOpenedWindows();
    if (Clock::Now() - calmSince < (isGarden ? calmInGarden : calmInWindow)) return;
    // Restarted to space out the work below: about every 0.8 seconds in the garden, every 0.15 in
    // a window. restsSince keeps running, as ShowScheduled needs the length of the whole rest.
    calmSince = Clock::Now();
    // Done before the test of taughtIn, so that what the player finds in that window is still
    // noted.
    NoteKnown();
    if (top == taughtIn) return;
    // Waiting requests go before the schedule, which gets no turn in this round even if all of
    // them turn out to be outdated.
    if (isGarden && !QueuedFUEConfigs.empty()) return FueCompleted();
    const Ref<GeneralSettings> general = ResourceManager::GetGeneralSettings();
    // The setting that turns tutorials off is ignored in production builds. An empty name stands
    // for the garden.
    if (general->IsProductionBuild() || !general->disableGardenSceneFUE) ShowScheduled(isGarden ? "" : top->nameId);
}

static Ref<SchedulableFueSettings> Schedule() {
    return engine::AssetStore::Get<SchedulableFueSettings>("fue_settings", "GardenSchedule");
}

// Whoever has found something by himself needs no lesson about it, nor the one that he has put off.
void FUEController::NoteKnown() {
    const auto isThere = [](const std::string& part) { return bool(FueTargets::Part(part)); };
    // Asks the save directly, since IsFUEShowed would also count begun names and pass over those
    // put off.
    if (const Ref<SchedulableFueSettings> schedule = Schedule())
        for (const SchedulableFueSc& fue : schedule->fues)
            if (!Save()->SavesData()->IsFUEShowed(fue.name) && std::ranges::any_of(fue.known, isThere))
                AddShowedFUE(fue.name);
}

void FUEController::ShowScheduled(const std::string& windowId) {
    const Ref<SchedulableFueSettings> schedule = Schedule();
    if (!schedule) return;
    // After less than 4 seconds of rest in the garden, small lessons are passed over, while a
    // larger one further down the list may still come.
    const bool isBusyReturn = windowId.empty() && Clock::Now() - restsSince < 4;
    // The order of the list is the order of precedence: the first tutorial that passes all tests
    // is opened, and the rest wait for a later round.
    for (const SchedulableFueSc& fue : schedule->fues) {
        const bool hasId = fue.id != FUEId::NONE;
        if (hasId ? IsFUEShowed(fue.id) : IsFUEShowed(fue.name)) continue;
        if (fue.window != windowId || (fue.isSmall && (isBusyReturn || !HasRoomForSmallLesson()))) continue;
        if (!fue.ShouldScheduleFUE() || !fue.ShouldShowFUE()) continue;
        if (hasId) {
            const Shared<FUEConfig> config = CreateFUEConfig(fue.id);
            config->OpenFUEDialogInQueue = fue.useQueue;
            return ShowFue(config);
        }
        std::optional<FUEConditions> record = FUEConditionsLoader::Find(fue.name);
        if (record && !record->Condition(*Save()->SavesData())) continue;
        // Puts the time really left in place of the default. The record is used here without a
        // test, so the row of this name has to stay in LoadFUEConditions.
        if (fue.name == FUEConstants::FUE_INFINITE_LIVES) record->OverrideFUEParams(EndlessEnergy());
        const Shared<FUEParams> told = fue.isOfEvent ? NewEvent() : record ? record->parameters : nullptr;
        // A lesson about an event has no subject without one; others may go on with no parameters
        // at all.
        if (fue.isOfEvent && !told) continue;
        // Marked before the window opens. One that waits in the window queue would otherwise be
        // chosen again in the next round, and FueSeen would ignore a name that isn't here.
        begunByName.insert(fue.name);
        const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE);
        const Params parameters{fue.name, told};
        return fue.useQueue ? window->OpenInQueue({}, parameters) : window->Open({}, parameters);
    }
}

// ---- The first days

int FUEController::Patience() const {
    // In the first two days a tutorial bears several misses; later, or without a quest system, the
    // first one is enough.
    const bool isBeginning = QuestSystem::HasInstance() && QuestSystem::Instance()->GetCurrentDayNumber() <= 2;
    return isBeginning ? MissesThatEndATutorial : 1;
}

bool FUEController::IsFirstGameDay() const {
    return QuestSystem::HasInstance() && QuestSystem::Instance()->GetCurrentDayNumber() == 1;
}

int FUEController::GetMinKeysAmountForCurrentDayQuests() const {
    const Shared<Day> day = QuestSystem::HasInstance() ? QuestSystem::Instance()->GetCurrentDay() : nullptr;
    // With no current day the amount is out of ordinary reach, so HasKeysForQuest says no to any
    // smaller balance.
    return day ? day->GetMinKeysAmountForAvailableQuests() : 9999;
}

bool FUEController::HasKeysForQuest() const { return Game()->GetKeys() >= GetMinKeysAmountForCurrentDayQuests(); }
