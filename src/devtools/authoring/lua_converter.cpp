/*
 * Turns the text layouts of a room into configurations of its things, still without sprites.
 * LinesOf cuts a file into lines, ConvertData makes records of those below tex_path, and
 * LoadLayouts puts three such files together. HOSceneConfigParser holds the records, gathers those
 * whose names come down to the same thing and sorts them into picture, shadow and overlays, with
 * pixels turned into world units. The Write functions go the other way and change only the quoted
 * path in a file's first line.
 */
#include "devtools/authoring/lua_converter.h"

#include "core/logs/color_debug.h"
#include "devtools/authoring/project.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"

namespace QZ::LuaConverter {

std::string HoItemConfiguration::ToString() const {
    const auto pair = [](Pixels p) { return "(" + std::to_string(p.x) + ", " + std::to_string(p.y) + ")"; };
    return "NAME:" + name + " ORD: " + std::to_string(order) + " XY_1: " + pair(position) + "WH_1: " + pair(rectScale) +
           "HOT SPOT: " + pair(hotSpot);
}

namespace LuaScriptConverter {

// ---- Lines

static std::optional<Lines> LinesOf(const std::string& file) {
    // A file that can't be read gives no value, which is not the same as no lines: LoadLayouts
    // throws on it, LoadInteractives goes on with an empty list.
    const std::optional<std::string> text = engine::Files::Read(file);
    if (!text) return {};
    Lines lines;
    for (std::string_view rest = *text; !rest.empty();) lines.emplace_back(engine::TakeUntil(rest, '\n'));
    return lines;
}

// Cuts the line at braces, quotes, "=", commas and blanks, then reads the pieces as keys, each
// followed by its value. "{name='cup', x=10, y=20.7, hotSpot={x=3, y=4}}" gives cup at (10, 20)
// with its hot spot at (3, 4). Unknown pieces are passed over, and so is a key at the very end,
// which has no value.
static HoItemConfiguration RecordFrom(const std::string& line, const std::string& where) {
    std::vector<std::string> pieces;
    for (size_t start = 0; (start = line.find_first_not_of("{}'=, \t\r", start)) != line.npos;) {
        const size_t end = std::min(line.find_first_of("{}'=, \t\r", start), line.size());
        pieces.push_back(line.substr(start, end - start));
        start = end;
    }
    HoItemConfiguration record;
    bool isHotSpot = false;
    for (size_t i = 0; i < pieces.size(); ++i) {
        const std::string& key = pieces[i];
        if (key.find("hotSpot") != key.npos) {
            // From here on x and y go to the hot spot, so the picture's own place has to come
            // earlier in the line. Width and height go to rectScale on either side of it.
            isHotSpot = true;
            continue;
        }
        const bool isOrder = key.find("order") != key.npos;
        if (i + 1 == pieces.size() ||
            (!isOrder && key != "name" && key != "x" && key != "y" && key != "width" && key != "height"))
            continue;
        const std::string& value = pieces[i + 1];
        Pixels& place = isHotSpot ? record.hotSpot : record.position;
        if (key == "name") {
            record.name = value;
        } else if (key == "y") {
            // Of all the numbers only y may have a fraction. It is cut towards zero: 20.7 becomes
            // 20 and -3.6 becomes -3.
            double y = 0;
            if (!engine::ParseNumber(value, y)) {
                Log::Info(where + ": '" + value + "' is no number");
                continue; // the rest of the line may still hold a key
            }
            place.y = int(y);
        } else {
            int& number = isOrder          ? record.order
                          : key == "x"     ? place.x
                          : key == "width" ? record.rectScale.x
                                           : record.rectScale.y;
            // Unlike a bad y, which is logged and passed over, a bad number here ends the whole
            // load.
            if (!engine::ParseNumber(value, number))
                throw std::runtime_error(where + ": '" + value + "' is no whole number");
        }
        // Steps over the value, so that it isn't taken for a key in its turn. A picture named
        // "border" would otherwise count as an order, since that key is found anywhere inside a
        // piece.
        ++i;
    }
    return record;
}

// Nothing counts before the first line with tex_path, and that line gives only the path. Each
// later line with "name" in it becomes a record.
FileLuaData ConvertData(const Lines& lines, const std::string& file) {
    Log::Info("<color=red>START READING</color>");
    FileLuaData data;
    bool hasPath = false;
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string& line = lines[i];
        if (!hasPath) {
            if (line.find("tex_path") == line.npos) continue;
            hasPath = true;
            const size_t first = line.find('\''), last = line.rfind('\'');
            // With no quote both places are npos and with a single one they are the same, so the
            // path stays empty in either case.
            if (first != last) data.path = line.substr(first + 1, last - first - 1);
        } else if (line.find("name") != line.npos) {
            HoItemConfiguration record = RecordFrom(line, file + ":" + std::to_string(i + 1));
            if (record.name != "Center" && record.name != "BG") data.hoList.push_back(std::move(record));
        }
    }
    return data;
}

// Takes the first folder of the quoted path: '005_Kitchen/Kitchen_1' gives "005_Kitchen". Without
// a line that has tex_path it is empty.
std::string GetBGPath(const Lines& lines) {
    std::string path;
    for (const std::string& line : lines) {
        if (line.find("tex_path") == line.npos) continue;
        std::string_view rest = line;
        engine::TakeUntil(rest, '\'');
        path = engine::TakeUntil(rest, '/');
        break;
    }
    Log::Info("<color=blue>BG PATH: " + path + "</color>");
    return path;
}

// ConvertData drops the record named BG, so this one searches the lines themselves. The first line
// with both "name" and "Path" wins.
std::optional<HoItemConfiguration> GetBackground(const Lines& lines) {
    for (const std::string& line : lines) {
        if (line.find("name") == line.npos || line.find("Path") == line.npos) continue;
        const HoItemConfiguration record = RecordFrom(line, "the background");
        Log::Info("<color=blue>BG OBJ: " + record.ToString() + "</color>");
        return record;
    }
    return {};
}

// ---- Files

std::string Path(bool garbage) { return Project::Assets() + (garbage ? "/HO_LUA/Garbage/" : "/HO_LUA/Word/"); }

// All three layouts have to be there, because GetItemsConfigArray later asks for each of them by
// index. The folder must end in "/", as the file's name is put right behind it. The background's
// path comes from the first layout alone.
static DataFromLua LoadLayouts(const std::string& folder) {
    DataFromLua data;
    for (const char* layout : {"1", "2", "3"}) {
        const std::string file = folder + "scene" + layout + ".lua";
        Log::Info("PATH " + file);
        const std::optional<Lines> lines = LinesOf(file);
        if (!lines) throw std::runtime_error("there is no " + file);
        if (data.positionConfigFileData.empty()) data.bgPath = GetBGPath(*lines);
        data.positionConfigFileData.push_back(ConvertData(*lines, file));
    }
    return data;
}

DataFromLua Load(const std::string& filePath) { return LoadLayouts(Path() + filePath); }
DataFromLua LoadGarbage(const std::string& filePath) { return LoadLayouts(Path(true) + filePath); }

FileLuaData LoadInteractives(const std::string& fileFolderPath) {
    const std::string file = Path() + fileFolderPath + "sceneInteractives.lua";
    Log::Info("PATH " + file);
    const std::optional<Lines> lines = LinesOf(file);
    // A room without this file has nothing to open, which is no error. A file that is there but
    // holds a bad number still throws.
    return lines ? ConvertData(*lines, file) : FileLuaData();
}

// Between the first and the last "'" of its first line.
static void WriteFirstPath(const std::string& file, const std::string& path) {
    std::optional<std::string> text = engine::Files::Read(file);
    if (!text) return;
    const std::string_view line = std::string_view(*text).substr(0, text->find('\n'));
    const size_t first = line.find('\''), last = line.rfind('\'');
    if (first == last) return;
    // The view of the line looks into this same text, so it must not be used after the
    // replacement. Both places were taken before it.
    text->replace(first + 1, last - first - 1, path);
    engine::Files::Write(file, *text);
}

// Level 5 with the folder "Kitchen" gets "005_Kitchen/Kitchen_1" in its first layout. GetBGPath
// relies on this form when it takes the part before the slash.
static void WriteArtFolderToLUA(int levelId, const std::string& root, const std::string& folderName) {
    for (const char* layout : {"1", "2", "3"})
        WriteFirstPath(root + "Scene_" + std::to_string(levelId) + "/scene" + layout + ".lua",
                       engine::Format("{0:000}_{1}/{1}_{2}", levelId, folderName, layout));
}

void WriteSceneArtPathToLUA(int levelId, const std::string& folderName) {
    WriteArtFolderToLUA(levelId, Path(), folderName);
    // The one that is read, and the one that older painters' tools wrote.
    for (const char* file : {"/sceneInteractives.lua", "/sceneInteractive.lua"})
        WriteFirstPath(Path() + "Scene_" + std::to_string(levelId) + file,
                       engine::Format("{0:000}_{1}/Interactives", levelId, folderName));
}

void WriteGarbageSceneArtPathToLUA(int levelId, const std::string& folderName) {
    WriteArtFolderToLUA(levelId, Path(true), folderName);
}

} // namespace LuaScriptConverter

