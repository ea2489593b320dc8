/*
 * Paints the places of a room as they look in it, with light, shadow and whatever stands in front.
 * Paint runs the three steps of Painter in a fixed order: drawing the masters, drawing the layers,
 * and finishing. At the heart is the list of pieces, sorted from back to front, which gives the
 * colour behind a place, the overlay in front of it and the background. Clutter must join that
 * list before anything else is dressed or uncovered. With a look, each place is handed over as
 * soon as it is painted and its pictures are then dropped; without one they stay, and look-alikes
 * take the places of some things.
 */
#include "painted_room.h"

#include "../picture.h"

#include <cmath>
#include <numbers>
#include <regex>

namespace pack {
namespace {

// Shadows are a warm violet, never grey.
constexpr Color ShadowColor = Color::Of(0x2a1738), FarSide = Color::Of(0x33204a), NearEdge = Color::Of(0xffe6ab),
                Outline = Color::Of(0x4a2a22);
constexpr float MasterScale = 10; // an icon is drawn once, 320 pixels large, for all its places
constexpr float Draught = 0.16f;  // the part of a swimmer that is under water
constexpr float SilhouetteSize = 72;

// Something that never moves: a layer of the drawing, or clutter.
struct Piece {
    size_t layer = 0;
    float y = 0; // on one layer, what is lower is nearer
    Patch patch;
};

bool IsHung(const Place& place) { return place.pose == Place::Pose::Hangs || place.pose == Place::Pose::Dangles; }

// Orders what is on one layer: the layer's own drawing has -1, so what hangs or clings comes right
// in front of it at 0, and what stands further down comes nearer still.
float Nearness(const Place& place) { return IsHung(place) || place.pose == Place::Pose::Clings ? 0 : place.y; }

// A master turned and sized as a place wants it, round the origin.
Patch Posed(const Patch& master, const Place& place) {
    // Works backwards: for each pixel of the result it finds the spot on the master that it shows.
    // Step is how many pixels of the master go into one of the result, so an ink 320 pixels large
    // that is to be 160 large gives 2.
    const Area ink = master.Ink(40);
    const float step = float(std::max(ink.width, ink.height)) / (place.size * RoomScale);
    const float angle = place.turn * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
    const float middleX = float(ink.x) + float(ink.width) / 2, middleY = float(ink.y) + float(ink.height) / 2;
    const float height = place.pose == Place::Pose::Lies ? LyingHeight : 1;
    const int samples = std::clamp(int(step), 1, 4);
    const auto at = [&](float x, float y) { // on the master
        // Undoes the squashing first, then the turn, then the flip. In the picture they therefore
        // happen the other way round, and something that lies is flattened after it was turned.
        const float u = x * step, v = y * step / height;
        const float across = u * cosine + v * sine, down = v * cosine - u * sine;
        return std::pair(middleX + (place.flip ? -across : across), middleY + down);
    };
    // The longer side of the ink has the length of the place's size, so half its diagonal is at
    // most 0.71 of that. With 0.75 and a small margin no turn cuts off a corner.
    Patch posed(Area{}.Grown(int(place.size * RoomScale * 0.75f) + 2));
    // A pixel whose middle falls well outside the master is skipped; the margin of a step keeps
    // those at the rim, where some of the samples may still hit.
    const Area all = master.Where().Grown(int(step) + 2);
    posed.Repaint([&](int x, int y, Color sum) {
        const auto [left, top] = at(float(x) + 0.5f, float(y) + 0.5f);
        if (!all.Contains(int(left), int(top))) return sum;
        Area{0, 0, samples, samples}.Each([&](int i, int j) {
            const auto [u, v] =
                at(float(x) + (float(i) + 0.5f) / float(samples), float(y) + (float(j) + 0.5f) / float(samples));
            sum = sum + master.Sample(u, v);
        });
        // The mean of the samples: one at full size, up to 4 x 4 when the master is shrunk a lot,
        // so that fine lines don't break up.
        return sum * (1.f / float(samples * samples));
    });
    return posed.Trimmed();
}

// Moves it to its place, and tells by how much; a swimmer sinks in.
std::pair<int, int> Settle(Patch& image, const Place& place) {
    const Area ink = image.Ink(128);
    const int x = int(place.x * RoomScale), y = int(place.y * RoomScale);
    // The point of the image that goes to the place's x and y. The middle serves for what lies or
    // clings; the other poses change it below.
    int holdX = ink.x + ink.width / 2, holdY = ink.y + ink.height / 2;
    if (place.pose == Place::Pose::Stands) holdY = ink.Bottom() - 1;
    // Of a swimmer 100 pixels high, 16 come to lie below its y.
    if (place.pose == Place::Pose::Swims) holdY = ink.Bottom() - int(float(ink.height) * Draught);
    if (IsHung(place)) {
        // Something hung is held by the middle of its topmost tenth, not of the whole, so a
        // lopsided thing hangs from where its hook or string is.
        const Area top = image.Cut({ink.x, ink.y, ink.width, ink.height / 10 + 1}).Ink(128);
        holdX = top.x + top.width / 2;
        holdY = ink.y;
    }
    image.Move(x - holdX, y - holdY);
    // Comes after the move, because it counts rows from the place's y. Below the water line the
    // image fades out within 5 pixels, and the rest of what is under water is gone.
    if (place.pose == Place::Pose::Swims)
        image.Repaint([&](int, int py, Color c) { return c * std::clamp(1 - float(py - y) / 5, 0.f, 1.f); });
    image = image.Trimmed();
    // The image was posed round the origin, so this shift is also where the middle of the master's
    // ink ends up in the room.
    return {x - holdX, y - holdY};
}

// Turns its colours round the axis of the greys, which stay as they are. What would glare is dimmed, and `faded` of the
// colour is lost: things that are looked for would else shout.
void Dye(Patch& image, float degrees, float faded) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    // The three weights add up to 1 for equal channels, which is why greys stay. At 120 degrees
    // they are -0.5, 0.5 and 0.5, and each channel takes the value of the one before it: red
    // becomes green.
    const float own = std::cos(angle), all = (1 - own) / 3, next = std::sin(angle) / std::numbers::sqrt3_v<float>;
    image.Recolor([&](int, int, Color c) {
        const auto turned = [&](float value, float before, float after) {
            // Colours are multiplied by their opacity, so no channel may exceed it.
            return std::clamp(value * own + (c.r + c.g + c.b) * all + (before - after) * next, 0.f, c.a);
        };
        const Color dyed{turned(c.r, c.b, c.g), turned(c.g, c.r, c.b), turned(c.b, c.g, c.r), c.a};
        const float grey = c.a > 0 ? dyed.Brightness() / c.a : 0;
        // Only what the turn has made brighter is darkened: from 0.4 to 0.8 gives 0.6 * (1 - 0.5),
        // so 30 % towards black.
        return dyed.Towards({grey, grey, grey, 1}, faded)
            .Towards({0, 0, 0, 1}, 0.6f * std::max(1 - c.Brightness() / (dyed.Brightness() + 0.001f), 0.f));
    });
}

// Takes the colours of the icon set back to those of the room: the darker it is round a thing, the more.
void Tone(Patch& image, Color around) {
    // Runs from 0 at a brightness of 0.15 to 1 at 0.6. Halfway, at 0.375, a thing keeps 88 % of
    // its saturation.
    const float lit = std::clamp((around.Brightness() - 0.15f) / 0.45f, 0.f, 1.f);
    const float saturation = std::lerp(0.84f, 0.92f, lit);
    // Blue loses the most and red the least, so the colours get warmer, and more so in the dark.
    const Color gain{std::lerp(0.96f, 1.f, lit), std::lerp(0.9f, 0.97f, lit), std::lerp(0.82f, 0.89f, lit)};
    image.Recolor([&](int, int, Color c) {
        const float grey = c.Brightness();
        return Color{std::lerp(grey, c.r, saturation) * gain.r, std::lerp(grey, c.g, saturation) * gain.g,
                     std::lerp(grey, c.b, saturation) * gain.b, c.a}
            .Towards(around, 0.04f);
    });
}

// What lies in the shade is darker, and takes on the colour of what is round it.
void Dim(Patch& image, Color around, float depth) {
    // Both the tint and the mixing with the surroundings grow with the depth, and at 0 the image
    // stays as it is.
    const Color gain = Color{1, 1, 1, 1}.Towards(Color::Of(0x8f7f9c), 0.7f * depth);
    image.Recolor([&](int, int, Color c) {
        return Color{c.r * gain.r, c.g * gain.g, c.b * gain.b, c.a}.Towards(around, 0.3f * depth);
    });
}

// Light from one side for all: the far side darker, the near edge bright, and a soft dark line all round.
void Shade(Patch& image, const Blur& wide, int side, float strength) {
    const Blur fine(image, 2);
    image.Recolor([&](int x, int y, Color c) {
        const float solid = Blur::Solid(c.a) * strength;
        if (solid == 0) return c;
        // One minus a blur at a shifted spot tells how empty it is in that direction. With a side
        // of 1 the light comes from the upper right: what has nothing to its lower left is
        // darkened, and what has nothing to its upper right gets the bright edge. The unshifted
        // one finds the whole rim.
        return c.Towards(FarSide, 0.25f * solid * (1 - wide.At(x - 9 * side, y + 8)))
            .Towards(NearEdge, 0.5f * solid * (1 - fine.At(x + 3 * side, y - 4)))
            .Towards(Outline, 0.85f * solid * (1 - fine.At(x, y)));
    });
}

// A blurred shape in the shadow's colour, moved by the given pixels. It takes the area of the
// blur, not of the image, so the soft edge isn't cut off.
Patch Cast(const Blur& shape, int dx, int dy, float strength) {
    Patch shadow(shape.Where());
    shadow.Repaint([&](int x, int y, Color) { return ShadowColor * (strength * shape.At(x, y)); });
    shadow.Move(dx, dy);
    return shadow;
}

// Shadows fall away from the light, to the side opposite to that used in Shade. The further
// something is from what is behind it, the wider and softer its shadow is; what lies has the
// closest and darkest one, and what dangles has nothing near to cast one on.
Patch ShadowOf(const Patch& image, const Blur& wide, const Place& place, int side) {
    using enum Place::Pose;
    if (place.pose == Dangles) return {};
    if (place.pose == Hangs) return Cast(wide, -11 * side, 13, 0.46f);
    if (place.pose == Clings) return Cast(Blur(image, 4), -6 * side, 7, 0.46f);
    if (place.pose == Lies) return Cast(Blur(image, 4), -3 * side, 6, 0.62f);

    // Only the lowest quarter counts as the foot, so a lamp with a wide shade gets a contact
    // shadow as wide as its base.
    const Area ink = image.Ink(128),
               foot = image.Cut({ink.x, ink.Bottom() - ink.height / 4, ink.width, ink.height}).Ink();
    const int ground = int(place.y * RoomScale);
    // An ellipse on the ground: a foot 100 pixels wide gives half axes of 70 and 14. FromFoot is 0
    // in its middle and 1 on its rim.
    const float halfWidth = float(foot.width) * 0.6f + 10, halfDepth = std::clamp(halfWidth * 0.2f, 8.f, 16.f);
    const auto fromFoot = [&](int x, int y) {
        return std::hypot(float(x - foot.x - foot.width / 2 + 3 * side) / halfWidth, float(y - ground + 1) / halfDepth);
    };
    // Leaves room at the sides for what is shifted and blurred, and one more height below for the
    // mirror image of a swimmer.
    Patch shadow({ink.x - 48, ink.y - 24, ink.width + 96, ink.height * 2 + 48});
    shadow.Repaint([&](int x, int y, Color) {
        if (place.pose == Swims) { // a ring on the water, and its mirror image in the ripples
            const float depth = float(y - ground), fade = std::max(1 - depth / (float(ink.height) * 0.7f), 0.f);
            // A row as far above the water as this one is below it, shifted by up to 4 pixels in
            // waves. It gets fainter with depth and ends at 0.7 of the height.
            const Color mirrored = image.At(x + int(4 * std::sin(depth * 0.5f)), 2 * ground - y) * (0.45f * fade);
            const float ring = std::max(1 - std::abs(fromFoot(x, y) - 0.95f) * 7, 0.f);
            return (NearEdge * (0.55f * ring)).Over(depth > 0 ? mirrored : Color{});
        }
        // Darkest under the foot and gone at the rim of the ellipse.
        const float contact = 0.66f * std::clamp((1 - fromFoot(x, y)) * 1.7f, 0.f, 1.f);
        // A faint shadow on what is behind, which fades out round the ground line instead of
        // running on across the floor.
        const float behind = 0.3f * wide.At(x + 10 * side, y - 2) * std::clamp(float(ground + 4 - y) / 8, 0.f, 1.f);
        // The second one fills only what the first leaves open, so that the sum stays below 1: 0.5
        // and 0.3 make 0.65.
        return ShadowColor * (contact + behind * (1 - contact));
    });
    return shadow;
}

// Its shape in brown, with enough of what is inside to tell it from others of that shape.
Patch Silhouette(const Patch& master) {
    constexpr float Least = 0.35f; // what differs less stays flat
    Patch shape = Posed(master, {.size = SilhouetteSize});
    const auto brightness = [](Color c) { return c.Brightness() / std::max(c.a, 0.01f); };
    std::vector<float> all;
    shape.Where().Each([&](int x, int y) {
        if (const Color c = shape.At(x, y); c.a > 0.9f) all.push_back(brightness(c));
    });
    // Sorted to read off the values at 5 % and 95 %, so that a few highlights or dark lines don't
    // set the scale.
    std::ranges::sort(all);
    const auto at = [&](float part) { return all.empty() ? 0 : all[size_t(part * float(all.size() - 1))]; };
    // If these are 0.4 and 0.6, the range is still 0.35, and a brightness of 0.6 comes to 0.79
    // instead of 1. Drawings with little contrast thus aren't blown up to full contrast.
    const float middle = (at(0.05f) + at(0.95f)) / 2, range = std::max(at(0.95f) - at(0.05f), Least);
    shape.Repaint([&](int, int, Color c) {
        const float light = std::clamp((brightness(c) - middle) / range + 0.5f, 0.f, 1.f);
        return (Color::Of(0x4f301b) * c.a).Towards(Color::Of(0x9a6f47), light);
    });
    return shape;
}

// Holds what the steps of painting share. DrawMasters, DrawLayers and Finish must run once each
// and in this order, since Finish reads the masters and layers and adds clutter to the pieces.
// Source and cache are kept by reference and must outlive it.
class Painter {
public:
    Painter(const RoomSource& source, const fs::path& cache) : source(source), cache(cache) {}

