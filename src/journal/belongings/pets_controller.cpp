/*
 * Puts the player's pets into the location. A pet becomes a character in the scene when the
 * location is applied, and otherwise a record in the characters' cache. A new character is then
 * tied to its element, and the open windows hear of it.
 */
#include "journal/belongings/pets_controller.h"

#include "core/game/game_controller.h"
#include "data/connection/connection_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/location_controller.h"
#include "ui/windows/ui_main_controller.h"

static const Vector3 FacingThePlayer{0, 180, 0};

void PetsController::UnlockPetAndCreateCharacter(const Shared<AnimalCollectionElement>& pet, bool fastCreate) {
    // Must come first, as RefreshPet passes over a locked pet.
    pet->locked = false;
    CreatePetCharacter(pet, fastCreate);
}

void PetsController::CreatePetCharacter(const Shared<AnimalCollectionElement>& pet, bool fastCreate) {
    CharactersController& characters = *Game()->Characters();
    // There is no scene to stand in yet, so only a record with name, place and turn is cached, and
    // there is no character to refresh.
    if (!Game()->Locations() || !Game()->Locations()->IsApplied) {
        FakeCharacter waiting;
        waiting.characterName = waiting.prefabName = pet->elementName;
        waiting.position = pet->startPosition;
        waiting.rotation = FacingThePlayer;
        waiting.idleEnabled = true;
        return characters.AddCharactersInCache(waiting);
    }
    const Ref<BaseCharacter> character =
        characters.CreateCharacterInScene(pet->elementName, pet->startPosition, FacingThePlayer, true, {});
    if (!character) return;
    characters.AddCharactersInCache(*character);
    // A fast creation skips the actions that the character would start with.
    if (!fastCreate)
        if (const auto ai = character->CharacterAI()) ai->LoadStartGameActions(false);
    RefreshPet(pet);
}

void PetsController::RefreshPet(const Shared<AnimalCollectionElement>& pet) const {
    if (!pet || pet->elementName.empty()) return Log::Error("Fix pet, please!");
    const Ref<PetCharacter> character = GetPetCharacter(*pet);
    // The pet may have no character in the scene yet; then there is nothing to tie it to.
    if (!character || pet->locked) return;
    character->animalPet = pet;
    Windows()->NotifyActiveWindows(UIEventsPetArgs(pet));
}

Ref<PetCharacter> PetsController::GetPetCharacter(const AnimalCollectionElement& pet) const {
    return Game()->Characters()->GetCharacterByName(pet.elementName).As<PetCharacter>();
}

void PetsController::TakePetReward(const Shared<AnimalCollectionElement>&) const {
    ConnectionController::HasServerTime();
}
