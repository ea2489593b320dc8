#include "network/valleys.h"

#include "core/settings/general_settings.h"
#include "engine/crypto/crypto.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/web/door.h"
#include "engine/web/web.h"
#include "network/home_valley.h"
#include "persistence/local_storage.h"
#include "server/content.h"

#include <curl/curl.h>
#include <filesystem>
#include <thread>

namespace fs = std::filesystem;
using engine::Files::Read;

namespace {

std::string NameOf(std::string_view address) {
    const size_t begin = address.find("://") + 3;
    return std::string(address.substr(begin, address.size() - begin - 1));
}

std::string FolderOf(const std::string& house, const std::string& address) {
    std::string name = NameOf(address);
    for (char& c : name)
        if (!std::isalnum(uint8_t(c)) && c != '.' && c != '-') c = '_';
    return house + "/valleys/" + name;
}

// Before the first frame nobody else takes the answers.
engine::WebAnswer AskNow(engine::WebRequest request) {
    request.timeout = 4;
    request.confidential = true;
    const engine::WebCall call = engine::Web::Send(std::move(request));
    while (!call.Done()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        engine::Web::Deliver();
    }
    return call.Answer();
}

std::string Digest(const std::string& text) { return engine::ToHex(engine::Sha256(text)); }

// By which a valley shows that it is the one that has this player's garden: nobody else has the digest of his key.
struct Acquaintance {
    std::string player, digest, question = engine::SecretText();

    engine::WebRequest Ask(const std::string& address) const {
        const std::string body = R"({"uid": ")" + player + R"(", "question": ")" + question + R"("})";
        return {.method = "POST", .url = address + "v2/link.prove", .body = body, .timeout = 10};
    }
    bool IsProvedBy(const engine::WebAnswer& reply) const {
        return reply.body.find(Digest(digest + " proves " + question)) != reply.body.npos;
    }
};
constexpr const char* Stranger = "/stranger"; // lies in the folder of a valley where somebody else has answered

void Copy(const std::string& from, const std::string& to, bool everything) {
    for (const auto& file : fs::directory_iterator(from)) {
        const std::string name = file.path().filename();
        const bool isSave = name == "datamp.json" || name == "data.json";
        const bool isOthers = name == "valleys" || name == "valley" || name == "testers" || name.starts_with("valley.db") || name.starts_with("device_");
        if (isSave || (everything && !isOthers)) fs::copy(file.path(), to + "/" + name, fs::copy_options::recursive);
    }
}

// The game hasn't got its texts yet, but the valley's are part of the program.
std::string Say(const char* key, std::string_view filling = {}) {
    return server::Said(engine::Device::Language(), "arrival", key, filling);
}

} // namespace

// Whether a valley that didn't know the player's garden is his all the same: it may have lost what it knew.
static bool IsHis(const Valleys::Way& way, const Valleys::Ask& ask) {
    const std::optional<std::string> note = Read(way.folder + Stranger);
    if (!note) return false;
    const size_t gap = std::min(note->find(' '), note->size());
    const Acquaintance me{note->substr(0, gap), note->substr(std::min(gap + 1, note->size()))};
    const engine::WebAnswer reply = AskNow(me.Ask(way.address));
    if (reply.networkError) return false;
    const bool isProved = me.IsProvedBy(reply);
    const bool isHis = !isProved && ask({Say("Stranger", NameOf(way.address)), {Say("PlayWithout"), Say("ItIsMine")}}) == 1;
    if (isProved || isHis) engine::Files::Delete(way.folder + Stranger);
    return isHis;
}

Valleys::Question Valleys::IsRunning() { return {Say("Running"), {Say("ISee")}}; }

