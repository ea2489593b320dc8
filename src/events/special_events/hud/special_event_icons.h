#pragma once
#include "engine/ui/text.h"
#include "prelude.h"

class IconPart;
class SpecialEventItem;
class UIUpdater;

// What stands in a row with others on the HUD, the highest priority first.
struct IIcon {
    virtual ~IIcon() = default;
    virtual int Priority() const { return 0; }
    virtual SceneObject& Entity() const = 0;
};

// A running event over the garden. It drops into its place when the player first sees it in this run, is "New!" until
// it was opened or another one has come, counts down, and flies off when the event is over. Most events have this one
// with another picture:
//     <UISpecialEventIcon like="events/parts/icon"><Image name="picture" sprite="events/event_sunflower"/>
// One that shows more derives from it.
class UISpecialEventIcon : public Component, public IIcon {
public:
    static void Describe(ClassInfo<UISpecialEventIcon>& c);
    std::string idIcon;    // of the template that it was made from
    bool isInited = false; // it hears of its event
    SceneObject& Entity() const override { return Object(); }
    bool IsOf(const Ref<IconPart>& part) const { return isInited && iconPart == part; }

    virtual void Init(const Ref<IconPart>& part);
    virtual void UpdateIcon() {
        UpdateElement();
        OnUpdateEvent();
    }
    virtual void ResetIcon(const Ref<IconPart>& part);
    virtual void UpdateElement();
    virtual void OnUpdateEvent();
    virtual void UpdateTimerElemets();
    virtual void StartTimer();
    virtual void OffTimer();
    virtual void UpdateTimerText();
    virtual int GetSecondsLeft() const;
    virtual void OnButtonClick();
    virtual void DisableIcon();              // it hears of its event no more
    virtual Vector2 GetIconPosition() const; // where things fly to

    void OnLanded(); // on its place, by its clip
    void OnEnabled() override;

protected:
    void Show(bool visible);
    void ShowTime(bool visible);
    void TellTimerEnd(); // once a run
    static Ref<SpecialEventItem>
    Newest(); // the last that has come of those that the player hasn't looked at; perhaps none
    bool HasTimer() const { return timerTextElement && timerUpdater; }

    Ref<IconPart> iconPart;
    Ref<engine::Text> textElement, timerTextElement;
    Ref<UIUpdater> timerUpdater;
    Ref<SceneObject> timer;    // the plate behind the time; none: the text alone
    Ref<SceneObject> finished; // in the place of the time, when that is over; none: nothing
    Ref<SceneObject> isNew;    // a mark

private:
    enum class Flight { None, Comes, Leaves };
    Routine DropIn();
    void Rest();
    void FlyOff();

    Flight flight = Flight::None;
};

// The hearts of Valentine's day.
class UILabradorValentinesDayEventIcon : public UISpecialEventIcon {};
