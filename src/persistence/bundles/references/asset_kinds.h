#pragma once
#include "engine/animation/figure.h"
#include "engine/draw/material.h"
#include "engine/draw/sprite.h"
#include "engine/sound/sound_clip.h"
#include "persistence/bundles/references/asset_bundle_object.h"

class BaseDialog;
class Condition;
class LocationSkinContainer;
class SpriteArraySO;

// The references that layouts and settings have, by what they name. Include the class of the asset where you use one.
using AssetBundleAnimationClip = AssetBundleObject<engine::AnimationClip>;
using AssetBundleCondition = AssetBundleObject<Condition>;
using AssetBundleLocationSkinContainer = AssetBundleObject<LocationSkinContainer>;
using AssetBundleMaterial = AssetBundleObject<engine::Material>;
using AssetBundleScenelet = AssetBundleObject<engine::Layout>; // a template of scene objects
using AssetBundleScriptableObject = AssetBundleObject<engine::Asset>;
using AssetBundleSprite = AssetBundleObject<engine::Sprite>;
using AssetBundleSpriteArraySO = AssetBundleObject<SpriteArraySO>;
using AssetBundleUIEventWindowObject = AssetBundleComponent<BaseDialog>;

class AssetBundleAudioClip : public AssetBundleObject<engine::SoundClip> {
public:
    static void Describe(ClassInfo<AssetBundleAudioClip>& c);
    float volumeScale = 1;
    std::string animationName; // that it belongs to
};

// A figure and how it is shown.
class AssetSkeletonBundleObject : public AssetBundleObject<engine::FigureData> {
public:
    static void Describe(ClassInfo<AssetSkeletonBundleObject>& c);
    Color color;
    std::string startingAnimation;
    bool startingLoop = true;
    float timeScale = 1;
    bool unscaledTime = false;
};

class AssetBundleSpriteAtlas : public AssetBundleObject<engine::Atlas> {
public:
    static void Describe(ClassInfo<AssetBundleSpriteAtlas>& c);
    AssetBundleSprite spriteAsset; // its name is the sprite's in the atlas
};
