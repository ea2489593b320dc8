#pragma once
#include "data/language/localize.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text.h"
#include "prelude.h"

// A badge on a button: something new waits behind it.
class UINotification : public Component {
public:
    static void Describe(ClassInfo<UINotification>& c);
    const std::string& Key() const { return notifierId; }
    virtual void UpdateScenelet();
    void ViewNotifier();
    // With a number from 2 on.
    void Activate(bool activate, int value = 0);

    void OnCreated() override;
    void OnEnabled() override { UpdateScenelet(); }

private:
    void OnGardenLoaded();
    std::string notifierId;
    Ref<SceneObject> notifierScenelet;
    Ref<engine::Text> number;
    Ref<engine::LayoutElement> layoutToIgnore;
};

// Says whether the wheel turns for free.
class FortuneWheelNotification : public UINotification, public ILocalize {
public:
    static void Describe(ClassInfo<FortuneWheelNotification>& c);
    void UpdateScenelet() override;
    void OnLanguageSwitch() override { UpdateScenelet(); }

private:
    Ref<engine::Text> text;
    std::string freeTextKey, paidTextKey; // of the sheet "Common"
};

class EnergyOfferLabelNotification : public UINotification {
public:
    void OnCreated() override;

private:
    void Init();
};
