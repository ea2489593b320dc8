#pragma once
#include <string_view>

// For taking short texts of content apart.
namespace engine {

// Without the blanks and line ends around it.
inline std::string_view Trim(std::string_view text) {
    while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ') text.remove_prefix(1);
    while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.remove_suffix(1);
    return text;
}

// Takes the text up to `mark` off the front; all of it when there is none.
inline std::string_view TakeUntil(std::string_view& text, char mark) {
    const size_t at = text.find(mark);
    const std::string_view taken = text.substr(0, at);
    text.remove_prefix(at == std::string_view::npos ? text.size() : at + 1);
    return taken;
}

// "coin" of "base_ui/coin"; all of it when there is no `mark`.
inline std::string_view AfterLast(std::string_view text, char mark) { return text.substr(text.rfind(mark) + 1); }

} // namespace engine
