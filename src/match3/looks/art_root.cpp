/*
 * Treats the renderers of a piece as one ordered list, and finds its animation clips by name. The
 * list comes from the fields or is gathered on creation, and its order decides which picture is
 * the main one and which lies on top. The controller looks among its own clips first, then in the
 * shared asset.
 */
#include "match3/looks/art_root.h"

namespace Match3Engine {

void ArtRootVerticalGroup::Describe(ClassInfo<ArtRootVerticalGroup>& c) {
    c.Base<Component>();
    FIELDS(c, renderers);
}

void ArtRootVerticalGroup::OnCreated() {
    if (renderers.empty()) renderers = Object().GetAllInChildren<engine::Renderer>(true);
}

Ref<engine::SpriteRenderer> ArtRootVerticalGroup::FirstRenderer() const {
    return renderers.empty() ? nullptr : renderers.front().As<engine::SpriteRenderer>();
}

void ArtRootVerticalGroup::SwitchRenders(int index) {
    // A negative index becomes a huge size_t, so it is refused like one past the end, and the
    // pictures stay as they were.
    if (size_t(index) >= renderers.size()) return;
    for (size_t i = 0; i < renderers.size(); ++i) renderers[i]->Object().SetActive(i == size_t(index));
}

void ArtRootVerticalGroup::SetVisible(bool visible) {
    for (const Ref<engine::Renderer>& renderer : renderers) renderer->SetEnabled(visible);
}

void ArtRootVerticalGroup::SetLayer(const std::string& layer) {
    for (const Ref<engine::Renderer>& renderer : renderers) renderer->SetSortingLayer(layer);
}

void ArtRootVerticalGroup::SetOrderLayer(int order) {
    // Counts from the back: for three renderers and order 5, the last gets 5 and the first 7.
    for (size_t i = renderers.size(); i-- > 0;) renderers[i]->SetSortingOrder(order++);
}

void ArtRootVerticalGroup::Raise(int places) {
    for (const Ref<engine::Renderer>& renderer : renderers)
        renderer->SetSortingOrder(renderer->SortingOrder() + places);
}

void ChipAnimations::Describe(ClassInfo<ChipAnimations>& c) {
    c.Base<Asset>();
    FIELDS(c, animations);
}

Ref<engine::AnimationClip> ChipAnimations::Find(std::string_view name) const {
    for (const Ref<engine::AnimationClip>& clip : animations)
        if (clip && clip->Name() == name) return clip;
    return {};
}

void ChipAnimationController::Describe(ClassInfo<ChipAnimationController>& c) {
    c.Base<ClipPlayer>();
    FIELDS(c, animations);
}

bool ChipAnimationController::Knows(std::string_view name) {
    if (Has(name)) return true;
    const Ref<engine::AnimationClip> shared = animations ? animations->Find(name) : nullptr;
    if (shared) clips.push_back(shared);
    return bool(shared);
}

} // namespace Match3Engine
