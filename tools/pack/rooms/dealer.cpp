/*
 * Deals the things of a room to places in twelve layouts and writes them into its things.txt.
 * Dealer reads the stretches where things may stand and the lines already there, keeps those
 * written by hand and its own that still hold, then paints many random places to learn how well a
 * thing is seen at each. From the fair ones it deals complete sets of layouts in parallel and
 * takes the one with the least loss. The order in Deal matters: clutter is part of the painted
 * trials, so it is settled before places are tried, and the layouts hold pointers into the lists
 * of painted spots.
 */
#include "dealer.h"

#include "../picture.h"
#include "fairness.h"
#include "hidden_object/hud/hud_outline.h"
#include "names.h"
#include "spots.h"

#include <cmath>
#include <cstdio>
#include <random>

namespace pack {
namespace {

constexpr int Tries = 250; // places that are tried for each thing, at the least
constexpr int DebrisTries = 500;
constexpr int Layouts = 12;
constexpr int Debris = 12; // pieces in each layout
constexpr int Deals = 16;  // the best of so many is taken
// At the most: DealOnce stops as soon as a try has a loss of 2 or less.
constexpr int LayoutTries = 60;
constexpr int Stories = 4; // of the little stories that should stand together in a layout; the others are scattered
constexpr float StoryReach = 130;  // from its middle
constexpr float MostEffort = 0.6f; // beyond it even the second look may fail
// For the whole room, shared out among its stretches by their length.
constexpr float ClutterPieces = 36;
constexpr float LowestFoot = HudOutline::LowestFree; // clutter would be alone below
constexpr float Finger = 63;                         // units: the game makes nothing smaller than this to a finger

using WordList = std::vector<std::string>;

// The same on every machine for the same seed.
class Chance {
public:
    explicit Chance(int seed) : source(uint32_t(seed)) {}
    // Dropping 8 of the 32 bits leaves 24, which a float holds exactly. The share is below 1, but
    // the sum may still round up to `to`.
    float Between(float from, float to) { return from + (to - from) * float(source() >> 8) / float(1 << 24); }
    // Scales a 32-bit number down without a division: half of the range, 0x80000000, with a count
    // of 7 gives 3. The result is below `count`, or 0 if that is 0.
    size_t Below(size_t count) { return size_t(uint64_t(source()) * count >> 32); }
    template <class List> void Shuffle(List& list) {
        for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[Below(i)]);
    }

private:
    std::mt19937 source;
};

// A place for a thing as a line of things.txt has it, and how it is seen there.
struct Spot {
    const Spots::Thing* thing = nullptr;
    WordList words;     // of its line
    std::string byHand; // that line, if the dealer didn't write it
    Place place;
    Sight sight;
    std::string fault;
    float x = 0, y = 0, width = 0, height = 0; // of its picture: the middle, and how large
    float effort = 0;                          // Sight::Effort

    // Compares the distance of the middles with a share of both sizes. With a share of 0.5 and no
    // margin two boxes of 50 units count until they are more than 50 apart; with 0.44 they may
    // overlap by 6. Both directions must be near.
    bool IsWithin(const Spot& other, float shareX, float margin) const {
        return std::abs(x - other.x) <= shareX * (width + other.width) + margin &&
               std::abs(y - other.y) <= shareX * (height + other.height) + margin;
    }
    // Covers the other, or takes its taps. What is half covered already is left alone.
    bool Disturbs(const Spot& other) const {
        // Whether the middles are so near that one lies in the other's tap area. That is at least
        // a Finger wide, so even with a thing of 20 units the other's middle must be more than
        // 33.5 away in one direction.
        const auto takesTaps = [&](const Spot& one) {
            return std::abs(x - other.x) <= std::max(one.width, Finger) / 2 + 2 &&
                   std::abs(y - other.y) <= std::max(one.height, Finger) / 2 + 2;
        };
        const bool isAnyCovered = std::min(sight.visible, other.sight.visible) < 0.75f;
        return IsWithin(other, isAnyCovered ? 0.5f : 0.44f, 0) || takesTaps(*this) || takesTaps(other);
    }
    // On every screen, before anybody has learned to drag the room.
    bool IsInPlainSight() const {
        return sight.Hidden() == Sight::Way::Plain && sight.visible > 0.9f && place.dim == 0 &&
               ((place.x > 560 && place.x < 1360) || (place.x > 430 && place.x < 1490 && place.y < 575));
    }
};

// ---- Lines of things.txt. The dealer signs its own, so that it knows them again until somebody changes them.

std::string Signature(const WordList& words) {
    std::string line;
    for (const std::string& word : words) line += word + ' ';
    return "#" + Hash({line}).substr(0, 4);
}

// Name, layout, place, size and pose stand below each other; clutter has no layout.
std::string OwnLine(const WordList& words) {
    constexpr int Widths[] = {-19, 2, 9, 3, -6};
    std::string line;
    for (size_t i = 0, column = 0; i < words.size(); ++i, ++column) {
        // A second word with a comma is a place, so the line has no layout. Skipping that column
        // puts the place of clutter below the places of things.
        if (i == 1 && words[i].find(',') != std::string::npos) ++column;
        char cell[100];
        // A negative width aligns to the left. Words after the fifth get a width of 0 and simply
        // follow each other.
        std::snprintf(cell, sizeof cell, "%*s ", column < std::size(Widths) ? Widths[column] : 0, words[i].c_str());
        line += cell;
    }
    return line + Signature(words);
}

// The layers of a room's drawing, to find out what is seen at a place.
class Layers {
public:
    // Draws at scale 1, so that a pixel is a unit of the room. Layers that move or are of another
    // kind keep an empty patch and are found nowhere. The threads don't meet, as each writes its
    // own element.
    explicit Layers(const RoomSource& source) : source(source), drawn(source.layers.size()) {
        Parallel(drawn.size(), [&](size_t i) {
            const Layer& layer = source.layers[i];
            const bool isFlat = layer.kind == Layer::Kind::Plain || layer.kind == Layer::Kind::Solid;
            if (!isFlat || std::ranges::count(source.moves, i, &Move::layer) > 0) return;
            auto [pixels, x, y] = DrawInked(layer.svg, 1, layer.name);
            drawn[i] = Patch(std::move(pixels), x, y);
        });
    }

