#pragma once
#include "core/game/game_unit.h"
#include "core/singletons/mono_singleton.h"
#include "economy/booster_type.h"
#include "economy/currency/currency_types.h"

class AbController;
class AdsController;
class AdsOfferController;
class AIActions;
class AnimationObject;
class AssetBundlesTaskController;
class CameraController;
class Censor;
class CharactersController;
class CustomizationRewardHandler;
class DailyBonusController;
class DailyChallengeSystem;
class DiceAlpacasOfferController;
class DiceOfferController;
class EnvInteractionController;
class FortuneWheelController;
class FUEController;
class GameEventsQueue;
class GameResourcesController;
class HODifficultyController;
class HOEnterController;
class HOSelectorController;
class IconController;
class InviteController;
class JournalController;
class LocationController;
class M3TournamentSettings;
class MailSystem;
class MultiOfferController;
class NoAdsOfferController;
class PetsController;
class PlantationController;
class PNController;
class ProgressData;
class ProgressionOfferController;
class RepairSaveManager;
class RouletteController;
class ScheduleController;
class ServerOfferController;
class SessionOfferController;
class SessionTimeHandler;
class ShowOfferController;
class SoftBankPromoController;
class SpecialEventsController;
class TypeManagerImpl;
class UINotificationsController;
class UserFeedbackController;
class ValuableUserService;
class VorudUruzadeAdditionalOfferController;
class VorudUruzadeOfferController;
class WPController;
class IMatch3Manager;
struct ICrossCurrencyManager;
class IOfferManager;
namespace Match3Level {
struct LevelReward;
}
struct Quest;
namespace Notifications {
class NotificationsController;
}
namespace Teams {
class TeamsController;
}

// A place for one controller of the session: game->Ads()->UpdateAds(). It is none before the first session, and a new
// one stands there after each reset, so read it at each use.
template <class T> class Slot {
public:
    const Shared<T>& operator()() const { return controller; }
    // For the set-up, and for tests that need just one.
    void operator=(Shared<T> value) { controller = std::move(value); }

private:
    Shared<T> controller;
};

// The root of a session. It makes all controllers in one fixed order (game_controller_steps.cpp), once the location is
// loaded and again whenever another save takes the place of the old one; tells the units among them what happens; and
// moves the session on in each frame. Lives as long as the game.
class GameController : public MonoSingleton<GameController> {
public:
    static void Describe(ClassInfo<GameController>& c);
    GameController();
    ~GameController() override;

    // ---- The session
    void FullReset(); // the first of this process
    void Reset();     // throws what went wrong; it can then be tried again
    // From the end of the session's set-up until the next reset.
    bool GameStarted() const { return gameStarted; }
    void SetGameStarted(bool started) { gameStarted = started; }
    // Whether that many seconds of play were completed between the two.
    static bool CheckMilestonePlayTime(float prevPlayTime, float currentPlayTime, int milestoneSeconds) {
        return prevPlayTime < float(milestoneSeconds) && float(milestoneSeconds) <= currentPlayTime;
    }
    float AbsenceTimeInMinutes = 0;                                      // since the save was last written
    double LastApplicationPauseTime = 0, LastApplicationReleaseTime = 0; // both in seconds of the real clock

    // ---- Units hear of everything in the order in which they were added.
    void AddGameUnit(Ref<IGameUnit> unit);
    // For components of a scene; these stay over resets.
    void AddGameMonoUnit(Ref<IGameUnit> unit);
    void RemoveGameMonoUnit(Ref<IGameUnit> unit);
    void RaiseEvent(const GameEventArgs& args);

