#pragma once
#include "events/special_events/hud/special_event_icons.h"

class HUDAdditionalPart;
class UITimerElement;

// Something else of an event on the HUD, such as a counter: smaller than its icon, and only while it runs.
class UISpecialEventHUDElement : public Component, public IIcon {
public:
    static void Describe(ClassInfo<UISpecialEventHUDElement>& c);
    std::string elementId; // of the template that it was made from
    bool Inited = false;
    SceneObject& Entity() const override { return Object(); }
    bool IsOf(const Ref<HUDAdditionalPart>& part) const { return Inited && hudPart == part; }
    const Ref<engine::Text>& TextElement() const { return textElement; }

    virtual void Init(const Ref<HUDAdditionalPart>& part);
    virtual void OnEventStarted();
    virtual void OnEventEnded() { Object().SetActive(false); }
    virtual void OnUpdateEvent() {}

protected:
    Ref<engine::Text> textElement;
    Ref<HUDAdditionalPart> hudPart;
};

// The time that is left.
class UIEventTimerHUDElement : public UISpecialEventHUDElement {
public:
    static void Describe(ClassInfo<UIEventTimerHUDElement>& c);
    void Init(const Ref<HUDAdditionalPart>& part) override;
    void OnEventStarted() override { Object().SetActive(true); }
    void OnEventEnded() override;

private:
    void TellTimerEnd();
    Ref<UITimerElement> eventTimer;
};
