#include "network/valleys.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "data/language/language.h"
#include "engine/crypto/crypto.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/formats/json.h"
#include "engine/web/door.h"
#include "engine/web/web.h"
#include "match3/levels/level_load_controller.h"
#include "network/api/constants_network.h"
#include "network/home_valley.h"
#include "network/server/which_garden.h"
#include "persistence/local_storage.h"
#include "server/content.h"
#include "server/host/addresses.h"
#include "services/native_dialog/native_dialog.h"
#include "story/scenarios/action_manager.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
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
    // With `at` another valley of this network can't have answered for the one at that address.
    bool IsProvedBy(const engine::WebAnswer& reply, const std::string& at = {}) const {
        const std::string where = at.empty() ? "" : " at " + at;
        return reply.body.find(Digest(digest + " proves " + question + where)) != reply.body.npos;
    }
};
constexpr const char* Stranger = "/stranger"; // lies in the folder of a valley where somebody else has answered
constexpr const char* Outside = "/outside";   // and in that of one until the player has stayed there
constexpr const char* HasLeft = "left";       // stands in it if he closed the game himself

// The visit for which this game was started.
struct Visit {
    std::string outside; // that file; none at home, or once he has stayed
    bool isFirst = false;
    double begin = 0;
} visit;

// A garden that was played in this house: at home, or in a valley.
struct Played {
    std::string folder;
    fs::file_time_type time;
};

// One of the preferences there, which aren't the game's yet.
std::string KeptIn(const std::string& folder, std::string_view name) {
    try {
        const std::string json = Read(folder + "/preferences.json").value_or("{}");
        engine::JsonReader reader(json);
        if (reader.Next() != engine::Token::Map) return {};
        while (reader.Next() != engine::Token::MapEnd) {
            const bool isIt = reader.Text().ends_with(name); // keys begin with the environment that they belong to
            if (reader.Next() == engine::Token::Text && isIt) return std::string(reader.Text());
            reader.Skip();
        }
    } catch (const engine::FormatError&) {
    }
    return {};
}

// The one that was played last comes first.
std::vector<Played> GardensIn(const std::string& house) {
    std::vector<Played> gardens;
    const auto add = [&gardens](const std::string& folder) {
        std::error_code missing;
        const auto played = fs::last_write_time(folder + "/datamp.json", missing);
        if (!missing) gardens.push_back({folder, played});
    };
    add(house);
    std::error_code none;
    for (const auto& valley : fs::directory_iterator(house + "/valleys", none))
        if (valley.path().extension() != ".part") add(valley.path());
    std::ranges::sort(gardens, std::greater(), &Played::time);
    return gardens;
}

// Those that the valley there can prove to know; of copies the one that was played last.
std::vector<Played> KnownTo(const std::string& address, const std::vector<Played>& gardens) {
    std::vector<Played> known;
    std::vector<std::string> keys;
    for (const Played& garden : gardens) {
        const std::string player = KeptIn(garden.folder, "game_id"), key = KeptIn(garden.folder, "game_token");
        if (player.empty() || key.empty() || std::ranges::count(keys, key)) continue;
        const Acquaintance me{player, Digest(key)};
        if (!me.IsProvedBy(AskNow(me.Ask(address)), NameOf(address))) continue;
        known.push_back(garden);
        keys.push_back(key);
    }
    return known;
}

void Copy(const std::string& from, const std::string& to, bool everything) {
    for (const auto& file : fs::directory_iterator(from)) {
        const std::string name = file.path().filename();
        const bool isSave = name == "datamp.json" || name == "data.json";
        const bool isOthers = name == "valleys" || name == "valley" || name == "testers" ||
                              name.starts_with("valley.db") || name.starts_with("device_");
        if (isSave || (everything && !isOthers)) fs::copy(file.path(), to + "/" + name, fs::copy_options::recursive);
    }
}

// The game hasn't got its texts yet, but the valley's are part of the program.
std::string Say(const char* key, std::string_view filling = {}) {
    return server::Said(engine::Device::Language(), "arrival", key, filling);
}