// ---- Things

static std::string Plain(std::string name) {
    // "Tea_Cup" and "teacup" both become "teacup". This form is for comparing only; the
    // configurations keep the names as written.
    std::erase(name, '_');
    return engine::ToLower(name);
}

// The order counts: the mark of a shadow is taken off first, so that "cup_ol_sh" loses both its
// marks and becomes "cup". The other way round "_ol" would not yet be at the end and would stay.
std::string HOSceneConfigParser::GetCutName(std::string name) {
    if (name.ends_with("_sh")) name.resize(name.size() - 3);
    if (name.starts_with("L_")) name.erase(0, 2);
    if (name.ends_with("_ol")) name.resize(name.size() - 3);
    return name;
}

// With a world height of 10 there are 108 pixels to a unit, so the place (540, 216) becomes (5,
// -2). Places turn y over, because pixels count downwards; a size keeps its sign and becomes (5,
// 2).
Vector3 HOSceneConfigParser::ConvertToWorldPosition(Pixels position, bool scale) const {
    const float k = 1080 / worldHeight;
    return {float(position.x) / k, (scale ? 1 : -1) * float(position.y) / k, 0};
}

// Only the first layout is asked, so a thing that appears just in the second or third gets no
// configuration. At least one layout must be loaded.
std::vector<std::string> HOSceneConfigParser::GetItemNames() const {
    std::vector<std::string> names;
    for (const HoItemConfiguration& record : data.positionConfigFileData.front().hoList)
        if (!IsOverlay(record.name) && !IsShadow(record.name) && !IsInteractable(record.name) &&
            !std::ranges::count(names, record.name))
            names.push_back(record.name);
    return names;
}

