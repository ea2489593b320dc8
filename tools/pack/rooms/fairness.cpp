/*
 * Judges whether the painted things and debris of a room can be found, recognised and tapped.
 * CheckFairness first compares names and counts places from the source alone, then goes through
 * the layouts in parallel and sends each painted place through CheckPlace, followed by CheckSight
 * for things or CheckDebris for debris. These report through a Refuse callback, so the caller
 * decides what becomes of a fault: CheckFairness gathers them by layout and complains at the end,
 * while FaultOf keeps the first one only. CheckFairness needs a room whose pictures were kept, so
 * one that was painted without a look.
 */
#include "fairness.h"

#include "hidden_object/hud/hud_outline.h"

#include <cmath>
#include <ranges>

namespace pack {
namespace {

// Lengths are in the units of the room's drawing.
constexpr int LeastWidth = 30;
// Of what is looked for.
constexpr float LeastVisible = 0.45f; // of its area, and of what there is to see on it
// Which of these two limits holds depends on the text in knownBy: with "2!8", part 2 must show 80
// % because a '!' follows it, and part 8 only 50 %.
constexpr float LeastKnown = 0.5f;    // of each part by which it is known
constexpr float LeastTelling = 0.8f;  // of one without which nobody knows it
constexpr float LeastContrast = 10;
// The mean is the geometric one, the root of width times height. So 14 x 56 units just pass, as
// the root of 784 is 28, though their usual mean is 35.
constexpr float LeastSeen = 28; // mean of width and height: 25 pixels on a screen of 1280 x 720

// Pictures that a player could rightly call by the same name. Only one of them is in a room, whatever it is there for.
const std::vector<std::set<std::string>> lookAlikes = {
    {"key", "old-key"},
    {"glasses", "spectacles", "sunglasses", "goggles"},
    {"binoculars", "goggles"},
    {"alarm-clock", "mantelpiece-clock", "clock", "stopwatch"},
    {"hourglass", "hourglass-done", "hourglass-not-done"},
    {"umbrella", "closed-umbrella"},
    {"apple", "red-apple", "green-apple"},
    {"letter", "love-letter", "envelope"},
    {"boot", "hiking-boot"},
    {"fish", "tropical-fish", "blowfish", "whale", "dolphin"},
    {"parrot", "bird"},
    {"map", "world-map", "scroll"},
    {"bottle", "bottle-with-popping-cork"},
    {"gift", "wrapped-gift", "package"},
    {"candle", "diya-lamp"},
    {"teapot", "kettle"},
    {"bucket", "pail"},
    {"purse", "handbag", "clutch-bag", "briefcase"},
    {"scales", "balance-scale"},
    {"globe", "globe-showing-europe-africa"},
    {"quill", "feather", "fountain-pen"},
    {"wheel", "ships-wheel", "ferris-wheel"},
    {"ring-buoy", "life_ring"},
    {"watering-can", "watering_can"},
    {"sailboat", "toy-boat"},
    {"sled", "sledge"},
    {"gloves", "mitten", "boxing-glove"},
    {"mouse", "hamster", "rat", "computer-mouse"},
    {"teddy-bear", "bear", "polar-bear", "panda"},
    {"swan", "goose"},
    {"doughnut", "bagel"},
    {"cookie", "fortune-cookie"},
    {"honey-pot", "jar"},
    {"mans-shoe", "running-shoe", "flat-shoe"},
    {"mans-shoe", "hiking-boot"},
    {"ballet-shoes", "flat-shoe"},
    {"carousel-horse", "unicorn", "donkey"},
    {"piata", "donkey"},
    {"automobile", "bus", "tractor", "delivery-truck"},
    {"kick-scooter", "motor-scooter"},
    {"locomotive", "train", "high-speed-train"},
    {"elephant", "mammoth"},
    {"beaver", "otter"},
    {"seal", "otter"},
    {"lizard", "crocodile"},
    {"octopus", "squid"},
    {"shrimp", "fried-shrimp"},
    {"duck", "goose", "dodo", "dove"},
    {"snail", "spiral-shell"},
    {"starfish", "star"},
    {"sunflower", "rosette"},
    {"sports-medal", "rosette"},
    {"grapes", "blueberries"},
    {"egg", "nest-with-eggs"},
    {"tomato", "red-heart", "heart-suit"},
    {"broccoli", "deciduous-tree"},
    {"ice-cream", "shaved-ice"},
    {"sandwich", "hamburger"},
    {"beer-mug", "hot-beverage"},
    {"wine-glass", "cocktail-glass"},
    {"kitchen-knife", "dagger", "fork-and-knife"},
    {"ladle", "spoon"},
    {"bucket", "wastebasket"},
    {"comb", "hair-pick"},
    {"crystal-ball", "bubbles"},
    {"gem-stone", "ice"},
    {"horseshoe", "magnet"},
    {"magnifying-glass", "mirror"},
    {"ring", "ring-buoy"},
    {"axe", "pick"},
    {"rocket", "firecracker"},
    {"diving-mask", "goggles"},
    {"dress", "one-piece-swimsuit"},
    {"gnome", "santa-claus"},
    {"bust", "moai", "statue-of-liberty"},
    {"pencil", "crayon", "fountain-pen"},
    {"paintbrush", "toothbrush"},
    {"magic-wand", "chopsticks"},
    {"lemon", "lime"},
    {"rolled-up-newspaper", "scroll", "roll-of-paper"},
    {"television", "desktop-computer"},
    {"tennis", "badminton", "lacrosse", "ping-pong"},
    {"trumpet", "postal-horn"},
    {"guitar", "banjo"},
    {"guitar", "violin"},
};

// Whether the room can be dragged, without zooming, so that three quarters of an area lie clear of the HUD in each of
// the pictures that stand side by side on the screen.
bool CanBeSeen(Area area, const HudOutline::Screen& screen, int pictures) {
    // The room is as high as the screen when it isn't zoomed, so one factor serves both
    // directions. Multiplying before dividing keeps the whole-number arithmetic from losing the
    // fraction too early.
    const auto scaled = [&](int length) { return length * screen.height / WholeRoom.height; };
    area = {scaled(area.x), scaled(area.y), scaled(area.width), scaled(area.height)};
    const int width = screen.width / pictures;
    const auto isClearIn = [&](int picture) {
        // The part of the area within this picture's own strip of the screen. The pictures show
        // the same stretch of the room, hence the same area once for each, moved by a strip's
        // width.
        const Area shown = Area{area.x + picture * width, area.y, area.width, area.height}.Shared(
            {picture * width, 0, width, screen.height});
        int clear = shown.width * shown.height;
        const auto cover = [&](const auto& parts) {
            for (const HudOutline::Part& part : parts) {
                const Area covered = shown.Shared({part.x, part.y, part.width, part.height});
                clear -= covered.width * covered.height;
            }
        };
        if (pictures == 1)
            cover(HudOutline::On(screen));
        else
            cover(HudOutline::OnFrame(screen));
        // It is compared with the whole area, not just the part on the screen, so what sticks out
        // at the side counts as covered. An area of 40 x 40 pixels needs 1200 of its 1600 clear.
        return clear * 4 >= area.width * area.height * 3;
    };
    // Dragging moves the area to the left by 4 pixels a step, until the room's right edge meets
    // that of the picture. The lambda holds the area by reference and so sees each step. One
    // position must suit all pictures at once.
    for (int moved = 0; moved <= scaled(WholeRoom.width) - width; moved += 4, area.x -= 4)
        if (std::ranges::all_of(std::views::iota(0, pictures), isClearIn)) return true;
    return false;
}

// Weighs each pixel by its opacity: 1000 opaque pixels of which 200 lie under something half
// transparent give 900 / 1000, or 0.9. The overlay stands for the room's own pieces in front; of
// the nearer places only the images count, not their shadows. An empty image gives 0, and so is
// refused.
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

// Both must be more than half opaque at one and the same pixel, so soft edges that merely brush
// each other don't count.
bool Overlap(const Patch& a, const Patch& b) {
    bool found = false;
    a.Where().Shared(b.Where()).Each([&](int x, int y) { found |= a.At(x, y).a > 0.5f && b.At(x, y).a > 0.5f; });
    return found;
}

using Refuse = std::function<void(const std::string& why)>;

// Judges the measurements that painting left in the sight, and looks at no pixels itself. Faults
// don't stop it, so one thing can be refused for several reasons.
void CheckSight(const std::string& name, const Sight& sight, const RoomSource& source, const Refuse& refuse) {
    const auto percent = [](float share) { return std::to_string(int(share * 100)) + " %"; };
    if (sight.telling < LeastVisible) refuse("shows only " + percent(sight.telling) + " of what there is to see on it");
    if (sight.contrast < LeastContrast)
        refuse("can't be told from what is behind it: its contrast is " + std::to_string(int(sight.contrast)));
    if (std::sqrt(float(sight.width * sight.height)) < LeastSeen)
        refuse("shows only " + std::to_string(sight.width) + " x " + std::to_string(sight.height) + " units of itself");
    const auto known = source.knownBy.find(name);
    // A thing without an entry is known by part 5.
    const std::string parts = known == source.knownBy.end() ? "5" : known->second;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i] == '!') continue;
        // The digits count from 1 and the ninths from 0, so '1' is the first of them.
        const float share = sight.ninths.at(size_t(parts[i] - '1'));
        if (share < (parts.substr(i + 1).starts_with('!') ? LeastTelling : LeastKnown))
            refuse("shows only " + percent(share) + " of part " + parts[i] + ", by which it is known");
    }
}

