/*
 * Moves assets from bundles into the images, figures and particle systems of the interface. Each
 * reference component resolves its asset in LoadObject and hands it to the component on the same
 * object; a missing component or asset gives an error line and changes nothing. UIAssetReferences
 * runs a stored list of them and remembers that it did, while AssetReferenceUtils searches a whole
 * tree at every call and keeps no such memory.
 */
#include "persistence/bundles/references/asset_reference.h"

#include "engine/animation/particles.h"
#include "engine/assets/pictures.h"
#include "engine/ui/image.h"
#include "ui/text/text_styles.h"

namespace {

// A reference that finds nothing leaves its picture as it was.
void Show(const Component& reference, const Ref<engine::Sprite>& sprite) {
    const Ref<engine::Image> image = reference.Get<engine::Image>();
    if (!image)
        Log::Error("image component is null: " + reference.LogName());
    else if (!sprite)
        Log::Error("sprite is null: " + reference.LogName());
    else
        image->SetSprite(sprite);
}

// One that fails costs none of the others.
void Load(const Ref<BaseAssetReference>& reference) {
    engine::Guard(reference.Get(), [&] { reference->LoadObject(); });
}

} // namespace

void UISpriteAssetReference::Describe(ClassInfo<UISpriteAssetReference>& c) {
    c.Base<BaseAssetReference>();
    c.Needs<engine::Image>();
    FIELDS(c, asset);
}

void UISpriteAssetReference::LoadObject() { Show(*this, asset.GetSource()); }

void UISpriteAssetReference::Clear() {
    if (const auto image = Get<engine::Image>()) image->SetSprite(nullptr);
}

void UISpriteAtlasAssetReference::Describe(ClassInfo<UISpriteAtlasAssetReference>& c) {
    c.Base<BaseAssetReference>();
    c.Needs<engine::Image>();
    FIELDS(c, bundleSpriteAtlas);
}

void UISpriteAtlasAssetReference::LoadObject() {
    const Ref<engine::Atlas>& atlas = bundleSpriteAtlas.GetSource();
    // The sprite is looked up by the name inside spriteAsset, whose own bundle and path aren't
    // used here. A missing atlas becomes a null sprite, which Show reports.
    Show(*this, atlas ? atlas->Get(bundleSpriteAtlas.spriteAsset.name) : nullptr);
}

void SkeletonGraphicAssetReference::Describe(ClassInfo<SkeletonGraphicAssetReference>& c) {
    c.Base<BaseAssetReference>();
    c.Needs<engine::Figure>();
    FIELDS(c, asset);
}

void SkeletonGraphicAssetReference::LoadObject() {
    const Ref<engine::Figure> figure = Get<engine::Figure>();
    const Ref<engine::FigureData>& data = asset.GetSource();
    if (!figure) return Log::Error("skeleton component is null: " + LogName());
    if (!data) return Log::Error("skeleton is null: " + LogName());
    // The return also skips the lines below, so a changed colour, speed or time setting reaches
    // the figure only together with other data.
    if (figure->data == data) return; // or its movement would begin again
    figure->SetData(data, asset.startingAnimation, asset.startingLoop);
    figure->SetColor(asset.color);
    figure->speed = asset.timeScale;
    figure->unscaled = asset.unscaledTime;
}

void SkeletonGraphicAssetReference::Clear() {
    if (const auto figure = Get<engine::Figure>()) figure->SetData(nullptr);
}

void ParticleSystemAssetReference::Describe(ClassInfo<ParticleSystemAssetReference>& c) {
    c.Base<BaseAssetReference>();
    c.Needs<engine::ParticleSystem>();
    FIELDS(c, asset);
}

void ParticleSystemAssetReference::LoadObject() {
    const Ref<engine::ParticleSystem> particles = Get<engine::ParticleSystem>();
    const Ref<engine::Material>& material = asset.GetSource();
    if (!particles) return Log::Error("particleSystemRenderer component is null: " + LogName());
    if (!material) return Log::Error("material is null: " + LogName());
    // Both checks come first, so a material that isn't found leaves the particles with their
    // present one.
    particles->SetMaterial(material);
}

void ParticleSystemAssetReference::Clear() {
    if (const auto particles = Get<engine::ParticleSystem>()) particles->SetMaterial(nullptr);
}

void UIAssetReferences::Describe(ClassInfo<UIAssetReferences>& c) {
    c.Base<Component>();
    FIELDS(c, references);
}

void UIAssetReferences::LoadAssets() {
    if (isLoaded) return;
    // Set before the loop and whatever its outcome: a reference that found nothing, because its
    // bundle wasn't loaded yet, is tried again here only after Clear.
    isLoaded = true;
    for (const Ref<BaseAssetReference>& reference : references) Load(reference);
}

void UIAssetReferences::Clear() {
    isLoaded = false;
    // Goes through the whole list even when nothing was loaded, so it also empties components that
    // were filled in some other way.
    for (const Ref<BaseAssetReference>& reference : references) reference->Clear();
}

void UIAssetReferences::FillData() {
    references = Object().GetAllInChildren<BaseAssetReference>(true);
    // NeedLoad is asked here, when the list is made, and not again in LoadAssets. A reference
    // whose answer changes later needs another FillData.
    std::erase_if(references, [](const Ref<BaseAssetReference>& reference) { return !reference->NeedLoad(); });
}

void AssetReferenceStarter::Describe(ClassInfo<AssetReferenceStarter>& c) {
    c.Base<Component>();
    c.Needs<UIAssetReferences>();
}

// Describe asks for a UIAssetReferences on the same object, so the result of Get is used without a
// check.
void AssetReferenceStarter::OnCreated() { Get<UIAssetReferences>()->LoadAssets(); }

void UnloadTextureOnDisable::Describe(ClassInfo<UnloadTextureOnDisable>& c) {
    c.Base<Component>();
    FIELDS(c, image);
}

void UnloadTextureOnDisable::UnloadTexture() const {
    // An image without a sprite has nothing to release. The sprite stays set in the image.
    if (!image || !image->GetSprite()) return;
    engine::Pictures picture;
    picture.Add(image->GetSprite());
    picture.Release();
}

void AssetReferenceUtils::LoadAssets(SceneObject& root) {
    // Doesn't set isLoaded in a UIAssetReferences below the root, so a later LoadAssets there goes
    // through its references once more.
    for (const Ref<BaseAssetReference>& reference : root.GetAllInChildren<BaseAssetReference>(true))
        if (reference->NeedLoad()) Load(reference);
    for (const Ref<TextStyleComponent>& text : root.GetAllInChildren<TextStyleComponent>(true)) text->ApplyStyle();
}
