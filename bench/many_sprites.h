/*
 * Fills the scene with sprites that take turns among four white textures of equal look, and moves
 * them by a formula instead of chance, so that each run sees the same places. Textures and sprites
 * belong to the struct, the scene objects don't.
 */
#pragma once
#include "engine/draw/renderer.h"

// 2,000 sprites of four atlases, mixed. The screen has to be open.
struct ManySprites {
    std::vector<std::unique_ptr<engine::Texture>> pages;
    std::vector<std::unique_ptr<engine::Sprite>> sprites;
    // Plain pointers, good only while the objects live in their world.
    std::vector<engine::SceneObject*> objects;

    ManySprites() {
        const engine::Pixels white{256, 256, std::vector<uint8_t>(256 * 256 * 4, 255)};
        for (int i = 0; i < 4; ++i) {
            pages.push_back(std::make_unique<engine::Texture>(engine::Surface::FromPixels(white)));
            engine::SpriteArt art;
            art.page = pages.back()->GetSurface();
            art.size = {20, 20};
            art.inked = {0, 0, 20, 20};
            sprites.push_back(std::make_unique<engine::Sprite>("", art));
        }
        for (size_t i = 0; i < 2000; ++i) {
            const auto sprite = engine::SceneObject::Create("sprite")->Add<engine::SpriteRenderer>();
            // Pages go 0, 1, 2, 3, 0 and so on, so no two neighbours share one.
            sprite->SetSprite(sprites[i % 4].get());
            objects.push_back(&sprite->Object());
        }
    }
    // All but the first few, each to another place in every frame.
    void Move(int frame, size_t from = 0) {
        // x stays within -8 to 7.99 and y within -5 to 4.99. For i = 1 in frame 0, 7919 % 1600 =
        // 1519 gives x = 7.19, and 729 gives y = 2.29. A frame later x is 0.01 greater, wrapping
        // at the edge; y never changes.
        for (size_t i = from; i < objects.size(); ++i)
            objects[i]->SetLocalPosition(
                {float(int(i * 7919 + size_t(frame)) % 1600) / 100 - 8, float(int(i * 104729) % 1000) / 100 - 5});
    }
};
