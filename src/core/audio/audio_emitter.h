#pragma once
#include "core/audio/audio_manager.h"
#include "engine/input/pointer_events.h"

// A sound of the interface that buttons and animation events can call for.
class AudioEmitter : public Component {
public:
    static void Describe(ClassInfo<AudioEmitter>& c);
    void PlayUISound();
    void PlaySound(std::string clipName); // for clips: <event time="0.2" call="PlaySound(bell_shop)"/>

    AudioClipType clipType = AudioClipType::Custom;
    std::string customClipName; // for Custom
};

// The same for an element that plays it when it is tapped, in place of the usual click.
class AudioTrigger : public AudioEmitter, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<AudioTrigger>& c);
    void OnStarted() override;
    void OnPointerClick(engine::PointerEvent& e) override;

    bool IsDisabled = false;
};
