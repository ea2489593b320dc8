#pragma once

// What journeys do with the notice-board: `card read`, `card closed` and `card failed` end the card on the screen in
// one of its three ways; `card none` takes all of them down, `card some` hangs them up again; `card 7` is the next one,
// and `card shown` shows it; `card all` takes pictures of all of them. `expect card shown` and `wait card read` ask.
// The number `cards` is how many were read. `card everywhere` hangs them also where no shipped setting does, with a
// banner under each level: `expect banner clear` asks whether it covers nothing that one taps, "shown" and "gone"
// whether there is one.
void AddAdsSteps();
