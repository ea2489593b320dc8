/*
 * Plays the sounds of taps; the one for a find is chosen by _index, which moves on after it is
 * played.
 */
#include "core/audio/ho_audio_player_assistant.h"

#include "engine/text/format.h"
#include "match3/sound/audio_assistant.h"

void HOAudioPlayerAssistant::PlayItemFoundSound() {
    ShotSound(engine::Format(Match3Engine::Constants::ITEM_FOUND_GENERIC, _index));
    IncreaseIndex();
}

// With a count of 6 the index climbs from 0 to 5 and stays there until it is reset.
int HOAudioPlayerAssistant::IncreaseIndex() { return _index = std::min(_index + 1, _maxSoundCount - 1); }
void HOAudioPlayerAssistant::PlayPenaltySound() { ShotSound(Match3Engine::Constants::HO_TIME_PENALTY); }
void HOAudioPlayerAssistant::PlayMissClickSound() { ShotSound(Match3Engine::Constants::HO_MISSCLICK); }