    void DrawMasters(const std::map<std::string, std::string>& icons) {
        std::vector<std::pair<std::string, const std::string*>> wanted;
        for (const Place& place : source.places) {
            // A drawing in the room's folder goes before an icon of the same name.
            const auto& from = source.drawings.contains(place.name) ? source.drawings : icons;
            if (!from.contains(place.name) || from.at(place.name).empty())
                Complain(place.where, "'" + place.name + "' is neither an icon nor a drawing in the room's folder");
            else if (masters.emplace(place.name, Patch()).second)
                wanted.emplace_back(place.name, &from.at(place.name));
        }
        for (const auto& [thing, others] : source.lookAlikes)
            for (const std::string& other : others)
                if (const auto icon = icons.find(other); icon == icons.end() || icon->second.empty())
                    Complain(std::string(RoomProps) + "/look_alikes.txt", "the icon set has no '" + other + "'");
                else if (masters.emplace(other, Patch()).second)
                    wanted.emplace_back(other, &icon->second);
        // All entries were made above, so the map itself doesn't change here, and each task fills
        // just its own.
        Parallel(wanted.size(), [&](size_t i) {
            masters.at(wanted[i].first) =
                Patch(DrawCached(*wanted[i].second, MasterScale, wanted[i].first, cache), 0, 0).Trimmed();
        });
        // Later steps divide by the size of the ink. Places whose master is dropped here are left
        // out by Finish.
        std::erase_if(masters, [](const auto& master) { return master.second.Ink(40).IsEmpty(); });
    }

