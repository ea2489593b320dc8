#include "fairness.h"

#include <cmath>

namespace pack {
namespace {

// Lengths are in the units of the room's drawing.
constexpr float LeastVisible = 0.55f;
constexpr int LeastWidth = 30;
constexpr int LeastTap = 63;       // the game makes nothing smaller than this to a finger
constexpr int LeastDistance = 150; // between two places of one thing

// Pictures that a player could call by the same name.
const std::vector<std::set<std::string>> lookAlikes = {
    {"key", "old-key"},
    {"glasses", "sunglasses", "goggles"},
    {"alarm-clock", "mantelpiece-clock", "clock", "stopwatch"},
    {"hourglass", "hourglass-done", "hourglass-not-done"},
    {"umbrella", "closed-umbrella"},
    {"apple", "red-apple", "green-apple"},
    {"letter", "love-letter", "envelope"},
    {"boot", "hiking-boot"},
    {"fish", "tropical-fish", "blowfish"},
    {"parrot", "bird"},
    {"map", "world-map"},
    {"bottle", "bottle-with-popping-cork"},
    {"gift", "wrapped-gift"},
    {"candle", "diya-lamp"},
    {"teapot", "kettle"},
    {"bucket", "pail"},
    {"purse", "handbag"},
    {"scales", "balance-scale"},
};

bool AreAlike(const std::string& a, const std::string& b) {
    return a == b ||
           std::ranges::any_of(lookAlikes, [&](const auto& set) { return set.contains(a) && set.contains(b); });
}

struct ScreenShape {
    const char* name;
    float width, height; // in the units of the HUD
};
constexpr ScreenShape screens[] = {{"4:3", 1100, 825}, {"16:10", 1152, 720}, {"16:9", 1280, 720}, {"20:9", 1600, 720}};

// What the HUD of a level covers, from the screen's top left.
std::vector<Area> HudOn(const ScreenShape& screen) {
    const int width = int(screen.width), height = int(screen.height), tray = int(screen.width * 0.22f) - 116;
    return {{22, 0, 350, 104},                            // score
            {width / 2 - 162, 0, 332, 94},                // clock
            {width - 98, 0, 98, 96},                      // pause
            {0, height - 241, 126, 241},                  // helpers
            {width - 126, height - 241, 126, 241},        //
            {tray, height - 115, width - 2 * tray, 115}}; // what is looked for
}

// Whether the whole view can be moved so that three quarters of an area lie clear of the HUD, its middle too.
bool CanBeSeen(Area area, const ScreenShape& screen) {
    const float scale = screen.height / float(WholeRoom.height);
    const auto scaled = [&](int length) { return int(float(length) * scale); };
    area = {scaled(area.x), scaled(area.y), scaled(area.width), scaled(area.height)};
    const std::vector<Area> hud = HudOn(screen);
    for (int moved = 0; moved <= scaled(WholeRoom.width) - int(screen.width); moved += 4, area.x -= 4) {
        const auto shared = [&](const Area& other) { return area.Shared(other).width * area.Shared(other).height; };
        int clear = shared({0, 0, int(screen.width), int(screen.height)});
        for (const Area& part : hud) clear -= shared(part);
        if (clear * 4 >= area.width * area.height * 3) return true;
    }
    return false;
}

Area TapArea(const Area& image) {
    const int width = std::max(image.width, LeastTap * RoomScale),
              height = std::max(image.height, LeastTap * RoomScale);
    return {image.x - (width - image.width) / 2, image.y - (height - image.height) / 2, width, height};
}

float VisibleShare(const PaintedPlace& painted, std::span<const PaintedPlace* const> nearer) {
    Patch cover = painted.overlay.Cut(painted.image.Where());
    for (const PaintedPlace* other : nearer) cover.Add(other->image);
    float whole = 0, seen = 0;
    cover.Where().Each([&](int x, int y) {
        whole += painted.image.At(x, y).a;
        seen += painted.image.At(x, y).a * (1 - cover.At(x, y).a);
    });
    return whole > 0 ? seen / whole : 0;
}

bool Overlap(const Patch& a, const Patch& b) {
    bool found = false;
    a.Where().Shared(b.Where()).Each([&](int x, int y) { found |= a.At(x, y).a > 0.5f && b.At(x, y).a > 0.5f; });
    return found;
}

void CheckPlace(const PaintedPlace& painted, std::span<const PaintedPlace* const> nearer, const RoomSource& source,
                const PaintedRoom& room) {
    const Place& place = *painted.place;
    const auto refuse = [&](const std::string& why) { Complain(place.where, place.name + " " + why); };
    const Area area = painted.image.Where();
    if (const int width = painted.image.Ink(40).width / RoomScale; width < LeastWidth)
        refuse("is only " + std::to_string(width) + " units wide");
    if (const float visible = VisibleShare(painted, nearer); visible < LeastVisible)
        refuse("is only " + std::to_string(int(visible * 100)) + " % visible");
    if (!painted.isHeld) refuse("floats: '" + source.layers[place.holder].name + "' isn't there");
    for (const PaintedPlace* other : nearer)
        if (TapArea(other->image.Where()).Contains(area.x + area.width / 2, area.y + area.height / 2))
            refuse("can't be tapped: " + other->place->name + " is in the way");
    for (const Openable& openable : room.openables)
        if (place.layer < openable.layer &&
            (Overlap(painted.image, openable.shut) || Overlap(painted.image, openable.open)))
            refuse("is behind '" + source.layers[openable.layer].name + "', which opens");

    if (area.x < 0 || area.y < 0 || area.Right() > WholeRoom.width || area.Bottom() > WholeRoom.height)
        return refuse("is out of the camera's reach");
    const Area mirrored{WholeRoom.width - area.Right(), area.y, area.width, area.height};
    for (const ScreenShape& screen : screens)
        if (!CanBeSeen(area, screen) || !CanBeSeen(mirrored, screen))
            return refuse(std::string("is under the HUD on a screen of ") + screen.name);
}

void CheckThing(const std::string& name, const std::vector<const Place*>& places, const RoomSource& source) {
    const std::string& where = places[0]->where;
    for (int layout = 0; layout < RoomLayouts; ++layout)
        if (std::ranges::count(places, layout, &Place::layout) != 1)
            Complain(where, name + " needs one place in layout " + std::to_string(layout + 1));
    for (size_t i = 0; i < places.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            if (std::hypot(places[i]->x - places[j]->x, places[i]->y - places[j]->y) < LeastDistance)
                Complain(places[i]->where,
                         name + " is too near its place in layout " + std::to_string(places[j]->layout + 1));

    if (source.named.empty()) Complain(where, name + " has no name: there is no sheet HiddenObject");
    for (const auto& [file, named] : source.named)
        if (!named.contains(name)) Complain(where, name + " has no name: " + file + " lacks " + source.TextKey(name));
}

void CheckLookAlikes(const std::string& name, Place::Role role, const RoomSource& source) {
    for (const Place& other : source.places)
        if (AreAlike(other.name, name) && (other.role != role || other.name != name))
            Complain(other.where, other.name + " could be taken for " + name + ", which is looked for");
    for (const std::string& group : source.drawn)
        if (AreAlike(group.substr(0, group.find_last_not_of("_0123456789") + 1), name))
            Complain(source.bundle,
                     "the drawing's '" + group + "' could be taken for " + name + ", which is looked for");
}

} // namespace

void CheckFairness(const RoomSource& source, const PaintedRoom& room) {
    std::map<std::string, std::vector<const Place*>> things;
    std::set<std::string> debris;
    for (const Place& place : source.places) {
        if (place.role == Place::Role::Thing) things[place.name].push_back(&place);
        if (place.role == Place::Role::Debris) debris.insert(place.name);
    }
    for (const auto& [name, places] : things) {
        CheckThing(name, places, source);
        CheckLookAlikes(name, Place::Role::Thing, source);
    }
    for (const std::string& name : debris) CheckLookAlikes(name, Place::Role::Debris, source);

    for (int layout = 0; layout < RoomLayouts; ++layout) {
        if (room.In(layout, Place::Role::Debris).size() != room.In(0, Place::Role::Debris).size())
            Complain(source.bundle, "layout " + std::to_string(layout + 1) + " needs as much debris as layout 1");
        for (const Place::Role role : {Place::Role::Thing, Place::Role::Debris}) {
            const auto places = room.In(layout, role);
            for (size_t i = 0; i < places.size(); ++i)
                CheckPlace(*places[i], std::span(places).subspan(i + 1), source, room);
        }
    }
}

} // namespace pack
