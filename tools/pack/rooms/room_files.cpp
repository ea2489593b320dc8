/*
 * A painted room is turned into what the game loads: texture atlases, an XML layout for the
 * background, and JSON configs for things, debris, silhouettes and, with enough layouts, the order
 * of play. Building a config also collects the sprites it names, in a map of atlases shared by the
 * whole writer. The atlases are therefore written last, in parallel, once all text is done. Pixel
 * positions from the top left become scene units from the room's middle, with y pointing up. The
 * result lists the written files.
 */
#include "room_files.h"

#include "../atlas.h"
#include "../record.h"

#include <cmath>
#include <cstdio>

namespace pack {
namespace {

// A unit of the level's scene is 100 layout units, so a pixel of a room is one layout unit.
constexpr float PixelsPerSceneUnit = 100;
// The gaps set how much fits. Moving layers count up from -49, so 50 of them stay below the
// openables. Things take 4 orders each from 10, so 247 of them end at 997, below the debris.
constexpr int BackgroundOrder = -50, OpenableOrder = 1, ThingOrder = 10, DebrisOrder = 1000;
constexpr int OrdersPerPlace = 4; // shadow, image, the game's second image, overlay
// Leaves out 200 pixels at the left and at the right.
constexpr Area PreviewPart{200, 0, WholeRoom.width - 400, WholeRoom.height};

// Good for a single Write, which moves the sprites out of the atlases and hands over the list of
// files. It holds references only, so source, room and path must outlive it.
class Writer {
public:
    Writer(const RoomSource& source, const PaintedRoom& room, const fs::path& out)
        : source(source), room(room), out(out), start("ho_" + std::to_string(source.number) + "_") {}

    std::vector<std::string> Write() {
        Add("background", "background", room.background);
        // The preview is the first layout without debris and with everything shut, at a third of
        // its size.
        Add("preview", "preview", room.Picture(0, false).Cut(PreviewPart).Smaller(3));
        WriteText(source.bundle + "/Background.xml", Background());
        const auto level = [&] { return Record().Whole("sceneId", source.number).Whole("levelId", source.number); };
        const std::vector<Record> things = Items(Place::Role::Thing, "words", ThingOrder);
        WriteConfig("words", level().List("hoObjects", things).List("interactiveObjects", Openables()));
        WriteConfig("garbage", level()
                                   .Text("groupName", DebrisText())
                                   .List("hoObjects", Items(Place::Role::Debris, "garbage", DebrisOrder)));
        WriteConfig("silhouette", Record().List("itemList", Silhouettes()));
        if (source.layouts > 3) // of fewer the game draws one
            WriteText("ho_configs/items_positions_" + std::to_string(source.number) + ".json",
                      Record().Part("config", Order()).Written() + "\n");

        // Each atlas has its own slot, so the threads share no list, and the files are joined in
        // the order of the atlas names whichever thread ends first. Nothing may be added to the
        // map from here on.
        std::vector<std::vector<std::string>> files(atlases.size());
        Parallel(atlases.size(), [&](size_t i) {
            auto& [name, sprites] = *std::next(atlases.begin(), ptrdiff_t(i));
            files[i] = WriteAtlas(out, source.bundle + "/" + name + ".atlas", std::move(sprites), 1.f / RoomScale, 3);
        });
        for (const auto& some : files) written.insert(written.end(), some.begin(), some.end());
        return written;
    }

private:
    void Add(const std::string& atlas, const std::string& name, const Patch& patch) {
        atlases[atlas].push_back({.name = name, .scale = 1, .pixels = patch.Pixels()});
    }

