#pragma once
#include "core/singletons/mono_singleton.h"

// Keeps fingers off everything while something plays that they could disturb. Everybody locks under a key of their own,
// and the screen is free when all have let go.
class LockWindow : public MonoSingleton<LockWindow> {
public:
    static void Describe(ClassInfo<LockWindow>& c);
    void SwitchLockScreen(bool state, const std::string& key);
    // One key for each class.
    void SwitchLockScreen(bool state, const Component& owner) { SwitchLockScreen(state, owner.GetClass().Name()); }
    bool GetLockScreenState() const;
    void Init() override;

private:
    Ref<SceneObject> Make() const;
    Ref<SceneObject> lockScreenPref; // none: the first child
    std::vector<Ref<SceneObject>> freeLockScreens;
    std::unordered_map<std::string, Ref<SceneObject>> lockScreens;
};