    // The nearest one that is there at half of these places, or more. Empty if there is none.
    std::string At(const std::vector<std::array<float, 2>>& places) const {
        // Goes from the last layer, the nearest, to the first. Of the 21 places CompleteStretches
        // asks for, 11 must be covered; a single place must be covered itself.
        for (size_t i = drawn.size(); i-- > 0;) {
            const auto isThere = [&](const auto& place) { return drawn[i].At(int(place[0]), int(place[1])).a > 0.5f; };
            if (std::ranges::count_if(places, isThere) * 2 >= std::ssize(places)) return source.layers[i].name;
        }
        return {};
    }

    // The last one behind what stands there on `holder`: until something has its foot nearer than that.
    std::string Behind(const Spots::Stretch& stretch, const std::string& holder) const {
        size_t last = size_t(std::ranges::find(source.layers, holder, &Layer::name) - source.layers.begin());
        for (size_t i = last + 1; i < drawn.size(); ++i) {
            // An empty patch says nothing about where its layer stands. It neither ends the search
            // nor becomes the result.
            if (drawn[i].Where().IsEmpty()) continue;
            const Area there{int(stretch.x[0]), 0, int(stretch.x[1] - stretch.x[0]) + 1, RoomHeight};
            // Looks at the strip above and below the stretch over the full height of the room. Ink
            // more than 2 units below the upper edge of the stretch belongs to something nearer,
            // which has to cover the thing.
            if (const Area ink = drawn[i].Cut(there).Ink(128); !ink.IsEmpty() && float(ink.Bottom()) > stretch.y[0] + 2)
                break;
            last = i;
        }
        return source.layers[last].name;
    }

private:
    const RoomSource& source;
    std::vector<Patch> drawn;
};

// A place on a stretch, somewhere.
WordList PlaceOn(const Spots::Stretch& stretch, const Spots::Thing& thing, Chance& chance) {
    const float width = thing.size * (thing.IsTall() ? 0.45f : 0.9f);
    // On a stretch that is too narrow the range shrinks to its middle: from 100 to 140 a thing 54
    // units wide gets a half of 20, so x is 120.
    const float half = std::min(width, stretch.x[1] - stretch.x[0]) / 2; // it stays inside with all of itself
    const auto whole = [](float value) { return std::to_string(std::lround(value)); };
    WordList words{thing.name,
                   "1",
                   whole(chance.Between(stretch.x[0] + half, stretch.x[1] - half)) + "," +
                       whole(chance.Between(stretch.y[0], stretch.y[1])),
                   whole(std::min(thing.size * chance.Between(0.86f, 1.08f), stretch.headroom)),
                   stretch.pose,
                   stretch.layer};
    const float lean = chance.Between(-stretch.tilt, stretch.tilt);
    const long turn =
        std::lround(stretch.pose == "lies" ? chance.Between(-180, 180) : thing.poses.at(stretch.pose) + lean);
    const bool flip = chance.Below(2) == 0;
    // Zero stands twice among the seven, so a dyed thing keeps its own colour in two of seven
    // cases.
    const int hue = thing.isDyed ? std::array{0, 0, 60, 120, 180, 240, 300}[chance.Below(7)] : thing.hue;
    words.insert(words.end(), stretch.more.begin(), stretch.more.end());
    if (turn != 0) words.push_back("turn=" + std::to_string(flip ? -turn : turn));
    if (hue != 0) words.push_back("hue=" + std::to_string(hue));
    if (flip) words.push_back("flip");
    return words;
}

// Whether the artist still wants it there.
bool IsOn(const Spots::Stretch& stretch, const Spot& spot) {
    const WordList& w = spot.words;
    const auto isWithin = [](float at, const std::array<float, 2>& ends) {
        return at > ends[0] - 1 && at < ends[1] + 1;
    };
    const auto shade = [](const std::string& word) { return word.starts_with("before=") || word.starts_with("dim="); };
    // The words for shade must be exactly those of the stretch. A line that lacks one, or has one
    // too many, no longer belongs to it, since the thing would be seen differently there.
    return w[4] == stretch.pose && (stretch.layer.empty() || w[5] == stretch.layer) && stretch.Suits(*spot.thing) &&
           isWithin(spot.place.x, stretch.x) && isWithin(spot.place.y, stretch.y) &&
           spot.place.size <= stretch.headroom && std::ranges::count_if(w, shade) == std::ssize(stretch.more) &&
           std::ranges::all_of(stretch.more, [&](const std::string& word) { return std::ranges::count(w, word) == 1; });
}

class Dealer {
public:
    Dealer(const fs::path& folder, const DealOptions& options)
        : options(options), list(folder / "room/things.txt"), source(RoomSource::Read(folder)),
          spots(Spots::Read(folder / "room/spots.txt")), kept(Layouts), chance(options.seed) {
        // Must be set before any place is read or judged, as the deal has its own number of
        // layouts, whatever the room had until now.
        source.layouts = Layouts;
    }

