/*
 * Turns a painter's layouts and pictures into the source files of a room: room.svg with the
 * pictures embedded, things.txt with the places of things and debris, and a small drawing for each
 * thing or piece. Furnisher loads the Lua data when it is made, and Make then goes through it
 * once, adding to a few growing strings. The order of these steps matters, as each new layer lies
 * in front of the earlier ones and lastLayer tells later steps which is on top. A missing picture
 * is logged and leaves an empty one, while a runtime_error gives up the whole room.
 */
#include "devtools/authoring/painters_room.h"

#include "devtools/authoring/lua_converter.h"
#include "devtools/authoring/name_table.h"
#include "devtools/authoring/project.h"
#include "engine/draw/png.h"
#include "engine/files/files.h"
#include "engine/text/base64.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "hidden_object/classic/authoring.h"

#include <cmath>

namespace QZ::HOEditor {
namespace {

// Of a room's drawing, in its units; a painter's layout is as high, and has 1080 pixels.
constexpr Vector2 RoomSize{1920, 820};
// The room's 820 units make 16.4 in the world, the height that the parser and the debris are
// given.
constexpr float RoomUnits = 50; // for one of the world
// Both the name of the lowest layer and what each line of the list clings to, so the two have to
// be the same.
constexpr const char* Painting = "painting";

// "Tea_Cup" becomes "tea-cup". Different names can end up as the same id, which AddThing looks out
// for.
std::string IdOf(const std::string& name) {
    std::string id = engine::ToLower(name);
    std::ranges::replace(id, '_', '-');
    return id;
}

// The world's origin is the middle of the room and its y runs upwards: 2, -1 in the world is 1060,
// 460 in the drawing.
Vector2 InDrawing(Vector3 world) {
    return {RoomSize.x / 2 + world.x * RoomUnits, RoomSize.y / 2 - world.y * RoomUnits};
}

struct PaintedFile {
    std::string link; // holds the picture itself, for a drawing
    Vector2 size;     // in the drawing's units
};

// The file's bytes are embedded as they are; decoding them serves only to get the size. 1080
// pixels become 820 units, so a picture 540 pixels high is 410 units high. On failure the link is
// empty and the size 0, and callers go on with that.
PaintedFile ReadPainted(const std::string& file) {
    const std::optional<std::string> bytes = engine::Files::Read(Project::Assets() + "/Art/" + file + ".png");
    const auto pixels =
        bytes ? engine::ReadPng({reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size()}) : std::nullopt;
    if (!pixels) {
        Log::Error("there is no picture " + file);
        return {};
    }
    return {"data:image/png;base64," + engine::ToBase64(*bytes),
            Vector2{float(pixels->width), float(pixels->height)} * (RoomSize.y / 1080)};
}

std::string Drawing(Vector2 size, const std::string& inside) {
    return engine::Format(
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0:0.##}\" height=\"{1:0.##}\">\n{2}</svg>\n", size.x,
        size.y, inside);
}

class Furnisher {
public:
    Furnisher(int levelId, const std::string& folderName)
        : levelId(levelId), folder(engine::Format("Scene_{0}/", levelId)) {
        // The art paths are written before anything is loaded, because the names of the picture
        // files are later put together from the paths in the loaded data.
        LuaConverter::LuaScriptConverter::WriteSceneArtPathToLUA(levelId, folderName);
        LuaConverter::LuaScriptConverter::WriteGarbageSceneArtPathToLUA(levelId, folderName);
        layouts = LuaConverter::LuaScriptConverter::Load(folder);
        interactives = LuaConverter::LuaScriptConverter::LoadInteractives(folder);
    }

    // The painting goes first, to be the lowest layer, and the names are read before the things
    // that look them up. It can be called only once, as the room is moved out at the end.
    PaintersRoom Make() {
        const LuaConverter::HOSceneConfigParser parser(layouts, interactives, RoomSize.y / RoomUnits);
        AddLayer(Painting, "", ImageTag(Background(parser.GetBGScenelet()), RoomSize / 2));
        for (const auto& openable : parser.GetInteractiveObjects()) AddOpenable(openable);
        ReadNames();
        for (const HOItemConfigNoSprite& item : parser.GetItemsConfigArray()) AddThing(item);
        AddDebris();
        std::string list = "light left\n[things]\n" + things + "[debris]\n" + debris;
        // What nothing covers was written before all that covers others was known.
        for (size_t at = 0; (at = list.find("before=?", at)) != list.npos;) list.replace(at + 7, 1, lastLayer);
        room.files.push_back({"room.svg", Drawing(RoomSize, drawing)});
        room.files.push_back({"things.txt", list});
        return std::move(room);
    }

private:
    void AddLayer(const std::string& name, const std::string& kind, const std::string& inside) {
        drawing +=
            "  <g id=\"" + name + "\"" + (kind.empty() ? "" : " class=\"" + kind + "\"") + ">" + inside + "</g>\n";
        // In an SVG, what comes later is drawn on top, so this is always the front layer so far.
        lastLayer = name;
    }

