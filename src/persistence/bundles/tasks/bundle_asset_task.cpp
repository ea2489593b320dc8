/*
 * Carries out the work on one bundle and marks it as completed. A load completes at once when the
 * bundle is there already; else it listens to the loader's event until its own bundle comes by. An
 * unload completes right after its call to the loader. Each way ends in OnTaksComplete.
 */
#include "persistence/bundles/tasks/bundle_asset_task.h"

#include "data/language/language.h"
#include "data/language/localization_utils.h"
#include "engine/assets/pictures.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/bundles/asset_bundles_loader.h"

void BaseBundleAssetTask::Do() {
    // OnComplete can thus be raised before Do returns, so listeners have to be added before the
    // call.
    if (IsBundleLoaded()) return OnTaksComplete();
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    // Listening starts before the request, so that a load that ends within the call isn't missed.
    loader->OnAssetBundleLoad.Add(this, &BaseBundleAssetTask::OnLoaded);
    loader->LoadAssetBundle(BundleName, true, {}, BundleLoadType::Location);
}

void BaseBundleAssetTask::OnLoaded(std::string bundleName) {
    // The loader's event is shared by all tasks; another bundle's name leaves this one listening.
    if (bundleName != BundleName) return;
    AssetBundlesLoader::Instance()->OnAssetBundleLoad.Remove(this, &BaseBundleAssetTask::OnLoaded);
    OnTaksComplete();
}

bool BaseBundleAssetTask::IsBundleLoaded() const {
    return AssetBundlesLoader::Instance()->IsAssetBundleLoaded(BundleName);
}

bool BaseBundleAssetTask::IsBundleCached() const { return AssetBundlesLoader::Instance()->IsBundleCached(BundleName); }
double BaseBundleAssetTask::GetBundleSize() const { return AssetBundlesLoader::Instance()->GetBundleSize(BundleName); }

void BaseBundleAssetTask::OnTaksComplete() {
    // Set before the event, so that a listener that counts completed tasks counts this one too.
    IsCompleted = true;
    OnComplete.Raise();
}

void UnloadLocationAssetTask::Do() {
    AssetBundlesLoader::Instance()->UnloadAssetBundle(BundleName, false);
    OnTaksComplete();
}

void LoadUIBundleTask::DoPostAction() {
    engine::Pictures soon;
    soon.AddBundle(BundleName);
    soon.Prepare({});
}

void LoadAudioBundleTask::DoPostAction() {
    if (AudioAssistant::HasInstance()) AudioAssistant::Instance()->LoadSouds();
}

void LoadSettingsBundleTask::DoPostAction() { LocalizationUtils::SwitchLanguageCallback(Language::CurrentLanguage()); }
