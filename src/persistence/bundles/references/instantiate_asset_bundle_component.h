#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// Puts a copy of a template into the scene when an animation or a timeline says so; once, until it is reset.
class InstantiateAssetBundleComponent : public Component {
public:
    static void Describe(ClassInfo<InstantiateAssetBundleComponent>& c);
    void InstantiateTrigger() { MakeInstance(); }
    // Below this object, at the same place in the world.
    void InstantiateAsChildTrigger();
    void ResetTrigger() { triggered = false; }

private:
    Ref<SceneObject> MakeInstance();

    Vector3 instancePosition, instanceRotation; // in the world; degrees
    AssetBundleScenelet scenelet;
    bool triggered = false;
};