    void Deal() {
        // ReadList needs complete stretches to check old lines against, and DealClutter needs the
        // text that ReadList leaves in `after`.
        CompleteStretches();
        ReadList();
        DealClutter();
        if (!AnyComplaint()) TryPlaces();
        if (AnyComplaint()) return; // or a thing that is misspelt would lose its names
        std::set<std::string> names;
        for (const Spots::Thing& thing : spots.things) names.insert(thing.name);
        NameThings(source, names);
        std::fflush(stdout); // the others can be named while it deals
        Dealt best = BestDeal();
        // Ends when nothing is missing or nothing dealt earlier is left to give up. Each round
        // takes spots out of `kept` for good, so it can't go on forever.
        while (!best.missing.empty() && MakeRoom(best)) {
            // This empties `tried`, into which `best` still points, so `best` must be replaced
            // before anybody looks at it.
            TryPlaces();
            best = BestDeal();
        }
        if (AnyComplaint()) return;
        // Written even if some things lack a place; the complaints follow.
        Write(best.layouts);
        for (const Spots::Thing& thing : spots.things) {
            std::string lacking;
            for (size_t i = 0; i < Layouts; ++i)
                if (!best.layouts[i].contains(&thing)) lacking += (lacking.empty() ? "" : ", ") + std::to_string(i + 1);
            if (!lacking.empty())
                Complain(list.string(), thing.name + " has no place in layout " + lacking + WhyNot(thing));
        }
        if (!AnyComplaint()) Tell(best.layouts);
    }

private:
    using Layout = std::map<const Spots::Thing*, const Spot*>;
    // One result of DealOnce. `missing` has pairs of layout and thing, and a smaller loss is
    // better.
    struct Dealt {
        std::vector<Layout> layouts = std::vector<Layout>(Layouts);
        std::vector<std::pair<size_t, const Spots::Thing*>> missing;
        float loss = 0;
    };

    const Spots::Thing* Find(const std::string& name, Place::Role role) const {
        const auto& things = role == Place::Role::Thing ? spots.things : spots.debris;
        const auto thing = std::ranges::find(things, name, &Spots::Thing::name);
        return thing == things.end() ? nullptr : &*thing;
    }

    // What their lines leave out: the layer, and how much room there is below the next ones.
    void CompleteStretches() {
        const auto lacks = [](const Spots::Stretch& stretch) { return stretch.layer.empty(); };
        // Drawing the layers takes time, so it is left out when all stretches name their own. They
        // are drawn before the loop fills names in, and TryPlaces uses them again for stretches
        // that stay without one.
        if (std::ranges::any_of(spots.stretches, lacks)) layers = std::make_unique<Layers>(source);
        for (Spots::Stretch& stretch : spots.stretches) {
            if (!lacks(stretch) || stretch.pose == "clings") continue; // that may be on anything
            std::vector<std::array<float, 2>> places;
            // 21 places spread evenly from end to end, 3 units below the lower edge, where
            // whatever carries the things should be seen.
            for (int i = 0; i <= 20; ++i)
                places.push_back({std::lerp(stretch.x[0], stretch.x[1], float(i) / 20), stretch.y[1] + 3});
            stretch.layer = layers->At(places);
            if (stretch.layer.empty() || stretch.pose != "stands") continue;
            const std::string behind = layers->Behind(stretch, stretch.layer);
            if (behind != stretch.layer) stretch.more.push_back("before=" + behind);
        }
        constexpr float Most = 90, Board = 14, LeastApart = 70; // nearer ones stand behind each other
        // Needs the layers from the loop above, because it compares them. With the upper edge at
        // 500 and the lower edge of the next stretch above at 400, the two are 100 apart, which
        // leaves 86 below the board. A headroom given in spots.txt stays.
        for (Spots::Stretch& stretch : spots.stretches) {
            if (stretch.headroom > 0) continue;
            stretch.headroom = Most;
            for (const Spots::Stretch& other : spots.stretches)
                if (const float apart = stretch.y[0] - other.y[1];
                    apart >= LeastApart && other.layer == stretch.layer && other.pose == stretch.pose &&
                    other.x[0] < stretch.x[1] && other.x[1] > stretch.x[0])
                    stretch.headroom = std::min(stretch.headroom, apart - Board);
        }
    }

    static bool TakesClutter(const Spots::Stretch& stretch) {
        return stretch.pose == "stands" && stretch.headroom < 150 && stretch.x[1] - stretch.x[0] > 50 &&
               stretch.y[1] <= LowestFoot;
    }
    // DealClutter puts its pieces 6 units below the lower edge, which is inside these 16, so a
    // later deal finds them here again.
    static bool IsBefore(const Place& place, const Spots::Stretch& stretch) {
        return place.x > stretch.x[0] && place.x < stretch.x[1] && place.y > stretch.y[1] &&
               place.y < stretch.y[1] + 16;
    }

    // In front of each stretch that has none; what an earlier deal had put where none is any more goes.
    void DealClutter() {
        // Without the heading at the start of `after` there is no list to put clutter into, so
        // nothing is dealt and the places stay as they were read.
        if (spots.clutter.empty() || !after.starts_with("[clutter]\n")) return;
        // The search starts at the line break that ends the heading, so a section that follows
        // directly is found too. That hit lies before `start`, and the maximum then makes the
        // block empty.
        const size_t start = after.find('\n') + 1,
                     end = std::max(start, std::min(after.find("\n[", start - 1), after.size()));
        // All clutter goes out of the room first; KeepClutter puts back what stays. Otherwise
        // dropped pieces would still be painted and still keep their stretch from getting new
        // ones.
        std::erase_if(source.places, [](const Place& place) { return place.role == Place::Role::Clutter; });
        std::string text;
        for (const std::string_view line : Lines(std::string_view(after).substr(start, end - start)))
            if (Words(line).empty() || KeepClutter(line)) text += std::string(line) + "\n";

        float length = 0;
        for (const Spots::Stretch& stretch : spots.stretches)
            if (TakesClutter(stretch)) length += stretch.x[1] - stretch.x[0];
        for (const Spots::Stretch& stretch : spots.stretches) {
            const auto isBefore = [&](const Place& place) { return IsBefore(place, stretch); };
            // Asks all places of the room, also those of things and the pieces dealt a moment ago.
            // Two stretches close together may therefore share what stands before them. `length`
            // can't be 0 here, since this stretch was counted in it.
            if (TakesClutter(stretch) && std::ranges::none_of(source.places, isBefore))
                text += DealClutter(stretch, ClutterPieces / length);
        }
        after.replace(start, end - start, text);
    }

