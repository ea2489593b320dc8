#pragma once
#include "engine/sound/sound_clip.h"
#include "engine/text/pieces.h"
#include "prelude.h"

// The sounds of the interface, by the names of their files.
class AudioResources : public engine::Asset {
public:
    static void Describe(ClassInfo<AudioResources>& c) {
        c.Base<Asset>();
        FIELDS(c, _clips);
    }
    // None when there is no such sound.
    Ref<engine::SoundClip> GetClipByName(std::string_view name) const {
        for (const Ref<engine::SoundClip>& clip : _clips)
            if (clip && engine::AfterLast(clip->AssetPath(), '/') == name) return clip;
        return {};
    }

    std::vector<Ref<engine::SoundClip>> _clips;
};
