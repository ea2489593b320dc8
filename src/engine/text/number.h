#pragma once
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

// Numbers as texts, the same on every device whatever its language.
namespace engine {

// The shortest decimal form that reads back as the same number: 12, 0.1, 1E+20.
void AppendNumber(std::string& text, double value);
void AppendNumber(std::string& text, float value);
std::string NumberText(double value);
std::string NumberText(float value);

// A number in the form that a pattern asks for, halves rounded away from zero:
//   D3   at least three digits: 007          F2   two decimals: 3.70
//   N0   thousands apart: 12,500             0.#  digits (0) and digits if they are needed (#): 1.5
//   # ### ###   other characters stand where they are, the digits fill the places from the right
// `group` is what stands between the thousands of N. An unknown pattern gives the plain number.
std::string NumberText(double value, std::string_view pattern, std::string_view group = ",");
std::string NumberText(float value, std::string_view pattern, std::string_view group = ",");
std::string NumberText(int64_t value, std::string_view pattern, std::string_view group = ",");
template <class T>
requires std::is_integral_v<T> std::string NumberText(T value, std::string_view pattern, std::string_view group = ",") {
    return NumberText(int64_t(value), pattern, group);
}

// The whole text has to be a number, blanks around it aside. False leaves `value` as it is.
bool ParseNumber(std::string_view text, int& value);
bool ParseNumber(std::string_view text, int64_t& value);
bool ParseNumber(std::string_view text, float& value);
bool ParseNumber(std::string_view text, double& value);
// Numbers separated by commas: how many there are, or 0 if they are more than fit or one of them is none.
size_t ParseNumbers(std::string_view text, std::span<float> values);

} // namespace engine
