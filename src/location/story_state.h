#pragma once
#include <string>

// The few things that the location asks the story. Before there is a story, nothing has happened.
namespace StoryState {

bool IsScenarioRunning();
bool IsCutSceneOpen();
bool IsQuestCompleted(const std::string& id);
bool IsTold(); // to its end
std::string ChapterId();
int LocationIndex(); // of the current chapter

} // namespace StoryState
