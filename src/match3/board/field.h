#pragma once
#include "match3/board/side.h"

namespace Match3Engine {

// A rectangle of cells. Outside it everything reads as `empty`.
template <class T> class Grid {
public:
    Grid() = default;
    Grid(int width, int height, T empty = {})
        : data(size_t(width * height)), empty(empty), width(width), height(height) {}

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsOutOfBounds(int x, int y) const { return x < 0 || y < 0 || x >= width || y >= height; }
    T Get(int x, int y) const { return IsOutOfBounds(x, y) ? empty : T(data[GetArrayIndex(x, y)]); }
    void Set(int x, int y, T cell) { data.at(GetArrayIndex(x, y)) = std::move(cell); }
    void Fill(const T& cell) { std::fill(data.begin(), data.end(), cell); }
    // Row by row.
    auto begin() const { return data.begin(); }
    auto end() const { return data.end(); }

private:
    size_t GetArrayIndex(int x, int y) const { return size_t(x + y * width); }
    std::vector<T> data;
    T empty{};
    int width = 0, height = 0;
};

// The board as numbers: where there are slots, and the id of the chip in each, or -1.
class Field {
public:
    Field() = default;
    Field(int w, int h) : width(w), height(h), slots(w, h, false), chips(w, h, -1) {}

    bool GetSlot(int x, int y) const { return slots.Get(x, y); }
    int GetChip(int x, int y) const { return chips.Get(x, y); }

    // Before it, an entry 0 asks for any chip, and others are one above their id. Afterwards all are ids, and none that
    // was drawn equals a neighbour.
    void FirstChipGeneration();

    int width = 0, height = 0;
    Grid<bool> slots;
    Grid<int> chips;

private:
    void NewRandomChip(int x, int y);
};

} // namespace Match3Engine
