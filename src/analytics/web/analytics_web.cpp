/*
 * Posts events as JSON to a server that first has to give out a token. Login asks for an account,
 * and OnLogin keeps the user id and token of the answer, which Post adds to later requests. Until
 * there is a token, TrackEvent writes events to the preferences under numbered keys; a successful
 * login posts and deletes them. Init has to come first, as it sets the game id and account types
 * that the requests carry. Apart from that, a helper builds a script call for page statistics.
 */
#include "analytics/web/analytics_web.h"

#include "engine/crypto/crypto.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/formats/json.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/web/web.h"

namespace Preferences = engine::Preferences;

namespace {

// Waiting events store their parameters as a list of such pairs, and SendCached turns it back into
// a map.
struct WebParameter {
    std::string name, value;
    static void Describe(ClassInfo<WebParameter>& c) { FIELDS(c, name, value); }
};
struct WaitingEvent {
    std::string event;
    std::vector<WebParameter> data;
    static void Describe(ClassInfo<WaitingEvent>& c) { FIELDS(c, event, data); }
};
struct LoginAnswer {
    struct Token {
        int user_id = 0;
        std::string access_token;
        static void Describe(ClassInfo<Token>& c) {
            FIELDS(c, user_id);
            c.Field("access_token", &Token::access_token).As<engine::Secret>();
        }
    };
    struct Response {
        Token token;
        static void Describe(ClassInfo<Response>& c) { FIELDS(c, token); }
    };
    bool success = false;
    Response response;
    static void Describe(ClassInfo<LoginAnswer>& c) { FIELDS(c, success, response); }
};

std::string MembersOf(const AnalyticsWeb::Parameters& parameters) {
    std::string json;
    engine::JsonWriter out(json);
    out.Map(parameters.size());
    for (const auto& [name, value] : parameters) {
        out.Key(name);
        out.Text(value);
    }
    out.MapEnd();
    // Without the outer braces Post can join several groups of members into one object: {"a":"1"}
    // gives "a":"1", and an empty map, {}, gives an empty text.
    return json.substr(1, json.size() - 2);
}

} // namespace

Ref<AnalyticsWeb> AnalyticsWeb::Init(SNType itsSnType, SNClientType itsClientType, int, int itsGameId) {
    if (instance) return instance;
    snType = itsSnType;
    clientType = itsClientType;
    gameId = itsGameId;
    const Ref<SceneObject> object = SceneObject::Create("WebAnalitics");
    instance = object->Add<AnalyticsWeb>();
    // The token lives in this component, so losing the object with its scene would mean losing the
    // login.
    object->KeepAcrossScenes();
    return instance;
}

void AnalyticsWeb::Login(const std::string& userUid, Action<bool> callback) {
    std::string json;
    engine::JsonWriter out(json);
    // The count has to match the keys written below; change both together.
    out.Map(5);
    out.Key("snType");
    out.Int(int(snType));
    out.Key("clientType");
    out.Int(int(clientType));
    out.Key("langCode");
    out.Text(engine::Device::Language());
    out.Key("clientVersion");
    out.Text("1.0");
    out.Key("snUserId");
    out.Text(userUid);
    out.MapEnd();
    Post("CreateAccount", json.substr(1, json.size() - 2),
         {this, [this, callback](const std::string& answer) { OnLogin(answer, callback); }});
}

void AnalyticsWeb::OnLogin(const std::string& text, const Action<bool>& callback) {
    LoginAnswer answer;
    try {
        engine::FromJson(text, answer);
    } catch (const engine::FormatError&) {
        // Reading may have filled in a part before it failed, so the answer is emptied and counts
        // as refused.
        answer = {};
    }
    if (answer.success) {
        userId = answer.response.token.user_id;
        internalToken = answer.response.token.access_token;
    }
    callback(answer.success);
    // Comes after the token is stored, since Post puts it into each of these requests. The
    // callback has already run, so what it posts goes out ahead of the waiting events.
    if (answer.success) SendCached();
}

void AnalyticsWeb::TrackEvent(const std::string& eventName, const Parameters& parameters) {
    if (IsLogin())
        Post(eventName, MembersOf(parameters));
    else
        CacheEvent(eventName, parameters);
}

void AnalyticsWeb::Post(const std::string& path, std::string fields, Action<std::string> callback) {
    // The account request is made before there is a token, so its members go as they are. Others
    // become, for token T, user 5 and a parameter a, "access_token":"T","userId":5,"a":"1";
    // without parameters the last comma is left out.
    if (path != "CreateAccount")
        fields = MembersOf({{"access_token", internalToken}}) + ",\"userId\":" + std::to_string(userId) +
                 (fields.empty() ? "" : "," + fields);
    engine::WebRequest request;
    request.method = "POST";
    request.url = url + path + "?game_id=" + std::to_string(gameId);
    request.headers = {{"Content-Type", "application/json"}};
    request.body = "{" + fields + "}";
    request.confidential = true;
    // To the callback a failed request looks like an empty answer.
    engine::Web::Send(std::move(request), {this, [callback](const engine::WebAnswer& answer) {
                                               callback(answer.Failed() ? "" : answer.body);
                                           }});
}

// ---- What waits for the login

void AnalyticsWeb::CacheEvent(const std::string& eventName, const Parameters& parameters) {
    WaitingEvent waiting{eventName, {}};
    for (const auto& [name, value] : parameters) waiting.data.push_back({name, value});
    // The count is also the number of the next key: two waiting events are at 0 and 1, and this
    // one goes to 2. The count is raised last, so that it doesn't cover an event not yet written.
    const int count = Preferences::GetInt(LAST_EVENT_IN_CACHE_KEY);
    Preferences::SetText(EVENTS_CACHE_KEY + std::to_string(count), engine::ToJson(waiting));
    Preferences::SetInt(LAST_EVENT_IN_CACHE_KEY, count + 1);
}

void AnalyticsWeb::SendCached() {
    const int count = Preferences::GetInt(LAST_EVENT_IN_CACHE_KEY);
    for (int i = 0; i < count; ++i) {
        const std::string key = EVENTS_CACHE_KEY + std::to_string(i);
        WaitingEvent waiting;
        engine::Guard(this, [&] { engine::FromJson(Preferences::GetText(key), waiting); });
        Parameters parameters;
        for (const WebParameter& each : waiting.data) parameters[each.name] = each.value;
        // An entry left without an event name isn't posted, but is deleted all the same, so it
        // doesn't come back at the next login.
        if (!waiting.event.empty()) Post(waiting.event, MembersOf(parameters));
        Preferences::Delete(key);
        Preferences::SetInt(LAST_EVENT_IN_CACHE_KEY, count - i - 1);
    }
}

// ---- The page

std::string WebglGoogleAnalytics::TrackEventCall(std::string_view category, std::string_view action) {
    // Whatever a name holds, it stays a text of the script.
    const auto quoted = [](std::string_view text) {
        std::string safe;
        for (const char c : text) {
            // A quote or backslash would end or change the script's text, a line break would cut
            // it off, and < could begin a closing script tag. So Shop's becomes Shop\x27s. The
            // cast keeps bytes of non-ASCII letters, which can be negative as char, from counting
            // as control characters.
            if (c == '\'' || c == '\\' || c == '<' || uint8_t(c) < ' ')
                safe += "\\x" + engine::ToHex({&c, 1});
            else
                safe += c;
        }
        return safe;
    };
    return engine::Format(TRACK_EVENT_CALL, quoted(category), quoted(action));
}
