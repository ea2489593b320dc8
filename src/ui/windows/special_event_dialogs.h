#pragma once
#include "engine/ui/text.h"
#include "events/special_events/special_event_item.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/base_dialog.h"

// Who asks for an event's window, and whether the event's progress has changed since it was seen.
struct UISpecialEventParams {
    std::string invokerKey;
    bool changed = false;
};

// The player taps "play" in one of its windows, which is closed by then. An event without a way of its own is played in
// the rooms, if it counts them.
void PlayEvent(const Ref<SpecialEventItem>& event);

// The base of windows about one event: knows it, counts down to its end, and hands a tap on "play" to it. Opened with
// the event, or bound to it before.
class SpecialEventDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SpecialEventDialog>& c);
    void Init(const Ref<SpecialEventItem>& specialEvent);
    void OnOpen(const Params& param) override;

    virtual void OnInit(const Ref<SpecialEventItem>& specialEvent) { InitElements(); }
    virtual void InitElements();
    virtual void UpdateElements() {}
    virtual void StartTimer();
    virtual void UpdateTimerText();
    virtual int GetSecondsLeft() const { return m_SpecialEvent ? m_SpecialEvent->GetSecondsLeft() : 0; }
    virtual void OnPlayButtonClick();
    virtual void OnIconButtonClick() {}

protected:
    Ref<engine::Text> timerTextElement, descriptionText;
    Ref<UIUpdater> timerUpdater;
    Ref<SpecialEventItem> m_SpecialEvent;
};

// The same for the older start windows, by the server's clock. Opened with the event and maybe UISpecialEventParams.
class BaseDialogEventDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<BaseDialogEventDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    virtual void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters);
    virtual void OnPlayButtonClick();

protected:
    Ref<SpecialEventItem> specialEvent;
    Ref<UIUpdater> timerUpdater;
    Ref<engine::Text> timerText;

private:
    void UpdateTime();
};
class BaseUIPartDialog : public BaseDialogEventDialog {};
