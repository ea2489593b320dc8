/*
 * Plays the points earned in tournaments one kind after another, then closes the dialog. For each
 * entry the routine copies the template with the same pointsType, calls InitElement and then
 * ProcessPointsAnimation, and waits until the widget is completed or its time is up. The widgets
 * differ in what they play, counting, flying items or both, but each reports its end through
 * ProcessCompleted.
 */
#include "events/fair/windows/points_process_dialog.h"

#include "economy/flights/main_screen_effects.h"

namespace Tournaments {

void UITournamentPointsProcess::Describe(ClassInfo<UITournamentPointsProcess>& c) {
    c.Base<Component>();
    FIELDS(c, pointsType, mainView, progressText, textAnimDuration);
}

// Must run before the animation, which reads the points from data. Without a big sprite the
// template's own picture stays.
void UITournamentPointsProcess::InitElement(const EarnPointsData& earned) {
    data = earned;
    if (data.uiEventPoints->earnedItemSpriteBig) mainView->SetSprite(data.uiEventPoints->earnedItemSpriteBig);
}

void UITournamentPointsProcess::ProcessPointsAnimation() { CountUp(textAnimDuration); }

void UITournamentPointsProcess::CountUp(float seconds) {
    number = MakeShared<DefaultAnimatedNumericText>();
    number->Init(progressText, "");
    number->SetDefaultText();
    // Added before the counting starts, so that even an end at once would be heard.
    number->OnAnimationCompleted.Add(this, &UITournamentPointsProcess::ProcessCompleted);
    number->SetTextAnimated(data.points, seconds);
}

void UITournamentPointsProcessTopFinder::ProcessPointsAnimation() {
    // Two things end here, the counting and the flight, and both report to ProcessCompleted. The
    // number is set before either of them starts.
    left = 2;
    CountUp(textAnimDuration);
    MainScreenEffects::Instance()
        ->CollectTopFinderTournamentItems(mainView->Object().Position(), data.points, 0)
        ->OnEndAction.Add(this, &UITournamentPointsProcessTopFinder::ProcessCompleted);
}

// Doesn't use CountUp: the flight itself moves the number on from 0 through SetTextPointsCount. At
// its end the full sum is set once more, so the text is right whatever the last step was.
void UITournamentPointsProcessTopPorter::ProcessPointsAnimation() {
    SetTextPointsCount(0);
    MainScreenEffects::Instance()
        ->CollectTopPorterTournamentItems(mainView->Object().Position(), 0, data.points,
                                          {this, &UITournamentPointsProcessTopPorter::SetTextPointsCount})
        ->OnEndAction.Add(this, [this] {
            SetTextPointsCount(data.points);
            ProcessCompleted();
        });
}

void TournamentPointsProcessDialog::Describe(ClassInfo<TournamentPointsProcessDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, tournamentPointsProcessTemplates, processRoot, closeDelay, processNextDelay);
}

void TournamentPointsProcessDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // A routine from an earlier opening would otherwise go on beside the new one, and close the
    // dialog under it.
    StopRoutines();
    StartRoutine(ProcessPointsDataRoutine(param.Or(0, std::vector<EarnPointsData>())));
}

// The list is taken by value, because the routine goes on after OnOpen has returned and its
// temporary is gone. An empty list closes the dialog without showing anything.
Routine TournamentPointsProcessDialog::ProcessPointsDataRoutine(std::vector<EarnPointsData> pointsData) {
    for (size_t i = 0; i < pointsData.size(); ++i) {
        const auto mould = std::ranges::find(tournamentPointsProcessTemplates, pointsData[i].uiEventPoints->pointsType,
                                             [](const auto& widget) { return widget->PointsType(); });
        // Points without a template are passed over, with no wait.
        if (mould == tournamentPointsProcessTemplates.end()) continue;
        const Ref<SceneObject> copy = Clone((*mould)->Object(), processRoot.Get());
        copy->SetActive(true);
        const Ref<UITournamentPointsProcess> widget = copy->Get<UITournamentPointsProcess>();
        widget->InitElement(pointsData[i]);
        widget->ProcessPointsAnimation();
        // Whatever becomes of it, the level's result follows.
        const double latest = Clock::Now() + 4;
        // The widget is tested before it is asked, as it may be gone by then.
        const auto isDone = [widget, latest] { return !widget || widget->IsCompleted() || Clock::Now() > latest; };
        co_await Until(isDone);
        // Of three entries, the first two are followed by processNextDelay and the third by
        // closeDelay.
        const bool isLast = i + 1 == pointsData.size();
        co_await Seconds(isLast ? closeDelay : processNextDelay);
        if (copy) copy->Destroy();
    }
    CloseImmediately();
}

} // namespace Tournaments
