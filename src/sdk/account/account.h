#pragma once
#include "persistence/saved_list.h"

namespace QuillonSDK {

namespace QuillonIdConstants {
inline constexpr const char* LOG_TYPE = "ID";
inline constexpr int CACHE_VERSION = 4;
// The social logins.
inline constexpr const char *FACEBOOK = "facebook", *APPLE = "appleid", *GOOGLE = "google", *GAME_CENTER = "gamecenter",
                            *GOOGLE_PLAY = "googleplay";
// What the account's server refuses with.
enum : int {
    ERROR_INVALID_INPUT = 1,
    ERROR_REQUEST_EXPIRED = 2,
    ERROR_CODE_NOT_VALID = 3,
    ERROR_CODE_EXPIRED = 4,
    ERROR_APP_ID_NOT_VALID = 5,
    ERROR_FACEBOOK_TOKEN_IS_NOT_VALID = 6,
    ERROR_INVALID_OR_EXPIRED_TOKEN = 7,
    ERROR_ANOTHER_SERVICE_ACCOUNT_LINKED = 8,
    ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER = 9,
    ERROR_APPLE_TOKEN_IS_NOT_VALID = 10,
    ERROR_GOOGLE_TOKEN_IS_NOT_VALID = 20,
    ERROR_TOO_EARLY = 30,
    ERROR_AUTH_CONTINUE = 40,
};
} // namespace QuillonIdConstants

// A social login that the account can be opened with.
struct UserServiceData {
    std::string id;   // the link's own
    std::string type; // one of the social logins above
    std::string userName;
    std::string internalId; // the player's there
    static void Describe(ClassInfo<UserServiceData>& c);
};

// One of the maker's games.
struct UserApplicationData {
    int16_t id = 0;
    std::string title, platformId; // the package
    bool isRegistered = false;
    std::string iconUrl;
    static void Describe(ClassInfo<UserApplicationData>& c);
};

// The account as the file keeps it.
struct InternalAccount {
    int64_t id = 0;
    int64_t internalUserId = 0; // accounts that share it are the same player's
    std::string token;          // says to every service of the maker who this is
    bool isRegistered = false;  // else a guest
    std::string email;
    SavedList<UserApplicationData> applications;
    SavedList<UserServiceData> links;
    int64_t createTimestamp = 0; // Unix seconds
    std::optional<int> loginTimestamp;
    std::string mediaSource, mediaCampaign; // where the player came from
    std::optional<int64_t> averageSessionTime;
    int cacheVersion = 0; // CACHE_VERSION once everything above was told
    static void Describe(ClassInfo<InternalAccount>& c);
};

// Who plays, as the game and the SDK's services see it.
class Account {
public:
    explicit Account(InternalAccount account, bool isCached = false)
        : internalAccount(std::move(account)), isCached(isCached) {}
    int64_t Id() const { return internalAccount.id; }
    int64_t InternalUserId() const { return internalAccount.internalUserId; }
    const std::string& Token() const { return internalAccount.token; }
    bool IsRegistered() const { return internalAccount.isRegistered; }
    bool IsCached() const { return isCached; } // from the file, not from the server

    // Whether that player of the social network can open it; the id is the network's.
    bool IsServiceLinked(std::string_view serviceType, std::string_view internalId) const;
    bool IsAnyAccountLinked(std::string_view serviceType) const;
    bool IsFacebookLinked(std::string_view facebookId) const;
    bool IsAnyFacebookLinked() const { return IsAnyAccountLinked(QuillonIdConstants::FACEBOOK); }
    bool IsGooglePlayLinked(std::string_view googlePlayId) const;
    bool IsAnyGooglePlayLinked() const { return IsAnyAccountLinked(QuillonIdConstants::GOOGLE_PLAY); }
    bool IsAnyAppleIdLinked() const { return IsAnyAccountLinked(QuillonIdConstants::APPLE); }
    bool IsAnyGoogleSignInLinked() const { return IsAnyAccountLinked(QuillonIdConstants::GOOGLE); }
    bool IsAnyGameCenterLinked() const { return IsAnyAccountLinked(QuillonIdConstants::GAME_CENTER); }
    void AddSerice(const UserServiceData& newService);

    InternalAccount internalAccount;

private:
    bool isCached;
};

} // namespace QuillonSDK
