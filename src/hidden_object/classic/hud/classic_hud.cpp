/*
 * Opens the classic HUD as a dialog and makes it the current target for item views, which get its
 * item template and flights object; the back key, or a pause while it is open, opens the menu.
 */
#include "hidden_object/classic/hud/classic_hud.h"

#include "engine/scene/layout.h"
#include "hidden_object/classic/hud/menu_button.h"

void ClassicHud::Describe(ClassInfo<ClassicHud>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _flights, _itemPrefab, _menuButton);
}

void ClassicHud::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    IHiddenObjectFlights::current = this;
}

void ClassicHud::SetHOView(const Shared<IHiddenObjectView>& view) {
    view->Execute(*_itemPrefab->Template(), *_flights, {});
}

void ClassicHud::TryCloseWindowByEscapeButton() { _menuButton->Open(); }
void ClassicHud::OnPause(bool paused) {
    if (paused && IsOpened()) _menuButton->Open();
}
