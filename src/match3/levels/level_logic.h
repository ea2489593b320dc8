#pragma once
#include "prelude.h"

// The rules of the match-3 level that is played now. So far none is.
class LevelLogic : public Watched {
public:
    static inline Shared<LevelLogic> current;
    bool IsComplete() const { return false; }
    bool IsFinished() const { return false; }
};

// The player's fingers on the board.
namespace ControlAssistant {
inline void LockInput() {}
inline void UnlockInput() {}
} // namespace ControlAssistant
