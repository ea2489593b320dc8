/*
 * Wires the buttons of the level's menu in two ways. MenuButton leaves the window to
 * ClassicWindows and picks it by the event mode. MenuPanel switches an object of the scene on and
 * off and holds the classic time still in between. Both need Init before their buttons do
 * anything, and each button also gets the tap sound as a second listener.
 */
#include "hidden_object/classic/hud/menu_button.h"

#include "core/audio/sound_controller.h"
#include "data/older_game/data_hanler.h"
#include "engine/ui/control.h"
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/components.h"
#include "hidden_object/classic/held_timer.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/windows/classic_windows.h"

static void TapButton() { SoundController::PlaySound(SoundsUIName::Tap_button); }

void MenuButton::Describe(ClassInfo<MenuButton>& c) {
    c.Base<Component>();
    FIELDS(c, _openMenuButton);
}

void MenuButton::Init() {
    _openMenuButton->onClick.Add(this, TapButton);
    _openMenuButton->onClick.Add(this, &MenuButton::Open);
}

void MenuButton::Open() {
    if (ClassicTime::StandsStill()) return; // another window is open, or the level is over
    if (DataHanler::Data().hoTempData.eventMode == HiddenObjectEventMode::Speed)
        ClassicWindows::ShowLeaveLeague();
    else
        ClassicWindows::ShowMenu(HOManagerMB::Instance()->Manager().Task().CollectedItemsCount());
}

void MenuPanel::Describe(ClassInfo<MenuPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _menuPanel, _openMenuButton, _resumeGameButton, _quitButton);
}

void MenuPanel::Init() {
    for (const auto& button : {_openMenuButton, _resumeGameButton, _quitButton}) button->onClick.Add(this, TapButton);
    _openMenuButton->onClick.Add(this, &MenuPanel::Open);
    _resumeGameButton->onClick.Add(this, &MenuPanel::Resume);
    _quitButton->onClick.Add(this, &MenuPanel::Quit);
    // Hides a panel that the scene may have left visible, so that it first appears with Open.
    _menuPanel->SetActive(false);
}

void MenuPanel::Open() {
    // The hold is kept in a member because the pause must outlast this call; Resume gives it up.
    pause = ClassicTime::Stop();
    _menuPanel->SetActive(true);
}
void MenuPanel::Resume() {
    pause.Release();
    _menuPanel->SetActive(false);
}
void MenuPanel::Quit() { HiddenObjectActionsHandler::Instance()->Quit(); }
