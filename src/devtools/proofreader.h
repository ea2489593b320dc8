#pragma once
#include <string>

namespace engine {
class Text;
}

// What a reader would hold against a text as it stands in its box, or empty: it doesn't fit, has shrunk too far, breaks
// a word, shows a key, a placeholder or a tag, or has a character that no font draws.
std::string FaultOf(const engine::Text& text);

// Steps of a journey:
//     proofread             from here on, every text that is shown is read, and each fault printed once; also what has
//                           stayed English in another language
//     expect proofread      there was none
void AddProofreaderSteps();
