#pragma once
#include "core/singletons/mono_singleton.h"
#include "location/characters/base_character.h"
#include "location/passers/passers_data.h"

// Lets people pass by: each comes now and then to a point of its zone, lives out its idle and leaves again. An idle
// that is named like a point is the walk there.
class PassersController : public MonoSingleton<PassersController> {
public:
    // For the scene that has just opened.
    void Initialize();
    // While it is held, nobody new comes. Those who are there go on.
    void PauseSystem(bool status);
    void SendAway(); // those who are there
    // A character left the scene; if it passed by, it will come again.
    void OnRemoveOutsideCharacter(const Ref<BaseCharacter>& character);

private:
    struct Outside {
        Ref<Passers::PassersData> passer;
        Ref<BaseCharacter> character; // none until it comes
    };
    void SpawnCharacterWithDelay(const Ref<Passers::PassersData>& passer, float wait);
    Ref<BaseCharacter> SpawnCharacter(Passers::PassersData& passer);

    std::vector<Outside> outside; // and those who are about to come
    bool paused = false;
    int session = 0; // those who were to come in an earlier one don't
};

// A narrow place: while the heroine is in it, whoever else comes in waits for her to leave.
class PassersStopSystem : public Component {
public:
    void OnTriggerEnter(Component& other) override;
    void OnTriggerLeave(Component& other) override;

private:
    std::vector<Ref<BaseCharacter>> charsIn;
};
