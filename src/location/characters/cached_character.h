/*
 * Describes a character by what the save needs: its names, skin, idle behaviour, place and pose.
 * FakeCharacter answers from plain fields, which whoever makes one fills in.
 */
#pragma once
#include "prelude.h"

// A character as the save sees it.
class ICachedCharacter {
public:
    virtual ~ICachedCharacter() = default;
    virtual std::string GetCharacterName() const = 0;
    virtual std::string GetPrefabName() const = 0;
    // For a BaseCharacter this stays empty until a skin is set if none was active at its creation,
    // and a mere preview does not change it.
    virtual std::string GetCurrentCharacterSkin() const = 0;
    virtual bool IsIdleEnabled() const = 0;
    virtual Vector3 GetPosition() const = 0;
    virtual Vector3 GetRotation() const = 0;
    // Empty when no lasting pose is on.
    virtual std::string GetAnimBoolParam() const = 0;
};

// Stands in for one who is to be saved without being in the scene.
struct FakeCharacter : ICachedCharacter {
    std::string characterName, prefabName, currentCharacterSkin, animBoolParam;
    bool idleEnabled = false;
    Vector3 position, rotation;

    std::string GetCharacterName() const override { return characterName; }
    std::string GetPrefabName() const override { return prefabName; }
    std::string GetCurrentCharacterSkin() const override { return currentCharacterSkin; }
    bool IsIdleEnabled() const override { return idleEnabled; }
    Vector3 GetPosition() const override { return position; }
    Vector3 GetRotation() const override { return rotation; }
    std::string GetAnimBoolParam() const override { return animBoolParam; }
};
