#pragma once

// Fixed values that the maker's servers know.
namespace CoreConstants {
inline constexpr const char* CORE_VERSION = "3.0.11";
inline constexpr const char* ENGINE_VERSION = "1.0";
inline constexpr const char* LOG_TYPE_CORE = "CORE";
enum : int { PLATFORM_NONE = 0, PLATFORM_ANDROID = 1, PLATFORM_IOS = 2, PLATFORM_AMAZON = 4 };
} // namespace CoreConstants
