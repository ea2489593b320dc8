#pragma once
#include <string>
#include <string_view>

namespace engine {

// What somebody else wrote, for a text with markup of our own: it shows letter by letter, and nothing in it is a tag.
// Ends of lines become blanks; characters that control others or turn the direction of writing are left out.
//     text->SetText(Format("<b>{0}</b> has joined", AsTyped(name)));
std::string AsTyped(std::string_view text);

constexpr char32_t TypedTagStart = 0xf8f0; // in such a text: a "<" that begins no tag

} // namespace engine
