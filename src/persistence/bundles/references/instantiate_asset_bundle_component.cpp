/*
 * Makes a copy of a bundle's template when one of its named methods is called. Both triggers go
 * through MakeInstance and share one flag, so whichever comes first uses up the turn until
 * ResetTrigger.
 */
#include "persistence/bundles/references/instantiate_asset_bundle_component.h"

void InstantiateAssetBundleComponent::Describe(ClassInfo<InstantiateAssetBundleComponent>& c) {
    c.Base<Component>();
    FIELDS(c, instancePosition, instanceRotation, scenelet);
    METHODS(c, InstantiateTrigger, InstantiateAsChildTrigger, ResetTrigger);
}

Ref<SceneObject> InstantiateAssetBundleComponent::MakeInstance() {
    if (triggered) return {};
    const Ref<SceneObject> instance = scenelet.GetSource()->Make();
    instance->SetPosition(instancePosition);
    instance->SetAngles(instanceRotation);
    triggered = true;
    return instance;
}

void InstantiateAssetBundleComponent::InstantiateAsChildTrigger() {
    // An empty result means the turn was already used. Position and angles are set before the
    // parent, and Keep::World holds them as world values.
    if (const Ref<SceneObject> instance = MakeInstance()) instance->SetParent(&Object(), engine::Keep::World);
}
