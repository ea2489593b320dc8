/*
 * Finds its way through MessagePack bytes without copying or unpacking them. ReadHead reads what
 * the first bytes of a value promise, End adds up such promises until a value and all inside it
 * are passed, and the methods of Packed build on these two. Nothing is remembered between calls,
 * and a Packed or a text that comes out still points into the caller's bytes, which have to
 * outlive it.
 */
#include "server/people/save_bytes.h"

namespace server {
namespace {

// What a value's first byte says: how many bytes of its own follow, and how many values.
struct Head {
    enum Kind { None, Int, Text, List, Map, Other } kind = None;
    size_t size = 0;     // of the head itself
    uint64_t bytes = 0;  // behind it
    uint64_t values = 0; // behind it; a map has two for each member
    int64_t number = 0;
};

// Tells what the head claims, not whether the bytes for it are there: whoever uses size, bytes or
// values has to compare them with what is left.
Head ReadHead(std::string_view data) {
    if (data.empty()) return {};
    const uint8_t first = uint8_t(data[0]);
    // The number that follows, of so many bytes.
    const auto next = [data](size_t size) {
        uint64_t number = 0;
        // The highest byte comes first: 0xcd 0x01 0x2c gives 1 * 256 + 44 = 300. Where the data
        // ends early, so does the number.
        for (size_t i = 1; i <= size && i < data.size(); ++i) number = number << 8 | uint8_t(data[i]);
        return number;
    };
    const auto sized = [&](Head::Kind kind, size_t width, uint64_t more) {
        return Head{kind, 1 + width, next(width) + more};
    };
    const auto counted = [&](Head::Kind kind, size_t width, uint64_t each) {
        return Head{kind, 1 + width, 0, next(width) * each};
    };
    // Small values lie in the first byte itself: 0x82 is a map of two members, so four values;
    // 0xa3 a text of three bytes; 0xff is -1.
    if (first < 0x80) return {Head::Int, 1, 0, 0, first};
    if (first < 0x90) return {Head::Map, 1, 0, (first & 15u) * 2u};
    if (first < 0xa0) return {Head::List, 1, 0, first & 15u};
    if (first < 0xc0) return {Head::Text, 1, first & 31u};
    if (first >= 0xe0) return {Head::Int, 1, 0, 0, int8_t(first)};
    switch (first) {
    case 0xc0:
    case 0xc2:
        return {Head::Int, 1}; // nil and false
    case 0xc3:
        return {Head::Int, 1, 0, 0, 1};
    case 0xc4:
    case 0xc5:
    case 0xc6:
        return sized(Head::Other, size_t(1) << (first - 0xc4), 0);
    case 0xc7:
    case 0xc8:
    case 0xc9:
        return sized(Head::Other, size_t(1) << (first - 0xc7), 1);
    case 0xca:
        return {Head::Other, 5};
    case 0xcb:
        return {Head::Other, 9};
    case 0xcc:
        return {Head::Int, 2, 0, 0, int64_t(next(1))};
    case 0xcd:
        return {Head::Int, 3, 0, 0, int64_t(next(2))};
    case 0xce:
        return {Head::Int, 5, 0, 0, int64_t(next(4))};
    case 0xcf:
        return {Head::Int, 9, 0, 0, int64_t(next(8))};
    case 0xd0:
        return {Head::Int, 2, 0, 0, int8_t(next(1))};
    case 0xd1:
        return {Head::Int, 3, 0, 0, int16_t(next(2))};
    case 0xd2:
        return {Head::Int, 5, 0, 0, int32_t(next(4))};
    case 0xd3:
        return {Head::Int, 9, 0, 0, int64_t(next(8))};
    case 0xd4:
    case 0xd5:
    case 0xd6:
    case 0xd7:
    case 0xd8:
        // One, two, four, eight or sixteen bytes, and one more for the type: 0xd6 has 4 + 1 = 5.
        return {Head::Other, 1, (uint64_t(1) << (first - 0xd4)) + 1};
    case 0xd9:
    case 0xda:
    case 0xdb:
        return sized(Head::Text, size_t(1) << (first - 0xd9), 0);
    case 0xdc:
    case 0xdd:
        return counted(Head::List, size_t(2) << (first - 0xdc), 1);
    case 0xde:
    case 0xdf:
        return counted(Head::Map, size_t(2) << (first - 0xde), 2);
    default:
        return {};
    }
}

// Behind the first value; npos if it isn't whole.
size_t End(std::string_view data) {
    // Goes through nested values without recursion, so deep nesting can't exhaust the stack. For
    // 92 01 a1 61, a list of 1 and "a", left is 1, then 3 with the two inside, and sinks to 0 at
    // byte 4.
    size_t at = 0;
    for (uint64_t left = 1; left > 0; --left) {
        const Head head = ReadHead(data.substr(at));
        if (head.kind == Head::None || head.size + head.bytes > data.size() - at) return data.npos;
        at += head.size + head.bytes;
        left += head.values;
        if (left > data.size() - at + 1) return data.npos; // each value takes a byte at least
    }
    return at;
}

} // namespace

bool Packed::IsMap() const { return ReadHead(bytes).kind == Head::Map; }

// The number that the list claims, even if its bytes are cut off; At and Next then give empty
// values.
size_t Packed::Size() const {
    const Head head = ReadHead(bytes);
    return head.kind == Head::List ? size_t(head.values) : 0;
}

Packed Packed::At(size_t index) const {
    const Head head = ReadHead(bytes);
    if (index >= head.values || head.size > bytes.size()) return {};
    Packed value(bytes.substr(head.size));
    for (; index > 0 && !value.bytes.empty(); --index) value = value.Next();
    return value;
}

Packed Packed::Next() const {
    const size_t end = End(bytes);
    return end == bytes.npos ? Packed() : Packed(bytes.substr(end));
}

// Of members with the same key the first one counts. The value is handed over unchecked, since
// Int, Text and Whole look for themselves whether it is complete.
Packed Packed::operator[](std::string_view key) const {
    const Head head = ReadHead(bytes);
    if (head.kind != Head::Map || head.size > bytes.size()) return {};
    std::string_view rest = bytes.substr(head.size);
    for (uint64_t left = head.values; left > 0; left -= 2) {
        const size_t value = End(rest);
        if (value == rest.npos) return {};
        if (Packed(rest).Text() == key) return Packed(rest.substr(value));
        const size_t end = End(rest.substr(value));
        if (end == rest.npos) return {};
        rest.remove_prefix(value + end);
    }
    return {};
}

// A number whose bytes are cut off reads as 0, not as the part that is there.
int64_t Packed::Int() const {
    const Head head = ReadHead(bytes);
    return head.kind == Head::Int && head.size <= bytes.size() ? head.number : 0;
}

std::string_view Packed::Text() const {
    const Head head = ReadHead(bytes);
    return head.kind == Head::Text && head.size + head.bytes <= bytes.size() ? bytes.substr(head.size, head.bytes)
                                                                             : std::string_view();
}

std::string_view Packed::Whole() const {
    const size_t end = End(bytes);
    return end == bytes.npos ? std::string_view() : bytes.substr(0, end);
}

} // namespace server
