/*
 * Fills windows with pieces made from presets and wires the parts of a piece by their names.
 * LoadPreset replaces the old piece, lets the subclass bind the new one in UpdateContent, and then
 * has the window's animation brought up to date. Subclasses look up parts with Find and pass them
 * to BindButton, BindText or BindObject, which skip what isn't there. The part names in the
 * strings are therefore a contract with the layouts: a renamed part isn't reported, it just stays
 * unwired.
 */
#include "ui/presets/window_presets.h"

#include "data/language/tmp_localize.h"
#include "economy/views/reward_views.h"
#include "engine/animation/figure.h"
#include "engine/animation/tweens.h"
#include "engine/ui/control.h"
#include "match3/windows/booster_dialogs.h"
#include "match3/windows/small_windows.h"
#include "ui/windows/window_animation.h"

namespace UIPresets {

void PresetComponent::Describe(ClassInfo<PresetComponent>& c) {
    c.Base<Component>();
    FIELDS(c, presetGUID);
}

// Searches upwards for the window, so it does nothing for a component outside of one, or in a
// window that has no animation component.
void PresetComponent::UpdateWindowAnimation() const {
    const auto window = GetInParents<UIBaseWindow>();
    if (const auto animation = window ? window->Get<UIBaseWindowAnimation>() : nullptr)
        animation->UpdateAnimationComponent();
}

void AnimationPresetComponent::LoadPreset(const PresetSO&) {
    // The preset itself isn't read here; what counts is that the tweens are told to go before the
    // animation is updated.
    if (const auto tweens = Get<engine::Tweens>()) tweens->Destroy();
    UpdateWindowAnimation();
}

// ---- A piece and its parts

void WindowPresetComponent::Describe(ClassInfo<WindowPresetComponent>& c) {
    c.Base<PresetComponent>();
    FIELDS(c, siblingIndex);
}

void WindowPresetComponent::LoadPreset(const PresetSO& preset) {
    // The old piece goes before the new one is made, so the two don't stand side by side and the
    // index isn't counted with both. The exchange clears the reference first, so a preset without
    // content leaves the slot empty and not pointing at a destroyed object.
    if (const Ref<SceneObject> old = std::exchange(loadedChild, nullptr)) old->DestroyNow();
    if (const Ref<engine::Layout> content = preset.Content()) {
        loadedChild = content->Make(&Object());
        loadedChild->SetSiblingIndex(size_t(siblingIndex));
        // Binding comes after the piece is in its place, since the parts are searched in the
        // finished copy. The window is null when the component isn't inside one.
        UpdateContent(GetInParents<UIBaseWindow>(), *loadedChild);
    }
    // Comes last, when the new piece is already there, and also runs when the preset had no
    // content.
    UpdateWindowAnimation();
}

// Hiding goes before an action, and an action before closing the window. A button that gets
// neither an action nor a window keeps what its layout gave it.
void WindowPresetComponent::BindButton(const Ref<SceneObject>& part, const PartBinder& binder,
                                       const Ref<UIBaseWindow>& closes) const {
    if (!part) return;
    if (binder.hide) return part->SetActive(false);
    const auto button = part->Get<engine::Button>();
    if (!button) return;
    if (binder.action.IsSet()) {
        // An action replaces the listeners that the piece came with, while the closing below is
        // added to them.
        button->onClick.Clear();
        button->onClick.wire = binder.action;
    } else if (closes) {
        button->onClick.Add(Action<>(closes.Get(), [window = closes.Get()] { window->CloseWindow(); }));
    }
}

void WindowPresetComponent::BindText(const Ref<SceneObject>& part, const TMPBinder& binder) const {
    const auto text = part ? part->Get<engine::Text>() : nullptr;
    if (!text) return;
    // The key goes to the localizing component, which is added if the part has none, and the text
    // is updated at once.
    if (!binder.textKey.empty()) {
        const auto localize = part->GetOrAdd<TMPLocalize>();
        localize->sheetTitle = binder.sheetTitle;
        localize->textKey = binder.textKey;
        localize->UpdateLocalizedText();
    }
    // Runs after the localized words are set, so the operation finds them in the text and may
    // replace them.
    if (binder.action.IsSet()) binder.action.Call(*this, text);
}

void WindowPresetComponent::BindObject(const Ref<SceneObject>& part, const PartBinder& binder) const {
    if (!part) return;
    if (binder.hide) return part->SetActive(false);
    // Called while the piece is being bound, not on a tap: the operation gets the part once per
    // load.
    if (binder.action.IsSet()) binder.action.Call(*this, part);
}

// ---- The kinds

void WindowDefaultPresetComponent::Describe(ClassInfo<WindowDefaultPresetComponent>& c) {
    c.Base<WindowPresetComponent>();
    FIELDS(c, closeAction, titleText);
}
void WindowDefaultPresetComponent::UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) {
    // The window is passed as the fallback, so a close button without an action of its own closes
    // it.
    BindButton(content.Find("close_button"), closeAction, window);
    BindText(content.Find("title_text"), titleText);
}

