#pragma once
#include "ui/windows/skin_switch.h"

class TextStyleBase;
namespace engine {
class Image;
class Sprite;
class Text;
} // namespace engine

// How the windows round a level look when it is hard, or while the royal rush is on. Each kind dresses one spot, in the
// same way whether it is chosen or passed over; the royal rush's do nothing while it is off. So each spot also has the
// plain kind, with a lower priority.
class LevelSkinPart : public SkinSwitchPart {
public:
    void UpdateSkin() override { UpdateBgSkinSprite(); }
    void ResetSkin() override { UpdateBgSkinSprite(); }
    static bool IsHard();
    static bool IsRoyalRush();

protected:
    virtual void UpdateBgSkinSprite() = 0;
};

// The title and what hangs on it.
class DefaultEnterDialogSwitchSkin : public LevelSkinPart {
public:
    static void Describe(ClassInfo<DefaultEnterDialogSwitchSkin>& c);

protected:
    void UpdateBgSkinSprite() override;
    virtual void ResetBeforeSwitchSkin();
    void ShowEventTitle(const Ref<SceneObject>& subtitle) const;

    Ref<engine::Text> titleHoNameTextDefault, titleHoNameEventText; // without the second, the first serves for all
    Ref<SceneObject> titleTextHardMode;

private:
    Ref<engine::Image> DumbbellIconLImage, DumbbellIconRImage, BoxingGlovesImage, BoxingGlovesRibbonImage;
    Ref<engine::Sprite> dumbbellIconSprite, boxingGlovesSprite, boxingGlovesRibbonSprite;
};
class RoyalRushEnterDialogSwitchSkin : public DefaultEnterDialogSwitchSkin {
public:
    static void Describe(ClassInfo<RoyalRushEnterDialogSwitchSkin>& c);
    bool IsAvailable() const override { return IsRoyalRush(); }

protected:
    void UpdateBgSkinSprite() override;
    void ResetBeforeSwitchSkin() override;

private:
    Ref<engine::Image> bgGoldLineImage, titleDiademImage, ribbonSkinImageL, ribbonSkinImageR;
    Ref<engine::Sprite> bgGoldLineSprite, titleDiademSprite;
    Ref<SceneObject> titleTextRR;
};

// The plate on which the level's mode stands.
class MagnifierEnterDialogSwitchSkin : public LevelSkinPart {
public:
    static void Describe(ClassInfo<MagnifierEnterDialogSwitchSkin>& c);

protected:
    void UpdateBgSkinSprite() override;
    Ref<engine::Image> magnifierBgSkinImage;

private:
    Ref<engine::Sprite> defaultMagnifierBgSprite, hardModeMagnifierBgSprite;
};
class MagnifierRoyalRushEnterDialogSwitchSkin : public MagnifierEnterDialogSwitchSkin {
public:
    static void Describe(ClassInfo<MagnifierRoyalRushEnterDialogSwitchSkin>& c);
    bool IsAvailable() const override { return IsRoyalRush(); }

protected:
    void UpdateBgSkinSprite() override;

private:
    Ref<engine::Sprite> rrMagnifierSkinSprite;
};

// The ribbon, in one piece or two.
class RibbonDialogSwitchSkin : public LevelSkinPart {
public:
    static void Describe(ClassInfo<RibbonDialogSwitchSkin>& c);

protected:
    void UpdateBgSkinSprite() override;
    virtual void ResetBeforeSwitchSkin() {}
    void SetRibbons(const Ref<engine::Sprite>& sprite) const;

private:
    Ref<engine::Image> ribbonSkinImage, ribbonRSkinImage;
    Ref<engine::Sprite> defaultRibbonSprite, hardModeRibbonSprite;
};
class RibbonDialogRoyalRushSwitchPart : public RibbonDialogSwitchSkin {
public:
    static void Describe(ClassInfo<RibbonDialogRoyalRushSwitchPart>& c);
    bool IsAvailable() const override { return IsRoyalRush(); }

protected:
    void UpdateBgSkinSprite() override;
    void ResetBeforeSwitchSkin() override;

private:
    Ref<engine::Image> additionalRibbonLImage, additionalRibbonRImage;
    Ref<engine::Sprite> rrRibbonSkinSprite, additionalRibbonLSprite;
};

class TextStyleSkinSwitch : public LevelSkinPart {
public:
    static void Describe(ClassInfo<TextStyleSkinSwitch>& c);

protected:
    void UpdateBgSkinSprite() override;
    Ref<engine::Text> text;

private:
    Ref<TextStyleBase> defaultTextStyle, hardModeTextStyle;
};
class RoyalRushTextStyleSkinSwitch : public TextStyleSkinSwitch {
public:
    static void Describe(ClassInfo<RoyalRushTextStyleSkinSwitch>& c);
    bool IsAvailable() const override { return IsRoyalRush(); }

protected:
    void UpdateBgSkinSprite() override;

private:
    Ref<TextStyleBase> royalRushTextStyle;
};

// The picture behind the window.
class BgDialogSwitchSkin : public LevelSkinPart {
public:
    static void Describe(ClassInfo<BgDialogSwitchSkin>& c);

protected:
    void UpdateBgSkinSprite() override;
    Ref<engine::Image> bgSkinImage;

private:
    Ref<engine::Sprite> defaultBgSprite, hardModeBgSprite;
};
class BgDialogRoyalRushSwitchSkin : public BgDialogSwitchSkin {
public:
    static void Describe(ClassInfo<BgDialogRoyalRushSwitchSkin>& c);
    bool IsAvailable() const override { return IsRoyalRush(); }

protected:
    void UpdateBgSkinSprite() override;

private:
    Ref<engine::Sprite> rrBgSkinSprite;
};
