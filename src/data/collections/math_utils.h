#pragma once
#include <vector>

namespace Utils::MathUtils {

// Turns weights into how likely it is to be at or before each place; the last becomes 1.
void ConvertWeightsToProbabilitiesDistribution(std::vector<float>& weights);
// An index, each as likely as its weight; -1 when there are none.
int GetRandomValue(std::vector<float> weights);

} // namespace Utils::MathUtils
