/*
 * Sets out how sounds, figures and atlases in bundles are described: the common reference fields,
 * and what each kind adds about playing or showing its asset.
 */
#include "persistence/bundles/references/asset_kinds.h"

void AssetBundleAudioClip::Describe(ClassInfo<AssetBundleAudioClip>& c) {
    c.Base<AssetBundleReference>();
    c.Text(&Parse<AssetBundleAudioClip>, &Print<AssetBundleAudioClip>);
    FIELDS(c, volumeScale, animationName);
}

void AssetSkeletonBundleObject::Describe(ClassInfo<AssetSkeletonBundleObject>& c) {
    c.Base<AssetBundleReference>();
    c.Text(&Parse<AssetSkeletonBundleObject>, &Print<AssetSkeletonBundleObject>);
    FIELDS(c, color, startingAnimation, startingLoop, timeScale, unscaledTime);
}

// Registers no text form, so an atlas reference is described by its fields alone.
void AssetBundleSpriteAtlas::Describe(ClassInfo<AssetBundleSpriteAtlas>& c) {
    c.Base<AssetBundleReference>();
    FIELDS(c, spriteAsset);
}
