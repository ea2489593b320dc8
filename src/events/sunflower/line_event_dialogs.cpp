/*
 * Fills a line event's windows from its current level. OnInit sets the bar, the next gift and the
 * pieces for the way or the end, then hands the event to whichever progress view or washing line
 * it finds among its children. The start dialog serves as introduction or explanation, depending
 * on a parameter, and its play button acts accordingly.
 */
#include "events/sunflower/line_event_dialogs.h"

#include "events/sunflower/line_progress_view.h"
#include "events/sunflower/washing_line.h"

void LineEventDialog::Describe(ClassInfo<LineEventDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, progressBar, progressCounter, nextGift, presents, onTheWay, atTheEnd);
    METHODS(c, OnInfoButtonClick);
}

void LineEventDialog::OnInit(const Ref<SpecialEventItem>& event) {
    SpecialEventDialog::OnInit(event);
    lineEventItem = event.As<LineEventItem>();
    if (!lineEventItem) return Log::Error(event->id + " is no line");
    const int next = lineEventItem->GetCurrentStage().second;
    // Clamped because the level may pass the end: with the last present at 10, level 11 still
    // reads "10/10".
    const int level = lineEventItem->ClampedCurrentLevel();
    const bool isAtTheEnd = lineEventItem->IsMaxLevel();
    if (progressBar) {
        progressBar->Object().SetActive(!isAtTheEnd);
        progressBar->SetRange(0, float(next));
        progressBar->SetValue(float(level));
        progressCounter->SetText(std::to_string(level) + "/" + std::to_string(next));
    }
    // With fewer sprites than presents, the gift picture stays as it is.
    if (const auto index = size_t(lineEventItem->GetCurrentStageIndex()); nextGift && index < presents.size())
        nextGift->SetSprite(presents[index]);
    for (const Ref<SceneObject>& each : onTheWay) each->SetActive(!isAtTheEnd);
    for (const Ref<SceneObject>& each : atTheEnd) each->SetActive(isAtTheEnd);
    if (const auto view = GetInChildren<RevuzuZavidavivProgressView>(true)) view->Initialize(lineEventItem);
    // True for the child window only if this dialog has already shown a lower level. The first
    // time, the level before is -1 and nothing counts as new; going from 3 to 4 does.
    const int before = std::exchange(shownLevel, level);
    if (const auto lines = GetInChildren<UILineEventWindow>(true))
        lines->OpenWindow(lineEventItem, {"", before >= 0 && before < level});
}

void LineEventDialog::OnPlayButtonClick() {
    // At the end there is nothing left to play for, so the button just closes the window.
    if (lineEventItem && lineEventItem->IsMaxLevel())
        Close();
    else
        SpecialEventDialog::OnPlayButtonClick();
}

void LineEventStartDialog::Describe(ClassInfo<LineEventStartDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, playButton, okButton);
}

void LineEventStartDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    // LineEventItem::TryShowPopup passes true as second parameter. ShowInfoPopup passes the event
    // alone, so this falls back to false and the OK button appears.
    isStartDialog = param.Or(1, false);
    if (playButton) playButton->SetActive(isStartDialog);
    if (okButton) okButton->SetActive(!isStartDialog);
}

void LineEventStartDialog::OnPlayButtonClick() {
    if (isStartDialog)
        SpecialEventDialog::OnPlayButtonClick();
    else
        Close();
}
