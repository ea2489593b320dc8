/*
 * Turns JSON text into a stream of tokens and writes such a stream back as text. The reader hands
 * out one token a call and remembers in a stack of levels whether a key, a value, a comma or a
 * closing bracket may come next, so nesting costs no recursion here. The writer keeps no such
 * stack: it sees from the last character written whether a comma is due. Callers must therefore
 * give the writer keys and values in a valid order themselves.
 */
#include "engine/formats/json.h"

#include "engine/text/number.h"
#include "engine/text/unicode.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace engine {

JsonReader::JsonReader(std::string_view json) : json(json) {
    // A byte order mark is stepped over, as it is no part of the value.
    if (json.starts_with("\xef\xbb\xbf")) at = 3;
}

// Without a line break before `start`, rfind gives npos, and npos + 1 is 0, so the first line
// needs no case of its own. With the last break at 2 and `start` at 5 the column is 3.
std::string JsonReader::Where() const {
    const std::string_view before = json.substr(0, start);
    const size_t line = 1 + size_t(std::count(before.begin(), before.end(), '\n'));
    const size_t column = start - (before.rfind('\n') + 1) + 1;
    return "line " + std::to_string(line) + ", column " + std::to_string(column);
}

// Also marks where the next token begins, which is what Where reports.
void JsonReader::Blanks() {
    while (at < json.size() && (json[at] == ' ' || json[at] == '\n' || json[at] == '\r' || json[at] == '\t')) ++at;
    start = at;
}

bool JsonReader::Take(char c) {
    if (at >= json.size() || json[at] != c) return false;
    ++at;
    return true;
}

void JsonReader::Expect(char c) {
    Blanks();
    if (!Take(c)) Fail(std::string("expected '") + c + "'");
}

Token JsonReader::Close() {
    const bool map = levels.back().map;
    levels.pop_back();
    return map ? Token::MapEnd : Token::ListEnd;
}

// Reads one token. On the outermost level that is the value once and then End; inside a list or
// map the flags of the innermost level decide what is allowed.
Token JsonReader::Read() {
    Blanks();
    if (levels.empty()) {
        if (!std::exchange(begun, true)) return ReadValue();
        if (at < json.size()) Fail("nothing more was expected after the value");
        if (token == Token::End) Fail("the text ends too early"); // or a loop that reads on would never end
        return Token::End;
    }
    Level& level = levels.back();
    // The flag is cleared before the call, because ReadValue may push a level and so move the one
    // that `level` refers to.
    if (std::exchange(level.value, false)) return ReadValue();
    if (Take(level.map ? '}' : ']')) return Close();
    if (!std::exchange(level.first, false)) {
        if (!Take(',')) Fail(level.map ? "expected ',' or '}'" : "expected ',' or ']'");
        // A bracket behind this comma is refused below, since the closing one was only looked for
        // before it.
        Blanks();
    }
    if (!level.map) return ReadValue();
    if (!Take('"')) Fail("expected a key in quotes");
    ReadText();
    // Expect moves `start` on to the colon; it is put back so that Where points at the key.
    const size_t key = start;
    Expect(':');
    start = key;
    level.value = true;
    return Token::Key;
}

Token JsonReader::ReadValue() {
    if (at >= json.size()) Fail("the text ends too early");
    // A Bool has its value in `integer`, which is set before the word itself is checked.
    auto literal = [&](std::string_view word, Token kind) {
        if (json.substr(at, word.size()) != word) Fail("expected a value");
        at += word.size();
        return kind;
    };
    switch (json[at]) {
    case '{':
    case '[':
        if (levels.size() >= MaxDepth) Fail("lists lie too deep in one another");
        levels.push_back({json[at++] == '{'});
        return levels.back().map ? Token::Map : Token::List;
    case '"':
        ++at;
        ReadText();
        return Token::Text;
    case 't':
        integer = 1;
        return literal("true", Token::Bool);
    case 'f':
        integer = 0;
        return literal("false", Token::Bool);
    case 'n':
        return literal("null", Token::Null);
    default:
        return ReadNumber();
    }
}

// Takes the longest run of characters that numbers are made of and tries it as a whole number
// first. 12 becomes an Int; 1.5 stops at the point and becomes a Float, as does a whole number too
// large for `integer`.
Token JsonReader::ReadNumber() {
    const size_t end = std::min(json.find_first_not_of("0123456789+-.eE", at), json.size());
    const char *from = json.data() + at, *to = json.data() + end;
    if (from == to || *from == '+' || *from == '.') Fail("expected a value");
    at = end;
    if (const auto [stop, error] = std::from_chars(from, to, integer); error == std::errc() && stop == to)
        return Token::Int;
    const auto [stop, error] = std::from_chars(from, to, number);
    if (stop != to || error == std::errc::invalid_argument) Fail("not a number");
    if (error == std::errc::result_out_of_range) number = 0; // nearer to 0 than a double can tell, or absurdly large
    return Token::Float;
}

