#include "ui/windows/dialog_references.h"

#include "ui/windows/base_dialog.h"

void DirectReferenceDialog::Describe(ClassInfo<DirectReferenceDialog>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, asset);
}

const BaseDialog* DirectReferenceDialog::GetSource() {
    return asset && asset->Template() ? asset->Template()->Get<BaseDialog>().Get() : nullptr;
}

void BundleReferenceDialog::Describe(ClassInfo<BundleReferenceDialog>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, asset);
}

const BaseDialog* BundleReferenceDialog::GetSource() { return asset.GetSource().Get(); }

void SceneletReference::Describe(ClassInfo<SceneletReference>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, assetBase);
}

const SceneObject* SceneletReference::TemplateOf(AssetBundleScenelet& asset) {
    const Ref<engine::Layout>& layout = asset.GetSource();
    return layout ? layout->Template() : nullptr;
}

void SceneletReferenceExtended::Describe(ClassInfo<SceneletReferenceExtended>& c) {
    c.Base<SceneletReference>();
    FIELDS(c, assetSubscription);
}
