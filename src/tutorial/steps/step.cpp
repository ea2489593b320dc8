/*
 * Carries one tutorial step from approach to clean-up. PlayAction waits for the approach, aims,
 * makes the step's changes and opens the popup; Follow then keeps mask and hands on the target
 * until SetSceneDefault takes it all back. What has to be undone is collected through Finally, and
 * isShown tells the controller whether the step got that far.
 */
#include "tutorial/steps/step.h"

#include "engine/scene/layout.h"
#include "tutorial/steps/step_window.h"
#include "ui/windows/ui_main_controller.h"

void Describe(EnumNames<OrvinaLocation>& names) {
    using Place = OrvinaLocation;
    names.Add("None", Place::None).Add("LeftSide", Place::LeftSide).Add("RightSide", Place::RightSide);
}

void Describe(EnumNames<TextPopUpStatus>& names) {
    names.Add("None", TextPopUpStatus::None).Add("Active", TextPopUpStatus::Active);
}

void FUEBaseAction::Describe(ClassInfo<FUEBaseAction>& c) {
    c.Base<Asset>();
    FIELDS(c, analytics, orvinaLocateSide, textPopUpStatus, insteadOfPrevious);
}

// Needs a controller in progress. FUEController::End clears fueInProgress before it undoes the
// step, so an undoing has to hold its own reference to the popup, as the one in Show does.
Match3FUEDialog& FUEBaseAction::Popup() { return *Match3Engine::FUEController::fueInProgress->popup; }

Routine FUEBaseAction::PlayAction() {
    co_await Approach();
    // Approach may take many frames, so home and target are checked after it. Leaving here keeps
    // isShown false, which the controller reads as a skipped step.
    if (!IsAtHome() || !Aim()) co_return;
    Begin();
    Show();
    isShown = true;
}

void FUEBaseAction::Show() {
    const FUEBaseStepData& data = GetActionData();
    FUECondition& condition = GetActionFinishCondition();
    const Ref<Match3FUEDialog> popup = &Popup();
    // Registered before the popup opens, so that it is hidden even when something further down
    // fails.
    Finally([popup] {
        if (popup) popup->Hide();
    });
    popup->Show();

    FUEMaskProperties look = data.maskProperties;
    look.enableInnerImageInteract |= condition.WaitsForTapInHole();
    popup->mask->SetProperties(look, *data.Area(), beginsBright);
    popup->SetContinueButton(condition.tapToContinue);

    if (condition.WaitsForTapInHole()) listener.On(popup->onMaskClick, [&condition] { condition.SetCondition(true); });
    listener.On(popup->OnClose, [&condition](const PopupCallbackParameters&) { condition.SetCondition(true); });

    ShowAdditionalItems();
    PlaceAdditionalItems();
    if (textPopUpStatus == TextPopUpStatus::Active && !data.popupTextKey.empty()) {
        const auto& places = data.popupShownPositions;
        popup->ShowTextBox(data.popupTextKey, orvinaLocateSide,
                           places.empty() ? std::nullopt : std::optional(places.front()));
    }
}

void FUEBaseAction::ShowAdditionalItems() {
    const auto* data = dynamic_cast<FUEWithAdditionalItemsStepData*>(&GetActionData());
    // Offsets pair up by index: with three items and one offset, only the first item is given one.
    for (size_t i = 0; data && i < data->additionalItems.size(); ++i) {
        additionalItems.push_back(AdditionalItem::CreateItem(*data->additionalItems[i], *Popup().root));
        if (i < data->additionalItemsOffset.size()) additionalItems.back()->offset = data->additionalItemsOffset[i];
    }
}

void FUEBaseAction::PlaceAdditionalItems() {
    if (const std::optional<Gesture> wish = additionalItems.empty() ? std::nullopt : Wish())
        for (const Ref<AdditionalItem>& item : additionalItems) item->Point(*wish);
}

bool FUEBaseAction::Follow() {
    // While the step still approaches, a missing target must not end it.
    if (!isShown) return true;
    const std::optional<Rect> area = GetActionData().Area();
    if (!area) return false;
    Popup().mask->SetTarget(*area);
    PlaceAdditionalItems();
    return true;
}

void FUEBaseAction::SetSceneDefault() {
    isShown = false;
    listener.Stop();
    // Both lists are emptied before they are worked through, so a second call, as from End after
    // Play, undoes nothing twice.
    for (const Ref<AdditionalItem>& item : std::exchange(additionalItems, {}))
        if (item) item->DestroyItem();
    const std::vector<std::function<void()>> all = std::exchange(undoings, {});
    if (!UIMainController::HasInstance()) return; // the game ends, and there is nothing left to undo
    // Last change first: if Begin registered A and then B, the popup hides, then B and A are
    // undone.
    for (auto undo = all.rbegin(); undo != all.rend(); ++undo) engine::Guard(this, *undo);
}
