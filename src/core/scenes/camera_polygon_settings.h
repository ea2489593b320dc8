#pragma once
#include "core/conditions/condition.h"

// One shape of the area that the camera may show.
struct CameraPolygon {
    static void Describe(ClassInfo<CameraPolygon>& c) {
        FIELDS(c, locationName, cameraPolygon, cameraPolygonOffsets, condition);
    }
    std::string locationName;
    std::vector<Vector2> cameraPolygon, cameraPolygonOffsets;
    Ref<Condition> condition;
};

// The area grows with the story: the first polygon whose condition holds counts, and without one the last.
class CameraPolygonSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<CameraPolygonSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, cameraPolygons);
    }
    // Null when there are none.
    const CameraPolygon* GetAvailable() const {
        for (const CameraPolygon& polygon : cameraPolygons)
            if (IsMet(polygon.condition)) return &polygon;
        return cameraPolygons.empty() ? nullptr : &cameraPolygons.back();
    }
    const CameraPolygon* GetByName(std::string_view name) const {
        for (const CameraPolygon& polygon : cameraPolygons)
            if (polygon.locationName == name) return &polygon;
        return nullptr;
    }
    std::vector<CameraPolygon> cameraPolygons;
};
