/*
 * Tints one image from clear to the stored colour or back, ending any running tint first, and
 * switches the image off once cleared.
 */
#include "ui/loading/fade_manager.h"

void FadeManager::Describe(ClassInfo<FadeManager>& c) {
    c.Base<Component>();
    FIELDS(c, fadeImage);
}

void FadeManager::Fade(bool showing, float duration) {
    const Color clear(1, 1, 1, 0);
    fade.Kill();
    fadeImage->Object().SetActive(true);
    fadeImage->SetColor(showing ? clear : color);
    fade = engine::Tween::Tint(fadeImage, showing ? color : clear, duration);
    if (!showing) fade.Then(this, &FadeManager::Gone);
}
