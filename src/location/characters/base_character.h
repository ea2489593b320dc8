#pragma once
#include "location/characters/cached_character.h"

// How a character walks. So far none does.
class MovementController : public Component {
public:
    static void Describe(ClassInfo<MovementController>& c) { c.Base<Component>(); }
    void DoNotDeleteAfter() {}
    void SetDirectionImmediately(int direction) {}
};

// What a character does of its own will. So far nothing.
class MainCharacterAI : public Component {
public:
    static void Describe(ClassInfo<MainCharacterAI>& c) { c.Base<Component>(); }
    void LoadStartGameActions(bool forceCheckCondition) {}
    void Pause(bool pause) {}
};

// A character that stands in the scene. So far it has no looks and no will of its own.
class BaseCharacter : public Component, public ICachedCharacter {
public:
    std::string characterName;
    bool ignoreSave = false;

    Ref<::MovementController> MovementController() const { return Get<::MovementController>(); }
    Ref<MainCharacterAI> CharacterAI() const { return Get<MainCharacterAI>(); }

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
