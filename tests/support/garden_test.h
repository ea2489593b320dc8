#pragma once
#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/waypoints/wp_controller.h"
#include "story/quests/quest_system.h"
#include "support/game_test.h"
#include "support/started_game.h"

// The garden as it is shipped, with fingers, at sixty frames a second on a screen of 1280 x 720.
struct GardenTest : StartedGame {
    GardenTest() {
        world.Find("Enters")->SetActive(false); // the rooms' markers would take touches that are meant for the garden
        Clock::SetByHand(1 / 60.0);
        Frame(3);
        camera = world.FindFirst<CameraController>();
    }
    ~GardenTest() override { engine::Screen::Resize(1280, 720); }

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

    Ref<CameraController> camera;
};
