/*
 * Checks how described records turn into MessagePack saves, plain JSON and content, and come back.
 * Describe names the fields, keys and form of a struct, and both writing and reading go by it. The
 * save tests compare bytes in hex, so a changed key, order or form shows up. Broken structure
 * throws FormatError; an unknown or unfit value costs only itself, except in content, where an
 * unfit one throws with its line and column.
 */
#include "engine/base/log.h"
#include "engine/crypto/crypto.h"
#include "engine/formats/json.h"
#include "engine/formats/records.h"
#include "support/bytes.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The gap before 5 tells number and position apart: a save of Spade must hold 05.
enum class Tool { None, Rake, Spade = 5 };
void Describe(EnumNames<Tool>& e) { e.Add("None", Tool::None).Add("Rake", Tool::Rake).Add("Spade", Tool::Spade); }

// One field of each kind that saves know.
struct Everything {
    int whole = 0;
    int64_t large = 0;
    float fraction = 0;
    bool flag = false;
    std::string text;
    Tool tool = Tool::None;
    double precise = 0;
    std::vector<int> list;
    OrderedMap<int, int> map;
    std::optional<std::string> maybe;
    Shared<Everything> inner;
    int always = -1, never = 0, cyrillic = 0, unset = -1, unkeyed = 3;

    static void Describe(ClassInfo<Everything>& c) {
        c.Field("whole", &Everything::whole).Key("w");
        c.Field("large", &Everything::large).Key("l");
        c.Field("fraction", &Everything::fraction).Key("f");
        c.Field("flag", &Everything::flag).Key("b");
        c.Field("text", &Everything::text).Key("t");
        c.Field("tool", &Everything::tool).Key("e").As<int>();
        c.Field("precise", &Everything::precise).Key("d");
        c.Field("list", &Everything::list).Key("v");
        c.Field("map", &Everything::map).Key("m");
        c.Field("maybe", &Everything::maybe).Key("o");
        c.Field("inner", &Everything::inner).Key("i");
        c.Field("always", &Everything::always).Key("a", Write::Always);
        // Left out when writing, but still read when a save has it.
        c.Field("never", &Everything::never).Key("pc", Write::Never);
        // This key is the Cyrillic letter, bytes d1 81, and differs from the Latin c of the next
        // field.
        c.Field("cyrillic", &Everything::cyrillic).Key("с");
        c.Field("unset", &Everything::unset).Key("c");
        FIELDS(c, unkeyed);
    }
};

struct Quest {
    int id = 0;
    Tool state = Tool::None;
    static void Describe(ClassInfo<Quest>& c) {
        // Both fields share one number, each with its own shift and mask: id 300 and state 2 make
        // 300 * 16 + 2 = 4802, hex 12c2. The masks leave room for ids up to 4095 and states up to
        // 15.
        c.Form(SaveForm::PackedInt);
        c.Field("id", &Quest::id).Packed(0, 4, 4095);
        c.Field("state", &Quest::state).Packed(0, 0, 15);
    }
};

struct Building {
    int id = 0, skin = -1, bought = -1;
    static void Describe(ClassInfo<Building>& c) {
        // The record becomes an array without keys, so a field is known by its place alone: {7, 2,
        // 3} is 93 07 02 03. Changing a place would change the meaning of existing saves.
        c.Form(SaveForm::PackedArray);
        c.Field("id", &Building::id).Packed(0);
        c.Field("skin", &Building::skin).Packed(1);
        c.Field("bought", &Building::bought).Packed(2);
    }
};

struct Dice;
struct EventItem {
    int end = 0;
    virtual ~EventItem() = default;
    static void Describe(ClassInfo<EventItem>& c) {
        // A tagged record is an array of two, the id and the map of fields: 92 0a and a map for
        // Dice. Reading finds the class by its id among the subclasses listed here.
        c.Form(SaveForm::Tagged);
        c.SubClass<Dice>();
        c.Field("end", &EventItem::end).Key("e");
    }
};
struct Dice : EventItem {
    int rolls = 0;
    static void Describe(ClassInfo<Dice>& c) {
        c.Base<EventItem>();
        c.Form(SaveForm::Tagged);
        c.Id(10);
        c.Field("rolls", &Dice::rolls).Key("r");
    }
};
// Has no id and isn't listed by EventItem, so the writer can't tag it.
struct Unlisted : EventItem {
    static void Describe(ClassInfo<Unlisted>& c) {
        c.Base<EventItem>();
        c.Form(SaveForm::Tagged);
    }
};

