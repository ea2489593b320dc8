#include "persistence/bundles/references/instantiate_asset_bundle_component.h"

void InstantiateAssetBundleComponent::Describe(ClassInfo<InstantiateAssetBundleComponent>& c) {
    c.Base<Component>();
    c.Field("instancePosition", &InstantiateAssetBundleComponent::instancePosition);
    c.Field("instanceRotation", &InstantiateAssetBundleComponent::instanceRotation);
    c.Field("scenelet", &InstantiateAssetBundleComponent::scenelet);
    c.Method("InstantiateTrigger", &InstantiateAssetBundleComponent::InstantiateTrigger);
    c.Method("InstantiateAsChildTrigger", &InstantiateAssetBundleComponent::InstantiateAsChildTrigger);
    c.Method("ResetTrigger", &InstantiateAssetBundleComponent::ResetTrigger);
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
    if (const Ref<SceneObject> instance = MakeInstance()) instance->SetParent(&Object(), engine::Keep::World);
}