    void DrawLayers() {
        layers.resize(source.layers.size());
        Parallel(layers.size(), [&](size_t i) { layers[i] = DrawLayer(source.layers[i]); });
        // Runs one after another, so that the pieces come in the order of the layers. Only flat
        // layers that don't move become pieces; the others stay in the list, where Finish looks
        // for moving and opening ones.
        for (size_t i = 0; i < layers.size(); ++i) {
            const Layer::Kind kind = source.layers[i].kind;
            if (kind == Layer::Kind::Light) light.Add(layers[i]);
            if (kind == Layer::Kind::Glow) glow.Add(layers[i]);
            const bool isFlat = kind == Layer::Kind::Plain || kind == Layer::Kind::Solid;
            if (isFlat && std::ranges::count(source.moves, i, &Move::layer) == 0)
                pieces.push_back({i, -1, std::move(layers[i])});
        }
    }

    PaintedRoom Finish(const PaintedRoom::Look& look) {
        PaintedRoom room;
        std::vector<PaintedPlace> clutter;
        for (const Place& place : source.places)
            if (masters.contains(place.name))
                (place.role == Place::Role::Clutter ? clutter : room.places).push_back({&place});
        const auto sort = [](auto& places) {
            // Puts places from back to front, an order that the checks of taps and visibility
            // build on. Stable, so that equal ones stay as the source lists them.
            std::ranges::stable_sort(
                places, {}, [](const PaintedPlace& p) { return std::pair(p.place->layer, Nearness(*p.place)); });
        };
        sort(clutter);
        sort(room.places);
        // The clutter isn't among the pieces yet, so its colours follow the layers alone.
        // Everything below needs it there.
        Parallel(clutter.size(), [&](size_t i) { Dress(clutter[i]); });
        TakeClutter(clutter);

        for (const Move& move : source.moves) {
            if (!move.layer) continue;
            // With 0, whatever stands on the same layer counts as in front, as do all nearer
            // layers.
            Patch image = Uncovered(layers[*move.layer], *move.layer, 0);
            if (image.Where().IsEmpty()) {
                Complain(move.where, "nothing is seen of '" + source.layers[*move.layer].name + "'");
                image = Patch(Area{0, 0, 1, 1});
            }
            room.moving.push_back({&move, std::move(image)});
        }
        std::ranges::stable_sort(room.moving, {}, [](const Moving& moving) { return *moving.move->layer; });
        // The layer right after a shut one is taken as its open state, so the last layer can't be
        // a shut one.
        for (size_t i = 0; i + 1 < layers.size(); ++i)
            if (source.layers[i].kind == Layer::Kind::Shut)
                room.openables.push_back({i, Uncovered(layers[i], i, 0), Uncovered(layers[i + 1], i + 1, 0)});
        for (const Place& place : source.places)
            if (place.role == Place::Role::Thing && place.layout == 0 && masters.contains(place.name))
                if (!room.silhouettes.contains(place.name))
                    room.silhouettes[place.name] = Silhouette(WithoutGlass(place.name));
        // Must be ready before the places are painted, because their sight is measured against it.
        room.background = Background();
        Parallel(room.places.size(), [&](size_t i) {
            PaintedPlace& painted = room.places[i];
            Dress(painted);
            Hide(painted);
            // Comes after Hide, so that the overlay and the final light are there to be measured.
            painted.sight = Sight::Of(painted, room.background);
            if (!look) return;
            // Called from within the parallel tasks, so it may run for several places at once.
            // Afterwards the place keeps its measurements but no pictures.
            look(room, painted);
            painted.image = painted.shadow = painted.overlay = {};
        });
        // Needs the sights of all things in a layout and their pictures, which a look would have
        // dropped.
        if (!look) PlaceLookAlikes(room);
        return room;
    }

private:
    // A magnifying glass isn't taken for a lollipop.
    Patch WithoutGlass(const std::string& name) const {
        static const std::regex glass(R"(<[^<>]* class="glass"[^<>]*/>)");
        // Only drawings of the room are searched for glass; an icon keeps its master as it is.
        const auto drawing = source.drawings.find(name);
        if (drawing == source.drawings.end() || !std::regex_search(drawing->second, glass)) return masters.at(name);
        return Patch(DrawCached(std::regex_replace(drawing->second, glass, ""), MasterScale, name, cache), 0, 0);
    }

