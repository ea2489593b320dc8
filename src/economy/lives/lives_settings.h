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
    float timeHours = 0; // for a full set
    int limit = 0;
    int gameDay = 0; // from which it applies

    static void Describe(ClassInfo<RecoveryLimitData>& c) { FIELDS(c, timeHours, limit, gameDay); }
};

struct LivesData {
    LivesType livesType = LivesType::StandardLives;
    bool useDefault = false;
    RecoveryLimitData defaultRecoveryLimit;
    std::vector<RecoveryLimitData> recoveryLimit;

    int DeafaultStartLimit() const { return defaultRecoveryLimit.limit; }

    static void Describe(ClassInfo<LivesData>& c) {
        FIELDS(c, livesType, useDefault, defaultRecoveryLimit, recoveryLimit);
    }
};

} // namespace LivesData

class LivesSettings : public engine::Asset {
public:
    std::vector<LivesData::LivesData> livesData;

    // Null, with an error line, when the kind isn't there.
    const LivesData::LivesData* GetLivesData(LivesData::LivesType type) const {
        for (const auto& data : livesData)
            if (data.livesType == type) return &data;
        Log::Error("Cant find Lives type of " + engine::PrintValue(engine::TypeOf<LivesData::LivesType>(), &type));
        return nullptr;
    }

    static void Describe(ClassInfo<LivesSettings>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, livesData);
    }
};
