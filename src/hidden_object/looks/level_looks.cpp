/*
 * Dresses the title, plate, ribbon, texts and background of a level's windows as plain, hard or
 * royal rush. Choosing a part and passing it over both end in its UpdateBgSkinSprite, which asks
 * IsHard or IsRoyalRush afresh, so a repeated call gives the same look. The title and the rush's
 * ribbon first take off what an earlier call put on, then dress. Where a plain and a royal rush
 * part share an image while the rush is on, the one that runs last decides its sprite.
 */
#include "hidden_object/looks/level_looks.h"

#include "core/game/game_controller.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "ui/text/text_styles.h"

// Without a difficulty controller the level counts as plain.
bool LevelSkinPart::IsHard() {
    const Ref<HODifficultyController>& difficulty = Game()->HODifficultyController();
    return difficulty && difficulty->IsHardMode();
}
// The royal rush parts ask this twice: in IsAvailable, and again while dressing, because they are
// also called when passed over.
bool LevelSkinPart::IsRoyalRush() { return HOEnterController::IsRoyalRushRunning(); }

// Windows leave out what they don't have.
static void Show(const Ref<engine::Image>& image, const Ref<engine::Sprite>& sprite) {
    // An image is switched on here but never off, so whoever calls this has to run Hide first for
    // the looks that no longer apply.
    if (!image) return;
    image->Object().SetActive(true);
    image->SetSprite(sprite);
}
static void Hide(std::initializer_list<Ref<engine::Image>> images) {
    for (const Ref<engine::Image>& image : images)
        if (image) image->Object().SetActive(false);
}

// ---- The title

void DefaultEnterDialogSwitchSkin::Describe(ClassInfo<DefaultEnterDialogSwitchSkin>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, titleHoNameTextDefault, titleHoNameEventText, titleTextHardMode);
    FIELDS(c, DumbbellIconLImage, DumbbellIconRImage, BoxingGlovesImage, BoxingGlovesRibbonImage);
    FIELDS(c, dumbbellIconSprite, boxingGlovesSprite, boxingGlovesRibbonSprite);
}

// Brings the title back to its plain state. It is virtual, so the call in UpdateBgSkinSprite also
// clears what a derived part has added.
void DefaultEnterDialogSwitchSkin::ResetBeforeSwitchSkin() {
    Hide({DumbbellIconLImage, DumbbellIconRImage, BoxingGlovesImage, BoxingGlovesRibbonImage});
    if (titleTextHardMode) titleTextHardMode->SetActive(false);
    // With one text for all looks there is nothing to swap back, and the default text was never
    // hidden.
    if (!titleHoNameEventText) return;
    // The name is copied on every reset, so the event text shows the current level's name by the
    // time ShowEventTitle swaps the two.
    titleHoNameEventText->SetText(titleHoNameTextDefault->GetText());
    titleHoNameEventText->Object().SetActive(false);
    titleHoNameTextDefault->Object().SetActive(true);
}

// Relies on a reset just before it, which has filled the event text and hidden the other looks'
// subtitles. The subtitle shows even when there is no event text.
void DefaultEnterDialogSwitchSkin::ShowEventTitle(const Ref<SceneObject>& subtitle) const {
    if (subtitle) subtitle->SetActive(true);
    if (!titleHoNameEventText) return;
    titleHoNameTextDefault->Object().SetActive(false);
    titleHoNameEventText->Object().SetActive(true);
}

void DefaultEnterDialogSwitchSkin::UpdateBgSkinSprite() {
    ResetBeforeSwitchSkin();
    // On a plain level the reset alone is the whole result.
    if (!IsHard()) return;
    Show(DumbbellIconLImage, dumbbellIconSprite);
    Show(DumbbellIconRImage, dumbbellIconSprite);
    Show(BoxingGlovesImage, boxingGlovesSprite);
    Show(BoxingGlovesRibbonImage, boxingGlovesRibbonSprite);
    ShowEventTitle(titleTextHardMode);
}

void RoyalRushEnterDialogSwitchSkin::Describe(ClassInfo<RoyalRushEnterDialogSwitchSkin>& c) {
    c.Base<DefaultEnterDialogSwitchSkin>();
    FIELDS(c, bgGoldLineImage, bgGoldLineSprite, titleDiademImage, titleDiademSprite, titleTextRR, ribbonSkinImageL,
           ribbonSkinImageR);
}

// The base goes first and takes off the hard look too, so dumbbells and gloves don't stay beside
// the diadem when both parts hold the same images.
void RoyalRushEnterDialogSwitchSkin::ResetBeforeSwitchSkin() {
    DefaultEnterDialogSwitchSkin::ResetBeforeSwitchSkin();
    Hide({bgGoldLineImage, titleDiademImage, ribbonSkinImageL, ribbonSkinImageR});
    if (titleTextRR) titleTextRR->SetActive(false);
}

