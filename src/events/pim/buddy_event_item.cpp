/*
 * Carries one run of the buddy event, from the server's list of rooms to the single payment of the
 * prize. Finished rooms change only StreakValue; LastStreakValue stays behind until the event's
 * scene has shown the difference, and that gap is what makes ActiveSceneChanged play a scene and
 * move the places. A full streak makes the reward owed, and UpdatedPrepared asks for it again
 * until ProcessRewardCompleted has marked it as collected. Entering the scene goes through the
 * network and bundle checks first. The list of bundles is built from presets that
 * SetServerSettings has already filtered.
 */
#include "events/pim/buddy_event_item.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/resource_manager.h"
#include "economy/gifts.h"
#include "economy/lives/lives_controller.h"
#include "events/fair/tournament_type.h"
#include "events/pim/buddy_event_save_item.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/camera/camera_controller.h"
#include "location/location_controller.h"
#include "network/server/game_server.h"
#include "network/server/server_records.h"
#include "persistence/bundles/additional_bundle_data.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void BuddyEventItem::Describe(ClassInfo<BuddyEventItem>& c) {
    c.Base<SpecialEventItem>();
    // Only what content sets is listed here. The player's own progress goes through Keep.
    FIELDS(c, notJoinedPopupName, infoPopupName, reward, streakToWin, buddyWinStageIds, buddyLoseStageIds, lastStageId,
           progressBuildingsIds, dialogsOpenAvailableAfterLoad);
}

bool BuddyEventItem::IsPlayingHO() const { return Game()->isHOMode; }

// They come from outside.
static bool IsPlayable(const BuddyEventCustomData::Preset& preset) {
    constexpr int MostThings = 40, LeastSeconds = 20;
    const Ref<LivesSettings> settings = ResourceManager::GetLivesSettings();
    const auto* bar = settings ? settings->GetLivesData(LivesData::LivesType::PinkLives) : nullptr;
    // A threeItems task takes three things: 5 tasks want 15, so a room with 12 things in its scene
    // is refused.
    const int wanted = preset.taskItems * (preset.mode == HOModeType::threeItems ? 3 : 1);
    // GetEnterSO has to find the room, because FillRequiredBundlesList uses the result without
    // asking again. The cost may not exceed the default limit of pink energy, or a bar filled to
    // that limit couldn't pay for it.
    return HOEnter().HOEnterContainer()->GetEnterSO(preset.hoId) && preset.mode >= HOModeType::words &&
           preset.mode <= HOModeType::threeItems && preset.sceneItems <= MostThings && preset.taskItems >= 1 &&
           preset.taskItems <= MostThings && wanted <= preset.sceneItems && preset.timer >= LeastSeconds &&
           preset.energyCost >= 0 && bar && preset.energyCost <= bar->defaultRecoveryLimit.limit;
}

void BuddyEventItem::SetServerSettings(const SpecialEventDTO& dto) {
    SpecialEventItem::SetServerSettings(dto);
    CustomData = dto.GetCustomData<BuddyEventCustomData>();
    // Has to come before anything reads the presets. If none is left, StillCounts turns false.
    const auto unplayable = std::erase_if(CustomData.presets, std::not_fn(IsPlayable));
    if (unplayable) Log::Warning(id + " has " + std::to_string(unplayable) + " rooms that can't be played");
}

// ---- Its life

void BuddyEventItem::StartEvent() {
    SpecialEventItem::StartEvent();
    // A new run may tell of its end again.
    LockShowFailedEndPopup = false;
    LivesController& lives = *LivesController::Instance();
    lives.AddLivesToCollection<PinkLives>();
    lives.UnlockLivesSaveAll<PinkLives>();
    // The collection has to be added before it is asked about. Energy that has reached its limit
    // already is left as it is.
    if (!lives.IsHeartsLimitReached<PinkLives>()) lives.RefillHearts<PinkLives>(true);
    FillRequiredBundlesList();
}

void BuddyEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    // In the event's scene the prize is asked for at once. Elsewhere it waits as an invitation in
    // the garden's queue, and is checked again when its turn comes, since it may have been paid by
    // then.
    if (IsRewardOwed() && SceneLoader::IsInBuddyScene())
        ProcessReward();
    else if (IsRewardOwed())
        Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::Owed, id + ".prize",
                                                              {this, [this] {
                                                                   if (IsRewardOwed()) ProcessReward();
                                                               }});
    FillRequiredBundlesList();
}

void BuddyEventItem::EndEvent() {
    SpecialEventItem::EndEvent();
    // Must run before the streak is cleared: IsCompleted reads it, and with 0 a player who reached
    // the goal would be told of a failure.
    if (SceneLoader::IsInBuddyScene()) ProcessFailedEndEvent();
    RewardCollected = false;
    StreakValue = LastStreakValue = 0;
    Save()->SavesData()->additionalBundleData->Remove(id);
}

void BuddyEventItem::ResetEvent() {
    RewardCollected = false;
    StreakValue = LastStreakValue = 0;
    SpecialEventItem::ResetEvent();
}

void BuddyEventItem::NotificationTimerEnd() {
    // During a room nothing is said. FailedGameComplete or the return to the event's scene deals
    // with the end then.
    if (!IsPlayingHO() && Started() && GetSecondsLeft() < 1) ProcessFailedEndEvent();
}

void BuddyEventItem::ProcessFailedEndEvent() {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_END_BUDDY_EVENT);
    // The order counts: a completed event returns before the lock is touched, while the first call
    // past that sets it, so that later calls in this run return here.
    if (IsCompleted() || std::exchange(LockShowFailedEndPopup, true) || window->IsOpened() ||
        Windows()->IsInQueue(window))
        return;
    window->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

void BuddyEventItem::Keep(EventRecord& record) {
    BuddyEventSaveItem& saved = record.Universal<BuddyEventSaveItem>();
    SpecialEventItem::Keep(record);
    record.Value(saved.streak, StreakValue);
    record.Value(saved.lastStreak, LastStreakValue);
    record.Value(saved.rewardCollected, RewardCollected);
    record.Goal(StreakValue, streakToWin, streakToWin);
    // Saved numbers are brought into range. With a goal of 5, a last streak of 8 becomes 5 and one
    // of -1 becomes 0. The inner max keeps the upper bound from falling below the lower, which
    // std::clamp doesn't allow.
    StreakValue = std::max(StreakValue, 0);
    LastStreakValue = std::clamp(LastStreakValue, 0, std::max(streakToWin, 0));
}

// ---- Rooms. Each is written down with the rest of its outcome, as soon as no level runs any more.

void BuddyEventItem::SucsessGameComplete() {
    // LastStreakValue is left alone on purpose: the difference tells the event's scene that there
    // is a win to show.
    ++StreakValue;
    Save()->SaveAll(false);
}

void BuddyEventItem::FailedGameComplete() {
    // Cleared before the check below, so that IsCompleted can't hold back the window about the
    // end.
    StreakValue = 0;
    Save()->SaveAll(false);
    if (!IsAvailable()) ProcessFailedEndEvent();
}

void BuddyEventItem::ProcessLeaveSessionFromHO() {
    // The part for rooms counts streaks of its own, which have to fall together with this one.
    if (const Ref<HOEventSavePart> rooms = GetPart<HOEventSavePart>()) rooms->Streak() = rooms->TrueStreak() = 0;
    StreakValue = 0;
    Save()->SaveAll(false);
}

// ---- Its scene

void BuddyEventItem::ActiveSceneChanged(const std::string& lastSceneName, const std::string& currentSceneName) {
    if (currentSceneName != GameConstants::BUDDY_SCENE) return;
    // The places first take the state the player saw last, without a transition, so that the
    // change can then be played from there.
    RefreshProgressPoints(LastStreakValue, BuildingTransitionType::None);
    const bool isBackFromRoom = lastSceneName == GameConstants::HO_SCENE;
    // The time ran out during the room: the event is ended and neither the change nor the prize is
    // dealt with here.
    if (isBackFromRoom && IsEventEnd()) return Game()->SpecialEvents()->EndEventDirectly(id, false);
    // Comes before UpdatedPrepared, so the scene for the last win is asked for ahead of the prize
    // window.
    if (StreakValue != LastStreakValue) ShowChange();
    if ((isBackFromRoom || IsRewardOwed()) && IsAvailable() && Started()) UpdatedPrepared();
}

