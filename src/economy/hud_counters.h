#pragma once
#include "ui/windows/ui_events.h"

// The counters of the HUD, each known by the event that it follows. A gain is granted before it is shown, so a counter
// lags behind its balance while something is on the way to it. Whoever shows such a gain holds the counter back; when
// the last hold has gone, however it went, the counter soon shows the true balance.
namespace HudCounters {
inline constexpr UIEventType Coins = UIEventType::CoinsUpdated, Keys = UIEventType::KeysUpdated,
                             Stars = UIEventType::StarsUpdated, Energy = UIEventType::HeartsUpdated,
                             Frendies = UIEventType::FrendiesUpdated;

// To all open windows: this value, or only that something has changed.
void Show(UIEventType counter, int value);
void Tell(UIEventType change);
void ShowBalance(UIEventType counter);

[[nodiscard]] Hold HoldBack(UIEventType counter);
bool IsHeldBack(UIEventType counter);
// Once a frame.
void Settle();
void Reset(); // nothing is on the way
} // namespace HudCounters
