#pragma once
#include "prelude.h"

class BaseDialog;

// One way in which a window may be dressed.
class SkinSwitchPart : public Component {
public:
    virtual bool IsAvailable() const = 0;
    virtual void UpdateSkin() = 0;
    virtual void ResetSkin() = 0;
};

// Shows in a level's windows how far the running events are. So far there are none.
class UIEventProgressCountManager : public Component {
public:
    void OnOpen(const std::vector<Ref<BaseDialog>>& childWindows) {}
};

// Dresses the HUD for an event. So far there is no other dress.
class SkinSwitchMainUpdater : public Component {
public:
    void UpdateAll() {}
};
