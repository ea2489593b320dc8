#include "persistence/progress/deeds.h"

#include "engine/formats/message_pack.h"

#include <algorithm>
#include <map>
#include <string>

using engine::MessagePackReader;
using engine::Token;

// Where the clock, the device or the game itself changes a save. What is missing here costs a question too many, and
// what is here too much costs somebody's garden.
static constexpr std::string_view ChangesByItself[] = {
    "/AH/lct",
    "/ATD",                         // what was reported of lessons
    "/CB",                          // where people and cats stand: they walk about
    "/IAPHistoryBlock/activeOffer", // offers come and go. What was bought stands elsewhere, too
    "/IAPHistoryBlock/maxPayment/nut",
    "/IAPHistoryBlock/multiOffer",
    "/IAPHistoryBlock/serverOffer",
    "/IAPHistoryBlock/softBank",
    "/IAPHistoryBlock/viewedOffers",
    "/LSD/lst",
    "/OF",
    "/Progress/HOEnterData/hossd", // the next room is drawn whenever somebody looks
    "/Progress/HOEnterData/pmi",
    "/Progress/Hearts",         // energy grows by the clock. What it costs and who gives it stands elsewhere, too
    "/Progress/HiddenObjectId", // the last room that is open: it follows from the quests, once somebody looks
    "/Progress/avcd",
    "/Progress/cav", // which version ran last
    "/Progress/civ",
    "/Progress/cscd",
    "/Progress/did",
    "/Progress/ff", // lessons begin by themselves
    "/Progress/ied",
    "/Progress/ild",
    "/Progress/ivd",
    "/Progress/ivl",
    "/Progress/ivt",
    "/Progress/kav",
    "/Progress/lang",
    "/Progress/lpHO",
    "/Progress/nhrt",
    "/Progress/pHOm",
    "/Progress/pd",
    "/Progress/pf", // that energy grows, and the like
    "/Progress/ret",
    "/Progress/selectedHO",
    "/Progress/sic",
    "/Progress/st",
    "/Progress/sync",
    "/Progress/uhpv",
    "/Progress/uinf", // which news was seen
    "/SB/m",          // letters: they come by themselves
    "/SB/sbp/LastLessonDate",
    "/SB/sbp/LettersRead",
    "/SB/sbp/NewLook",
    "/SB/sbp/TeamWallSeen",
    "/SB/sbp/TeamsInvitation",
    "/SB/sbp/said", // what neighbours have said between the scenes, and when
    "/SB/sf",
    "/SE/l/d/ed/hossd",
    "/SE/l/d/ed/pmi",
    "/SE/l/d/lp",
    "/SE/l/d/lpm",
    "/SE/l/d/sd",
    "/SE/l/f", // which windows and icons of an event were seen
    "/SE/l/prefs",
    "/SE/l/u/ps", // the fair's standings: rooms bring the points, and others play, too
    "/TB",
    "/TeamData", // the valley tells it
    "/Tracker",
    "/Version",
    "/VersionX",
    "/ab",
    "/abd",
    "/bv",
    "/sceneSaveDatas/CB",
};
static constexpr std::string_view Events = "/SE/l";

using Parts = std::multimap<std::string, std::string_view>; // of a save, by their keys

struct Deeds {
    Parts parts;
    std::map<std::string, Parts> events; // each run that has begun and isn't over
};

static std::string_view Take(MessagePackReader& in) {
    const size_t begin = in.Begin();
    in.Skip();
    return in.Since(begin);
}

static void Read(MessagePackReader& in, const std::string& path, Deeds& deeds);

// An event's run comes, goes and is forgotten by the calendar. Events without an end, like the small wishes, change by
// the clock, and what they give stands elsewhere, too.
static void ReadEvent(MessagePackReader& in, Deeds& deeds) {
    Deeds event;
    Read(in, std::string(Events), event);
    const auto value = [&](const char* key) {
        const auto found = event.parts.find(key);
        return found == event.parts.end() ? std::string() : std::string(found->second);
    };
    const std::string end = value("/SE/l/e");
    if (!end.empty() && !value("/SE/l/s").empty()) deeds.events.emplace(value("/SE/l/i") + end, event.parts);
}

static void Read(MessagePackReader& in, const std::string& path, Deeds& deeds) {
    const std::string below = path + "/";
    // A counter's key may be a path itself: "said/Finch.3".
    const auto isIn = [&](std::string_view one) { return below.starts_with(one) && below[one.size()] == '/'; };
    if (std::ranges::any_of(ChangesByItself, isIn)) return in.Skip();
    if (path == Events && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) ReadEvent(in, deeds);
        return;
    }
    const auto isBelow = [&](std::string_view one) { return one.starts_with(below); };
    const bool isMixed = isBelow(Events) || std::ranges::any_of(ChangesByItself, isBelow);
    if (isMixed && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) Read(in, path, deeds);
        return;
    }
    if (in.Current() != Token::Map || !isMixed) return void(deeds.parts.emplace(path, Take(in)));
    while (in.Next() != Token::MapEnd) {
        const std::string key = below + std::string(in.Text());
        in.Next();
        Read(in, key, deeds);
    }
}

static Deeds DeedsIn(std::string_view save) {
    MessagePackReader in(save);
    in.Next();
    Deeds deeds;
    Read(in, "", deeds);
    return deeds;
}

bool HasPlayedBetween(std::string_view before, std::string_view now) {
    const Deeds then = DeedsIn(before), today = DeedsIn(now);
    return then.parts != today.parts || std::ranges::any_of(then.events, [&](const auto& event) {
               const auto same = today.events.find(event.first);
               return same != today.events.end() && same->second != event.second;
           });
}
