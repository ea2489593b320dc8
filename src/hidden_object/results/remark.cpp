/*
 * Picks a remark by the time left after a win, or for a loss, and pops it up in the bubble.
 */
#include "hidden_object/results/remark.h"

#include "data/collections/choose_fresh.h"
#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/ui/text.h"
#include "hidden_object/data/level_data.h"
#include "story/quests/quest_system.h"

void OrvinaRemark::Describe(ClassInfo<OrvinaRemark>& c) {
    c.Base<Component>();
    FIELDS(c, lines, bubble, words);
}

void OrvinaRemark::OnWon(const HiddenObjectFinishData& level) {
    constexpr int aHair = 8; // seconds
    bubble->SetActive(false);
    if (level.LeftTime == 0) return; // the level had no clock
    // The hair is checked first: 6 seconds left after 5 spent is still a hair. With 60 spent, 30
    // left gets no remark and 60 left is easy.
    if (level.LeftTime <= aHair)
        Say("WonByAHair");
    else if (level.LeftTime >= level.TimeSpent)
        Say("WonEasily");
}

void OrvinaRemark::Say(std::string_view occasion, bool isOver) {
    const int today = QuestSystem::Instance()->GetCurrentDayNumber();
    std::vector<std::string> fitting;
    for (const Line& line : lines)
        if (line.key.starts_with(occasion) && line.fromDay <= today && (isOver || !line.givesUp))
            fitting.push_back(line.key);
    bubble->SetActive(!fitting.empty());
    if (fitting.empty()) return;
    words->SetText(Language::Get(fitting[ChooseFresh("Said", fitting)], "Phrases"));
    // An earlier pop-up may still be running and would fight over the scale.
    engine::Tween::Kill(bubble);
    bubble->SetLocalScale({0, 0, 1});
    engine::Tween::Scale(bubble, 1, 0.3f).Delay(0.6f).Ease(engine::Ease::OutBack);
}