// Nearer holds what is drawn after this place among those of its role and layout; FaultOf passes
// none. Faults of the place itself are all reported, but the checks of the camera and the HUD stop
// at the first.
void CheckPlace(const PaintedPlace& painted, std::span<const PaintedPlace* const> nearer, const RoomSource& source,
                const PaintedRoom& room, const Refuse& refuse) {
    const Place& place = *painted.place;
    const Area area = painted.image.Where();
    // The image is in pixels and the limit in units, hence the division by RoomScale.
    if (const int width = painted.image.Ink(40).width / RoomScale; width < LeastWidth)
        refuse("is only " + std::to_string(width) + " units wide");
    if (const float visible = VisibleShare(painted, nearer); visible < LeastVisible)
        refuse("is only " + std::to_string(int(visible * 100)) + " % visible");
    if (!painted.isHeld) refuse("floats: '" + source.layers[place.holder].name + "' isn't there");
    // What counts is the middle of the image, where a finger would aim. A tap area can be much
    // larger than its picture, so a small neighbour may be in the way without hiding anything.
    for (const PaintedPlace* other : nearer)
        if (other->TapArea().Contains(area.x + area.width / 2, area.y + area.height / 2))
            refuse("can't be tapped: " + other->place->name + " is in the way");
    // Shut and open pictures differ in shape, and either could cover the place, so both are tried.
    // Places on the same layer or a nearer one aren't behind it.
    for (const Openable& openable : room.openables)
        if (place.layer < openable.layer &&
            (Overlap(painted.image, openable.shut) || Overlap(painted.image, openable.open)))
            refuse("is behind '" + source.layers[openable.layer].name + "', which opens");
    // The layer can be read without asking because Finish takes only moves that have one.
    for (const Moving& moving : room.moving)
        if (place.layer < *moving.move->layer && Overlap(painted.image, moving.image))
            refuse("is behind '" + source.layers[*moving.move->layer].name + "', which moves");

    // Beyond this line the area is known to lie within the room, which the search for a clear
    // position on each screen relies on.
    if (area.x < 0 || area.y < 0 || area.Right() > WholeRoom.width || area.Bottom() > WholeRoom.height)
        return refuse("is out of the camera's reach");
    // Mirroring turns the distance from the right edge into the one from the left: in a room 1000
    // wide, an area at 100 that is 50 wide comes to lie at 850.
    const Area mirrored{WholeRoom.width - area.Right(), area.y, area.width, area.height};
    for (const HudOutline::Screen& screen : HudOutline::Screens) {
        const std::string under = std::string("is under the HUD on a screen of ") + screen.name;
        if (!CanBeSeen(area, screen, 1)) return refuse(under);
        if (!CanBeSeen(mirrored, screen, 1)) return refuse(under + ", when the room is mirrored");
        if (!CanBeSeen(area, screen, 2)) return refuse(under + ", when the room is shown twice");
    }
}

