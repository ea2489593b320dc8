/*
 * Swaps the picture of an image, sprite renderer or mesh renderer for its variant in the current
 * language. LocalizeAsset finds the component, InPlaceOf remembers the picture it showed first,
 * and InLanguage looks up the variant by path.
 */
#include "data/language/localized_asset.h"

#include "data/language/language.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"

// A layout names an object, so what is shown may be any of its components.
void LocalizedAsset::LocalizeAsset() {
    if (!localizeTarget)
        Log::Error("LocalizedAsset target is null");
    else if (const auto image = localizeTarget->Get<engine::Image>())
        image->SetSprite(InPlaceOf(image->GetSprite()));
    else if (const auto sprite = localizeTarget->Get<engine::SpriteRenderer>())
        sprite->SetSprite(InPlaceOf(sprite->Sprite()));
    else if (const auto mesh = localizeTarget->Get<engine::MeshRenderer>())
        mesh->SetSprite(InPlaceOf(mesh->Sprite()));
    else
        Log::Error("Could not localize this object type: " + localizeTarget->LogName());
}

Ref<engine::Sprite> LocalizedAsset::InPlaceOf(const Ref<engine::Sprite>& shown) {
    // Only the first picture is kept. After a switch the component shows a variant such as
    // "signs/gate_DE", and a name built from that would get a second suffix.
    if (!original) original = shown;
    return InLanguage(original);
}

Ref<engine::Sprite> LocalizedAsset::InLanguage(const Ref<engine::Sprite>& original) {
    if (!original) return original;
    const std::string name = original->AssetPath() + "_" + NameOf(Language::CurrentLanguage());
    const Ref<engine::Sprite> found = engine::FindAsset<engine::Sprite>(name);
    return found ? found : original;
}