// From behind the opening quote to behind the closing one.
void JsonReader::ReadText() {
    const size_t stop = json.find_first_of("\"\\", at);
    if (stop == json.npos) Fail("a text has no closing quote");
    // A text without escapes is taken straight from the input. Only a backslash makes it worth
    // piecing the text together in `unescaped`, one stretch and one escape at a time.
    text = json.substr(at, stop - at);
    at = stop + 1;
    if (json[stop] == '"') return;
    unescaped = text;
    while (true) {
        ReadEscape();
        const size_t next = json.find_first_of("\"\\", at);
        if (next == json.npos) Fail("a text has no closing quote");
        unescaped += json.substr(at, next - at);
        at = next + 1;
        if (json[next] == '"') break;
    }
    text = unescaped;
}

unsigned JsonReader::ReadHex() {
    unsigned value = 0;
    const char *from = json.data() + at, *to = json.data() + std::min(at + 4, json.size());
    if (to - from < 4 || std::from_chars(from, to, value, 16).ptr != to) Fail("\\u needs four hexadecimal digits");
    at += 4;
    return value;
}

void JsonReader::ReadEscape() {
    if (at >= json.size()) Fail("a text has no closing quote");
    const char c = json[at++];
    switch (c) {
    case 'n':
        unescaped += '\n';
        return;
    case 't':
        unescaped += '\t';
        return;
    case 'r':
        unescaped += '\r';
        return;
    case 'b':
        unescaped += '\b';
        return;
    case 'f':
        unescaped += '\f';
        return;
    case '"':
    case '\\':
    case '/':
        unescaped += c;
        return;
    case 'u': {
        char32_t rune = ReadHex();
        // Two escapes can form one character: d83d and de00 give 0x10000 + 0xf400 + 0x200 =
        // 0x1f600. If the second is no low half, `at` goes back and it is read as an escape of its
        // own.
        if (rune >= 0xd800 && rune < 0xdc00 && json.substr(at, 2) == "\\u") {
            const size_t second = at;
            at += 2;
            const unsigned low = ReadHex();
            if (low >= 0xdc00 && low < 0xe000)
                rune = 0x10000 + ((rune - 0xd800) << 10) + (low - 0xdc00);
            else
                at = second;
        }
        AppendUtf8(unescaped, rune);
        return;
    }
    default:
        Fail("an unknown escape in a text");
    }
}

// A text that ends in a colon or bracket can't mislead this check, because its closing quote comes
// last. What stood in the buffer before this writer began gets no comma.
void JsonWriter::Comma() {
    if (out.size() == begin) return;
    const char last = out.back();
    if (last != '{' && last != '[' && last != ':') out += ',';
}

void JsonWriter::Null() {
    Comma();
    out += "null";
}

void JsonWriter::Bool(bool value) {
    Comma();
    out += value ? "true" : "false";
}

void JsonWriter::Int(int64_t value) {
    Comma();
    char digits[24];
    out.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

// The added ".0" makes 3 come back as a Float and not as an Int. JSON has no form for infinity or
// NaN, so they become null.
template <class T> void JsonWriter::Fraction(T value) {
    if (!std::isfinite(value)) return Null();
    Comma();
    const size_t start = out.size();
    AppendNumber(out, value);
    if (out.find_first_of(".E", start) == out.npos) out += ".0";
}

void JsonWriter::Float(float value) { Fraction(value); }
void JsonWriter::Double(double value) { Fraction(value); }

void JsonWriter::Text(std::string_view value) {
    Comma();
    out += '"';
    // Everything before `done` is written already; stretches without escapes are copied in one go.
    size_t done = 0;
    for (size_t i = 0; i < value.size(); ++i) {
        const unsigned char c = static_cast<unsigned char>(value[i]);
        if (c >= 32 && c != '"' && c != '\\') continue;
        out += value.substr(done, i - done);
        done = i + 1;
        switch (c) {
        case '"':
            out += "\\\"";
            break;
        case '\\':
            out += "\\\\";
            break;
        case '\n':
            out += "\\n";
            break;
        case '\r':
            out += "\\r";
            break;
        case '\t':
            out += "\\t";
            break;
        default: {
            static const char hex[] = "0123456789abcdef";
            out += "\\u00";
            out += hex[c >> 4];
            out += hex[c & 15];
        }
        }
    }
    out += value.substr(done);
    out += '"';
}

// The size is of no use in JSON, so callers that don't know it may pass any number.
void JsonWriter::List(size_t) {
    Comma();
    out += '[';
}

void JsonWriter::Map(size_t) {
    Comma();
    out += '{';
}

void JsonWriter::Key(std::string_view key) {
    // Text sets the comma before the key, and the colon then keeps Comma from setting one before
    // the value.
    Text(key);
    out += ':';
}

void JsonWriter::Key(int64_t key) { Key(std::to_string(key)); }

void JsonWriter::Json(std::string_view json) {
    // Goes in as it stands, so it has to be one complete JSON value.
    Comma();
    out += json;
}

} // namespace engine
