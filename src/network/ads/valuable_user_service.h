#pragma once

// Asks how much the player is worth to those who pay for ads. So far nobody answers.
class ValuableUserService {
public:
    void CacheValuableUser() {}
};
