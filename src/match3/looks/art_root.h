#pragma once
#include "engine/animation/clip_player.h"
#include "engine/draw/renderer.h"
#include "prelude.h"

namespace Match3Engine {

// The pictures of a piece, for who wants to hide, lift or change them. The first is its main one.
class ArtRootVerticalGroup : public Component {
public:
    static void Describe(ClassInfo<ArtRootVerticalGroup>& c);

    const std::vector<Ref<engine::Renderer>>& GetRenders() const { return renderers; }
    Ref<engine::SpriteRenderer> FirstRenderer() const;
    void SetFirstRenderer(const Ref<engine::Sprite>& sprite) { FirstRenderer()->SetSprite(sprite); }
    // Shows that one alone; nothing for one that it doesn't have.
    void SwitchRenders(int index);
    void SetVisible(bool visible);

    const std::string& GetLayer() const { return renderers.at(0)->SortingLayer(); }
    void SetLayer(const std::string& layer);
    // Of the last; those before it lie over it.
    int GetOrderLayer() const { return renderers.at(renderers.size() - 1)->SortingOrder(); }
    void SetOrderLayer(int order);
    // All by so many places, keeping their order.
    void Raise(int places);

    void OnCreated() override;

private:
    std::vector<Ref<engine::Renderer>> renderers; // left out: all below its object
};

// Clips that many kinds share.
class ChipAnimations : public engine::Asset {
public:
    static void Describe(ClassInfo<ChipAnimations>& c);
    Ref<engine::AnimationClip> Find(std::string_view name) const;

private:
    std::vector<Ref<engine::AnimationClip>> animations;
};

// Plays the `clips` of a piece, and the shared `animations` of which it has none of its own.
class ChipAnimationController : public engine::ClipPlayer {
public:
    static void Describe(ClassInfo<ChipAnimationController>& c);
    // Takes it from the shared ones, so ask before playing it.
    bool Knows(std::string_view name);

private:
    Ref<ChipAnimations> animations;
};

} // namespace Match3Engine
