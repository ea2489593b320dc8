#pragma once
#include "engine/draw/renderer.h"
#include "prelude.h"

namespace Match3Engine {

class Slot;

// The edge of a patch of cells, such as water or soil, drawn a quarter of a cell at a time. Its pictures are named
// after `art`, the corner, and which of that corner's three neighbours lie outside: "match3/Water_LeftTop_0".
class BorderedTile : public Component {
public:
    static void Describe(ClassInfo<BorderedTile>& c);
    enum Bits {
        LEFT_TILE = 1,
        TOP_TILE = 2,
        RIGHT_TILE = 4,
        BOTTOM_TILE = 8,
        TOP_LEFT_TILE = 16,
        TOP_RIGHT_TILE = 32,
        BOTTOM_LEFT_TILE = 64,
        BOTTOM_RIGHT_TILE = 128
    };

    // Draws it towards every neighbour that is missing or doesn't belong to the patch.
    void DetectBorders(const Slot& slot, const std::function<bool(Slot&)>& belongs);
    // The bits of those neighbours.
    int GetEnvMask() const { return envMask; }
    void UpdateState(int mask);

protected:
    // A path has a picture for a corner of which only the diagonal lies outside.
    virtual int Variants() const { return 6; }
    // The frame is too thick for a picture of two edges that end in one corner: it takes both of them instead.
    virtual bool IsFieldBorder() const { return false; }

private:
    void Show(size_t place, size_t corner, int variant);

    std::string art;
    int sortingOrder = 0;
    int envMask = 0;
    Ref<engine::SpriteRenderer> borders[8]; // two for each corner, made when they are first needed
};

class PathBorderedTile : public BorderedTile {
protected:
    int Variants() const override { return 7; }
};

// The frame of the board, at one slot.
class FieldBorder : public BorderedTile {
public:
    static void Describe(ClassInfo<FieldBorder>& c);
    void Initialize(const Slot& slot);

protected:
    bool IsFieldBorder() const override { return true; }

private:
    Ref<FieldBorder> shadow; // follows the same outline, a little aside
};

} // namespace Match3Engine
