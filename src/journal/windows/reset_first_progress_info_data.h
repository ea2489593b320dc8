#pragma once

// What the window "ResetFirstLocationProgressDialog" tells the player to get back.
struct ResetFirstProgressInfoData {
    int coinsCount = 0, keysCount = 0;
};
