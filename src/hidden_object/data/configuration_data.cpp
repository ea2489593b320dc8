/*
 * Gathers the assets of one level into a ConfigurationData and answers which of their pictures
 * will be shown. Convert builds each asset's name from the scene id and a layout, and loads it
 * from the common bundle or the room's bundle. An asset that the mode can't do without ends the
 * conversion with an exception, while others may stay null. The layout of the searched things can
 * differ from the drawn one when positions are predefined.
 */
#include "hidden_object/data/configuration_data.h"

#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/rules/miss_click.h"

// With CurrentPosition 1, the item "lamp" is looked up as "lamp_2" first and then as "lamp"; the
// config turns either id into a sprite name. The result is null when the atlas has neither.
Ref<engine::Sprite> SilhouetteSettings::SpriteOf(const std::string& itemId) const {
    for (const std::string& id : {engine::Format("{0}_{1}", itemId, CurrentPosition + 1), itemId})
        if (const auto sprite = SpriteAtlas->Get(SilhouetteConfig->GetSpriteName(id))) return sprite;
    return {};
}

engine::Pictures ConfigurationData::PicturesOf(HOModeType mode) const {
    engine::Pictures shown;
    shown.AddShownBy(BackgroundPrefab->Content());
    shown.Add(ItemsAtlasContainer);
    shown.Add(InteractiveAtlasContainer);
    if (mode == HOModeType::garbage) shown.Add(GarbageAtlasContainer);
    if (mode == HOModeType::silhouette) shown.Add(SilhouetteSettings.SpriteAtlas);
    return shown;
}

// Scene 7 and layout 2 turn "ho_{0}_words_{1}" into "ho_7_words_2". A missing asset that isn't
// needed comes back as null, so callers that pass false have to test for it.
template <class T>
Ref<T> AssetBundleConfigurationConverter::Load(const std::string& bundle, std::string_view name, bool needed,
                                               int layout) const {
    const std::string fullName = engine::Format(name, record.SceneId, layout);
    const Ref<T> asset = engine::AssetStore::Get<T>(bundle, fullName);
    if (!asset && needed) throw LevelBuildError("there is no " + bundle + "/" + fullName);
    return asset;
}

Shared<ConfigurationData> AssetBundleConfigurationConverter::Convert() const {
    using engine::Atlas;
    const std::string &common = record.CommonConfigBundle, &room = record.HiddenObjectBundle;
    const bool garbage = gameData.ModeType == HOModeType::garbage;
    const bool silhouettes = gameData.ModeType == HOModeType::silhouette;
    const int drawnLayout = gameData.CurrentPosition;

    const auto data = MakeShared<ConfigurationData>();
    data->GameDataHelper = record.Helper;
    data->ComponentsConfig = Load<HOComponentsConfigSO>(common, "components_config", true)->GetConfig();
    data->SceneConfig = Load<HOSceneConfigNoSprite>(common, "ho_{0}_words_config", true);
    data->GarbageConfig = Load<HOGarbageSceneConfigNoSprite>(common, "ho_{0}_garbage_config", garbage);
    data->MissClickConfiguration = Load<MissClickConfiguration>(common, "MissClickConfiguration", true);
    data->SilhouetteSettings = {Load<HOSilhouetteTaskConfig>(common, "ho_{0}_silhouette_config", silhouettes),
                                Load<Atlas>(room, "ho_{0}_silhouette", silhouettes), drawnLayout};

    int itemsLayout = drawnLayout;
    if (const auto predefined = Load<PredefinedItemPositionSO>(common, "items_positions_{0}", false)) {
        // The config goes into the level's own optional, and the attempt is set there, not on the
        // asset.
        PredefinedItemPosition& positions = data->PredefinedItemPositions.emplace(predefined->GetConfig());
        const std::optional<int> fixed = record.Helper->FixedLayout();
        // Attempts count from 1 and layouts from 0, so the fixed layout 2 is passed as attempt 3.
        positions.SetAttempt(fixed ? *fixed + 1 : record.Attempt);
        if (fixed) positions._predefinedLayout.clear(); // a fixed layout goes before one that content has chosen
        // -1 means that no layout is predefined and keeps the drawn one; any lower number becomes
        // 0.
        if (positions.GetPredefinedLayout() != -1) itemsLayout = std::max(positions.GetPredefinedLayout(), 0);
    }
    data->ItemsAtlasContainer = Load<Atlas>(room, "ho_{0}_words_{1}", true, itemsLayout);
    // Garbage stays with the drawn layout, as the silhouettes do. With 2 drawn and 0 predefined,
    // the words atlas is number 0 and the garbage atlas number 2.
    data->GarbageAtlasContainer = Load<Atlas>(room, "ho_{0}_garbage_{1}", garbage, drawnLayout);
    if (!data->SceneConfig->GetInteractiveObjectArray().empty())
        data->InteractiveAtlasContainer = Load<Atlas>(room, "ho_{0}_interactive", false);
    data->BackgroundPrefab = Load<engine::Layout>(room, "Background", true);
    return data;
}
