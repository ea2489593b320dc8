#pragma once
#include "data/events/wired_events.h"
#include "engine/animation/tween.h"

// Components that do one small thing each. Layouts put them on objects and wire them.

namespace engine {
class RawImage;
}

namespace CustomTools {

// Fades a group in and out.
class AlphaSwitcherComponent : public Component, public Events {
public:
    static void Describe(ClassInfo<AlphaSwitcherComponent>& c);
    void Show() { Fade(AlphaValue, OnShowStart, OnShowEnd); }
    void Hide() { Fade(0, OnHideStart, OnHideEnd); }
    void HideImideatly(); // without fading, and nobody hears of it
    void Disable();       // stops fading where it is, and calls OnHideStart
    void OnDisabled() override { AlphaTweener.Kill(); }

    Ref<engine::CanvasGroup> Panel;
    float Duration = 1, AlphaValue = 1;
    engine::Tween AlphaTweener;

private:
    void Fade(float to, const engine::Wire& onStart, const engine::Wire& onEnd);
};

} // namespace CustomTools

// Calls OnActivate a while after each time that it was asked to.
class DelayActivateComponent : public Component {
public:
    static void Describe(ClassInfo<DelayActivateComponent>& c);
    void Activate() { ActivateAfter(1); }
    void ActivateAfter(float delay);
    void CancelDelay() { ++cancellations; }

    engine::Wire OnActivate;

private:
    int cancellations = 0;
};

class OpenUrlButton : public Component {
public:
    static void Describe(ClassInfo<OpenUrlButton>& c);
    void OpenUrl();

    std::string _urlEditor, _urlAndroid, _urlIOS;
    bool singleUrl = false; // the first serves everywhere
};

// Sets how far a finger may stray on this screen before it drags.
class EventSystemDragArea : public Component {
public:
    static void Describe(ClassInfo<EventSystemDragArea>& c);
    void OnStarted() override;
    int pixelDragThreshold = 20;
};

// There while a toggle is off.
class InvertedToggleCheckmark : public Component {
public:
    static void Describe(ClassInfo<InvertedToggleCheckmark>& c);
    void Invert(bool toggle) { Object().SetActive(!toggle); }
};

// Lets the texture of the raw image beside it run sideways.
class ScrollRawImage : public Component {
public:
    static void Describe(ClassInfo<ScrollRawImage>& c);
    void OnStarted() override;
    void OnFrame() override;
    float speed = 0; // widths a second

private:
    Ref<engine::RawImage> image;
};

// An effect that ends with the splash screen.
class FXDisabler : public Component {
public:
    static void Describe(ClassInfo<FXDisabler>& c);
    void OnCreated() override { Object().SetActive(true); }
    void OnSplashClosed() { Object().SetActive(false); }
    void OnDestroyed() override;
};

class DontDestroy : public Component {
public:
    void OnCreated() override { Object().KeepAcrossScenes(); }
};

// An object that is only there to run a routine, and goes when that has ended.
class EmptyKinetor : public Component {
public:
    static void RunAlone(Routine routine);
    void Run(Routine routine) { StartRoutine(RunAndGo(std::move(routine))); }

private:
    Routine RunAndGo(Routine routine);
};

// A text on a thing of the scene, on a canvas that stands there.
class LocalizedTextMesh : public Component {
public:
    static void Describe(ClassInfo<LocalizedTextMesh>& c);
    void OnCreated() override;

private:
    std::string keyValue;
};

void AddSmallComponents();
