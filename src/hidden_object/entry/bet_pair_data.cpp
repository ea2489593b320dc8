#include "hidden_object/entry/bet_pair_data.h"

#include <cmath>

// Single precision, and halves to the even side: what players have been offered so far.
bool SuperBetPair::IsPairAvailable(int energy, int maximum) const {
    if (maximum <= 0) return false;
    const float percent = std::nearbyint(float(energy) / (float(maximum) * 0.01f));
    return float(energyLimitPercentMin) < percent && percent <= float(energyLimitPercentMax);
}
