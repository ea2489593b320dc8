#pragma once
#include "core/timing/timer_listener.h"

namespace engine {
class Text;
}

// Writes a text as a typewriter does, its newest letters still faint; [words] in brackets are green.
class TextHandler {
public:
    ~TextHandler() { EndOfPrinting(false); }
    void ShowText(const Ref<engine::Text>& label, std::string_view text); // also while it writes another
    void EndOfPrinting(bool show);
    bool IsPrinting() const { return bool(timer); }

private:
    void UpdatePrint();
    std::string Written(size_t count) const;
    Ref<engine::Text> label;
    std::vector<std::string> letters;
    size_t printed = 0;
    Shared<TimerListener> timer;
};
