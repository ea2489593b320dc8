#pragma once
#include "prelude.h"

// The id by which advertisers know this device. This local stand-in answers for a machine that has none.
namespace AdvertisingId {
// Answers with the id, whether the player may be tracked, and what went wrong.
inline void Request(const Action<std::string, bool, std::string>& answer) { answer("", false, "there is none"); }
} // namespace AdvertisingId