std::string Valleys::AddressOf(std::string_view typed) {
    std::string text(typed);
    while (!text.empty() && std::isspace(uint8_t(text.back()))) text.pop_back();
    if (text.find("://") == text.npos) text = "http://" + text;
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    char *whole = nullptr, *host = nullptr;
    const bool isOne = (text.starts_with("http://") || text.starts_with("https://")) &&
                       curl_url_set(url.get(), CURLUPART_URL, text.c_str(), 0) == CURLUE_OK &&
                       curl_url_get(url.get(), CURLUPART_HOST, &host, 0) == CURLUE_OK &&
                       curl_url_get(url.get(), CURLUPART_URL, &whole, 0) == CURLUE_OK &&
                       (std::string_view(host) == "localhost" || std::string_view(host).find_first_of(".:") != std::string_view::npos);
    std::string address = isOne ? whole : "";
    curl_free(whole);
    curl_free(host);
    if (!address.empty() && address.back() != '/') address += '/';
    return address;
}

std::optional<Valleys::Way> Valleys::Choose(const std::string& house, std::string_view typed, const Ask& ask) {
    const std::string note = house + "/valley";
    const Way home{"", house, true};
    if (typed == "home") {
        engine::Files::Delete(note);
        return home;
    }
    const std::string wanted = typed.empty() ? Read(note).value_or("") : std::string(typed);
    if (wanted.empty()) return home;
    const std::string address = AddressOf(wanted);
    if (address.empty()) {
        ask({Say("NoAddress", wanted), {Say("ISee")}});
        return {};
    }
    Way there{address, FolderOf(house, address), !typed.empty()};
    const std::string last = AddressOf(Read(note).value_or("")), lastFolder = last.empty() ? "" : FolderOf(house, last);
    const auto go = [&] {
        engine::Files::Write(note, address);
        return there;
    };
    if (fs::exists(there.folder)) {
        there.isHis = there.isHis || IsHis(there, ask);
        return go();
    }

    if (AskNow({.url = address + "v2/versions"}).Failed()) {
        ask({Say("NoAnswer", wanted), {Say("ISee")}});
        return {};
    }
    // Its address may have changed, or he was there when all valleys shared a folder. Only he can tell: a stranger would say so,
    // too, and get the keys of his garden.
    enum { TakeAlong, BeginAnew, KnowIt };
    int answer = BeginAnew;
    if (engine::Files::Exists(house + "/datamp.json") || !last.empty())
        answer = ask({Say("FirstTime", NameOf(address)), {Say("TakeAlong"), Say("BeginAnew"), Say("KnowIt")}});
    if (answer < 0) return {};
    if (answer == KnowIt && fs::exists(lastFolder)) {
        fs::rename(lastFolder, there.folder);
        return go();
    }
    const std::string part = there.folder + ".part"; // never half a copy
    fs::remove_all(part);
    fs::create_directories(part);
    if (answer != BeginAnew) Copy(house, part, answer == KnowIt);
    fs::rename(part, there.folder);
    return go();
}

// Those that come before the valley has proved itself wait. Where somebody else answers, the player is asked at the next start.
void Valleys::BewareOfOthers(const Way& way) {
    engine::Web::SetDoor(way.address, [way](Action<bool> open) {
        constexpr const char* CanProve = "ValleyProvesItself"; // an older one can't
        const std::string key = LocalStorage::GetGameToken();
        if (key.empty() || LocalStorage::GetLastSaveDate() <= 0) return open(true); // no garden of his lies there yet
        const Acquaintance me{LocalStorage::GetGameId(), Digest(key)};
        engine::Web::Send(me.Ask(way.address), [=](const engine::WebAnswer& reply) {
            const bool isProved = me.IsProvedBy(reply);
            if (isProved) engine::Preferences::SetInt(CanProve, 1);
            const bool isOlder = reply.status == 404 && !engine::Preferences::Has(CanProve);
            if (!isProved && !isOlder && !reply.networkError) engine::Files::Write(way.folder + Stranger, me.player + " " + me.digest);
            open(isProved || isOlder);
        });
    });
}

bool Valleys::IsShared() { return isHomeShared || (!HomeValley::IsRunning() && !GeneralSettings::givenServer.empty()); }
std::string Valleys::Name() { return IsShared() ? NameOf(GeneralSettings::givenServer) : ""; }