void WindowPreLevelPresetComponent::UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) {
    WindowRootPresetComponent::UpdateContent(window, content);
    const auto level = window.As<UIPreLevelWindow>();
    // In other kinds of window the piece is just a frame with a title and a close button.
    if (!level) return;
    const Ref<SceneObject> boosters = content.Find("booster_panel");
    // The window keeps using these parts, so it's given the new ones with each load; a part that
    // the piece lacks is handed over as null.
    level->SetBoosterPanel(boosters ? boosters->Get<UIBuyBoostersPanel>() : nullptr);
    level->SetComplexityElement(content.Find("complexity_star"));
    level->SetInfinityIcon(content.Find("infinity_icon"));
}

void WindowTournamentPresetComponent::Describe(ClassInfo<WindowTournamentPresetComponent>& c) {
    c.Base<WindowDefaultPresetComponent>();
    FIELDS(c, buttonAction, buttonText, goBottom);
}
void WindowTournamentPresetComponent::UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) {
    WindowDefaultPresetComponent::UpdateContent(window, content);
    // No window is given here, so without an action this button doesn't close anything by default.
    BindButton(content.Find("button_action"), buttonAction);
    BindText(content.Find("button_text"), buttonText);
    BindObject(content.Find("bottom"), goBottom);
}

void WindowTextPresetComponent::Describe(ClassInfo<WindowTextPresetComponent>& c) {
    c.Base<WindowPresetComponent>();
    FIELDS(c, text);
}

void Describe(EnumNames<WindowAdElementPresetComponent::TextAlign>& names) {
    using Align = WindowAdElementPresetComponent::TextAlign;
    names.Add("Left", Align::Left).Add("Right", Align::Right);
}
void WindowAdElementPresetComponent::Describe(ClassInfo<WindowAdElementPresetComponent>& c) {
    c.Base<WindowPresetComponent>();
    FIELDS(c, action, text, textAlign);
}
void WindowAdElementPresetComponent::UpdateContent(const Ref<UIBaseWindow>&, SceneObject& content) {
    // The piece contains both sides and one is displayed: with Right, "left" goes off, "right"
    // goes on and the text is bound to "rtext".
    const bool isRight = textAlign == TextAlign::Right;
    BindButton(content.Find("action"), action);
    if (const auto left = content.Find("left")) left->SetActive(!isRight);
    if (const auto right = content.Find("right")) right->SetActive(isRight);
    BindText(content.Find(isRight ? "rtext" : "ltext"), text);
}

void WindowOrvinaPresetComponent::Describe(ClassInfo<WindowOrvinaPresetComponent>& c) {
    c.Base<WindowPresetComponent>();
    FIELDS(c, animName, animLoop);
}
void WindowOrvinaPresetComponent::UpdateContent(const Ref<UIBaseWindow>&, SceneObject& content) {
    // Without a name the figure keeps the animation that its layout gave it.
    const auto figure = animName.empty() ? nullptr : content.GetInChildren<engine::Figure>(true);
    if (figure) figure->SetAnimation(animName, animLoop);
}

void RewardPresetComponent::Describe(ClassInfo<RewardPresetComponent>& c) {
    c.Base<WindowPresetComponent>();
    FIELDS(c, action);
}
void RewardPresetComponent::UpdateContent(const Ref<UIBaseWindow>&, SceneObject& content) {
    const auto view = content.GetInChildren<UIRewardProduct>(true);
    // The view is found by its type and not by a part name, so the piece may call it what it
    // likes.
    if (view && action.IsSet()) action.Call(*this, view);
}

// Makes the classes known under fixed strings. These don't follow a renamed C++ class, and a new
// kind of preset component needs its own line here.
void AddWindowPresets() {
    Classes::Add<PrefabBasedPresetSO>("UIPresets.PrefabBasedPresetSO");
    Classes::Add<AnimationPresetComponent>("UIPresets.AnimationPresetComponent");
    Classes::Add<WindowRootPresetComponent>("UIPresets.WindowRootPresetComponent");
    Classes::Add<WindowPreLevelPresetComponent>("UIPresets.WindowPreLevelPresetComponent");
    Classes::Add<WindowDefaultPresetComponent>("UIPresets.WindowDefaultPresetComponent");
    Classes::Add<WindowTournamentPresetComponent>("UIPresets.WindowTournamentPresetComponent");
    Classes::Add<WindowTextPresetComponent>("UIPresets.WindowTextPresetComponent");
    Classes::Add<WindowAdElementPresetComponent>("UIPresets.WindowAdElementPresetComponent");
    Classes::Add<WindowOrvinaPresetComponent>("UIPresets.WindowOrvinaPresetComponent");
    Classes::Add<RewardPresetComponent>("UIPresets.RewardPresetComponent");
}

} // namespace UIPresets
