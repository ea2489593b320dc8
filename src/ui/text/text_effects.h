#pragma once
#include "engine/animation/curve.h"
#include "engine/ui/graphic.h"
#include "prelude.h"

// Bends the text beside it along a curve, as on a ribbon. Its letters keep their distances.
class ArchedText : public Component, public engine::IMeshEffect {
public:
    // What stays where it was when the text was flat; Base and Left: the first letter.
    enum class TextVAlignment { Base, Top, Bottom };
    enum class TextHAlignment { Left, Center, Right };
    static void Describe(ClassInfo<ArchedText>& c);

    void UpdateCurveMesh(); // after its fields were changed
    void ModifyMesh(std::span<engine::Vertex> vertices) override;
    void OnEnabled() override { UpdateCurveMesh(); }
    void OnDisabled() override { UpdateCurveMesh(); }

    TextVAlignment vAlignment = TextVAlignment::Base;
    TextHAlignment hAlignment = TextHAlignment::Left;
    // From the first letter to the last; only its slopes count.
    engine::Curve vertexCurve{{{0, 0}, {0.5f, 0.25f}, {1, 0}}};
};
void Describe(EnumNames<ArchedText::TextVAlignment>& names);
void Describe(EnumNames<ArchedText::TextHAlignment>& names);

// Colours the picture or text beside it from bottom to top, in place of its own colour. It still fades with it.
class CustomGradient : public Component, public engine::IMeshEffect {
public:
    static void Describe(ClassInfo<CustomGradient>& c);
    void ModifyMesh(std::span<engine::Vertex> vertices) override;
    void SwapColors();
    void OnEnabled() override;
    void OnDisabled() override;

    Color topColor, bottomColor{0, 0, 0, 1};
};
