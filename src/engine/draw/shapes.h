#pragma once
#include "engine/draw/draw_item.h"
#include "engine/draw/sprite_art.h"

// Fills a DrawItem with a picture in one of the ways that sprites and images know. `area` is where the whole picture
// goes, in the space of `placement`; the item's texture is set too. Without a page the area gets the plain colour.
namespace engine {

void DrawSimple(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color);

// Corners keep their size times `borderScale` (and shrink together if the area is too small for them), edges stretch in
// one direction. Without its middle it is a frame of eight parts, four vertices each, column by column from the bottom
// left.
void DrawSliced(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color,
                bool middle = true, float borderScale = 1);

// Repeats the picture at its own size; with a border, the edges and the middle repeat between the corners.
void DrawTiled(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color);

enum class FillWay : uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

// Shows only the part `amount` (0 to 1). `origin`: horizontal left, right; vertical bottom, top; radial 90 bottom left,
// top left, top right, bottom right; radial 180 bottom, left, top, right; radial 360 bottom, right, top, left.
void DrawFilled(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color, FillWay way,
                int origin, bool clockwise, float amount);

// A line of one width per point and soft edges, with colours that run from one end to the other.
void DrawLine(DrawItem& item, std::span<const Vector3> points, bool closed, float startWidth, float endWidth,
              Color start, Color end, Vector3 facing = {0, 0, 1});

} // namespace engine