    Patch DrawLayer(const Layer& layer) const {
        const bool isLight = layer.kind == Layer::Kind::Light || layer.kind == Layer::Kind::Glow;
        // Light and glow are drawn at one pixel a unit, which is how Lit reads them.
        auto [pixels, x, y] = DrawInked(layer.svg, isLight ? 1 : RoomScale, source.bundle + ": " + layer.name);
        Patch patch(std::move(pixels), x, y);
        if (isLight || layer.kind == Layer::Kind::Plain) return patch;
        const Blur wide(patch, 11);
        Shade(patch, wide, source.side, 0.75f);
        // The shadow is the base and the layer is laid on it. A plain layer has returned above,
        // with neither shading nor shadow.
        Patch shaded = Cast(wide, -10 * source.side, 7, 0.36f);
        shaded.Add(patch);
        return shaded.Trimmed();
    }

    // The mean colour of what is behind an area.
    Color Behind(const Area& area, size_t layer) const {
        Color sum;
        Area{0, 0, 5, 5}.Each([&](int i, int j) {
            Color seen = Color::Of(0x808080);
            // Goes through the pieces from back to front, so each covers what came before. Where
            // there is nothing at all, a middle grey remains.
            for (const Piece& piece : pieces)
                if (piece.layer <= layer)
                    seen = piece.patch.At(area.x + area.width * i / 4, area.y + area.height * j / 4).Over(seen);
            sum = sum + seen;
        });
        return sum * (1.f / 25);
    }