    // As what fills a rectangle: cooking doesn't see how far an image reaches.
    std::string ImageTag(const PaintedFile& picture, Vector2 middle) {
        const Vector2 corner = middle - picture.size / 2;
        const std::string place = engine::Format("x=\"{0:0.##}\" y=\"{1:0.##}\" width=\"{2:0.##}\" height=\"{3:0.##}\"",
                                                 corner.x, corner.y, picture.size.x, picture.size.y);
        // The pattern has the same corner and size as the rectangle, so exactly one copy of the
        // image fills it. The number keeps the ids of the patterns apart within a drawing.
        return engine::Format(
            "<pattern id=\"p{0}\" patternUnits=\"userSpaceOnUse\" {1}>"
            "<image width=\"{2:0.##}\" height=\"{3:0.##}\" preserveAspectRatio=\"none\" href=\"{4}\"/></pattern>"
            "<rect {1} fill=\"url(#p{0})\"/>",
            ++pictures, place, picture.size.x, picture.size.y, picture.link);
    }

    // It covers the whole room, whatever its own shape.
    static PaintedFile Background(const std::string& path) {
        PaintedFile picture = ReadPainted(path);
        // The greater of the two ratios leaves no gap. A square painting of 820 units grows to
        // 1920, and 550 of them stick out above and below. Without a picture, the size of 0 must
        // not be divided by.
        if (picture.size.x > 0)
            picture.size = picture.size * std::max(RoomSize.x / picture.size.x, RoomSize.y / picture.size.y);
        return picture;
    }

    void AddOpenable(const InteractiveObjectConfigNoSprite& openable) {
        // "Int_Lamp_Close" becomes "int-lamp-close" and then "lamp". The marks are looked for
        // after IdOf, so they have to be in small letters with hyphens.
        std::string name = IdOf(openable.closedImage.spriteName);
        for (const std::string_view mark : {"int-", "-close"})
            if (const size_t at = name.find(mark); at != name.npos) name.erase(at, mark.size());
        const auto inside = [&](std::initializer_list<const ImageConfigNoSprite*> images) {
            std::string tags;
            for (const ImageConfigNoSprite* image : images)
                if (!image->spriteName.empty())
                    tags += ImageTag(ReadPainted("HO/" + interactives.path + "/" + image->spriteName),
                                     InDrawing(image->position));
            return tags;
        };
        AddLayer(name, "shut", inside({&openable.closedImage, &openable.overlayClosedImage}));
        // The open layer has to follow the shut one directly: RoomOnBench::WriteOpenable moves a
        // layer together with the one that NextTo gives for it.
        AddLayer(name + "-open", "open", inside({&openable.openImage, &openable.openedOverlayImage}));
    }

    void ReadNames() {
        const Loc::HOConfigLocalizator table(levelId, levelId);
        // Without a table the names stay empty, and AddThing makes them from the painter's own.
        if (!table.IsExistFile()) return;
        for (const std::string& line : table.LoadLocalizationFile()) {
            std::string_view rest = line, fields[4];
            // Of a line "a~b~c~d", "d" is the painter's name and "b" the one to show. Lines
            // without a fourth field are skipped.
            for (std::string_view& field : fields) field = engine::TakeUntil(rest, '~');
            if (!fields[3].empty()) names[std::string(fields[3])] = fields[1];
        }
    }

    void AddThing(const HOItemConfigNoSprite& item) {
        const std::string id = IdOf(item.hoName);
        // Compared as ids, so "Tea_Cup" and "tea-cup" clash. The second is left out with all its
        // places.
        if (std::ranges::count(room.things, id, &PaintersRoom::Thing::id))
            return Log::Error("two things are called " + id + ": the second is left out");
        room.things.push_back(
            {id, names.contains(item.hoName) ? names[item.hoName] : Loc::HOConfigLocalizator::NameOf(item.hoName)});
        bool isDrawn = false;
        for (size_t i = 0; i < item.positionConfig.size(); ++i) {
            const PositionConfigNoSprite& place = item.positionConfig[i];
            // Whoever cooks the room hears which layout lacks the thing.
            if (place.itemImage.spriteName.empty()) continue;
            // The same index counts a thing's places and the layouts they belong to, so both lists
            // have to be in the same order.
            const std::string& path = layouts.positionConfigFileData[i].path;
            // One drawing serves all layouts: the picture from the first layout that has the
            // thing.
            if (!std::exchange(isDrawn, true)) AddDrawing(id, "HO/" + path + "/" + place.itemImage.spriteName);
            std::string before = "?";
            int number = 0;
            for (const ImageConfigNoSprite& overlay : place.backgroundItemsOverlay) {
                if (overlay.spriteName.empty()) continue;
                // Taken before the first overlay is added, so the thing lies in front of all
                // earlier layers but behind its own overlays. If "lamp-open" was on top, it
                // becomes "before=lamp-open". Without overlays the "?" stays, and Make puts the
                // last layer there.
                if (before == "?") before = lastLayer;
                AddLayer(engine::Format("over-{0}-{1}-{2}", id, i + 1, ++number), "",
                         ImageTag(ReadPainted("HO/" + path + "/" + overlay.spriteName), InDrawing(overlay.position)));
            }
            // The greater side counts, and a mirrored picture has a negative scale: -1.2 by 0.8
            // gives 60.
            const float size = std::max(std::abs(place.scale.x), std::abs(place.scale.y)) * RoomUnits;
            AddLine(things, id, i, InDrawing(place.itemImage.position), size, before);
        }
    }

