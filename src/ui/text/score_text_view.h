#pragma once
#include "ui/text/animated_number.h"

// The score of a finished level: its rows come one after another, and the total climbs by each. A format may be the key
// of a text in the sheet "Common".
class UIEndLevelScoreTextView : public Component, public IAnimatedNumericTextItem {
public:
    struct ScoreTextViewData {
        static void Describe(ClassInfo<ScoreTextViewData>& c);
        Ref<engine::Text> scoreText;
        Ref<SceneObject> scoreBlock;
        Ref<engine::CanvasGroup> scoreCanvasGroup;
        float textAnimDuration = 0.5f;
        std::string scoreLocalizedText = "{0}";
        bool isComplete = false;
        int score = 0;
    };
    static void Describe(ClassInfo<UIEndLevelScoreTextView>& c);

    // ---- In the order in which a result calls them
    void InitScoreTextElement();
    // The two scores are those after the multiplier.
    void UpdateScoreTextElement(int scoresEarned, int bonusScoresEarned, int multiplier);
    void ProcessBonusScores(Action<> onComplete);
    // A count that is running ends first. Takes the place of the callback before.
    void SkipScoreAnim(Action<> onComplete);

    const Shared<IAnimatedNumericText>& AnimatedNumericText() const override { return number; }
    void InitAnimatedNumericText() override { Bind(scoreMainText, scoreLocalizedText); }
    bool AnimateCountCompleted() const { return number->AnimateCountCompleted(); }
    void PlayDOTweenScaleAnim(); // the total swells for a moment
    void RestartHideAnim();

    Ref<engine::Text> scoreMainText;
    std::string hideAnimId; // of the tweens on a row that play when it comes
    std::string scoreLocalizedText = "Score: {0}";
    std::vector<ScoreTextViewData> scoreTextViewDatasList;

protected:
    void Bind(const Ref<engine::Text>& label, const std::string& format);

private:
    Routine AddRows();
    Routine ShowTotal();
    void HideRows();

    Shared<IAnimatedNumericText> number;
    int totalScore = 0, currentScore = 0;
    Vector3 defaultBonusScorePosition;
    Action<> onCompleteScoreProcess;
    RoutineHandle running;
};

// The same where crowns are counted.
class UIEndLevelRoyalRushScoreTextView : public UIEndLevelScoreTextView {
public:
    static void Describe(ClassInfo<UIEndLevelRoyalRushScoreTextView>& c);
    UIEndLevelRoyalRushScoreTextView() { scoreLocalizedText = "{0}"; }
    void InitAnimatedNumericText() override { Bind(crownMainText, scoreLocalizedText); }
    void UpdateCrownTextElement(int earned, int multiplier);

    Ref<engine::Text> crownMainText;
    int crownEarned = 0;
};
