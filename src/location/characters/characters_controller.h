#pragma once
#include "core/game/game_unit.h"
#include "location/characters/base_character.h"
#include "persistence/location/characters_block.h"

// Knows the characters of the current location and what the save keeps of them. So far it places none itself.
class CharactersController : public BaseGameUnit {
public:
    Ref<BaseCharacter> mainCharacter;

    // For the scene that has just opened.
    void Initialize(const Shared<CharactersBlock>& saved) { save = saved; }
    void LoadStartCharactersIdles() {}
    void Dispose() { characters.clear(); }

    // By name; a character's scene object may be gone.
    const OrderedMap<std::string, Ref<BaseCharacter>>& GetAllCharacters() const { return characters; }
    void AddCharacter(Ref<BaseCharacter> character) { characters[character->characterName] = character; }
    Ref<BaseCharacter> GetCharacterByName(const std::string& name) const {
        const auto found = characters.find(name);
        return found == characters.end() ? Ref<BaseCharacter>() : found->second;
    }
    // One that is there already moves to the place.
    Ref<BaseCharacter> CreateCharacterInScene(const std::string& name, Vector3 position, Vector3 rotation,
                                              bool idleEnabled, const std::string& skinName) {
        const Ref<BaseCharacter> character = GetCharacterByName(name);
        if (!character) return {};
        character->Object().SetPosition(position);
        character->Object().SetAngles(rotation);
        return character;
    }
    // Copies what the characters look like now into the save.
    void UpdateCharactersData() {
        if (save) save->UpdateCharactersData(characters);
    }

    Shared<CharactersBlock> save; // of the current scene; none outside of one

private:
    OrderedMap<std::string, Ref<BaseCharacter>> characters;
};
