#pragma once
#include "engine/draw/screen.h"
#include "engine/ui/rect_transform.h"
#include "prelude.h"

// Keeps its rectangle within the part of the screen that no notch covers, also when the device is turned. Held in
// landscape, only the side where the notch is gives way, unless `bothSide` is set.
class ScreenSize : public Component {
public:
    static void Describe(ClassInfo<ScreenSize>& c);
    static inline bool isLandscape = false;

    void ApplySafeArea();
    static Rect GetSafeArea() { return engine::Screen::SafeArea(); }

    void OnCreated() override;
    void OnStarted() override { ApplySafeArea(); }
    void OnFrame() override;
    void OnDestroyed() override { std::erase(helpers, this); }

private:
    // What all of them saw last; whoever notices a change first tells the others.
    static void OrientationChanged();
    static void SafeAreaChanged();
    static void ResolutionChanged();
    static void ApplyToAll();
    static Vector2 Resolution() { return {float(engine::Screen::Width()), float(engine::Screen::Height())}; }
    static inline std::vector<ScreenSize*> helpers;
    static inline engine::Screen::Orientation lastOrientation{};
    static inline Vector2 lastResolution;
    static inline Rect lastSafeArea;

    bool TakeCanvas();
    Ref<engine::Canvas> canvas; // the interface's own
    bool bothSide = false;
};

// Gives way to notches on both sides once, when it starts.
class ScreenSizeEvents : public Component {
public:
    static void Describe(ClassInfo<ScreenSizeEvents>& c);
    void OnStarted() override;

private:
    Ref<engine::RectTransform> safeAreaEvent;
};
