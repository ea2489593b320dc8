/*
 * Maps the state of two events to one of four looks. Each part tells through IsAvailable whether
 * its event holds, and its UpdateSkin passes a fixed pair of flags to the shared Dress. When both
 * events hold, the two single-event parts are available along with the combined one, so the
 * combined one needs the highest priority to be chosen.
 */
#pragma once
#include "engine/ui/image.h"
#include "hidden_object/looks/level_looks.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"
#include "persistence/bundles/references/asset_kinds.h"

// How the HUD's play button looks for an event: a button of its own for the royal rush, and somebody who sits on it.

class PlayButtonHOEventResources : public engine::Asset {
public:
    static void Describe(ClassInfo<PlayButtonHOEventResources>& c);
    const Ref<engine::Sprite>& RoyalRushPlayButtonSprite() const { return royalRushPlayButton; }
    const Ref<engine::Sprite>& RoyalRushAdditionalSprite() const { return royalRushCrown; }
    const Ref<engine::Sprite>& ToyShopAdditionalSprite() const { return toyShopRabbit; }

private:
    Ref<engine::Sprite> royalRushPlayButton, royalRushCrown, toyShopRabbit;
};

class PlayButtonHOSkinSwitchUpdater : public SkinSwitchUpdater {
public:
    static void Describe(ClassInfo<PlayButtonHOSkinSwitchUpdater>& c);
    void OnCreated() override;
    // The cast gives null for a source that is absent or of another type, and Dress copes with
    // that.
    Ref<PlayButtonHOEventResources> GetPlayButtonViewResources() { // or none
        return playButtonViewResources.GetSource().As<PlayButtonHOEventResources>();
    }

private:
    AssetBundleScriptableObject playButtonViewResources;
};

class PlayButtonHOSkinSwitchPart : public SkinSwitchPart {
public:
    static void Describe(ClassInfo<PlayButtonHOSkinSwitchPart>& c);
    // Has to be bound before Dress runs with either flag set; the plain look doesn't need it.
    engine::Callback<Ref<PlayButtonHOEventResources>()> OnGetViewResources; // of its updater
    void UpdateSkin() override { Dress(false, false); }
    // The event parts don't override this, so resetting one gives the plain button even while its
    // event runs. Where parts share images, the chosen one has to be updated after the others are
    // reset.
    void ResetSkin() override { Dress(false, false); }

protected:
    void Dress(bool asRoyalRush, bool withRabbit);
    static bool IsToyShop();

private:
    Ref<engine::Image> mainButtonSkin, royalRushAdditionalView, toyShopAdditionalView; // the last two may be none
    Ref<engine::Sprite> defaultMainSprite, hardModeMainSprite;
};

class DefaultSwitchSkin : public PlayButtonHOSkinSwitchPart {};
class RoyalRushSwitchSkin : public PlayButtonHOSkinSwitchPart {
public:
    bool IsAvailable() const override { return RoyalRushHOTaskLogic::IsJoined(); }
    void UpdateSkin() override { Dress(true, false); }
};
// Keeps the usual button, plain or hard, and adds the rabbit.
class ToyShopSwitchSkin : public PlayButtonHOSkinSwitchPart {
public:
    bool IsAvailable() const override { return IsToyShop(); }
    void UpdateSkin() override { Dress(false, true); }
};
// The rabbit sits alone on the crown's button.
class ToyShopRoyalRushSwitchSkin : public PlayButtonHOSkinSwitchPart {
public:
    bool IsAvailable() const override { return IsToyShop() && RoyalRushHOTaskLogic::IsJoined(); }
    void UpdateSkin() override { Dress(true, true); }
};
