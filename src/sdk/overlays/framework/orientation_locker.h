#pragma once
#include "engine/assets/asset.h"
#include "engine/device/device.h"
#include "prelude.h"

namespace QuillonSDK {

// How the game is held when nobody wants it otherwise.
struct PreBuildSettings : engine::Asset {
    static void Describe(ClassInfo<PreBuildSettings>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, defaultOrientation);
    }
    int defaultOrientation = 4; // 0 portrait, 1 upside down, 2 landscape right, 3 landscape left, 4 as the device is
};

// Keeps the game upright while an overlay is open that only knows that way.
class OrientationLocker {
public:
    bool LockePortraitMode(bool active); // whether it wasn't so already
    static std::optional<engine::Device::Turns> GetDefaultOrientation();

private:
    bool isPortraitModeActive = false;
    engine::Device::Turns before;
};

} // namespace QuillonSDK
