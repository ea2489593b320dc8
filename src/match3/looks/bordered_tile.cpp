/*
 * Draws the border round one cell from an eight-bit mask of the neighbours outside its patch.
 * DetectBorders builds the mask, UpdateState picks a variant for each corner from it, and Show
 * makes, changes or disables the renderers. The board's frame takes the same path and then passes
 * the slot on to its shadow.
 */
#include "match3/looks/bordered_tile.h"

#include "match3/board/slot.h"
#include "match3/looks/pool_manager.h"

namespace Match3Engine {
namespace {

struct TileCorner {
    const char* name;
    Side side;
    // Sums of BorderedTile::Bits: 19 is left 1, top 2 and top left 16.
    int masks[7]; // which neighbours a tile has there, by variant; the first has all three
};
constexpr TileCorner tileCorners[] = {{"_LeftTop_", Side::TopLeft, {19, 1, 17, 3, 2, 18, 16}},
                                      {"_LeftBottom_", Side::BottomLeft, {73, 8, 72, 9, 1, 65, 64}},
                                      {"_RightTop_", Side::TopRight, {38, 2, 34, 6, 4, 36, 32}},
                                      {"_RightBottom_", Side::BottomRight, {140, 4, 132, 12, 8, 136, 128}}};

} // namespace

void BorderedTile::Describe(ClassInfo<BorderedTile>& c) {
    c.Base<Component>();
    FIELDS(c, art, sortingOrder);
}

void BorderedTile::DetectBorders(const Slot& slot, const std::function<bool(Slot&)>& belongs) {
    using enum Side;
    int mask = 0, bit = 1;
    // The order must match Bits, as the bit doubles at each step: Left gets 1, BottomRight 128.
    for (const Side side : {Left, Top, Right, Bottom, TopLeft, TopRight, BottomLeft, BottomRight}) {
        if (!slot.Near(side) || !belongs(*slot.Near(side))) mask |= bit;
        bit <<= 1;
    }
    UpdateState(mask);
}

void BorderedTile::UpdateState(int mask) {
    // The mask is stored before either test, so GetEnvMask is right even when nothing is drawn.
    if (std::exchange(envMask, mask) == mask || PoolManager::unseen) return;
    for (size_t corner = 0; corner < 4; ++corner) {
        const int* masks = tileCorners[corner].masks;
        // At the top left, mask 7 & 19 gives 3, which is variant 3. A value that isn't found gives
        // Variants(), and the corner stays empty.
        const int variant = int(std::find(masks, masks + Variants(), mask & masks[0]) - masks);
        // Variant 3 is both edges without the diagonal. The frame then shows variants 1 and 4, one
        // edge each, the second in places 4 to 7.
        const bool twoEdges = variant == 3 && IsFieldBorder();
        Show(corner, corner, twoEdges ? 1 : variant < Variants() ? variant : -1);
        Show(corner + 4, corner, twoEdges ? 4 : -1);
    }
}

void BorderedTile::Show(size_t place, size_t corner, int variant) {
    Ref<engine::SpriteRenderer>& border = borders[place];
    if (border) border->SetEnabled(variant >= 0);
    if (variant < 0) return;
    if (!border) {
        // A picture is three quarters of a cell wide, of which one hangs over.
        constexpr float scale = Constants::SLOT_DISTANCE / 0.96f;
        border = SceneObject::Create("border", &Object())->Add<engine::SpriteRenderer>();
        border->Object().SetLocalPosition(Utils::SideVector(tileCorners[corner].side) *
                                          (Constants::SLOT_DISTANCE * 3 / 8));
        border->Object().SetLocalScale({scale, scale, 1});
        border->SetSortingOrder(sortingOrder);
    }
    border->SetSprite(engine::FindAsset<engine::Sprite>(art + tileCorners[corner].name + std::to_string(variant)));
}

void FieldBorder::Describe(ClassInfo<FieldBorder>& c) {
    c.Base<BorderedTile>();
    FIELDS(c, shadow);
}

void FieldBorder::Initialize(const Slot& slot) {
    DetectBorders(slot, [](Slot&) { return true; });
    if (shadow) shadow->Initialize(slot);
}

} // namespace Match3Engine
