#pragma once
#include "prelude.h"

// What stands around the board: moves, goals, energy and boosters. So far there is none.
class HUDController : public Component {
public:
    // The one of the level that is played; none where a board is played without it.
    static Ref<HUDController> Current() { return {}; }

    void ShowHUD() {}
    void HideInventory() {}
    void ShowShufflePopup() {}
    void HideShufflePopup() {}
    void UpdateSelectedBoosterPanel(bool cancel) {}
    void RefreshBoosterButtons() {}
    bool IsBoosterButtonsShown() const { return false; }
    void OnSettingsPressed(bool status) {}
    void SetCollectPanelSlotData(int id, int count, int need, bool noPartEffect) {}
    Ref<SceneObject> ContainerForPopups() const { return {}; }
};