struct Town {
    std::vector<Quest> quests;
    std::vector<Building> buildings;
    std::vector<Shared<EventItem>> events;
    Shared<Dice> dice;
    static void Describe(ClassInfo<Town>& c) {
        c.Field("quests", &Town::quests).Key("q");
        c.Field("buildings", &Town::buildings).Key("b");
        c.Field("events", &Town::events).Key("e");
        c.Field("dice", &Town::dice).Key("d");
    }
};

// Older saves had texts in place of both; a skin that was one is forgotten, a session starts anew.
struct Skin {
    int id = 0;
    static void Describe(ClassInfo<Skin>& c) {
        // Lets a text in place of a Skin read as none. Session lacks this and comes back new, with
        // id 7.
        c.MayBeNone();
        c.Field("id", &Skin::id).Key("i");
    }
};
struct Session {
    int id = 7;
    static void Describe(ClassInfo<Session>& c) { c.Field("id", &Session::id).Key("i"); }
};
struct Look {
    std::vector<Shared<Skin>> skins;
    Shared<Session> session;
    static void Describe(ClassInfo<Look>& c) {
        c.Field("skins", &Look::skins).Key("k");
        c.Field("session", &Look::session).Key("s");
    }
};

// Keeps a list for the save and a map for the game.
struct History {
    std::vector<int> saved;
    std::unordered_map<int, bool> known;
    // Clears first, so that writing twice doesn't double the list. Just the ids are saved: after
    // reading, Index sets each to true, whatever the map held before.
    void Fill() {
        saved.clear();
        for (const auto& entry : known) saved.push_back(entry.first);
    }
    void Index() {
        for (const int id : saved) known[id] = true;
    }
    static void Describe(ClassInfo<History>& c) {
        c.Field("saved", &History::saved).Key("s");
        c.BeforeWrite(&History::Fill);
        c.AfterRead(&History::Index);
    }
};

template <class T> T Read(std::string_view hex) {
    T value;
    FromMessagePack(Bytes(hex), value);
    return value;
}

} // namespace

TEST(Save, LeavesOutDefaults) {
    // Left: an empty list and map, a double 0, and what is always written.
    Everything record;
    record.never = 7;
    // 85 is a map of five entries. What gets left out is zero, not the constructor's value: unset
    // is -1 and is written as ff, but once it is 0 it is left out and reads as -1 again.
    EXPECT_EQ(ToHex(ToMessagePack(record)), ToHex(Bytes("85 a164 cb0000000000000000 a176 90 a16d 80 a161 ff a163 ff")));
    record.unset = 0;
    const Everything back = Read<Everything>(ToHex(ToMessagePack(record)));
    EXPECT_EQ(back.unset, -1); // a default that was left out is the constructor's value again
    EXPECT_EQ(back.never, 0);
    EXPECT_FALSE(back.inner);
}

TEST(Save, WritesAndReadsEveryKind) {
    Everything record;
    record.whole = 300;
    record.large = -5'000'000'000;
    record.fraction = 1.5f;
    record.flag = true;
    record.text = "é";
    record.tool = Tool::Spade;
    record.list = {1, 2};
    record.map[70000] = 1;
    record.map[-1] = 2;
    record.maybe = "m";
    record.always = 0;
    record.cyrillic = 1;
    record.inner = MakeShared<Everything>();
    record.inner->list = {9};
    // 8e stands for 14 entries in the order of Describe; never and unkeyed aren't among them.
    // always is there although it is 0, the tool is its number 05, and the map keeps 70000 before
    // -1, as they were put in.
    const std::string expected = "8e"
                                 "a177 cd012c a16c d3fffffffed5fa0e00 a166 ca3fc00000 a162 c3 a174 a2c3a9 a165 05"
                                 "a164 cb0000000000000000 a176 920102 a16d 82ce0001117001ff02 a16f a16d"
                                 "a169 85a164cb0000000000000000a1769109a16d80a161ffa163ff"
                                 "a161 00 a2d181 01 a163 ff";
    EXPECT_EQ(ToHex(ToMessagePack(record)), ToHex(Bytes(expected)));
    const Everything back = Read<Everything>(expected);
    EXPECT_EQ(ToHex(ToMessagePack(back)), ToHex(Bytes(expected)));
    EXPECT_EQ(back.tool, Tool::Spade);
    EXPECT_EQ(back.map.begin()->first, 70000);
    EXPECT_EQ(back.inner->list, std::vector<int>{9});
}

