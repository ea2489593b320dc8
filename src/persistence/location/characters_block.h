#pragma once
#include "location/characters/cached_character.h"
#include "persistence/saved_list.h"

class BaseCharacter;

// Where one character stands and how it looks.
struct CharacterSaveItem {
    std::string name;
    float x = 0, y = 0, z = 0;
    float rx = 0, ry = 0, rz = 0;
    std::string prefabName;
    std::string currentSkin;
    bool idleEnabled = false;
    std::string animBoolParameter; // the animation switch that is on

    void SetPosition(Vector3 position) {
        x = position.x;
        y = position.y;
        z = position.z;
    }
    void SetRotation(Vector3 angles) {
        rx = angles.x;
        ry = angles.y;
        rz = angles.z;
    }
    Vector3 GetPosition() const { return {x, y, z}; }
    Vector3 GetRotation() const { return {rx, ry, rz}; }
    void Take(const ICachedCharacter& character);

    static void Describe(ClassInfo<CharacterSaveItem>& c) {
        c.Field("Name", &CharacterSaveItem::name).Key("n");
        c.Field("X", &CharacterSaveItem::x).Key("x");
        c.Field("Y", &CharacterSaveItem::y).Key("y");
        c.Field("Z", &CharacterSaveItem::z).Key("z");
        c.Field("RX", &CharacterSaveItem::rx).Key("rx");
        c.Field("RY", &CharacterSaveItem::ry).Key("ry");
        c.Field("RZ", &CharacterSaveItem::rz).Key("rz");
        c.Field("PrefabName", &CharacterSaveItem::prefabName).Key("pn");
        c.Field("CurrentSkin", &CharacterSaveItem::currentSkin).Key("cs");
        c.Field("IdleEnabled", &CharacterSaveItem::idleEnabled).Key("ie");
        c.Field("AnimBoolParameter", &CharacterSaveItem::animBoolParameter).Key("ap");
    }
};

// The characters of one location, by their names.
struct CharactersBlock {
    SavedList<CharacterSaveItem> charactersData;

    void Fix() { CreateIfMissing(charactersData); }
    // Adds the character, or brings its entry up to date.
    void AddCharactersData(const ICachedCharacter& character);
    bool IsCharacterInCacheByName(std::string_view name) const;
    void RemoveCharacterFromCache(const ICachedCharacter& character);
    // Brings the entries up to date with the characters in the scene; adds none.
    void UpdateCharactersData(const OrderedMap<std::string, Ref<BaseCharacter>>& characters);

    static void Describe(ClassInfo<CharactersBlock>& c) {
        c.Field("CharactersData", &CharactersBlock::charactersData).Key("l");
    }

private:
    CharacterSaveItem* Find(std::string_view name) const;
};
