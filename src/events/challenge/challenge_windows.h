#pragma once
#include "events/challenge/daily_challenge_system.h"
#include "events/special_events/windows/special_event_windows.h"

class RewardPart;
namespace engine {
class Button;
class Slider;
class Text;
} // namespace engine

// One level on the way of a challenge.
class UIChallengesProgressElement : public Component {
public:
    static void Describe(ClassInfo<UIChallengesProgressElement>& c);
    void Show(int levelNum, bool complete, bool hasReward);

private:
    Ref<engine::Text> textElement;
    Ref<SceneObject> completedView, defaultView, rewardObjRoot;
};

// The levels of the daily challenge, as far as the player has come, and the way to the next one. Opened with whether a
// level was just won.
class UIChallengesProgressPopup : public BaseDialog {
public:
    static void Describe(ClassInfo<UIChallengesProgressPopup>& c);
    void OpenStartMatch3Window();
    void OnOpen(const Params& param) override;

private:
    void GenerateMap();
    void UpdateChTime();

    Ref<engine::Text> titleText, overviewText, timerText;
    Ref<SceneObject> circlesRoot, playButton, shtick; // which stands at the next level
    Ref<UIChallengesProgressElement> levelImagePrefab;
    Shared<DailyChallenge> challenge;
};

// How far the player is in an event's row of match-3 levels, and the presents at some of them.
class ChallengeUIController : public Component {
public:
    struct Prize {
        static void Describe(ClassInfo<Prize>& c);
        Ref<engine::Button> Current;
        Ref<engine::Text> level;
        Ref<SceneObject> Shine;
        std::string AnimationGift; // the state of `GiftAnimations` in which it opens
        int LevelNumber = 0;
    };
    static void Describe(ClassInfo<ChallengeUIController>& c);
    void InitView(SpecialEventItem& eventItem);
    void SetShine(bool status);
    void OnEnabled() override { SetShine(false); }

private:
    void UpdatePrizeView(Prize& prize);
    void ShowRewardTooltip(const Prize& prize) const;
    Routine ShineGift(size_t prize);

    Ref<engine::Text> progressText;
    std::vector<Prize> prizeComponents;
    Ref<engine::Slider> progressBar;
    Ref<engine::Animator> GiftAnimations;
    Ref<SceneObject> ShineSlider;
    Ref<engine::Button> ButtonPlay;
    float sliderAnimSpeed = 0.6f; // seconds
    Ref<RewardPart> rewards;
};

// The window of an event with such a row.
class ChallengeDialog : public UILevelsEventPopup {
public:
    static void Describe(ClassInfo<ChallengeDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;

private:
    Ref<ChallengeUIController> uiController;
};
class StPatrickChallengeDialog : public ChallengeDialog {};
