#pragma once
#include <string>

// The game server's methods, and what the client's requests have in common.
namespace ConstantsNetwork {

// ---- Methods
inline constexpr const char* LINK_LOGIN_V2 = "link.login_v2";
inline constexpr const char* GET_SAVES = "state.load";
inline constexpr const char* UPLOAD_SAVES = "state.save";
inline constexpr const char* STATE_CHECK = "state.check_v2";
inline constexpr const char* EVENTS = "events.list.authorize";
inline constexpr const char* EVENTS_ALL = "events.all.authorize";
inline constexpr const char* INVITATIONS = "invitations";
inline constexpr const char* PN_REWARDS = "pnrewards";
inline constexpr const char* FB_NOTIFICATIONS = "notifications.enqueue";
inline constexpr const char* OFFERS = "offers_v2.list";

inline constexpr const char* GIFTS_ALL = "gifts_v2.all";
inline constexpr const char* GIFTS_INCOMING = "gifts_v2.list";
inline constexpr const char* GIFTS_SEND = "gifts_v2.send";
inline constexpr const char* GIFTS_ACCEPT = "gifts_v2.accept";

inline constexpr const char* IFRIENDS_CONNECT = "ifriends.connect";
inline constexpr const char* IFRIENDS_CONNECT_BY_IP = "ifriends.connect_by_ip";
inline constexpr const char* IFRIENDS_CONNECT_BY_FBID = "ifriends.connect_by_fbids";
inline constexpr const char* GET_FRIENDS_LIST = "ifriends.list";
inline constexpr const char* IFRIENDS_ACCEPT = "ifriends.accept";
inline constexpr const char* IFRIENDS_PART = "ifriends.part";
inline constexpr const char* IFRIENDS_REMOVE_ALL = "ifriends.debug.remove_all_friends";

inline constexpr const char* FINISH_TOURNAMENT = "tournament.finish";
inline constexpr const char* GET_TOURNAMENT_LEADEARBOARD = "tournament.lb";
inline constexpr const char* GET_TOURNAMENT_LEADEARBOARD_BY_KEY = "tournament.lb-by-key";
inline constexpr const char* POST_TOURNAMENT_SCORE_V2 = "tournament.score_v2";
inline constexpr const char* GET_TOURNAMENT_LIST_V2 = "tournament.list_v2";
inline constexpr const char* GET_TOURNAMENT_SETTINGS = "tournament.settings";

// Of the plain client, Server.
inline constexpr const char* VERSIONS = "versions";
inline constexpr const char* SPECIAL_OFFERS_WITH_SEGMENTS = "offers.list";
inline constexpr const char* ADVERTISING = "advertising";
inline constexpr const char* BUNDLES_LOAD = "bundles_v3/";
inline constexpr const char* BUNDLES_PATH = "v2-bundles/";

// ---- Addresses, all below the environment's server
inline constexpr const char* NEW_API_REQUEST = "v2/";
inline constexpr const char* QUILLON_API_URL = "ads/api/"; // who may see which ads
inline constexpr const char* QUILLON_API_VERSION = "v1/";
std::string GetBaseURL();
inline const char* GetBundleType() { return "android"; }
inline const char* GetPlatformType() { return "android"; }

// ---- Who asks, in the header "Authorization"
inline constexpr const char* FACEBOOK_AUTH = "Facebook";
inline constexpr const char* BEARER_AUTH = "Bearer";
inline constexpr const char* SESSION_AUTH = "Session";
// What requests are signed with. It is in every game, so it tells damage from intent and no more.
const std::string& GetServerKeyBytes();

// ---- Seconds
inline constexpr int AUTO_CHECKER_DEFAULT_INTERVAL = 20;
inline constexpr int MAX_SERVER_TIME_SPAN = 40; // for which the server's time goes on without it
inline constexpr float REQUEST_TIMEOUT = 30, SAVE_TIMEOUT = 60;

} // namespace ConstantsNetwork