// Where there is no scene for it, the places have changed all the same.
void BuddyEventItem::ShowChange() {
    const bool hasWon = StreakValue > LastStreakValue;
    const std::vector<std::string>& stages = hasWon ? buddyWinStageIds : buddyLoseStageIds;
    // A win from 2 to 3 plays the third win scene, stages[2]; a loss at 3 plays the third lose
    // scene. The two values differ and neither is negative, so the row is at least 1 and row - 1
    // can't wrap round.
    const auto row = size_t(hasWon ? StreakValue : LastStreakValue);
    if (row > stages.size() || !ActionManager::GetStageNode(stages[row - 1])) return ShownChange();
    Windows()
        ->GetWindow("CutSceneDialog")
        ->OpenInQueue({this, [this](PopupCallbackParameters) { ShownChange(); }}, {stages[row - 1]});
}

void BuddyEventItem::ShownChange() {
    // Closes the gap that ActiveSceneChanged looks for. Until this has run, the next entry into
    // the scene asks for the same change again.
    LastStreakValue = StreakValue;
    // The callback may come after the scene was left, and then only the number is kept.
    if (SceneLoader::IsInBuddyScene()) RefreshProgressPoints(StreakValue, BuildingTransitionType::Progress);
    Save()->SaveAll(false);
}

void BuddyEventItem::RefreshProgressPoints(int wins, BuildingTransitionType transition) const {
    for (size_t i = 0; i < progressBuildingsIds.size(); ++i) {
        const Shared<Building> place = Game()->Locations()->GetBuildingByName(progressBuildingsIds[i]);
        if (!place) continue;
        // With 2 wins the places 0, 1 and 2 are awake and the rest sleep. With 0 wins even place 0
        // sleeps, hence the first condition.
        const bool isAwake = wins > 0 && int(i) <= wins;
        // The default state is sleep, so unequal values mean that the place is already as it
        // should be. Skipping it keeps its transition from playing again.
        if (place->IsDefaultState() != isAwake) continue;
        if (!isAwake) {
            place->SetDefault(transition);
            continue;
        }
        place->Build();
        place->ChangeProgressSkin(REPAIRED_BUILDING_NAME, transition);
    }
}

// ---- The way there

void BuddyEventItem::OnIconClick() {
    if (SceneLoader::IsInBuddyScene())
        Windows()->GetWindow(infoPopupName)->Open({}, {Ref<SpecialEventItem>(this)});
    else if (IsOnline())
        TryLoadBuddyScene();
}

void BuddyEventItem::TryLoadBuddyScene() {
    const PopupCallback onFetched(this, [this](PopupCallbackParameters result) {
        if (result.CallbackType == PopupCallbackType::Accepted) LoadBuddyScene();
    });
    // False means that there is no download to wait for, so the scene is loaded right away.
    // Otherwise onFetched decides, and any result but Accepted leaves the player where they are.
    if (!Game()->AssetBundlesTaskController()->TryLoadBundles<LoadAdditionalBundleTask>(
            {.openInQueue = false, .onClose = onFetched}))
        LoadBuddyScene();
}

void BuddyEventItem::LoadBuddyScene() {
    // Asked again, because the download may have taken a while and the connection or the scene may
    // have changed since.
    if (!IsOnline() || SceneLoader::Instance()->IsSceneLoading()) return;
    if (const auto camera = Game()->GetMainCamera()) camera->ResetTargetTransform(CommandPriority::High);
    Windows()->HUDManager->HideDialogueBubble();
    SceneLoader::Instance()->LoadBuddyScene();
    Windows()->ClearToOpenQueueExcetpDialogs(dialogsOpenAvailableAfterLoad);
}

