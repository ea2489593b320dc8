/*
 * Checks the readers and writers of JSON and MessagePack through the token interface they share.
 * Next() names what comes, and the value is then fetched from the reader until the following
 * Next(). Walk turns a whole input into one line that tables can compare, and Error runs the same
 * walk but returns the message of the FormatError. The writers are checked against exact output.
 */
#include "engine/formats/json.h"
#include "engine/formats/message_pack.h"
#include "support/bytes.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Everything a reader finds, as one line.
std::string Walk(TokenReader& reader) {
    std::string out;
    for (Token token = reader.Next(); token != Token::End; token = reader.Next()) {
        switch (token) {
        case Token::Null:
            out += "null ";
            break;
        case Token::Bool:
            out += reader.Bool() ? "true " : "false ";
            break;
        case Token::Int:
            out += std::to_string(reader.Int()) + " ";
            break;
        case Token::Float:
            // Prints six decimals, so 1.5 becomes "1.500000f", and the f tells it from an Int.
            out += std::to_string(reader.Float()) + "f ";
            break;
        case Token::Text:
            out += "'" + std::string(reader.Text()) + "' ";
            break;
        case Token::Key:
            // No blank after the colon, so a map reads "{ a:1 } ". A MessagePack key that is a
            // number also arrives here as text, such as "5:".
            out += std::string(reader.Text()) + ":";
            break;
        case Token::List:
            out += "[ ";
            break;
        case Token::ListEnd:
            out += "] ";
            break;
        case Token::Map:
            out += "{ ";
            break;
        case Token::MapEnd:
            out += "} ";
            break;
        default:
            break;
        }
    }
    return out;
}

// An empty result means the input was accepted. The reader is built inside the try, so an error
// from its constructor counts as well.
template <class Reader> std::string Error(std::string_view input) {
    try {
        Reader reader(input);
        Walk(reader);
    } catch (const FormatError& error) {
        return error.what();
    }
    return "";
}

} // namespace

TEST(MessagePack, WritesTheSmallestForm) {
    // Values on both sides of each limit: 127 fits into its own byte, 128 needs a marker and one
    // more, and 256 a marker and two. Below zero, -32 is the last that fits into one byte.
    const struct {
        int64_t value;
        std::string_view hex;
    } cases[] = {
        {0, "00"},
        {127, "7f"},
        {128, "cc80"},
        {255, "ccff"},
        {256, "cd0100"},
        {65536, "ce00010000"},
        {int64_t(1) << 32, "cf0000000100000000"},
        {-1, "ff"},
        {-32, "e0"},
        {-33, "d0df"},
        {-129, "d1ff7f"},
        {-32769, "d2ffff7fff"},
        {INT64_MIN, "d38000000000000000"},
    };
    for (const auto& c : cases) {
        std::string out;
        MessagePackWriter(out).Int(c.value);
        EXPECT_EQ(out, Bytes(c.hex)) << c.value;
        MessagePackReader reader(out);
        EXPECT_EQ(reader.Next(), Token::Int);
        EXPECT_EQ(reader.Int(), c.value);
    }
    for (const size_t size : {0, 31, 32, 255, 256, 65535, 65536}) {
        const std::string text(size, 'x');
        std::string out;
        MessagePackWriter(out).Text(text);
        // What remains without the text is its header: 1 byte up to a length of 31, 2 up to 255, 3
        // up to 65535, then 5.
        EXPECT_EQ(out.size() - size, size < 32 ? 1u : size < 256 ? 2u : size < 65536 ? 3u : 5u);
        MessagePackReader reader(out);
        EXPECT_EQ(reader.Next(), Token::Text);
        EXPECT_EQ(reader.Text(), text);
    }
}

TEST(MessagePack, ReadsEveryEncoding) {
    // Longer forms than needed are read as well, such as a 32-bit length for a list of one. Binary
    // data arrives as Text, and the largest unsigned number doesn't fit an Int, so it becomes a
    // Float, rounded to 2 to the power of 64.
    const struct {
        std::string_view hex, found;
    } cases[] = {
        {"82 a161 01 05 c3", "{ a:1 5:true } "},
        {"dc0002 c0 c2", "[ null false ] "},
        {"dd00000001 90", "[ [ ] ] "},
        {"df00000001 d90162 80", "{ b:{ } } "},
        {"ca3fc00000", "1.500000f "},
        {"cb3ff8000000000000", "1.500000f "},
        {"c4026869", "'hi' "},
        {"cfffffffffffffffff", "18446744073709551616.000000f "},
    };
    for (const auto& c : cases) {
        const std::string bytes = Bytes(c.hex);
        MessagePackReader reader(bytes);
        EXPECT_EQ(Walk(reader), c.found) << c.hex;
    }
}

