#pragma once
#include "economy/booster_type.h"

#include <string>

struct IAchievement;
struct ISocialServicePlatform;

// Tells the games service what the player has achieved, as soon as it happens. What was achieved while nobody was
// signed in is told at the next sign-in.
namespace SocialServices {

ISocialServicePlatform& SocialServicesPlatform(); // made at the first use
void Init();                                      // once
void AutoCompleteAchievements();
void CompleteAchievement(const IAchievement* achievement); // null: there is none for that
void PostLevelToLeaderBoard(int level);

void OnLocationCompleted(int index);
void OnLevelCompleted();
void OnMainLevelCompleted();
void OnBoosterUnlocked(BoosterType type);

std::string LocalUserId(); // empty while nobody is signed in

} // namespace SocialServices
