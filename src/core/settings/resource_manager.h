/*
 * Gives typed access to settings, texts and location assets, and decides for each kind where it is
 * looked for. Getters of the first group go straight to GetResource, which reaches the built-in
 * resources through FindBuiltIn. Those of the second go through SettingsFirst, which tries the
 * loaded bundle and then the built-in copy. Those of the third use FromBundle and have no
 * fallback, while location and dialogue assets are searched for in each bundle of the current
 * location in turn. To move an asset from one place to another, change which of these helpers its
 * getter calls.
 */
#pragma once
#include "core/game_constants.h"
#include "data/language/language_code.h"
#include "engine/assets/asset.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/bundle_type.h"

namespace engine {
class Layout;
}
class ABTestController;
class AdsSettings;
class AnalyticsSettings;
class AssetReferenceSO;
class BoostersSettings;
class BundlesLoadSettings;
class CurrencySettings;
class FontTexturesLoader;
class GameSettings;
class GeneralSettings;
class InviteLinkLocalizationController;
class JournalSettings;
class LanguageAsset;
class LivesSettings;
class Match3Settings;
class ProfileSettings;
class RouletteItemsCollection;
class RouletteSettingsAsset;
class SceneSettings;
class SocialSettings;
class SoftBankItemsContainer;
class UsersFeedbackSettings;

// Where the game gets its settings assets. What exists in two places comes from the bundle once that is loaded, from
// the built-in resources before; so ask anew at each use. An asset is one live object; a missing one is none.
//
// The getters are templates so that this file knows none of the classes: include the one that you ask for.
class ResourceManager {
public:
    // ---- Built-in only.
    template <class T = GeneralSettings> static Ref<T> GetGeneralSettings() {
        // Here T must be fully defined, since GetResource casts to it from engine::Asset; with a
        // mere declaration the call doesn't compile.
        return GetResource<T>(GameConstants::PATH_TO_GENERAL_SETTINGS);
    }
    template <class T = Match3Settings> static Ref<T> GetMatch3Settings() {
        return GetResource<T>(GameConstants::PATH_TO_MATCH3_SETTINGS);
    }
    template <class T = CurrencySettings> static Ref<T> GetCurrencySettings() {
        return GetResource<T>(GameConstants::PATH_TO_CURRENCY_SETTINGS);
    }
    template <class T = BoostersSettings> static Ref<T> GetBoosterSettings() {
        return GetResource<T>(GameConstants::PATH_TO_BOOSTERS_SETTINGS);
    }
    template <class T = InviteLinkLocalizationController> static Ref<T> GetInviteLinkLocalizationController() {
        return GetResource<T>("InviteLinkLocalizationController");
    }
    template <class T = FontTexturesLoader> static Ref<T> GetFontTextureLoader() {
        return GetResource<T>("FontTextureLoader");
    }

    // ---- The bundle "settings" first.
    template <class T = GameSettings> static Ref<T> GetGameSettings() {
        // Two paths, one for each place: the first is asked of the bundle, the second of the
        // built-in resources.
        return SettingsFirst<T>(GameConstants::PATH_TO_GAME_SETTINGS_BUNDLES, GameConstants::PATH_TO_GAME_SETTINGS);
    }
    template <class T = LivesSettings> static Ref<T> GetLivesSettings() {
        return SettingsFirst<T>(GameConstants::PATH_TO_LIVES_SETTINGS_BUNDLES, GameConstants::PATH_TO_LIVES_SETTINGS);
    }
    template <class T = SceneSettings> static Ref<T> GetSceneSettings() {
        return SettingsFirst<T>(GameConstants::PATH_TO_SCENE_SETTINGS_BUNDLES, GameConstants::PATH_TO_SCENE_SETTINGS);
    }
    template <class T = AnalyticsSettings> static Ref<T> GetAnalyticsSettings() {
        return SettingsFirst<T>(GameConstants::PATH_TO_ANALYTICS_SETTINGS_BUNDLES,
                                GameConstants::PATH_TO_ANALYTICS_SETTINGS);
    }
    template <class T = AdsSettings> static Ref<T> GetAdsSettings() {
        return SettingsFirst<T>(GameConstants::PATH_TO_ADS_SETTINGS_BUNDLES, GameConstants::PATH_TO_ADS_SETTINGS);
    }
    template <class T = JournalSettings> static Ref<T> GetJournalSettings() {
        // The empty first path makes SettingsFirst use the second one for the bundle as well.
        return SettingsFirst<T>({}, GameConstants::PATH_TO_JOURNAL_SETTINGS);
    }
    template <class T = BundlesLoadSettings> static Ref<T> GetBundlesLoadSettings() {
        return SettingsFirst<T>({}, GameConstants::PATH_TO_BUNDLES_LOAD_SETTINGS);
    }
    template <class T = UsersFeedbackSettings> static Ref<T> GetUserFeedbackSettings() {
        return SettingsFirst<T>({}, GameConstants::PATH_TO_USER_FEEDBACK_SETTINGS);
    }

