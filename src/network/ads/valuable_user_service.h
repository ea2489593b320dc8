#pragma once
#include "prelude.h"

struct AdvertiseUserValueResponse;
struct QuillonServerResponse;

// Asks once a session how much the player is worth to those who pay for ads, and notes the answer in the save, where
// the conditions of ads look for it. Until then everybody is valuable.
class ValuableUserService : public Watched {
public:
    void CacheValuableUser();

private:
    void OnGetUserValue(const QuillonServerResponse& response);
    static void SendAnalytic(const AdvertiseUserValueResponse& answer);
    bool waitResponce = false;
};
