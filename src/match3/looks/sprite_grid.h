#pragma once
#include "engine/draw/renderer.h"
#include "prelude.h"

// Two ways to show only some cells of one large picture. Cells count from the bottom left.

// Draws the cells of `CellMap`, each with its part of the picture, round its object.
class SpriteGridMesh : public Component {
public:
    static void Describe(ClassInfo<SpriteGridMesh>& c);
    void OnCreated() override;

    void SetSprite(const Ref<engine::Sprite>& sprite);
    void CreateMesh();
    // From the middle of a cell to that of the grid.
    Vector2 GetOffsetInUnits(int x, int y) const;

    std::vector<std::vector<bool>> CellMap; // [x][y]

private:
    Ref<engine::MeshRenderer> Mr; // else its own
    int sortingOrder = 0, GridSizeX = 1, GridSizeY = 1;
    Vector2 CellSize, MeshSize;
};

// Keeps a mask with a block of pixels for each cell, stretched over `MaskRect` of its renderer's picture.
class SpriteGridMask : public Component {
public:
    static void Describe(ClassInfo<SpriteGridMask>& c);
    void OnCreated() override;

    void SetSprite(const Ref<engine::Sprite>& sprite);
    // Seen after Apply.
    void SetCell(int x, int y, bool active);
    void Apply();
    Vector2 GetOffsetInPixels(int x, int y) const; // of a cell's corner, in the picture
    Vector2 GetOffsetInUnits(int x, int y) const;  // from its middle to the picture's pivot

private:
    Vector2 CellInPixels() const {
        return {maskRectInPixels.width / float(GridSizeX), maskRectInPixels.height / float(GridSizeY)};
    }

    Ref<engine::SpriteRenderer> Sr; // else its own
    std::string TextureParamName = "_MaskTex";
    int PixelsPerCell = 1, GridSizeX = 1, GridSizeY = 1;
    Rect MaskRect{0, 0, 1, 1}, maskRectInPixels;
    std::vector<bool> cells;
};
