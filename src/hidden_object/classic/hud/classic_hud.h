#pragma once
#include "hidden_object/hud/flights.h"
#include "ui/windows/base_dialog.h"
#include "ui/windows/ui_main_controller.h"

namespace engine {
class Layout;
}
class MenuButton;

// The sheet with the classic HUD. To the game it is a window, so that nothing else opens over the level unasked, and
// the back key leads to its menu.
class ClassicHud : public BaseDialog, public IUIDisableAutoClose, public IHiddenObjectFlights {
public:
    static void Describe(ClassInfo<ClassicHud>& c);
    void SetHOView(const Shared<IHiddenObjectView>& view) override;
    void TryCloseWindowByEscapeButton() override;
    void TrackSimpleWindowOpen() override {}
    void OnOpen(const Params& param) override;
    void OnPause(bool paused) override; // a telephone call mustn't cost the level

private:
    Ref<SceneObject> _flights;
    Ref<engine::Layout> _itemPrefab;
    Ref<MenuButton> _menuButton;
};
