/*
 * Answers what the entrances need to know of a room: its name, title, picture, place and whether
 * it is open. The rooms are data read from settings; the container finds them by id and holds the
 * named points, which a room reaches through the session's HOEnterController, so that must exist
 * first.
 */
#include "hidden_object/entry/ho_enter_so.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "engine/draw/sprite.h"
#include "engine/text/format.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "story/conditions/condition_node.h"

void HOEnterSO::Describe(ClassInfo<HOEnterSO>& c) {
    c.Base<Asset>();
    FIELDS(c, id, levelName, sceneId, roomId, assetBundleName, waypointName, characterWaypointName, conditions);
}

std::string HOEnterSO::Name() const {
    // For "rooms/attic.asset" this leaves "attic.asset" and then "attic". Without a slash, rfind
    // gives npos, and adding 1 wraps it to 0, so the whole path is kept.
    const std::string file = AssetPath().substr(AssetPath().rfind('/') + 1);
    return file.substr(0, file.find('.'));
}

std::string HOEnterSO::Title() const {
    return Language::Get(engine::Format("Hidden_object.{0}_name.Header", id), "HiddenObject");
}

Ref<engine::Sprite> HOEnterSO::Picture() const {
    AssetBundlesLoader& bundles = *AssetBundlesLoader::Instance();
    return bundles.IsAssetBundleLoaded(assetBundleName)
               ? bundles.GetBundleAssetByName<engine::Sprite>(assetBundleName, "preview")
               : nullptr;
}

Vector3 HOEnterSO::GetPosition() const { return HOEnter().HOEnterContainer()->GetPoint(waypointName); }

bool HOEnterSO::GetCondition() const {
    // The limit goes before the conditions: with a maximum of 10, room 11 stays shut even if it
    // has none.
    if (id > ResourceManager::GetGameSettings()->maxHoRoomId) return false;
    return conditions.empty() ||
           std::any_of(conditions.begin(), conditions.end(), [](auto& node) { return node->Ask(); });
}

void HOEnterContainerSO::Describe(ClassInfo<HOEnterContainerSO>& c) {
    c.Base<Asset>();
    FIELDS(c, enters, waypoints);
}

Ref<HOEnterSO> HOEnterContainerSO::GetEnterSO(int id) const {
    for (const Ref<HOEnterSO>& enter : enters)
        if (enter->id == id) return enter;
    return {};
}

Vector3 HOEnterContainerSO::GetPoint(const std::string& waypointName) const {
    if (waypoints.contains(waypointName)) return waypoints.at(waypointName);
    Log::Error("The rooms have no place named " + waypointName);
    return {};
}
