#pragma once
#include "hidden_object/classic/second_camera/ar_room.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Text;
} // namespace engine

// What a level of the second camera would begin with. Closing it gives back the energy that the level has cost.
class ARTutorialWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<ARTutorialWindow>& c);
    void OnCloseClick();
    void TryCloseWindowByEscapeButton() override { OnCloseClick(); }

private:
    static void AddUsedEnergy();
};

// ... and what it would end with.
class AR_FinishWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<AR_FinishWindow>& c);
    static void Show(int coins);
    void SetData(int coins);
    void OnOpen(const Params& param) override;
    void OnDisabled() override { lock.Release(); } // somebody may close it early
    void OnDoneClick() { Close(); }
    void OnPlayAgainClick(); // into the tutorial's window: there is no level

private:
    Routine Reveal();
    void ShowButtons();
    Ref<engine::Text> _rewardLabel;
    Ref<engine::Button> _playAgainButton, _doneButton;
    int reward = 0;
    Hold lock;
};

// Some things before a second camera, for testers to tap.
class SecondCameraWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<SecondCameraWindow>& c);
    void OnOpen(const Params& param) override;
    void OnDialogStateChanged(DialogState newState) override;
    void OnTap(); // somewhere on the picture

private:
    void OnSceneClick(Vector3 screen, std::string id);
    void ShowLeft();
    std::vector<HOItemConfigNoSprite> things;
    std::vector<Ref<engine::Sprite>> sprites; // of the things
    Ref<engine::Text> words;
    Ref<SceneObject> room;
    Hold garden; // rests
    std::unique_ptr<HiddenObjectCreatorAR> creator;
    std::unique_ptr<HiddenObjectRaycasterAR> raycaster;
};