    // ---- Its controllers
    Slot<::AdsController> Ads;
    Slot<::AdsOfferController> AdsOfferController;
    Slot<::AssetBundlesTaskController> AssetBundlesTaskController;
    Slot<::Censor> Censor;
    Slot<CharactersController> Characters;
    Slot<::CustomizationRewardHandler> CustomizationRewardHandler;
    Slot<DailyBonusController> DailyBonus;
    Slot<::DiceAlpacasOfferController> DiceAlpacasOfferController;
    Slot<::DiceOfferController> DiceOfferController;
    Slot<::SessionOfferController> EnergyBarOfferController;
    Slot<EnvInteractionController> EnvironmentInterection;
    Slot<FUEController> FUE;
    Slot<GameResourcesController> GameResources;
    Slot<GameEventsQueue> GardenSceneGameEventsQueue;
    Slot<::HOEnterController> HOEnterController;
    Slot<::HOSelectorController> HOSelectorController; // stays
    Slot<::IconController> IconController;
    Slot<InviteController> Invite;
    Slot<JournalController> Journal;
    Slot<LocationController> Locations;
    Slot<::MailSystem> MailSystem;
    Slot<::MultiOfferController> MultiOfferController;
    Slot<::NoAdsOfferController> NoAdsOfferController;
    Slot<::Notifications::NotificationsController> Notifications;
    Slot<PNController> PN;
    Slot<::ProgressionOfferController> ProgressionOfferController;
    Slot<::RepairSaveManager> RepairSaveManager;
    Slot<::ScheduleController> ScheduleController; // stays
    Slot<::ServerOfferController> ServerOfferController;
    Slot<::SessionOfferController> SessionOfferController;
    Slot<::ShowOfferController> ShowOfferController;
    Slot<::SoftBankPromoController> SoftBankPromoController;
    Slot<SpecialEventsController> SpecialEvents;
    Slot<UINotificationsController> UINotifications;
    Slot<UserFeedbackController> UserFeedback;
    Slot<ValuableUserService> ValuableUser;
    Slot<::VorudUruzadeAdditionalOfferController> VorudUruzadeAdditionalOfferController;
    Slot<::VorudUruzadeOfferController> VorudUruzadeOfferController;
    Slot<WPController> WayPoints; // stays
    // Empty until a tester opens their features: test before use.
    Slot<DailyChallengeSystem> DailyChallenges;
    Slot<::FortuneWheelController> FortuneWheelController;
    Slot<PetsController> MyPets;
    Slot<PlantationController> Plantation;
    Slot<RouletteController> Roulette;

    Shared<AIActions> Actions; // as long as the game
    const Shared<::AbController>& AbController();
    // Settings assets; none when the content has none.
    const Ref<Teams::TeamsController>& TeamsController() const { return teamsController; }
    const Ref<::HODifficultyController>& HODifficultyController() const { return hoDifficultyController; }
    static Ref<IOfferManager> OfferManagerGetter(); // none before its bundle is there
    const Ref<TypeManagerImpl>& Match3ManagerGetter() const { return match3Manager; }
    Ref<IMatch3Manager> CurrentMatch3Getter() const;
    Ref<IMatch3Manager> GetCurrentMatch3TypeByType(Match3Type type) const;
    void UpdateGameStatus(Match3Type type); // which row of match-3 levels is played
    const Ref<ICrossCurrencyManager>& CurrencyGetter() const;

    // ---- For others to add to; a reset keeps them.
    Event<> OnGardenLoaded; // once, when the location is next entered
    Event<> OnReset, OnQuestCompleted;
    Event<BoosterType, int> OnBoosterCountChange;
    void AddActionOnGardenLoad(Action<> action) { actionsOnGardenLoad.push_back(std::move(action)); }

    // ---- Scenes
    bool isHOMode = false; // a hidden-object level is entered or played
    Ref<CameraController> GetMainCamera();
    void MoveCameraToMainCharacter();
    void SceneLoadingFinished();     // the location is there: its events may begin
    void SceneLoadingFinishedAnim(); // and the loading screen is gone

    // ---- Quests
    void QuestCompleted(const Shared<Quest>& parentQuest);
    // Completes all quests up to this one, for developers.
    void GoToProgress(const std::string& questToGo, bool includeEventQuests);
    bool isQuestsPassImmediately = false;
    void OpenJournal(); // at once or when the scenario is over, for players who haven't completed a quest yet

