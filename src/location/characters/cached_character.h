#pragma once
#include "prelude.h"

// A character as the save sees it.
class ICachedCharacter {
public:
    virtual ~ICachedCharacter() = default;
    virtual std::string GetCharacterName() const = 0;
    virtual std::string GetPrefabName() const = 0;
    virtual std::string GetCurrentCharacterSkin() const = 0;
    virtual bool IsIdleEnabled() const = 0;
    virtual Vector3 GetPosition() const = 0;
    virtual Vector3 GetRotation() const = 0;
    virtual std::string GetAnimBoolParam() const = 0;
};
