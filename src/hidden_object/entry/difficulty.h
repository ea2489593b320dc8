#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

class HOEnterSO;
struct HOInitializationData;

// The one place that tells whether a hidden-object level is harder than usual. None ever is: levels get harder by the
// steps of their room. Windows and markers ask all the same, and take a missing asset for normal.
class HODifficultyController : public engine::Asset {
public:
    static void Describe(ClassInfo<HODifficultyController>& c);

    bool IsHardMode() const { return looksHard; }
    bool looksHard = false; // for testers, who see the windows of a hard level then
    bool IsSuperHardMode() const { return false; }
    bool IsAvailable() const { return IsHardMode() || IsSuperHardMode(); }
    bool IsAvailableRightNow() const { return false; }
    int RewardMultiplier() const { return 1; }
    bool CanCountSucsessHardEnter() const { return true; }
    bool CanCountSucsessSuperHardEnter() const { return true; }
    bool GetUpdatedHardModeState(const HOEnterSO* room = nullptr) const { return false; }
    bool GetUpdatedSuperHardModeState(const HOEnterSO* room = nullptr) const { return false; }

    void UpdateDifficulty(const Shared<HOInitializationData>& selection) {}
    void UpdateDifficultyOnComplete() {}
    // Selects the level anew and has the open windows dress for it.
    void Init();

private:
    bool isHardAvailable = false, isSuperHardAvailable = false;
    int multiplierHard = 1, multiplierSuperHard = 1;
};