    // ---- Boosters: as GameResources does it, and those who watch are told
    void AddBooster(BoosterType type, int amount);
    bool UseBooster(BoosterType type); // false when there is none left
    bool TryBuyBoosters(BoosterType type, int amount);
    int GetBoosterCount(BoosterType type) const;
    bool IsAnyBoosterExists() const;
    void UnlockBooster(BoosterType type);
    bool BoosterLocked(BoosterType type) const;
    bool IsBoosterLocked(BoosterType type) const; // the player's match-3 level is too low for it
    // Those that go into the next level.
    void ClearSelectedBoosters();
    void SelectBooster(BoosterType type);
    void DeselectBooster(BoosterType type);
    bool IsBoosterSelected(BoosterType type) const;

    // ---- Progress
    bool IsProgressLoaded() const;
    Shared<ProgressData> GetProgress() const;
    int GetKeys() const;
    int GetStars() const;
    int GetWinningStreakValue() const;
    int GetLosingStreakValue() const;
    const Match3Level::LevelReward* GetLevelReward() const; // of the current match-3 level, or null
    CrossCurrency GetTypeForCurrentLevel() const;
    int GetCurrency() const;           // how much the player has of what the level pays
    void AddFbRewardCoins(int amount); // once, for logging in to the social network
    // The level that the endless match-3 mode plays next.
    int GetRandomM3Level();
    int GetRandomM3Level(const M3TournamentSettings& settings);
    // What the player typed when asked for it, such as "name".
    std::string GetUserInput(std::string_view key) const;
    void SetUserInput(const std::string& key, const std::string& value);

    void ShowHOEnterWindow();
    void OnPNReceived();
    void AddReturnBonus(int rewardDay);
    void CheckForLevelCompletedReminders();

    void LoadNavigationPointsToScene(); // once

    // ---- Things in the location that scenarios animate, by name
    void AddAnimationObject(Ref<AnimationObject> object);
    void RemoveAnimationObject(const Ref<AnimationObject>& object);
    std::vector<Ref<AnimationObject>> GetAnimationObjectByName(std::string_view name) const;

    void Init() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnActiveSceneChanged(std::string lastSceneName, std::string currentSceneName);

private:
    friend struct SessionSteps;

    // ---- The frame
    void UpdateGame();
    void CountTime(ProgressData& progress);

    // ---- The energy shop's tutorial, when the player lacks energy for the next level
    int EnergyCostOfNextLevel();
    void ShowEnergyShopFUEOnStart();
    void TryShowEnergyShopFUE();
    void ShowEnergyShopFUE(int energyCost);

    // ---- What happened since the last session (game_controller_checks.cpp)
    void SetUserAbsenceTime();
    void CheckFriendsPlatformLogin();
    void OnFbLogin(bool success);
    void CheckUpdateRewardByVersion();
    void CheckUserName();
    void CheckLastHOSession();
    void ResolveUserHadPreviousVersionDependecy();

    void PlayQuests(const std::string& questID, bool isEventQuests);
    void TestOpen();

    bool gameStarted = false;
    std::vector<Ref<IGameUnit>> units, monoUnits;
    std::vector<Ref<IUpdateableUnit>> updateableUnits;
    std::vector<Action<>> actionsOnGardenLoad;
    std::vector<Ref<AnimationObject>> animationObjects;
    Ref<CameraController> cachedCameraController;
    Ref<SceneObject> navigationPoints;
    std::unique_ptr<SessionTimeHandler> sessionTimeHandler;
    Shared<::AbController> abController;
    Ref<Teams::TeamsController> teamsController;
    Ref<::HODifficultyController> hoDifficultyController;
    Ref<TypeManagerImpl> match3Manager;
    mutable Ref<ICrossCurrencyManager> crossCurrencyManager;
};

inline const Ref<GameController>& Game() { return GameController::Instance(); }
