/*
 * Passes the sounds of buttons and animation events on to the AudioManager, which does the
 * playing; without a manager nothing is heard.
 */
#include "core/audio/audio_emitter.h"

#include "engine/ui/control.h"

void AudioEmitter::Describe(ClassInfo<AudioEmitter>& c) {
    c.Base<Component>();
    FIELDS(c, clipType, customClipName);
    METHODS(c, PlayUISound, PlaySound);
}

void AudioEmitter::PlayUISound() {
    if (!AudioManager::HasInstance()) return;
    if (clipType == AudioClipType::Custom)
        AudioManager::Instance()->PlayUISound(customClipName, 1);
    else
        AudioManager::Instance()->PlayDefaultUISound(clipType);
}

void AudioEmitter::PlaySound(std::string clipName) {
    // Clips of what nobody sees call all the same.
    if (IsActive() && AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(clipName, 1);
}

void AudioTrigger::Describe(ClassInfo<AudioTrigger>& c) {
    c.Base<AudioEmitter>();
    FIELDS(c, IsDisabled);
}

void AudioTrigger::OnStarted() {
    // The control would otherwise name its own sound for the same tap that OnPointerClick answers.
    // An object without a control is fine.
    if (const auto control = Get<engine::Control>()) control->sound.clear();
}

void AudioTrigger::OnPointerClick(engine::PointerEvent& e) {
    if (!IsDisabled) PlayUISound();
}
