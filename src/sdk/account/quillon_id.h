#pragma once
#include "prelude.h"

// The account with the game's maker. So far nobody has one.
class QuillonId {
public:
    struct Account {
        int64_t id = 0;
    };
    // None before one was loaded or created.
    static inline Shared<Account> currentAccount;
    static const Shared<Account>& CurrentAccount() { return currentAccount; }
};