    // False if it is dealt anew.
    bool KeepClutter(std::string_view line) {
        const WordList words = Words(line);
        const auto place = source.ReadPlace(words, list.string(), Place::Role::Clutter);
        if (!place) return false;
        const auto isBefore = [&](const Spots::Stretch& stretch) {
            return TakesClutter(stretch) && IsBefore(*place, stretch);
        };
        // A line without the signature stays wherever it is. A signed one must still stand before
        // a stretch that takes clutter, and goes anyway when all is dealt anew.
        if (line.ends_with(Signature(words)) && (options.anew || std::ranges::none_of(spots.stretches, isBefore)))
            return false;
        source.places.push_back(*place);
        return true;
    }

    std::string DealClutter(const Spots::Stretch& stretch, float piecesPerUnit) {
        std::vector<const Spots::Thing*> fit;
        for (const Spots::Thing& kind : spots.clutter)
            if (kind.size <= stretch.headroom * 0.7f) fit.push_back(&kind);
        std::string text;
        const float width = stretch.x[1] - stretch.x[0];
        // With 1800 units in the whole room there are 0.02 pieces for each, so a stretch of 200
        // gets 4. Even the shortest gets one.
        const int pieces = std::max(1, int(std::lround(width * piecesPerUnit)));
        for (int i = 0; i < pieces && !fit.empty(); ++i) {
            const Spots::Thing& kind = *fit[chance.Below(fit.size())];
            // Each piece has a cell of its own and stays in the middle half of it. Four pieces on
            // 200 units have cells of 50, and the first lies 12.5 to 37.5 from the end, so
            // neighbours are at least 25 apart.
            const float x = stretch.x[0] + width * (float(i) + chance.Between(0.25f, 0.75f)) / float(pieces);
            WordList words{
                kind.name, std::to_string(std::lround(x)) + "," + std::to_string(std::lround(stretch.y[1] + 6)),
                std::to_string(std::lround(kind.size * chance.Between(0.9f, 1.1f))), "stands", stretch.layer};
            words.insert(words.end(), stretch.more.begin(), stretch.more.end());
            if (const auto place = source.ReadPlace(words, list.string(), Place::Role::Clutter)) {
                source.places.push_back(*place);
                text += OwnLine(words) + "\n";
            }
        }
        return text;
    }

    // Takes from the list what stays.
    void ReadList() {
        const std::string text = ReadFile(list);
        // A heading that isn't there counts as standing at the end, so without [clutter] nothing
        // is left for `after`.
        const size_t start = std::min(text.find("[things]"), text.size()),
                     end = std::min(text.find("[clutter]"), text.size());
        before = text.substr(0, start);
        after = text.substr(end);
        Place::Role role = Place::Role::Thing;
        for (const std::string_view line : Lines(std::string_view(text).substr(start, end - start))) {
            const WordList words = Words(line);
            if (words.empty()) continue;
            if (words[0][0] == '[') {
                role = words[0] == "[things]" ? Place::Role::Thing : Place::Role::Debris;
                continue;
            }
            // A signed line is the dealer's and may be dropped or moved. Any other is kept word
            // for word in `byHand` and goes back into the list like that.
            const bool isOwn = line.ends_with(Signature(words));
            if (isOwn && options.anew) continue;
            Spot spot{.thing = Find(words[0], role), .words = words, .byHand = isOwn ? "" : std::string(line)};
            const auto place = source.ReadPlace(words, list.string(), role);
            // What an earlier deal had placed goes with its line in spots.txt.
            if (!spot.thing && !isOwn)
                Complain(list.string(), words[0] + " is placed by hand, but spots.txt has no line for it");
            if (!spot.thing || !place) continue;
            spot.place = *place;
            // Own lines last only as long as a stretch still allows them. The places of things
            // laid by hand aren't compared with the stretches.
            if (isOwn && std::ranges::none_of(spots.stretches, [&](const auto& each) { return IsOn(each, spot); }))
                continue;
            old.push_back(std::move(spot));
        }
        // `old` gets its final size in the next two steps. The pointers in `kept` are taken after
        // that, or they would point to moved spots.
        Measure(old);
        std::erase_if(old, [](const Spot& spot) { return spot.byHand.empty() && !spot.fault.empty(); });
        for (const Spot& spot : old) {
            const size_t layout = size_t(spot.place.layout);
            // A thing may not return to a place a player could still remember from another layout.
            // The earlier line wins, and a later one of the dealer's is dropped; one written by
            // hand stays.
            const bool comesBack = std::ranges::any_of(kept, [&](const Layout& other) {
                return other.contains(spot.thing) && source.IsRemembered(spot.place, other.at(spot.thing)->place);
            });
            if (comesBack && spot.byHand.empty()) continue;
            if (layout >= Layouts)
                Complain(list.string(), spot.thing->name + " is placed in a layout that isn't dealt");
            else if (spot.place.role == Place::Role::Debris)
                continue;
            else if (!kept[layout].emplace(spot.thing, &spot).second)
                Complain(list.string(), spot.thing->name + " has two places in layout " + spot.words[1]);
        }
    }

