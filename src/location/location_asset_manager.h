#pragma once
#include "core/singletons/mono_singleton.h"

class LocationSpriteRendererReference;

// Knows the parts of the location's scene, and gives them their pictures once the location is ready.
class LocationAssetManager : public MonoSingleton<LocationAssetManager> {
public:
    bool IsLocationReady = false;
    bool IsLocationObjectsReady() const;

    // One that comes late gets its sprite at once.
    void AddLocationObject(const Ref<LocationSpriteRendererReference>& reference);
    void RemoveLocationObject(const Ref<LocationSpriteRendererReference>& reference);
    void LoadLocationsSprites();
    void UnloadLocationSprites();

private:
    std::vector<Ref<LocationSpriteRendererReference>> references;
};
