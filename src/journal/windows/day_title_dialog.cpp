/*
 * Fills in the number and name of the story's current day as it opens, then starts a timer that
 * closes it.
 */
#include "journal/windows/day_title_dialog.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "story/quests/quest_system.h"

void DayTitleDialog::Describe(ClassInfo<DayTitleDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, number, dayName);
}

void DayTitleDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const QuestSystem& story = *QuestSystem::Instance();
    const Shared<Day> day = story.GetCurrentDay();
    number->SetText(engine::Format(Language::Get("Journal.Day", "Journal"), story.GetCurrentDayNumber()));
    // The name stays blank without a current day or a title; title "3" reads the key "day_3".
    dayName->SetText(day && !day->title.empty() ? Language::Get("day_" + day->title, "Journal") : "");
    StartRoutine(CloseSoon());
}

Routine DayTitleDialog::CloseSoon() {
    co_await Seconds(2.2f);
    // A tap may have closed it during the wait.
    if (IsOpened()) Close();
}
