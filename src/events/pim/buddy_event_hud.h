#pragma once
#include "engine/ui/text.h"
#include "ui/hud/hud_window.h"

class UIDetailRewardBubble;
class UISpecialEventIconPlacements;

// The HUD of the buddy event's scene: its own energy, coins, the way into the next room, what the goal brings, and the
// way home. It lies below all windows and isn't counted among them.
class BuddyEventHUD : public HUDWindow {
public:
    static void Describe(ClassInfo<BuddyEventHUD>& c);
    BuddyEventHUD() { preventQueue = true; }

    // ---- Buttons
    void OnSettingsButtonClick();
    void GiftButtonClick();
    void OnEnergyButtonClick() { WayToEnergy()(); }
    void OnCoinsButtonClick() { WayToCoins()(); }
    void OpenEnterDialog() override;
    void ReturnToGardenScene() override;

    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void TrackSimpleWindowOpen() override {}

    Ref<SceneObject> PlayButtonHOTarget() const override { return playButtonHOTarget; }
    Ref<engine::Text> HeartsCountTextElement() const override;
    Ref<UIBlackoutScreen> BlackoutScreen() const override; // the garden's: scenes play here too
    Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string& id) const override;
    void UpdateElements() override;
    void UpdateIcons() override;
    void UpdateEnergyCount() override;
    void UpdateEnergyLimitView() override;
    void UpdateCoinsCount() override;
    void ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void DisableSceneUIButtons() override { sceneButtons->SetActive(false); }
    void EnableSceneUIButtons() override { sceneButtons->SetActive(true); }

private:
    const char* EnergyShop() const override;
    const char* CoinsSource() const override { return "VX_GameUI"; }

    Ref<engine::Text> coinsCountTextElement;
    Ref<UISpecialEventIconPlacements> specialEventPlacements;
    Ref<SceneObject> playButtonHOTarget, notificationsPanel, sceneButtons, gift;
    Ref<UIDetailRewardBubble> rewardBubble;
};
