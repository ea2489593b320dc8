#pragma once
#include "match3/board/side.h"

namespace Match3Engine {

class Ability;
class Chip;
class Slot;
class Substrate;

// A way of playing: normal play, or a booster in the player's hand. Whatever was touched calls it with itself.
class IHandlerVisitor {
public:
    virtual ~IHandlerVisitor() = default;
    virtual void OnActivate() {}
    virtual void OnDeactivate() {}
    virtual void OnPressDown(Slot& slot) {}
    virtual void OnPressDown(Chip& chip) {}
    virtual void OnPressUp(Slot& slot) {}
    virtual void OnPressUp(Chip& chip) {}
    virtual void OnClick(Slot& slot) {}
    virtual void OnClick(Chip& chip) {}
    virtual void OnClick(Ability& ability) {}
    virtual void OnClick(Substrate& substrate) {}
    virtual void OnSwap(Chip& chip, Side swapSide) {}
};

// What a finger can hit on the board.
class IGameInputHandler {
public:
    virtual ~IGameInputHandler() = default;
    virtual void HandleDown(IHandlerVisitor& visitor) = 0;
    virtual void HandleUp(IHandlerVisitor& visitor) = 0;
    virtual void HandleClick(IHandlerVisitor& visitor) = 0;
    virtual void HandleSwap(IHandlerVisitor& visitor, Side side) = 0;
};

} // namespace Match3Engine
