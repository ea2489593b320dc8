#pragma once
#include "services/advertising_id/advertising_id.h"

// What only phones of this kind know.
class AndroidUtils {
public:
    // Asks the device once; the answer comes later.
    static void RequestAdvertisingIdAsync();
    static const std::string& GetAdvertisingId() { return advertisingId; } // empty before the answer

private:
    static inline std::string advertisingId;
};
