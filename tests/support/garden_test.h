#pragma once
#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "devtools/small_session.h"
#include "engine/animation/animation.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/physics/physics.h"
#include "engine/scene/layout.h"
#include "engine/ui/interface.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "location/waypoints/wp_controller.h"
#include "story/quests/quest_system.h"
#include "support/game_test.h"

// The garden as it is shipped, with fingers, at sixty frames a second on a screen of 1280 x 720.
struct GardenTest : GameTest {
    GardenTest() {
        Clock::SetByHand(1 / 60.0);
        engine::Screen::Resize(1280, 720);
        engine::Input::Reset();
        engine::Input::Start(world);
        engine::Pointers::Start(world);
        engine::StartPhysics(world);
        engine::StartAnimation(world);
        engine::StartInterface(world);
        for (const char* bundle : {"builtin", "gardenscene", "settings"}) engine::AssetStore::Open(bundle);
        game = &MakeSmallSession();
        game->WayPoints = MakeShared<WPController>();
        const SceneData& garden = ResourceManager::GetSceneSettings()->CurrentSceneData();
        game->WayPoints()->SetWPSystem(garden.waypointSystem);
        SceneObject::Create("quests")->Add<Assets::Scripts::Quests::QuestSystem>();
        world.makeScene = [](const std::string& name) {
            return engine::AssetStore::Get<engine::Layout>("gardenscene", name)->Copy();
        };
        world.LoadScene("GardenScene", true);
        Frame(3);
        camera = world.FindFirst<CameraController>();
    }
    ~GardenTest() override {
        engine::Input::Reset();
        engine::Screen::Resize(1280, 720);
    }

    using Phase = engine::Touch::Phase;
    void Touch(int finger, Phase phase, Vector2 pixels) { engine::Input::FeedTouch(finger, phase, pixels); }
    void Tap(Vector3 place) {
        const Vector2 pixels = camera->MainCamera()->WorldToScreen(place).XY();
        Touch(1, Phase::Began, pixels);
        Frame(3);
        Touch(1, Phase::Ended, pixels);
        Frame(2);
    }
    Vector2 GroundAt(Vector2 pixels) const { return camera->MainCamera()->ScreenToWorld(pixels).XY(); }

    GameController* game;
    Ref<CameraController> camera;
};
