#pragma once
#include "engine/scene/layout.h"
#include "prelude.h"

// A place in the location where a character from a bundle may stand, such as the worker at a building. The building
// says when.
class LocationAsset : public Component {
public:
    static void Describe(ClassInfo<LocationAsset>& c);

    bool NeedLoad() const; // nobody stands there, and somebody should
    // Takes another template than its own.
    void PutObject(const Ref<engine::Layout>& newTemplate);
    void InstantiateObj();
    void OnDisabled() override;

private:
    std::string bundleName, assetName;
    int locationIndex = 0; // below 1: in every location
    Ref<engine::Layout> obj;
};
