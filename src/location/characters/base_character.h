#pragma once
#include "location/characters/cached_character.h"

class MainCharacterAI;
class MovementController;

// A character that stands in the location. So far it has one look.
class BaseCharacter : public Component, public ICachedCharacter {
public:
    static void Describe(ClassInfo<BaseCharacter>& c);

    std::string characterName;
    bool ignoreSave = false;

    // None for figures that never walk, or do nothing of their own will.
    Ref<::MovementController> MovementController() const;
    Ref<MainCharacterAI> CharacterAI() const;

    // What the camera shows when it looks at the character.
    Vector3 CameraPoint() const { return cameraPoint ? cameraPoint->Position() : Object().Position(); }

    // Plays one of its figure's animations, once, and rests again.
    void Play(std::string_view animation);
    // Shows a bubble over its head for a while.
    void Say(const std::string& text);

    // Whether it is on its way out of the scene.
    virtual bool IsDeleteAfterMove() const;

    std::string GetCharacterName() const override { return characterName; }
    std::string GetPrefabName() const override { return Object().Name(); }
    std::string GetCurrentCharacterSkin() const override { return {}; }
    bool IsIdleEnabled() const override;
    Vector3 GetPosition() const override { return Object().Position(); }
    Vector3 GetRotation() const override { return rotation; }
    // Turned about the upright by 180 degrees it looks at the player. A flat figure knows only left and right.
    void SetRotation(Vector3 angles);
    std::string GetAnimBoolParam() const override { return {}; }

    void SetCharacterSkin(const std::string& skinId) {}

private:
    Vector3 rotation;
    Ref<SceneObject> cameraPoint; // may be none
    Ref<SceneObject> bubble;      // with a text below it
};