    // ": no stretch where it clings has headroom for 59. Of 290 tried 31 are fair; mostly it is only 24 units wide"
    std::string WhyNot(const Spots::Thing& thing) const {
        std::string low, none;
        for (const auto& [pose, turn] : thing.poses) {
            Spots::Thing alone = thing;
            alone.poses = {{pose, turn}};
            const auto belongs = [&](const Spots::Stretch& stretch) { return stretch.Belongs(alone); };
            const auto isHighEnough = [&](const Spots::Stretch& stretch) {
                return belongs(stretch) && stretch.IsHighEnough(alone);
            };
            std::string& poses = std::ranges::any_of(spots.stretches, belongs) ? low : none;
            if (std::ranges::none_of(spots.stretches, isHighEnough)) poses += (poses.empty() ? "" : " or ") + pose;
        }
        const std::string size = std::to_string(std::lround(thing.size));
        const std::string lacks = low.empty() ? "" : ": no stretch where it " + low + " has headroom for " + size;
        int all = 0, fair = 0;
        std::map<std::string, std::pair<int, std::string>> faults; // by their words without numbers
        for (const Spot& spot : tried) {
            if (spot.thing != &thing) continue;
            ++all;
            fair += spot.fault.empty();
            std::string kind = spot.fault;
            // Without their digits, "24 units wide" and "31 units wide" are the same fault and are
            // counted together. The example keeps its numbers.
            std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
            auto& [times, example] = faults[kind];
            if (!spot.fault.empty()) {
                ++times;
                example = spot.fault;
            }
        }
        if (all == 0) return lacks.empty() ? ": spots.txt has no stretch where it " + none : lacks;
        const auto worst = std::ranges::max_element(faults, {}, [](const auto& each) { return each.second.first; });
        std::string why = lacks + ". Of " + std::to_string(all) + " tried " + std::to_string(fair) + " are fair";
        // Fair spots are entered under an empty text with a count of 0, so the worst may be just
        // that one and has nothing to tell.
        if (worst != faults.end() && worst->second.first > 0) why += "; mostly it " + worst->second.second;
        return why + (fair > 0 ? ". spots.txt needs more stretches for it" : "");
    }

    // Where things found no place, those that were dealt before give theirs up. False if there are none.
    bool MakeRoom(const Dealt& dealt) {
        size_t freed = 0;
        // Empties a layout of its dealt spots if at least one thing is missing there; handwritten
        // ones stay. A layout named twice frees nothing the second time.
        for (const auto& [layout, thing] : dealt.missing)
            freed += std::erase_if(kept[layout], [](const auto& one) { return one.second->byHand.empty(); });
        return freed > 0;
    }

    // Many places for each thing that lacks some; the more, the fewer there are of those.
    void TryPlaces() {
        // `fair` points into `tried`, so both are emptied together.
        tried.clear();
        fair.clear();
        const auto tryAll = [&](const Spots::Thing& thing, Place::Role role, int tries) {
            std::vector<std::pair<float, const Spots::Stretch*>> fit; // the longer, the likelier
            float length = 0;
            // Stores running sums, so that one random number picks a stretch by its length.
            // Stretches of 60 and 180 units weigh 2 and 4 and end at 2 and 6; a draw of 3 takes
            // the second. The 1 gives very short ones a chance too.
            for (const Spots::Stretch& stretch : spots.stretches)
                if (stretch.Suits(thing)) fit.emplace_back(length += 1 + (stretch.x[1] - stretch.x[0]) / 60, &stretch);
            if (fit.empty()) return; // WhyNot tells
            for (int i = 0; i < tries; ++i) {
                const auto at =
                    std::ranges::upper_bound(fit, chance.Between(0, length), {}, [](auto& each) { return each.first; });
                // A draw that rounds up to the whole length finds nothing above it, and takes the
                // last stretch.
                Spot spot{.thing = &thing,
                          .words = PlaceOn(*(at == fit.end() ? fit.back() : *at).second, thing, chance)};
                // The stretch names no layer, so the thing goes onto whatever is seen at its very
                // place. Where nothing is drawn, the try is lost. `layers` exists here, because
                // such a stretch made CompleteStretches draw them.
                if (spot.words[5].empty()) {
                    const WordList place = Split(spot.words[2], ',');
                    spot.words[5] = layers->At({{std::stof(place[0]), std::stof(place[1])}});
                    if (spot.words[5].empty()) continue;
                }
                // The first line that can't be read ends all tries for this thing.
                if (const auto place = source.ReadPlace(spot.words, list.string(), role)) {
                    spot.place = *place;
                    tried.push_back(std::move(spot));
                } else
                    return;
            }
        };
        const auto lacksSome = [&](const Spots::Thing& thing) {
            return std::ranges::any_of(kept, [&](const Layout& layout) { return !layout.contains(&thing); });
        };
        const int lacking = int(std::ranges::count_if(spots.things, lacksSome));
        // With 10 things lacking a place each gets 500 tries, with 16 it is 312, and from 20 on it
        // stays at 250. At least one lacks some where this is reached, so the division holds.
        for (const Spots::Thing& thing : spots.things)
            if (lacksSome(thing)) tryAll(thing, Place::Role::Thing, std::clamp(20 * Tries / lacking, Tries, 2 * Tries));
        for (const Spots::Thing& thing : spots.debris) tryAll(thing, Place::Role::Debris, DebrisTries);
        Measure(tried);
        // Pointers are taken after the last push, when `tried` no longer moves.
        for (Spot& spot : tried)
            if (spot.fault.empty() && spot.effort <= MostEffort) fair[spot.thing].push_back(&spot);
    }

