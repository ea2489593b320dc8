#pragma once
#include "prelude.h"

class BaseCharacter;
class Building;
class BuildingContainer;
class BuildingInteract;

// What the HUD shows over the things of the location. So far nothing there has an icon, and nobody speaks.

class BuildingInteriorIcon : public Component {
public:
    void ChangeState(bool status) {}
};

class UIBuildingIconsContainer : public Component {
public:
    void EnableInteriorIcons() {}
    void DisableInteriorIcons() {}
    void ShowHideInteriorIcons(bool show) {}
    void UpdateInteriorIcons(bool showFUE) {}
    void UpdateInteriorIconsWithDelay(bool showFUE) {}
    void AddInteriorIcon(const Ref<BuildingContainer>& building) {}
    Ref<BuildingInteriorIcon> GetInteriorIcon(std::string_view buildingId) const { return {}; }
    void RemoveBuildingIcon(const Ref<Building>& building) {}
    void ShowPressArrow(const Ref<BuildingInteract>& building) {}
    void HidePressArrow(const Ref<BuildingInteract>& building) {}
};

class UICharacterIconsContainer : public Component {};
class UIPlantationIconsContainer : public Component {};

// The buttons round a building that was tapped.
class UIBuildingElementsController : public Component {};

class UIDialogueBubble : public Component {
public:
    void Show(const Ref<BaseCharacter>& character, const std::string& text, int priority, bool isLeftSide) {}
    void Hide() {}
};
