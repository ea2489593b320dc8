#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// Sounds that the events of a clip call for: <event time="0.2" call="PlayAnimationEventSound"/>.

namespace engine {
class Animator;
class SoundSource;
} // namespace engine
class VisibleMesh;

using BundleAudioClips = AssetBundleObject<engine::SoundClip>;

// Those of its sounds that belong to the state that the animator is in.
class AudioGateController : public Component {
public:
    static void Describe(ClassInfo<AudioGateController>& c);
    void PlaySound();

    std::vector<AssetBundleAudioClip> _audioClip;
    Ref<engine::Animator> animator;
};

class AudioPlayAnimEvent : public Component {
public:
    static void Describe(ClassInfo<AudioPlayAnimEvent>& c);
    void PlayAnimationEventSound();       // those that belong to the animator's clip
    void PlayAnimationEventSoundSingle(); // all

    std::vector<AssetBundleAudioClip> _audioClip;
    Ref<engine::Animator> animator;
    std::string currentAnimName;
};

// Loops while a flag of the animator is set. Once it has faded away it is over.
class AudioLoopPlay : public Component {
public:
    static void Describe(ClassInfo<AudioLoopPlay>& c);
    void OnStarted() override;
    void PlayAnimationEventSound();

    Ref<engine::Animator> animator;
    AssetBundleAudioClip audioClip;
    std::string boolName;
    Ref<engine::SoundSource> audioSource;
    bool isPlaySound = false;
};

struct AnimationNameSounds {
    static void Describe(ClassInfo<AnimationNameSounds>& c);
    std::string animName;
    float volumeScale = 1;
    std::vector<BundleAudioClips> assetBundleSounds;
};

// One of the sounds of what a character does, as long as it is on the screen. Without an animator, that is the
// animation of the figure on its object.
class RandomAudioPlayAnimEvent : public Component {
public:
    static void Describe(ClassInfo<RandomAudioPlayAnimEvent>& c);
    void OnStarted() override;
    void PlayAnimationEventSound();
    bool GetActiveSkin() const;
    // Marks every picture below it. Done at its start where the layout names none.
    void CreateVisibleMeshInstanceAndFill();
    void RamoveVisibleMesh();

    std::vector<AnimationNameSounds> states;
    Ref<engine::Animator> animator;
    std::string currentAnimName;
    std::vector<Ref<VisibleMesh>> visibleMesh;
};

// The sounds that the story may ask of a character.
class PlaySoundFromQuestNode : public Component {
public:
    static void Describe(ClassInfo<PlaySoundFromQuestNode>& c);
    void PlaySound(std::string soundName);

    std::vector<BundleAudioClips> assetBundleSounds;
};

// For who shares a clip that calls for a sound, and makes none.
class DummyAudioPlayAnimEvent : public Component {
public:
    static void Describe(ClassInfo<DummyAudioPlayAnimEvent>& c);
    void PlayAnimationEventSound() {}
};

// Only a mark.
class ClickSound : public Component {};
