#pragma once
#include "prelude.h"

class SavesData;
class SpecialEventItem;

// What a tutorial that is opened by its name may be told.
struct FUEParams {
    virtual ~FUEParams() = default;
};
struct DCFUEParams : FUEParams {
    std::string SkinName, PetName, PlantationName, DailyChallengeName;
};
struct InfiniteLivesFUEParams : FUEParams {
    int Minutes = 0;
};
struct RouletteFUEParams : FUEParams {
    std::string RouletteId;
};
struct EventFueParams : FUEParams {
    Ref<SpecialEventItem> EventItem;
};

// The names of tutorials that code knows.
namespace FUEConstants {
inline constexpr const char* FUE_DC_CRAFT = "dc_craft";
inline constexpr const char* DC_GARDEN = "DCH_GRD_WAT";
inline constexpr const char* FUE_SHOP_ENABLE = "dc_shop";
inline constexpr const char* FUE_SHOP_FIRSTBUY = "dc_shop_step3";
inline constexpr const char* FUE_LEVEL_WITHSTARS = "dc_levelStar";
inline constexpr const char* FUE_QUEST_BY_COINS = "dc_quest_by_coins";
inline constexpr const char* FUE_QUEST_BY_FRENDIES = "dc_quest_by_frendies";
inline constexpr const char* FUE_FRENDIES = "dc_frendies";
inline constexpr const char* FUE_FRENDIES_PART2 = "dc_frendies_part2";
inline constexpr const char* FUE_DAILY_BONUS = "dc_daily_bonus";
inline constexpr const char* FUE_INFINITE_LIVES = "infinite_lives";
inline constexpr const char* FUE_INFINITE_LIVES_INBOX = "infinite_lives_inbox";
inline constexpr const char* FUE_ROULETTE_ID = "r1";
inline constexpr const char* FUE_COMPLETED_LEVEL_WINDOW = "dc_level_completed";
inline constexpr const char* FUE_APPEAR = "dc_appear";
inline constexpr const char* FUE_ENTER_MATCH3 = "dc_enter_match3";
inline constexpr const char* FUE_CHEST = "dc_chest";
inline constexpr const char* FUE_CHEST_CLOSE = "dc_chest_close";
inline constexpr const char* FUE_DOG_FEED = "dc_dog_feed";
inline constexpr const char* FUE_WIN = "dc_win";
inline constexpr const char* FUE_DOG_WIN = "dc_dog_win";
inline constexpr const char* FUE_INTERIOR_ICON = "dc_inter_icon";
inline constexpr const char* FUE_INTERIOR_ICON2 = "dc_inter_icon_part2";
inline constexpr const char* FUE_OUT_OF_MOVES = "dc_out_of_moves";
} // namespace FUEConstants

// What a scheduled tutorial of that name needs besides, and the flag of the save that keeps it from coming twice.
struct FUEConditions {
    bool Condition(const SavesData& save) const;
    void PostAction(SavesData& save) const;
    void OverrideFUEParams(Shared<FUEParams> value) { parameters = std::move(value); }

    std::string FUEName;
    int flag = 0;             // one of FUEFlags
    bool (*test)() = nullptr; // null: only the flag counts
    Shared<FUEParams> parameters;
};

namespace FUEConditionsLoader {
std::vector<FUEConditions> LoadFUEConditions();
std::optional<FUEConditions> Find(std::string_view name);
} // namespace FUEConditionsLoader
