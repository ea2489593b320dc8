#pragma once
#include "engine/scene/world.h"
#include "prelude.h"

#include <gtest/gtest.h>

// A world whose clocks move only when told, a tenth of a second a frame.
struct GameTest : testing::Test {
    GameTest() {
        Clock::SetByHand(0.1);
        world.makeScene = [](const std::string& name) { return SceneObject::CreateTemplate(name); };
    }
    ~GameTest() override {
        world.Quit();
        Clock::SetScale(1);
        Clock::Reset();
    }
    void Frame(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
    }
    engine::World world;
};
