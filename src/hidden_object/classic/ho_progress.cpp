/*
 * Keeps the record of one classic level in a form that can be saved and read back. Describe ties
 * the fields to their saved names, and the last attempt's time passes through a pair of text
 * converters. Reading is lenient: a bad mode becomes words, and a bad time leaves the old value.
 */
#include "hidden_object/classic/ho_progress.h"

#include "data/time/date_time_utils.h"
#include "engine/text/format.h"

#include <cstdio>

namespace QZ::HO {

void HOProgress::Describe(ClassInfo<HOProgress>& c) {
    constexpr auto always = engine::Write::Always;
    // The short keys are the names in saved data; changing one would cut existing saves off from
    // their field.
    c.Field("id", &HOProgress::id).Key("id", always);
    c.Field("currentStars", &HOProgress::currentStars).Key("curS", always);
    c.Field("currentPoints", &HOProgress::currentPoints).Key("curP", always);
    c.Field("progressType", &HOProgress::progressType).Key("progT", always);
    c.Field("attempts", &HOProgress::attempts).Key("attmpts", always);
    c.Field("isOpened", &HOProgress::isOpened).Key("isOpen", always);
    c.Field("lastItems", &HOProgress::lastItems).Key("items", always);
    FIELDS(c, attmptT);
    // Saved as text through TimeText and SetTimeText, so the two must agree on the format.
    c.Property("lastAttemptTime", &HOProgress::TimeText, &HOProgress::SetTimeText);
    c.Field("lastModes", &HOProgress::lastModes).Key("lsmd", always);
    c.Field("playedModes", &HOProgress::playedModes).Key("plmd", always);
    FIELDS(c, currentLevelAttempt, collectionSaved, droppedCollectionItems);
}

HOProgress::HOProgress(int id)
    : id(id), lastAttemptTime(DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetCurrentTime())) {}

// The unsigned comparison also catches negative numbers, and a list that is too short reads as
// words.
HOModeType HOProgress::Mode(size_t index) const {
    return index < lastModes.size() && unsigned(lastModes[index]) < HOModeCount ? lastModes[index] : HOModeType::words;
}

void HOProgress::SetMode(size_t index, HOModeType mode) {
    // Makes both places exist before one is written, since a loaded list may have another length.
    lastModes.resize(2);
    lastModes[index] = mode;
}

std::string HOProgress::TimeText() const {
    const DateTime& t = lastAttemptTime;
    // Numbers are padded with zeros, so month 3 is written as 03.
    return engine::Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}", t.Year(), t.Month(), t.Day(), t.Hour(),
                          t.Minute(), t.Second());
}

void HOProgress::SetTimeText(const std::string& text) {
    int year, month, day, hour, minute, second;
    // All six numbers must be read, or the time stays as it was. Text after the seconds is
    // ignored.
    if (std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d", &year, &month, &day, &hour, &minute, &second) == 6)
        lastAttemptTime = DateTime::Of(year, month, day, hour, minute, second);
}

} // namespace QZ::HO