TEST(Save, ReadsOverWhatItDoesNotKnow) {
    // Unknown keys of every shape, a field that is never written, map keys as texts.
    const auto record =
        Read<Everything>("86 a178 82a16190a162c0 a17a 9201ca00000000 a27063 05 a16d 81a2313203 a169 c0 a177 07");
    EXPECT_EQ(record.never, 5);
    EXPECT_EQ(record.map.at(12), 3);
    EXPECT_FALSE(record.inner);
    EXPECT_EQ(record.whole, 7);
    // A null resets a number, and an unfit value costs only itself.
    const auto odd = Read<Everything>("84 a163 c0 a177 a3616263 a176 05 a174 a178");
    EXPECT_EQ(odd.unset, 0);
    EXPECT_EQ(odd.whole, 0);
    EXPECT_EQ(odd.text, "x");
    // A null for the whole record leaves a new one with the constructor's values, and at the top
    // it even fills an empty Shared.
    EXPECT_EQ(Read<Everything>("c0").unset, -1);
    Shared<Everything> none;
    FromMessagePack(Bytes("c0"), none);
    EXPECT_TRUE(none);
}

TEST(Save, RefusesBrokenBytes) {
    // In turn: nothing at all, a map without its entry, a key without a value, one entry of two, a
    // byte too many, and null as a key.
    for (const char* hex : {"", "81", "81a177", "82a17701", "81a17701 00", "81 c0 01"})
        EXPECT_THROW(Read<Everything>(hex), FormatError) << hex;
    // These events are arrays, but not of an id and a map: an empty one, a single number, a text
    // for the id, and three elements.
    for (const char* hex : {"81 a165 91 90", "81 a165 91 9101", "81 a165 91 92a161 80", "81 a165 91 930a8000"})
        EXPECT_THROW(Read<Town>(hex), FormatError) << hex;
}

TEST(Save, PacksSmallRecords) {
    Town town;
    town.quests = {{300, Tool(2)}};
    town.buildings = {{7, 2, 3}};
    const std::string expected = "83 a171 91 cd12c2 a162 91 93070203 a165 90";
    EXPECT_EQ(ToHex(ToMessagePack(town)), ToHex(Bytes(expected)));
    const Town back = Read<Town>(expected);
    EXPECT_EQ(back.quests[0].id, 300);
    EXPECT_EQ(back.quests[0].state, Tool(2));
    EXPECT_EQ(back.buildings[0].bought, 3);

    // One number is the first element; a fourth element means nothing; null is a new record.
    const Town odd = Read<Town>("82 a162 93 07 9407020309 c0 a171 91c0");
    EXPECT_EQ(odd.buildings[0].id, 7);
    EXPECT_EQ(odd.buildings[0].skin, -1);
    EXPECT_EQ(odd.buildings[1].bought, 3);
    EXPECT_EQ(odd.buildings[2].id, 0);
    EXPECT_EQ(odd.quests[0].id, 0);
}

TEST(Save, BringsSubClassesBack) {
    Town town;
    auto dice = MakeShared<Dice>();
    dice->end = 5;
    dice->rolls = 6;
    // The same dice stand in two places and are written out in full in both; the empty pointer
    // becomes c0.
    town.events = {dice, {}};
    town.dice = dice;
    const std::string expected = "84 a171 90 a162 90 a165 92 920a82a16505a17206 c0 a164 920a82a16505a17206";
    EXPECT_EQ(ToHex(ToMessagePack(town)), ToHex(Bytes(expected)));

    ExpectedErrors errors;
    const Town back = Read<Town>(expected);
    ASSERT_TRUE(back.events[0].As<Dice>());
    EXPECT_EQ(back.events[0].As<Dice>()->rolls, 6);
    EXPECT_EQ(back.events[0]->end, 5);
    EXPECT_FALSE(back.events[1]);
    EXPECT_FALSE(back.dice); // Dice lists no classes that may stand in its place
    EXPECT_EQ(errors.Take(), "Cann't find subclass by id\n");

    // The second event has the id 63 in hex, which EventItem doesn't list. It is lost, but its
    // fields are stepped over so that the quests behind it can be read. The packed quest 05 has id
    // 0 and state 5.
    const Town odd = Read<Town>("82 a165 92 81a16503 926382a16101a16290 a171 9105");
    EXPECT_EQ(odd.events[0]->end, 3); // without a tag: the declared class
    EXPECT_FALSE(odd.events[1]);
    EXPECT_EQ(odd.quests[0].state, Tool(5)); // the rest is still read
    EXPECT_EQ(errors.Take(), "Cann't find subclass by id\n");

    town = {};
    // The missing id costs one line in the log, and the list keeps its length.
    town.events = {MakeShared<Unlisted>()};
    const Town kept = Read<Town>(ToHex(ToMessagePack(town)));
    EXPECT_EQ(kept.events.size(), 1u);
    EXPECT_EQ(errors.Take(), "Cann't find id by subclass\n");
}

