#pragma once
#include "prelude.h"

// Tells whoever counts players from outside the game which account this is.
struct QuillonIdTracker {
    void UpdateUserId(int64_t userId) const;
};

// Starts the maker's services at the start of the game, and tells the game who plays.
class QuillonIdInitializer {
public:
    // Calls back once, with an account or without. The start waits no longer than it may.
    void InitQuillonId(Action<> callback);
    static inline Event<std::string> OnQuillonIdSuccessInitialized; // with the account's id, also when it comes late
};
