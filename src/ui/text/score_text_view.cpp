/*
 * Counts a level's score up in the main label, row by row, and then calls back.
 * UpdateScoreTextElement works out the scores of the rows and their total and sets the label to 0;
 * ProcessBonusScores then plays the rows, or SkipScoreAnim goes straight to the total. The two
 * routines share one handle and one callback, so starting either stops the other.
 * InitScoreTextElement has to come first, as it makes the number that the rest use.
 */
#include "ui/text/score_text_view.h"

#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"

using engine::Tween;

namespace {

std::string ScoreFormat(const std::string& formatOrKey) {
    // Text without a brace is taken as a key: "Score: {0}" is a format, while a bare word is
    // looked up.
    const bool isKey = !formatOrKey.empty() && formatOrKey.find('{') == formatOrKey.npos;
    return isKey ? Language::Get(formatOrKey, "Common") : engine::WithAmounts(formatOrKey);
}

} // namespace

void UIEndLevelScoreTextView::ScoreTextViewData::Describe(ClassInfo<ScoreTextViewData>& c) {
    FIELDS(c, scoreText, scoreBlock, scoreCanvasGroup, textAnimDuration, scoreLocalizedText);
}

void UIEndLevelScoreTextView::Describe(ClassInfo<UIEndLevelScoreTextView>& c) {
    c.Base<Component>();
    FIELDS(c, scoreMainText, hideAnimId, scoreLocalizedText, scoreTextViewDatasList);
}

void UIEndLevelScoreTextView::Bind(const Ref<engine::Text>& label, const std::string& format) {
    number = MakeShared<DefaultAnimatedNumericText>();
    number->Init(label, ScoreFormat(format));
}

void UIEndLevelScoreTextView::InitScoreTextElement() {
    InitAnimatedNumericText();
    if (!scoreTextViewDatasList.empty())
        defaultBonusScorePosition = scoreTextViewDatasList[0].scoreBlock->LocalPosition();
}

void UIEndLevelScoreTextView::UpdateScoreTextElement(int scoresEarned, int bonusScoresEarned, int multiplier) {
    running.Stop();
    const int scores[] = {DefaultAnimatedNumericText::Divided(scoresEarned, multiplier),
                          DefaultAnimatedNumericText::Divided(bonusScoresEarned, multiplier)};
    // Summed after the division, so that it agrees with the scores in the rows: 5 and 5 with a
    // multiplier of 2 give 2 + 2 = 4, not 5.
    totalScore = scores[0] + scores[1];
    for (size_t i = 0; i < scoreTextViewDatasList.size(); ++i) {
        ScoreTextViewData& row = scoreTextViewDatasList[i];
        row.isComplete = false;
        row.score = i < std::size(scores) ? scores[i] : 0;
        row.scoreText->SetText(engine::Format(ScoreFormat(row.scoreLocalizedText), row.score));
    }
    currentScore = 0;
    number->SetStartValue(0);
    number->SetDefaultText();
    HideRows();
}

void UIEndLevelScoreTextView::HideRows() {
    for (const ScoreTextViewData& row : scoreTextViewDatasList) row.scoreBlock->SetActive(false);
}

void UIEndLevelScoreTextView::ProcessBonusScores(Action<> onComplete) {
    onCompleteScoreProcess = std::move(onComplete);
    // With nothing to add, the callback runs at once, inside this call, and no row comes.
    if (totalScore < 1) return onCompleteScoreProcess();
    running.Stop();
    running = StartRoutine(AddRows());
}

Routine UIEndLevelScoreTextView::AddRows() {
    for (ScoreTextViewData& row : scoreTextViewDatasList) {
        if (row.isComplete) continue;
        // A row comes at the place that the first one had in InitScoreTextElement, wherever it lay
        // itself.
        row.scoreBlock->SetLocalPosition(defaultBonusScorePosition);
        if (row.scoreCanvasGroup) row.scoreCanvasGroup->SetAlpha(1);
        row.scoreBlock->SetActive(true);
        Tween::Restart(row.scoreBlock, hideAnimId);
        // Scores of 300 and 50 count from 0 to 300, then from 300 to 350. For that the start value
        // has to move on after each wait.
        currentScore += row.score;
        number->SetTextAnimated(currentScore, row.textAnimDuration);
        co_await Seconds(row.textAnimDuration);
        number->SetStartValue(currentScore);
        row.scoreBlock->SetActive(false);
        row.isComplete = true;
    }
    onCompleteScoreProcess();
}

void UIEndLevelScoreTextView::SkipScoreAnim(Action<> onComplete) {
    onCompleteScoreProcess = std::move(onComplete);
    running.Stop();
    HideRows();
    running = StartRoutine(ShowTotal());
}

Routine UIEndLevelScoreTextView::ShowTotal() {
    // Stopping the routine does not stop a count, and its updates would write over the total if
    // this did not wait.
    co_await Until([&] { return AnimateCountCompleted(); });
    number->SetStartValue(totalScore);
    number->SetDefaultText();
    onCompleteScoreProcess();
}

void UIEndLevelScoreTextView::PlayDOTweenScaleAnim() {
    const Ref<SceneObject> label = &scoreMainText->Object();
    // Takes 1.6 seconds in all, the last 0.4 at normal size.
    Tween::Sequence()
        .Append(Tween::Scale(label, 1.5f, 0.5f))
        .Wait(0.2f)
        .Append(Tween::Scale(label, 1.f, 0.5f))
        .Wait(0.4f);
}

void UIEndLevelScoreTextView::RestartHideAnim() {
    if (scoreTextViewDatasList.empty()) return;
    scoreTextViewDatasList[0].scoreBlock->SetActive(true);
    Tween::Restart(scoreTextViewDatasList[0].scoreBlock, hideAnimId);
}

void UIEndLevelRoyalRushScoreTextView::Describe(ClassInfo<UIEndLevelRoyalRushScoreTextView>& c) {
    c.Base<UIEndLevelScoreTextView>();
    FIELDS(c, crownMainText);
}

// Uses the same number as the score, which is bound to the crown label here; a later
// UpdateScoreTextElement sets it back to 0.
void UIEndLevelRoyalRushScoreTextView::UpdateCrownTextElement(int earned, int multiplier) {
    crownEarned = DefaultAnimatedNumericText::Divided(earned, multiplier);
    AnimatedNumericText()->SetStartValue(crownEarned);
    AnimatedNumericText()->SetDefaultText();
}