    // ---- Only in a bundle.
    template <class T = RouletteSettingsAsset> static Ref<T> GetRouletteSettings() {
        // Nothing built in stands behind this group, so callers must expect an empty reference, as
        // before the bundle loader exists.
        return FromBundle<T>("settings", GameConstants::PATH_TO_ROULETTE_SETTINGS);
    }
    template <class T = RouletteItemsCollection> static Ref<T> GetRouletteItemsCollections() {
        return FromBundle<T>("settings", GameConstants::PATH_TO_ROULETTE_ITEMS_COLLECTION);
    }
    template <class T = SocialSettings> static Ref<T> GetSocialSettings() {
        return FromBundle<T>("settings", "Social");
    }
    template <class T = ProfileSettings> static Ref<T> GetProfileSettings() {
        return FromBundle<T>("settings", "ProfileSettings");
    }
    template <class T = SoftBankItemsContainer> static Ref<T> GetHiddenObjectBoosterOffers() {
        return FromBundle<T>("settings", "HiddenObjectBoosterOffers");
    }
    // The way points of the location, as a layout.
    template <class T = engine::Layout> static Ref<T> GetNavigationPoints() {
        return FromBundle<T>("settings", "Waypoints");
    }
    template <class T = ABTestController> static Ref<T> GetABTestController() {
        // Asks first whether its bundle is loaded, which the other getters of this group leave
        // out; if it isn't, the result is empty and the bundle isn't asked.
        return IsLoaded("settings_ab") ? FromBundle<T>("settings_ab", "ABTestController") : Ref<T>();
    }

    // ---- Texts of one sheet; the predefined sheet is always the built-in one.
    static Ref<LanguageAsset> GetLanguageFileAsset(LanguageCode currentLanguage, const std::string& sheetTitle);

    // ---- Anything built in, by its path: "Languages/EN_Common"; or by the path of its folder and its name.
    template <class T> static Ref<T> GetResource(std::string_view path, std::string_view itemName = {}) {
        // The cast itself checks nothing. It relies on FindBuiltIn being given the class of T and
        // returning a remembered asset only if it was found for that same class. A null pointer
        // becomes an empty reference.
        return Ref<T>(static_cast<T*>(FindBuiltIn(engine::ClassOf<T>(), path, itemName)));
    }

    // What a reference among them stands for.
    template <class T, class R = AssetReferenceSO> static Ref<T> GetAssetByReference(const std::string& reference) {
        // An empty reference counts as "nothing chosen" and gives none without a word in the log;
        // one that names a missing or unfilled entry is logged below.
        if (reference.empty()) return {};
        const Ref<R> found = GetResource<R>("AssetReferences", reference);
        // Two steps: the entry under "AssetReferences" is found by name, then asked for its asset
        // as a T. The word template is needed because the type of found depends on R.
        if (found && found->asset) return found->template Get<T>();
        Log::Error("asset is null " + reference);
        return {};
    }

    // ---- From whichever bundle of the current location has it.
    template <class T>
    static Ref<T> GetLocationAsset(std::string_view folder, std::string_view fileName, std::string_view extension) {
        // The first bundle that has the file wins. Without a bundle loader the list of names is
        // empty, so Instance isn't reached.
        for (const std::string& bundle : BundlesOfLocation(BundleType::Location))
            if (auto asset =
                    AssetBundlesLoader::Instance()->GetResourceAsset<T>(bundle, folder, fileName, extension, true))
                return asset;
        return {};
    }
    template <class T> static Ref<T> GetLocationAssetByName(std::string_view name) {
        // Differs from GetLocationAsset in that the bundle is asked by name alone, without folder
        // or extension.
        return FromLocation<T>(BundleType::Location, name);
    }
    template <class T> static Ref<T> GetDialogunAsset(std::string_view assetName) {
        // The same search, but among the location's Dialogue bundles; an asset that lies in a
        // Location bundle isn't found this way.
        return FromLocation<T>(BundleType::Dialogue, assetName);
    }

private:
    // Not a template, so that all classes share one cache. Returns null if there is no such asset;
    // GetResource wraps the pointer.
    static engine::Asset* FindBuiltIn(const engine::Class& wanted, std::string_view path, std::string_view itemName);
    // False also while there is no bundle loader, so it can be asked at any time during the start.
    static bool IsLoaded(std::string_view bundle);
    static std::vector<std::string> BundlesOfLocation(BundleType type);

    // An absent loader counts like an absent asset, so callers have one case to handle. Whether
    // the bundle is loaded isn't asked here.
    template <class T> static Ref<T> FromBundle(std::string_view bundle, std::string_view name) {
        if (!AssetBundlesLoader::HasInstance()) return {};
        return AssetBundlesLoader::Instance()->GetBundleAssetByName<T>(bundle, name, false);
    }
    template <class T> static Ref<T> SettingsFirst(std::string_view path, std::string_view name) {
        // A loaded bundle that lacks the asset isn't the end: the search goes on to the built-in
        // copy. For the journal, path is empty, so the same name is asked for in both places.
        if (IsLoaded("settings"))
            if (Ref<T> newer = FromBundle<T>("settings", path.empty() ? name : path)) return newer;
        return GetResource<T>(name);
    }
    template <class T> static Ref<T> FromLocation(BundleType type, std::string_view name) {
        // The names come as a copy, so the loop doesn't depend on the location's own list staying
        // unchanged while assets are fetched.
        for (const std::string& bundle : BundlesOfLocation(type))
            if (auto asset = FromBundle<T>(bundle, name)) return asset;
        return {};
    }
};
