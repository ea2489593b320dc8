#pragma once
#include "hidden_object/classic/game_data.h"
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/room/scene_container.h"
#include "hidden_object/rules/progress_data.h"

// Which classic level is played.
struct ClassicChoice {
    int level = 1;
    std::optional<HOModeType> mode;
    HiddenObjectEventMode event = HiddenObjectEventMode::Default;
};

// Today's room of that number, as a classic level wants it. It is chosen, and its pictures are read, before its scene
// comes.
class ClassicRoom {
public:
    explicit ClassicRoom(const ClassicChoice& choice); // makes it the active one
    static std::string BundleOf(int level);
    void Prepare(Action<> ready) const { assets.PicturesOf(game.ModeType).Prepare(std::move(ready)); }
    // In the present scene; answers what is wanted. Throws LevelBuildError.
    TaskItems Make();
    const Ref<SceneContainer>& Container() const { return container; } // none before

    const Shared<ClassicLevel> level;

private:
    ConfigurationData assets;
    GameData game;
    Ref<SceneContainer> container;
};
