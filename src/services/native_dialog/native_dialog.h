#pragma once
#include "engine/base/hold.h"
#include "engine/ui/control.h"
#include "engine/ui/text.h"
#include "prelude.h"

// The operating system's dialog: a title, a text and two buttons, also when the game has no windows yet. This local
// stand-in draws it itself, above everything else, from the layout "builtin/system/NativeDialog".
class NativeDialog : public Component, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<NativeDialog>& c);
    // Answers once, whether it was the first button. The text may hold links: <a href='address'>word</a>.
    static Ref<NativeDialog> Show(const std::string& title, const std::string& body, const std::string& firstButton,
                                  const std::string& secondButton, Action<bool> answer);
    // One more, below the others, for those few who need it. Then only `chosen` is called.
    void Offer(const std::string& text, Action<> chosen);

    void OnFirst() { Answer(true); }
    void OnSecond() { Answer(false); }
    void OnOther();
    void OnPointerClick(engine::PointerEvent& e) override; // a link opens its page

private:
    void Answer(bool first);
    engine::Hold backKey; // it wants an answer
    Ref<engine::Text> title, body;
    Ref<engine::Button> first, second, other;
    Action<bool> answer;
    Action<> otherChosen;
};
