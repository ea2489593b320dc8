/*
 * Ties events to the exact parameter names they go out with, keeping both in the type of the
 * record. A caller fills the members, EventName names the event, and Describe links each member to
 * its key. The types do not build on DTOBase, so whoever makes a record has to set the level, the
 * version and the like itself. The shop, offer and piggy bank records each share a base that has
 * no EventName; a derived record either adds to the base's description or takes it as it stands.
 */
#pragma once
#include "prelude.h"

// Records that name their event and their parameters themselves: the key of a field is its parameter. A key with "{0}"
// belongs to a list, which is sent as one parameter for each item, counted from 1.
namespace AnalyticsDto {

struct LabradorProgressDto {
    // Belongs to the type and not to an object, so it can be read without making a record.
    static constexpr const char* EventName = "LabradorProgress";
    int timeToEnd = 0, levelId = 0;
    bool isClientDepositor = false;
    int progress = 0;
    // Static because it describes the type: it hands over pointers to members, through which the
    // values of any object can be read later.
    static void Describe(ClassInfo<LabradorProgressDto>& c) {
        // The first string repeats the member's name and Key gives the parameter. The member can
        // be renamed without changing the event as long as the key stays the same.
        c.Field("timeToEnd", &LabradorProgressDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("levelId", &LabradorProgressDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &LabradorProgressDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("progress", &LabradorProgressDto::progress).Key("progress", engine::Write::Always);
    }
};

// Has the fields of LabradorProgressDto except progress. The Labrador records share no base, so a
// key changed in one of them stays as it was in the other two.
struct LabradorStartDto {
    static constexpr const char* EventName = "LabradorStart";
    int timeToEnd = 0, levelId = 0;
    bool isClientDepositor = false;
    static void Describe(ClassInfo<LabradorStartDto>& c) {
        c.Field("timeToEnd", &LabradorStartDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("levelId", &LabradorStartDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &LabradorStartDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
    }
};

struct LabradorShowUpDto {
    static constexpr const char* EventName = "LabradorShowUp";
    bool isAuto = false;
    int timeToEnd = 0, levelId = 0;
    bool isClientDepositor = false;
    static void Describe(ClassInfo<LabradorShowUpDto>& c) {
        // The one field the other two Labrador records lack.
        c.Field("isAuto", &LabradorShowUpDto::isAuto).Key("is_auto", engine::Write::Always);
        c.Field("timeToEnd", &LabradorShowUpDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("levelId", &LabradorShowUpDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &LabradorShowUpDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
    }
};

struct CrossPromoIconDto {
    // Lower case with underscores, like the two more_games events and unlike the rest here. The
    // string is the event's name, so bringing the styles into line would make it a different
    // event.
    static constexpr const char* EventName = "cross_promo_icon";
    int levelId = 0;
    std::string gameName;
    bool isOpened = false;
    static void Describe(ClassInfo<CrossPromoIconDto>& c) {
        c.Field("levelId", &CrossPromoIconDto::levelId).Key("level_id", engine::Write::Always);
        // One game, so the key has no {0} and goes out as plain game_showed. The more_games
        // records number theirs, beginning with game_showed1.
        c.Field("gameName", &CrossPromoIconDto::gameName).Key("game_showed", engine::Write::Always);
        c.Field("isOpened", &CrossPromoIconDto::isOpened).Key("opened", engine::Write::Always);
    }
};

struct MoreGamesOpenDto {
    static constexpr const char* EventName = "more_games_open";
    int levelId = 0;
    std::vector<std::string> gameNames;
    static void Describe(ClassInfo<MoreGamesOpenDto>& c) {
        c.Field("levelId", &MoreGamesOpenDto::levelId).Key("level_id", engine::Write::Always);
        // With gameNames {"a", "b"} this gives game_showed1 = a and game_showed2 = b. No
        // underscore stands before the number, unlike in offers_showed_1. An empty list gives no
        // parameter at all.
        c.Field("gameNames", &MoreGamesOpenDto::gameNames).Key("game_showed{0}", engine::Write::Always);
    }
};

struct MoreGamesActionDto {
    static constexpr const char* EventName = "more_games_action";
    int levelId = 0;
    std::string selectedGame;
    std::vector<std::string> gameNames;
    bool isOpened = false;
    static void Describe(ClassInfo<MoreGamesActionDto>& c) {
        c.Field("levelId", &MoreGamesActionDto::levelId).Key("level_id", engine::Write::Always);
        // Goes out apart from the list, so the same game can stand both here and under one of the
        // game_showed numbers. Nothing in the record checks that the chosen game is in gameNames.
        c.Field("selectedGame", &MoreGamesActionDto::selectedGame).Key("choose_game", engine::Write::Always);
        // The same key as in MoreGamesOpenDto, so a game in the same place of the list gets the
        // same parameter in both events.
        c.Field("gameNames", &MoreGamesActionDto::gameNames).Key("game_showed{0}", engine::Write::Always);
        c.Field("isOpened", &MoreGamesActionDto::isOpened).Key("opened", engine::Write::Always);
    }
};

struct TournamentEndDto {
    static constexpr const char* EventName = "TournamentEnd";
    int levelId = 0;
    bool isClientDepositor = false;
    // In TournamentIntermediateResultData groupId is a string and the type is an M3TournamentType.
    // Neither turns into an int by itself, so values taken from there have to be converted first.
    int bundleVersion = 0, ranking = 0, finalScore = 0, groupId = 0, tournamentType = 0;
    std::string tournamentId, team;
    static void Describe(ClassInfo<TournamentEndDto>& c) {
        c.Field("levelId", &TournamentEndDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &TournamentEndDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("bundleVersion", &TournamentEndDto::bundleVersion).Key("bundle_ver", engine::Write::Always);
        c.Field("ranking", &TournamentEndDto::ranking).Key("ranking", engine::Write::Always);
        c.Field("finalScore", &TournamentEndDto::finalScore).Key("final_score", engine::Write::Always);
        c.Field("groupId", &TournamentEndDto::groupId).Key("group_id", engine::Write::Always);
        c.Field("tournamentType", &TournamentEndDto::tournamentType).Key("tournament_type", engine::Write::Always);
        // The key has the words the other way round from the member. TournamentShowUpDto uses the
        // same id_tournament, which lets the two events be matched by tournament.
        c.Field("tournamentId", &TournamentEndDto::tournamentId).Key("id_tournament", engine::Write::Always);
        c.Field("team", &TournamentEndDto::team).Key("team", engine::Write::Always);
    }
};

// Shares several parameters with TournamentEndDto but no base, so the keys agree only because both
// are written alike. Change them together.
struct TournamentShowUpDto {
    static constexpr const char* EventName = "TournamentShowUp";
    bool isAuto = false;
    int timeToEnd = 0, levelId = 0;
    bool isClientDepositor = false;
    int bundleVersion = 0;
    bool isCutSceneViewed = false;
    int tournamentType = 0;
    std::string tournamentId;
    static void Describe(ClassInfo<TournamentShowUpDto>& c) {
        c.Field("isAuto", &TournamentShowUpDto::isAuto).Key("is_auto", engine::Write::Always);
        c.Field("timeToEnd", &TournamentShowUpDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("levelId", &TournamentShowUpDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &TournamentShowUpDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("bundleVersion", &TournamentShowUpDto::bundleVersion).Key("bundle_ver", engine::Write::Always);
        // The key drops the verb: cut_scene holds the bool, not the name or number of a scene.
        c.Field("isCutSceneViewed", &TournamentShowUpDto::isCutSceneViewed).Key("cut_scene", engine::Write::Always);
        c.Field("tournamentType", &TournamentShowUpDto::tournamentType).Key("tournament_type", engine::Write::Always);
        c.Field("tournamentId", &TournamentShowUpDto::tournamentId).Key("id_tournament", engine::Write::Always);
    }
};

struct OneReelShowDto {
    static constexpr const char* EventName = "OneReelShow";
    int timeToEnd = 0, levelId = 0;
    bool isClientDepositor = false;
    // A single string, not a list, so it goes out as one parameter whatever it holds. Several
    // rewards would have to be joined before they are stored.
    std::string reward;
    static void Describe(ClassInfo<OneReelShowDto>& c) {
        c.Field("timeToEnd", &OneReelShowDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("levelId", &OneReelShowDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &OneReelShowDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("reward", &OneReelShowDto::reward).Key("reward", engine::Write::Always);
    }
};

// What the three shop events have in common. It has no EventName, so only the derived records can
// name an event.
struct BaseShopEventDto {
    bool isSpecialOfferAvailable = false;
    int timeToEnd = 0;
    std::vector<int> segments;
    bool isAuto = false;
    std::string triggerSourceId, triggerId;
    int levelId = 0;
    bool isClientDepositor = false;
    int bundleVersion = 0;
    static void Describe(ClassInfo<BaseShopEventDto>& c) {
        c.Field("isSpecialOfferAvailable", &BaseShopEventDto::isSpecialOfferAvailable)
            .Key("special_offer_available", engine::Write::Always);
        c.Field("timeToEnd", &BaseShopEventDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        // The number in the key is the place in the list, not the segment: {3, 8} gives segment_1
        // = 3 and segment_2 = 8. The order of the list therefore matters to whoever reads the
        // event.
        c.Field("segments", &BaseShopEventDto::segments).Key("segment_{0}", engine::Write::Always);
        c.Field("isAuto", &BaseShopEventDto::isAuto).Key("is_auto", engine::Write::Always);
        c.Field("triggerSourceId", &BaseShopEventDto::triggerSourceId).Key("trigger_source_id", engine::Write::Always);
        c.Field("triggerId", &BaseShopEventDto::triggerId).Key("trigger_id", engine::Write::Always);
        c.Field("levelId", &BaseShopEventDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &BaseShopEventDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("bundleVersion", &BaseShopEventDto::bundleVersion).Key("bundle_ver", engine::Write::Always);
    }
};

struct ShopOpenDto : BaseShopEventDto {
    static constexpr const char* EventName = "ShopOpen";
    std::vector<std::string> offersShowed;
    static void Describe(ClassInfo<ShopOpenDto>& c) {
        // This Describe hides the inherited one, so the common parameters come in only through
        // Base. Without the call ShopOpen would describe nothing but its offers.
        c.Base<BaseShopEventDto>();
        // Two offers go out as offers_showed_1 and offers_showed_2. The list belongs to ShopOpen
        // alone among the shop events, while the offer events have it in their base.
        c.Field("offersShowed", &ShopOpenDto::offersShowed).Key("offers_showed_{0}", engine::Write::Always);
    }
};

// Adds no fields and so inherits Describe, whose parameter is the ClassInfo of the base. A field
// added here would need a Describe of its own that begins with Base, as in ShopOpenDto.
struct ShopOpenMoreDto : BaseShopEventDto {
    static constexpr const char* EventName = "ShopOpenMore";
};

struct ShopPurchaseDto : BaseShopEventDto {
    static constexpr const char* EventName = "ShopPurchase";
    std::string purchaseName;
    // A float holds 4.99 as about 4.9899998, so round it before printing it or comparing it with a
    // price kept as a double.
    float price = 0;
    bool isFullShop = false;
    std::string result;
    // Stands beside the inherited isClientDepositor. They go out as new_depositor and
    // is_client_depositor, and nothing here derives one from the other.
    bool isNewDepositor = false;
    static void Describe(ClassInfo<ShopPurchaseDto>& c) {
        c.Base<BaseShopEventDto>();
        c.Field("purchaseName", &ShopPurchaseDto::purchaseName).Key("purchase_name", engine::Write::Always);
        c.Field("price", &ShopPurchaseDto::price).Key("price", engine::Write::Always);
        c.Field("isFullShop", &ShopPurchaseDto::isFullShop).Key("full_shop", engine::Write::Always);
        c.Field("result", &ShopPurchaseDto::result).Key("result", engine::Write::Always);
        c.Field("isNewDepositor", &ShopPurchaseDto::isNewDepositor).Key("new_depositor", engine::Write::Always);
    }
};

// What both offer events have in common. Unlike the shop's base it holds the offers shown, and it
// has neither the trigger ids nor the special offer flag.
struct BaseOfferEventDto {
    std::vector<int> segments;
    std::vector<std::string> offersShowed;
    int timeToEnd = 0;
    bool isAuto = false;
    int levelId = 0;
    bool isClientDepositor = false;
    int bundleVersion = 0;
    static void Describe(ClassInfo<BaseOfferEventDto>& c) {
        // Numbered by place from 1, under the same segment_ keys as in the shop events.
        c.Field("segments", &BaseOfferEventDto::segments).Key("segment_{0}", engine::Write::Always);
        c.Field("offersShowed", &BaseOfferEventDto::offersShowed).Key("offers_showed_{0}", engine::Write::Always);
        c.Field("timeToEnd", &BaseOfferEventDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("isAuto", &BaseOfferEventDto::isAuto).Key("is_auto", engine::Write::Always);
        c.Field("levelId", &BaseOfferEventDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &BaseOfferEventDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("bundleVersion", &BaseOfferEventDto::bundleVersion).Key("bundle_ver", engine::Write::Always);
    }
};

// Sends just what the base describes, and gets its Describe from there.
struct OfferShowUpDto : BaseOfferEventDto {
    static constexpr const char* EventName = "OfferShowUp";
};

struct OfferPurchaseDto : BaseOfferEventDto {
    static constexpr const char* EventName = "OfferPurchase";
    std::string purchaseName;
    float price = 0;
    std::string result;
    bool isNewDepositor = false;
    static void Describe(ClassInfo<OfferPurchaseDto>& c) {
        // Base brings in seven fields and four follow. Because lists spread out, the number of
        // parameters varies: two segments and one offer give 5 + 2 + 1 from the base and 4 from
        // here, 12 in all.
        c.Base<BaseOfferEventDto>();
        c.Field("purchaseName", &OfferPurchaseDto::purchaseName).Key("purchase_name", engine::Write::Always);
        c.Field("price", &OfferPurchaseDto::price).Key("price", engine::Write::Always);
        c.Field("result", &OfferPurchaseDto::result).Key("result", engine::Write::Always);
        c.Field("isNewDepositor", &OfferPurchaseDto::isNewDepositor).Key("new_depositor", engine::Write::Always);
    }
};

// What both piggy bank events have in common. It has no lists, so its eight fields are eight
// parameters whatever they hold.
struct BasePiggyBankDto {
    std::string type;
    bool isSpecialOfferAvailable = false;
    int progress = 0, timeToEnd = 0;
    bool isAuto = false;
    int levelId = 0;
    bool isClientDepositor = false;
    int bundleVersion = 0;
    static void Describe(ClassInfo<BasePiggyBankDto>& c) {
        c.Field("type", &BasePiggyBankDto::type).Key("type", engine::Write::Always);
        c.Field("isSpecialOfferAvailable", &BasePiggyBankDto::isSpecialOfferAvailable)
            .Key("special_offer_available", engine::Write::Always);
        c.Field("progress", &BasePiggyBankDto::progress).Key("progress", engine::Write::Always);
        c.Field("timeToEnd", &BasePiggyBankDto::timeToEnd).Key("time_to_end", engine::Write::Always);
        c.Field("isAuto", &BasePiggyBankDto::isAuto).Key("is_auto", engine::Write::Always);
        c.Field("levelId", &BasePiggyBankDto::levelId).Key("level_id", engine::Write::Always);
        c.Field("isClientDepositor", &BasePiggyBankDto::isClientDepositor)
            .Key("is_client_depositor", engine::Write::Always);
        c.Field("bundleVersion", &BasePiggyBankDto::bundleVersion).Key("bundle_ver", engine::Write::Always);
    }
};

struct PiggyBankShowDto : BasePiggyBankDto {
    static constexpr const char* EventName = "PiggyBankShow";
    bool isAvailable = false;
    static void Describe(ClassInfo<PiggyBankShowDto>& c) {
        c.Base<BasePiggyBankDto>();
        // The key is spelled differently from the member. It is the parameter's name, so a change
        // of spelling would begin a new parameter and end the old one.
        c.Field("isAvailable", &PiggyBankShowDto::isAvailable).Key("is_avaliable", engine::Write::Always);
    }
};

struct PiggyBankPurchaseDto : BasePiggyBankDto {
    static constexpr const char* EventName = "PiggyBankPurchase";
    float price = 0;
    std::string result;
    bool isNewDepositor = false;
    static void Describe(ClassInfo<PiggyBankPurchaseDto>& c) {
        // Eight parameters from the base and the three below make 11. price, result and
        // new_depositor have the same keys as in the shop and offer purchases, so the three kinds
        // can be read alike.
        c.Base<BasePiggyBankDto>();
        c.Field("price", &PiggyBankPurchaseDto::price).Key("price", engine::Write::Always);
        c.Field("result", &PiggyBankPurchaseDto::result).Key("result", engine::Write::Always);
        c.Field("isNewDepositor", &PiggyBankPurchaseDto::isNewDepositor).Key("new_depositor", engine::Write::Always);
    }
};

} // namespace AnalyticsDto