// "day 9"; nothing while no valley has taken its save.
std::string DayOf(const Played& garden) {
    const std::string gains = KeptIn(garden.folder, SharedSave::DayKey), day = gains.substr(0, gains.find(' '));
    return day.empty() ? "" : Say("Day", day);
}

// "192.168.1.5:8077", as a valley's folder tells it
std::string PlaceOf(const std::string& folder) {
    std::string place = fs::path(folder).filename();
    const size_t port = place.rfind('_');
    if (port != place.npos && place.find_first_not_of("0123456789", port + 1) == place.npos) place[port] = ':';
    return place;
}

// "192.168.1.5:8077 · day 9"
std::string Describe(const Played& garden, const std::string& house) {
    const std::string place = garden.folder == house ? Say("Home") : PlaceOf(garden.folder);
    const std::string day = DayOf(garden);
    return day.empty() ? place : place + " · " + day;
}

// Of the valley where this game plays.
bool hasProved = false;  // it knows the player's garden
bool isBelieved = false; // the player says that it is his
bool isAsked = false;    // he was asked whether it is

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
    const bool isHis =
        !isProved && ask({Say("Stranger", NameOf(way.address)), {Say("PlayWithout"), Say("ItIsMine")}}) == 1;
    if (isProved || isHis) engine::Files::Delete(way.folder + Stranger);
    isAsked = !isProved;
    return isHis;
}

Valleys::Question Valleys::IsRunning() { return {Say("Running"), {Say("ISee")}}; }

