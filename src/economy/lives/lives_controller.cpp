#include "economy/lives/lives_controller.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

static const ProgressData& Progress() { return *Save()->Progress(); }

int StandardLives::LivesAmount() const { return Progress().hearts; }
int StandardLives::MaxLivesLimit() const { return Progress().livesLimit; }

int PinkLives::LivesAmount() const { return Progress().pinkLivesSaveData->count; }
int PinkLives::MaxLivesLimit() const { return Progress().pinkLivesSaveData->limit; }
