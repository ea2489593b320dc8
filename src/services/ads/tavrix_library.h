#pragma once
#include "prelude.h"

namespace TavrixSDK {
// Stands for the Java library: the same operations and messages, and cards of the notice-board for its films.
Any TavrixLibrary(const std::string& classPath, const std::string& method, const Params& arguments);
} // namespace TavrixSDK
