#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/animation/tween.h"
#include "engine/ui/image.h"

// A colour that comes over the whole screen, windows too, and goes again: for hiding how one picture becomes another.
// Nothing below it is touched meanwhile.
class FadeManager : public MonoSingleton<FadeManager> {
public:
    static void Describe(ClassInfo<FadeManager>& c);
    void Fade(bool showing, float duration); // in the last colour; black at first
    void Fade(bool showing, float duration, Color newColor) {
        color = newColor;
        Fade(showing, duration);
    }

private:
    void Gone() { fadeImage->Object().SetActive(false); }
    Ref<engine::Image> fadeImage;
    Color color{0, 0, 0};
    engine::Tween fade;
};
