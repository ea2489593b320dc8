#pragma once
#include "engine/assets/asset.h"
#include "engine/draw/sprite.h"
#include "prelude.h"

// A face that players may choose.
struct AvatarImage {
    static void Describe(ClassInfo<AvatarImage>& c) { FIELDS(c, key, assetBundleSprite); }
    const Ref<engine::Sprite>& GetSource() const { return assetBundleSprite; }
    int key = 0; // in saves and on the server; -1 is the picture from the social network
    Ref<engine::Sprite> assetBundleSprite;
};

// All of them; the first is that of who hasn't chosen.
class ProfileSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ProfileSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, AvatarImages);
    }
    Ref<engine::Sprite> GetSpriteByAvatarKey(int key) const {
        const auto found = std::ranges::find(AvatarImages, key, &AvatarImage::key);
        return found == AvatarImages.end() ? Ref<engine::Sprite>() : found->GetSource();
    }
    std::vector<AvatarImage> AvatarImages;
};
