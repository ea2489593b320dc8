/*
 * Turns a colour id into a look. EffectPainter resolves the id to one colour, from its sets or by
 * position in its list, and Paint puts that on its renderers and particle systems. CornPainter
 * swaps a picture instead: it draws a group at random and takes the sprite at the id's place in
 * it. Both work through SetColor.
 */
#include "match3/looks/painters.h"

#include "engine/animation/particles.h"
#include "engine/draw/renderer.h"
#include "match3/board/chip_type.h"

void SpriteCollection::SpriteGroup::Describe(ClassInfo<SpriteGroup>& c) { FIELDS(c, name, sprites); }

void SpriteCollection::Describe(ClassInfo<SpriteCollection>& c) {
    c.Base<Asset>();
    FIELDS(c, list);
}

const SpriteCollection::SpriteGroup* SpriteCollection::GetSpriteGroup(std::string_view name) const {
    const auto found = std::ranges::find(list, name, &SpriteGroup::name);
    return found == list.end() ? nullptr : &*found;
}

const SpriteCollection::SpriteGroup* SpriteCollection::GetSpriteGroup(int index) const {
    return list.empty() ? nullptr : &list[size_t(std::clamp(index, 0, int(list.size()) - 1))];
}

void EffectPainter::Describe(ClassInfo<EffectPainter>& c) {
    c.Base<Component>();
    FIELDS(c, colors, renderers, particles, colorSets, useSets);
}

void EffectPainter::SetColor(int colorId) {
    if (useSets) {
        if (const auto set = std::ranges::find(colorSets, colorId, &EffectColorSet::colorId); set != colorSets.end())
            Paint(set->color);
    } else if (colorId >= 0 && colorId < int(colors.size())) {
        Paint(colors[size_t(colorId)]);
    }
}

void EffectPainter::Paint(Color color) const {
    for (const Ref<engine::SpriteRenderer>& renderer : renderers) renderer->SetColor(color);
    for (const Ref<engine::ParticleSystem>& system : particles) system->colors = {color};
}

void CornPainter::Describe(ClassInfo<CornPainter>& c) {
    c.Base<Component>();
    FIELDS(c, groupsCount, spriteCollection, renderer);
}

void CornPainter::SetColor(int colorId) {
    if (colorId < Match3Engine::ChipType::Cherry || colorId > Match3Engine::ChipType::Raspberry) return;
    // Rounding gives the two end groups half the share of the others: with three groups the draw
    // runs from 0 to 2, so 0 and 2 get a quarter each and 1 gets half.
    const int group = int(std::nearbyint(Random::Range(0.f, 1.f) * float(groupsCount - 1)));
    renderer->SetSprite(spriteCollection->GetSpriteGroup(group)->sprites.at(size_t(colorId)));
}
