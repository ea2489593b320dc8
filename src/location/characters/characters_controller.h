#pragma once
#include "core/game/game_unit.h"
#include "location/characters/base_character.h"
#include "persistence/location/characters_block.h"

// Knows the characters of the current location and what the save keeps of them. Their templates are layouts of the
// location, and they stand below the object tagged "CharTag".
class CharactersController : public BaseGameUnit {
public:
    // She stands in every location.
    static constexpr const char* Heroine = "Orvina";

    Ref<BaseCharacter> mainCharacter;

    // For the scene that has just opened: everybody whom the save knows comes.
    void Initialize(const Shared<CharactersBlock>& saved);
    void LoadStartCharactersIdles();
    void Dispose();

    // By name; a character's scene object may be gone.
    const OrderedMap<std::string, Ref<BaseCharacter>>& GetAllCharacters() const { return characters; }
    // Those who are there, for loops in which some come or go.
    std::vector<Ref<BaseCharacter>> GetAllCharactersSafe() const;
    Ref<BaseCharacter> GetCharacterByName(const std::string& name) const;
    bool HasCharacterWithName(const std::string& name) const { return bool(GetCharacterByName(name)); }
    // One who is there already moves to the place, or beside it when it is taken. None without a template.
    Ref<BaseCharacter> CreateCharacterInScene(const std::string& name, Vector3 position, Vector3 rotation,
                                              bool idleEnabled, const std::string& skinName);
    void AddCharacter(Ref<BaseCharacter> character);
    void RemoveCharacterFromScene(const std::string& name);

    void StopAllCharactersMovement();
    // While match-3 is played nobody is there. During a scenario they come back only at its end.
    void DisableCharacters();
    void EnableCharacters();

    // ---- What the save keeps. Only those who were added to it are kept.
    void AddCharactersInCache(const ICachedCharacter& character);
    bool IsCharacterInCacheByName(const std::string& name) const;
    // Copies what the characters look like now into the save.
    void UpdateCharactersData() {
        if (save) save->UpdateCharactersData(characters);
    }
    Shared<CharactersBlock> save; // of the current scene; none outside of one

    // For developers: everybody stands where the last completed quest that names them left them.
    void CheatsProgress();

private:
    static void DisableCharacter(BaseCharacter& character);
    void WelcomeVisitor();
    void ShowHiddenCharacters();
    void DestroyAllCharacters();

    OrderedMap<std::string, Ref<BaseCharacter>> characters;
    bool isCharactersDisabled = false, startIdlesLoaded = false;
    const Vector3 fixedCharPos{9.1f, 70, 0}; // where the heroine stands when nobody says where
};
