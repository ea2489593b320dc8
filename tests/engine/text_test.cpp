/*
 * Checks the text helpers with literal inputs: number formatting, amounts, parsing, Unicode,
 * regular expressions and Base64. Several tests walk a table of inputs and expected results, so a
 * new case is one more row. Malformed input has to come back unchanged, be replaced or be refused.
 * The amounts test sets the thousands mark and the form rule through free functions that take no
 * object, so it sets both once more before it ends.
 */
#include "engine/text/amount.h"
#include "engine/text/base64.h"
#include "engine/text/format.h"
#include "engine/text/plurals.h"
#include "engine/text/regex.h"
#include "engine/text/unicode.h"

#include <gtest/gtest.h>

using namespace engine;

// Halves round up on the decimal digits, not on the stored binary: 1.005 is held slightly below
// itself, yet gives 1.01. A result that rounds to zero drops its minus, so -0.001 gives 0.00.
// Surplus digits go to the pattern's first place, and literal spaces before unused places stay:
// 1500 keeps two in front. An unknown format falls back to the plain number.
TEST(Format, FillsPlaceholders) {
    const struct {
        std::string_view format;
        FormatValue value;
        std::string_view expected;
    } cases[] = {
        {"{0}", 12, "12"},
        {"x {0} y {0}", "a", "x a y a"},
        {"{0:D2}", 7, "07"},
        {"{0:D2}", -7, "-07"},
        {"{0:D2}", 123, "123"},
        {"{0:00}", 5, "05"},
        {"{0:0000}", 12345, "12345"},
        {"{0:00}", 4.5f, "05"},
        {"{0:F2}", 3.7f, "3.70"},
        {"{0:F2}", 0.005, "0.01"},
        {"{0:F0}", 2.5, "3"},
        {"{0:F2}", -0.001, "0.00"},
        {"{0:0.00}", 1.005, "1.01"},
        {"{0:0.00}", 99.999, "100.00"},
        {"{0:0.#}", 1.25f, "1.3"},
        {"{0:0.#}", 2.0f, "2"},
        {"{0:0.#}", 0.04, "0"},
        {"{0:0.#}K", 999.95f, "1000K"},
        {"{0:0.0#}", 2.0, "2.0"},
        {"{0:#.0}", 0.5, ".5"},
        {"{0:#.0}", 12.5, "12.5"},
        {"{0:# ### ### ###}", 1500, "  1 500"},
        {"{0:# ### ### ###}", 1234567890, "1 234 567 890"},
        {"{0:# ###}", 1234567, "1234 567"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", 999.5, "1,000"},
        {"{0}", true, "True"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", 3.0f, "3"},
        {"{0}", 1e20, "1E+20"},
        {"{0}", int64_t(1) << 40, "1099511627776"},
        {"{{{0}}}", 1, "{1}"},
        // What makes no sense stays.
        {"{1} {x} {0", 1, "{1} {x} {0"},
        {"{} } {-1} {99999999999999999999999}", 1, "{} } {-1} {99999999999999999999999}"},
        {"{0:Q7}", 5, "5"},
        {"{0:D999999999999}", 5, "5"},
        {"%s {0}%n", 5, "%s 5%n"},
    };
    for (const auto& c : cases) EXPECT_EQ(Format(c.format, c.value), c.expected) << c.format;
    EXPECT_EQ(Format("{1}/{0}", 1, "two"), "two/1");
    EXPECT_EQ(NumberText(12500, "N0", " "), "12 500");
}

// Each language writes 1300 in its way, and its words still take the form for that many.
TEST(Number, AmountsAreWrittenAsTheLanguageDoes) {
    // The result is an index into the joined forms: 1300 ends in 00 and takes form 1, hundreds,
    // while 1301 takes form 2, coins.
    SetFormRule([](std::string_view digits) { return size_t(digits == "1" ? 0 : digits.ends_with("00") ? 1 : 2); });
    const std::string coins = JoinForms({"{0} coin", "{0} hundreds", "{0} coins"});
    for (const std::string mark : {",", ".", "\u00a0"}) {
        // No dot or comma here is followed by exactly three digits, so they must stay even where
        // the same sign is the mark.
        const std::string date = "30.12.2026, 12.3456, 1.5";
        SetThousandsMark(mark);
        EXPECT_EQ(AmountText(950), "950");
        EXPECT_EQ(AmountText(-1234567), "-1" + mark + "234" + mark + "567");
        EXPECT_EQ(Format(coins, AmountText(1300)), "1" + mark + "300 hundreds");
        EXPECT_EQ(Format(WithAmounts(coins), 1301), "1" + mark + "301 coins");
        EXPECT_EQ(Format("{0:,} {1:,} {2:,}", 1301, 0.5, "1301"), "1" + mark + "301 0.5 1301");
        EXPECT_EQ(WithPlainAmounts("+" + AmountText(1300) + "/" + AmountText(2400000) + "."), "+1300/2400000.");
        EXPECT_EQ(WithPlainAmounts(date), date);
    }
    EXPECT_EQ(Format(coins, "1:300"), "1:300 coins") << "that is no number";
    SetThousandsMark(",");
    SetFormRule([](std::string_view digits) { return size_t(digits != "1"); });
}

TEST(Number, ParsesOnlyWholeTexts) {
    int i = 5;
    EXPECT_TRUE(ParseNumber(" 12 ", i));
    EXPECT_EQ(i, 12);
    // A refused text must leave the number as it was, so i is still 12 afterwards.
    for (const char* bad : {"", " ", "x", "1x", "1.5", "99999999999", "--1", "+-1"})
        EXPECT_FALSE(ParseNumber(bad, i)) << bad;
    EXPECT_EQ(i, 12);
    float f = 0;
    EXPECT_TRUE(ParseNumber("-1.5e2", f));
    EXPECT_EQ(f, -150);
}

TEST(Unicode, SurvivesWhatIsNotUtf8) {
    // In the malformed rows each bad byte becomes its own U+FFFD, so the three bytes of half a
    // pair give three. The last literal is split because \xffb would be read as one escape.
    const struct {
        std::string_view bytes, valid;
    } cases[] = {
        {"aé€😀", "aé€😀"},
        {"\xc3", "\uFFFD"},                               // cut off
        {"\xc0\xaf", "\uFFFD\uFFFD"},                     // a slash in disguise
        {"\xed\xa0\x80", "\uFFFD\uFFFD\uFFFD"},           // half of a pair
        {"\xf4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"}, // beyond the last character
        {"a\xff"
         "b",
         "a\uFFFDb"},
    };
    for (const auto& c : cases) EXPECT_EQ(ValidUtf8(c.bytes), c.valid);
    EXPECT_EQ(ToUtf16("a😀"), u"a😀");
    EXPECT_EQ(ToUtf8(u"a😀é"), "a😀é");
    EXPECT_EQ(ToUtf8(std::u16string(1, char16_t(0xd83d))), "\uFFFD");
    EXPECT_EQ(CountCharacters("é😀"), 2u);
}

TEST(Unicode, KnowsKindsAndCases) {
    EXPECT_TRUE(IsOtherSymbol(U'😀') && IsOtherSymbol(U'✂') && !IsOtherSymbol(U'+') && !IsOtherSymbol(U'a'));
    EXPECT_TRUE(IsSpaceSeparator(U' ') && IsSpaceSeparator(U'\u2001') && !IsSpaceSeparator(U'\n'));
    EXPECT_TRUE(IsLetter(U'Ж') && IsLetter(U'ش') && !IsLetter(U'1') && IsDigit(U'٣'));
    EXPECT_EQ(ToLower("ÄPFEL Ж"), "äpfel ж");
    EXPECT_EQ(ToUpper("ärger"), "ÄRGER");
    EXPECT_TRUE(EqualsIgnoreCase("Élan", "éLAN"));
    EXPECT_FALSE(EqualsIgnoreCase("a", "ab"));
}

TEST(Regex, FindsAndReplaces) {
    // The lookarounds refuse a word inside a longer one. дураки fails because its last letter
    // counts as \w, which therefore has to cover Cyrillic.
    const Regex word(R"((?<![\w\d])(дурак|fool)s?(?![\w\d]))", Regex::Case::Ignored);
    EXPECT_TRUE(word.Matches("ты ДУРАК!"));
    EXPECT_TRUE(word.Matches("Fools rush in"));
    EXPECT_FALSE(word.Matches("foolish, дураки"));

    const Regex name("%(\\w+)%");
    EXPECT_EQ(name.Replace("Hi %hero%, %pet%!", [](const auto& m) { return "<" + std::string(m.groups[1]) + ">"; }),
              "Hi <hero>, <pet>!");
    // $1 gives a, $$ a dollar, $0 the whole match and the absent group 9 nothing; $x is no
    // reference and stays.
    EXPECT_EQ(name.Replace("%a%", "$1$$$0$9$x"), "a$%a%$x");
    // An empty match steps on by a whole character, so é isn't cut between its two bytes.
    EXPECT_EQ(Regex("x*").Replace("aéx", "-"), "-a-é--");
    EXPECT_EQ(Regex("b*").FindAll("abbc").size(), 4u);
    EXPECT_EQ(Regex("(a)|(b)").Find("b")->groups[1], "");

    const Regex broken("(");
    EXPECT_FALSE(broken.Valid());
    EXPECT_NE(broken.Error(), "");
    EXPECT_FALSE(broken.Matches("("));
}

// The nested repeats can split 60 letters in a vast number of ways, and the final ! makes them all
// fail, so the search has to give up and report no match.
TEST(Regex, GivesUpOnPatternsThatNeverEnd) { EXPECT_FALSE(Regex("^(\\w+\\s?)*$").Matches(std::string(60, 'a') + "!")); }

TEST(Base64, GoesThereAndBack) {
    const struct {
        std::string_view bytes, text;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xff\xfe", "//4="}};
    for (const auto& c : cases) {
        EXPECT_EQ(ToBase64(c.bytes), c.text);
        EXPECT_EQ(FromBase64(c.text), c.bytes);
    }
    EXPECT_EQ(FromBase64("Zm9v\r\nYg=="), "foob");
    for (const char* bad : {"Z", "Zg=", "Zg==Zg==", "Z*==", "Zg==="}) EXPECT_FALSE(FromBase64(bad)) << bad;
}
