#pragma once
#include "prelude.h"

// Knows which advert brought a player, and is told what came of it. On this machine the game's own server hears it
// instead, through `deliver`.
namespace Attribution {
using Values = OrderedMap<std::string, std::string>;
inline std::function<void(const std::string& name, const Values& values)> deliver = [](const auto&, const auto&) {};

inline bool isStarted = false;
inline void SetIsDebug(bool value) {}
inline void SetCustomerUserId(const std::string& id) {} // the server knows who tells it something
inline void InitSDK(const std::string& devKey, const std::string& appId) {}
inline void StartSDK() { isStarted = true; }
inline void SendEvent(const std::string& name, const Values& values) { deliver(name, values); }
} // namespace Attribution
