/*
 * Draws an index by weight: the first running share that reaches a random number wins.
 */
#include "data/collections/math_utils.h"

#include "prelude.h"

#include <numeric>

void Utils::MathUtils::ConvertWeightsToProbabilitiesDistribution(std::vector<float>& weights) {
    if (weights.empty()) return;
    const float sum = std::accumulate(weights.begin(), weights.end(), 0.f);
    float before = 0;
    // Weights 1, 1 and 2 become 0.25, 0.5 and 1.
    for (float& weight : weights) weight = before += weight / sum;
    // Rounding may leave the last sum just below 1.
    weights.back() = 1;
}

int Utils::MathUtils::GetRandomValue(std::vector<float> weights) {
    ConvertWeightsToProbabilitiesDistribution(weights);
    const float r = Random::Value();
    for (size_t i = 0; i < weights.size(); ++i)
        if (r <= weights[i]) return int(i);
    return -1;
}
