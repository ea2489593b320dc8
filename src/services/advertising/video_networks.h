#pragma once
#include "prelude.h"

// Networks that have videos to show. On this machine they have none, unless a test gives them some.

// The maker's own, in which its games speak of one another.
namespace Tavrix {
inline std::string AppUserId;
inline bool hasVideos = false;
inline bool IsReadyVideo(std::string_view placement) { return hasVideos; }
inline void CacheVideo(std::string_view placement) {}
inline void ShowVideo(std::string_view placement) {}
} // namespace Tavrix

// Chooses among many others.
namespace IronSource {
inline bool hasVideos = false;
inline bool IsRewardedVideoAvailable() { return hasVideos; }
inline void ShowRewardedVideo(const std::string& placement) {}
} // namespace IronSource
