/*
 * Checks the table that knows classes by name: finding fields, calling operations with texts or
 * values, copying a record in depth, and turning texts into values and back. The small types
 * describe themselves through Describe. The tests register the class they need by name and then
 * work on objects through the table, comparing with what the plain C++ members say.
 */
#include "engine/classes/class_info.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// 4 and 8 share no bits, so both together make 12, a value without a name of its own.
enum class Fruit { None, Apple = 4, Pear = 8 };
[[maybe_unused]] void Describe(EnumNames<Fruit>& e) {
    e.Add("None", Fruit::None).Add("Apple", Fruit::Apple).Add("Pear", Fruit::Pear);
}

struct Reward {
    virtual ~Reward() = default;
    int count = 1;
    static void Describe(ClassInfo<Reward>& c) { c.Field("count", &Reward::count).Key("c"); }
};
// Pushes Reward away from the start of FruitReward. A table that ignored the offset would write
// count into the padding.
struct Padding {
    virtual ~Padding() = default;
    int64_t padding = 0;
};
struct FruitReward : Padding, Reward { // the described base doesn't come first in memory
    Fruit fruit = Fruit::None;
    std::string heard;
    void Hear(std::string text) { heard = text; }
    void Double(int by) { count *= by; }
    static void Describe(ClassInfo<FruitReward>& c) {
        c.Base<Reward>();
        FIELDS(c, fruit);
        METHODS(c, Hear, Double);
    }
};
struct Chest {
    std::vector<Shared<Reward>> rewards;
    std::optional<int> limit;
    OrderedMap<std::string, Vector2> places;
    int level = 1;
    int Level() const { return level; }
    // Times ten, so a value that came through here can be told from one copied straight into the
    // field.
    void SetLevel(int l) { level = l * 10; }
    static void Describe(ClassInfo<Chest>& c) {
        FIELDS(c, rewards, limit, places);
        c.Property("level", &Chest::Level, &Chest::SetLevel);
    }
};

} // namespace

TEST(ClassTable, FindsFieldsAndCallsOperationsByName) {
    Classes::Add<FruitReward>("Test.FruitReward");
    const Class* itsClass = Classes::Find("FruitReward");
    ASSERT_TRUE(itsClass);
    EXPECT_EQ(itsClass, Classes::Find("Test.FruitReward"));
    EXPECT_TRUE(itsClass->IsA(ClassOf<Reward>()));

    FruitReward reward;
    // Besides the field this gives the part of the object that has it, here the Reward inside,
    // where count is described.
    auto [field, part] = itsClass->FindField(&reward, "count");
    ASSERT_TRUE(field);
    FieldValue value(*field, part);
    EXPECT_TRUE(ParseValue(*field->type, value.Data(), " 12 "));
    EXPECT_EQ(reward.count, 12);

    // The text "3" is turned into the operation's int and the 2 is passed as a number: 12 * 3 * 2
    // = 72. A text that is no number makes Call return false.
    EXPECT_TRUE(itsClass->Call(&reward, "Double", "3")); // from a layout's text
    EXPECT_TRUE(itsClass->Call(&reward, "Double", 2));
    EXPECT_EQ(reward.count, 72);
    EXPECT_TRUE(itsClass->Call(&reward, "Hear", "hello"));
    EXPECT_EQ(reward.heard, "hello");
    EXPECT_FALSE(itsClass->Call(&reward, "Double", "many"));
    EXPECT_FALSE(itsClass->Call(&reward, "Nothing"));
}

TEST(ClassTable, CopiesWhatARecordHolds) {
    Classes::Add<FruitReward>("Test.FruitReward");
    Chest chest;
    auto apple = MakeShared<FruitReward>();
    apple->fruit = Fruit::Apple;
    apple->count = 5;
    chest.rewards.push_back(apple);
    chest.limit = 3;
    chest.places["a"] = {1, 2};
    const Shared<Chest> copy = CopyOf(chest);
    ASSERT_EQ(copy->rewards.size(), 1u);
    EXPECT_NE(copy->rewards[0], apple);
    // The list is one of Reward, but the copy has to be of the real class, or fruit would be lost.
    ASSERT_TRUE(copy->rewards[0].As<FruitReward>());
    EXPECT_EQ(copy->rewards[0].As<FruitReward>()->fruit, Fruit::Apple);
    EXPECT_EQ(copy->rewards[0]->count, 5);
    EXPECT_EQ(copy->limit, 3);
    EXPECT_EQ(copy->places["a"], (Vector2{1, 2}));
    EXPECT_EQ(copy->level, 10); // written through its operation
}

TEST(ClassTable, ReadsTextsAsPeopleWriteThem) {
    // Reads the text into a value of the given type and prints it back; "no" means that it was
    // refused.
    auto parse = []<class T>(T value, std::string_view text) -> std::string {
        return ParseValue(TypeOf<T>(), &value, text) ? PrintValue(TypeOf<T>(), &value) : "no";
    };
    EXPECT_EQ(parse(Fruit(), "Apple"), "Apple");
    EXPECT_EQ(parse(Fruit(), "Apple | Pear"), "12");
    EXPECT_EQ(parse(Fruit(), "Plum"), "no");
    EXPECT_EQ(parse(Vector2(), "1, 2.5"), "1,2.5");
    EXPECT_EQ(parse(Vector2(), "2"), "2,2");
    EXPECT_EQ(parse(Vector2(), "2,x"), "no");
    EXPECT_EQ(parse(Vector3(), "1,2"), "1,2,0");
    EXPECT_EQ(parse(Color(), "#ff8000"), "#ff8000ff");
    EXPECT_EQ(parse(Color(), "#ff80"), "no");
    EXPECT_EQ(parse(std::vector<int>(), "1;2;3"), "1;2;3");
    EXPECT_EQ(parse(std::optional<float>(), "0.1"), "0.1");
    EXPECT_EQ(parse(int8_t(), "300"), "255");
    // Too large a number stops at the highest int instead of wrapping round, while a fraction is
    // refused and not rounded.
    EXPECT_EQ(parse(int(), "99999999999"), "2147483647");
    EXPECT_EQ(parse(int(), "1.5"), "no");
    EXPECT_EQ(parse(bool(), "True"), "true");
}
