#pragma once
#include "core/singletons/mono_singleton.h"

class UIBaseWindow;

// Opens and closes windows of the older kind, each in the way of the UIBaseWindowAnimation on its object, or at once. A
// window that turns round on its way does so from where it is.
class UIWindowAnimationController : public MonoSingleton<UIWindowAnimationController> {
public:
    static UIWindowAnimationController& Made() { return *CreateInstance(true); }
    void PlayOpenAnimation(const Ref<UIBaseWindow>& targetWindow);
    void PlayCloseAnimation(const Ref<UIBaseWindow>& targetWindow);
    static void HideImmediately(const Ref<UIBaseWindow>& targetWindow);
    static void ShowImmediately(const Ref<UIBaseWindow>& targetWindow);
    void RemoveWindowAnimation(const Ref<UIBaseWindow>& targetWindow) { std::erase(animatingWindows, targetWindow); }
    void OnFrame() override;

private:
    bool IsStillAnimating(const Ref<UIBaseWindow>& window) const;
    std::vector<Ref<UIBaseWindow>> animatingWindows;
};
