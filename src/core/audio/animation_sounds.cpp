/*
 * Plays sounds at moments that animations and quests choose. Most of these components get the name
 * of the running animation and play the sounds listed under it: all of them, or one at random.
 * AudioLoopPlay instead keeps a source of its own looping for as long as a bool of the animator is
 * set. The random one also needs markers on the object's renderers, made in OnStarted, to stay
 * silent while the figure isn't visible.
 */
#include "core/audio/animation_sounds.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "engine/animation/animator.h"
#include "engine/draw/renderer.h"
#include "location/environment/visible_mesh.h"
#include "location/location_controller.h"

namespace {

// Does nothing while there is no audio manager, so an animation can run without one.
void PlayPitched(BundleAudioClips& clip, float volumeScale = 1) {
    if (AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(clip.GetSource(), volumeScale, true);
}

void PlayThoseOf(std::string_view animation, std::vector<AssetBundleAudioClip>& clips) {
    for (AssetBundleAudioClip& clip : clips)
        if (clip.animationName == animation) PlayPitched(clip);
}

// The order matters: the game is only asked once its controller exists, and the location only once
// there are locations.
bool IsLocationApplied() {
    return GameController::HasInstance() && Game()->Locations() && Game()->Locations()->IsApplied;
}

} // namespace

void AudioGateController::Describe(ClassInfo<AudioGateController>& c) {
    c.Base<Component>();
    FIELDS(c, _audioClip, animator);
    METHODS(c, PlaySound);
}

void AudioGateController::PlaySound() {
    if (animator) PlayThoseOf(animator->State(), _audioClip);
}

void AudioPlayAnimEvent::Describe(ClassInfo<AudioPlayAnimEvent>& c) {
    c.Base<Component>();
    FIELDS(c, _audioClip, animator);
    METHODS(c, PlayAnimationEventSound, PlayAnimationEventSoundSingle);
}

void AudioPlayAnimEvent::PlayAnimationEventSound() {
    if (!animator) return;
    currentAnimName = animator->CurrentClip();
    PlayThoseOf(currentAnimName, _audioClip);
}

// Plays the whole list whatever the animation is, so it needs no animator.
void AudioPlayAnimEvent::PlayAnimationEventSoundSingle() {
    for (AssetBundleAudioClip& clip : _audioClip) PlayPitched(clip);
}

void AudioLoopPlay::Describe(ClassInfo<AudioLoopPlay>& c) {
    c.Base<Component>();
    FIELDS(c, animator, audioClip, boolName, audioSource);
    METHODS(c, PlayAnimationEventSound);
}

void AudioLoopPlay::OnStarted() { audioSource->clip = audioClip.GetSource(); }

void AudioLoopPlay::PlayAnimationEventSound() {
    if (!IsLocationApplied()) return;
    if (!AudioManager::Instance()->IsSoundOn()) {
        // Clearing both flags lets a later event, with sounds on again and the bool set, take the
        // starting branch below.
        audioSource->loops = isPlaySound = false;
        return audioSource->Stop();
    }
    if (!animator) return;
    const bool wanted = animator->GetBool(boolName);
    // The event can come again and again while the bool stays set; isPlaySound lets only the first
    // one start the source.
    if (wanted && !isPlaySound) {
        audioSource->loops = isPlaySound = true;
        audioSource->Play();
    } else if (!wanted && isPlaySound && std::exchange(audioSource->loops, false)) {
        // The condition has just cleared loops, so further events with the bool unset don't begin
        // the fade again.
        audioSource->FadeTo(0, 1, true);
        CallLater(1, [this] { audioSource->SetEnabled(false); });
    }
}

void AnimationNameSounds::Describe(ClassInfo<AnimationNameSounds>& c) {
    FIELDS(c, animName, volumeScale, assetBundleSounds);
}

void RandomAudioPlayAnimEvent::Describe(ClassInfo<RandomAudioPlayAnimEvent>& c) {
    c.Base<Component>();
    FIELDS(c, states, animator, visibleMesh);
    METHODS(c, PlayAnimationEventSound);
}

void RandomAudioPlayAnimEvent::OnStarted() {
    if (visibleMesh.empty()) CreateVisibleMeshInstanceAndFill();
}

void RandomAudioPlayAnimEvent::CreateVisibleMeshInstanceAndFill() {
    // Old markers go first, or a second call would leave two on each renderer.
    RamoveVisibleMesh();
    if (!animator) animator = Get<engine::Animator>();
    for (const Ref<engine::Renderer>& picture : Object().GetAllInChildren<engine::Renderer>(true)) {
        visibleMesh.push_back(picture->Object().Add<VisibleMesh>());
        // Copies the visibility as it is now; GetActiveSkin later reads this flag and not the
        // renderer.
        visibleMesh.back()->isOn = picture->IsVisible();
    }
}

void RandomAudioPlayAnimEvent::RamoveVisibleMesh() {
    for (const Ref<VisibleMesh>& marker : Object().GetAllInChildren<VisibleMesh>(true)) marker->Destroy();
    visibleMesh.clear();
}

// The last marker on an active object decides. With one that is on, one that is off and a third on
// an inactive object, the third is passed over and the second gives false. Without an active one
// it is false too.
bool RandomAudioPlayAnimEvent::GetActiveSkin() const {
    const auto last = std::find_if(visibleMesh.rbegin(), visibleMesh.rend(), [](const Ref<VisibleMesh>& marker) {
        return marker && marker->Object().IsActive();
    });
    return last != visibleMesh.rend() && (*last)->isOn;
}

void RandomAudioPlayAnimEvent::PlayAnimationEventSound() {
    if (!IsLocationApplied() || !GetActiveSkin()) return;
    // The animator goes before the figure. With neither, currentAnimName keeps the value it had.
    if (animator)
        currentAnimName = animator->CurrentClip();
    else if (const Ref<engine::Figure> figure = GetInChildren<engine::Figure>())
        currentAnimName = figure->Current();
    for (AnimationNameSounds& state : states) {
        auto& sounds = state.assetBundleSounds;
        // With three sounds the index is 0, 1 or 2. Entries sharing the animation's name each play
        // one, at their own volume.
        if (state.animName == currentAnimName && !sounds.empty())
            PlayPitched(sounds[size_t(Random::Range(0, int(sounds.size())))], state.volumeScale);
    }
}

void PlaySoundFromQuestNode::Describe(ClassInfo<PlaySoundFromQuestNode>& c) {
    c.Base<Component>();
    FIELDS(c, assetBundleSounds);
    METHODS(c, PlaySound);
}

void PlaySoundFromQuestNode::PlaySound(std::string soundName) {
    // Sounds that share the name are all played, and an unknown name plays none.
    for (BundleAudioClips& sound : assetBundleSounds)
        if (sound.name == soundName) AudioManager::Instance()->PlayUISound(sound.GetSource(), 1, false);
}

// Offers PlayAnimationEventSound under the same name as the sounding components do, but has no
// fields to fill in.
void DummyAudioPlayAnimEvent::Describe(ClassInfo<DummyAudioPlayAnimEvent>& c) {
    c.Base<Component>();
    METHODS(c, PlayAnimationEventSound);
}
