/*
 * Makes the audio components known to the class registry under their names, and gives journeys
 * their steps and a question about sound.
 */
#include "core/audio/audio_classes.h"

#include "core/audio/ambient_sound_player.h"
#include "core/audio/animation_sounds.h"
#include "core/audio/audio_emitter.h"
#include "core/audio/audio_manager.h"
#include "core/audio/audio_resources.h"
#include "core/audio/listener.h"
#include "core/audio/place_music.h"
#include "core/audio/sound_controller.h"
#include "engine/app/journey.h"

void AddAudioClasses() {
    Classes::Add<AmbientSoundPlayerController>("AmbientSoundPlayerController");
    Classes::Add<AudioEmitter>("AudioEmitter");
    Classes::Add<AudioManager>("AudioManager");
    Classes::Add<AudioResources>("AudioResources");
    Classes::Add<AudioTrigger>("AudioTrigger");
    Classes::Add<AudioGateController>("AudioGateController");
    Classes::Add<AudioLoopPlay>("AudioLoopPlay");
    Classes::Add<AudioPlayAnimEvent>("AudioPlayAnimEvent");
    Classes::Add<ClickSound>("ClickSound");
    Classes::Add<DummyAudioPlayAnimEvent>("DummyAudioPlayAnimEvent");
    Classes::Add<PlaceMusic>("PlaceMusic");
    Classes::Add<MusicFader>("MusicFader");
    Classes::Add<PlaySoundFromQuestNode>("PlaySoundFromQuestNode");
    Classes::Add<RandomAudioPlayAnimEvent>("RandomAudioPlayAnimEvent");
    Classes::Add<SoundManager>("SoundManager");
    Classes::Add<SoundManagerOld>("SoundManagerOld");
    AddListenerSteps();
    // "off" holds when the manager is muted; every other word, "on" among them, holds when it
    // isn't. IsMuted goes by the volume of the interface source, so Mute changes the answer while
    // SwitchSound doesn't. The question goes straight to the instance, so the manager has to exist
    // when it is asked.
    engine::Journey::AddQuestion("sound", [](const std::string& how) { // whatever the player's switches say
        return AudioManager::Instance()->IsMuted() == (how == "off");
    });
}
