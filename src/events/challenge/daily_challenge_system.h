#pragma once
#include "core/game/game_unit.h"
#include "events/challenge/daily_challenge.h"

struct FUEParams;
struct Quest;

// Knows the daily challenges, and which of them is played. Only the testers' panel makes it, and hands it the list
// that no server sends.
class DailyChallengeSystem : public BaseGameUnit {
public:
    // How far its lessons have come.
    enum class FUEsStep : int {
        None,
        OnceTheIcon,
        OpenedDCWindow,
        FirstDCMatch3,
        PreWin,
        WonDc,
        ChestFue,
        ClosedChestPopUp,
        OnceTheIcon2,
        OnceDogDC,
        FedHisDog,
        Done,
    };

    // ---- The list
    void OnGotDailyChallenges(bool success, const std::string& resp);
    void AddChallengesByJson(const std::string& jsonString); // an unreadable one changes nothing, and throws
    void UpdateChallangesInfo();
    void UpdateTimedChallenges();
    const OrderedMap<std::string, Shared<DailyChallenge>>& GetDailyChallenges() const { return challenges; }

    // ---- The one that is played; none when there is none
    const Shared<DailyChallenge>& GetCurrentPlayingChallenge() const { return current; }
    void StartNextLevel(); // opens its window at the stall
    void OnLevelFinished();
    void OnLocationLoaded(); // its first scene, until it was seen; then what the last level brought
    void OnQuestCompleted(const Shared<Quest>& quest);

    // ---- Its lessons
    static FUEsStep GetFUEStep();
    static void ChangeFUEStep(FUEsStep step);
    static void ShowFUE(const std::string& fueName, const Shared<FUEParams>& parameters);

private:
    Shared<DailyChallenge> GetAvailableChallenge() const;
    void Choose() {
        if (!showsPath) current = GetAvailableChallenge();
    }
    void TryPlayStartChallengeAction();

    OrderedMap<std::string, Shared<DailyChallenge>> challenges;
    Shared<DailyChallenge> current;
    const ChallengeRewardData* won = nullptr; // granted already
    bool canShowProgressPopUp = false;
    bool showsPath = false; // of the one that was played, be it finished by now
};
