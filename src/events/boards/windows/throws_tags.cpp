/*
 * Shows how many throws the player has and how far the next one is, beside the windows of a level.
 * Subclasses supply the points, the price of a throw and what the last level earned; ThrowsTag
 * turns them into a number and a bar. In the Progress window UpdateElements first shows the state
 * before the level, and StartAnimateView then moves it to the present one, so the two have to run
 * in that order.
 */
#include "events/boards/windows/throws_tags.h"

#include "events/pond/dice_ticket_ho_task_logic.h"
#include "events/roofs/firefly_ho_task_logic.h"

void ThrowsTag::Describe(ClassInfo<ThrowsTag>& c) {
    c.Base<ProgressCountDialog>();
    FIELDS(c, fireflyCountText, progressBarView, tag, fireflyFillBaseTime);
}

// Before a level while that can bring something, after it if it has.
bool ThrowsTag::HasToShow(ShowType type) const {
    return type == ShowType::Preview ? m_SpecialEvent->Phase() == EventPhase::Counts
                                     : ProgressCountDialog::HasToShow(type) && Earned() > 0;
}

void ThrowsTag::UpdateElements() {
    ProgressCountDialog::UpdateElements();
    // With 27 points, 12 of them just earned, and 10 per throw, the Progress window starts from
    // 15: one throw and a half-full bar. Other types show the 27 at once: two throws and 0.7 of
    // the bar.
    const int points = Type() == ShowType::Progress ? Points() - Earned() : Points();
    ShowThrows(points / PerThrow());
    progressBarView->SetFillAmount(FillOf(points));
}

// The bar fills up once for each throw that was gained, and then goes to where it stands now.
void ThrowsTag::StartAnimateView(Action<> onComplete) {
    using engine::Tween;
    // PerThrow() must not be 0, as it divides here and in FillOf.
    const int now = Points() / PerThrow(), before = (Points() - Earned()) / PerThrow();
    // Nothing to animate, or no time for it: the final state is set at once and the base gets
    // onComplete directly.
    if (isHurried || Earned() < 1) {
        ShowThrows(now);
        progressBarView->SetFillAmount(FillOf(Points()));
        return ProgressCountDialog::StartAnimateView(std::move(onComplete));
    }
    // Given to the base as its completion, so the bar moves after the base's own animation, and
    // onComplete waits for both.
    const Action<> fill(this, [this, onComplete, now, before] {
        show = Tween::Sequence();
        for (int throws = before + 1; throws <= now; ++throws) {
            // The first round covers only what is still missing from the bar, read as the sequence
            // is built. Going from 15 to 27 it fills the other half in 0.25 seconds, and the last
            // tween then takes 0.35 seconds to reach 0.7.
            const float part = throws == before + 1 ? 1 - progressBarView->FillAmount() : 1;
            show.Append(Tween::Fill(progressBarView, 1, std::max(part * fireflyFillBaseTime, 0.1f)));
            show.Call(this, [this, throws] {
                ShowThrows(throws);
                progressBarView->SetFillAmount(0);
                tag->Play("throw_gained");
            });
            show.Wait(0.3f);
        }
        show.Append(
            Tween::Fill(progressBarView, FillOf(Points()), std::max(FillOf(Points()) * fireflyFillBaseTime, 0.05f)));
        show.Target(this).Finally(onComplete);
    });
    ProgressCountDialog::StartAnimateView(fill);
}

// ---- Tickets and hay

static Ref<TournamentEventItemDice> RaceOf(const Ref<SpecialEventItem>& event) {
    return event.As<TournamentEventItemDice>();
}

int DiceProgressCountDialog::Points() const { return RaceOf(m_SpecialEvent)->Points(); }
int DiceProgressCountDialog::PerThrow() const { return RaceOf(m_SpecialEvent)->PointsLimitToRoll(); }
int DiceProgressCountDialog::Earned() const {
    // An event without this part has earned nothing, which also keeps the window from showing
    // after a level.
    const auto rooms = m_SpecialEvent->GetPart<DiceTicketHOTaskLogic>();
    return rooms ? rooms->LastEarnedScores : 0;
}
int DiceProgressCountDialog::ToGain() const {
    const auto rooms = m_SpecialEvent->GetPart<DiceTicketHOTaskLogic>();
    return rooms ? rooms->TicketsOfNextRoom() : 0;
}

// ---- Fireflies

int VorudUruzadeProgressCountDialog::Points() const { return m_SpecialEvent.As<VorudUruzadeEventItem>()->Points(); }
int VorudUruzadeProgressCountDialog::PerThrow() const {
    return m_SpecialEvent.As<VorudUruzadeEventItem>()->PointsLimitToRoll();
}
int VorudUruzadeProgressCountDialog::Earned() const {
    const auto rooms = m_SpecialEvent->GetPart<VorudUruzadeHOTaskLogic>();
    return rooms ? rooms->LastEarnedScores : 0;
}
