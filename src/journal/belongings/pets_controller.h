#pragma once
#include "core/game/game_unit.h"
#include "journal/belongings/shop_element.h"
#include "location/characters/base_character.h"
#include "ui/windows/ui_events.h"

struct FakeCharacter;

// Somebody's pet in the garden.
class PetCharacter : public BaseCharacter {
public:
    Shared<AnimalCollectionElement> animalPet;
};

struct UIEventsPetArgs : UIEventsArgs {
    explicit UIEventsPetArgs(Shared<AnimalCollectionElement> pet)
        : UIEventsArgs(UIEventType::PetIconUpdated), pet(std::move(pet)) {}
    Shared<AnimalCollectionElement> pet;
};

// Brings the pets that the player owns into the garden; from then on its save keeps them.
class PetsController : public BaseGameUnit {
public:
    void UnlockPetAndCreateCharacter(const Shared<AnimalCollectionElement>& pet, bool fastCreate);
    // Into the location, or into its save while it isn't there. Not fast, the pet comes as people of a scene do.
    void CreatePetCharacter(const Shared<AnimalCollectionElement>& pet, bool fastCreate);
    void RefreshPet(const Shared<AnimalCollectionElement>& pet) const;
    Ref<PetCharacter> GetPetCharacter(const AnimalCollectionElement& pet) const;
    void TakePetReward(const Shared<AnimalCollectionElement>& pet) const;
};
