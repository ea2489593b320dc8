/*
 * Ties the record of one hidden-object scene to its short keys in the save, and marks the fields
 * whose change alone doesn't count as the player having played.
 */
#include "persistence/progress/ho_enter_data.h"

// Fields marked ByItself are passed over by HasPlayedBetween, so marking or unmarking one changes
// what it reports.
void HOEnterData::Describe(ClassInfo<HOEnterData>& c) {
    c.Field("HOSelectorSaveData", &HOEnterData::hoSelectorSaveData).Key("hossd").ByItself();
    c.Field("id", &HOEnterData::id).Key("id");
    c.Field("successfulEnterenceCount", &HOEnterData::successfulEnterenceCount).Key("sec");
    c.Field("keysEarnedCount", &HOEnterData::keysEarnedCount).Key("kec");
    c.Field("lastItemsIds", &HOEnterData::lastItemsIds).Key("lii");
    c.Field("playedModesIds", &HOEnterData::playedModesIds).Key("pmi").ByItself();
    c.Field("attempt", &HOEnterData::attempt).Key("hoatt");
    // Beware of the keys: "att" is the failed attempts, while the member called attempt has
    // "hoatt".
    c.Field("failAttempt", &HOEnterData::failAttempt).Key("att").ByItself();
    c.Field("getStarAttempt", &HOEnterData::getStarAttempt).Key("gsa");
    c.Field("successfulHardEnterenceCount", &HOEnterData::successfulHardEnterenceCount).Key("hsec");
    c.Field("successfuSuperHardlEnterenceCount", &HOEnterData::successfuSuperHardlEnterenceCount).Key("shsec");
    c.Field("totalAttempt", &HOEnterData::totalAttempt).Key("tatt");
    c.Field("starsEarned", &HOEnterData::starsEarned).Key("se");
    c.Field("starProgress", &HOEnterData::starProgress).Key("sp");
    c.Field("lastPositionConfigIndex", &HOEnterData::lastPositionConfigIndex).Key("lpci");
}
