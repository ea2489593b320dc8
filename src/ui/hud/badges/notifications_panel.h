/*
 * Declares a HUD panel and the elements on it that remind the player of letters, requests for
 * lives and offers. The panel hands out its hearts element and its sale container to callers,
 * while it makes the mail elements itself from a template. Sale elements carry their offer as the
 * origin of a UIObject, and the timed one starts or stops its timer when that origin is set.
 */
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shop/offers/i_offer.h"
#include "ui/animation/element_animation.h"
#include "ui/lists/container.h"
#include "ui/widgets/ui_timer.h"
#include "ui/windows/ui_events.h"

class Mail;

// A letter that waits; a tap opens it, and its rewards are given when it closes.
class UIMailNotificationElement : public Component {
public:
    static void Describe(ClassInfo<UIMailNotificationElement>& c);
    void SetMail(const Shared<Mail>& value);
    // A count of 0 or less hides the number.
    void SetMailCount(int count);
    void OnClick();

private:
    Ref<engine::Image> mainImage;
    Ref<engine::Text> mailCountT;
    // Empty until SetMail; a click before that only logs an error.
    Shared<Mail> mail;
};

// Friends who ask for lives.
class UIHeartsNotificationElement : public Component {
public:
    static void Describe(ClassInfo<UIHeartsNotificationElement>& c);
    void UpdateElement(int count);
    // A count of 0 switches the whole object off.
    void HideElement() { UpdateElement(0); }
    void OnClick();

private:
    Ref<engine::Text> heartsMessagesTextElement;
};

// A reminder of an offer.
class UISaleNotificationElement : public UIObject<Shared<IOffer>> {
public:
    static void Describe(ClassInfo<UISaleNotificationElement>& c);
    void OnClick();
};
// Counts down the seconds left if its offer is a timed one; for other offers the timer stands
// still.
class UISaleNotificationWithTimeElement : public UISaleNotificationElement {
public:
    static void Describe(ClassInfo<UISaleNotificationWithTimeElement>& c);

protected:
    void OnOriginSet() override;

private:
    Ref<UiTimer> timer;
};
class UISaleNotificationContainer : public UIContainer<UISaleNotificationElement, Shared<IOffer>> {
public:
    static void Describe(ClassInfo<UISaleNotificationContainer>& c) {
        c.Base<UIContainer<UISaleNotificationElement, Shared<IOffer>>>();
    }
    // One key for all offers leaves room for a single element, whichever offer it belongs to.
    std::string GetKey(const Shared<IOffer>&) const override { return "oneandonly"; }
    void ShowNotification(const Shared<IOffer>& offer);
    void HideNotification();

protected:
    Ref<UISaleNotificationElement> GetInstance(const Shared<IOffer>& offer) override;
};

// What waits for the player, on the side of the HUD: letters (the first one shows how many), requests, an offer.
class UINotificationsPanel : public Component {
public:
    static void Describe(ClassInfo<UINotificationsPanel>& c);
    void OnStarted() override;
    // Needs no id: all mail ids are gone through, and those without an element get one.
    void OnMailAdded() { UpdateMailNotifications(); }
    void OnMailRemoved(const UIEventsMailsArgs& args);
    void PlayElementAnimation(bool show);
    Ref<UIMailNotificationElement> GetFirstMailNotification() const;
    void UpdateHeartsNotifications(int count);
    const Ref<UIHeartsNotificationElement>& HeartsNotificationElement() const { return heartsNotificationElement; }
    const Ref<UISaleNotificationContainer>& SaleNotificationContainer() const { return saleNotificationContainer; }

private:
    void UpdateMailNotifications();
    void ShowFirst();
    Ref<SceneObject> mailsRoot;
    Ref<UIHeartsNotificationElement> heartsNotificationElement;
    Ref<UISaleNotificationContainer> saleNotificationContainer;
    // Cloned under mailsRoot, once for each new letter.
    Ref<UIMailNotificationElement> notificationTemplate;
    Ref<UITweenElementAnimation> tweenAnim;
    OrderedMap<std::string, Ref<UIMailNotificationElement>> list; // by the mail's id
};
