#pragma once

// Ten times the coins for players of the builds before prices rose. No build asks for it any more.
class UserCoinsMultiplier {
public:
    void Fix();
};
