#pragma once
#include "engine/formats/tokens.h"

#include <vector>

namespace engine {

// MessagePack as every other program writes it; binary strings are read as texts, extension types are refused.
class MessagePackReader final : public TokenReader {
public:
    // The bytes must outlive the reader.
    explicit MessagePackReader(std::string_view bytes);
    std::string Where() const override;
    // Where the current token begins, and the bytes from there on, up to its end.
    size_t Begin() const { return start; }
    std::string_view Since(size_t begin) const { return all.substr(begin, all.size() - rest.size() - begin); }

private:
    struct Level {
        uint64_t left; // tokens still to come: a map has two an entry
        bool map;
    };
    Token Read() override;
    Token ReadValue(bool key);
    Token Open(bool map, uint64_t size);
    Token Take(size_t length, bool key);
    template <class T> T Number();

    std::string_view all, rest;
    std::vector<Level> levels;
    size_t start = 0;
    char digits[24];
};

// Appends to a buffer that its owner may clear and use again. Numbers take the smallest form that holds them.
class MessagePackWriter final : public TokenWriter {
public:
    explicit MessagePackWriter(std::string& out) : out(out) {}
    void Null() override { out += char(0xc0); }
    void Bool(bool value) override { out += char(value ? 0xc3 : 0xc2); }
    void Int(int64_t value) override;
    void Float(float value) override;
    void Double(double value) override;
    void Text(std::string_view value) override;
    void List(size_t size) override { Size(size, 0x90, 0xdc); }
    void ListEnd() override {}
    void Map(size_t size) override { Size(size, 0x80, 0xde); }
    void Key(std::string_view key) override { MessagePackWriter::Text(key); }
    void Key(int64_t key) override { MessagePackWriter::Int(key); }
    void MapEnd() override {}
    void Json(std::string_view json) override;
    void Packed(std::string_view messagePack) override { out += messagePack; }

private:
    void Size(size_t size, int small, int large);
    template <class T> void Put(int type, T value);

    std::string& out;
};

} // namespace engine
