/*
 * Keeps the saved characters of a location in step with the live ones, matched by name. Adding
 * makes or refreshes an entry, while the update over the scene refreshes the entries there are and
 * drops those of characters that aren't to be saved. Find gives a pointer into the list, which is
 * good only until the list grows or loses an entry.
 */
#include "persistence/location/characters_block.h"

#include "core/logs/debug_log.h"
#include "location/characters/base_character.h"

void CharacterSaveItem::Take(const ICachedCharacter& character) {
    SetPosition(character.GetPosition());
    SetRotation(character.GetRotation());
    prefabName = character.GetPrefabName();
    currentSkin = character.GetCurrentCharacterSkin();
    idleEnabled = character.IsIdleEnabled();
    animBoolParameter = character.GetAnimBoolParam();
}

CharacterSaveItem* CharactersBlock::Find(std::string_view name) const {
    return FindItem(charactersData, &CharacterSaveItem::name, name);
}

void CharactersBlock::AddCharactersData(const ICachedCharacter& character) {
    Fix();
    const std::string name = character.GetCharacterName();
    CharacterSaveItem* item = Find(name);
    if (!item) {
        item = &charactersData->emplace_back();
        // Take copies everything but the name, so a new entry gets it here.
        item->name = name;
    }
    item->Take(character);
}

bool CharactersBlock::IsCharacterInCacheByName(std::string_view name) const { return Find(name); }

void CharactersBlock::RemoveCharacterFromCache(const ICachedCharacter& character) {
    if (charactersData)
        std::erase_if(*charactersData, [name = character.GetCharacterName()](const CharacterSaveItem& item) {
            return item.name == name;
        });
}

void CharactersBlock::UpdateCharactersData(const OrderedMap<std::string, Ref<BaseCharacter>>& characters) {
    for (const auto& [name, character] : characters) {
        // The entry of a character that isn't in the scene stays as it was saved.
        if (!character) {
            DebugLog("Character " + name + " has in charactersList, but not been in the scene");
            continue;
        }
        CharacterSaveItem* item = Find(name);
        if (!item) continue;
        // For the third entry the pointers differ by 2, and begin() + 2 is what erase takes. The
        // item is gone afterwards; the next character looks up its own.
        if (character->ignoreSave || character->IsDeleteAfterMove())
            charactersData->erase(charactersData->begin() + (item - charactersData->data()));
        else
            item->Take(*character);
    }
}
