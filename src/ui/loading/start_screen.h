#pragma once
#include "ui/windows/base_dialog.h"

// The title picture, for who wants to begin with a tap instead of in the garden.
class UIStartScreenWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<UIStartScreenWindow>& c);
    void OnOpen(const Params& param) override;
    void OnStartButtonClick() { Close(); }
    // For testers: the next start asks the server for a new account.
    void ClearKeyChain();

private:
    Ref<SceneObject> clearKeyChainButton;
};