    // Paints them all, as if they were the things of one layout.
    void Measure(std::vector<Spot>& those) const {
        RoomSource trial = source;
        std::erase_if(trial.places, [](const Place& place) { return place.role != Place::Role::Clutter; });
        const size_t clutter = trial.places.size();
        for (const Spot& spot : those) trial.places.push_back(spot.place);
        trial.ReadDrawings();
        PaintedRoom::Paint(trial, ReadIcons(options.icons, trial.Icons(), options.cache), options.cache,
                           [&](const PaintedRoom& room, const PaintedPlace& painted) {
                               // Clutter stands first in the trial's places and the spots follow
                               // in their order, so the position less the clutter is the index in
                               // `those`. Nothing may be added to the places once painting has
                               // begun.
                               Spot& spot = those[size_t(painted.place - trial.places.data()) - clutter];
                               const Area area = painted.image.Where();
                               spot.sight = painted.sight;
                               spot.effort = painted.sight.Effort();
                               spot.fault = FaultOf(painted, trial, room);
                               // Areas are in pixels of the painted room; the division turns them
                               // into units, in which the stretches and Disturbs count.
                               spot.width = float(area.width) / RoomScale;
                               spot.height = float(area.height) / RoomScale;
                               spot.x = float(area.x) / RoomScale + spot.width / 2;
                               spot.y = float(area.y) / RoomScale + spot.height / 2;
                           });
    }

    // What a search in this layout would ask for: the share of it that the first look misses.
    float Missed(const Layout& layout, size_t number, bool startedOver = false) const {
        std::vector<float> efforts;
        for (const auto& [thing, spot] : layout) efforts.push_back(spot->effort);
        std::ranges::sort(efforts);
        // At least a third of the things is taken as not asked for. With 10 things and a share of
        // 0.2 that is 3 after rounding down, so 7 are asked.
        const float others = std::max(source.ShareOfLookAlikes(int(number)), 1.f / 3);
        const size_t asked = efforts.size() - size_t(others * float(efforts.size()));
        return EffortsPart::Nearest(efforts, asked, source.Missed(int(number), startedOver)).mean;
    }

    // Fills all layouts one after the other, each with regard to those before it. Its random
    // numbers come from its own seed and not from `chance`, so the result doesn't depend on the
    // threads.
    Dealt DealOnce(int seed) const {
        Chance luck(seed);
        Dealt dealt{.layouts = kept};
        // The first has its own wishes. Of the others the hardest choose first.
        for (size_t turn = 0; turn < Layouts; ++turn) {
            // The order is 0, 11, 10 and so on down to 1.
            const size_t number = turn == 0 ? 0 : Layouts - turn;
            Layout best;
            float least = 1e9f;
            // Worked out once for each layout and shared by its tries, as it depends on what the
            // other layouts hold and on what was kept in this one.
            const auto free = FreeSpots(dealt.layouts, number);
            for (int i = 0; i < LayoutTries && least > 2; ++i) {
                const auto [layout, loss] = DealLayout(number, dealt.layouts[number], free, luck);
                if (loss < least) {
                    best = layout;
                    least = loss;
                }
            }
            dealt.layouts[number] = best;
            dealt.loss += least;
            for (const Spots::Thing& thing : spots.things)
                if (!best.contains(&thing)) {
                    dealt.missing.emplace_back(number, &thing);
                    // DealLayout has counted 100 for things that had free spots and still got
                    // none. Those without any free spot are unknown to it and are counted here.
                    dealt.loss += free.contains(&thing) ? 0 : 100;
                }
        }
        return dealt;
    }

    Dealt BestDeal() const {
        std::vector<Dealt> deals(Deals);
        // Each deal writes its own element, and of equal losses the first is taken, so the same
        // seed gives the same deal.
        Parallel(deals.size(), [&](size_t i) { deals[i] = DealOnce(options.seed * 1000 + int(i)); });
        return *std::ranges::min_element(deals, {}, &Dealt::loss);
    }

    using FreeList = std::map<const Spots::Thing*, std::vector<const Spot*>>;

    // For each thing that still wants one: where nobody remembers it, and nothing is in its way.
    FreeList FreeSpots(const std::vector<Layout>& layouts, size_t number) const {
        FreeList free;
        for (const Spots::Thing& thing : spots.things) {
            if (layouts[number].contains(&thing)) continue;
            auto& list = free[&thing];
            const bool isShown = number == 0 && std::ranges::count(spots.first, thing.name) > 0;
            // Tried spots all carry the first layout, so the real one is put into copies of both
            // places before they are compared.
            const auto isRemembered = [&](Place place) {
                place.layout = int(number);
                return std::ranges::any_of(layouts, [&](const Layout& other) {
                    const auto there = other.find(&thing);
                    if (there == other.end()) return false;
                    Place old = there->second->place;
                    old.layout = int(&other - layouts.data());
                    return source.IsRemembered(place, old);
                });
            };
            if (const auto all = fair.find(&thing); all != fair.end())
                for (const Spot* spot : all->second)
                    if ((!isShown || spot->IsInPlainSight()) && !isRemembered(spot->place) &&
                        std::ranges::none_of(layouts[number], [&](auto& one) { return spot->Disturbs(*one.second); }))
                        list.push_back(spot);
        }
        // So whoever finds a thing in the list may count on at least one spot.
        std::erase_if(free, [](const auto& each) { return each.second.empty(); });
        return free;
    }