std::string Valleys::AddressOf(std::string_view typed) {
    std::string text(typed);
    while (!text.empty() && std::isspace(uint8_t(text.back()))) text.pop_back();
    // Valleys outside the house are only reached by https, which few players type.
    if (text.find("://") == text.npos)
        text = (engine::Web::LeadsIntoHouse("http://" + text) ? "http://" : "https://") + text;
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    char *whole = nullptr, *host = nullptr;
    const bool isOne =
        (text.starts_with("http://") || text.starts_with("https://")) &&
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

// Few players type the port that valleys have, unless their host has chosen another one.
static std::string WithUsualPort(const std::string& address) {
    const bool hasNone = address.starts_with("http://") && NameOf(address).find_first_of(":/") == std::string::npos;
    return hasNone ? "http://" + NameOf(address) + ":8077/" : address;
}

// Other sites have pages, some of them at every address.
static bool Answers(const std::string& address) {
    const engine::WebAnswer reply = AskNow({.url = address + "v2/versions"});
    return !reply.Failed() && reply.body.starts_with('{');
}

// Puts into the new valley's folder what the player brings along. False if he'd rather not come.
static bool Arrive(const Valleys::Way& there, const std::string& house, const Valleys::Ask& ask) {
    const std::string part = there.folder + ".part"; // copied there first, so that the folder never holds half a garden
    fs::remove_all(part);
    fs::create_directories(part);
    const std::vector<Played> gardens = GardensIn(house);
    enum { TakeAlong, BeginAnew, KnowIt };
    int answer = BeginAnew;
    if (!gardens.empty()) {
        const std::string day = DayOf(gardens.front()),
                          along = Say("TakeAlong") + (day.empty() ? "" : " (" + day + ")");
        answer = ask({Say("FirstTime", NameOf(there.address)), {along, Say("BeginAnew"), Say("KnowIt")}});
    }
    if (answer < 0) return false;
    if (answer == TakeAlong) Copy(gardens.front().folder, part, false);
    if (answer == KnowIt) {
        // He was there under another address, or when all valleys shared a folder. He has to say so first: a stranger
        // could pass on the question to the valley that knows the garden, and then get its keys.
        const std::vector<Played> known = KnownTo(there.address, gardens);
        std::vector<Played> choice = known.empty() ? gardens : known;
        choice.resize(std::min<size_t>(choice.size(), 4)); // the window has room for four
        size_t chosen = 0;
        if (choice.size() > 1) {
            Valleys::Question question{Say("Which"), {}};
            for (const Played& garden : choice) question.buttons.push_back(Describe(garden, house));
            question.buttons.push_back(Say("BeginAnew"));
            const int which = ask(question);
            if (which < 0) return false;
            chosen = size_t(which);
        }
        if (chosen < choice.size()) {
            const std::string& folder = choice[chosen].folder;
            // With the keys of another valley its host could open the garden there.
            if (known.empty() || folder == house) {
                Copy(folder, part, !known.empty());
            } else { // the valley itself has moved to another address
                fs::remove_all(part);
                fs::rename(folder, part);
            }
        }
    }
    fs::rename(part, there.folder);
    return true;
}

// The same on a device that may have no room for it.
static bool MayArrive(const Valleys::Way& there, const std::string& house, const Valleys::Ask& ask) {
    try {
        return Arrive(there, house, ask);
    } catch (const fs::filesystem_error& error) {
        if (engine::Files::Exists(there.folder)) return true; // a second window was quicker, and plays there now
        std::puts(error.what());
        const bool isFull = error.code() == std::errc::no_space_on_device || error.code().value() == EDQUOT;
        ask({Say(isFull ? "IsFull" : "MayNotWrite"), {Say("ISee")}});
        return false;
    }
}

// Whether the last visit broke off, was the first one, or is to be had again at once: he may have found no way to play.
static bool WasShort(const std::string& outside) {
    const std::optional<std::string> note = Read(outside);
    std::error_code none;
    return note && (*note != HasLeft ||
                    fs::file_time_type::clock::now() - fs::last_write_time(outside, none) < std::chrono::minutes(10));
}

// The valley whose garden was played last. Empty at home, and where the folder doesn't tell the whole address.
static std::string LastAddress(const std::string& house) {
    const std::vector<Played> gardens = GardensIn(house);
    if (gardens.empty() || gardens.front().folder == house) return {};
    const std::string place = PlaceOf(gardens.front().folder);
    return place.find('_') == place.npos ? Valleys::AddressOf(place) : "";
}

std::optional<Valleys::Way> Valleys::Choose(const std::string& house, std::string_view typed, const Ask& ask) {
    const std::string note = house + "/valley";
    const Way home{"", house, true};
    if (typed == "home") {
        engine::Files::Delete(note);
        return home;
    }
    const std::optional<std::string> wanted = typed.empty() ? Read(note) : std::string(typed);
    if (!wanted) return home;
    std::string address = AddressOf(*wanted);
    const auto wasThere = [&house](const std::string& place) { return engine::Files::Exists(FolderOf(house, place)); };
    // A note leads to where he has a garden, or it is damaged.
    if (typed.empty() && (address.empty() || !wasThere(address))) address = LastAddress(house);
    if (address.empty()) {
        ask({Say("NoAddress", *wanted), {Say("ISee")}});
        if (!typed.empty()) return {};
        engine::Files::Delete(note); // or it would keep him out at each start
        return home;
    }
    if (const std::string usual = WithUsualPort(address);
        usual != address && !wasThere(address) && (wasThere(usual) || Answers(usual)))
        address = usual;
    const bool isFirst = !wasThere(address);
    Way there{address, FolderOf(house, address), isFirst};
    // Whatever a valley does to keep a player from playing, it doesn't keep him.
    if (typed.empty() && WasShort(there.folder + Outside)) {
        const int answer = ask({Say("ShortVisit", NameOf(address)), {NameOf(address), Say("Home")}});
        if (answer < 0) return {};
        if (answer == 1) {
            engine::Files::Delete(note);
            return home;
        }
    }
    if (!there.isHis) {
        there.isHis = IsHis(there, ask);
    } else if (!Answers(address)) {
        ask({Say("NoAnswer", *wanted), {Say("ISee")}});
        return {};
    } else if (!MayArrive(there, house, ask)) {
        return {};
    }
    engine::Files::Write(note, address);
    visit = {there.folder + Outside, isFirst};
    return there;
}

void Valleys::SetsOut() {
    visit.begin = Clock::RealNow();
    if (!visit.outside.empty()) engine::Files::Write(visit.outside, "");
}

// Whatever else shows that somebody plays, a valley's content could pretend; it could also hurry the game's own clock.
bool Valleys::HasStayed() {
    if (Clock::RealNow() - visit.begin < LongEnough) return false;
    if (!visit.outside.empty()) engine::Files::Delete(std::exchange(visit.outside, {}));
    return true;
}

void Valleys::Leaves() {
    if (!visit.outside.empty() && !visit.isFirst) engine::Files::Write(visit.outside, HasLeft);
}

static bool IsInLevelOrScene() {
    using Assets::Scripts::Cutscene::ActionManager;
    using Match3Engine::LevelLoadController;
    return ActionManager::IsPlaying() || SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE ||
           (LevelLoadController::HasInstance() && LevelLoadController::Instance()->IsPlaying());
}

// Stands over all windows, so it waits for a moment that costs nothing.
static void AskInGame(const Valleys::Way& way) {
    if (isAsked || !GameController::HasInstance() || !Game()->GameStarted() || IsInLevelOrScene())
        return; // the next answer asks again
    isAsked = true;
    const auto say = [&way](const char* key) {
        return server::Said(NameOf(Language::CurrentLanguage()), "arrival", key, NameOf(way.address));
    };
    const auto onAnswer = [way](bool playsWithout) {
        if (playsWithout) return;
        isBelieved = true;
        engine::Files::Delete(way.folder + Stranger);
    };
    NativeDialog::Show(Language::Get("Game.Name", "Predefined"), say("Stranger"), say("PlayWithout"), say("ItIsMine"),
                       Action<bool>(onAnswer));
}

// Requests that come before the valley has proved itself wait.
void Valleys::BewareOfOthers(const Way& way) {
    isBelieved = way.isHis;
    engine::Web::SetDoor(way.address, [way](Action<bool> open) {
        constexpr const char* CanProve = "ValleyProvesItself"; // set once it has: an older valley can't
        const std::string key = LocalStorage::GetGameToken();
        if (key.empty() || LocalStorage::GetLastSaveDate() <= 0) return open(true); // no garden of his lies there yet
        const Acquaintance me{LocalStorage::GetGameId(), Digest(key)};
        engine::Web::Send(me.Ask(way.address), [=](const engine::WebAnswer& reply) {
            hasProved = me.IsProvedBy(reply);
            if (hasProved) {
                engine::Preferences::SetInt(CanProve, 1);
                isBelieved = isAsked = false; // another valley that comes to this address later is asked about anew
            }
            const bool isOlder = reply.status == 404 && !engine::Preferences::Has(CanProve);
            const bool isFine = hasProved || isOlder || (isBelieved && !reply.networkError);
            open(isFine);
            if (isFine || reply.networkError) return;
            engine::Files::Write(way.folder + Stranger, me.player + " " + me.digest); // the next start asks, too
            AskInGame(way);
        });
    });
}

bool Valleys::HasProvedItself() { return hasProved; }
bool Valleys::IsShared() { return isHomeShared || (!HomeValley::IsRunning() && !GeneralSettings::givenServer.empty()); }
std::string Valleys::AddressForOthers() {
    const std::string address = ConstantsNetwork::GetBaseURL();
    if (HomeValley::IsRunning() || !manners.isOpen || !engine::Web::IsThisMachine(address)) return address;
    const std::vector<std::string> here = server::AddressesHere();
    const size_t host = address.find("://") + 3;
    return here.empty() ? address
                        : address.substr(0, host) + here[0] + address.substr(address.find_first_of(":/", host));
}
std::string Valleys::Name() { return IsShared() ? NameOf(GeneralSettings::givenServer) : ""; }
