/*
 * Leads the player through the first scenes to the menu with small components that act when they
 * are created or started. LoadStartScene readies the device before it adds the menu. AutoSceneLoad
 * can also be told to load from outside, and its ways of loading share one flag, so that the first
 * to get there wins.
 */
#include "core/scenes/boot_scenes.h"

#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "data/device/android_utils.h"
#include "data/device/app_utils.h"
#include "data/device/memory_warning_handler.h"
#include "economy/tweens/special_tween_manager.h"
#include "engine/files/preferences.h"
#include "engine/scene/world.h"
#include "social/achievements/games_platforms.h"
#include "social/achievements/social_services.h"

using engine::World;

Routine LoadStartScene::Boot() {
    AppUtils::SetDefaultFPSMode();
    MemoryWarningHandler::Instance();
    if (shown) shown->SetActive(true);
    if (duration > 0) co_await Seconds(duration);
    SpecialTweenManager::CreateInstance(true);
    World::Get().LoadScene(std::string(GameConstants::MENU_SCENE), true);
}

void Entry::OnStarted() {
    SocialServices::SocialServicesPlatform().Authenticate(false);
    if (ResourceManager::GetGeneralSettings()->DebugMode) Log::Warning("Main menu scene loaded");
    AndroidUtils::RequestAdvertisingIdAsync();
}

void LoadMain::OnCreated() {
    if (IsLoadGame) World::Get().LoadScene(std::string(GameConstants::START_SCENE));
}

void AutoSceneLoad::Describe(ClassInfo<AutoSceneLoad>& c) {
    c.Base<Component>();
    FIELDS(c, loadSceneName, waitTime, loadAdditive);
    METHODS(c, ForcedLoad, LoadSceneInstantly);
}

void AutoSceneLoad::OnCreated() {
    // Until the policy is accepted nothing loads by itself, and one of the two public methods has
    // to be called.
    if (engine::Preferences::GetInt("PrivacyPolicyAccept") != 0) StartRoutine(LoadAfterWait());
}

void AutoSceneLoad::ForcedLoad() {
    // A wait begun in OnCreated may still be running; the flag in LoadAfterWait turns away
    // whichever comes second.
    waitTime = 0;
    StartRoutine(LoadAfterWait());
}

Routine AutoSceneLoad::LoadAfterWait() {
    co_await Seconds(waitTime);
    co_await NextFrame();
    // Set after the wait and not before it, so that a quicker call can still load the scene
    // meanwhile.
    if (std::exchange(sceneStartLoad, true)) co_return;
    // Without a name "GameIntro" is loaded, and then never additively, whatever loadAdditive says.
    World::Get().LoadScene(loadSceneName.empty() ? "GameIntro" : loadSceneName, loadAdditive && !loadSceneName.empty());
}

void AutoSceneLoad::LoadSceneInstantly(bool single) {
    if (std::exchange(sceneStartLoad, true)) return;
    Log::Warning("LOAD SCENE " + loadSceneName + " MODE " + (single ? "Single" : "Additive"));
    World::Get().LoadScene(loadSceneName, !single);
}
