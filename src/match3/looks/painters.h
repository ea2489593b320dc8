#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace engine {
class ParticleSystem;
class Sprite;
class SpriteRenderer;
} // namespace engine

// Groups of pictures, each in the order of the colours or of a piece's states.
class SpriteCollection : public engine::Asset {
public:
    struct SpriteGroup {
        static void Describe(ClassInfo<SpriteGroup>& c);
        std::string name;
        std::vector<Ref<engine::Sprite>> sprites;
    };
    static void Describe(ClassInfo<SpriteCollection>& c);

    // Null where there is none; an index is kept within the list.
    const SpriteGroup* GetSpriteGroup(std::string_view name) const;
    const SpriteGroup* GetSpriteGroup(int index) const;
    const SpriteGroup* GetDefaultSpriteGroup() const { return GetSpriteGroup(0); }

    std::vector<SpriteGroup> list;
};

// Gives something the colour of a fruit. One that it doesn't know changes nothing.
struct IPainter {
    virtual ~IPainter() = default;
    virtual void SetColor(int colorId) = 0;
};

// Tints the pictures and particles of an effect.
class EffectPainter : public Component, public IPainter {
public:
    struct EffectColorSet {
        static void Describe(ClassInfo<EffectColorSet>& c) { FIELDS(c, colorId, color); }
        int colorId = 0;
        Color color;
    };
    static void Describe(ClassInfo<EffectPainter>& c);
    void SetColor(int colorId) override;

private:
    void Paint(Color color) const;

    std::vector<Color> colors; // by their id
    std::vector<Ref<engine::SpriteRenderer>> renderers;
    std::vector<Ref<engine::ParticleSystem>> particles;
    std::vector<EffectColorSet> colorSets; // instead, with useSets
    bool useSets = false;
};

// Picks one of several pictures of that colour, the middle ones more often.
class CornPainter : public Component, public IPainter {
public:
    static void Describe(ClassInfo<CornPainter>& c);
    void SetColor(int colorId) override;

    Ref<SpriteCollection> spriteCollection; // each group has the six fruits

private:
    int groupsCount = 3;
    Ref<engine::SpriteRenderer> renderer;
};
