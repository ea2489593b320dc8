#include "server/calls.h"

#include <openssl/evp.h>

// What the game tells its makers. Kept for 90 days, a row an event.
namespace server {
namespace {

constexpr int64_t KeptFor = int64_t(90) * 24 * 60 * 60 * 1000;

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
    const Json& event = call.Body();
    const std::string name = call.Text("evn", 100);
    if (name.empty()) throw Refused(Refused::Unfit, "an event has a name");
    const auto part = [&event](const char* key) { return event.contains(key) ? event.at(key).dump() : "null"; };
    const int64_t time = call.Int("tse", 0, INT64_MAX / 1000) * 1000;
    // The same event comes again when its answer was lost; the core's part numbers them.
    const std::string key = HashOf(name + part("tse") + part("cd") + part("ed"));
    call.sql("insert into reports (account, event, time, name, system, core, data) values ($1, $2, $3, $4, $5, $6, $7) "
             "on conflict (account, event) do nothing",
             call.account, key, time, name, part("sd"), part("cd"), part("ed"));
    call.sql("delete from reports where account = $1 and time < $2", call.account, call.now - KeptFor);
    return Json::object();
}

} // namespace

void AddReports(Calls& calls) {
    for (const char* store : {"events/", "events/test/", "events/global/", "events/global/test/"})
        calls.Changes(store, TakeEvent);
}

} // namespace server
