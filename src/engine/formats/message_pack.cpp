/*
 * Reads MessagePack as tokens, writes tokens as MessagePack, and converts JSON to it. The reader
 * eats its input from the front, and a stack of levels counts the tokens that each open list or
 * map still lacks, since the format has no closing marks. For the same reason the writer must be
 * told every size before the items come. Conversion from JSON, where sizes show only at the end,
 * therefore collects the items in a buffer of their own first.
 */
#include "engine/formats/message_pack.h"

#include "engine/formats/json.h"

#include <bit>
#include <charconv>
#include <limits>

namespace engine {
namespace {

// Swapping twice gives the value back, so reader and writer share this. A single byte stays as it
// is.
template <class T> T BigEndian(T value) {
    if constexpr (sizeof(T) == 2) return __builtin_bswap16(value);
    if constexpr (sizeof(T) == 4) return __builtin_bswap32(value);
    if constexpr (sizeof(T) == 8) return __builtin_bswap64(value);
    return value;
}
// BigEndian swaps unconditionally, which is right only on a little-endian machine.
static_assert(std::endian::native == std::endian::little);

// Writes the value that the reader stands on. How many items a list has shows only at its end, so they wait beside.
void Transcode(TokenReader& in, std::string& out) {
    // Returns with the reader on the last token of the value, for a list its ListEnd, so that the
    // caller's next step leads to what follows.
    MessagePackWriter writer(out);
    switch (in.Current()) {
    case Token::Bool:
        return writer.Bool(in.Bool());
    case Token::Int:
        return writer.Int(in.Int());
    case Token::Float:
        return writer.Double(in.Float());
    case Token::Text:
        return writer.Text(in.Text());
    case Token::List:
    case Token::Map: {
        const bool map = in.Current() == Token::Map;
        std::string items;
        size_t count = 0;
        // Counts entries, not tokens: the key and value of a map are both consumed in one round.
        for (; in.Next() != (map ? Token::MapEnd : Token::ListEnd); ++count) {
            if (map) {
                MessagePackWriter(items).Key(in.Text());
                in.Next();
            }
            Transcode(in, items);
        }
        if (map)
            writer.Map(count);
        else
            writer.List(count);
        out += items;
        return;
    }
    default:
        return writer.Null();
    }
}

} // namespace

MessagePackReader::MessagePackReader(std::string_view bytes) : all(bytes), rest(bytes) { levels.reserve(16); }

std::string MessagePackReader::Where() const { return "byte " + std::to_string(start); }

// Copied out because a number may lie at any address. The bytes are swapped as an unsigned number,
// and the last cast brings the sign back.
template <class T> T MessagePackReader::Number() {
    if (rest.size() < sizeof(T)) Fail("the data ends too early");
    std::make_unsigned_t<T> value;
    std::memcpy(&value, rest.data(), sizeof value);
    rest.remove_prefix(sizeof value);
    return T(BigEndian(value));
}

Token MessagePackReader::Open(bool map, uint64_t size) {
    // Every token takes at least one byte, so a size that the remaining bytes can't hold is
    // refused before anybody trusts it. Sizes have at most 32 bits, so doubling can't overflow.
    if (size * (map ? 2 : 1) > rest.size()) Fail("a list is longer than the data");
    if (levels.size() >= MaxDepth) Fail("lists lie too deep in one another");
    levels.push_back({size * (map ? 2 : 1), map});
    return map ? Token::Map : Token::List;
}

Token MessagePackReader::Take(size_t length, bool key) {
    if (length > rest.size()) Fail("a text is longer than the data");
    text = rest.substr(0, length);
    rest.remove_prefix(length);
    return key ? Token::Key : Token::Text;
}

Token MessagePackReader::Read() {
    // The closing tokens take no bytes, so for them `start` is where the next value would begin.
    start = all.size() - rest.size();
    if (levels.empty()) {
        // Before the outermost value there is nothing; after it, End.
        if (token == Token::End && start == 0) return ReadValue(false);
        if (!rest.empty()) Fail("nothing more was expected after the value");
        if (token == Token::End) Fail("the data ends too early");
        return Token::End;
    }
    Level& level = levels.back();
    if (level.left == 0) {
        const bool map = level.map;
        levels.pop_back();
        return map ? Token::MapEnd : Token::ListEnd;
    }
    // A map of two entries starts at 4: keys are read at 4 and 2, values at 3 and 1.
    const bool key = level.map && level.left % 2 == 0;
    // Counted down before ReadValue, which may push a level and so move this one.
    --level.left;
    const Token read = ReadValue(key);
    if (!key || read == Token::Key) return read;
    if (read != Token::Int) Fail("a key must be a text or a whole number");
    // Whole numbers as keys are handed out as their digits, so readers of maps only meet texts.
    // The digits lie in the object, as the text is used after this call.
    text = {digits, size_t(std::to_chars(digits, std::end(digits), integer).ptr - digits)};
    return Token::Key;
}

Token MessagePackReader::ReadValue(bool key) {
    const uint8_t type = Number<uint8_t>();
    auto whole = [&](int64_t value) {
        integer = value;
        return Token::Int;
    };
    auto fraction = [&](double value) {
        number = value;
        return Token::Float;
    };
    // The byte is the number itself: 0x05 is 5, and 0xe0 is -32.
    if (type < 0x80 || type >= 0xe0) return whole(int8_t(type));
    if (type < 0x90) return Open(true, type & 15);
    if (type < 0xa0) return Open(false, type & 15);
    // The low five bits are the length, so 0xa5 starts a text of five bytes.
    if (type < 0xc0) return Take(type & 31, key);
    switch (type) {
    case 0xc0:
        return Token::Null;
    case 0xc2:
    case 0xc3:
        integer = type & 1;
        return Token::Bool;
    case 0xc4:
    case 0xd9:
        return Take(Number<uint8_t>(), key);
    case 0xc5:
    case 0xda:
        return Take(Number<uint16_t>(), key);
    case 0xc6:
    case 0xdb:
        return Take(Number<uint32_t>(), key);
    case 0xca:
        return fraction(std::bit_cast<float>(Number<uint32_t>()));
    case 0xcb:
        return fraction(std::bit_cast<double>(Number<uint64_t>()));
    case 0xcc:
        return whole(Number<uint8_t>());
    case 0xcd:
        return whole(Number<uint16_t>());
    case 0xce:
        return whole(Number<uint32_t>());
    case 0xcf: {
        const uint64_t value = Number<uint64_t>();
        // What exceeds the signed range becomes a Float, with the precision of a double, and does
        // not turn negative.
        return value > uint64_t(std::numeric_limits<int64_t>::max()) ? fraction(double(value)) : whole(int64_t(value));
    }
    case 0xd0:
        return whole(Number<int8_t>());
    case 0xd1:
        return whole(Number<int16_t>());
    case 0xd2:
        return whole(Number<int32_t>());
    case 0xd3:
        return whole(Number<int64_t>());
    case 0xdc:
        return Open(false, Number<uint16_t>());
    case 0xdd:
        return Open(false, Number<uint32_t>());
    case 0xde:
        return Open(true, Number<uint16_t>());
    case 0xdf:
        return Open(true, Number<uint32_t>());
    default:
        Fail("an unknown kind of value");
    }
}

template <class T> void MessagePackWriter::Put(int type, T value) {
    char bytes[1 + sizeof(T)];
    bytes[0] = char(type);
    value = BigEndian(value);
    std::memcpy(bytes + 1, &value, sizeof value);
    out.append(bytes, sizeof bytes);
}

// Below 16 the size sits in the low bits of the first byte. The type with a 32-bit size directly
// follows the one with 16 bits, hence `large + 1`. A map of 20 entries becomes de 00 14.
void MessagePackWriter::Size(size_t size, int small, int large) {
    if (size < 16)
        out += char(small | int(size));
    else if (size < 0x10000)
        Put(large, uint16_t(size));
    else
        Put(large + 1, uint32_t(size));
}

// One byte holds -32 to 127. Beyond that, positive numbers take the unsigned types and negative
// ones the signed: 200 becomes cc c8, and -100 becomes d0 9c. The casts keep the low bits, which
// the chosen range guarantees to be enough.
void MessagePackWriter::Int(int64_t value) {
    if (value >= -32 && value < 128)
        out += char(value);
    else if (value >= 0) {
        if (value < 0x100)
            Put(0xcc, uint8_t(value));
        else if (value < 0x10000)
            Put(0xcd, uint16_t(value));
        else if (value < 0x100000000)
            Put(0xce, uint32_t(value));
        else
            Put(0xcf, uint64_t(value));
    } else if (value >= INT8_MIN)
        Put(0xd0, uint8_t(value));
    else if (value >= INT16_MIN)
        Put(0xd1, uint16_t(value));
    else if (value >= INT32_MIN)
        Put(0xd2, uint32_t(value));
    else
        Put(0xd3, uint64_t(value));
}

void MessagePackWriter::Float(float value) { Put(0xca, std::bit_cast<uint32_t>(value)); }
void MessagePackWriter::Double(double value) { Put(0xcb, std::bit_cast<uint64_t>(value)); }

void MessagePackWriter::Text(std::string_view value) {
    const size_t size = value.size();
    if (size < 32)
        out += char(0xa0 | int(size));
    else if (size < 0x100)
        Put(0xd9, uint8_t(size));
    else if (size < 0x10000)
        Put(0xda, uint16_t(size));
    else
        Put(0xdb, uint32_t(size));
    out += value;
}

void MessagePackWriter::Json(std::string_view json) {
    // Built aside, so that JSON which breaks off halfway leaves nothing behind in `out`.
    std::string value;
    try {
        JsonReader reader(json);
        reader.Next();
        Transcode(reader, value);
        reader.RequireEnd();
    } catch (const FormatError&) {
        // A null takes the place of unreadable JSON, because the list or map around it has already
        // announced its number of items.
        value = char(0xc0);
    }
    out += value;
}

} // namespace engine
