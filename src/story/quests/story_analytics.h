#pragma once
#include "analytics/analytics_controller.h"

struct Quest;

// What analytics hear of the story.
namespace StoryAnalytics {
DTOQuest RecordOf(const Quest& quest);
void QuestGet(const DTOQuest& record);
void DayBegan();
} // namespace StoryAnalytics
