#pragma once
#include "engine/ui/text.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/base_dialog.h"

// Windows of a few lines that any feature may open.

// A text that goes by itself once it has been read, and not before `time`. No other window waits for that.
class HintDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<HintDialog>& c);
    HintDialog() { preventQueue = true; }
    void OpenPopup(PopupCallback callback, const std::string& mainText, float time = 0);

private:
    Routine CloseAfter(float time);
    Ref<engine::Text> mainTextElement;
};

// Counts down the seconds that it is opened with, and closes; the back key doesn't.
class WaitForConnectionDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<WaitForConnectionDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    void TryCloseWindowByEscapeButton() override {}

private:
    void UpdateTimer();
    Ref<engine::Text> timerText;
    Ref<UIUpdater> timer;
    int64_t timeToClose = 0; // Unix seconds
};

// Nothing to see: lets code wait in the queue of windows until the screen is free. Open it with an Action<> to run, and
// with a std::function<bool()> that tells when it may close; without one it closes at once.
class FakeDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override;
    void TrackWindowOpen() override {}

private:
    std::function<bool()> closeCondition;
};

// An effect over the whole screen; closes when that is over, at the latest after two seconds.
class FullscreenEffectDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FullscreenEffectDialog>& c);
    void OnOpen(const Params& param) override;

private:
    void CloseIfOpen();
    int closeCall = -1;
};

// Keep the player's fingers off while something is under way.
class WaitBackgroundDialog : public BaseDialog {};
class WaitingDialog : public BaseDialog {};

// What there is to know about one thing: an asset of base_ui/information, named like its id.
class UIInformationData : public engine::Asset {
public:
    static void Describe(ClassInfo<UIInformationData>& c);
    std::string titleID, textID; // keys of the sheet "Common"
};

// Opened with such an id; without one it keeps its words.
class InformationDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<InformationDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Text> titleText, contentText;
};
