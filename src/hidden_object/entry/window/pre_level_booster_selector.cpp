/*
 * Draws the row of boosters and passes taps on to whoever hosts it. An element finds its selector
 * among its parents and raises the selector's events, while the selector asks its host for locks,
 * counts and ownership. Nothing is refreshed by itself: after a change the host has to call
 * UpdateElementsView.
 */
#include "hidden_object/entry/window/pre_level_booster_selector.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "shop/bank/bank_parameters.h"

void UIPreLevelBoosterElement::Describe(ClassInfo<UIPreLevelBoosterElement>& c) {
    c.Base<Component>();
    FIELDS(c, boosterType, boosterCountText, activeView, lockedView, selectedView, counterView, freeLabel);
    FIELDS(c, descriptionKey, plusScenelet, selectButton, deselectButton);
    METHODS(c, SelectBooster, DeselectBooster, OnLockedClick);
}

UIPreLevelBoosterSelector& UIPreLevelBoosterElement::Picker() const {
    return *GetInParents<UIPreLevelBoosterSelector>();
}

void UIPreLevelBoosterElement::SelectBooster() {
    // Asked before the event is raised, as the host may change things in response. The event goes
    // out even for a booster that isn't owned, so that the host can offer it; only the look of
    // being selected is withheld.
    const bool isOwned = Picker().OnHasBoosterAsk.Ask(false, boosterType);
    if (isOwned) ShowSelected(true);
    Picker().Say(isOwned ? descriptionKey : "HO.Booster.NoneLeft");
    Picker().OnSelectBooster.Raise(boosterType);
}

void UIPreLevelBoosterElement::DeselectBooster() {
    Picker().OnDeselectBooster.Raise(boosterType);
    ShowSelected(false);
    Picker().Say({});
}

void UIPreLevelBoosterElement::OnLockedClick() { Picker().Say("HO.Booster.Locked"); }

// Just one of the two buttons is active at a time, so a tap can't select twice.
void UIPreLevelBoosterElement::ShowSelected(bool selected) {
    selectedView->SetActive(selected);
    selectButton->SetActive(!selected);
    deselectButton->SetActive(selected);
}

// The buttons lie in the active view.
void UIPreLevelBoosterElement::SetLockState(bool locked) {
    activeView->SetActive(!locked);
    lockedView->SetActive(locked);
}

void UIPreLevelBoosterElement::SetCountText(int value) {
    count = value;
    boosterCountText->SetText(engine::AmountText(count));
    // Whether a plus is due depends on the count, so this view is worked out again. The remembered
    // showsCounter keeps a counter hidden by a tutorial hidden through later updates.
    SetActiveCounterView(showsCounter);
}

void UIPreLevelBoosterElement::SetActiveCounterView(bool value) {
    showsCounter = value;
    // At count 0 a booster that the shop offers shows the plus in place of the counter; one it
    // doesn't offer shows its 0. With value false neither appears.
    const bool isForSale = count == 0 && Shop::OffersBooster(boosterType);
    counterView->SetActive(value && !isForSale);
    plusScenelet->SetActive(value && isForSale);
}

void UIPreLevelBoosterElement::SetActiveFreeLabel(bool value) { freeLabel->SetActive(value); }

void UIPreLevelBoosterSelector::Describe(ClassInfo<UIPreLevelBoosterSelector>& c) {
    c.Base<Component>();
    FIELDS(c, boosterSettings, caption);
    METHODS(c, AddBooster);
}

// Gathered anew at each call, so there is no list to keep in step with the scene.
std::vector<Ref<UIPreLevelBoosterElement>> UIPreLevelBoosterSelector::Elements() const {
    return Object().GetAllInChildren<UIPreLevelBoosterElement>(true);
}

// Without a reset only locks and counts are refreshed, and the caption and the selected looks
// stay. A reset clears the looks alone and raises no deselect event, so the host must drop its own
// choice itself.
void UIPreLevelBoosterSelector::UpdateElementsView(bool resetSelected) {
    if (resetSelected) Say({});
    for (const Ref<UIPreLevelBoosterElement>& element : Elements()) {
        if (resetSelected) element->ResetElement();
        element->SetLockState(OnBoosterLockedAsk.Ask(false, element->boosterType));
        element->SetCountText(OnBoosterCountAsk.Ask(0, element->boosterType));
    }
}

void UIPreLevelBoosterSelector::Say(const std::string& key) {
    if (caption)
        caption->SetText(key.empty() ? Language::Get("Enter.TakeAlong", "HiddenObject") : Language::Get(key, "Common"));
}

// An empty row counts as having none unlocked.
bool UIPreLevelBoosterSelector::IsAnyUnlocked() {
    return std::ranges::any_of(Elements(),
                               [this](auto& element) { return !OnBoosterLockedAsk.Ask(false, element->boosterType); });
}

Ref<UIPreLevelBoosterElement> UIPreLevelBoosterSelector::GetBoosterElement(BoosterType type) const {
    for (const Ref<UIPreLevelBoosterElement>& element : Elements())
        if (element->boosterType == type) return element;
    return {};
}

void UIPreLevelBoosterSelector::AddBooster() {
    if (!ResourceManager::GetGeneralSettings()->QACheatMode) return;
    Game()->AddBooster(BoosterType::Stamp, 1);
    // Keeps what is selected while the new stamp is counted.
    UpdateElementsView(false);
}
