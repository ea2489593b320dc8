/*
 * Keeps the parameters of a look in a list searched by name, and boils some looks down to three
 * bytes that the vertices carry. The constructor fills the list from the table of looks. Setters
 * and CopyFrom reach a parameter through Make, which adds a missing one as zeros; a changed value
 * then goes through Refresh, which works out the bytes anew and tells DrawItem.
 */
#include "engine/draw/shading.h"

#include "engine/draw/draw_item.h"
#include "engine/draw/shaders.h"

namespace engine {

Shading::Shading(std::string_view look) : look(look) {
    const int index = LookIndex(look);
    if (Looks()[index].code) shader = index;
    for (const LookParameter& p : Looks()[index].parameters) parameters.push_back({p.name, p.start, nullptr});
    Refresh();
}

void Shading::SetVector(std::string_view name, float x, float y, float z, float w) {
    Parameter& p = Make(name);
    const Color value{x, y, z, w};
    // Setting the same value again stops here, without telling DrawItem of a change.
    if (p.value == value) return;
    p.value = value;
    Refresh();
}

void Shading::SetTexture(std::string_view name, std::shared_ptr<Surface> texture) {
    Make(name).texture = std::move(texture);
    DrawItem::AnythingChanged();
}

std::shared_ptr<Surface> Shading::GetTexture(std::string_view name) const {
    for (const Parameter& p : parameters)
        if (p.name == name) return p.texture;
    return nullptr;
}

void Shading::CopyFrom(const Shading& other) {
    for (const Parameter& p : other.parameters) Make(p.name) = p;
    Refresh();
}

Color Shading::Find(std::string_view name) const {
    for (const Parameter& p : parameters)
        if (p.name == name) return p.value;
    return {0, 0, 0, 0};
}

Shading::Parameter& Shading::Make(std::string_view name) {
    for (Parameter& p : parameters)
        if (p.name == name) return p;
    // The reference holds only until the next parameter is added, as the vector may move.
    return parameters.emplace_back(std::string(name), Color{0, 0, 0, 0}, nullptr);
}

void Shading::Refresh() {
    // Rounds to the nearest step: 0.5 gives 127.5 + 0.5, so 128.
    auto byte = [this](std::string_view name) { return uint8_t(std::clamp(GetFloat(name), 0.f, 1.f) * 255 + 0.5f); };
    flags = look == "additive" ? AdditiveFlag : look == "sepia" ? SepiaFlag : 0;
    grey = look == "grey" ? byte("_Amount") : look == "sepia" ? byte("_SepiaIntensity") : 0;
    flash = look == "flash" ? byte("_Amount") : 0;
    DrawItem::AnythingChanged();
}

} // namespace engine
