#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// Text or bytes that don't follow their format. The message says where and why: "line 3, column 7: ...".
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

enum class Token : uint8_t { End, Null, Bool, Int, Float, Text, List, ListEnd, Map, Key, MapEnd };
const char* TokenName(Token token);

// Walks the values of a JSON text or of MessagePack bytes one token at a time, without building anything. Whoever reads
// a value finds the reader on its first token and leaves it on its last:
//
//     while (reader.Next() != Token::MapEnd) {   // on Token::Map before
//         const std::string key(reader.Text());
//         reader.Next();
//         ... read the value, or reader.Skip();
//     }
//
// Broken input throws FormatError. Lengths and depths in it are never believed: nothing is allocated for them.
class TokenReader {
public:
    static constexpr int MaxDepth = 100;
    std::string source; // what the log calls this input

    virtual ~TokenReader() = default;

    Token Current() const { return token; }
    Token Next() { return token = Read(); }
    // Moves from the first token of a value to its last.
    void Skip();
    // After the outermost value: anything more is an error.
    void RequireEnd();

    bool Bool() const { return integer != 0; }
    int64_t Int() const { return integer; }
    double Float() const { return token == Token::Int ? double(integer) : number; }
    // Of a text or key, until the next token is read. Keys that are numbers come as their digits.
    std::string_view Text() const { return text; }

    // "line 3, column 7" or "byte 123", of the current token.
    virtual std::string Where() const = 0;
    [[noreturn]] void Fail(const std::string& reason) const;

protected:
    virtual Token Read() = 0;

    Token token = Token::End;
    int64_t integer = 0;
    double number = 0;
    std::string_view text;
};

// The writing side. Sizes are given up front because MessagePack wants them there.
class TokenWriter {
public:
    virtual ~TokenWriter() = default;
    virtual void Null() = 0;
    virtual void Bool(bool value) = 0;
    virtual void Int(int64_t value) = 0;
    virtual void Float(float value) = 0;
    virtual void Double(double value) = 0;
    virtual void Text(std::string_view value) = 0;
    virtual void List(size_t size) = 0;
    virtual void ListEnd() = 0;
    virtual void Map(size_t size) = 0;
    virtual void Key(std::string_view key) = 0;
    virtual void Key(int64_t key) = 0;
    virtual void MapEnd() = 0;
    // A value that is JSON already, or MessagePack.
    virtual void Json(std::string_view json) = 0;
    virtual void Packed(std::string_view messagePack) { Null(); }
};

} // namespace engine