// The records point into the file's own list and are good only as long as that list lives
// unchanged. Both names are compared in the form that nameOf makes, so plainName has to come from
// the same function.
static HOSceneConfigParser::Records RecordsOf(const FileLuaData& file, const std::string& plainName,
                                              std::string (*nameOf)(const std::string&)) {
    HOSceneConfigParser::Records records;
    for (const HoItemConfiguration& record : file.hoList)
        if (nameOf(record.name) == plainName) records.push_back(&record);
    return records;
}
static std::string ThingName(const std::string& record) { return Plain(HOSceneConfigParser::GetCutName(record)); }

// Open and closed, it is one thing.
static std::string OpenableName(const std::string& record) {
    // "int_chest_open_sh" and "L_int_chest_close" both end as "intchest". The state has to go
    // before Plain does its work, since Plain takes away the "_" that it is found by.
    std::string name = HOSceneConfigParser::GetCutName(record);
    for (const std::string_view state : {"_open", "_close"})
        if (const size_t at = name.find(state); at != name.npos) name.erase(at, state.size());
    return Plain(name);
}

HOSceneConfigParser::Records HOSceneConfigParser::GetItemImages(const std::string& itemName, int index) const {
    return RecordsOf(data.positionConfigFileData.at(size_t(index)), ThingName(itemName), ThingName);
}

