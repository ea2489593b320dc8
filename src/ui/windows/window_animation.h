#pragma once
#include "prelude.h"

// How a window comes and goes. Found on the window's own object; without one it just appears and is gone.
class UIBaseWindowAnimation : public Component {
public:
    virtual void PlayOpenAnimation() = 0;
    virtual void PlayCloseAnimation() = 0;
    virtual void UpdateAnimation() {}
    virtual bool IsAnimationPlaying() = 0;
    virtual void HideImmediately() = 0;
    virtual void ShowImmediately() = 0;
    virtual void StopAnimation() {}
    virtual void UpdateAnimationComponent() {}
};
