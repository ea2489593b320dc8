#include "server/calls.h"
#include "server/words.h"

#include <algorithm>
#include <atomic>
#include <openssl/evp.h>

// What the game tells its makers. Kept for 90 days, a row an event.
namespace server {
namespace {

constexpr int64_t KeptFor = int64_t(90) * 24 * 60 * 60 * 1000;
constexpr int64_t MostReports = 50'000; // of one player
constexpr size_t MostParameters = 120, LongestName = 60, LongestText = 300, LongestEvent = 12'000;

// Whether an event's parameters are such as a game sends: three maps of short names to numbers and short texts.
bool IsFit(const Json& data) {
    if (data.is_null()) return true;
    size_t count = 0;
    for (const auto& [kind, parameters] : data.items()) {
        if (!parameters.is_object() || (count += parameters.size()) > MostParameters) return false;
        for (const auto& [name, value] : parameters.items())
            if (name.size() > LongestName || value.is_structured() ||
                (value.is_string() && value.get_ref<const std::string&>().size() > LongestText))
                return false;
    }
    return data.is_object();
}

std::string Md5Of(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
    std::string hex;
    for (unsigned i = 0; i < size; ++i) {
        hex += "0123456789abcdef"[digest[i] >> 4];
        hex += "0123456789abcdef"[digest[i] & 15];
    }
    return hex;
}

Reply TakeEvent(Call& call) {
    // Without a code the game sends it again: the event is right, only its way here was bad.
    if (Md5Of(call.Bytes()) != call.Header("content-md5")) return Raw{"{}", "application/json", {}, 400};
    if (call.Bytes().size() > LongestEvent) throw Refused(Refused::Unfit, "no event is that long");
    if (!call.HasRoom() || !call.MayLeave(call.Bytes().size())) return Json::object();
    const Json& event = call.Body();
    const std::string name = call.Text("evn", 100);
    if (name.empty()) throw Refused(Refused::Unfit, "an event has a name");
    if (event.contains("ed") && !IsFit(event.at("ed"))) throw Refused(Refused::Unfit, "no event looks like that");
    const auto part = [&event](const char* key) { return event.contains(key) ? event.at(key).dump() : "null"; };
    // A device whose clock is ahead tells of today, too: else that would be kept until its day has come.
    const int64_t time = std::min(call.Int("tse", 0, INT64_MAX / 1000) * 1000, call.now);
    // The same event comes again when its answer was lost; the core's part numbers them.
    const std::string key = HashOf(name + part("tse") + part("cd") + part("ed"));
    call.sql("insert into reports (account, event, time, name, system, core, data) values ($1, $2, $3, $4, $5, $6, $7) "
             "on conflict (account, event) do nothing",
             call.account, key, time, name, part("sd"), part("cd"), part("ed"));
    call.sql("delete from reports where account = $1 and time < $2", call.account, call.now - KeptFor);
    // Now and then is often enough to look for too many.
    static std::atomic<unsigned> count = 0;
    if (++count % 200 == 0)
        call.sql("delete from reports where account = $1 and time < (select min(time) from (select time from reports "
                 "where account = $1 order by time desc limit $2) as newest)",
                 call.account, MostReports);
    return Json::object();
}

// ---- The build for web pages, whose events name their player in the body

Reply TakeWebAccount(Call& call) {
    const std::string user = call.Text("snUserId", 100), token = call.NewToken();
    if (!call.HasRoom()) throw Refused(Refused::TooOften);
    if (user.empty()) throw Refused(Refused::Unfit, "an account has a user");
    call.HearSecret(token);
    const int64_t id = call.Random(1, INT32_MAX);
    call.sql("insert into web_players (hash, id) values ($1, $2)", HashOf(token), id);
    return Json{{"success", true}, {"response", {{"token", {{"user_id", id}, {"access_token", token}}}}}};
}

Reply TakeWebEvent(Call& call) {
    const int64_t id = call.Id("userId");
    if (call.sql("select id from web_players where hash = $1 and id = $2", HashOf(call.Text("access_token", 100)), id)
            .empty())
        throw Refused(Refused::SignIn);
    Json texts = call.Body();
    texts.erase("access_token");
    texts.erase("userId");
    const Json data{{"s", texts}};
    if (call.rest.empty() || call.rest.size() > LongestName || !IsFit(data)) throw Refused(Refused::Unfit);
    if (!call.HasRoom() || !call.MayLeave(call.Bytes().size())) return Json::object();
    // Their accounts are none of the games': they count below 0.
    call.sql("insert into reports (account, event, time, name, system, core, data) values ($1, $2, $3, $4, $5, $6, $7) "
             "on conflict (account, event) do nothing",
             -id, HashOf(call.NewToken()), call.now, OneLine(call.rest, LongestName), "null", "null", data.dump());
    return Json::object();
}

} // namespace

void AddReports(Calls& calls) {
    for (const char* store : {"events/", "events/test/", "events/global/", "events/global/test/"})
        calls.Changes(store, TakeEvent, {.isReport = true});
    calls.Changes("web/method/CreateAccount", TakeWebAccount, {.anybody = true, .isSigned = false});
    calls.Changes("web/method/", TakeWebEvent, {.anybody = true, .isSigned = false});
}

} // namespace server
