#pragma once
#include <string>

// The games service of the platform, with its achievements. So far nobody signs in.
namespace SocialServices {
inline void Init() {}
inline std::string LocalUserId() { return {}; } // empty while nobody is signed in
inline void SignOut() {}
inline void OnLocationCompleted(int index) {}
inline void OnLevelCompleted() {}
inline void OnMainLevelCompleted() {}
inline void OnBoosterUnlocked() {}
inline void Authenticate(bool isManually) {}
} // namespace SocialServices
