#pragma once
#include "events/special_events/hud/skin_switch.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

// The picture behind a level's window, by the level's difficulty.
class BgDialogSwitchSkin : public SkinSwitchPart {
public:
    static void Describe(ClassInfo<BgDialogSwitchSkin>& c);
    bool IsAvailable() const override { return true; }
    void UpdateSkin() override { UpdateBgSkinSprite(); }
    void ResetSkin() override { UpdateBgSkinSprite(); }

protected:
    virtual void UpdateBgSkinSprite();
    Ref<engine::Image> bgSkinImage;
    Ref<engine::Sprite> defaultBgSprite, hardModeBgSprite;
};

// The same while the royal rush is on.
class BgDialogRoyalRushSwitchSkin : public BgDialogSwitchSkin {
public:
    static void Describe(ClassInfo<BgDialogRoyalRushSwitchSkin>& c);
    bool IsAvailable() const override;

protected:
    void UpdateBgSkinSprite() override;
    Ref<engine::Sprite> rrBgSkinSprite;
};
