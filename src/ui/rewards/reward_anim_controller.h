#pragma once

// Lets rewards fly to their counters. So far they just appear there.
namespace RewardAnimController {
inline void KillRewardAnimation() {}
} // namespace RewardAnimController
