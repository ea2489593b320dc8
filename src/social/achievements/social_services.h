#pragma once

// The games service of the platform, with its achievements. So far nobody signs in.
namespace SocialServices {
inline void Init() {}
inline void OnLocationCompleted(int index) {}
inline void OnLevelCompleted() {}
inline void OnMainLevelCompleted() {}
inline void OnBoosterUnlocked() {}
inline void Authenticate(bool isManually) {}
} // namespace SocialServices