    void AddDrawing(const std::string& id, const std::string& file) {
        const PaintedFile picture = ReadPainted(file);
        // The first drawing of an id stays. Debris comes here once for each layout it lies in, and
        // would otherwise be added again each time.
        if (std::ranges::count(room.files, id + ".svg", &PaintersRoom::File::name)) return;
        room.files.push_back({id + ".svg", Drawing(picture.size, ImageTag(picture, picture.size / 2))});
    }

    static void AddLine(std::string& list, const std::string& id, size_t layout, Vector2 place, float size,
                        const std::string& before) {
        // A line reads like "tea-cup 2 960,410 60 clings painting before=lamp-open": id, layout
        // counted from 1, place, size. Places and sizes are rounded to whole units.
        list += engine::Format("{0} {1} {2:0},{3:0} {4:0} clings {5}{6}\n", id, layout + 1, place.x, place.y, size,
                               Painting, before == Painting ? "" : " before=" + before);
    }

    void AddDebris() {
        if (!engine::Files::Exists(LuaConverter::LuaScriptConverter::Path(true) + folder + "scene1.lua")) return;
        const auto garbage = LuaConverter::LuaScriptConverter::LoadGarbage(folder).positionConfigFileData;
        std::vector<std::vector<RoomAuthoring::ArtPiece>> pieces;
        for (const LuaConverter::FileLuaData& layout : garbage) {
            // A layout without debris gets its empty list too, so that the index still fits
            // garbage[i] below.
            pieces.emplace_back();
            for (const LuaConverter::HoItemConfiguration& record : layout.hoList)
                pieces.back().push_back(
                    {record.name, record.order, {float(record.position.x), float(record.position.y)}});
        }
        const auto config = MakeShared<HOGarbageSceneConfigNoSprite>();
        RoomAuthoring::SetData(*config, pieces, RoomSize.y / RoomUnits);
        for (const HOItemConfigNoSprite& item : config->GetObjects())
            for (size_t i = 0; i < item.positionConfig.size(); ++i) {
                const ImageConfigNoSprite& image = item.positionConfig[i].itemImage;
                if (image.spriteName.empty()) continue;
                const std::string file = "HO_Garbage/" + garbage[i].path + "/" + image.spriteName;
                AddDrawing(IdOf(item.hoName), file);
                // Unlike a thing's size, which comes from its scale, that of debris is the longer
                // side of its picture.
                const Vector2 size = ReadPainted(file).size;
                AddLine(debris, IdOf(item.hoName), i, InDrawing(image.position), std::max(size.x, size.y), "?");
            }
    }

    const int levelId;
    const std::string folder;
    int pictures = 0; // how many were written so far
    LuaConverter::DataFromLua layouts;
    LuaConverter::FileLuaData interactives;
    OrderedMap<std::string, std::string> names; // by the names that the painter gave
    std::string drawing, lastLayer, things, debris;
    PaintersRoom room;
};

} // namespace

bool PaintersRoom::HasLayouts(int levelId) {
    // Without a folder of assets the file isn't even looked for. The first layout alone decides.
    return !Project::Assets().empty() &&
           engine::Files::Exists(
               engine::Format("{0}Scene_{1}/scene1.lua", LuaConverter::LuaScriptConverter::Path(), levelId));
}

PaintersRoom PaintersRoom::Read(int levelId, const std::string& folderName) {
    try {
        // What was made before the error is thrown away, so the caller gets a whole room or an
        // empty one. Exceptions of other kinds pass through.
        return Furnisher(levelId, folderName).Make();
    } catch (const std::runtime_error& error) {
        Log::Error(error.what());
        return {};
    }
}

} // namespace QZ::HOEditor
