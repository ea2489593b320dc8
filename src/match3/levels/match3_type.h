#pragma once

enum class Match3Type : int { Default = 0, Infinity = 1, FUE = 2, Event = 3 };
