#pragma once
#include "engine/input/pointer_events.h"
#include "engine/ui/text.h"
#include "prelude.h"

namespace QuillonSDK {

// Fills the text beside it from the SDK's own sheets, in their language.
class UiTextLocalizer : public Component {
public:
    static void Describe(ClassInfo<UiTextLocalizer>& c);
    void UpdateText();
    void OnEnabled() override { UpdateText(); }

    std::string localizationKey;
    std::string localizationSheet; // empty: "main"
    std::string format;            // "{0}:"; empty: the text alone
};

// Makes [words in brackets] of the text beside it something to tap. A bracket without its other half, and words that
// lead nowhere, stay as they are written.
class BracketLinks : public Component, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<BracketLinks>& c) { c.Base<Component>(); }
    void SetText(std::string_view text);
    void OnPointerClick(engine::PointerEvent& e) override;

protected:
    virtual size_t Count() const = 0;
    virtual void Follow(size_t index) = 0;
};

// They open pages.
class HyperlinkText : public BracketLinks {
public:
    static void Describe(ClassInfo<HyperlinkText>& c);

protected:
    size_t Count() const override { return links.size(); }
    void Follow(size_t index) override;

private:
    std::vector<std::string> links;
};

// They do what somebody else says. Give the actions first, then the text.
class ActionText : public BracketLinks {
public:
    static void Describe(ClassInfo<ActionText>& c) { c.Base<BracketLinks>(); }
    void SetActions(std::vector<Action<>> newActions) { actions = std::move(newActions); }

protected:
    size_t Count() const override { return actions.size(); }
    void Follow(size_t index) override { actions[index](); }

private:
    std::vector<Action<>> actions;
};

} // namespace QuillonSDK
