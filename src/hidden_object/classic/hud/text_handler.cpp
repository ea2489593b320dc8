/*
 * Prints a text into a label bit by bit. ShowText ends any earlier printing, splits the text into
 * letters and starts a timer; each tick moves `printed` on and rebuilds the whole string with its
 * tags. The timer exists just as long as the printing, so IsPrinting asks for nothing else.
 */
#include "hidden_object/classic/hud/text_handler.h"

#include "core/timing/timer_kinetor.h"
#include "engine/ui/text.h"

static constexpr size_t LettersInAFrame = 2;

void TextHandler::ShowText(const Ref<engine::Text>& itsLabel, std::string_view text) {
    EndOfPrinting(false);
    label = itsLabel;
    letters.clear();
    for (const char byte : text)
        if ((byte & 0xc0) == 0x80 && !letters.empty())
            letters.back() += byte; // a further byte of the same letter
        else
            letters.emplace_back(1, byte);
    printed = 0;
    label->SetText(Written(0));
    timer = MakeShared<TimerListener>();
    timer->InitDirect(0);
    timer->AddListenerUpdateTime([this](float) { UpdatePrint(); });
    TimerKinetor::CreateInstance(true)->AddTimer(timer);
    timer->Play();
}

void TextHandler::UpdatePrint() {
    printed += LettersInAFrame;
    // Runs on a little past the last letter: five letters end at the fifth tick, when `printed` is
    // 10.
    if (printed >= letters.size() + 2 * LettersInAFrame) return EndOfPrinting(true);
    label->SetText(Written(printed));
}

void TextHandler::EndOfPrinting(bool show) {
    if (label) label->SetText(show ? Written(letters.size()) : "");
    if (!timer) return;
    timer->Stop();
    // The listener holds `this`, so it must go before the handler does.
    timer->ResetListener();
    if (TimerKinetor::HasInstance()) TimerKinetor::Instance()->RemoveTimer(timer);
    timer = nullptr;
}

// Its first letters; those that follow fade away.
std::string TextHandler::Written(size_t count) const {
    std::string written;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (i == count) written += "<alpha=#CC>";
        if (i == count + LettersInAFrame) written += "<alpha=#44>";
        if (i == count + 2 * LettersInAFrame || (i == 0 && count == 0)) written += "<alpha=#00>";
        const bool isMark = letters[i] == "[" || letters[i] == "]";
        // Brackets are never printed but do count as letters. "a[b]" at 2 gives a, the colour tag,
        // the faint tag and b.
        if (!isMark)
            written += letters[i];
        else if (i < count)
            written += letters[i] == "[" ? "<color=#1b7b38bb>" : "</color>";
    }
    return written;
}
