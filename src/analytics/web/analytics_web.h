#pragma once
#include "prelude.h"

enum class SNType { MOBILE_ANDROID = 1, MOBILE_IPHONE, FACEBOOK, VK };
enum class SNClientType { WEB = 1, IPHONE, ANDROID };

// How a build for web pages tells what happens: it makes itself an account by the player's social network, and posts
// each event. What comes before that waits on the device. This build doesn't start it.
class AnalyticsWeb : public Component {
public:
    using Parameters = OrderedMap<std::string, std::string>;
    static inline std::string url; // of the server, ending in "method/"; a setting of the page
    // The second call gives the same one, as it is.
    static Ref<AnalyticsWeb> Init(SNType snType, SNClientType clientType, int clientVersion, int gameId);

    bool IsLogin() const { return !internalToken.empty(); }
    void Login(const std::string& userUid, Action<bool> callback);
    void TrackEvent(const std::string& eventName, const Parameters& parameters = {});

private:
    static constexpr const char *EVENTS_CACHE_KEY = "AnalyticsCache", *LAST_EVENT_IN_CACHE_KEY = "EventsInCache";
    void OnLogin(const std::string& answer, const Action<bool>& callback);
    void Post(const std::string& path, std::string fields, Action<std::string> callback = {});
    static void CacheEvent(const std::string& eventName, const Parameters& parameters);
    void SendCached();

    static inline Ref<AnalyticsWeb> instance;
    static inline SNType snType{};
    static inline SNClientType clientType{};
    static inline int gameId = 0;
    std::string internalToken;
    int userId = 0;
};

// The page's own statistics, which are asked by a line of its script.
struct WebglGoogleAnalytics {
    static constexpr const char* TRACK_EVENT_CALL =
        "if (typeof ga != 'undefined') {{ ga('send', 'event', '{0}', '{1}') }}";
    static std::string TrackEventCall(std::string_view category, std::string_view action);
    static void TrackEvent(std::string_view category, std::string_view action) {} // there is no page
};
