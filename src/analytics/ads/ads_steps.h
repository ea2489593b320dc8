#pragma once

// What journeys do with the notice-board: `card read`, `card closed` and `card failed` end the card on the screen in
// one of its three ways; `card none` takes all of them down, `card some` hangs them up again; `card 7` is the next one,
// and `card shown` shows it. `expect card shown` and `wait card read` ask. The number `cards` is how many were read.
void AddAdsSteps();
