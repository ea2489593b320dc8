#pragma once
#include "engine/ui/slider.h"
#include "events/special_events/windows/special_event_windows.h"
#include "events/sunflower/line_event.h"
#include "ui/windows/special_event_dialogs.h"

// A line event's window: how far it is to the next present. At the end of the line it says goodbye. It may have a
// RevuzuZavidavivProgressView or a UILineEventWindow.
class LineEventDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<LineEventDialog>& c);
    void OnInit(const Ref<SpecialEventItem>& event) override;
    void OnPlayButtonClick() override;
    void OnInfoButtonClick() { lineEventItem->ShowInfoPopup(); }

private:
    Ref<LineEventItem> lineEventItem;
    Ref<engine::Slider> progressBar;
    Ref<engine::Text> progressCounter;
    Ref<engine::Image> nextGift;                      // or none
    std::vector<Ref<engine::Sprite>> presents;        // one a present
    std::vector<Ref<SceneObject>> onTheWay, atTheEnd; // what is seen only then
    int shownLevel = -1;
};

// It introduces itself. Opened again from its window, it explains how it goes.
class LineEventStartDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<LineEventStartDialog>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;

private:
    bool isStartDialog = false;
    Ref<SceneObject> playButton, okButton;
};

// The washing line, with its passenger: it introduces itself, and on Valentine's day it hangs beside the next level.
class LabradorStartDialog : public BaseDialogEventDialog {};
class LabradorPartValentinesDay : public OverLevelDialog {};
