#pragma once
#include "hidden_object/results/level_dialog.h"

namespace engine {
class Text;
}

// Small windows that say one thing over the room and go by themselves.

// "All found!", in stronger words when it is opened with three keys or more.
class SceneCompleteDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<SceneCompleteDialog>& c);
    using LevelDialog::Open;
    void Open(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Text> mainText;
    std::string baseLocalizationKey, excellentLocalizationKey; // of the sheet "Common"; the second may be empty
    float timeToClose = 2;
};

// Takes the taps for some seconds, after the player has drummed on a room without a clock.
class CoolDownHoDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<CoolDownHoDialog>& c);
    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override {}

private:
    Routine CountDown();
    void ShowText(int seconds, int dots);

    Ref<engine::Text> keepCalmText, timerText;
    std::string textKey; // of the sheet "Common"
    float delay = 5;
};

// On the first day: a word about the last present that the score has reached. Without one it doesn't open.
class ProgressRewardsHintDialog : public LevelDialog {
public:
    struct ProgressRewardSetting {
        static void Describe(ClassInfo<ProgressRewardSetting>& c) {
            FIELDS(c, offset, localizationKey, localizationSheet);
        }
        Vector3 offset;
        std::string localizationKey, localizationSheet;
    };
    static void Describe(ClassInfo<ProgressRewardsHintDialog>& c);
    void OpenInQueue(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;

private:
    Ref<SceneObject> spineTransform; // stands by the present
    Ref<engine::Text> text;
    std::vector<ProgressRewardSetting>
        rewardSettings; // for the first present, the second, ...; the last for all others
    float timeToClose = 3;
};
