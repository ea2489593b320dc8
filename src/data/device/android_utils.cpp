#include "data/device/android_utils.h"

#include "core/logs/debug_log.h"
#include "engine/text/format.h"

void AndroidUtils::RequestAdvertisingIdAsync() {
    AdvertisingId::Request(Action<std::string, bool, std::string>([](std::string id, bool mayTrack, std::string error) {
        // Who reads the log needn't know the player's device.
        DebugLog(engine::Format("ADVERTISING ID RECEIVED {0}, {1}, {2}", id.empty() ? "" : "***", mayTrack, error));
        advertisingId = std::move(id);
    }));
}
