#pragma once
#include "economy/booster_type.h"
#include "engine/assets/asset.h"
#include "match3/levels/additional_match3_data.h"

// Settings assets of single features that are too small for a file of their own.

// What a new player has of each booster.
class BoostersSettings : public engine::Asset {
public:
    struct BoosterSettingsItem {
        BoosterType boosterType = BoosterType::None;
        int startValue = 0;
        static void Describe(ClassInfo<BoosterSettingsItem>& c) { FIELDS(c, boosterType, startValue); }
    };
    static void Describe(ClassInfo<BoostersSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, boosterSettingsItems);
    }
    // The first of that type, or null.
    const BoosterSettingsItem* GetSettingItem(BoosterType searchBoosterType) const {
        for (const BoosterSettingsItem& item : boosterSettingsItems)
            if (item.boosterType == searchBoosterType) return &item;
        return nullptr;
    }
    std::vector<BoosterSettingsItem> boosterSettingsItems;
};

class JournalSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<JournalSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, disableFriendsTab, disableShoptTab);
    }
    bool IsFriendsTabEnabled() const { return !disableFriendsTab; }
    bool IsShopTabEnabled() const { return !disableShoptTab; }
    bool disableFriendsTab = false, disableShoptTab = false;
};

class Match3Settings : public engine::Asset {
public:
    static void Describe(ClassInfo<Match3Settings>& c) {
        c.Base<Asset>();
        FIELDS(c, match3List, enableACS, enableACSInf);
    }
    std::vector<AdditionalMatch3Data> match3List;
    bool enableACS = false;    // fits the levels to how the player does
    bool enableACSInf = false; // and counts lost levels also while lives are infinite
};

// The price of more time before a hidden-object level is lost.
class ClockPrefailSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ClockPrefailSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, clockPrefailPrice);
    }
    int clockPrefailPrice = 0;
};
