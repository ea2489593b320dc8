#pragma once
#include "core/settings/resource_manager.h"
#include "engine/scene/layout.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/references/asset_reference_so.h"
#include "prelude.h"

// What all references to assets in bundles have in common. Layouts write one as "bundle/path".
class AssetBundleReference {
public:
    static void Describe(ClassInfo<AssetBundleReference>& c);

    std::string name;
    std::string bundleName;   // empty: one of the built-in references
    std::string bundlePath;   // the whole path in the bundle, or the name of the built-in reference
    Ref<engine::Asset> asset; // when set, the rest doesn't count

protected:
    template <class T> static bool Parse(T& reference, std::string_view text) { return reference.Read(text); }
    template <class T> static std::string Print(const T& reference) {
        return reference.bundleName + "/" + reference.bundlePath;
    }

private:
    bool Read(std::string_view text);
};

// Names an asset of a bundle without holding it, so that layouts and settings stay small and can be there before their
// bundles. None while the bundle isn't loaded; asking again later finds it.
template <class T> class AssetBundleObject : public AssetBundleReference {
public:
    static void Describe(ClassInfo<AssetBundleObject>& c) {
        c.template Base<AssetBundleReference>();
        c.Text(&Parse<AssetBundleObject>, &Print<AssetBundleObject>);
    }

    const Ref<T>& GetSource() {
        if (asset)
            object = asset.As<T>();
        else if (!object)
            object = bundleName.empty()
                         ? ResourceManager::GetAssetByReference<T>(bundlePath)
                         : AssetBundlesLoader::Instance()->GetBundleAsset<T>(bundleName, bundlePath, false);
        return object;
    }
    // Reads it beside the game; the callback may come in a later frame.
    void GetSourceAsync(const Action<Ref<T>>& callback) {
        if (asset || object || bundleName.empty()) return callback(GetSource());
        AssetBundlesLoader::Instance()->GetBundleAssetAsync<T>(bundleName, bundlePath, callback);
    }
    void Dispose() { object = nullptr; }

private:
    Ref<T> object;
};

// A component at the top of a layout, such as a window.
template <class T> class AssetBundleComponent : public AssetBundleObject<engine::Layout> {
public:
    static void Describe(ClassInfo<AssetBundleComponent>& c) {
        c.template Base<AssetBundleReference>();
        c.Text(&Parse<AssetBundleComponent>, &Print<AssetBundleComponent>);
    }
    // Part of the template: copy it before it is used.
    Ref<T> GetSource() {
        const Ref<engine::Layout>& layout = AssetBundleObject<engine::Layout>::GetSource();
        return layout && layout->Template() ? layout->Template()->Get<T>() : Ref<T>();
    }
};
