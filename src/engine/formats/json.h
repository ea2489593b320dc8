#pragma once
#include "engine/formats/tokens.h"

#include <vector>

namespace engine {

class JsonReader final : public TokenReader {
public:
    // The text must outlive the reader.
    explicit JsonReader(std::string_view json);
    std::string Where() const override;

private:
    struct Level {
        bool map, first = true, value = false; // value: a key was read, its value comes next
    };
    Token Read() override;
    Token ReadValue();
    Token ReadNumber();
    Token Close();
    void ReadText();
    void ReadEscape();
    unsigned ReadHex();
    void Blanks();
    bool Take(char c);
    void Expect(char c);

    std::string_view json;
    size_t at = 0, start = 0;
    bool begun = false;
    std::vector<Level> levels;
    std::string unescaped;
};

// Writes compact JSON. Numbers take their shortest form that reads back the same; those of a float or double always
// have a decimal part or an exponent.
class JsonWriter final : public TokenWriter {
public:
    explicit JsonWriter(std::string& out) : out(out), begin(out.size()) {}
    void Null() override;
    void Bool(bool value) override;
    void Int(int64_t value) override;
    void Float(float value) override;
    void Double(double value) override;
    void Text(std::string_view value) override;
    void List(size_t size) override;
    void ListEnd() override { out += ']'; }
    void Map(size_t size) override;
    void Key(std::string_view key) override;
    void Key(int64_t key) override;
    void MapEnd() override { out += '}'; }
    void Json(std::string_view json) override;

private:
    void Comma();
    template <class T> void Fraction(T value);

    std::string& out;
    size_t begin;
};

} // namespace engine