    void Dress(PaintedPlace& painted) const { Dress(painted, *painted.place); }
    void Dress(PaintedPlace& painted, const Place& place) const {
        const Patch& master = masters.at(place.name);
        painted.image = Posed(master, place);
        // Must come before the colours are fitted, because what is behind the image depends on
        // where it is.
        std::tie(painted.middleX, painted.middleY) = Settle(painted.image, place);
        const Area ink = master.Ink(40);
        const float zoom = place.size * RoomScale / float(std::max(ink.width, ink.height));
        // The size before any turn or squashing, from which InPlaceOf tells how large an icon may
        // be there.
        painted.width = float(ink.width) * zoom;
        painted.height = float(ink.height) * zoom;
        if (place.hue != 0) Dye(painted.image, place.hue, place.role == Place::Role::Thing ? 0.3f : 0);
        const Color around = Behind(painted.image.Where(), place.layer);
        Tone(painted.image, around);
        const Blur wide(painted.image, 9);
        Shade(painted.image, wide, source.side, 1 - 0.45f * place.dim);
        if (place.dim > 0) Dim(painted.image, around, place.dim);
        painted.shadow = ShadowOf(painted.image, wide, place, source.side).Trimmed();

        // Among pieces of one layer the drawing itself comes first, thanks to its -1, so this
        // finds the shelf and not the clutter on it. The place is held if something solid of it
        // lies within 3 units of the place's point.
        const auto holder = std::ranges::find(pieces, place.holder, &Piece::layer);
        const Area hold = Area{int(place.x * RoomScale), int(place.y * RoomScale), 0, 0}.Grown(3 * RoomScale);
        painted.isHeld = holder != pieces.end() && !holder->patch.Cut(hold).Ink(128).IsEmpty();
    }

