/*
 * Adds two entries to the Asleep list that put sample objects into the running location. Show
 * works as a switch: one call builds the decorations near the plaza and sets them going, and the
 * next removes them. Building goes from the layout to the camera, the buildings, the skin and the
 * moving things, with some steps delayed by seconds. The icons hang under the game's window
 * instead of the samples, so Show keeps them separately.
 */
#include "location/decorations/samples.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "devtools/cheats/asleep.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "location/buildings/building.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/comics/comics.h"
#include "location/decorations/decorations.h"
#include "location/decorations/pastimes.h"
#include "location/icons/scene_icons.h"
#include "location/location_asset_manager.h"
#include "location/location_controller.h"
#include "location/skins/building_skin_components.h"
#include "location/waypoints/scene_waypoints.h"
#include "persistence/bundles/location/location_sprite_renderer_reference.h"
#include "ui/windows/ui_main_controller.h"

namespace decoration_samples {

constexpr Vector3 OnThePlaza{9.7f, 70.6f, 0};

// Along the way that the sample's own graph finds.
void SendTraveller(const Ref<SceneObject>& traveller) {
    SceneletWaypointSystem ways;
    const auto from = ways.GetNamedPoint(WaypointsZone::Quests, "sample_start"),
               to = ways.GetNamedPoint(WaypointsZone::Quests, "sample_end");
    // Both named points have to exist in the sample's graph, or the traveller stays where it is.
    if (!from || !to) return Log::Error("the sample has no ways");
    ways.UpdateLockers();
    const Action<FoundPath> go([traveller](FoundPath path) {
        // The samples may be gone by the time a path arrives, and there may be no path at all.
        if (!traveller || !path) return;
        engine::Tween walk = engine::Tween::Sequence().Target(traveller.Get());
        // Each stretch takes 0.7 seconds whatever its length, so a path of five points takes 3.5.
        for (const PathPoint& point : *path) walk.Append(engine::Tween::Move(traveller, point.position, 0.7f));
    });
    ways.FindPath(WaypointsZone::Quests, {*from, *to, go, {}});
}

// Over two of them, as over beds, and over the heroine.
Ref<SceneObject> HangIcons(const LocationTools& tools) {
    const auto layout = engine::AssetStore::Get<engine::Layout>("gardenscene", "samples/icons");
    // The parent is a window, so the caller has to destroy the icons itself: they don't go with
    // the samples.
    const Ref<SceneObject> icons = layout->Make(&Windows()->GetWindow("GameUI")->Object());
    icons->SetFirstSibling(); // below the speech bubbles
    const auto beds = icons->GetInChildren<UIPlantationIconsContainer>();
    beds->AddPlantationIcon("pots", PlantPourStatus::BetweenPour, tools.Object().FindBelow("pots"));
    beds->AddPlantationIcon("pots", PlantPourStatus::NeedWater, tools.Object().FindBelow("pots"));
    beds->AddPlantationIcon("shed", PlantPourStatus::GetReward, tools.Object().FindBelow("shed"));
    icons->GetInChildren<UICharacterIconsContainer>()->AddRewardIcon(Game()->Characters()->mainCharacter);
    return icons;
}

void Show() {
    static Ref<SceneObject> icons;
    // This comes before the early return below, so that switching off removes the icons as well as
    // the decorations.
    if (icons) icons->Destroy();
    // Finding the tools in the world means that the samples are already there, and this call only
    // takes them away.
    if (const Ref<LocationTools> before = engine::World::Get().FindFirst<LocationTools>())
        return before->Object().Destroy();
    const auto layout = engine::AssetStore::Get<engine::Layout>("gardenscene", "samples/decorations");
    const Shared<Building> fountain = Game()->Locations()->GetBuildingByName("fountain");
    // Nothing has been made up to here, so a lack of the layout, the fountain or its view leaves
    // the location as it was.
    if (!layout || !fountain || !fountain->buildingView) return;
    // The samples become siblings of the fountain's view and are then placed by world position.
    const Ref<SceneObject> samples = layout->Make(fountain->buildingView->Object().Parent());
    samples->SetPosition(OnThePlaza);
    if (const auto camera = Game()->GetMainCamera())
        camera->MoveCameraByTargetPositionImmediately(OnThePlaza.XY(), CommandPriority::High);
    const auto tools = samples->Get<LocationTools>();
    tools->CacheAllBuldingTransitionAnimations();
    tools->SetAllBuildingsToDefault();
    // Being static, the loader outlives this call, and a skin can still arrive afterwards.
    static SkinsLoader loader;
    AssetBundleScenelet plainShed;
    plainShed.bundleName = "gardenscene";
    plainShed.bundlePath = "samples/shed_plain.xml";
    const Action<Ref<engine::Layout>> show([tools](Ref<engine::Layout> plain) {
        // The samples may have been switched off while the skin was loading, and the layout may
        // not have been found.
        if (tools && plain) tools->GetInChildren<BuildingScenelet>()->SetSkin(*plain);
    });
    loader.Load(plainShed, show);
    const Ref<LocationSpriteAsset> brought = samples->GetInChildren<LocationSpriteAsset>();
    brought->FillFieldsBySpriteRenderer(*samples->FindBelow("ball")->Get<engine::SpriteRenderer>());
    brought->PutObject(engine::FindAsset<engine::Sprite>("gardenscene/frog_chair"));
    // This waits a second because Ball finds its controller only in OnStarted, and throwing needs
    // it. The same moment turns every sample building to its repaired skin, so that the transition
    // can be watched.
    const auto repair = [tools] {
        tools->GetInChildren<Ball>()->TurnFirstPlayer();
        for (const auto& view : tools->Object().GetAllInChildren<BuildingScenelet>(true))
            view->UpdateSkin("repaired", BuildingTransitionType::Progress);
    };
    InvokeHelper::Invoke({tools.Get(), repair}, 1);
    const Ref<engine::Animator> hums = samples->FindBelow("hums")->Get<engine::Animator>();
    InvokeHelper::Invoke({tools.Get(), [hums] { hums->SetBool("humming", false); }}, 4);
    // StartMove works as a switch, and on a fresh copy nothing swings yet, so a single call sets
    // it going.
    samples->GetInChildren<OscillatingMove>()->StartMove(OscillatingMove::Side::Right);
    SendTraveller(samples->FindBelow("traveller"));
    icons = HangIcons(*tools);
}

} // namespace decoration_samples

// The first entry switches its samples on and off, while the second makes a new story at each
// call. The root of the story's layout has to carry a BaseSpineComics, and without the layout
// nothing opens.
void AddDecorationSamples() {
    Asleep::Add("Decorations that the garden hasn't", decoration_samples::Show);
    Asleep::Add("A picture story that moves", [] {
        const auto story = engine::AssetStore::Get<engine::Layout>("gardenscene", "samples/moving_story");
        if (story) story->Make(&Windows()->GetUICanvas().Object())->Get<BaseSpineComics>()->Open({});
    });
}
