#pragma once
#include "engine/ui/control.h"
#include "prelude.h"

class SettingsDialog;

// A language to choose in the settings. Its object is named like the language's code.
class UILanguageButton : public Component {
public:
    static void Describe(ClassInfo<UILanguageButton>& c);
    void OnThisButtonClick();
    void ShowActive(bool active);

    Ref<engine::Image> FlagImage, TextAct, TextNonAct;
    Ref<SettingsDialog> SettingsWindow;
};

// Round a small window: a tap there does what the back key does.
class TapBeside : public Component, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<TapBeside>& c);
    void OnPointerClick(engine::PointerEvent& e) override;

private:
    bool closes = true; // not where the player has to choose
};

// Something that can be explained.
struct IInformative {
    virtual ~IInformative() = default;
    virtual std::string GetInformationID() const = 0;
};

// Opens the information window, if there is something to explain.
class UIInformationButton : public Component {
public:
    static void Describe(ClassInfo<UIInformationButton>& c);
    void Click();

private:
    std::string contentID;
    Ref<SceneObject> informationTarget; // tells the id where the layout doesn't
};