    // What an icon would look like at a thing's place: as upright as it is drawn, and no larger than the thing there.
    // Most icons are of small things.
    Place InPlaceOf(const PaintedPlace& there, const std::string& icon, const Place& like) const {
        constexpr float Largest = 68;
        Place place = *there.place;
        const Area ink = masters.at(icon).Ink(40);
        // The largest size at which the icon fits both ways. For a thing of 100 x 60 pixels and an
        // icon of 300 x 200 the smaller factor is 0.3, which makes the icon 90 pixels wide, then
        // turned into units.
        const float room = std::min(there.width / float(ink.width), there.height / float(ink.height)) *
                           float(std::max(ink.width, ink.height)) / RoomScale;
        place.name = icon;
        place.hue = like.hue;
        place.size = std::min({room, like.size, Largest});
        if (place.pose != Place::Pose::Lies) place.turn = 0;
        return place;
    }

    // Whether a finger that aims at some thing behind it would hit this one instead.
    static bool TakesTaps(const PaintedPlace& painted, const PaintedRoom& room) {
        // Compares addresses, which works because the places are in one vector sorted from back to
        // front. So the one that is passed must be an element of that vector, not a copy.
        return std::ranges::any_of(room.places, [&](const PaintedPlace& other) {
            const Area area = other.image.Where();
            return other.place->layout == painted.place->layout && other.place->role == Place::Role::Thing &&
                   &other < &painted && painted.TapArea().Contains(area.x + area.width / 2, area.y + area.height / 2);
        });
    }

