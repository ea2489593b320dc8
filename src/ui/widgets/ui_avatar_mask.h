#pragma once
#include "engine/ui/graphic.h"
#include "prelude.h"

// Shows the picture beside it as a square with round corners, as players' faces are.
class UIAvatarMask : public Component, public engine::IMeshEffect {
public:
    static void Describe(ClassInfo<UIAvatarMask>& c) {
        c.Base<Component>();
        FIELDS(c, size, radius, points);
    }
    float size = 100;    // of an edge, around the picture's pivot
    float radius = 0.1f; // of the corners: 0 is a square, 1 a circle
    int points = 2;      // along each corner

    void ReplaceMesh(engine::DrawItem& item) override;
    void ModifyMesh(std::span<engine::Vertex>) override {}
};