TEST(Save, TakesTextsOfOlderVersions) {
    const Look look = Read<Look>("82 a16b 93a162c081a16905 a173 a178");
    ASSERT_EQ(look.skins.size(), 3u);
    EXPECT_FALSE(look.skins[0] || look.skins[1]);
    EXPECT_EQ(look.skins[2]->id, 5);
    EXPECT_EQ(look.session->id, 7);
}

TEST(Save, RunsHooks) {
    History history;
    history.known[4] = true;
    EXPECT_EQ(ToHex(ToMessagePack(history)), "81a1739104");
    EXPECT_TRUE(Read<History>("81a1739104").known[4]);
}

// ---- Plain JSON

namespace {

struct Score {
    float best = 0;
    int level = 1;
    std::optional<int> used;
    OrderedMap<Tool, int> tools{{Tool::Rake, 1}};
    std::vector<int> modes{1, 2};
    Vector2 place;
    JsonValue extra;
    Shared<Score> last;
    std::string mail;
    static void Describe(ClassInfo<Score>& c) {
        FIELDS(c, best);
        c.Field("level", &Score::level).Key("lvl", Write::Always);
        FIELDS(c, used, tools, modes, place, extra, last);
        c.Field("mail", &Score::mail).Key("mail"); // left out when empty
    }
};

} // namespace

TEST(Save, KeepsForeignValuesAsTheyAre) {
    JsonValue value{R"({"a":[1,2.5,"x",null,{}],"b":true})"};
    const std::string expected = "82 a161 95 01 cb4004000000000000 a178 c0 80 a162 c3";
    EXPECT_EQ(ToHex(ToMessagePack(value)), ToHex(Bytes(expected)));
    EXPECT_EQ(Read<JsonValue>(expected).json, value.json);
    // What can't be read as JSON is saved as null, without an exception.
    value.json = "{broken";
    EXPECT_EQ(ToMessagePack(value), Bytes("c0"));
}

TEST(PlainJson, FollowsTheTable) {
    Score score;
    score.extra.json = R"({"z":[1,2.5],"a":null})";
    EXPECT_EQ(ToJson(score),
              R"({"best":0.0,"lvl":1,"used":null,"tools":{"Rake":1},"modes":[1,2],"place":{"x":0.0,"y":0.0},)"
              R"("extra":{"z":[1,2.5],"a":null},"last":null})");
    // By name, level stands in place of its key lvl, and the empty mail is written too, which the
    // keyed style leaves out.
    EXPECT_EQ(ToJson(score, RecordStyle::JsonByName).substr(0, 21), R"({"best":0.0,"level":1)");
    EXPECT_NE(ToJson(score, RecordStyle::JsonByName).find(R"("mail":"")"), std::string::npos);

    // Reads into a record that is already filled. lvl comes as a text and still gives 12, x is
    // unknown and skipped, and used becomes 0, which differs from none. The list is replaced,
    // while the map keeps its Rake.
    FromJson(R"({"tools":{"Spade":3},"modes":[7],"extra":{"z":[1,2.5],"a":null},"lvl":"12","best":3,"used":0,"x":{}})",
             score);
    EXPECT_EQ(score.tools.size(), 2u); // added to what was there
    EXPECT_EQ(score.tools.at(Tool::Spade), 3);
    EXPECT_EQ(score.modes, std::vector<int>{7});
    EXPECT_EQ(score.extra.json, R"({"z":[1,2.5],"a":null})");
    EXPECT_EQ(score.level, 12);
    EXPECT_EQ(score.best, 3);
    EXPECT_EQ(score.used, 0);

    std::vector<Score> many;
    FromJson("[{},{\"lvl\":2}]", many);
    EXPECT_EQ(many[1].level, 2);
    EXPECT_THROW(FromJson("{\"lvl\":", score), FormatError);
}

// ---- Content