    void PlaceLookAlikes(PaintedRoom& room) const {
        constexpr int ForEach = 2;
        constexpr float LeastSize = 0.7f;     // of the thing that they are like
        constexpr float LeastVisible = 0.55f; // or not even the second look tells them from it
        std::vector<std::pair<PaintedPlace*, Place>> others;
        for (int layout = 0; layout < source.layouts; ++layout) {
            std::vector<PaintedPlace*> things, giving, asked;
            for (PaintedPlace& painted : room.places)
                if (painted.place->layout == layout && painted.place->role == Place::Role::Thing)
                    things.push_back(&painted);
            std::ranges::sort(things, {}, [](const PaintedPlace* thing) { return thing->sight.Effort(); });
            std::vector<float> efforts;
            for (const PaintedPlace* thing : things) efforts.push_back(thing->sight.Effort());
            // How many things stay to be looked for: of 20 with a share of 0.25, 5 could be given
            // up and 15 stay.
            const size_t rest = things.size() - size_t(float(things.size()) * source.ShareOfLookAlikes(layout));
            // In the order of effort those that stay form one unbroken run from here on. Only what
            // is outside it can give up its place, and only if it stands or lies.
            const size_t start = EffortsPart::Nearest(efforts, rest, source.Missed(layout)).start;
            for (size_t i = 0; i < things.size(); ++i) {
                const Place::Pose pose = things[i]->place->pose;
                const bool gives =
                    (i < start || i >= start + rest) && (pose == Place::Pose::Stands || pose == Place::Pose::Lies);
                (gives ? giving : asked).push_back(things[i]);
            }
            std::set<std::string> shown;
            // Two rounds, so that each thing gets its first look-alike before any gets a second.
            for (int i = 0; i < ForEach; ++i)
                for (PaintedPlace* thing : asked) {
                    const auto icons = source.lookAlikes.find(thing->place->name);
                    if (icons == source.lookAlikes.end()) continue;
                    const auto icon =
                        std::ranges::find_if(icons->second, [&](auto& one) { return !shown.contains(one); });
                    if (icon == icons->second.end()) continue;
                    // What would fit there differs with the shape of the thing that gives way, so
                    // the best place is the one where the icon gets largest. For a thing of size
                    // 60 it must reach 42.
                    const auto sizeAt = [&](auto* there) { return InPlaceOf(*there, *icon, *thing->place).size; };
                    const auto best = std::ranges::max_element(giving, {}, sizeAt);
                    if (best == giving.end() || sizeAt(*best) < LeastSize * thing->place->size) continue;
                    others.emplace_back(*best, InPlaceOf(**best, *icon, *thing->place));
                    // A place is given away once, and an icon is shown once in a layout.
                    giving.erase(best);
                    shown.insert(*icon);
                }
        }
        std::vector<PaintedPlace> dressed(others.size());
        Parallel(others.size(), [&](size_t i) {
            // Works on a copy, so the thing is still there if the look-alike proves unfit. The
            // copy goes on pointing to the thing's place: its name is that of the thing, and only
            // isLookAlike tells that something else is shown.
            PaintedPlace other = *others[i].first;
            Dress(other, others[i].second);
            Hide(other);
            other.isLookAlike = true;
            other.sight = Sight::Of(other, room.background);
            dressed[i] = std::move(other);
        });
        for (size_t i = 0; i < others.size(); ++i) {
            if (dressed[i].sight.visible < LeastVisible) continue;
            std::swap(*others[i].first, dressed[i]);
            // Can be asked only once it is in the room, as TakesTaps compares addresses. If it
            // takes taps from a thing behind it, swapping again brings the old one back.
            if (TakesTaps(*others[i].first, room)) std::swap(*others[i].first, dressed[i]);
        }
    }

    void TakeClutter(const std::vector<PaintedPlace>& clutter) {
        for (const PaintedPlace& painted : clutter)
            for (const Patch& patch : {painted.shadow, painted.image})
                pieces.push_back({painted.place->layer, Nearness(*painted.place), patch});
        // The shadow was added before its image, and the stable sort keeps it behind.
        std::ranges::stable_sort(pieces, {}, [](const Piece& p) { return std::pair(p.layer, p.y); });
    }

    Patch InFront(const Area& area, size_t layer, float y) const {
        Patch front(area);
        for (const Piece& piece : pieces)
            if (std::pair(piece.layer, piece.y) > std::pair(layer, y)) front.Add(piece.patch);
        return front;
    }

    // Lit, and without what the background shows in front of it.
    Patch Uncovered(Patch patch, size_t layer, float y) const {
        const Patch front = InFront(patch.Where(), layer, y);
        patch.Recolor([&](int px, int py, Color c) { return Lit(px, py, c * (1 - front.At(px, py).a)); });
        return patch.Trimmed();
    }

    // The overlay reaches a little beyond the image where it is opaque, so that no seam shows at any zoom.
    void Hide(PaintedPlace& painted) const {
        const Place& place = *painted.place;
        // The blur reaches beyond the image, and its area gives the overlay room for the margin.
        const Blur near(painted.image, 2);
        painted.overlay = InFront(near.Where(), place.layer, Nearness(place));
        painted.overlay.Repaint([&](int x, int y, Color c) {
            // The background already shows these pieces. What is half transparent is therefore
            // weakened by the image's opacity, or it would be laid on twice beside the image.
            return Lit(x, y, c * (c.a > 0.9f && near.At(x, y) > 0.001f ? 1 : painted.image.At(x, y).a));
        });
        painted.overlay = painted.overlay.Ink(24).IsEmpty() ? Patch() : painted.overlay.Trimmed();
        // The shadow gets no overlay, so whatever is in front of it is cut out of it instead.
        painted.shadow = Uncovered(painted.shadow, place.layer, Nearness(place));
        painted.image.Recolor([&](int x, int y, Color c) { return Lit(x, y, c); });
    }

