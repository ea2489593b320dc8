#pragma once
#include "hidden_object/results/level_dialog.h"

enum class BoosterType;
struct HiddenObjectFinishData;

// A last look after the clock has run out, opened with the level's finish data. The room shows one thing that was
// missed, and a clock of the player's own still helps; then the window that sells time follows. It stands still while
// another window covers it.
class TimesOutDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<TimesOutDialog>& c);
    Event<> OnBoosterUsed;
    void TimeOutClose(); // for those who don't want to wait

    using LevelDialog::Open;
    void Open(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;
    void Close() override;
    void TryCloseWindowByEscapeButton() override { TimeOutClose(); }

private:
    Routine CountDown();
    Routine ShowMissedItem();
    void OnUseBooster(BoosterType type);

    float delayBeforeHint = 0.4f, timer = 3, clockTimer = 6; // the longer one for who has a clock to use
    Shared<HiddenObjectFinishData> finishData;
    std::string pickedItemId;
};
