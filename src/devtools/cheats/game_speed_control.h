#pragma once
#include "devtools/cheats/cheat_rows.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Dropdown;
class InputField;
class ScrollRect;
class Toggle;
} // namespace engine

// The testers' window. Only ./play --testers has a button for it.
class CheatsDialog : public BaseDialog {};

// The panel in it: a tab for each page, and a control for each of its rows (cheat_rows.cpp). Where the settings allow
// no cheats, it hides itself and has none of them. What its controls do are operations of the whole class, for journeys
// and tests too.
class GameSpeedControl : public Component {
public:
    static void Describe(ClassInfo<GameSpeedControl>& c);
    static bool IsCheatsEnable();

    // ---- The story (game_speed_control_story.cpp). While a scene is being loaded, these change nothing.
    // To the first quest in whose id these letters are found, in any case.
    static void GoToQuest(const std::string& part);
    // That quest is the next one; garden, people and journal are as the story would have left them.
    static void GoToProgress(const std::string& questName);
    static void ResetGame() { ResetGame(DefaultResetCallback); }    // a new player, who keeps the name
    static void ComfortReset() { ResetGame(ComfortResetCallback); } // ... and has seen the opening
    static inline bool fromZero = false;                            // ... and has no name either

    // ---- What the player has
    static void SetCoins(int count);
    static void SetKeys(int count);
    static void SetStars(int count);
    static void AddFrendies(int count);
    static void SetCurrentLivesAmount(int count);
    static void AddTimeForNotLoseHearts(int time); // in minutes or hours; at once, or to be used later
    static void ChangeAddHeartsCoef(bool minutes) { coef = minutes ? 60 : 3600; }
    static void ChangeInfLivesRewardSource(bool bought) { isBought = bought; }
    static inline int coef = 60;        // seconds in the unit of endless energy
    static inline bool isBought = true; // that energy counts as a purchase, and starts at once
    static void ResetInfinityLives();
    static void UnlockAllBoosters();

    // ---- What comes each day
    static void SetDailyBonusDay(const std::string& day); // what is no number is day 0
    static void ForceUpdateDailyBonus();
    static void ResetDailyBonus();
    static void EnableLocalBonusSystem(bool on); // days by the device's own clock
    static void AddFreeSpin(int roulette);       // from 0
    static void ResetFortuneWheel();
    static void ResetPaidFortuneWheel();
    static void ResetAds();

    // ---- Lessons, levels, marks in the save
    static void ClearFUE();
    static void EnableFUE(bool disabled);
    static void EnableForceFinishButtonDC(bool enabled);
    static void ClearV24Fix();

    // ---- The server and other players
    static void UpdateEvents();
    static void UpdateAbGroups(const std::string& group);
    static void ShowQuillonIdLoginOverlay();
    static void ResetQuillonId(); // its present is still to be had
    static void OnNewUserId(const std::string& id);
    static void OpenShareLocationWindow(const std::string& chapterName);

    // ---- The log, frames, fingers
    static void QuillonBackofficeLogToggle(bool on);
    static void DevToDevLogToggle(bool on);
    static void OnDragThresholdButtonClick(int pixels);

    // ---- Without effect, and so without a control
    static void OnLabradorButtonClick(int count) {}
    static void OnUnlockLotButtonClick(int lotId) {}
    static void ReloadQuests() {}

    // ---- The panel
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    // All quests of the story, or those of its side stories that are still to be done.
    void SetQuestsToDropBox(bool includeEventsQuests);
    void SelectQuest(int questPos);

private:
    using ResetCallback = void (*)(bool debugMode);
    static void ResetGame(ResetCallback callback);
    static void DefaultResetCallback(bool debugMode);
    static void ComfortResetCallback(bool debugMode);
    static void PlayerPrefsSafeReset();

    void ShowPage(size_t index);
    SceneObject& AddRow(const SceneObject& likeThis, const std::string& name, const std::string& caption);
    void AddControl(const CheatRow& row);
    void LinkQuests();
    template <class T> Ref<T> Control(const char* row) const;

    Ref<engine::Toggle> tab; // templates of a tab and of the four kinds of rows
    Ref<SceneObject> button, field, choice, toggle;
    Ref<engine::ScrollRect> page;
    size_t shown = 0;
};
