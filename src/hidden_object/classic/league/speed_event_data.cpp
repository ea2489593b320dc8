/*
 * Lists the members by which the league's settings are described to the engine. The asset classes
 * take in their base first, while SpeedEventValues is a plain record inside its asset and has
 * none.
 */
#include "hidden_object/classic/league/speed_event_data.h"

namespace SpeedEvents {

void SpeedEventData::Describe(ClassInfo<SpeedEventData>& c) {
    c.Base<Asset>();
    FIELDS(c, Rewards, MaxRewardedPosition, PlayersInLeagueGroup, RewardOverdueTime, RequiredDay, RequiredQuest,
           LeaguePacks);
}
void SpeedEventLeaguePacksSO::Describe(ClassInfo<SpeedEventLeaguePacksSO>& c) {
    c.Base<Asset>();
    FIELDS(c, _leaguePacks);
}

} // namespace SpeedEvents

namespace QZ::QZEvent {

void SpeedEventValues::Describe(ClassInfo<SpeedEventValues>& c) {
    FIELDS(c, defaultPinkEnergy, maximumPinkEnergyCount, hoLevelTime, hoLevelPinkEnergyCost, RequiredDay, _leaguePacks);
}
void SpeedEventConfigurationSO::Describe(ClassInfo<SpeedEventConfigurationSO>& c) {
    c.Base<Asset>();
    // One nested record, whose own members come from its Describe.
    FIELDS(c, config);
}

} // namespace QZ::QZEvent
