#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Darkens the screen and shows a caption, as scenarios want it. The caption's closing movement ends with HideBack.
class UIBlackoutScreen : public Component {
public:
    static void Describe(ClassInfo<UIBlackoutScreen>& c);
    void Show(const std::string& textKey); // of the sheet "Dialogues"; empty for no caption
    void ShowAtOnce();
    void Hide();
    void HideBack();
    float AnimDuration() const { return animDuration; }

private:
    void FadeTo(float alpha, void (UIBlackoutScreen::*then)());
    void ShowText();
    void Gone() { Object().SetActive(false); }

    Ref<engine::Text> textElement;
    float animDuration = 1;
    Ref<engine::Graphic> imageComponent; // the dark layer
    std::vector<Ref<SceneObject>> goTweens;
    Ref<SceneObject> goText;
    engine::Tween fade;
};
