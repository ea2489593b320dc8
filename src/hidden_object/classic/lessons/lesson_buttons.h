#pragma once
#include "prelude.h"

namespace engine {
class Button;
}

// Buttons in the pictures of lessons, with which the player does for the first time what is taught.

// Gives a helper away, once. Until it is tapped the level's time stands still.
class UseFreeBooster : public Component {
public:
    static void Describe(ClassInfo<UseFreeBooster>& c);
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override { pause.Release(); }

protected:
    virtual void Use() = 0;

private:
    void OnClick();
    Ref<engine::Button> _freeBoosterButton; // its own, unless the layout says another
    Hold pause;
};

class UseFreeChronometerBooster : public UseFreeBooster {
    void Use() override;
};
class UseFreeKeyBooster : public UseFreeBooster {
    void Use() override;
};
class UseFreeRadarBooster : public UseFreeBooster {
    void Use() override;
};
class UseFreeFastStartBooster : public UseFreeBooster {
    void Use() override;
};
class UseFreeLanternBooster : public UseFreeBooster {
public:
    void OnStarted() override {} // the time runs on
private:
    void Use() override;
};

// The player has all five things of a collection for the first time.
class ActivateFirstCollectionButton : public Component {
public:
    static void Describe(ClassInfo<ActivateFirstCollectionButton>& c);
    void OnEnabled() override;

private:
    void OnClick();
    Ref<engine::Button> _activateButton;
};

class CollectionFinishedWindow : public Component {
public:
    static void Describe(ClassInfo<CollectionFinishedWindow>& c);
    void OnEnabled() override;

private:
    void OnClick();
    Ref<engine::Button> _closeButton, _goButton;
};
