#pragma once
#include <string>

struct QuestBlock;

// Steps of a journey through the story:
//     quest spring_1_beds next        the player stands just before it, with keys enough
//     quest training_1_post watched   plays all quests up to that one through the journal, by touch. Also: skipped;
//                                     `watched with pictures` leaves one of each line, change and day's end
//     expect quest training_1_post    it is complete
//     story                           prints all that the story has left behind
void AddStorySteps();

void GoToQuest(const std::string& questId);
// The player has won what the quests before that one cost, and seen the tutorials that come on the way.
void CatchUpWith(const std::string& questId);
// What a save holds of the story on the morning of that day.
QuestBlock StoryAtDay(int number);
// Buildings, people, quests, journal and balances as the save has them, one a line.
std::string StoryResults();
