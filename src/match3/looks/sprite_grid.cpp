/*
 * Shows chosen cells of one picture in two ways: with a mesh that has a quad for each set cell, or
 * with a mask texture put into the renderer's material. In both, OnCreated sizes the grid and
 * clears the cells, and a change of cells shows after CreateMesh or Apply. The mask's offsets rest
 * on the rectangle that its SetSprite works out, so a sprite has to be set before they are asked
 * for.
 */
#include "match3/looks/sprite_grid.h"

// ---- The mesh

void SpriteGridMesh::Describe(ClassInfo<SpriteGridMesh>& c) {
    c.Base<Component>();
    FIELDS(c, sortingOrder, Mr, CellSize, GridSizeX, GridSizeY);
}

void SpriteGridMesh::OnCreated() {
    if (!Mr) Mr = Get<engine::MeshRenderer>();
    GridSizeX = std::max(GridSizeX, 1);
    GridSizeY = std::max(GridSizeY, 1);
    MeshSize = {CellSize.x * float(GridSizeX), CellSize.y * float(GridSizeY)};
    CellMap.assign(size_t(GridSizeX), std::vector<bool>(size_t(GridSizeY)));
}

void SpriteGridMesh::SetSprite(const Ref<engine::Sprite>& sprite) {
    Mr->SetSprite(sprite);
    Mr->SetSortingOrder(sortingOrder);
}

void SpriteGridMesh::CreateMesh() {
    std::vector<engine::MeshRenderer::Corner> corners;
    std::vector<uint16_t> triangles;
    for (int x = 0; x < GridSizeX; ++x)
        for (int y = 0; y < GridSizeY; ++y) {
            if (!CellMap[size_t(x)][size_t(y)]) continue;
            // The indices go in before the corners, so corners.size() is still the number of the
            // cell's first corner: the second cell gets 4, 6, 5 and 6, 7, 5.
            for (const size_t corner : {0u, 2u, 1u, 2u, 3u, 1u}) triangles.push_back(uint16_t(corners.size() + corner));
            for (int corner = 0; corner < 4; ++corner) {
                // Corners run bottom left, bottom right, top left, top right. In a grid 4 wide
                // with a MeshSize.x of 4, cell 1 spans 0.25 to 0.5 of the picture and so -1 to 0
                // in units.
                const Vector2 uv{float(x + corner % 2) / float(GridSizeX), float(y + corner / 2) / float(GridSizeY)};
                corners.push_back({{(uv.x - 0.5f) * MeshSize.x, (uv.y - 0.5f) * MeshSize.y, 0}, uv, {}});
            }
        }
    Mr->SetEnabled(!corners.empty()); // without a mesh it would draw the whole picture
    Mr->SetMesh(std::move(corners), std::move(triangles));
}

Vector2 SpriteGridMesh::GetOffsetInUnits(int x, int y) const {
    const Vector3 scale = Object().LocalScale();
    return {scale.x * MeshSize.x / 2 - CellSize.x * (float(x) + 0.5f),
            scale.y * MeshSize.y / 2 - CellSize.y * (float(y) + 0.5f)};
}

// ---- The mask

void SpriteGridMask::Describe(ClassInfo<SpriteGridMask>& c) {
    c.Base<Component>();
    FIELDS(c, Sr, TextureParamName, PixelsPerCell, GridSizeX, GridSizeY, MaskRect);
}

void SpriteGridMask::OnCreated() {
    if (!Sr) Sr = Get<engine::SpriteRenderer>();
    GridSizeX = std::max(GridSizeX, 1);
    GridSizeY = std::max(GridSizeY, 1);
    cells.assign(size_t(GridSizeX * GridSizeY), false);
}

void SpriteGridMask::SetSprite(const Ref<engine::Sprite>& sprite) {
    Sr->SetSprite(sprite);
    const Vector3 scale = Sr->Object().LocalScale();
    const float width = sprite->Size().x * scale.x, height = sprite->Size().y * scale.y;
    maskRectInPixels = {std::trunc(MaskRect.x * width), std::trunc(MaskRect.y * height),
                        std::trunc(MaskRect.width * width), std::trunc(MaskRect.height * height)};
}

void SpriteGridMask::SetCell(int x, int y, bool active) {
    // Rows lie one after another: in a grid 4 wide, x 1 and y 2 is cell 9. A place outside the
    // grid is ignored.
    if (x >= 0 && x < GridSizeX && y >= 0 && y < GridSizeY) cells[size_t(y * GridSizeX + x)] = active;
}

// A mask is stretched over the whole picture, so the grid gets clear margins as wide as MaskRect leaves them.
void SpriteGridMask::Apply() {
    // Four cells of 10 pixels under a MaskRect 0.8 wide need 40 / 0.8 = 50 pixels for the whole
    // picture.
    const int width = int(std::lround(float(GridSizeX * PixelsPerCell) / MaskRect.width));
    const int height = int(std::lround(float(GridSizeY * PixelsPerCell) / MaskRect.height));
    std::vector<uint8_t> pixels(size_t(width * height) * 4);
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) {
            // Takes a pixel's centre to cell units. With those 50 pixels and a MaskRect.x of 0.1,
            // column 5 gives 0.05, which is cell 0, while column 4 gives -0.05 and stays clear.
            // The sign is tested before the cast, as int(-0.05) is 0 too.
            const float x = ((float(column) + 0.5f) / float(width) - MaskRect.x) / MaskRect.width * float(GridSizeX);
            const float y = (1 - (float(row) + 0.5f) / float(height) - MaskRect.y) / MaskRect.height * float(GridSizeY);
            if (x >= 0 && x < float(GridSizeX) && y >= 0 && y < float(GridSizeY) &&
                cells[size_t(int(y) * GridSizeX + int(x))])
                std::fill_n(&pixels[size_t(row * width + column) * 4], 4, 255);
        }
    engine::Texture mask(engine::Surface::Blank(width, height));
    mask.GetSurface()->Update(0, 0, width, height, pixels.data());
    Sr->OwnMaterial()->SetTexture(TextureParamName, &mask);
}

Vector2 SpriteGridMask::GetOffsetInPixels(int x, int y) const {
    return {maskRectInPixels.x + CellInPixels().x * float(x), maskRectInPixels.y + CellInPixels().y * float(y)};
}

Vector2 SpriteGridMask::GetOffsetInUnits(int x, int y) const {
    const Vector3 scale = Sr->Object().LocalScale();
    const engine::SpriteArt& art = Sr->Sprite()->Art();
    const Vector2 pivot{scale.x * art.pivot.x * art.size.x, scale.y * art.pivot.y * art.size.y};
    // Half a cell leads from the corner to the middle. At scale 1, with 100 pixels, a pivot of 0.5
    // and 4 cells over the whole width, cell 0 gives 50 - 0 - 12.5 = 37.5 pixels.
    return (pivot - GetOffsetInPixels(x, y) - CellInPixels() / 2) / engine::Sprite::PixelsPerUnit;
}
