#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

// "1 coin", "5 coins": a text with a number in it may have several forms. They travel together, as one string that
// Format takes apart, so that whoever asks for a text and fills it needn't know of them.
namespace engine {

std::string JoinForms(const std::vector<std::string>& forms);
bool HasForms(std::string_view text);

// Which form a number wants is said by its digits, and by the language.
using FormRule = size_t (*)(std::string_view digits);
void SetFormRule(FormRule rule);

class FormatValue;
// One form of each text in `text`: the one for this number, or for the first one that the text shows.
std::string ChooseForms(std::string_view text, std::string_view digits);
std::string ChooseForms(std::string_view text, std::span<const FormatValue> values);

} // namespace engine
