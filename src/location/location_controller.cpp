/*
 * Keeps the buildings of the location and brings their views to the state that the save and the
 * story call for. Initialize reads the buildings, then LoadLocation with a save restores their
 * states, links them with the views of the scene and starts ShowSkins, a routine that runs over
 * several frames. That routine puts skins on the reached buildings, waits for the views, resumes
 * builds and at last calls back. The value of progress is shared by all this: below 1 it marks the
 * first pass, and later passes only renew skins.
 */
#include "location/location_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/timing/invoke_helper.h"
#include "engine/assets/asset_store.h"
#include "location/buildings/buildings_xml_reader.h"
#include "location/buildings/new_looks.h"
#include "location/construction/building_elements_controller.h"
#include "location/location_asset_manager.h"
#include "location/story_state.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/location/location_block.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "story/quests/quests_database.h"

LocationController::LocationController() : skinsLoader(std::make_unique<SkinsLoader>()) {}
// ShowSkins works on this object's members between frames, so it must not outlive the object.
LocationController::~LocationController() { loading.Stop(); }

// Takes the story's index first, then listens: finished bundle downloads put the skins on again,
// and a new chapter moves the index. OnGameReset removes both listeners.
void LocationController::OnGameStart() {
    OnChapterSwitch();
    if (const auto& tasks = Game()->AssetBundlesTaskController())
        tasks->OnCompleteLoadBundles.Add(this, [this] { LoadLocation(); });
    if (QuestSystem::HasInstance())
        QuestSystem::Instance()->OnChapterSwitch.Add(this, &LocationController::OnChapterSwitch);
}

void LocationController::OnGameReset() {
    if (const auto& tasks = Game()->AssetBundlesTaskController()) tasks->OnCompleteLoadBundles.RemoveAll(this);
    if (QuestSystem::HasInstance()) QuestSystem::Instance()->OnChapterSwitch.RemoveAll(this);
    skinsLoader->Dispose();
    for (const auto& [name, building] : buildings) building->Detach();
}

void LocationController::OnChapterSwitch() { SetCurrentLocationIndex(StoryState::LocationIndex()); }

void LocationController::SetCurrentLocationIndex(int index) {
    locationIndex = index;
    // Only buildings of exactly this index are renewed, not those of earlier ones, and those
    // without a view are passed over.
    for (const auto& [name, building] : buildings)
        if (building->buildingView && building->LocationIndex() == index)
            building->UpdateSceneletCurrentSkin(BuildingTransitionType::None);
}

const std::vector<LocationController::LoadedBundle>& LocationController::GetLoadedBundlesByLocationIndex() const {
    return Game()->AssetBundlesTaskController()->GetLoadedBundlesByLocationIndex();
}

float LocationController::GetBundlesProgressValue() const {
    return Game()->AssetBundlesTaskController()->GetProgressValue();
}

std::string LocationController::GetLoadingProgressString() const {
    return Game()->AssetBundlesTaskController()->GetProgressString();
}

// ---- Buildings

Shared<Building> LocationController::GetBuildingBySaveID(int saveId) const {
    const auto found = buildingsMapper.find(saveId);
    return found == buildingsMapper.end() ? Shared<Building>() : found->second;
}

Shared<Building> LocationController::GetBuildingByName(const std::string& name) const {
    const auto found = buildings.find(name);
    return found == buildings.end() ? Shared<Building>() : found->second;
}

void LocationController::AddBuilding(const Shared<Building>& building) {
    // Both maps share one object, so a change made through a lookup by name is seen through a
    // lookup by save id.
    buildings[building->buildingName] = buildingsMapper[building->saveId] = building;
}

void LocationController::Initialize() {
    // Somebody may still hold one of the old ones; it must not finish a build a second time.
    for (const auto& [name, building] : buildings) building->Detach();
    buildings.clear();
    buildingsMapper.clear();
    for (const auto& [saveId, building] : BuildingsXMLReader::ReadConfig("buildings")) AddBuilding(building);
    NewLooks::PutOnSale();
}

void LocationController::ProgressBuilding(const std::string& buildingName, const std::string& skinName) {
    if (const Shared<Building> building = GetBuildingByName(buildingName)) building->StepProgress(skinName);
    // The leading colons choose the global Save(); without them this would be the class's own
    // method. The save is written even when no building has that name.
    if (HasSave()) ::Save()->SaveAll(false);
}

// Resets every building, then replays the quests in database order, so a later quest overrides an
// earlier one on the same building. With quests A, B, C and lastQuest B, A and B are applied and
// the loop returns. An id that matches no quest applies them all.
void LocationController::CheatsProgress(const std::string& lastQuest) {
    for (const auto& [name, building] : buildings) {
        building->SetInitialState(Building::State::Default);
        building->SetInitialSkin(building->defaultSkin->name);
    }
    const auto database = engine::AssetStore::Get<QuestsDatabase>("settings", "QuestsDatabase");
    if (!database) return;
    for (const QuestsDatabase::QuestInfo& quest : database->quests) {
        if (lastQuest.empty() && !StoryState::IsQuestCompleted(quest.id)) continue;
        for (const QuestsDatabase::QuestBuilding& entry : quest.buildings) {
            const Shared<Building> building = GetBuildingByName(entry.name);
            if (!building) continue;
            const auto look = entry.state == "Customizeable" ? building->GetDefaultCustomizeSkin() : nullptr;
            building->SetInitialState(look ? Building::State::Customizeable : Building::State::Built);
            // The default look serves only when the entry names no skin of its own; a named
            // progressSkin wins in either state.
            building->SetInitialSkin(look && entry.progressSkin.empty() ? look->name : entry.progressSkin);
            building->MakeSkinOptionPurchaised(look);
        }
        if (quest.id == lastQuest) return;
    }
}

