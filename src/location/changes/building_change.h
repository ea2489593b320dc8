#pragma once
#include "prelude.h"

// One way in which the pictures of a building change: the top of a layout in gardenscene/changes. It fits what is below
// it to the building, plays all transitions there, and is gone when they are over.
class BuildingChange : public Component {
public:
    static void Describe(ClassInfo<BuildingChange>& c);

    struct Subject {
        std::vector<Ref<SceneObject>> coming; // for the template transitions
        Rect area;                            // of the building, in the world
        int order = 0;                        // just before it
        std::string scaffold, skinName;
    };
    void Play(const Subject& subject);
    void Finish(); // at once: what comes stands as it will stay

    float leaveDelay = 0, leaveSeconds = 0.3f; // of what goes

private:
    Ref<SceneObject> fitted;       // made for a building 2 units wide and high, with its foot at the origin
    Ref<SceneObject> cloth, poles; // show the building's scaffold, if it has one
    std::vector<Ref<SceneObject>> coming;
};
