#pragma once
#include <chrono>
#include <cstdint>
#include <memory>
#include <span>

namespace engine {

struct SoundData;

// The speaker. It only renders: what plays, and how far it is, is kept by clock in SoundSource, so that a game without
// a card goes the same way. A thread of its own decodes and talks to the card; all calls here return at once.
class SoundCard {
public:
    // Null until it was opened.
    static SoundCard* Get();
    // Looks for a card without holding anybody up, and again while there is none: the game plays on in silence.
    static void Open();
    // A card that only renders when it is told to, for tests and recordings: 44,100 a second, two channels.
    static bool OpenForRecording();
    static void Record(std::span<int16_t> into);
    static void Close();
    // False if it is still there after that time, as when the sound server hangs: then only the process can end.
    static bool CloseWithin(std::chrono::milliseconds patience);

    // A voice of its own for a sound; it frees itself at the end.
    uint32_t Start(std::shared_ptr<const SoundData> sound, bool loops, double from, float gain, float pitch);
    void Change(uint32_t voice, float gain, float pitch);
    void Pause(uint32_t voice, bool paused);
    void Stop(uint32_t voice);
    // It began before there was this card, and may begin again.
    bool IsLost(uint32_t voice) const;
    // The whole card, while the app is in the background.
    void PauseAll(bool paused);

    ~SoundCard();

private:
    SoundCard();
    struct Worker;
    std::unique_ptr<Worker> worker;
};

} // namespace engine