void BuddyEventItem::FillRequiredBundlesList() const {
    std::vector<std::string> names;
    for (const BuddyEventCustomData::Preset& preset : CustomData.presets) {
        const std::string& name = HOEnter().HOEnterContainer()->GetEnterSO(preset.hoId)->assetBundleName;
        // Rooms may share a bundle, and each name is listed once.
        if (!std::ranges::count(names, name)) names.push_back(name);
    }
    // With no presets nothing is written, so a list added earlier stays.
    if (!names.empty()) Save()->SavesData()->additionalBundleData->Add({id, names});
}

bool BuddyEventItem::IsHOBundlesReady() const {
    const std::vector<std::string> names = Save()->SavesData()->additionalBundleData->GetBundleList(id);
    // An empty list counts as not ready; all_of alone would be true for it.
    return !names.empty() && std::ranges::all_of(names, [](const std::string& name) {
        return AssetBundlesLoader::Instance()->IsAssetBundleLoaded(name);
    });
}

bool BuddyEventItem::NeedCheckOnline() const { return !Started() || !IsBundleReady() || !IsHOBundlesReady(); }

// Nothing has to be fetched, or it can be; else the player is told.
bool BuddyEventItem::IsOnline() const {
    if (!NeedCheckOnline() || GameServer::Instance().ReachableAndOnline()) return true;
    const Ref<BaseDialog> message = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
    message->Open({}, {TypeMessage::ActionRequireNetwork});
    // The server is tried again once the message has closed, but the answer to this call is
    // already no, so the player has to repeat the action.
    message->OnDialogCompletelyClose.Add([] { GameServer::Instance().TryCheckServer(true); });
    return false;
}

// ---- Windows

void BuddyEventItem::TryShowPopup() {
    if (!IsOnline()) return;
    const Ref<InitialCutscenePart> opening = GetPart<InitialCutscenePart>();
    // Without an opening scene still to be seen, or without a window for it, the usual popup is
    // used.
    if (!opening || opening->IsViewed || notJoinedPopupName.empty()) return SpecialEventItem::TryShowPopup();
    Windows()
        ->GetWindow(notJoinedPopupName)
        ->OpenInQueue({opening.Get(), [opening = opening.Get()](PopupCallbackParameters) { opening->OnComplete(); }},
                      {Ref<SpecialEventItem>(this), Any(), false});
}

// Asked for at each return until it has been paid, so it may wait already.
void BuddyEventItem::ProcessReward() {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_REWARD_BUDDY_EVENT);
    if (window->IsOpened() || Windows()->IsInQueue(window)) return;
    // Nothing is given yet: ProcessRewardCompleted is handed over as the callback and does the
    // giving.
    Gifts::Owe(reward->Products(), {this, &BuddyEventItem::ProcessRewardCompleted},
               {.window = UIConstants::DIALOG_REWARD_BUDDY_EVENT, .inTurn = true});
}

// Both are in one save, or neither is.
void BuddyEventItem::ProcessRewardCompleted() {
    // Keeps a second callback from paying twice.
    if (!IsRewardOwed()) return;
    // Set before Give, so that a save made while giving already holds it.
    RewardCollected = true;
    Gifts::Give(reward->Products(), AnalyticsConstants::PARAM_HILL_CLIMB);
    // Queued before the way home is taken, since this scene plays in the garden.
    CutScenePart::PlayCutSceneQueued(lastStageId, {});
    Windows()->HUDManager->ReturnToGardenScene();
}

// ---- Analytics

void BuddyEventAnalyticsPart::StartEvent() {
    auto record = AnalyticsUtils::GetEventAvailableData(EventItem->Order(), M3TournamentType::Day);
    // Set after the record was filled, to the same name under which the reward is given.
    record.name = AnalyticsConstants::PARAM_HILL_CLIMB;
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::EventAvailable, record);
}