void LocationController::Save() {
    if (saveData) saveData->Save();
}

void LocationController::LoadSave() {
    if (saveData) saveData->Load();
}

// ---- Loading

void LocationController::LoadLocation(const Shared<LocationBlock>& saved, Action<> callback) {
    saveData = saved;
    LoadSave();
    IsApplied = true;
    progress = 0;
    if (const auto& buttons = UIBuildingElementsController::Current()) buttons->Clear();
    if (const auto& assets = LocationAssetManager::Instance()) assets->IsLocationReady = false;
    onSkinsReady.Clear();
    onSkinsReady.Add(std::move(callback));
    LinkBuildings();
    LoadLocation();
}

void LocationController::LoadLocation() {
    locationIndex = StoryState::LocationIndex();
    // Two passes must not run side by side. If a first pass is stopped here, progress is still
    // below 1, so the new pass counts as first again and still resumes the builds.
    loading.Stop();
    loading = InvokeHelper::Invoke(ShowSkins());
}

void LocationController::LinkBuildings() {
    if (!LocationAssetManager::Instance()) return;
    // The link goes both ways. A view whose name matches no building keeps whatever it had.
    for (const Ref<LocationStateController>& location : LocationAssetManager::Instance()->locations)
        for (const Ref<BuildingScenelet>& view : location->Buildings())
            if (const Shared<Building> building = GetBuildingByName(view->buildingName)) {
                view->building = building;
                building->buildingView = view;
            }
}

bool LocationController::IsReached(const Building& building) const {
    // Earlier locations count as reached too: at index 3, buildings of 1 to 3 pass and one of 4
    // does not.
    return building.buildingView && building.LocationIndex() <= locationIndex;
}

// The template that a location's container has for the building's current skin, if any.
static Ref<engine::Layout> ContainedSkinOf(const Building& building) {
    const auto location = building.buildingView->GetInParents<LocationStateController>();
    if (!location || location->locationSkinContainer.bundlePath.empty()) return {};
    const Ref<LocationSkinContainer> container = location->locationSkinContainer.GetSource();
    if (!container) {
        Log::Error("LocationSkinContainer: " + location->locationSkinContainer.name + " is null");
        return {};
    }
    for (const auto& [name, skins] : container->buildingsData)
        for (const Ref<engine::Layout>& skin : skins)
            if (name == building.buildingName && skin->Template()->Name() == building.GetCurrentBuildingSkin()->name)
                return skin;
    return {};
}

Routine LocationController::ShowSkins() {
    // Holds shared pointers of its own, because Initialize may replace the maps while this routine
    // waits for a frame.
    std::vector<Shared<Building>> reached;
    for (const auto& [name, building] : buildings)
        if (IsReached(*building)) reached.push_back(building);
    const auto settings = ResourceManager::GetGameSettings();
    const size_t perFrame = settings ? size_t(settings->instantiateSkinsCountPerFrame) : 0;
    const bool isFirst = progress < 1;

    for (size_t done = 0; const Shared<Building>& building : reached) {
        // A view may go away between two frames, so it is checked again here.
        if (!building->buildingView) continue;
        const Ref<engine::Layout> loaded = ContainedSkinOf(*building);
        if (loaded)
            building->buildingView->SetSkin(*loaded);
        else
            building->UpdateSceneletCurrentSkin(BuildingTransitionType::None);
        if (!isFirst) continue;
        progress = 0.1f * float(++done) / float(reached.size());
        // With 5 per frame and 12 buildings, it pauses after the 5th and the 10th. Zero means no
        // pause, and later passes do not pause either.
        if (perFrame && done % perFrame == 0) co_await NextFrame();
    }
    // A building that lost its view counts as shown; otherwise the loop below would wait for it
    // forever.
    const auto isShown = [](const Shared<Building>& one) { return !one->buildingView || one->buildingView->IsReady(); };
    while (const auto waiting = std::ranges::count_if(reached, std::not_fn(isShown))) {
        // Putting skins on fills the first tenth, waiting the rest: with 10 reached and 4 waiting
        // this gives 0.64, and with all 10 waiting 0.1, where the loop above ended.
        if (isFirst) progress = 1 - 0.9f * float(waiting) / float(reached.size());
        co_await NextFrame();
    }

    // Builds go on only now, so that their buttons know where the buildings are.
    for (const auto& [name, building] : buildings)
        if (isFirst && building->buildingView) building->SetScenelet(building->buildingView);
    progress = 1;
    if (const Ref<LocationAssetManager>& assets = LocationAssetManager::Instance()) {
        assets->LoadLocationsSprites();
        assets->IsLocationReady = true;
    }
    onSkinsReady.RaiseOnce();
}

void LocationController::UnloadLocation() {
    if (LocationAssetManager::Instance()) LocationAssetManager::Instance()->UnloadLocationSprites();
}

// A scene whose pictures nobody looks after has them from the start.
bool LocationController::IsLocationReady() const {
    return IsApplied && (!LocationAssetManager::Instance() || LocationAssetManager::Instance()->IsLocationReady);
}
