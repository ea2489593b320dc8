/*
 * Gives the pet's record its JSON keys and its starting times, and marks the model whenever the
 * record is replaced.
 */
#include "data/older_game/pet_data.h"

#include "data/time/date_time_utils.h"

void ARTamagotchiData::Describe(ClassInfo<ARTamagotchiData>& c) {
    SAVED_AS(c, LastFeedTimeStamp, "lfts");
    SAVED_AS(c, FeedHappinessPercent, "lfp");
    SAVED_AS(c, LastPlayTimeStamp, "lpts");
    SAVED_AS(c, PlayHappinessPercent, "lpp");
    SAVED_AS(c, IsFirstSession, "ifs");
    SAVED_AS(c, FirstFeedSended, "ffs");
    SAVED_AS(c, FirstPlaySended, "fps");
    SAVED_AS(c, FirstVisitSended, "fvs");
}

// The play time copies the feed time, so both are equal. This relies on LastFeedTimeStamp being
// declared first, as members are initialised in that order.
ARTamagotchiData::ARTamagotchiData()
    : LastFeedTimeStamp(DateTimeUtils::GetCurrentTime()), LastPlayTimeStamp(LastFeedTimeStamp) {}

void ARTamagotchiDataModel::UpdateData(const ARTamagotchiData& value) {
    data = value;
    SetDataUpdated();
}
