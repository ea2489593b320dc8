/*
 * Keeps a look's parameters in a Shading behind a shared pointer, so that a change made through a
 * material reaches all who hold that pointer. For storing, the parameters are split into numbers
 * and colours by their values. A slot points either to a shared material's Shading or, after Own,
 * to that of a private copy.
 */
#include "engine/draw/material.h"

#include "engine/draw/shaders.h"
#include "engine/draw/sprite.h"

namespace engine {

void Material::Describe(ClassInfo<Material>& c) {
    c.Base<Asset>();
    c.Property("look", &Material::Look, &Material::SetLook);
    c.Property("numbers", &Material::Numbers, &Material::SetNumbers);
    c.Property("colors", &Material::Colors, &Material::SetColors);
}

Ref<Material> Material::Named(std::string_view look) {
    // Made at the first call and kept from then on. The list follows the order of Looks(), which
    // is what lets LookIndex serve as its index.
    static const auto all = [] {
        std::vector<std::unique_ptr<Material>> made;
        for (const engine::Look& l : Looks()) made.push_back(std::make_unique<Material>(l.name));
        return made;
    }();
    return all[size_t(LookIndex(look))].get();
}

void Material::SetTexture(std::string_view name, const Ref<Texture>& texture) {
    shading->SetTexture(name, texture ? texture->GetSurface() : nullptr);
}

void Material::SetLook(const std::string& look) {
    // The Shading is overwritten in place, not replaced, since others hold the same pointer. Its
    // old values must therefore be copied first, to be carried over to the new look.
    const Shading before = *shading;
    *shading = Shading(look);
    shading->CopyFrom(before);
}

OrderedMap<std::string, float> Material::Numbers() const {
    OrderedMap<std::string, float> numbers;
    shading->Visit([&](const std::string& name, Color value) {
        // Only the value tells the two kinds apart: (0.5, 0, 0, 0) is listed as the number 0.5
        // here and left out of Colors(). All zeros count as the number 0.
        if (value.g == 0 && value.b == 0 && value.a == 0) numbers[name] = value.r;
    });
    return numbers;
}

void Material::SetNumbers(const OrderedMap<std::string, float>& numbers) {
    for (const auto& [name, value] : numbers) SetFloat(name, value);
}

OrderedMap<std::string, Color> Material::Colors() const {
    OrderedMap<std::string, Color> colors;
    shading->Visit([&](const std::string& name, Color value) {
        if (value.g != 0 || value.b != 0 || value.a != 0) colors[name] = value;
    });
    return colors;
}

void Material::SetColors(const OrderedMap<std::string, Color>& colors) {
    for (const auto& [name, value] : colors) SetColor(name, value);
}

void MaterialSlot::Set(const Ref<Material>& material) {
    // Setting the slot's own copy again must stop here, as the reset below would destroy the very
    // material that was passed.
    if (own && material == own.get()) return;
    shared = material;
    shading = material ? material->shading : nullptr;
    own.reset();
}

Ref<Material> MaterialSlot::Own() {
    if (!own) {
        // The copy starts with the values in use now. InUse() returns another pointer afterwards,
        // so a draw item has to be given it again.
        own = shading ? std::make_unique<Material>(*shading) : std::make_unique<Material>();
        shading = own->shading;
    }
    return own.get();
}

} // namespace engine
