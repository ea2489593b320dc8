#include "persistence/bundles/references/instantiate_asset_bundle_component.h"

void InstantiateAssetBundleComponent::Describe(ClassInfo<InstantiateAssetBundleComponent>& c) {
    c.Base<Component>();
    c.Field("position", &InstantiateAssetBundleComponent::position);
    c.Field("rotation", &InstantiateAssetBundleComponent::rotation);
    c.Field("scenelet", &InstantiateAssetBundleComponent::scenelet);
    c.Method("InstantiateTrigger", &InstantiateAssetBundleComponent::InstantiateTrigger);
    c.Method("InstantiateAsChildTrigger", &InstantiateAssetBundleComponent::InstantiateAsChildTrigger);
    c.Method("ResetTrigger", &InstantiateAssetBundleComponent::ResetTrigger);
}

Ref<SceneObject> InstantiateAssetBundleComponent::MakeInstance() {
    if (triggered) return {};
    const Ref<SceneObject> instance = scenelet.GetSource()->Make();
    instance->SetPosition(position);
    instance->SetAngles(rotation);
    triggered = true;
    return instance;
}

void InstantiateAssetBundleComponent::InstantiateAsChildTrigger() {
    if (const Ref<SceneObject> instance = MakeInstance()) instance->SetParent(&Object(), engine::Keep::World);
}
