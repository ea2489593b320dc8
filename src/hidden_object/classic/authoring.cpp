/*
 * Turns artists' layers into the room's placement data, and checks and names what is there. Marks
 * in a layer's name tell whether it is the thing itself, its shadow or an overlay, and the name
 * without marks ties them together. SetData builds the debris list from whole layouts, while the
 * setters replace single entries that exist already. Locale names are given in two passes, old
 * ones first, so that new numbers follow on.
 */
#include "hidden_object/classic/authoring.h"

#include "core/logs/color_debug.h"
#include "data/collections/enumerable.h"
#include "engine/draw/sprite.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"

#include <charconv>

namespace RoomAuthoring {
namespace {

constexpr int GARBAGE_ORGER = 1000; // debris lies above everything else
constexpr std::string_view SHADOW_PREFIX = "_sh", OVERLAY_OLD_PREFIX = "L_", OVERLAY_PREFIX = "_ol";

// Removes the marks wherever they stand: "L_cup" and "cup_sh" both give "cup". Names of things
// must therefore be free of them.
std::string WithoutMarks(std::string name) {
    for (const std::string_view mark : {OVERLAY_OLD_PREFIX, SHADOW_PREFIX, OVERLAY_PREFIX})
        for (size_t at; (at = name.find(mark)) != name.npos;) name.erase(at, mark.size());
    return name;
}

PositionConfigNoSprite PlaceFrom(const std::vector<ArtPiece>& pieces, const std::string& item, float worldHeight) {
    PositionConfigNoSprite place;
    for (const ArtPiece& piece : pieces) {
        if (WithoutMarks(piece.name) != item) continue;
        // With worldHeight 10.8, a piece at (540, 270) lands at (5.4, -2.7). Orders below 1000 are
        // lifted by 1000, so 5 becomes 1005 and 1003 stays.
        const ImageConfigNoSprite image{piece.name, piece.position * Vector2{1, -1} * (worldHeight / 1080),
                                        piece.order + (piece.order < GARBAGE_ORGER ? GARBAGE_ORGER : 0)};
        // Overlays add up; of several pieces for the thing or its shadow the last one counts. What
        // has neither the plain name nor an overlay mark is the shadow.
        if (piece.name.starts_with(OVERLAY_OLD_PREFIX) || piece.name.ends_with(OVERLAY_PREFIX))
            place.backgroundItemsOverlay.push_back(image);
        else
            (piece.name == item ? place.itemImage : place.shadowImage) = image;
    }
    return place;
}

} // namespace

void SetNewObjectData(HOSceneConfigNoSprite& room, std::string_view id, int positionIndex,
                      PositionConfigNoSprite place) {
    const auto item = std::ranges::find(room.hoObjects, id, &HOItemConfigNoSprite::hoObjectId);
    // An unknown id or index is passed over without a word; the list never grows here.
    if (item != room.hoObjects.end() && IEnumerableExtentions::ContainsIndex(item->positionConfig, positionIndex))
        item->positionConfig[size_t(positionIndex)] = std::move(place);
}

void SetNewInteractiveObjectData(HOSceneConfigNoSprite& room, InteractiveObjectConfigNoSprite config, int index) {
    if (IEnumerableExtentions::ContainsIndex(room.interactiveObjects, index))
        room.interactiveObjects[size_t(index)] = std::move(config);
}

void CheckEmptyObjectName(const HOSceneConfigNoSprite& room) {
    for (const HOItemConfigNoSprite& item : room.hoObjects)
        for (size_t i = 0; i < item.positionConfig.size(); ++i)
            if (item.positionConfig[i].itemImage.spriteName.empty())
                Log::Error(engine::Format("Empty sprite <{0}> in layout_{1}", item.hoName, i + 1));
    Log::Info("Validation finished.");
}

bool CheckSpriteInAtlas(const engine::Atlas& atlas, const std::string& spriteName) {
    // An empty name passes, as there is no sprite to look for; CheckEmptyObjectName reports those.
    if (spriteName.empty() || atlas.Get(spriteName)) return true;
    ColorDebug::Red("Atlas " + atlas.AssetPath() + " doesn't contain sprite: " + spriteName);
    return false;
}

void SetLocales(HOSceneConfigNoSprite& room, const std::vector<std::string>& lines) {
    int next = 0;
    for (std::string_view line : lines) {
        std::string_view fields[4];
        // Each call takes one field off the front of the line. The first is the locale, the third
        // its number and the fourth the thing's name; the second isn't used.
        for (std::string_view& field : fields) field = engine::TakeUntil(line, '~');
        const auto item = std::ranges::find(room.hoObjects, fields[3], &HOItemConfigNoSprite::hoName);
        if (fields[3].empty() || item == room.hoObjects.end()) continue;
        item->localizeName = fields[0];
        // Stays -1 if the field is no number, and then next doesn't rise.
        int number = -1;
        std::from_chars(fields[2].data(), fields[2].data() + fields[2].size(), number);
        next = std::max(next, number + 1);
    }
    Log::Info(engine::Format("set old locale before id: {0}", next));
    for (HOItemConfigNoSprite& item : room.hoObjects) {
        if (!item.localizeName.empty()) continue;
        // If the highest number read from matching lines was 7, the unnamed things get 8, 9 and so
        // on in the room's order.
        item.localizeName = engine::Format("HiOb:ho_{0}:i_{1}", room.levelId, next++);
        Log::Info("Set new locale for " + item.hoName);
    }
    Log::Info("End set new locales");
    Log::Info("End all Set");
}

void ClearLocales(HOSceneConfigNoSprite& room) {
    // Afterwards SetLocales treats each thing as unnamed, since it only fills empty names.
    for (HOItemConfigNoSprite& item : room.hoObjects) item.localizeName.clear();
}

void SetData(HOGarbageSceneConfigNoSprite& debris, const std::vector<std::vector<ArtPiece>>& layouts,
             float worldHeight) {
    // Done first, so that no layouts means an empty list, not the old one.
    debris.hoObjects.clear();
    if (layouts.empty()) return;
    for (const ArtPiece& piece : layouts.front()) {
        const bool known = std::ranges::count(debris.hoObjects, piece.name, &HOItemConfigNoSprite::hoName) > 0;
        // Only unmarked names in the first layout make a thing, once each; what appears only in
        // later layouts is left out.
        if (known || WithoutMarks(piece.name) != piece.name) continue;
        HOItemConfigNoSprite& item = debris.hoObjects.emplace_back();
        item.hoName = item.hoObjectId = piece.name;
        // One place for each layout, in their order, so the index is the layout's. Where the thing
        // is missing, the place stays blank to keep the count.
        for (const auto& pieces : layouts) item.positionConfig.push_back(PlaceFrom(pieces, piece.name, worldHeight));
    }
}

} // namespace RoomAuthoring
