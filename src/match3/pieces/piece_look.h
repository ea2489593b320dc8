#pragma once
#include "match3/looks/bordered_tile.h"

#include <climits>

namespace Match3Engine {

class Piece;

// A part of a template that changes with the layers and the colour of its piece, so that no kind has to know its
// pictures:
//     <SpriteRenderer with="PieceLook" pictures="match3/Lifebuoy{1}_{0}" most="3"/>
class PieceLook : public Component {
public:
    static void Describe(ClassInfo<PieceLook>& c);
    // Brings all of them up to date, but for those of its covers. Its colour is the one that it wants, or else its id.
    static void Show(const Piece& piece);
    static void Show(const Piece& piece, int color);

private:
    static void ShowBelow(SceneObject& object, int layers, int color);

    std::string
        pictures;  // {0}: the layers, {1}: the colour. Without layers it shows the sprite that it came with, if any.
    int most = 99; // layers of which there is a picture
    int from = 0, until = INT_MAX; // it is only there with so many layers
    std::optional<Ref<engine::Sprite>> plain;
};

// The edge of a patch of like pieces. It follows whatever changes on the board.
class PatchBorder : public BorderedTile {
public:
    static void Describe(ClassInfo<PatchBorder>& c);
    void OnLateFrame() override;

private:
    int Variants() const override { return isPath ? 7 : 6; }
    bool Belongs(const Slot& slot) const;

    std::vector<std::string> joins; // the kinds that make up the patch
    bool isPath = false;
    int prevChangesId = -1;
};

} // namespace Match3Engine