// Debris is drawn over all things, wherever it lies.
void CheckDebris(const PaintedPlace& debris, std::span<const PaintedPlace* const> things, const Refuse& refuse) {
    // Look-alikes may be covered, since nobody is asked to find them.
    for (const PaintedPlace* thing : things)
        if (!thing->isLookAlike && Overlap(debris.image, thing->image)) refuse("lies on " + thing->place->name);
}

// The list has at least one place, as CheckFairness makes an entry only when it adds one.
void CheckThing(const std::string& name, const std::vector<const Place*>& places, const RoomSource& source) {
    const std::string& where = places[0]->where;
    // Both a missing place and a second one in the same layout are wrong, so the count must be
    // exactly one.
    for (int layout = 0; layout < source.layouts; ++layout)
        if (std::ranges::count(places, layout, &Place::layout) != 1)
            Complain(where, name + " needs one place in layout " + std::to_string(layout + 1));
    // Takes each pair once, and blames the place that stands later in the list.
    for (size_t i = 0; i < places.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            if (source.IsRemembered(*places[i], *places[j]))
                Complain(places[i]->where,
                         name + " is too near its place in layout " + std::to_string(places[j]->layout + 1));
}

// Runs over places of all roles, clutter included. The only places let through are those with the
// same name and the same role, which are the thing itself in other layouts; the same picture in
// another role is refused.
void CheckLookAlikes(const std::string& name, Place::Role role, const RoomSource& source) {
    for (const Place& other : source.places)
        if (AreAlike(other.name, name) && (other.role != role || other.name != name))
            Complain(other.where, other.name + " could be taken for " + name + ", which is looked for");
    // Groups may carry a number at the end, which is cut off before comparing: "key_2" is taken as
    // "key".
    for (const std::string& group : source.drawn)
        if (AreAlike(group.substr(0, group.find_last_not_of("_0123456789") + 1), name))
            Complain(source.bundle,
                     "the drawing's '" + group + "' could be taken for " + name + ", which is looked for");
}

} // namespace

