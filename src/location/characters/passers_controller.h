#pragma once
#include "core/singletons/mono_singleton.h"
#include "location/characters/base_character.h"
#include "location/passers/passers_data.h"

// Lets people pass by: each comes now and then to one of its points, walks through the location and leaves it again.
class PassersController : public MonoSingleton<PassersController> {
public:
    // For the scene that has just opened.
    void Initialize();
    // While it is held, nobody new comes. Those who are there go on.
    void PauseSystem(bool status);
    // A character left the scene; if it passed by, it will come again.
    void OnRemoveOutsideCharacter(const Ref<BaseCharacter>& character);

private:
    void SpawnCharacterWithDelay(const Ref<Passers::PassersData>& passer, const Passers::MinMaxValue& delay);
    void SpawnCharacter(const Ref<Passers::PassersData>& passer);

    struct Outside {
        Ref<Passers::PassersData> passer;
        Ref<BaseCharacter> character; // none until it comes
    };
    std::vector<Outside> outside;
    bool paused = false;
    int session = 0; // those who were to come in an earlier one don't
};
