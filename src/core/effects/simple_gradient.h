#pragma once
#include "engine/ui/graphic.h"
#include "prelude.h"

// Gives each corner of the image beside it a colour of its own. With another number of corners than colours it becomes
// invisible.
class SimpleGradient : public Component, public engine::IMeshEffect {
public:
    static void Describe(ClassInfo<SimpleGradient>& c) {
        c.Base<Component>();
        FIELDS(c, colors);
    }
    std::vector<Color> colors = std::vector<Color>(4);

    void ModifyMesh(std::span<engine::Vertex> vertices) override {
        if (vertices.size() != colors.size()) colors.assign(vertices.size(), Color{0, 0, 0, 0});
        for (size_t i = 0; i < vertices.size(); ++i) vertices[i].color = colors[i].Packed();
    }
};
