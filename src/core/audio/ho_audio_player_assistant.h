#pragma once

// What the player's taps sound like in a room: each find of a row a step higher than the one before.
class HOAudioPlayerAssistant {
public:
    void PlayItemFoundSound();
    int IncreaseIndex(); // the highest step repeats
    void ResetSoundIndex() { _index = 0; }
    void PlayPenaltySound();
    void PlayMissClickSound();

private:
    int _maxSoundCount = 6, _index = 0;
};