    Color Lit(int x, int y, Color c) const {
        // Where no light is drawn the factor is 1, so the colour stays as it is.
        const Color times = light.At(x / RoomScale, y / RoomScale).Over({1, 1, 1, 1});
        const Color more = glow.At(x / RoomScale, y / RoomScale);
        // What is dark takes less of a glow, or it would lie over the room like fog.
        const float taken = std::min(0.3f + 1.4f * c.Brightness() / std::max(c.a, 0.01f), 1.f);
        // Fills up part of what is missing to the full colour: 0.4 with a glow of 0.5 becomes 0.7.
        // So it can't exceed the opacity, which stays unchanged and lets Hide rely on it before
        // and after.
        const auto lit = [&](float value, float added) { return value + (c.a - value) * added * taken; };
        return {lit(c.r * times.r, more.r), lit(c.g * times.g, more.g), lit(c.b * times.b, more.b), c.a};
    }

    Patch Background() const {
        constexpr int Rows = 40;
        Patch whole(WholeRoom);
        // Each task paints a band of its own and adds it to rows that no other touches. The height
        // must be a multiple of the rows in a band, or those left over at the bottom stay empty.
        Parallel(WholeRoom.height / Rows, [&](size_t i) {
            Patch band({0, int(i) * Rows, WholeRoom.width, Rows});
            for (const Piece& piece : pieces) band.Add(piece.patch);
            // Laying it over a solid colour closes gaps between the layers.
            band.Repaint([&](int x, int y, Color c) { return Lit(x, y, c.Over(ShadowColor)); });
            whole.Add(band);
        });
        return whole;
    }

    const RoomSource& source;
    const fs::path& cache;
    std::map<std::string, Patch> masters;
    std::vector<Patch> layers; // but for those that have become pieces
    std::vector<Piece> pieces; // from back to front
    // In units of the room, not in pixels like the pieces.
    Patch light{{0, 0, RoomWidth, RoomHeight}}, glow{{0, 0, RoomWidth, RoomHeight}};
};

} // namespace

// The painter is gone afterwards, but the room still points to places and moves of the source,
// which must therefore live longer and stay as it is.
PaintedRoom PaintedRoom::Paint(const RoomSource& source, const std::map<std::string, std::string>& icons,
                               const fs::path& cache, const Look& look) {
    Painter painter(source, cache);
    painter.DrawMasters(icons);
    painter.DrawLayers();
    return painter.Finish(look);
}

Area PaintedPlace::TapArea() const {
    constexpr int Least = 63 * RoomScale; // the game makes nothing smaller than this to a finger
    const Area area = image.Where();
    const int wide = std::max(area.width, Least), high = std::max(area.height, Least);
    // What is added is shared by both sides, so the middle stays where it was: 20 pixels too few
    // make 10 on each side.
    return {area.x - (wide - area.width) / 2, area.y - (high - area.height) / 2, wide, high};
}

// Keeps the order from back to front. Look-alikes come along under the role of the thing they
// replaced, and the pointers hold only as long as the list of places isn't changed.
std::vector<const PaintedPlace*> PaintedRoom::In(int layout, Place::Role role) const {
    std::vector<const PaintedPlace*> found;
    for (const PaintedPlace& painted : places)
        if (painted.place->layout == layout && painted.place->role == role) found.push_back(&painted);
    return found;
}

Patch PaintedRoom::Picture(int layout, bool everything) const {
    Patch picture = background;
    for (const Moving& moving : moving)
        if (!moving.move->IsSeldomSeen()) picture.Add(moving.image);
    // Without everything, doors stay shut and debris is left out.
    for (const Openable& openable : openables) picture.Add(everything ? openable.open : openable.shut);
    for (const Place::Role role : {Place::Role::Thing, Place::Role::Debris}) {
        if (role == Place::Role::Debris && !everything) continue;
        // The overlay comes last, as it brings back what the image has just covered.
        for (const PaintedPlace* painted : In(layout, role))
            for (const Patch* patch : {&painted->shadow, &painted->image, &painted->overlay}) picture.Add(*patch);
    }
    return picture;
}

} // namespace pack
