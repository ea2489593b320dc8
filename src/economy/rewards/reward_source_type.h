#pragma once

// Why something is granted.
enum class RewardSourceType : int { Default = 0, Purchase = 1, Tournament = 2 };
