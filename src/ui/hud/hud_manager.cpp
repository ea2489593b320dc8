/*
 * Switches between the main HUD and the buddy event's; both ways go through SetHUDItem, which
 * hides the old one but doesn't show the new.
 */
#include "ui/hud/hud_manager.h"

#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void HUDManager::SetDefaultHUD() {
    SetHUDItem(Windows()->GetWindow(UIConstants::WINDOW_GAME_UI).As<IHUDItem>());
    if (Windows()->IsOpened(UIConstants::BUDDY_EVENT_HUD))
        Windows()->GetWindow(UIConstants::BUDDY_EVENT_HUD)->CloseImmediately();
}

void HUDManager::SetBuddyEventHUD() {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::BUDDY_EVENT_HUD);
    window->Open();
    SetHUDItem(window.As<IHUDItem>());
}

void HUDManager::SetHUDItem(const Ref<IHUDItem>& value) {
    // Without this, setting the same HUD again would hide the one in use.
    if (item == value) return;
    if (item) item->HideHUD(UIAnimationMode::Default);
    item = value;
}
