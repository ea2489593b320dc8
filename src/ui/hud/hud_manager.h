#pragma once
#include "prelude.h"

// How the elements of a HUD or window are shown and hidden.
enum class UIAnimationMode {
    Default,   // from where the element is
    Force,     // from the opposite end
    Immediate, // without animating
};

// The one way to the HUD on the screen.
class HUDManager {
public:
    void ShowHUD() {}
    void HideHUD(UIAnimationMode mode) {}
    void SetDefaultHUD() {}
    void SetBuddyEventHUD() {}
    void UpdateElements() {}
    void UpdateBuildingInteriorIcons(bool showFUE) {}
    void EnableSceneUIButtons() {}
    void DisableSceneUIButtons() {}
    void HideDialogueBubble() {}
    void OpenJournal() {}
};
