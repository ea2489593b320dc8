/*
 * Gives each key a lock screen of its own and keeps it there for later locks. Unlocking only
 * deactivates the screen, so one key can't lift another's lock.
 */
#include "ui/windows/lock_window.h"

void LockWindow::Describe(ClassInfo<LockWindow>& c) {
    c.Base<Component>();
    FIELDS(c, lockScreenPref);
}

void LockWindow::Init() {
    if (!lockScreenPref) lockScreenPref = &Object().Child(0);
    lockScreenPref->SetActive(false);
    // A stock for the first five keys; a sixth gets a fresh clone in SwitchLockScreen.
    for (int i = 0; i < 5; ++i) freeLockScreens.push_back(Make());
    Object().SetLastSibling();
}

Ref<SceneObject> LockWindow::Make() const { return Clone(*lockScreenPref, &Object()); }

void LockWindow::SwitchLockScreen(bool state, const std::string& key) {
    Ref<SceneObject>& screen = lockScreens[key];
    // Unlocking a key that never locked uses up no screen.
    if (!screen && !state) return;
    if (!screen && !freeLockScreens.empty()) {
        screen = freeLockScreens.front();
        freeLockScreens.erase(freeLockScreens.begin());
    }
    if (!screen) screen = Make();
    screen->SetActive(state);
}

bool LockWindow::GetLockScreenState() const {
    return std::any_of(lockScreens.begin(), lockScreens.end(),
                       [](const auto& screen) { return screen.second && screen.second->IsActive(); });
}
