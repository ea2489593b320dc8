#pragma once
#include "location/icons/attached_element.h"

#include <map>

class BaseCharacter;
class Building;
class BuildingContainer;
class BuildingInteract;
namespace engine {
class Button;
class Image;
class Sprite;
} // namespace engine

// What the HUD shows over the things of the location.

// An icon over something; a tap on it does what its container says.
class UISceneIcon : public UIMapAttachedElement {
public:
    static void Describe(ClassInfo<UISceneIcon>& c);
    int GetIconType() const { return iconType; }
    void OnIconClick() { onClick(); }

private:
    friend class UIIconsContainer;
    int iconType = 0;
    Action<> onClick;
};

// At most one icon for each key, made from the template at the place of its type.
class UIIconsContainer : public Component {
public:
    static void Describe(ClassInfo<UIIconsContainer>& c);
    Ref<UISceneIcon> GetIconById(const std::string& key) const;
    void RemoveIcon(const std::string& key);

protected:
    // One of the same type stays as it is. None without a template.
    Ref<UISceneIcon> AddIcon(const std::string& key, int type, UIAttachedElement::Target target, Action<> onClick);

private:
    std::vector<Ref<UISceneIcon>> prefabs;
    std::map<std::string, Ref<UISceneIcon>> icons;
};

class UICharacterIconsContainer : public UIIconsContainer {
public:
    void AddRewardIcon(const Ref<BaseCharacter>& character);
};

enum class PlantPourStatus { BetweenPour, NeedWater, GetReward };
class UIPlantationIconsContainer : public UIIconsContainer {
public:
    void AddPlantationIcon(const std::string& id, PlantPourStatus type, const Ref<SceneObject>& anchor) {
        AddIcon(id, int(type), anchor, {});
    }
};

// ---- Over buildings

enum class BuildingIconType { BuildingState, WaitingForButton };

// Shows how far the quest is that builds there.
class UIBuildingIconBuildingState : public UISceneIcon {
public:
    static void Describe(ClassInfo<UIBuildingIconBuildingState>& c);
    void OnFrame() override;
    Ref<Building> building;

private:
    Ref<engine::Image> progressBar;
    float minValue = 0.05f;
};

// Fills, one picture after the other, while a building is pressed.
class UIBuildingArrowIcon : public UIMapAttachedElement {
public:
    static void Describe(ClassInfo<UIBuildingArrowIcon>& c);
    void AttachToBuildingInteract(const Ref<BuildingInteract>& interact);
    void DetachIcon();
    void OnFrame() override;

private:
    std::vector<Ref<SceneObject>> images;
    float stageDuaration = 0.25f;
    double startTime = 0;
    Ref<BuildingInteract> buildingInteract;
};

// Opens and closes a building that can be looked into.
class BuildingInteriorIcon : public UIMapAttachedElement {
public:
    static void Describe(ClassInfo<BuildingInteriorIcon>& c);
    void AttachToBuilding(const Ref<BuildingContainer>& container);
    void OnIconClick() { ChangeState(!isOpen); }
    void ChangeState(bool open);
    void UpdateStatus(bool showTutorial); // it is there while the building's conditions hold
    void SetActive(bool on);
    bool canShow = true, wasTutorialShown = false;

private:
    Ref<engine::Sprite> openSprite, closeSprite;
    Ref<engine::Image> icon;
    Ref<engine::Button> button;
    Ref<BuildingContainer> parentBuilding;
    bool isOpen = false;
};

class UIBuildingIconsContainer : public UIIconsContainer {
public:
    static void Describe(ClassInfo<UIBuildingIconsContainer>& c);
    static const Ref<UIBuildingIconsContainer>& Current() { return current; } // none before there is a HUD
    void OnCreated() override { current = this; }

    void AddBuildingIcon(const Ref<Building>& building, BuildingIconType type);
    void RemoveBuildingIcon(const Ref<Building>& building);
    void ShowPressArrow(const Ref<BuildingInteract>& building);
    void HidePressArrow(const Ref<BuildingInteract>& building);

    void AddInteriorIcon(const Ref<BuildingContainer>& building);
    Ref<BuildingInteriorIcon> GetInteriorIcon(const std::string& buildingId) const;
    void EnableInteriorIcons() { UpdateInteriorIcons(false); }
    void DisableInteriorIcons();
    void ShowHideInteriorIcons(bool show);
    void UpdateInteriorIcons(bool showFUE);
    void UpdateInteriorIconsWithDelay(bool showFUE);

private:
    static inline Ref<UIBuildingIconsContainer> current;
    Ref<UIBuildingArrowIcon> buildingArrowIcon;
    Ref<BuildingInteriorIcon> interiorIconPrefab;
    float interiorIconsDelay = 3;
    std::map<std::string, Ref<BuildingInteriorIcon>> interiorIcons;
};