// Doesn't call the base's version, so a hard level during the rush gets the rush's title from this
// part and no hard-mode pictures. With the rush off, the title still goes back to plain.
void RoyalRushEnterDialogSwitchSkin::UpdateBgSkinSprite() {
    ResetBeforeSwitchSkin();
    if (!IsRoyalRush()) return;
    Show(bgGoldLineImage, bgGoldLineSprite);
    Show(titleDiademImage, titleDiademSprite);
    // These ribbons bring their own picture, so they are switched on without a sprite.
    for (const auto& ribbon : {ribbonSkinImageL, ribbonSkinImageR})
        if (ribbon) ribbon->Object().SetActive(true);
    ShowEventTitle(titleTextRR);
}

// ---- The mode's plate

void MagnifierEnterDialogSwitchSkin::Describe(ClassInfo<MagnifierEnterDialogSwitchSkin>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, magnifierBgSkinImage, defaultMagnifierBgSprite, hardModeMagnifierBgSprite);
}
// The image must be assigned: unlike Show, this doesn't check it.
void MagnifierEnterDialogSwitchSkin::UpdateBgSkinSprite() {
    magnifierBgSkinImage->SetSprite(IsHard() ? hardModeMagnifierBgSprite : defaultMagnifierBgSprite);
}

void MagnifierRoyalRushEnterDialogSwitchSkin::Describe(ClassInfo<MagnifierRoyalRushEnterDialogSwitchSkin>& c) {
    c.Base<MagnifierEnterDialogSwitchSkin>();
    FIELDS(c, rrMagnifierSkinSprite);
}
// With the rush off the plate keeps the sprite that it has; there is no fallback to the default
// here.
void MagnifierRoyalRushEnterDialogSwitchSkin::UpdateBgSkinSprite() {
    if (IsRoyalRush()) magnifierBgSkinImage->SetSprite(rrMagnifierSkinSprite);
}

// ---- The ribbon

void RibbonDialogSwitchSkin::Describe(ClassInfo<RibbonDialogSwitchSkin>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, ribbonSkinImage, ribbonRSkinImage, defaultRibbonSprite, hardModeRibbonSprite);
}
// Both pieces get the same sprite, and a ribbon in one piece simply leaves the other reference
// empty.
void RibbonDialogSwitchSkin::SetRibbons(const Ref<engine::Sprite>& sprite) const {
    for (const auto& ribbon : {ribbonSkinImage, ribbonRSkinImage})
        if (ribbon) ribbon->SetSprite(sprite);
}
void RibbonDialogSwitchSkin::UpdateBgSkinSprite() {
    ResetBeforeSwitchSkin();
    SetRibbons(IsHard() ? hardModeRibbonSprite : defaultRibbonSprite);
}

void RibbonDialogRoyalRushSwitchPart::Describe(ClassInfo<RibbonDialogRoyalRushSwitchPart>& c) {
    c.Base<RibbonDialogSwitchSkin>();
    FIELDS(c, rrRibbonSkinSprite, additionalRibbonLImage, additionalRibbonRImage, additionalRibbonLSprite);
}
void RibbonDialogRoyalRushSwitchPart::ResetBeforeSwitchSkin() {
    Hide({additionalRibbonLImage, additionalRibbonRImage});
}
// The extra ribbons are hidden even when the rush is off, while the main ribbon then keeps its
// sprite.
void RibbonDialogRoyalRushSwitchPart::UpdateBgSkinSprite() {
    ResetBeforeSwitchSkin();
    if (!IsRoyalRush()) return;
    SetRibbons(rrRibbonSkinSprite);
    Show(additionalRibbonLImage, additionalRibbonLSprite);
    // One sprite serves both sides.
    Show(additionalRibbonRImage, additionalRibbonLSprite);
}

// ---- Texts

void TextStyleSkinSwitch::Describe(ClassInfo<TextStyleSkinSwitch>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, text, defaultTextStyle, hardModeTextStyle);
}
// The text and the style for the current difficulty must both be assigned, as they are used
// without a check.
void TextStyleSkinSwitch::UpdateBgSkinSprite() { (IsHard() ? hardModeTextStyle : defaultTextStyle)->ApplyStyle(*text); }

void RoyalRushTextStyleSkinSwitch::Describe(ClassInfo<RoyalRushTextStyleSkinSwitch>& c) {
    c.Base<TextStyleSkinSwitch>();
    FIELDS(c, royalRushTextStyle);
}
// Replaces the difficulty's style while the rush is on, so a hard level's text looks no different
// from a plain one's.
void RoyalRushTextStyleSkinSwitch::UpdateBgSkinSprite() {
    if (IsRoyalRush()) royalRushTextStyle->ApplyStyle(*text);
}

// ---- The background

void BgDialogSwitchSkin::Describe(ClassInfo<BgDialogSwitchSkin>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, bgSkinImage, defaultBgSprite, hardModeBgSprite);
}
void BgDialogSwitchSkin::UpdateBgSkinSprite() { bgSkinImage->SetSprite(IsHard() ? hardModeBgSprite : defaultBgSprite); }

void BgDialogRoyalRushSwitchSkin::Describe(ClassInfo<BgDialogRoyalRushSwitchSkin>& c) {
    c.Base<BgDialogSwitchSkin>();
    FIELDS(c, rrBgSkinSprite);
}
// The rush has one background for plain and hard levels alike.
void BgDialogRoyalRushSwitchSkin::UpdateBgSkinSprite() {
    if (IsRoyalRush()) bgSkinImage->SetSprite(rrBgSkinSprite);
}
