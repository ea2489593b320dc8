#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace LivesData {

enum class LivesType { StandardLives, PinkLives };
inline void Describe(EnumNames<LivesType>& names) {
    names.Add("StandardLives", LivesType::StandardLives).Add("PinkLives", LivesType::PinkLives);
}

// How fast lives come back, and up to how many.
struct RecoveryLimitData {
    static void Describe(ClassInfo<RecoveryLimitData>& c) { FIELDS(c, timeHours, limit, gameDay); }
    int SecondsForOne() const { return limit > 0 ? int(std::lround(timeHours * 3600)) / limit : 0; }

    float timeHours = 0; // for a full set
    int limit = 0;
    int gameDay = 0; // on which it applies
};

// One kind of lives, day by day. With `useDefault` every look-up gives the default; one that finds nothing gives null.
struct LivesData {
    static void Describe(ClassInfo<LivesData>& c) {
        FIELDS(c, livesType, useDefault, defaultRecoveryLimit, recoveryLimit);
    }
    int DeafaultStartLimit() const { return defaultRecoveryLimit.limit; }
    const RecoveryLimitData& DeafaultLivesLimitData() const { return defaultRecoveryLimit; }
    const RecoveryLimitData* LivesLimitDataByCurrentDay() const; // the story's day, else the saved one
    const RecoveryLimitData* LivesLimitDataByDaySave() const;
    const RecoveryLimitData* NextLivesLimitData() const; // the last one when tomorrow has none
    const RecoveryLimitData* FindLimitDataByValue(int value) const;

    LivesType livesType = LivesType::StandardLives;
    bool useDefault = false;
    RecoveryLimitData defaultRecoveryLimit;
    std::vector<RecoveryLimitData> recoveryLimit;

private:
    const RecoveryLimitData* Find(int RecoveryLimitData::*field, int value) const;
    const RecoveryLimitData* OfDay(int daysAhead) const;
};

} // namespace LivesData

class LivesSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<LivesSettings>& c);
    // Null, with an error line, when the kind isn't there.
    const LivesData::LivesData* GetLivesData(LivesData::LivesType type) const;

    std::vector<LivesData::LivesData> livesData;
};

namespace engine {
class Sprite;
}

// The picture of a lost life, for each kind of lives.
class LivesArtDatabase : public engine::Asset {
public:
    struct LivesArtObject {
        static void Describe(ClassInfo<LivesArtObject>& c);
        std::string id;
        Ref<engine::Sprite> loseLifeSprite;
    };
    static void Describe(ClassInfo<LivesArtDatabase>& c);
    Ref<engine::Sprite> GetLoseLifeSprite(std::string_view spriteID) const;

    std::vector<LivesArtObject> livesSprites;
};
