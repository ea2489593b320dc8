#pragma once
#include "engine/base/event.h"

// All the advertising that there is on this machine: the village's notice-board. The networks' stand-ins beside this
// file show its cards as their films, and who reads one to the end has seen a film. What a card looks like is the
// game's, which sets these operations in its list of classes; without them there are no ads.
namespace NoticeBoard {

// How one card fares. `onOver` comes exactly once; before it `onRead`, if it was read to the end.
struct Reading {
    engine::Action<> onRead;
    engine::Action<bool> onOver; // whether it failed
};
inline std::function<bool()> hasCard = [] { return false; };
inline std::function<void(Reading reading)> showCard;

// A narrow card at the lower edge of the screen, which lies over everything there.
inline std::function<void(bool shown)> showBanner = [](bool) {};

} // namespace NoticeBoard
