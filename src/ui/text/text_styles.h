#pragma once
#include "data/language/language_code.h"
#include "data/language/localize.h"
#include "engine/assets/asset.h"
#include "engine/ui/text.h"
#include "prelude.h"

// One thing about how texts look, shared by all that refer to it, so that a language, an event or a button's state can
// change many texts at once. The looks of the theme are simpler where nothing changes.
class TextStyleBase : public engine::Asset {
public:
    virtual void ApplyStyle(engine::Text& textElement) const {}
};

class TextStyleBold : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleBold>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    bool isBold = false;
};
class TextStyleLowercase : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleLowercase>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    bool isLowercase = false;
};
class TextStyleColor : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleColor>& c);
    void ApplyStyle(engine::Text& textElement) const override { textElement.SetColor(color); }
    Color color;
};
class TextStyleOutline : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleOutline>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    Color color; // as wide as it is
};
class TextStyleFontSize : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleFontSize>& c);
    void ApplyStyle(engine::Text& textElement) const override { textElement.SetFontSize(float(fontSize)); }
    int fontSize = 24;
};
// Colours at the text's corners, times its own; switched off, the text has its own alone.
class TextStyleGradient : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleGradient>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    bool value = false;
    Color topLeft, topRight, bottomLeft, bottomRight;
};
class TextStyleEnableGradient : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleEnableGradient>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    bool value = false; // false: no colours at its corners; true: those that it has
};
class TextStyleArabicAlignment : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleArabicAlignment>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    std::string defaultAlignment = "center", arabicAlignment = "center"; // "left", "top right"
};
// The font, and others for some languages. Letters that a font lacks come from another one by themselves.
class TextStyleLocalizedFontAsset : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleLocalizedFontAsset>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    std::string defaultFontAsset;
    OrderedMap<LanguageCode, std::string> languageFontAssets;
};
// A font together with the material that its letters are drawn in. While the bundle isn't there that they are for, the
// other two serve.
class TextStyleFontAsset : public TextStyleBase {
public:
    static void Describe(ClassInfo<TextStyleFontAsset>& c);
    void ApplyStyle(engine::Text& textElement) const override;

protected:
    virtual bool IsFontReady() const;
    std::string fontAsset, fallbackFontAsset, bundleName; // no bundle: always ready
    Ref<engine::Material> material, fallbackMaterial;     // none: the text keeps its own
};
using TextStyleFontAssetBundle = TextStyleFontAsset;
// ... which are those of the bundle "fonts"; before that, the text stays as it is.
class TextStyleBundleFontAsset : public TextStyleFontAsset {
public:
    TextStyleBundleFontAsset() { bundleName = "fonts"; }
    void ApplyStyle(engine::Text& textElement) const override {
        if (IsFontReady()) TextStyleFontAsset::ApplyStyle(textElement);
    }
};
// Other styles, all of them in their order; those of a language take the place of the usual ones.
class TextStyleLocalized : public TextStyleBase {
public:
    struct LanguageTextStyles {
        static void Describe(ClassInfo<LanguageTextStyles>& c);
        LanguageCode languageCode = LanguageCode::N;
        std::vector<Ref<TextStyleBase>> textStyles;
    };
    static void Describe(ClassInfo<TextStyleLocalized>& c);
    void ApplyStyle(engine::Text& textElement) const override;
    std::vector<Ref<TextStyleBase>> defaultTextStyles;
    std::vector<LanguageTextStyles> languageTextStyles;
};

// Puts the text beside it, or all texts below, into a style; another one serves while something can't be used.
class TextStyleComponent : public Component {
public:
    static void Describe(ClassInfo<TextStyleComponent>& c);
    // Again as it is now, after something has changed.
    void ApplyStyle();
    void ApplyActiveStyle();
    void ApplyNotActiveStyle();
    void OnCreated() override;

    Ref<TextStyleBase> textStyle;
    std::string styleName; // of the built-in ones, where textStyle is none

private:
    void Apply(const TextStyleBase& style);
    static Ref<TextStyleBase> StyleNamed(const std::string& name);
    bool applyOnAwake = false, applyToChilds = false, isDisable = false;
    std::string notActiveStyleName;
    bool disabledStyle = false;
};

// The same, also when the language has changed.
class LocalizedTextStyleComponent : public TextStyleComponent, public ILocalize {
public:
    void OnEnabled() override { ApplyStyle(); }
    void OnLanguageSwitch() override { ApplyStyle(); }
};

// Some languages want their letters farther apart.
class TextSpacingFixComponent : public Component {
public:
    static void Describe(ClassInfo<TextSpacingFixComponent>& c);
    void OnEnabled() override { FixSpacing(); }
    void FixSpacing();

private:
    float defSpacing = 0;
    OrderedMap<LanguageCode, float> list;
};
