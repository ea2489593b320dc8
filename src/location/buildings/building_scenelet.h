#pragma once
#include "prelude.h"

enum class BuildingTransitionType { None, Progress, FreeCustomization, MakeCustomizable, PreviewCustomization };

// What a building looks like in the scene. So far it shows nothing.
class BuildingScenelet : public Component {
public:
    static void Describe(ClassInfo<BuildingScenelet>& c) {
        c.Base<Component>();
        c.Field("locationIndex", &BuildingScenelet::locationIndex);
    }
    int locationIndex = 0;

    void UpdateSkin(const std::string& name, BuildingTransitionType transition, const std::string& prevSkin) {}
};
