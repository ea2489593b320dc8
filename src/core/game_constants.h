/*
 * Collects the fixed names and numbers that the game's code shares: settings assets, scenes,
 * special events and a few single values. Nothing here has state, and the one function,
 * IsGardenScene, only compares a name with three of the scene constants. The strings are keys that
 * must match the assets, scenes and events they name letter by letter, so changing a value here
 * means changing its counterpart as well.
 */
#pragma once
#include <string_view>

// Names and numbers that the whole game shares.
namespace GameConstants {

// Settings assets: the name among the built-in ones, and with _BUNDLES the path in a bundle.
inline constexpr std::string_view PATH_TO_CURRENCY_SETTINGS = "CurrencySettings";
// Not every asset has both forms: this one has only the built-in name, while the special offers
// have only a bundle path.
inline constexpr std::string_view PATH_TO_BOOSTERS_SETTINGS = "BoostersSettings";
inline constexpr std::string_view PATH_TO_GENERAL_SETTINGS = "GeneralSettings";
inline constexpr std::string_view PATH_TO_GAME_SETTINGS = "GameSettings";
inline constexpr std::string_view PATH_TO_GAME_SETTINGS_BUNDLES = "Assets/Resources/GameSettings.asset";
inline constexpr std::string_view PATH_TO_ANIMATION_SETTINGS = "AnimationSettings";
inline constexpr std::string_view PATH_TO_ANALYTICS_SETTINGS = "AnalyticsSettings";
inline constexpr std::string_view PATH_TO_ANALYTICS_SETTINGS_BUNDLES = "Assets/Resources/AnalyticsSettings.asset";
inline constexpr std::string_view PATH_TO_STORE_PRODUCTS = "StoreProductsData";
// A text file, not an .asset like most of the bundle paths here. The extension belongs to the
// path, whereas the built-in name goes without one.
inline constexpr std::string_view PATH_TO_STORE_PRODUCTS_BUNDLES = "Assets/Resources/StoreProductsData.txt";
inline constexpr std::string_view PATH_TO_SPECIAL_OFFERS_BUNDLES = "Assets/Resources/SpecialOffers.txt";
inline constexpr std::string_view PATH_TO_LOCATION_ASSET_BUNDLES_SETTINGS = "LocationAssetBundlesSettings";
inline constexpr std::string_view PATH_TO_ADS_SETTINGS = "AdsSettings";
inline constexpr std::string_view PATH_TO_ADS_SETTINGS_BUNDLES = "Assets/Resources/AdsSettings.asset";
inline constexpr std::string_view PATH_TO_FUE_SETTINGS = "FUESettings";
inline constexpr std::string_view PATH_TO_ROULETTE_SETTINGS = "RouletteSettings";
inline constexpr std::string_view PATH_TO_ROULETTE_ITEMS_COLLECTION = "RouletteItemsCollection";
// The constant says REMINDER, the asset Reminders; the value is what counts when searching for it.
inline constexpr std::string_view PATH_TO_REMINDER_LOCAL_SETTINGS = "RemindersLocalSettings";
inline constexpr std::string_view PATH_TO_REMINDER_LOCAL_SETTINGS_BUNDLES =
    "Assets/Resources/RemindersLocalSettings.asset";
inline constexpr std::string_view PATH_TO_USER_FEEDBACK_SETTINGS = "UserFeedbackSettings";
inline constexpr std::string_view PATH_TO_USER_FEEDBACK_SETTINGS_BUNDLES =
    "Assets/Resources/UserFeedbackSettings.asset";
// Holds a full path with folder and extension although its name lacks _BUNDLES, so it can't stand
// in for a built-in name.
inline constexpr std::string_view PATH_TO_STREAMING_ASSETS_LIST = "Assets/Resources/StreamingAssetsBundleList.asset";
inline constexpr std::string_view PATH_TO_TOURNAMENT_SETTINGS = "TournamentSettings";
inline constexpr std::string_view PATH_TO_SCENE_SETTINGS = "SceneSettings";
inline constexpr std::string_view PATH_TO_SCENE_SETTINGS_BUNDLES = "Assets/Resources/SceneSettings.asset";
inline constexpr std::string_view PATH_TO_JOURNAL_SETTINGS = "JournalSettings";
inline constexpr std::string_view PATH_TO_BUNDLES_LOAD_SETTINGS = "BundlesLoadSettings";
inline constexpr std::string_view PATH_TO_ADDITIONAL_PRODUCTS_DATA = "AdditionalStoreProductsData";
inline constexpr std::string_view PATH_TO_IAP_SETTINGS = "IAPSettings";
inline constexpr std::string_view PATH_TO_MATCH3_SETTINGS = "Match3Settings";
inline constexpr std::string_view PATH_TO_LIVES_ART_DATABASE = "LivesArtDatabase";
inline constexpr std::string_view PATH_TO_LIVES_SETTINGS_BUNDLES = "Assets/Resources/LivesSettings.asset";
inline constexpr std::string_view PATH_TO_LIVES_SETTINGS = "LivesSettings";
// The asset's name differs from the constant's: it begins with Purchase and doesn't mention IAP.
inline constexpr std::string_view PATH_TO_REWARD_DIALOG_IAP_SETTINGS = "PurchaseRewardDialogSettings";

// Scenes.
inline constexpr std::string_view START_SCENE = "GameStart";
inline constexpr std::string_view MENU_SCENE = "MenuScene";
inline constexpr std::string_view GARDEN_SCENE = "GardenScene";
inline constexpr std::string_view GARDEN_SCENE_1 = "GardenScene1";
inline constexpr std::string_view DEMO_MATCH3_SCENE = "DemoMatch3";
// GameEventsQueue::OnLevelChanged compares with its own literal "Match3Scene" and not with this
// constant. If the value changes here alone, the queue is no longer switched off when a level's
// scene comes. DEMO_MATCH3_SCENE has another value and doesn't switch it off there.
inline constexpr std::string_view MATCH3_SCENE = "Match3Scene";
inline constexpr std::string_view HO_SCENE = "HiddenObject";
inline constexpr std::string_view BUDDY_SCENE = "BuddyScene";
inline constexpr std::string_view MYSTERY_HOTEL_SCENE = "MysteryHotelScene";

// Special events that code asks for by name.
inline constexpr std::string_view ID_EVENT_TOURNAMENT_REWARD = "TnmntReciverRewards";
// This id is also the beginning of others, such as TournamentEventTopPorter and
// TournamentEventDice, so ids have to be compared whole. A test for the beginning would take those
// for this event as well. The same holds for TournamentTeamEvent and TournamentTeamEventStars.
inline constexpr std::string_view ID_EVENT_TOP_FINDER = "TournamentEvent";
inline constexpr std::string_view ID_EVENT_TOP_KEY_KEEPER = "TournamentEventTopPorter";
inline constexpr std::string_view ID_EVENT_TOP_STAR_SCORE = "TournamentEventTopScore";
inline constexpr std::string_view ID_EVENT_BONUS_TIME = "BonusTimeTournamentEvent";
inline constexpr std::string_view ID_EVENT_TOP_TEAM = "TournamentTeamEvent";
inline constexpr std::string_view ID_EVENT_TOP_TEAM_STARS = "TournamentTeamEventStars";
inline constexpr std::string_view ID_EVENT_ROYAL_RUSH = "RoyalRushTournamentEvent";
inline constexpr std::string_view ID_EVENT_ROYAL_RUSH_PREVIEW = "RoyalRushPreviewEvent";
inline constexpr std::string_view ID_EVENT_BUDDY = "BuddyEvent";
inline constexpr std::string_view ID_EVENT_TOY_SHOP = "ToyShop";
inline constexpr std::string_view ID_EVENT_QUILLON = "QuillonIdEvent";
inline constexpr std::string_view ID_EVENT_DAILY_TASK = "DailyTask";
inline constexpr std::string_view ID_EVENT_PIGGY_BANK_CAT = "PiggyBankCat";
// The words stand in another order in the value than in the constant's name, so build no id from
// the name.
inline constexpr std::string_view ID_EVENT_PIGGY_BANK_TRIPLE_HAMSTER = "PiggyBankHamsterTriple";
inline constexpr std::string_view ID_EVENT_RADIDU_NEIGHBORS = "RevuzuZavidaviv";
inline constexpr std::string_view ID_EVENT_DICE_CHRISTMAS = "TournamentEventDiceChristmas";
inline constexpr std::string_view ID_EVENT_DICE = "TournamentEventDice";
inline constexpr std::string_view ID_EVENT_CANDY_KINGDOM = "VorudUruzadeEvent";
inline constexpr std::string_view ID_EVENT_DICE_ALPACAS = "TournamentEventDiceAlpacas";

inline constexpr int DEFAULT_LIFE_COUNT = 5;
inline constexpr int CURRENT_SAVE_SERIALIZER_VERSION = 2;
inline constexpr int CURRENT_SAVE_SERIALIZER_VERSION_X = 3;
// To be multiplied by a number of bytes. It is slightly below 1/1048576, so 104857600 bytes, which
// are 100 times 1048576, come out as about 99.61 and not 100.
inline constexpr double BYTES_TO_MEGABYTES_FACTOR = 9.5e-07; // rounded by hand, and shown so ever since
inline constexpr std::string_view TRAINING_CHAPTER_NAME = "training";
inline constexpr std::string_view QUEST_NEXT_DAY_TRIGGER = "NEXTDAY";
inline constexpr std::string_view QUEST_ANIMALS_COME = "spring_1_beds";
inline constexpr std::string_view MAIN_CHARACTER_NAME = "Orvina";

// Compares whole names and minds upper and lower case: "GardenScene1" is a garden, "GardenScene2",
// "gardenscene" and an empty name are not. The mystery hotel counts as a garden, the buddy scene
// doesn't. A further garden scene has to be added here, since nothing is derived from the way a
// name begins.
inline bool IsGardenScene(std::string_view sceneName) {
    return sceneName == GARDEN_SCENE || sceneName == GARDEN_SCENE_1 || sceneName == MYSTERY_HOTEL_SCENE;
}

} // namespace GameConstants