    // The still part of the room, and all that moves in it.
    std::string Background() {
        std::string xml = "<layout>\n<SpriteRenderer name=\"Background\" sprite=\"" + source.bundle +
                          "/background\" sortingOrder=\"" + std::to_string(BackgroundOrder) + "\">\n";
        // The tags still open inside the background, outermost first. A move that goes along
        // closes all but the first, so it lies directly in the last move that doesn't, and several
        // such moves become siblings. They must follow that move in the list.
        std::vector<std::string> open;
        const auto close = [&](size_t left) {
            for (; open.size() > left; open.pop_back()) xml += "</" + open.back() + ">\n";
        };
        float x = 0, y = 0; // of what the next one moves along with
        for (const Move& move : source.moves) {
            close(move.goesAlong ? 1 : 0);
            if (!move.goesAlong) {
                x = float(RoomWidth) / 2;
                y = float(RoomHeight) / 2;
            }
            // Positions are relative to the enclosing element, and y is turned round. A move 50
            // units right of the room's middle and 25 above it gets 50 * 2 / 100 and 25 * 2 / 100,
            // written as "1,0.5".
            const auto place =
                Numbers((move.x - x) * RoomScale / PixelsPerSceneUnit, (y - move.y) * RoomScale / PixelsPerSceneUnit);
            open.push_back(move.layer ? "SpriteRenderer" : "Object");
            xml += "<" + open.back() + " position=\"" + place + "\"" + (move.layer ? Movement(move) : Effect(move)) +
                   ">\n";
            if (!move.goesAlong) {
                x = move.x;
                y = move.y;
            }
        }
        close(0);
        return xml + "</SpriteRenderer>\n</layout>\n";
    }

    // For a move without a layer, which has no picture of its own here. The size is in percent:
    // 200 gives the scale "2,2".
    static std::string Effect(const Move& move) {
        return " name=\"" + move.how + "\" like=\"" + RoomMoves + "/" + move.how + "\" scale=\"" +
               Numbers(move.size / 100, move.size / 100) + "\"";
    }

    std::string Movement(const Move& move) {
        // Found by address, not by value: the room must have been painted from this very source,
        // and hold an image for each move with a layer, as the result is used unchecked.
        const auto moving = std::ranges::find(room.moving, &move, &Moving::move);
        const Area& area = moving->image.Where();
        const std::string layer = source.layers[*move.layer].name, name = layer + "_moves";
        // The pivot is the move's own point as a share of the image, from its left and bottom, so
        // that the sprite lands right when that point is put at the position. With the image from
        // pixel 100, 200 wide, and move.x = 100, it is (200 - 100) / 200 = 0.5.
        atlases["moves"].push_back({.name = name,
                                    .scale = 1,
                                    .pivot = {(move.x * RoomScale - float(area.x)) / float(area.width),
                                              (float(area.Bottom()) - move.y * RoomScale) / float(area.height)},
                                    .pixels = moving->image.Pixels()});
        // The place in room.moving, which runs from back to front, decides what covers what.
        const int order = BackgroundOrder + 1 + int(moving - room.moving.begin());
        return " name=\"" + layer + "\" sprite=\"" + source.bundle + "/moves/" + name + "\" sortingOrder=\"" +
               std::to_string(order) + "\" with=\"ClipPlayer" +
               (move.purrs ? " PurringCat PolygonCollider2D\" tag=\"HOInteractive" : "") + "\" clips=\"" + RoomMoves +
               "/" + move.how + "\" start=\"" + move.how + "\" startsAnywhere=\"true\"";
    }

    static std::string Numbers(float a, float b) {
        char text[64];
        std::snprintf(text, sizeof text, "%g,%g", a, b);
        return text;
    }

    // Puts a patch into an atlas, and tells the game where it goes. An empty one is an image without a sprite. Of soft
    // ones a quarter of the pixels is enough.
    Record Image(const std::string& atlas, const std::string& name, Patch patch, int order, bool isSoft = false) {
        Area area = patch.Where();
        if (area.IsEmpty()) return {};
        // Halving drops an odd last row or column, so the area is first made even with clear
        // pixels: 101 wide becomes 102, then 51. The scale of 0.5 makes up for it.
        if (isSoft) {
            area.width += area.width % 2;
            area.height += area.height % 2;
            patch = patch.Cut(area).Smaller(2);
        }
        atlases[atlas].push_back({.name = name, .scale = isSoft ? 0.5f : 1, .pixels = patch.Pixels()});
        // The sum of both edges is twice the middle, hence the halving. An image whose middle is
        // 300 pixels right of the room's and 100 above it gets "3,1,0". The area is the one made
        // even above, so a soft image doesn't shift.
        char position[64];
        std::snprintf(position, sizeof position, "%g,%g,0",
                      float(area.x + area.Right() - WholeRoom.width) / 2 / PixelsPerSceneUnit,
                      float(WholeRoom.height - area.y - area.Bottom()) / 2 / PixelsPerSceneUnit);
        return Record().Text("spriteName", name).Text("position", position).Whole("order", order);
    }

