/*
 * Changes sprites, colours and materials of elements that a layout refers to or that lie on or
 * below the component's own object. The work is done when a method is called, except in
 * SpritesGroup, which looks at its colour in each late frame.
 */
#include "ui/widgets/looks.h"

#include "persistence/bundles/asset_bundles_loader.h"

void UISpriteLoader::Describe(ClassInfo<UISpriteLoader>& c) {
    c.Base<Component>();
    c.Needs<engine::Image>();
    FIELDS(c, bundleName, spriteName);
}

void UISpriteLoader::LoadSprite() {
    // A call that comes before the bundle is loaded changes nothing and can be repeated later.
    // Once the sprite has been set, further calls return here.
    if (loaded || spriteName.empty() || !AssetBundlesLoader::HasInstance()) return;
    const std::string bundle = bundleName.empty() ? "uibundle" : bundleName;
    AssetBundlesLoader& bundles = *AssetBundlesLoader::Instance();
    if (!bundles.IsAssetBundleLoaded(bundle)) return;
    loaded = true;
    Get<engine::Image>()->SetSprite(bundles.GetBundleAssetByName<engine::Sprite>(bundle, spriteName));
}

void UISpriteVariants::Describe(ClassInfo<UISpriteVariants>& c) {
    c.Base<Component>();
    FIELDS(c, sprites, image);
    METHODS(c, SwitchToVariant);
}

// at throws for an index beyond the list; a negative one turns into a huge size_t and throws too.
void UISpriteVariants::SwitchToVariant(int index) { image->SetSprite(sprites.at(size_t(index))); }

void Describe(EnumNames<UIColorGroup::SetColorType>& names) {
    names.Add("Direct", UIColorGroup::SetColorType::Direct).Add("Multiply", UIColorGroup::SetColorType::Multiply);
}

void UIColorGroup::Describe(ClassInfo<UIColorGroup>& c) {
    c.Base<Component>();
    FIELDS(c, type, color);
}

void UIColorGroup::SetColor(Color value) {
    color = value;
    for (const Ref<engine::Graphic>& graphic : Object().GetAllInChildren<engine::Graphic>())
        graphic->SetColor(type == SetColorType::Direct ? color : graphic->GetColor() * color);
}

void UIViewToBlackWhite::Describe(ClassInfo<UIViewToBlackWhite>& c) {
    c.Base<Component>();
    FIELDS(c, targetImages, textDefault, textBW);
}

static engine::Material* GreyMaterial(bool grey) {
    // The callers hand the null on to SetMaterial, which is how the grey is taken off again.
    return grey ? engine::FindAsset<engine::Material>("builtin/materials/grey") : nullptr;
}

void UIImageGrayscale::EnableGrayscale(bool enable) { Get<engine::Image>()->SetMaterial(GreyMaterial(enable)); }

void UIViewToBlackWhite::Switch(bool grey) {
    auto* const material = GreyMaterial(grey);
    for (const Ref<engine::Image>& image : targetImages) image->SetMaterial(material);
    // A text without a partner is left alone. The grey text copies the wording at the moment of
    // the switch, so a default text that changes afterwards needs another switch to be seen in
    // grey.
    for (size_t i = 0; i < std::min(textDefault.size(), textBW.size()); ++i) {
        if (grey) textBW[i]->SetText(textDefault[i]->GetText());
        textBW[i]->Object().SetActive(grey);
        textDefault[i]->Object().SetActive(!grey);
    }
}

void SpritesGroup::Describe(ClassInfo<SpritesGroup>& c) {
    c.Base<Component>();
    FIELDS(c, sprites, color);
}

void SpritesGroup::OnLateFrame() {
    // exchange remembers the new alpha while the old one is compared, so sprites are touched only
    // after a change. As shown begins at -1, the first frame passes on any alpha from 0 to 1. Red,
    // green and blue stay each sprite's own.
    if (std::exchange(shown, color.a) == color.a) return;
    for (const Ref<engine::SpriteRenderer>& sprite : sprites) sprite->SetColor(sprite->Color().WithAlpha(color.a));
}
