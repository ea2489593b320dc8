#pragma once
#include "prelude.h"

// Asks once whether the device is online, before something starts that the player would have to wait for.
class InternetReachabilityCheck {
public:
    // Asks the game's server, unless another address is given. Times in seconds. An answer is told no sooner than the
    // shortest, and "no" after the longest without one.
    InternetReachabilityCheck(float waitTimeMin, float waitTimeMax, Action<bool> callback,
                              std::string addresToPing = {})
        : waitTimeMinLimit(waitTimeMin), waitTimeMaxLimit(waitTimeMax), resultCallback(std::move(callback)),
          pingAddress(std::move(addresToPing)) {}

    // Without a connection, or when that is all that was asked, the callback hears it at once. Else somebody outside is
    // asked to answer, and the callback hears of it later.
    bool CheckReachability(bool withActualCoonection) const;
    // Whether there is a connection at all.
    static bool HasBaseReachability();

private:
    static Routine CheckActualConnection(InternetReachabilityCheck check);

    float waitTimeMinLimit, waitTimeMaxLimit;
    Action<bool> resultCallback;
    std::string pingAddress;
};
