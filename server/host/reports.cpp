#include "server/calls/calls.h"
#include "server/host/told.h"
#include "server/words.h"

#include <algorithm>
#include <atomic>
#include <openssl/evp.h>

// What the game tells its makers. Kept for 90 days, a row an event.
namespace server {
namespace {

constexpr int64_t KeptFor = int64_t(90) * 24 * 60 * 60 * 1000; // as texts say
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
    return Hex(digest, size);
}

void Keep(Call& call, int64_t account, const std::string& event, int64_t time, const std::string& name,
          const Json& told) {
    call.sql("insert into reports (account, event, time, name, system, core, data, told) values ($1, $2, $3, $4, '', "
             "'', '', $5) on conflict (account, event) do nothing",
             account, HashOf(event).substr(0, 16), time, name, Bytes{Fold(told)});
    // Now and then is often enough to look for what is too old, whoever told it, and for too many.
    static std::atomic<unsigned> count = 0;
    if (count++ % 100) return;
    call.sql("delete from reports where (account, event) in (select account, event from reports where time < $1 "
             "order by time limit 1000)",
             call.now - KeptFor);
    if (call.sql("select count(*) from reports where account = $1", account).Int() > MostReports)
        call.sql("delete from reports where account = $1 and time < (select min(time) from (select time from reports "
                 "where account = $1 order by time desc limit $2) as newest)",
                 account, MostReports);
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
    Json told;
    for (const char* part : {"sd", "cd", "ed"}) told[part] = event.value(part, Json());
    // A device whose clock is ahead tells of today, too: else that would be kept until its day has come.
    const int64_t time = std::min(call.Int("tse", 0, INT64_MAX / 1000) * 1000, call.now);
    // The same event comes again when its answer was lost; the core's part numbers them.
    const std::string key = name + event.value("tse", Json()).dump() + told["cd"].dump() + told["ed"].dump();
    Keep(call, call.account, key, time, name, told);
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
    Keep(call, -id, call.NewToken(), call.now, OneLine(call.rest, LongestName), {{"ed", data}});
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
