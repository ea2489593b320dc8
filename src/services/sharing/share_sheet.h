#pragma once
#include "prelude.h"

// Where a device offers ways to send a text to somebody. This machine has one: the clipboard.
namespace ShareSheet {

// Says that the text lies there now; set by the game.
inline std::function<void()> show;
void Share(const std::string& title, const std::string& text);

} // namespace ShareSheet
