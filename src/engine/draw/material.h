#pragma once
#include "engine/assets/asset.h"
#include "engine/draw/shading.h"

namespace engine {

class Texture;

// A look with its parameters (see Shading) that renderers and images share. Changing it changes them all.
class Material : public Asset {
public:
    static void Describe(ClassInfo<Material>& c);
    explicit Material(std::string_view look = "plain") : shading(std::make_shared<Shading>(look)) {}
    Material(const Material& o) : Asset(o), shading(std::make_shared<Shading>(*o.shading)) {}
    explicit Material(const Shading& shading) : shading(std::make_shared<Shading>(shading)) {}

    // The built-in material of a look: "grey", "additive", ...
    static Ref<Material> Named(std::string_view look);

    const std::string& Look() const { return shading->Look(); }
    void SetFloat(std::string_view name, float value) { shading->SetFloat(name, value); }
    void SetColor(std::string_view name, Color value) { shading->SetColor(name, value); }
    void SetVector(std::string_view name, float x, float y, float z = 0, float w = 0) {
        shading->SetVector(name, x, y, z, w);
    }
    void SetTexture(std::string_view name, const Ref<Texture>& texture);
    float GetFloat(std::string_view name) const { return shading->GetFloat(name); }
    Color GetColor(std::string_view name) const { return shading->GetColor(name); }

private:
    friend class MaterialSlot;
    void SetLook(const std::string& look);
    OrderedMap<std::string, float> Numbers() const;
    void SetNumbers(const OrderedMap<std::string, float>& numbers);
    OrderedMap<std::string, Color> Colors() const;
    void SetColors(const OrderedMap<std::string, Color>& colors);

    std::shared_ptr<Shading> shading; // draw items hold it too, so it may outlive the asset
};

// The material of one renderer or image: an asset, or a copy of its own.
class MaterialSlot {
public:
    Ref<Material> Get() const { return own ? Ref<Material>(own.get()) : shared; }
    void Set(const Ref<Material>& material); // none = plain
    // From the first call on, changes touch nobody else.
    Ref<Material> Own();
    // For DrawItem::SetShading.
    const std::shared_ptr<Shading>& InUse() const { return shading; }

private:
    Ref<Material> shared;
    std::unique_ptr<Material> own;
    std::shared_ptr<Shading> shading;
};

} // namespace engine
