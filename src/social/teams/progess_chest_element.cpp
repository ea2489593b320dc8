/*
 * Shows a tournament's chest as a bar, a count and a line of words, and passes taps on it to the
 * event part handed in last. UpdateChestView keeps that part and runs again with `active` off when
 * the part completes; the views for the last table change only the words, the count's visibility
 * and the animation. All of them end in Show.
 */
#include "social/teams/progess_chest_element.h"

#include "data/language/language.h"
#include "engine/text/amount.h"
#include "events/fair/team_tournaments.h"

void UIProgessChestElement::Describe(ClassInfo<UIProgessChestElement>& c) {
    c.Base<Component>();
    FIELDS(c, progressBar, progressText, descriptionText, animator, chest);
    METHODS(c, ChestButtonClick);
}

void UIProgessChestElement::UpdateChestView(const Ref<AdditionalChestTournamentEventPart>& part, bool active) {
    chestPart = part;
    part->OnCompositeEventComplete.Add(this, &UIProgessChestElement::SetCompleteView);
    const int most = part->MaxProgress(), now = part->CurrentProgressClamped();
    // With a maximum of 0 the chest doesn't count as full, though 0 >= 0 would hold.
    const bool isTaken = part->IsRewarded(), isFull = most > 0 && now >= most;
    // At 3 of 10 the bar stands at 3 while active; once taken or inactive it is drawn full, at 10.
    progressBar->SetData(float(most), float(active && !isTaken ? now : most), 0, false);
    progressText->Object().SetActive(active);
    progressText->SetText(engine::AmountText(now) + "/" + engine::AmountText(most));
    if (isTaken)
        Show("StarClub.ChestInfo2", false);
    else if (active)
        Show(part->CanGetReward() ? "StarClub.ChestInfo1" : "StarClub.ChestFill", isFull);
    else
        Show("StarClub.ChestInfo3", false);
}

void UIProgessChestElement::ShowEnd(const char* words, bool filled) {
    progressText->Object().SetActive(false);
    Show(words, filled);
}

void UIProgessChestElement::Show(const char* words, bool filled) {
    descriptionText->SetText(Language::Get(words, "Tournaments"));
    animator->Play(filled ? "chest_filled" : "chest_idle");
}

void UIProgessChestElement::ChestButtonClick() {
    // A tap does nothing until a part has been handed in, nor while the event has ended.
    if (!isLocked && chestPart) chestPart->ChestClick(chest);
}
