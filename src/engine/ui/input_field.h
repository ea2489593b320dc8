#pragma once
#include "engine/ui/control.h"

namespace engine {

// A text that the player writes. A tap opens the keyboard; Enter, the back key or a tap elsewhere ends it, and Tab goes
// on to the next one.
class InputField : public Control, public IPointerClick, public IDrag {
public:
    enum class Content : uint8_t { Any, Number, Password };
    static void Describe(ClassInfo<InputField>& c);

    const std::string& GetText() const { return text; }
    // Tells the listeners if that changes it.
    void SetText(const std::string& value);
    void SetTextQuietly(const std::string& value);
    void SetPlaceholder(const std::string& value);

    int characterLimit = 0; // 0 = none
    bool multiLine = false;
    Content content = Content::Any;
    // Asked about each character before it goes in at `index`: answers it, another one, or 0 for none.
    std::function<char32_t(const std::string& text, int index, char32_t character)> validate;

    // Puts the text on its label in another way, character for character. None: as it is.
    std::function<void(const std::string& text)> show;

    ControlEvent<std::string> onChange, onEndEdit;
    ControlEvent<std::string> onSubmit; // after onEndEdit, when it was Enter that ended it

    bool IsFocused() const { return focused; }
    void Focus();
    void Leave();

    void OnPointerClick(PointerEvent& e) override;
    void OnDrag(PointerEvent& e) override {} // writing, not scrolling
    void OnDeselect() override { Leave(); }
    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void MakeParts() override;

private:
    void Type(std::string_view typed);
    void Erase(int from, int to);
    void GoToNext();
    void ShowText();
    void ShowCursor();

    std::string text;
    Ref<Text> label, placeholder;
    Ref<Image> cursor;
    std::string hint;
    bool focused = false;
    int at = 0; // the cursor, in characters
    double blinkStart = 0;
};
void Describe(EnumNames<InputField::Content>& e);

} // namespace engine
