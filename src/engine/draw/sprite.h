#pragma once
#include "engine/assets/asset.h"
#include "engine/draw/sprite_art.h"
#include "engine/draw/surface.h"

namespace engine {

// A whole picture: loaded from a file, downloaded, or drawn by a camera.
class Texture : public Asset {
public:
    explicit Texture(std::shared_ptr<Surface> surface) : surface(std::move(surface)) {}
    // Null if the bytes are neither a PNG, a JPEG nor a packed picture.
    static std::unique_ptr<Texture> Read(std::string_view file);
    // For cameras to draw on.
    static std::unique_ptr<Texture> Canvas(int width, int height);

    int Width() const { return surface->Width(); }
    int Height() const { return surface->Height(); }
    const std::shared_ptr<Surface>& GetSurface() const { return surface; }

private:
    std::shared_ptr<Surface> surface;
};

// One picture of an atlas, or a whole texture.
class Sprite : public Asset {
public:
    static constexpr float PixelsPerUnit = 100; // layout units for one unit of a scene

    Sprite(std::string name, SpriteArt art) : name(std::move(name)), art(std::move(art)) {}
    static std::unique_ptr<Sprite> Of(const Texture& texture, Vector2 pivot = {0.5f, 0.5f});

    const std::string& Name() const { return name; }
    const SpriteArt& Art() const { return art; }
    Vector2 Size() const { return art.size; } // in layout units
    // In a scene, round the object's place.
    Rect Bounds() const {
        const Vector2 size = art.size / PixelsPerUnit;
        return {-art.pivot.x * size.x, -art.pivot.y * size.y, size.x, size.y};
    }
    // At a place in layout units from its bottom left.
    float OpacityAt(Vector2 place) const;

private:
    std::string name;
    SpriteArt art;
};
extern template const Class& ClassOf<Sprite>();

// Sprites by name. Their pages are read when they are first drawn.
class Atlas : public Asset {
public:
    // Gives the bytes of a page by its file name.
    using PageReader = std::function<std::optional<std::string>(const std::string& file)>;

    // Null (and an error line) if the index is broken.
    static std::unique_ptr<Atlas> Read(std::string_view index, const std::string& name, PageReader readPage);

    // None if there is no such sprite.
    Ref<Sprite> Get(std::string_view name) const;
    std::span<const std::unique_ptr<Sprite>> Sprites() const { return sprites; } // in the order of the index

private:
    std::vector<std::unique_ptr<Sprite>> sprites;
    std::unordered_map<std::string_view, Sprite*> byName;
};

} // namespace engine