std::vector<HOItemConfigNoSprite> HOSceneConfigParser::GetItemsConfigArray() const {
    std::vector<HOItemConfigNoSprite> items;
    for (std::string name : GetItemNames()) {
        // The pictures are still found under the shortened name, as the comparison leaves out
        // every "_".
        if (name.ends_with('_')) name.pop_back();
        HOItemConfigNoSprite& item = items.emplace_back();
        item.hoName = name;
        // The item is already in the list, so the first one gets "0", the second "1" and so on.
        // Another order of records in the first layout therefore changes the ids.
        item.hoObjectId = std::to_string(items.size() - 1);
        for (int layout = 0; layout < 3; ++layout)
            item.positionConfig.push_back(
                CreateItemConfig(GetItemImages(name, layout), data.positionConfigFileData[size_t(layout)].path));
    }
    return items;
}

// The sprite is only looked for on the disk, not loaded. When it is missing the caller gets an
// empty image, and tellsMissing decides whether a red message names it.
ImageConfigNoSprite HOSceneConfigParser::Image(const HoItemConfiguration& record, const std::string& path,
                                               bool tellsMissing) const {
    if (engine::Files::Exists(Project::Assets() + "/Art/HO/" + path + "/" + record.name + ".png"))
        return {record.name, ConvertToWorldPosition(record.position, false), record.order};
    if (tellsMissing) ColorDebug::Red(engine::Format("Can't find sprite: {0} ({1})", record.name, path));
    Log::Info("Sprite empty!");
    return {};
}

// Overlays add up, while of several shadows or several main pictures the last one stays. Only a
// main picture sets the scale, even if its sprite is missing.
PositionConfigNoSprite HOSceneConfigParser::CreateItemConfig(const Records& records, const std::string& path) const {
    PositionConfigNoSprite place;
    place.scale = {};
    for (const HoItemConfiguration* record : records) {
        const ImageConfigNoSprite image = Image(*record, path, true);
        // Overlays are asked for first, so "L_cup_sh", which has the marks of both, goes to the
        // overlays.
        if (IsOverlay(record->name))
            place.backgroundItemsOverlay.push_back(image);
        else if (IsShadow(record->name))
            place.shadowImage = image;
        else {
            place.itemImage = image;
            place.scale = ConvertToWorldPosition(record->rectScale, true);
        }
    }
    return place;
}

// ---- What can be opened

std::vector<std::string> HOSceneConfigParser::GetInteractableItemNames() const {
    // The two lists grow together: plain holds the form for comparing, names the first spelling
    // found. A thing of which only shadows or overlays are listed is left out.
    std::vector<std::string> names, plain;
    for (const HoItemConfiguration& record : interactives.hoList) {
        if (IsOverlay(record.name) || IsShadow(record.name) || !IsInteractable(record.name)) continue;
        if (std::ranges::count(plain, OpenableName(record.name))) continue;
        plain.push_back(OpenableName(record.name));
        names.push_back(record.name);
        ColorDebug::Orange("INTERACTABLE " + record.name);
    }
    return names;
}

std::vector<InteractiveObjectConfigNoSprite> HOSceneConfigParser::GetInteractiveObjects() const {
    std::vector<InteractiveObjectConfigNoSprite> objects;
    for (const std::string& name : GetInteractableItemNames())
        objects.push_back(
            CreateInteractableItemConfig(RecordsOf(interactives, OpenableName(name), OpenableName), interactives.path));
    return objects;
}

// Each record goes to one of six slots: picture, shadow or overlay, each open or closed. A second
// record for the same slot replaces the first.
InteractiveObjectConfigNoSprite HOSceneConfigParser::CreateInteractableItemConfig(const Records& records,
                                                                                  const std::string& path) const {
    InteractiveObjectConfigNoSprite object;
    for (const HoItemConfiguration* record : records) {
        // Whatever lacks "_open" counts as closed, so a plain "int_chest" fills the closed
        // picture.
        const bool isOpen = record->name.find("_open") != std::string::npos;
        ImageConfigNoSprite& slot =
            IsOverlay(record->name)  ? (isOpen ? object.openedOverlayImage : object.overlayClosedImage)
            : IsShadow(record->name) ? (isOpen ? object.openedShadowImage : object.closedImageShadow)
                                     : (isOpen ? object.openImage : object.closedImage);
        slot = Image(*record, path, false);
    }
    return object;
}

} // namespace QZ::LuaConverter
