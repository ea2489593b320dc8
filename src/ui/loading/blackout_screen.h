#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Covers the screen while a scenario sets the stage. With a caption it grows dark for it, and the caption's closing
// movement ends with HideBack. Without one the last picture stands still, and then passes into the new one.
class UIBlackoutScreen : public Component {
public:
    static void Describe(ClassInfo<UIBlackoutScreen>& c);
    void Show(const std::string& textKey); // of the sheet "Dialogues"; may be empty
    void Hide();
    // For what changes at once: the picture from before passes into the new one.
    static void PassOver();
    void HideBack();
    void OnLateFrame() override;
    // From when on nobody sees what changes.
    bool IsCovering() const { return !fade.IsPlaying(); }

private:
    void FadeTo(const Ref<engine::Graphic>& cover, float alpha, void (UIBlackoutScreen::*then)());
    void StandStill();
    void Cover(bool on);
    void ShowText();
    void Gone();

    Ref<engine::Text> textElement;
    float animDuration = 1;
    Ref<engine::Graphic> imageComponent; // the dark layer
    Ref<engine::RawImage> still;
    std::unique_ptr<engine::Texture> lastPicture;
    float lastShape = 1; // of the screen that it shows
    std::vector<Ref<SceneObject>> goTweens;
    Ref<SceneObject> goText;
    engine::Tween fade;
    bool isLeaving = false;
};
