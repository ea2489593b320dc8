#pragma once

// The help desk. So far it has no pages.
namespace Support {
inline void InitFaq() {} // starts to load them
inline void ShowFaq() {}
} // namespace Support
