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
    "/CB", // where people and cats stand: they walk about
    "/IAPHistoryBlock/maxPayment/nut",
    "/Progress/Hearts", // energy grows by the clock. What it costs and who gives it stands elsewhere, too
    "/Progress/HiddenObjectId", // the last room that is open: it follows from the quests, once somebody looks
    "/Progress/avcd",
    "/Progress/cscd",
    "/Progress/did",
    "/Progress/ied",
    "/Progress/ild",
    "/Progress/ivd",
    "/Progress/ivl",
    "/Progress/ivt",
    "/Progress/kav",
    "/Progress/lang",
    "/Progress/nhrt",
    "/Progress/pd",
    "/Progress/pf", // that energy grows, and the like
    "/Progress/ret",
    "/Progress/sic",
    "/Progress/st",
    "/Progress/sync",
    "/SB/m", // letters: they come by themselves
    "/SB/sbp/said", // what neighbours have said between the scenes, and when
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

static std::string_view Take(MessagePackReader& in) {
    const size_t begin = in.Begin();
    in.Skip();
    return in.Since(begin);
}

// Each run of an event is a part: it comes, goes and is forgotten by the calendar. Events without an end, like the
// small wishes, change by the clock, and what they give stands elsewhere, too.
static void ReadEvent(MessagePackReader& in, Parts& parts) {
    const size_t begin = in.Begin();
    std::string name, end;
    if (in.Current() != Token::Map) return in.Skip();
    while (in.Next() != Token::MapEnd) {
        std::string* const wanted = in.Text() == "i" ? &name : in.Text() == "e" ? &end : nullptr;
        in.Next();
        const std::string_view value = Take(in);
        if (wanted) *wanted = value;
    }
    if (!end.empty()) parts.emplace("event " + name + end, in.Since(begin));
}

static void Read(MessagePackReader& in, const std::string& path, Parts& parts) {
    const std::string below = path + "/";
    // A counter's key may be a path itself: "said/Finch.3".
    const auto isIn = [&](std::string_view one) { return below.starts_with(one) && below[one.size()] == '/'; };
    if (std::ranges::any_of(ChangesByItself, isIn)) return in.Skip();
    if (path == Events && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) ReadEvent(in, parts);
        return;
    }
    const auto isBelow = [&](std::string_view one) { return one.starts_with(below); };
    const bool isMixed = isBelow(Events) || std::ranges::any_of(ChangesByItself, isBelow);
    if (isMixed && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) Read(in, path, parts);
        return;
    }
    if (in.Current() != Token::Map || !isMixed) return void(parts.emplace(path, Take(in)));
    while (in.Next() != Token::MapEnd) {
        const std::string key = below + std::string(in.Text());
        in.Next();
        Read(in, key, parts);
    }
}

static Parts PartsOf(std::string_view save) {
    MessagePackReader in(save);
    in.Next();
    Parts parts;
    Read(in, "", parts);
    return parts;
}

bool HasPlayedBetween(std::string_view before, std::string_view now) {
    Parts then = PartsOf(before), today = PartsOf(now);
    const auto keepCommon = [](Parts& events, const Parts& others) {
        std::erase_if(events, [&](const auto& part) { return part.first[0] == 'e' && !others.contains(part.first); });
    };
    keepCommon(then, today);
    keepCommon(today, then);
    return then != today;
}