    // Shadow, image and overlay take order, order + 1 and order + 3; order + 2 stays free for the
    // game. Without an overlay the list is empty, while a missing image or shadow leaves an empty
    // record.
    Record Placement(const std::string& atlas, const std::string& name, const PaintedPlace& painted, int order) {
        std::vector<Record> overlays;
        if (!painted.overlay.Where().IsEmpty())
            overlays.push_back(Image(atlas, name + "_ol", painted.overlay, order + 3));
        return Record()
            .Text("scale", "1,1,1")
            .Part("itemImage", Image(atlas, name, painted.image, order + 1))
            .Part("shadowImage", Image(atlas, name + "_sh", painted.shadow, order, true))
            .List("backgroundItemsOverlay", overlays)
            .Number("effort", painted.sight.Effort())
            .Flag("isLookAlike", painted.isLookAlike);
    }

    // In the order of things.txt. Debris is numbered.
    std::vector<Record> Items(Place::Role role, const std::string& kind, int firstOrder) {
        // Keeps the order in which ids first turn up, since the map sorts them by name.
        std::vector<std::string> ids;
        std::map<std::string, std::vector<Record>> placements;
        for (int layout = 0; layout < source.layouts; ++layout) {
            const std::string number = std::to_string(layout);
            const auto painted = room.In(layout, role);
            // Starts again in each layout, so debris_1 of layout 0 and debris_1 of layout 1 are
            // two placements of one item.
            int count = 0;
            for (const Place& place : source.places) {
                // The outer order is that of the source, but the drawing order comes from the
                // index in painted, from back to front. The third thing from the back gets 10 + 4
                // * 2 = 18 for its shadow, 19 for its image and 21 for its overlay. Places not
                // used in this layout are skipped, so an item's list may be shorter than the
                // number of layouts.
                const auto found = std::ranges::find(painted, &place, &PaintedPlace::place);
                if (found == painted.end()) continue;
                const std::string id = role == Place::Role::Thing ? place.name : "debris_" + std::to_string(++count);
                if (!placements.contains(id)) ids.push_back(id);
                placements[id].push_back(Placement(start + kind + "_" + number, id + "_" + number, **found,
                                                   firstOrder + OrdersPerPlace * int(found - painted.begin())));
            }
        }
        std::vector<Record> items;
        for (const std::string& id : ids)
            items.push_back(Record()
                                .Text("hoName", id)
                                .Text("localizeName", role == Place::Role::Thing ? source.TextKey(id) : "")
                                .Text("hoObjectId", id)
                                .List("positionConfig", placements[id]));
        return items;
    }

    // The key of what its task asks for.
    std::string DebrisText() const {
        // The first debris of the source speaks for the whole room. Without debris the text is the
        // same as for webs, "HO.GarbageDefault".
        const auto debris = std::ranges::find(source.places, Place::Role::Debris, &Place::role);
        const std::string kind = debris == source.places.end() ? "Web" : DebrisKind(debris->name);
        return "HO.Garbage" + (kind == "Web" ? "Default" : kind);
    }

    // Both states share one order, in front of the moving layers and behind the things.
    std::vector<Record> Openables() {
        std::vector<Record> list;
        for (const Openable& openable : room.openables) {
            const std::string atlas = start + "interactive", name = source.layers[openable.layer].name;
            list.push_back(Record()
                               .Text("objectCollider", "Box")
                               .Part("closedImage", Image(atlas, name + "_shut", openable.shut, OpenableOrder))
                               .Part("openImage", Image(atlas, name + "_open", openable.open, OpenableOrder))
                               .Flag("closingIsAvailable"));
        }
        return list;
    }

