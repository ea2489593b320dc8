#include "data/language/localized_asset.h"

#include "data/language/language.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"

void LocalizedAsset::LocalizeAsset() {
    if (!localizeTarget)
        Log::Error("LocalizedAsset target is null");
    else if (const auto image = localizeTarget.As<engine::Image>())
        image->SetSprite(InLanguage(image->GetSprite()));
    else if (const auto sprite = localizeTarget.As<engine::SpriteRenderer>())
        sprite->SetSprite(InLanguage(sprite->Sprite()));
    else if (const auto mesh = localizeTarget.As<engine::MeshRenderer>())
        mesh->SetSprite(InLanguage(mesh->Sprite()));
    else
        Log::Error("Could not localize this object type: " + localizeTarget->LogName());
}

Ref<engine::Sprite> LocalizedAsset::InLanguage(const Ref<engine::Sprite>& shown) {
    if (!original) original = shown;
    if (!original) return original;
    const std::string name = original->AssetPath() + "_" + NameOf(Language::CurrentLanguage());
    const Ref<engine::Sprite> found = engine::FindAsset<engine::Sprite>(name);
    return found ? found : original;
}
