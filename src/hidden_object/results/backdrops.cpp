/*
 * Sets the picture behind a level's window by difficulty, or the royal rush's own while one is
 * available.
 */
#include "hidden_object/results/backdrops.h"

#include "engine/ui/image.h"
#include "hidden_object/entry/ho_enter_controller.h"

void BgDialogSwitchSkin::Describe(ClassInfo<BgDialogSwitchSkin>& c) {
    c.Base<Component>();
    FIELDS(c, bgSkinImage, defaultBgSprite, hardModeBgSprite);
}

void BgDialogSwitchSkin::UpdateBgSkinSprite() {
    // Any value other than 1 gets the default picture.
    bgSkinImage->SetSprite(HOEnter().GetHardMode() == 1 ? hardModeBgSprite : defaultBgSprite);
}

void BgDialogRoyalRushSwitchSkin::Describe(ClassInfo<BgDialogRoyalRushSwitchSkin>& c) {
    c.Base<BgDialogSwitchSkin>();
    FIELDS(c, rrBgSkinSprite);
}

bool BgDialogRoyalRushSwitchSkin::IsAvailable() const { return bool(HOEnterController::AvailableRoyalRush()); }

// Without a rush the image keeps its present sprite.
void BgDialogRoyalRushSwitchSkin::UpdateBgSkinSprite() {
    if (IsAvailable()) bgSkinImage->SetSprite(rrBgSkinSprite);
}