    // One try, and what is wrong with it; it may leave things without a place.
    std::pair<Layout, float> DealLayout(size_t number, Layout layout, const FreeList& free, Chance& luck) const {
        const float hidden = luck.Between(0, 1); // so many would like to be
        struct Turn {
            const Spots::Thing* thing;
            const std::vector<const Spot*>* spots;
            std::optional<std::pair<float, float>> home;
            float order; // what is hardest to place comes first
        };
        const auto homes = ChooseHomes(free, luck);
        std::vector<Turn> turns;
        for (const auto& [thing, spots] : free) {
            const auto home = homes.find(thing->story);
            // Things with few spots come first, before others take those. The factor of 0.3 lets
            // stories choose early, while there is still room around their middle, and the chance
            // in it makes the tries differ.
            turns.push_back({thing, &spots, home == homes.end() ? std::nullopt : std::optional(home->second),
                             float(spots.size()) * luck.Between(0.5f, 1.5f) * (home == homes.end() ? 1.f : 0.3f)});
        }
        std::ranges::sort(turns, {}, &Turn::order);

        float loss = 0;
        for (const Turn& turn : turns) {
            const Spot* best = nullptr;
            float least = 1e9f;
            // With a probability of `hidden` a thing wishes for an effort between 0.3 and 0.6,
            // otherwise for nearly none. As `hidden` differs from try to try, some tries come out
            // hard and others easy.
            const float wish = luck.Between(0, 1) < hidden ? luck.Between(0.3f, MostEffort) : luck.Between(0, 0.1f);
            for (const Spot* spot : *turn.spots) {
                const bool isFar =
                    turn.home && std::hypot(spot->x - turn.home->first, spot->y - turn.home->second) > StoryReach;
                // Being far from the story's middle costs 3, as much as missing the wished effort
                // by 0.375. An effort of 0.4 for a wish of 0.3 costs 0.8, and chance adds at most
                // as much again.
                const float cost = 8 * std::abs(spot->effort - wish) + 3 * float(isFar) + luck.Between(0, 0.8f);
                if (cost >= least || std::ranges::any_of(layout, [&](auto& o) { return spot->Disturbs(*o.second); }))
                    continue;
                best = spot;
                least = cost;
            }
            if (best) layout[turn.thing] = best;
        }
        for (const Turn& turn : turns)
            if (!layout.contains(turn.thing) && !Squeeze(turn.thing, layout, free)) loss += 100;
        // Being off by one percent costs 1, for the first search and for the one after starting
        // over. Three stories together cost nothing, and each one fewer costs 4. DealOnce's limit
        // of 2 is therefore met with at least three stories and both shares close to their aims.
        for (const bool startedOver : {false, true})
            loss += 100 * std::abs(Missed(layout, number, startedOver) - source.Missed(int(number), startedOver));
        return {layout, loss + 4 * float(std::max(0, Stories - 1 - int(StoriesTogether(layout).size())))};
    }

    // Another one makes room for a thing without a place, if it finds a new one itself.
    static bool Squeeze(const Spots::Thing* thing, Layout& layout, const FreeList& free) {
        const auto isFree = [](const Spot* spot, const Layout& among) {
            return std::ranges::none_of(among, [&](auto& one) { return spot->Disturbs(*one.second); });
        };
        for (const Spot* spot : free.at(thing)) {
            const auto isInTheWay = [&](auto& one) { return spot->Disturbs(*one.second); };
            const auto other = std::ranges::find_if(layout, isInTheWay);
            // More than one in the way is too many to move. One that isn't in `free` was kept from
            // the old list and must stay.
            if (std::ranges::count_if(layout, isInTheWay) != 1 || !free.contains(other->first)) continue;
            // Changes are made in a copy, so the layout stays whole if the other finds no new
            // spot.
            Layout changed = layout;
            changed.erase(other->first);
            changed[thing] = spot;
            for (const Spot* next : free.at(other->first))
                if (isFree(next, changed)) {
                    changed[other->first] = next;
                    layout = changed;
                    return true;
                }
        }
        return false;
    }

    // The middles of some little stories, each where most of its things find a place.
    std::map<std::string, std::pair<float, float>> ChooseHomes(const FreeList& free, Chance& luck) const {
        std::map<std::string, std::vector<const std::vector<const Spot*>*>> stories;
        for (const auto& [thing, spots] : free)
            if (!spots.empty()) stories[thing->story].push_back(&spots);
        // With fewer than three things a story has nothing to gather; StoriesTogether doesn't
        // count it either.
        std::erase_if(stories, [](const auto& story) { return story.second.size() < 3; });
        std::vector<std::string> names;
        for (const auto& [name, things] : stories) names.push_back(name);
        luck.Shuffle(names);
        names.resize(std::min(names.size(), size_t(Stories)));
        std::map<std::string, std::pair<float, float>> homes;
        for (const std::string& name : names) {
            const auto& things = stories[name];
            size_t most = 0;
            // Guesses a middle up to 12 times, from a random spot of a random thing, and keeps the
            // one that most things can reach. It stops early when all of them can.
            for (int i = 0; i < 12 && most < things.size(); ++i) {
                const auto& some = *things[luck.Below(things.size())];
                const Spot& middle = *some[luck.Below(some.size())];
                const auto isNear = [&](const Spot* spot) {
                    return std::hypot(spot->x - middle.x, spot->y - middle.y) < StoryReach;
                };
                const size_t count = size_t(std::ranges::count_if(
                    things, [&](const auto* spots) { return std::ranges::any_of(*spots, isNear); }));
                if (count > most) {
                    most = count;
                    homes[name] = {middle.x, middle.y};
                }
            }
        }
        return homes;
    }

    std::vector<std::string> StoriesTogether(const Layout& layout) const {
        std::map<std::string, std::vector<const Spot*>> stories;
        for (const auto& [thing, spot] : layout) stories[thing->story].push_back(spot);
        std::vector<std::string> together;
        // Measures from the average of the story's places and not from the home that was chosen,
        // so a story also counts if its things came together by chance or were kept.
        for (const auto& [name, things] : stories) {
            float x = 0, y = 0;
            for (const Spot* spot : things) {
                x += spot->x / float(things.size());
                y += spot->y / float(things.size());
            }
            if (things.size() > 2 && std::ranges::all_of(things, [&](const Spot* spot) {
                    return std::hypot(spot->x - x, spot->y - y) < StoryReach;
                }))
                together.push_back(name);
        }
        return together;
    }

