#pragma once
#include "ui/windows/ui_main_controller.h"

// The window "SceneLoadingScreen": covers the start of the game.
class UISceneLoadingScreen : public BaseDialog, public IUIDisableAutoClose {
public:
    enum class LoadingMode { Default, Resources, Locations };
    static void Describe(ClassInfo<UISceneLoadingScreen>& c) { c.Base<BaseDialog>(); }
    // What its progress tells of.
    void ChangeLoadingMode(LoadingMode mode) {}
    void ShowRandomHintText() {}
};

// The window "HOLoadingScreen": covers a change of scene.
class UIHOLoadingScreen : public BaseDialog, public IUIDisableAutoClose {
public:
    static void Describe(ClassInfo<UIHOLoadingScreen>& c) { c.Base<BaseDialog>(); }
    bool IsWindowPlayAnim() const { return State() == DialogState::OpenAnimation; }
};
