#pragma once
#include "engine/ui/image.h"
#include "prelude.h"

// Elements that follow the shape of the screen, or of what they lie in.

// Covers its parent with a picture that keeps its proportions.
class UIImageResizer : public Component {
public:
    static void Describe(ClassInfo<UIImageResizer>& c);
    void OnCreated() override { Resize(); }
    void OnLateFrame() override { Resize(); }

private:
    void Resize();
    Ref<engine::Image> view;
    Ref<engine::RectTransform> background, parentRect;
};

// The same by its scale, with all that is on it. It grows for an upright screen, and stays as it was drawn on all
// others.
class UISceneletResizer : public Component {
public:
    static void Describe(ClassInfo<UISceneletResizer>& c);
    void OnStarted() override { localScale = Target().Object().LocalScale(); }
    void OnLateFrame() override;

private:
    engine::RectTransform& Target() const { return targetRect ? *targetRect : *engine::RectTransform::Of(&Object()); }
    Ref<engine::RectTransform> parentRect, targetRect;
    Vector3 localScale{1, 1, 1};
    bool isOnlyForUpright = false; // its picture lies behind another one that leaves an upright screen's ends free
};

// Drawn for the height that its LayoutElement prefers, and scaled to the one that it has.
class UIElementScaler : public Component {
public:
    static void Describe(ClassInfo<UIElementScaler>& c);
    void OnLateFrame() override;
};

// Shows pictures of different sizes with their pivots at one place.
class UIImageWithAnchor : public Component {
public:
    static void Describe(ClassInfo<UIImageWithAnchor>& c);
    void SetSprite(const Ref<engine::Sprite>& sprite);

private:
    bool ignoreX = false, ignoreY = false; // stays where it is
};

// A window's panel, larger or smaller by the shape of the screen.
class UIDialogScaler : public Component {
public:
    static void Describe(ClassInfo<UIDialogScaler>& c);
    void OnStarted() override { Scale(); }
    void OnFrame() override { Scale(); }

private:
    void Scale();
    float scale4x3 = 1, scale3x2 = 1, scale16x10 = 1, scale16x9 = 1, scale18x9 = 1, scale20x9 = 1;
    float ratio = 0; // that it was scaled for
};

// On screens wider than that, the canvas beside it fits its design in another way (see Canvas::Match).
class UICanvasScaler : public Component {
public:
    static void Describe(ClassInfo<UICanvasScaler>& c);
    void OnCreated() override;

private:
    float specialAspectRatio = 2, witdhMatchCoef = 1;
};
