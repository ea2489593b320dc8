/*
 * Numbers the stages a quest goes through, from locked to complete.
 */
#pragma once

enum class QuestState : int { Locked = 0, Available = 1, Building = 2, Complete = 3 };
