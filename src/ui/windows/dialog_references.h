#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// A window of a layout in some bundle.
using AssetBundleWindow = AssetBundleComponent<BaseDialog>;

// Where a window comes from that isn't simply the layout of its name: an asset of the bundle "base_ui", named like the
// window's id.
class ReferenceDialog : public engine::Asset {
public:
    virtual const BaseDialog* GetSource() = 0; // the template
};

// A layout whose art is at hand from the start: the windows that exist before the first bundle.
class DirectReferenceDialog : public ReferenceDialog {
public:
    static void Describe(ClassInfo<DirectReferenceDialog>& c);
    const BaseDialog* GetSource() override;
    Ref<engine::Layout> asset;
};

// The same, but another one while the game wears the clothes of a season.
class UIThematicWindowVariants : public DirectReferenceDialog {
public:
    static void Describe(ClassInfo<UIThematicWindowVariants>& c);
    const BaseDialog* GetSource() override;
    OrderedMap<std::string, Ref<engine::Layout>> variants; // by the skin's name
};

// Each variant of an A/B scenario has its own window.
class DirectABReferenceWindow : public ReferenceDialog {
public:
    static void Describe(ClassInfo<DirectABReferenceWindow>& c);
    const BaseDialog* GetSource() override;
    std::string scenarioID;
    std::vector<Ref<engine::Layout>> assets;
};

class BundleReferenceDialog : public ReferenceDialog {
public:
    static void Describe(ClassInfo<BundleReferenceDialog>& c);
    const BaseDialog* GetSource() override;
    AssetBundleWindow asset;
};

// One window for everybody, and another for players with a subscription.
class SubscriptionReferenceDialog : public ReferenceDialog {
public:
    static void Describe(ClassInfo<SubscriptionReferenceDialog>& c);
    const BaseDialog* GetSource() override;
    AssetBundleWindow assetBase, assetSubscription;
};

// A template that a feature puts into windows of others: an event's icon, a flying coin.
class SceneletReference : public engine::Asset {
public:
    static void Describe(ClassInfo<SceneletReference>& c);
    virtual const SceneObject* GetSource() { return TemplateOf(assetBase); }

protected:
    static const SceneObject* TemplateOf(AssetBundleScenelet& asset);
    AssetBundleScenelet assetBase;
};
// Another one for players with the subscription.
class SceneletReferenceExtended : public SceneletReference {
public:
    static void Describe(ClassInfo<SceneletReferenceExtended>& c);
    const SceneObject* GetSource() override { return TemplateOf(assetSubscription); }

private:
    AssetBundleScenelet assetSubscription;
};
