#pragma once
#include "core/settings/resource_manager.h"
#include "engine/draw/sprite.h"
#include "engine/sound/sound_clip.h"
#include "engine/text/pieces.h"

// Settings assets that only hold a list or a few numbers.

struct AudioConfigItem {
    static constexpr std::string_view NoneString = "none";
    static void Describe(ClassInfo<AudioConfigItem>& c) { FIELDS(c, name, volume, audioClip, loop); }
    // The name of its clip, unless it goes by another one.
    std::string Id() const {
        if (!name.empty()) return name;
        return std::string(audioClip ? engine::AfterLast(audioClip->AssetPath(), '/') : NoneString);
    }

    std::string name;
    float volume = 1;
    Ref<engine::SoundClip> audioClip;
    bool loop = false;
};

class AudioConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<AudioConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, audio);
    }
    std::vector<AudioConfigItem> audio;
};

template <class T> class ArraySO : public engine::Asset {
public:
    static void Describe(ClassInfo<ArraySO>& c) {
        c.template Base<Asset>();
        c.Field("array", &ArraySO::array);
    }
    std::vector<T> array;
};

class SpriteArraySO : public ArraySO<Ref<engine::Sprite>> {
public:
    static void Describe(ClassInfo<SpriteArraySO>& c) { c.Base<ArraySO>(); }
};

// How much of a day is done when its first and its second reward come.
class IntermediateDayRewardConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<IntermediateDayRewardConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, percentForFirstReward, percentForSecondReward);
    }
    int percentForFirstReward = 0, percentForSecondReward = 0;
};

namespace IntermediateDayRewardLoader {
inline Ref<IntermediateDayRewardConfig> GetConfig() {
    return ResourceManager::GetResource<IntermediateDayRewardConfig>(
        "GameConfiguration/Renovation/IntermediateDayReward/IntermediateDayRewardConfig");
}
} // namespace IntermediateDayRewardLoader

class DialogueBackgroundConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<DialogueBackgroundConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, spriteArray);
    }
    std::vector<std::string> spriteArray; // names
};
