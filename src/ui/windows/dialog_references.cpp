/*
 * Turns a reference asset into the template of a window or scenelet. Each GetSource chooses at the
 * moment of the call, by skin, A/B variant or subscription, so a later call may give another
 * template. Direct references read a layout they hold, the others ask a bundle asset, and either
 * way the result may be null. The Describe methods list the fields that make up each asset.
 */
#include "ui/windows/dialog_references.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "data/experiments/ab_test_controller.h"
#include "engine/text/format.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "ui/windows/base_dialog.h"

// Gives a plain pointer into the layout's template, without ownership; null when there is no
// layout or it has no template.
static const BaseDialog* WindowOf(const Ref<engine::Layout>& layout) {
    return layout && layout->Template() ? layout->Template()->Get<BaseDialog>().Get() : nullptr;
}

void DirectReferenceDialog::Describe(ClassInfo<DirectReferenceDialog>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, asset);
}

const BaseDialog* DirectReferenceDialog::GetSource() { return WindowOf(asset); }

void UIThematicWindowVariants::Describe(ClassInfo<UIThematicWindowVariants>& c) {
    c.Base<DirectReferenceDialog>();
    FIELDS(c, variants);
}

// A skin without an entry falls back to the inherited `asset`. A skin whose entry holds no layout
// gives null, without that fallback.
const BaseDialog* UIThematicWindowVariants::GetSource() {
    const auto variant = variants.find(ResourceManager::GetGameSettings()->GetCurrentTematicSkinName());
    return variant == variants.end() ? DirectReferenceDialog::GetSource() : WindowOf(variant->second);
}

void DirectABReferenceWindow::Describe(ClassInfo<DirectABReferenceWindow>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, scenarioID, assets);
}

const BaseDialog* DirectABReferenceWindow::GetSource() {
    const auto tests = ResourceManager::GetABTestController();
    // Without the test controller everybody gets variant 0. A negative variant turns into a huge
    // size_t, so the one check below catches it too.
    size_t variant = tests ? size_t(tests->GetVariant(scenarioID)) : 0;
    // With two assets, variant 2 is logged and becomes 0. An empty list is logged as well, since 0
    // >= 0, and then gives null.
    if (variant >= assets.size()) {
        Log::Error(engine::Format("Wrong AB Index at {0} scenario", scenarioID));
        variant = 0;
    }
    return assets.empty() ? nullptr : WindowOf(assets[variant]);
}

void BundleReferenceDialog::Describe(ClassInfo<BundleReferenceDialog>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, asset);
}

const BaseDialog* BundleReferenceDialog::GetSource() { return asset.GetSource().Get(); }

void SubscriptionReferenceDialog::Describe(ClassInfo<SubscriptionReferenceDialog>& c) {
    c.Base<ReferenceDialog>();
    FIELDS(c, assetBase, assetSubscription);
}

const BaseDialog* SubscriptionReferenceDialog::GetSource() {
    // Can be asked before the game controller exists: each missing link on the way to the
    // subscription counts as not active, which selects assetBase.
    const auto events = GameController::HasInstance() ? Game()->SpecialEvents() : nullptr;
    const bool isActive = events && events->subscriptions && events->subscriptions->Active();
    return (isActive ? assetSubscription : assetBase).GetSource().Get();
}

void SceneletReference::Describe(ClassInfo<SceneletReference>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, assetBase);
}

// Shared by the base and the extended reference, which differ only in the asset they pass. Null
// when the bundle asset yields no layout.
const SceneObject* SceneletReference::TemplateOf(AssetBundleScenelet& asset) {
    const Ref<engine::Layout>& layout = asset.GetSource();
    return layout ? layout->Template() : nullptr;
}

void SceneletReferenceExtended::Describe(ClassInfo<SceneletReferenceExtended>& c) {
    c.Base<SceneletReference>();
    FIELDS(c, assetSubscription);
}