// Likeness doesn't pass on from one set to the next: "boot" is like "hiking-boot" and that is like
// "mans-shoe", yet "boot" and "mans-shoe" share no set and may both be in a room.
bool AreAlike(const std::string& a, const std::string& b) {
    return a == b ||
           std::ranges::any_of(lookAlikes, [&](const auto& set) { return set.contains(a) && set.contains(b); });
}

void CheckFairness(const RoomSource& source, const PaintedRoom& room) {
    // Pointers into the source's places, which must not change while this runs.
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

    // Each layout writes to a list of its own, so the tasks don't get in each other's way, and the
    // complaints come out in the order of the layouts whichever task ends first.
    std::vector<std::vector<std::pair<std::string, std::string>>> refused(size_t(source.layouts)); // where and why
    Parallel(refused.size(), [&](size_t layout) {
        for (const Place::Role role : {Place::Role::Thing, Place::Role::Debris}) {
            const auto places = room.In(int(layout), role);
            for (size_t i = 0; i < places.size(); ++i) {
                const Place& place = *places[i]->place;
                if (places[i]->isLookAlike) continue; // nobody asks for it
                const Refuse refuse = [&](const std::string& why) {
                    refused[layout].emplace_back(place.where, place.name + " " + why);
                };
                // In keeps the order from back to front, so what follows in the list is nearer.
                // Look-alikes are skipped as places to be checked, but still count here as what
                // hides others or takes their taps.
                CheckPlace(*places[i], std::span(places).subspan(i + 1), source, room, refuse);
                if (role == Place::Role::Thing)
                    CheckSight(place.name, places[i]->sight, source, refuse);
                else
                    CheckDebris(*places[i], room.In(int(layout), Place::Role::Thing), refuse);
            }
        }
    });
    for (const auto& ofLayout : refused)
        for (const auto& [where, why] : ofLayout) Complain(where, why);
    // Compares with the first layout only, which is enough to make all of them equal.
    for (int layout = 0; layout < source.layouts; ++layout)
        if (room.In(layout, Place::Role::Debris).size() != room.In(0, Place::Role::Debris).size())
            Complain(source.bundle, "layout " + std::to_string(layout + 1) + " needs as much debris as layout 1");
}

// Needs the openables and moving layers of the room, but none of its other places, so it can be
// called from a look while places are still being painted. What other things hide or block is left
// to CheckFairness.
std::string FaultOf(const PaintedPlace& painted, const RoomSource& source, const PaintedRoom& room) {
    std::string fault;
    // Keeps the first reason and drops those that follow.
    const Refuse refuse = [&](const std::string& why) { fault = fault.empty() ? why : fault; };
    CheckPlace(painted, {}, source, room, refuse);
    if (painted.place->role == Place::Role::Thing) CheckSight(painted.place->name, painted.sight, source, refuse);
    return fault;
}

} // namespace pack
