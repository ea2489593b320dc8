#pragma once
#include "hidden_object/entry/ho_complete_data.h"
#include "hidden_object/entry/ho_initialization_data.h"

class HOAudioPlayerAssistant;
class HOEventSavePart;
class HORewardController;
class IHiddenObjectController;
class PreLevelBoosterController;
class SpecialEventItem;
class UnlockHoLogic;
enum class HiddenObjectResult;
struct DTOBoostersSpend;
struct HiddenObjectFinishData;
struct IHiddenObjectSceneContextReadyData;
struct InitializationData;

// Leads into a hidden-object level and out of it: has the room built, charges the energy, puts the level's task logics
// on the bus and tells them how it ends. What it knows of a level stays readable until the next one starts, for the
// windows that follow it; whether one is being played is a question of its own.
class HOEnterController : public Watched {
public:
    HOEnterController();
    ~HOEnterController() override;

    // ---- Into a level. False, and nothing charged, without the energy for it or while a level or a scene is under
    // way.
    bool StartHO(Shared<HOInitializationData> selection);
    bool TryStartHO(); // the last selection again
    bool RestartHO();  // gives up the running level for a new attempt
    void Reset() { MultiplierValue = 1; }
    Event<> OnHOCompletelyStart; // the room takes taps

    // ---- Out of it. Each does nothing unless a level runs.
    bool IsLevelRunning() const { return phase == Phase::Running; }
    int64_t BegunAt() const {
        return phase == Phase::Idle ? 0 : begunAt;
    } // by the server's clock; 0: no level is under way
    void ProcessLeave();
    void ProcessFailLeave();
    void ProcessApplicationPause();
    void ProcessApplicationUnpause();
    Event<bool> OnHOComplete; // whether it was won
    int CompleteCount = 0;    // levels that ended in this session, however they did
    // Reports this step of a tutorial at the next win.
    void SetupCustomHOCompleteAnalytics(int boId) { customBOId = boId; }

    // ---- The level
    Shared<HOInitializationData> HoInitializationData;
    Shared<IHiddenObjectSceneContextReadyData> SceneContextReadyData;
    Shared<IHiddenObjectController> HiddenObjectController;
    QZ::HO::HOModeType CurrentMode{};
    int MultiplierValue = 1; // of its rewards
    int LastHOSessionRange = 0;
    bool StartedWithUnlimLives = false, IsTimesUpAdsWatched = false;

    Ref<HOEnterSO> CurrentEnterSO() const { return HoInitializationData ? HoInitializationData->enterSO : nullptr; }
    Shared<HOEnterData> CurrentHOEnterData() const; // none, and an error line, without a selection
    int LastPositionConfigIndex() const { return CurrentHOEnterData()->lastPositionConfigIndex; }
    int MultipliedEnergyCost() const;
    int GetHardMode() const;
    int GetRange() const;
    int ChestIndex() const;                          // of the streak, as the entry window showed it
    Ref<HOEventSavePart> CurrentEventHOData() const; // of the event that it is played for
    // Of the row that the level belongs to. Outside its scene one reads that of the next one, and sets the player's
    // own.
    int Streak();
    void SetStreak(int value);
    bool AllItemsCollected() const;
    void DescribeLevel(DTOBoostersSpend& record) const;
    // As if it ended now; none unless it runs.
    Shared<HiddenObjectFinishData> GetFinishData() const;
    Shared<HiddenObjectCompleteData> GetCompleteData() const;

    // ---- The player
    // The keys in hand pay for all quests that are left. Asking changes the save: where that has become so, or no
    // longer is, the row of wins goes along. So ask when a level is chosen, and never for a log.
    bool CoinsModeAvailable();
    // The row of wins of a level that is chosen now, for that event or for none.
    Shared<int> StreakFor(const Ref<HOEventSavePart>& event);

    int GlobalSuccessfulEnterenceCount() const; // wins in all rooms
    Shared<HOEnterData> GetStandardHOEnterData(int id) const;
    Shared<HOEnterData> GetCoinModeHOEnterData(int id) const;
    static Shared<SpecialEventItem> AvailableRoyalRush(); // or none
    static bool IsRoyalRushRunning();
    static Ref<HOEventSavePart> RoyalRushEventHOData();

    // ---- What belongs to it
    const Ref<HOEnterContainerSO>& HOEnterContainer();
    Ref<HORewardController> RewardController;
    Shared<::PreLevelBoosterController> PreLevelBoosterController;
    Shared<::UnlockHoLogic> UnlockHoLogic;
    Shared<::HOAudioPlayerAssistant> HOAudioPlayerAssistant;

private:
    enum class Phase { Idle, Loading, Running };

    bool CanStart() const;
    void InitializeHO();
    void AbandonStart();
    Shared<InitializationData> MakeInitializationData() const;
    void OnHiddenObjectInitialized(Shared<IHiddenObjectSceneContextReadyData> readyData);
    void SetTaskLogics(const InitializationData& data);
    void UsePreLevelBoosters();
    void OnLoadingScreenClosed();
    void EnableHiddenObject();
    void OnMissClicked(float penalty);
    void OnHiddenObjectCompleted(HiddenObjectResult result);
    void EndWithoutWin(bool failed);
    void End(bool won);
    void OnSceneChanged(std::string from, std::string to);
    void TrackTutorialStart();
    void TrackTutorialWin();

    Phase phase = Phase::Idle;
    int64_t begunAt = 0;
    Shared<IHiddenObjectSceneContext> sceneContext;
    Ref<HOEnterContainerSO> hoEntersContainer;
    std::optional<int> customBOId;
};

// That of this session.
HOEnterController& HOEnter();