    std::vector<Record> Silhouettes() {
        std::vector<Record> list;
        for (const auto& [name, shape] : room.silhouettes) {
            Add(start + "silhouette", name, shape);
            list.push_back(Record().Text("hoName", name).Text("id", name).Text("spriteName", name));
        }
        return list;
    }

    // The layouts come in their order, from easy to hard, and go round.
    Record Order() const {
        constexpr int Wins = 300; // in one room; after that they are drawn
        std::vector<Record> order, tasks;
        for (int won = 0; won < Wins; ++won) {
            // With 4 layouts, wins 0 to 3 go through them once; win 4 is layout 0 again, now
            // counted as started over, which can change the tasks. The conditions count from 1.
            const int layout = won % source.layouts;
            order.push_back(Record().Whole("_conditionValue", won + 1).Whole("_layout", layout));
            tasks.push_back(
                Record().Whole("_conditionValue", won + 1).Texts("_items", NotWanted(layout, won >= source.layouts)));
        }
        return Record().List("_predefinedLayout", order).List("_predefinedItems", tasks);
    }

    // With the look-alikes it is a third of the things, or a few more where the others are too easy or too hard. The
    // game treats them as if they had just been found: it asks for others. Those are as hard to see as this search
    // should be.
    std::vector<std::string> NotWanted(int layout, bool startedOver) const {
        constexpr size_t Enough = 18;
        constexpr float NearEnough = 0.01f;
        // A copy of the list, so it can be sorted and thinned out here without touching the room.
        auto things = room.In(layout, Place::Role::Thing);
        // The third must be taken before the look-alikes are erased, because they count towards
        // it.
        const size_t third = things.size() / 3,
                     others = std::erase_if(things, [](auto*thing) { return thing->isLookAlike; });
        const auto effort = [](const PaintedPlace* thing) { return thing->sight.Effort(); };
        // Efforts are read off after sorting, so that an index into them is also one into things.
        std::ranges::sort(things, {}, effort);
        std::vector<float> efforts;
        std::ranges::transform(things, std::back_inserter(efforts), effort);

        const float missed = source.Missed(layout, startedOver);
        // Of 30 things with 4 look-alikes, 26 remain and a third is 10, so 26 - (10 - 4) = 20 are
        // asked for. If the look-alikes fill the third by themselves, all the others are wanted.
        EffortsPart wanted = EffortsPart::Nearest(efforts, things.size() - (third - std::min(third, others)), missed);
        // Gives up one thing at a time for a closer mean, but stops at 18. In the example at most
        // 2 more are left out.
        while (wanted.count > Enough && std::abs(wanted.mean - missed) > NearEnough)
            wanted = EffortsPart::Nearest(efforts, wanted.count - 1, missed);
        const auto start = things.begin() + ptrdiff_t(wanted.start);
        // Takes out the wanted run; what is left at both ends, the easiest and the hardest, is
        // what the game must not ask for.
        things.erase(start, start + ptrdiff_t(wanted.count));
        std::vector<std::string> names;
        for (const PaintedPlace* thing : things) names.push_back(thing->place->name);
        return names;
    }

    void WriteConfig(const std::string& kind, const Record& config) {
        WriteText("ho_configs/" + start + kind + "_config.json", config.Written() + "\n");
    }

    // The path is noted relative to the output folder, not as the full one.
    void WriteText(const std::string& path, const std::string& text) {
        WriteFile(out / path, text);
        written.push_back(path);
    }

    const RoomSource& source;
    const PaintedRoom& room;
    const fs::path& out;
    const std::string start; // of its assets' names
    // Sprites by atlas name, filled while the texts are built. Being sorted, it also fixes the
    // order of the atlas files in the result.
    std::map<std::string, std::vector<Sprite>> atlases;
    std::vector<std::string> written;
};

} // namespace

std::vector<std::string> WriteRoom(const RoomSource& source, const PaintedRoom& room, const fs::path& out) {
    return Writer(source, room, out).Write();
}

} // namespace pack