    // Half of it lies half covered. Debris lies over all things, and often on another layout than its own: it goes
    // where most of them have nothing.
    std::vector<const Spot*> Scatter(const std::vector<Layout>& layouts, size_t number) {
        std::vector<const Spot*> placed;
        const auto liesOnThing = [](const Spot* spot, const Layout& layout) {
            return std::ranges::any_of(layout, [&](auto& one) { return spot->IsWithin(*one.second, 0.5f, 3); });
        };
        // Debris laid by hand stays even if it lies on a thing. Pieces dealt earlier stay as long
        // as they don't.
        for (const Spot& spot : old)
            if (spot.place.role == Place::Role::Debris && size_t(spot.place.layout) == number &&
                (!spot.byHand.empty() || !liesOnThing(&spot, layouts[number])))
                placed.push_back(&spot);
        std::vector<std::pair<float, const Spot*>> open, covered;
        for (const Spots::Thing& thing : spots.debris)
            for (const Spot* spot : fair[&thing]) {
                const bool isOpen = spot->sight.visible >= 0.9f;
                // Takes what is nearly free or is hidden by being covered. Partly hidden debris of
                // another kind is left out.
                if ((!isOpen && spot->sight.Hidden() != Sight::Way::Covered) || liesOnThing(spot, layouts[number]))
                    continue;
                const auto busy =
                    std::ranges::count_if(layouts, [&](auto& layout) { return liesOnThing(spot, layout); });
                const auto again =
                    std::ranges::count_if(scattered, [&](auto* o) { return spot->IsWithin(*o, 0.5f, 0); });
                (isOpen ? open : covered).emplace_back(float(busy) + float(again) + chance.Between(0, 2), spot);
            }
        const auto place = [&](auto& ranked, size_t enough) {
            std::ranges::sort(ranked);
            for (const auto& [cost, spot] : ranked)
                if (placed.size() < enough &&
                    std::ranges::none_of(placed, [&](auto* o) { return spot->IsWithin(*o, 0.5f, 20); }))
                    placed.push_back(spot);
        };
        // Both limits count what is placed already. With 4 old pieces at most 2 covered ones are
        // added, and then open ones up to 12 in all.
        place(covered, Debris / 2);
        place(open, Debris);
        scattered.insert(scattered.end(), placed.begin(), placed.end());
        if (placed.size() < Debris)
            Complain(list.string(), "there is no place for all debris of layout " + std::to_string(number + 1));
        return placed;
    }

    void Write(const std::vector<Layout>& layouts) {
        // Works on a copy of the spot, because one `words` says layout 1 until here. Lines written
        // by hand return unchanged, with the number they had.
        const auto lineIn = [](Spot spot, size_t layout) {
            spot.words[1] = std::to_string(layout + 1);
            return (spot.byHand.empty() ? OwnLine(spot.words) : spot.byHand) + "\n";
        };
        std::string text = before + "[things]\n", story;
        for (const Spots::Thing& thing : spots.things) {
            // The story's line is written anew where the story changes, so the things of one story
            // have to follow each other in spots.txt.
            if (thing.story != story) text += (story.empty() ? "" : "\n") + thing.story + "\n";
            story = thing.story;
            for (size_t i = 0; i < Layouts; ++i)
                if (const auto spot = layouts[i].find(&thing); spot != layouts[i].end())
                    text += lineIn(*spot->second, i);
        }
        text += "\n[debris]\n";
        for (size_t i = 0; i < Layouts; ++i)
            for (const Spot* spot : Scatter(layouts, i)) text += lineIn(*spot, i);
        WriteFile(list, text + "\n" + after);
    }

    void Tell(const std::vector<Layout>& layouts) const {
        for (size_t i = 0; i < Layouts; ++i) {
            // Counted by the value of Sight::Way. The text below relies on its order being
            // covered, toned, plain.
            std::array<size_t, 3> ways{};
            for (const auto& [thing, spot] : layouts[i]) ++ways[size_t(spot->sight.Hidden())];
            const auto percent = [](float share) { return int(std::lround(100 * share)); };
            const auto are = [&](size_t way) { return percent(float(ways[way]) / float(layouts[i].size())); };
            std::printf("layout %2zu: the first look misses %2d %%, later %2d %%; %2d %% covered, %2d %% toned, %2d %% "
                        "plain; together:",
                        i + 1, percent(Missed(layouts[i], i)), percent(Missed(layouts[i], i, true)), are(0), are(1),
                        are(2));
            for (const std::string& story : StoriesTogether(layouts[i])) std::printf(" %s", story.c_str());
            std::puts("");
        }
    }

    const DealOptions& options;
    const fs::path list;
    RoomSource source;
    Spots spots;
    std::unique_ptr<Layers> layers; // only where a stretch doesn't name its own
    // Filled by ReadList. `before` goes back unchanged, while DealClutter works on the clutter in
    // `after`.
    std::string before, after;      // the rest of the list
    // These own the spots. `kept` points into `old`, `fair` into `tried`, and `scattered` into
    // both.
    std::vector<Spot> old, tried;
    std::vector<Layout> kept; // of the old ones
    std::map<const Spots::Thing*, std::vector<Spot*>> fair;
    std::vector<const Spot*> scattered;
    Chance chance;
};

} // namespace

void DealRoom(const fs::path& bundleFolder, const DealOptions& options) { Dealer(bundleFolder, options).Deal(); }

} // namespace pack
