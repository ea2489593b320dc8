/*
 * Moves the story to a chosen quest or back to its beginning, and then starts the game anew.
 * GoToQuest sets the chapter and day, lets missing location bundles load, and passes on to
 * GoToProgress, which brings story, people and places up to that quest, saves and restarts.
 * ResetGame puts a fresh save in place of the old one and leaves the last steps to a callback that
 * runs after the restart. All three give up when MayJump refuses.
 */
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/startup/begin_anew.h"
#include "devtools/cheats/game_speed_control.h"
#include "devtools/test_tools.h"
#include "engine/files/preferences.h"
#include "events/special_events/special_events_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "persistence/analytics/analytics_tutorial_data.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/bundles/tasks/bundle_asset_task.h"
#include "persistence/local_storage.h"
#include "persistence/location/characters_block.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "social/invites/invite_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "story/story_steps.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// A scenario keeps everything from being saved.
bool MayJump() {
    if (SceneLoader::Instance()->IsSceneLoading()) return false;
    // A playing scenario is ended here, so asking already has an effect: call this only when the
    // jump is really going to happen.
    if (ActionManager::IsPlaying()) ActionManager::Instance()->Stop(true);
    return true;
}

} // namespace

// ---- To a quest

void GameSpeedControl::GoToQuest(const std::string& part) {
    QuestSystem& story = *QuestSystem::Instance();
    const Shared<Quest> quest = part.empty() ? nullptr : story.GetQuestByName(story.GetQuestFullNameByPart(part));
    const std::shared_ptr<Day> day = quest ? quest->parentDay.lock() : nullptr;
    // MayJump stands last in the condition, so a wrong quest name doesn't break off a playing
    // scenario.
    if (!day || !MayJump()) return; // side stories have no day
    Chapter& chapter = *day->parentChapter;
    QuestBlock& saved = *Save()->QuestBlock();
    saved.locationIndex = chapter.locationIndex;
    story.currentChapterId = chapter.id;
    // The day is noted twice: the chapter keeps the number it counts itself, the save keeps the
    // one the whole story counts.
    chapter.currentDayId = chapter.GetDayNumberByQuestName(quest->id);
    saved.currentGlobalDay = story.GetDayNumberByQuestName(quest->id);
    saved.dayProgressRewards = MakeShared<std::vector<int>>();

    AssetBundlesTaskController::LoadParams load;
    load.openInQueue = false;
    // The id is copied because the answer may come after this method has returned. The lambda
    // holds no object, so GoToProgress has to stay static.
    load.onClose = [id = quest->id](PopupCallbackParameters result) {
        if (result.CallbackType == PopupCallbackType::Accepted) GoToProgress(id);
    };
    // True means that loading has begun and onClose will go on from there. Otherwise nothing needs
    // loading and the jump follows at once, so it is made by one of the two ways and not by both.
    if (Game()->AssetBundlesTaskController()->TryLoadBundles<LoadLocationAssetsTask>(load)) return;
    GoToProgress(quest->id);
}

void GameSpeedControl::GoToProgress(const std::string& questName) {
    // Asked once more, since a download may lie between GoToQuest and this call, and a scene or
    // scenario may have started meanwhile.
    if (!MayJump()) return;
    // The block stays the same one, since the people write themselves into it.
    for (const Shared<SceneSaveData>& scene : *Save()->SavesData()->sceneSaveDatas)
        scene->cb->charactersData = MakeShared<std::vector<CharacterSaveItem>>();
    // The people's lists are already empty here, so what follows fills them afresh and doesn't add
    // to the old ones. Saving waits until story, people and places have all caught up.
    CatchUpWith(questName);
    QuestSystem::Instance()->CheatsProgress(questName);
    Game()->Characters()->CheatsProgress();
    Game()->Locations()->CheatsProgress();
    Save()->SavesData()->analyticsTutorialData->ResetData();
    Save()->SaveAll(true); // also in the middle of a level, when nothing else is saved
    BeginAnew::InSameGarden();
}

// ---- To the very beginning

void GameSpeedControl::ResetGame(ResetCallback callback) {
    if (!MayJump()) return;
    ResetProgress::ResetPr();
    Game()->Invite()->RemoveAllFriendsConnections();
    Game()->SpecialEvents()->ResetEvents(true);

    const auto save = MakeShared<SavesData>();
    save->Fix();
    save->progress->sync = Save()->Progress()->sync; // it takes the old garden's place on the server, too
    const std::string name = Game()->GetUserInput("name");
    // The name is taken from the running game, since the new save has none. An empty one becomes
    // "Player", and fromZero leaves it out altogether.
    if (!fromZero) save->SetUserInput("name", name.empty() ? "Player" : name);
    PlayerPrefsSafeReset();
    GlobalStorageController::Storage().SaveUserProgress(save);
    // DebugMode is read before the restart and handed to the callback, which writes it back into
    // the settings.
    BeginAnew::Now([callback, debugMode = ResourceManager::GetGeneralSettings()->DebugMode] { callback(debugMode); });
}

// The tutorials' steps are reported once more.
void GameSpeedControl::PlayerPrefsSafeReset() {
    engine::Preferences::Delete("boId");
    engine::Preferences::Save();
}

void GameSpeedControl::DefaultResetCallback(bool debugMode) {
    // With fromZero the opening is left to play; otherwise its stages are passed at once.
    if (!fromZero) ActionManager::Instance()->PassAllStagesImmediately();
    Game()->MoveCameraToMainCharacter();
    ResourceManager::GetGeneralSettings()->DebugMode = debugMode;
    Save()->SaveAll();
}

void GameSpeedControl::ComfortResetCallback(bool debugMode) {
    ActionManager::Instance()->PassAllStagesImmediately();
    Game()->MoveCameraToMainCharacter();
    // The opening is what plays by itself before the first quest that the player starts.
    const QuestSystem& story = *QuestSystem::Instance();
    std::string first = story.GetQuestFullNameByPart("L1D1Q2PaveTrailsToHouses");
    // Used only when the quest named above isn't found: the first quest in the map's order that
    // doesn't start by itself is taken, and the later ones are passed over.
    for (const auto& [id, quest] : story.allQuests)
        if (first.empty() && !quest->autostart) first = id;
    Game()->GoToProgress(first, false);
    Game()->GoToProgress(story.GetQuestFullNameByPart("L1D1Q0_1StartingCutscene"), true);
    ActionManager::Instance()->PassAllStagesImmediately();
    ResourceManager::GetGeneralSettings()->DebugMode = debugMode;
    // Saved only after the stages have been passed, because a playing scenario would keep this
    // from being written.
    Save()->SaveAll();
}