TEST(MessagePack, RefusesHostileBytes) {
    // A length is just a claim of the input: four bytes of ff announce over four billion entries
    // with hardly any data behind them.
    for (const std::string_view hex : {
             "", "a3 6162",                                // cut off
             "ddffffffff", "dfffffffff00", "dbffffffff41", // lengths far beyond the data
             "c1", "d40100", "c7010100",                   // unknown and extension types
             "81 c0 01", "81 9101 01",                     // keys that are no keys
             "01 02",                                      // more than one value
         })
        EXPECT_NE(Error<MessagePackReader>(Bytes(hex)), "") << hex;
    // Each 0x91 opens a list of one. The first 100 are let in and the next is refused, at offset
    // 100 counted from zero, so the depth can't grow with the input.
    EXPECT_EQ(Error<MessagePackReader>(std::string(100'000, char(0x91))),
              "byte 100: lists lie too deep in one another");
}

TEST(Json, ReadsWhatOthersWrite) {
    // A byte order mark is skipped. A surrogate without its partner becomes U+FFFD while the
    // letter after it is kept. 12345678901234567890 is beyond int64_t and turns into the nearest
    // double, and 1e-999 is too small for one and turns into 0.
    const struct {
        std::string_view json, found;
    } cases[] = {
        {"\xef\xbb\xbf {\"a\" : [1, -2.5e1, true,null ] , \"\":{}}\n", "{ a:[ 1 -25.000000f true null ] :{ } } "},
        {R"(["\u0041\n\"\/\\","\ud83d\ude00","\ud83d\u0041","\ud83d"])", "[ 'A\n\"/\\' '😀' '\uFFFDA' '\uFFFD' ] "},
        {"12345678901234567890", "12345678901234567168.000000f "},
        {"[]", "[ ] "},
        {"1e-999", "0.000000f "},
    };
    for (const auto& c : cases) {
        JsonReader reader(c.json);
        EXPECT_EQ(Walk(reader), c.found) << c.json;
    }
}

TEST(Json, SaysWhereItBroke) {
    // Lines and columns count from 1. An error inside a text or number is reported where that
    // value begins: the bad escape in the third character still gives column 1.
    const struct {
        std::string_view json, error;
    } cases[] = {
        {"", "line 1, column 1: the text ends too early"},
        {"{\n  \"a\": 1,\n  \"b\" 2\n}", "line 3, column 7: expected ':'"},
        {"[1 2]", "line 1, column 4: expected ',' or ']'"},
        {"[1,]", "line 1, column 4: expected a value"},
        {"{\"a\":1,}", "line 1, column 8: expected a key in quotes"},
        {"{a:1}", "line 1, column 2: expected a key in quotes"},
        {"\"abc", "line 1, column 1: a text has no closing quote"},
        {"\"\\", "line 1, column 1: a text has no closing quote"},
        {"\"\\u12", "line 1, column 1: \\u needs four hexadecimal digits"},
        {"\"\\x\"", "line 1, column 1: an unknown escape in a text"},
        {"tru", "line 1, column 1: expected a value"},
        {"1-2", "line 1, column 1: not a number"},
        {"{} {}", "line 1, column 4: nothing more was expected after the value"},
        {"[1}", "line 1, column 3: expected ',' or ']'"},
    };
    for (const auto& c : cases) EXPECT_EQ(Error<JsonReader>(c.json), c.error) << c.json;
    // The 101st bracket, the same limit as in MessagePack, but columns count from 1.
    EXPECT_EQ(Error<JsonReader>(std::string(100'000, '[')), "line 1, column 101: lists lie too deep in one another");
}

TEST(Json, WritesCompactly) {
    // Not empty, as the writer appends to what is already there.
    std::string out = "before ";
    JsonWriter writer(out);
    // The counts match the entries that follow, four here and six in the list, though none of them
    // shows in the JSON.
    writer.Map(4);
    writer.Key("a\"\x01\n");
    writer.List(6);
    writer.Int(-1);
    // Written as 1.0, so that it is read back as a Float and not as an Int.
    writer.Float(1);
    writer.Float(0.1f);
    writer.Double(1e300);
    // JSON has no word for NaN, so null stands in.
    writer.Float(NAN);
    writer.Text("é");
    writer.ListEnd();
    // Keys have to be texts in JSON, so the number gets quotes.
    writer.Key(7);
    writer.Bool(true);
    writer.Key("m");
    writer.Map(0);
    writer.MapEnd();
    writer.Key("n");
    writer.Null();
    writer.MapEnd();
    EXPECT_EQ(out, R"(before {"a\"\u0001\n":[-1,1.0,0.1,1E+300,null,"é"],"7":true,"m":{},"n":null})");
}

TEST(Tokens, SkipsWholeValues) {
    JsonReader reader(R"({"a":[1,{"b":[2]}],"c":3,"d":"x","e":4})");
    reader.Next();
    std::string keys;
    while (reader.Next() != Token::MapEnd) {
        keys += reader.Text();
        // Steps from the key to the first token of its value. Skip then passes over the rest of a
        // list or map, so the inner "b" never shows up among the keys.
        reader.Next();
        reader.Skip();
    }
    EXPECT_EQ(keys, "acde");
}

// Or a file of another shape than expected would be read for ever.
TEST(Tokens, NobodyReadsPastTheEnd) {
    JsonReader json("[[]]");
    MessagePackReader pack("\x91\x90");
    for (TokenReader* reader : std::initializer_list<TokenReader*>{&json, &pack}) {
        for (const Token token : {Token::List, Token::List, Token::ListEnd, Token::ListEnd, Token::End})
            EXPECT_EQ(reader->Next(), token);
        // A loop that waits for a MapEnd that never comes ends by this exception.
        EXPECT_THROW(reader->Next(), FormatError);
    }
}
