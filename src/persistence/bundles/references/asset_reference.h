#pragma once
#include "persistence/bundles/references/asset_kinds.h"

namespace engine {
class Image;
}

// Puts an asset of a bundle into the component beside it, when the window or element that it belongs to is opened.
class BaseAssetReference : public Component {
public:
    virtual bool NeedLoad() const { return true; }
    virtual void LoadObject() = 0;
    virtual void Clear() = 0; // takes it out again
};

class UISpriteAssetReference : public BaseAssetReference {
public:
    static void Describe(ClassInfo<UISpriteAssetReference>& c);
    void LoadObject() override;
    void Clear() override;
    AssetBundleSprite asset;
};

class UISpriteAtlasAssetReference : public BaseAssetReference {
public:
    static void Describe(ClassInfo<UISpriteAtlasAssetReference>& c);
    void LoadObject() override;
    void Clear() override {}
    AssetBundleSpriteAtlas bundleSpriteAtlas;
};

class SkeletonGraphicAssetReference : public BaseAssetReference {
public:
    static void Describe(ClassInfo<SkeletonGraphicAssetReference>& c);
    void LoadObject() override;
    void Clear() override;
    AssetSkeletonBundleObject asset;
};

class ParticleSystemAssetReference : public BaseAssetReference {
public:
    static void Describe(ClassInfo<ParticleSystemAssetReference>& c);
    void LoadObject() override;
    void Clear() override;
    AssetBundleMaterial asset;
};

// The references below an object, for elements that are filled apart from a window.
class UIAssetReferences : public Component {
public:
    static void Describe(ClassInfo<UIAssetReferences>& c);
    // Once, until they are cleared.
    void LoadAssets();
    void Clear();
    void FillData(); // with all that are below it

    std::vector<Ref<BaseAssetReference>> references;

private:
    bool isLoaded = false;
};

// Fills them as soon as its object is there.
class AssetReferenceStarter : public Component {
public:
    static void Describe(ClassInfo<AssetReferenceStarter>& c);
    void OnCreated() override;
};

// Gives the memory of a large picture back whenever its object is switched off. It is read again when it is drawn
// again.
class UnloadTextureOnDisable : public Component {
public:
    static void Describe(ClassInfo<UnloadTextureOnDisable>& c);
    void OnDisabled() override { UnloadTexture(); }
    void UnloadTexture() const;

private:
    Ref<engine::Image> image;
};

namespace AssetReferenceUtils {
// Fills every reference below an object, inactive ones too.
void LoadAssets(SceneObject& root);
} // namespace AssetReferenceUtils
