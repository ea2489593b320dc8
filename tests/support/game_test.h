#pragma once
#include "data/language/language.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/base/background.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/web/web.h"
#include "game_classes.h"
#include "network/server/game_server.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

// What a layout of this one element makes.
template <class T> Ref<T> Read(const std::string& element) {
    return engine::Layout::Read("<layout>" + element + "</layout>", "test")->Make()->Get<T>();
}

// A world with the game's own content and a new player's empty folder. Its clocks move only when told, a tenth of a
// second a frame.
struct GameTest : testing::Test {
    GameTest() {
        engine::AddEngineClasses();
        AddGameClasses();
        std::filesystem::create_directories(folder);
        engine::Files::SetDataFolder(folder);
        engine::Preferences::Reload();
        engine::AssetStore::SetFolders(engine::ContentFolders());
        setenv("LANG", "en_US.UTF-8", 1);
        unsetenv("LANGUAGE");
        Language::Reset();
        Clock::SetByHand(0.1);
        GameServer::Forget();
        world.makeScene = [](const std::string& name) { return SceneObject::CreateTemplate(name); };
        world.Each(engine::Phase::Answers, engine::Web::Deliver);
    }
    ~GameTest() override {
        world.Quit();
        engine::Background::Deliver(); // what it still writes
        engine::AssetStore::Clear();
        Clock::SetScale(1);
        Clock::Reset();
        std::filesystem::remove_all(folder);
    }
    void Frame(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
    }
    // Until the next frame, whatever waits for a finger may leave the game.
    static void LiftFinger() {
        for (const auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended}) {
            engine::Input::FeedTouch(0, phase, {});
            engine::Input::NextFrame();
        }
    }
    // Frames of one real millisecond each, for answers from outside; false when it took unreasonably long.
    bool FramesUntil(const std::function<bool()>& done) {
        for (int i = 0; i < 5000 && !done(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
        }
        return done();
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("game_test_" + std::to_string(getpid()));
    engine::World world;
};
