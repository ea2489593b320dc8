#pragma once
#include "prelude.h"

struct BuildingSkinOption;
struct SourceParameters;

// What building looks has to do with the player's purse and the counters. Coins and stars change in memory only:
// whoever asks saves them together with the build.
namespace Payments {

int Coins();
bool TakeCoins(int amount); // false when they don't suffice
void GiveStars(int amount);

// From the counter to a place on the interface, while the counter goes down from `before`.
void FlyCoins(Vector3 to, int before, Action<> arrived);
// From the interface to their counter, after they were given.
void FlyStars(const Ref<SceneObject>& from, int count, float seconds);
void AfterStarsFlight(Action<> call);
// Where more coins are to be had.
void OpenBank(const SourceParameters& source, bool showHUDOnClose, bool inQueue, Action<> closed = {},
              int lackingCoins = 0);

void TrackCoinsSpend(const std::string& name, int secondsSkipped, int coins, int skinIndex, int saveId);
void TrackRenovationBuild(const BuildingSkinOption& skin, int saveId, int coins);

} // namespace Payments
