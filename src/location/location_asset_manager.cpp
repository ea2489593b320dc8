/*
 * Finds the buildings of the locations by name, gives sprites from bundles to the renderers that
 * ask for them, and limits how many skins load at once. The manager puts a building's name to each
 * location in turn, and a location gathers its buildings at the first question. Sprite references
 * register with the manager and get their sprites together, or singly if they come once the
 * location is ready. SkinsLoader keeps a count and a queue of its own. LocationTools changes the
 * skins of all buildings below its object.
 */
#include "location/location_asset_manager.h"

#include "location/buildings/building_scenelet.h"
#include "location/changes/building_transitions.h"
#include "location/environment/day_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/location/location_sprite_mapper.h"
#include "persistence/bundles/location/location_sprite_renderer_reference.h"

void LocationSkinContainer::Describe(ClassInfo<LocationSkinContainer>& c) {
    c.Base<Asset>();
    FIELDS(c, buildingsData);
}

// ---- One location

void LocationStateController::Describe(ClassInfo<LocationStateController>& c) {
    c.Base<Component>();
    FIELDS(c, locationIndex, locationSkinContainer);
}

void LocationStateController::FillBuildings() {
    locBuildings = Object().GetAllInChildren<BuildingScenelet>(true);
    for (const Ref<BuildingScenelet>& view : locBuildings)
        if (view->buildingName.empty()) view->buildingName = view->Object().Name();
}

const std::vector<Ref<BuildingScenelet>>& LocationStateController::Buildings() {
    // The list is gathered once and then kept: buildings added later are not in it until
    // FillBuildings runs again. A location without buildings is searched at each call.
    if (locBuildings.empty()) FillBuildings();
    return locBuildings;
}

Ref<BuildingScenelet> LocationStateController::GetBuildingScenelet(const std::string& name) {
    for (const Ref<BuildingScenelet>& view : Buildings())
        if (view && view->buildingName == name) return view;
    return {};
}

bool LocationStateController::IsBuildingExist(const std::string& name) { return bool(GetBuildingScenelet(name)); }

// ---- All of them

void LocationAssetManager::Describe(ClassInfo<LocationAssetManager>& c) {
    c.Base<Component>();
    FIELDS(c, dayController, locations);
}

Ref<BuildingScenelet> LocationAssetManager::GetBuildingScenelet(const std::string& name) const {
    // If two locations have a building of this name, the earlier location in the list wins.
    for (const Ref<LocationStateController>& location : locations)
        if (const auto view = location->GetBuildingScenelet(name)) return view;
    return {};
}

bool LocationAssetManager::IsBuildingExist(const std::string& name) const { return bool(GetBuildingScenelet(name)); }

void LocationAssetManager::UnloadLocation() {
    for (const Ref<LocationStateController>& location : locations)
        for (const Ref<BuildingScenelet>& view : location->Buildings()) view->Unload();
}

// ---- Sprites of other bundles

static Ref<LocationSpriteMapper> MapperOf(const std::string& bundle) {
    // The result may be none, so callers test it before they ask for a sprite.
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<LocationSpriteMapper>(
        bundle, AssetBundlesLoader::GetMapperName(bundle), false);
}

bool LocationAssetManager::IsLocationObjectsReady() const {
    // A reference that has gone doesn't hold the location back, and an empty list counts as ready.
    return std::ranges::all_of(references, [](const auto& reference) { return !reference || reference->IsReady(); });
}

void LocationAssetManager::AddLocationObject(const Ref<LocationSpriteRendererReference>& reference) {
    references.push_back(reference);
    // Before that the reference is only registered, and LoadLocationsSprites serves it with the
    // rest.
    if (!IsLocationReady) return;
    if (const auto mapper = MapperOf(reference->BundleName()))
        reference->SetSprite(mapper->GetSpriteByName(reference->SpriteName()));
}

void LocationAssetManager::RemoveLocationObject(const Ref<LocationSpriteRendererReference>& reference) {
    std::erase(references, reference);
}

void LocationAssetManager::LoadLocationsSprites() {
    std::unordered_map<std::string, Ref<LocationSpriteMapper>> mappers;
    for (const Ref<LocationSpriteRendererReference>& reference : references) {
        // Each bundle's mapper is looked up once in a call, even when there is none: fifty
        // references to three bundles make three lookups. References without a mapper are left as
        // they are.
        const auto [mapper, isNew] = mappers.try_emplace(reference->BundleName());
        if (isNew) mapper->second = MapperOf(reference->BundleName());
        if (mapper->second) reference->SetSprite(mapper->second->GetSpriteByName(reference->SpriteName()));
    }
}

void LocationAssetManager::UnloadLocationSprites() {
    // The references stay registered, so LoadLocationsSprites can fill them again.
    for (const Ref<LocationSpriteRendererReference>& reference : references) reference->UnloadSprite();
}

// ---- Templates

void SkinsLoader::Load(AssetBundleScenelet skin, Action<Ref<engine::Layout>> callback) {
    // Above the limit a request waits with its callback. With a limit of 2, a third one starts
    // when either of the first two comes back.
    if (inFlight >= MAX_REQUESTS) return queue.push_back({std::move(skin), std::move(callback)});
    ++inFlight;
    skin.GetSourceAsync({this, [this, callback](Ref<engine::Layout> loaded) {
                             // The count has to fall before the next Load, which would otherwise
                             // find the limit reached and put the request at the back of the queue
                             // again.
                             --inFlight;
                             if (!queue.empty()) {
                                 auto next = std::move(queue.front());
                                 queue.pop_front();
                                 Load(std::move(next.first), std::move(next.second));
                             }
                             // The callback runs last, so a waiting request gets the free place
                             // before any that the callback itself makes.
                             callback(loaded);
                         }});
}

// ---- Tools

void LocationTools::Describe(ClassInfo<LocationTools>& c) {
    c.Base<Component>();
    METHODS(c, SetAllBuildingsToDefault, SetAllBuildingsToRepaired, SetAllBuildingsToFinal, SetAllBuildingsToAll);
    METHODS(c, CacheAllBuldingTransitionAnimations);
}

void LocationTools::ShowFirstOf(std::initializer_list<const char*> ids) {
    for (const auto& view : Object().GetAllInChildren<BuildingScenelet>(true)) {
        // The order of ids is the order of preference, whatever the order of the building's skins:
        // for a, b a building with both gets a, and one with only b gets b. A building with none
        // of them keeps its skin.
        const auto id =
            std::ranges::find_if(ids, [&](auto* one) { return std::ranges::count(view->skins, one, &Skin::id); });
        if (id != ids.end()) view->UpdateSkin(*id, BuildingTransitionType::None);
    }
}

void LocationTools::SetAllBuildingsToFinal() {
    for (const auto& view : Object().GetAllInChildren<BuildingScenelet>(true))
        if (!view->skins.empty()) view->UpdateSkin(std::string(view->skins.back().id), BuildingTransitionType::None);
    // This runs second, so for a building that both steps touch its choice stands.
    SetAllBuildingsToRepaired();
}

void LocationTools::SetAllBuildingsToAll() {
    for (const auto& view : Object().GetAllInChildren<BuildingScenelet>(true))
        for (const Skin& skin : view->skins)
            if (skin.skin) skin.skin->SetActive(true);
}

void LocationTools::CacheAllBuldingTransitionAnimations() {
    for (const auto& row : Object().GetAllInChildren<BuildingTemplateTransitionAnimation>(true))
        row->CreateCachedScenelets();
}
