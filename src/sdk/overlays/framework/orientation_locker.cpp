/*
 * Narrows the turns that the device allows to the upright ones, and on release sets the default of
 * the build settings, or without a valid one what was allowed before.
 */
#include "sdk/overlays/framework/orientation_locker.h"

#include "engine/assets/asset_store.h"

namespace QuillonSDK {

using engine::Device::Turns;

std::optional<Turns> OrientationLocker::GetDefaultOrientation() {
    // The rows follow the numbers of defaultOrientation, so their order matters: 2 picks the
    // third, {false, false, false, true}.
    static constexpr Turns ways[] = {{true, false, false, false},
                                     {false, true, false, false},
                                     {false, false, false, true},
                                     {false, false, true, false},
                                     {true, true, true, true}};
    const auto settings = engine::AssetStore::GetBuiltIn<PreBuildSettings>("PreBuildSettings");
    if (!settings || settings->defaultOrientation < 0 || settings->defaultOrientation >= int(std::size(ways)))
        return {};
    return ways[settings->defaultOrientation];
}

bool OrientationLocker::LockePortraitMode(bool active) {
    if (std::exchange(isPortraitModeActive, active) == active) return false;
    // Reached only on a real change, so locking twice can't overwrite the remembered turns with
    // the locked ones.
    if (active) before = engine::Device::AllowedTurns();
    engine::Device::AllowTurns(active ? Turns{true, before.portraitUpsideDown, false, false}
                                      : GetDefaultOrientation().value_or(before));
    return true;
}

} // namespace QuillonSDK
