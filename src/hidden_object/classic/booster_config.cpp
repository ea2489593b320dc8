/*
 * Tells Describe which fields the booster types expose, and finds level pictures by putting a
 * fixed built-in folder before the bare name: GetPreview("a") asks for
 * "GameConfiguration/HOEnterPreview/a".
 */
#include "hidden_object/classic/booster_config.h"

#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"
#include "hidden_object/boosters/booster_controller.h"

void HOBoosterConfig::Describe(ClassInfo<HOBoosterConfig>& c) {
    FIELDS(c, type, boosterName, description, shopItemData);
}

void HOBoosterConfigSO::Describe(ClassInfo<HOBoosterConfigSO>& c) {
    c.Base<Asset>();
    FIELDS(c, config);
}

Ref<engine::Sprite> HOPreviewData::GetPreview(const std::string& name) {
    const auto sprite = engine::AssetStore::GetBuiltIn<engine::Sprite>("GameConfiguration/HOEnterPreview/" + name);
    if (!sprite) Log::Error("HOPreviewData.GetPreview() file not found " + name);
    return sprite;
}
