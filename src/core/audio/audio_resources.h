#pragma once
#include "engine/sound/sound_clip.h"
#include "prelude.h"

// The sounds of the interface, by the names of their files.
class AudioResources : public engine::Asset {
public:
    static void Describe(ClassInfo<AudioResources>& c) {
        c.Base<Asset>();
        c.Field("_clips", &AudioResources::_clips);
    }
    // None when there is no such sound.
    Ref<engine::SoundClip> GetClipByName(std::string_view name) const {
        for (const Ref<engine::SoundClip>& clip : _clips)
            if (clip && NameOf(*clip) == name) return clip;
        return {};
    }

    std::vector<Ref<engine::SoundClip>> _clips;

private:
    static std::string_view NameOf(const Asset& asset) {
        const std::string_view path = asset.AssetPath();
        return path.substr(path.rfind('/') + 1);
    }
};
