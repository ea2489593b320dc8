#include "persistence/progress/deeds.h"

#include "engine/formats/message_pack.h"
#include "persistence/player/strings_block.h"
#include "persistence/saves_data.h"

#include <algorithm>
#include <map>
#include <string>

using engine::MessagePackReader;
using engine::Token;

// Where the clock, the device or the game itself changes a save: all fields that are marked `ByItself`, by the keys
// that lead there, such as "/Progress/Hearts".
static void AddMarked(const engine::Class& itsClass, const std::string& path, std::vector<std::string>& found) {
    for (const engine::Field& field : itsClass.Fields()) {
        if (field.key.empty()) continue;
        const std::string its = path + "/" + field.key;
        const engine::Type* type = field.type;
        while (type->item && type->kind != engine::Kind::Map) type = type->item;
        if (field.changesByItself)
            found.push_back(its);
        else if (type->record)
            AddMarked(type->record(), its, found);
    }
    for (const auto subClass : itsClass.subClasses) AddMarked(subClass(), path, found);
}

static const std::vector<std::string>& ChangesByItself() {
    static const std::vector<std::string> paths = [] {
        std::vector<std::string> found;
        AddMarked(engine::ClassOf<SavesData>(), "", found);
        for (const std::string_view counter : StringsBlock::ByItself)
            found.push_back("/SB/sbp/" + std::string(counter));
        return found;
    }();
    return paths;
}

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
    if (std::ranges::any_of(ChangesByItself(), isIn)) return in.Skip();
    if (path == Events && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) ReadEvent(in, deeds);
        return;
    }
    const auto isBelow = [&](std::string_view one) { return one.starts_with(below); };
    const bool isMixed = isBelow(Events) || std::ranges::any_of(ChangesByItself(), isBelow);
    if (isMixed && in.Current() == Token::List) {
        while (in.Next() != Token::ListEnd) Read(in, path, deeds);
        return;
    }
    if (in.Current() != Token::Map || !isMixed) {
        deeds.parts.emplace(path, Take(in));
        return;
    }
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
