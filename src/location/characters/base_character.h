#pragma once
#include "location/characters/cached_character.h"

class CharacterAnimatorController;
class ICharacterMovement;
class MainCharacterAI;
class MovementController;
namespace engine {
class Renderer;
}

enum class CharacterDialogueType { Default, AlwaysOnScreen };
void Describe(EnumNames<CharacterDialogueType>& names);
enum class EatState { BetweenEating, NeedEat, GetReward };

// Somebody who stands or walks in the location: a flat figure on the slanted ground. It may have several skins, of
// which one is seen.
class BaseCharacter : public Component, public ICachedCharacter {
public:
    static void Describe(ClassInfo<BaseCharacter>& c);

    std::string characterName;
    bool ignoreSave = false;
    CharacterDialogueType dialogueType = CharacterDialogueType::Default;

    // None for figures that never walk, never act, or do nothing of their own will.
    Ref<::MovementController> MovementController() const;
    Ref<CharacterAnimatorController> AnimController() const;
    Ref<MainCharacterAI> CharacterAI() const;

    // ---- Where it is
    // What the camera follows when it looks at the character.
    Ref<SceneObject> CameraPoint() const { return cameraPoint ? cameraPoint : &Object(); }
    // From its feet to where its bubbles stand, at the size that it has now.
    Vector3 DialogueOffset() const { return dialogueOffset * Object().WorldScale(); }
    Vector3 GetPosition() const override { return Object().Position(); }
    void SetPosition(Vector3 position) { Object().SetPosition(position); }
    Vector3 GetRotation() const override { return rotation; }
    // Turned about the upright by 180 degrees it looks at the player. A flat figure knows only left and right.
    void SetRotation(Vector3 angles);
    // As it would be in the middle of the location.
    Vector3 GetScale() const;
    void SetScale(Vector3 scale);
    void SetOriginalScale() { SetScale(originalScale); }
    // Whether it is on its way out of the scene.
    virtual bool IsDeleteAfterMove() const;

    // ---- Skins: objects below it, by their names. An unknown one changes nothing.
    std::vector<std::string> SkinOptions() const;
    void SetCharacterSkin(const std::string& id);
    bool SetCharacterSkinPreview(const std::string& id);      // shown, but not saved
    bool CheckCharacterSkin(const std::string& skinId) const; // a part of a name is enough
    void DisableAllSkins();
    Ref<engine::Renderer> GetActiveSkinMesh() const;
    std::string GetActiveSkinName() const;

    void Enable() { Object().SetActive(true); }
    void Disable() { Object().SetActive(false); }
    virtual void OnBuildingClick(EatState state) {} // the icon over its head was tapped

    std::string GetCharacterName() const override { return characterName; }
    std::string GetPrefabName() const override { return Object().Name(); }
    std::string GetCurrentCharacterSkin() const override { return currentSkinId; }
    bool IsIdleEnabled() const override;
    std::string GetAnimBoolParam() const override;

    void OnCreated() override;

private:
    Vector3 dialogueOffset{0, 2.3f};
    std::vector<Ref<SceneObject>> skins;
    Ref<SceneObject> cameraPoint; // may be none

    Vector3 rotation, originalScale;
    std::string currentSkinId;
};

// The heroine and the cat, for whoever asks which kind somebody is.
class OrvinaPerson : public BaseCharacter {};
class CatPerson : public BaseCharacter {};

// Drives no faster than the car before it, for as long as it sees that one.
class CarObject : public BaseCharacter {
public:
    static void Describe(ClassInfo<CarObject>& c);
    void OnFrame() override;

private:
    Ref<CarObject> CarAhead() const;

    float maxDistance = 8;
    Shared<ICharacterMovement> tempMovement; // its own, while it has another's speed
};
