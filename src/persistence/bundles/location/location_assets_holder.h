#pragma once
#include "prelude.h"

// Holds everything that is drawn of a location, so that it can be switched off while something else fills the screen.
class LocationAssetsHolder : public Component {
public:
    // Of the location that was loaded last; none when it has gone.
    static const Ref<LocationAssetsHolder>& Instance() { return instance; }
    void OnCreated() override { instance = this; }

private:
    static inline Ref<LocationAssetsHolder> instance;
};
