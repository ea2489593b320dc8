#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace QuillonSDK {

enum class AndroidStore { GooglePlay = 1, Amazon = 4 }; // as the platform codes of the native core
void Describe(EnumNames<AndroidStore>& names);
enum class EmulatePlatform { None, Android, IOS, Facebook, Amazon, Web };
void Describe(EnumNames<EmulatePlatform>& names);

// What the maker's server knows about this game.
struct SettingsData {
    struct Platform {
        std::vector<std::string> schemes;
        static void Describe(ClassInfo<Platform>& c) { FIELDS(c, schemes); }
    };
    struct Client {
        std::string clientID;
        static void Describe(ClassInfo<Client>& c) { FIELDS(c, clientID); }
    };
    int16_t id = 0;
    std::string bundleID, stringID;
    Platform android, ios;
    Client google;
    static void Describe(ClassInfo<SettingsData>& c) { FIELDS(c, id, bundleID, stringID, android, ios, google); }
};

// How the game uses the maker's services.
class QuillonSettings : public engine::Asset {
public:
    static constexpr const char* QUILLON_SETTINGS_ASSET_NAME = "QuillonSettings";
    static void Describe(ClassInfo<QuillonSettings>& c);
    static Ref<QuillonSettings> Instance();
    void UpdateSettings(const SettingsData& responseData);

    bool IsProduction = false; // set at each start; also decides the names of all files
    EmulatePlatform EmulatePlatformValue = EmulatePlatform::None;
    int16_t ApplicationId = 0;
    std::string StringApplicationId, GoogleClientId;
    bool IsAutoSessionManagementEnabled = false;
    int InterSessionTime = 30;                                   // seconds
    int InitialEventTimerOffset = 10, MaxEventTimerOffset = 300; // waits after events couldn't be sent
    std::vector<std::string> IosUrlSchemes, AndroidUrlSchemes;
    bool IsAppleAuthEnabled = false, IsGoogleAuthAndroidEnabled = false, IsGoogleAuthIosEnabled = false;
    bool IsGameCenterAuthEnabled = false, IsGooglePlayAuthEnabled = false;
    QuillonSDK::AndroidStore AndroidStore = QuillonSDK::AndroidStore::GooglePlay;

    // Where the services are: whole addresses, or what follows the game's own server.
    std::string accountServer, configServer, promoServer, eventServer, supportServer;
    // The whole address; without the game's server there is none.
    static std::string AddressOf(std::string QuillonSettings::*server);
};

} // namespace QuillonSDK
