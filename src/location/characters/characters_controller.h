#pragma once
#include "location/characters/base_character.h"
#include "persistence/location/characters_block.h"

// Knows the characters of the current location and what the save keeps of them.
class CharactersController : public Watched {
public:
    // By name; a character's scene object may be gone.
    const OrderedMap<std::string, Ref<BaseCharacter>>& GetAllCharacters() const { return characters; }
    void AddCharacter(Ref<BaseCharacter> character) { characters[character->characterName] = character; }
    // Copies what the characters look like now into the save.
    void UpdateCharactersData() {
        if (save) save->UpdateCharactersData(characters);
    }

    Shared<CharactersBlock> save; // of the current scene; none outside of one

private:
    OrderedMap<std::string, Ref<BaseCharacter>> characters;
};