namespace {

struct Reward {
    virtual ~Reward() = default;
    int count = 1;
    static void Describe(ClassInfo<Reward>& c) { FIELDS(c, count); }
};
struct ToolReward : Reward {
    Tool tool = Tool::None;
    Color color;
    static void Describe(ClassInfo<ToolReward>& c) {
        c.Base<Reward>();
        FIELDS(c, tool, color);
    }
};
struct Rewards {
    std::vector<Shared<Reward>> all;
    static void Describe(ClassInfo<Rewards>& c) { FIELDS(c, all); }
};

// Gives the message of the failure, or an empty text when the content could be read.
std::string ContentError(std::string_view json) {
    Rewards rewards;
    try {
        FromJson(json, rewards, RecordStyle::Content);
        return "";
    } catch (const FormatError& error) {
        return error.what();
    }
}

} // namespace

TEST(PlainJson, TellsTheLogNothingSecret) {
    struct Player {
        std::string token, name;
        std::vector<std::string> codes;
        int64_t device = 0;
        static void Describe(ClassInfo<Player>& c) {
            c.Field("token", &Player::token).Key("tk", Write::Always).As<Secret>();
            c.Field("name", &Player::name).Key("n");
            c.Field("codes", &Player::codes).As<Secret>();
            c.Field("device", &Player::device).As<Secret>();
        }
    };
    std::vector<Player> players{{"t0ken", "Ann", {"123456"}, 77}, {}};
    players[1].name = "Ben";
    // An empty text and a 0 are shown as they are, but the list is hidden even when it is empty.
    EXPECT_EQ(ToJson(players, RecordStyle::Log),
              R"_([{"tk":"(secret)","n":"Ann","codes":"(secret)","device":"(secret)"},)_"
              R"_({"tk":"","n":"Ben","codes":"(secret)","device":0}])_");
    // Only the log style hides; plain JSON still carries the token.
    EXPECT_NE(ToJson(players).find("t0ken"), std::string::npos);

    // Nor does a reply of the wrong form.
    std::string log;
    const int listener = Log::AddListener([&](const LogLine& line) { log += line.text; });
    // A text stands where a number belongs. The log must tell of it without quoting the value,
    // since the field is secret.
    FromJson(R"([{"device":"t0ken"}])", players);
    Log::RemoveListener(listener);
    EXPECT_NE(log.find("doesn't fit"), log.npos) << log;
    EXPECT_EQ(log.find("t0ken"), log.npos) << log;
}

TEST(Content, MakesTheClassesThatItNames) {
    // Content finds classes by these registered names; an entry that names none becomes a Reward,
    // as the list declares.
    Classes::Add<Reward>("Test.Reward");
    Classes::Add<ToolReward>("Test.ToolReward");
    Rewards rewards;
    const std::string json =
        R"({"all":[{"count":2},{"class":"Test.ToolReward","count":1,"tool":"Spade","color":"#ff000080"}]})";
    FromJson(json, rewards, RecordStyle::Content);
    ASSERT_EQ(rewards.all.size(), 2u);
    EXPECT_EQ(rewards.all[0]->count, 2);
    EXPECT_EQ(rewards.all[1].As<ToolReward>()->tool, Tool::Spade);
    // Writing gives the same text back: class is left out where the declared one will do, and
    // count is written even at its default of 1.
    EXPECT_EQ(ToJson(rewards, RecordStyle::Content), json);
}

TEST(Content, TellsItsAuthorWhatIsWrong) {
    // Lines and columns count from 1 and point at the value. The Test names used below are
    // registered by the test before, so that one has to run first.
    EXPECT_EQ(ContentError("{\"all\":\n[{\"class\":\"Rewrad\"}]}"), "line 2, column 11: there is no class Rewrad");
    EXPECT_EQ(ContentError(R"({"all":[{"class":"Test.ToolReward","tool":"Spoon"}]})"),
              "line 1, column 43: 'Spoon' doesn't fit here");
    // Content takes no text for a number, while plain JSON read "12" as a level.
    EXPECT_EQ(ContentError(R"({"all":[{"count":"2"}]})"), "line 1, column 18: '2' doesn't fit here");
    EXPECT_EQ(ContentError(R"({"all":{}})"), "line 1, column 8: expected a list");
    ExpectedErrors errors;
    // An unknown field doesn't stop the reading; the log gets a line that points at the field's
    // name.
    EXPECT_EQ(ContentError(R"({"all":[{"cuont":2}]})"), "");
    EXPECT_TRUE(errors.Contains("line 1, column 10: Test.Reward has no field 'cuont'"));
}
