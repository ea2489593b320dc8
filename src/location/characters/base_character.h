#pragma once
#include "location/characters/cached_character.h"

// A character that stands in the scene. So far it has no looks and no will of its own.
class BaseCharacter : public Component, public ICachedCharacter {
public:
    std::string characterName;
    bool ignoreSave = false;

    // Whether it is on its way out of the scene.
    virtual bool IsDeleteAfterMove() const { return false; }

    std::string GetCharacterName() const override { return characterName; }
    std::string GetPrefabName() const override { return Object().Name(); }
    std::string GetCurrentCharacterSkin() const override { return {}; }
    bool IsIdleEnabled() const override { return false; }
    Vector3 GetPosition() const override { return Object().Position(); }
    Vector3 GetRotation() const override { return Object().Angles(); }
    std::string GetAnimBoolParam() const override { return {}; }

    static void Describe(ClassInfo<BaseCharacter>& c) {
        c.Base<Component>();
        c.Field("characterName", &BaseCharacter::characterName);
        c.Field("ignoreSave", &BaseCharacter::ignoreSave);
    }
};
