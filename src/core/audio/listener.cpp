/*
 * Records the game's sound during a journey, measures its loudness and, if asked, writes it to a
 * WAV file. Begin opens a sound card for recording and hooks Hear to each frame; Tell prints the
 * figures and throws when they break the given limits. Both steps share one listener.
 */
#include "core/audio/listener.h"

#include "core/audio/loudness.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/sound/sound_card.h"

#include <cstdio>
#include <fstream>
#include <sstream>

namespace {

class Listener {
public:
    void Begin(const std::string& name) {
        if (engine::SoundCard::Get() || !engine::SoundCard::OpenForRecording())
            throw std::runtime_error("there is a sound card already, or none at all");
        if (!name.empty()) file.open(name, std::ios::binary);
        // Keeps the first 44 bytes for the head. Its sizes aren't known yet, so it is written
        // again when the app ends.
        WriteHead();
        engine::App::frameBegins.Add([this] { Hear(); });
        engine::App::ends.Add([this] { WriteHead(); });
    }

    void Tell(const std::string& rest) {
        std::istringstream words(rest);
        std::string what;
        double softest = 0, loudest = 0, highest = 0;
        words >> what;
        const bool isAll = what == "all";
        // Any word but "all" measures from where the last report stopped; every report moves that
        // mark.
        const double from = isAll ? 0 : told, lufs = loudness.Since(from), peak = loudness.Peak(from);
        std::printf("heard %-14s %6.1f s  %6.1f LUFS  peak %5.1f dB\n", what.c_str(), loudness.Seconds() - from, lufs,
                    peak);
        told = loudness.Seconds();
        if (isAll) std::printf("the loudest three seconds: %.1f LUFS\n", loudness.Loudest());
        // Limits count only if all three numbers are there; otherwise the line just prints.
        if (words >> softest >> loudest >> highest && (lufs < softest || lufs > loudest || peak > highest))
            throw std::runtime_error("the mix is too soft or too loud");
    }

private:
    // As much as the last frame took.
    void Hear() {
        // Carries the fraction over to the next frame, so that the recording doesn't drift from
        // the clock. A frame of 1/64 second is 689.0625 samples: 689 pairs are recorded and 0.0625
        // stays due.
        due += Clock::UnscaledDelta() * 44100;
        std::vector<int16_t> heard(size_t(due) * 2);
        due -= double(heard.size() / 2);
        engine::SoundCard::Record(heard);
        loudness.Add(heard);
        file.write(reinterpret_cast<const char*>(heard.data()), std::streamsize(heard.size() * sizeof(int16_t)));
    }

    void WriteHead() {
        if (!file.is_open()) return;
        const std::streamoff size = std::max<std::streamoff>(std::streamoff(file.tellp()) - 44, 0);
        const auto put = [this](auto value) { file.write(reinterpret_cast<const char*>(&value), sizeof value); };
        file.seekp(0);
        file << "RIFF";
        // The RIFF size leaves out the first 8 of the 44 bytes. One second of sound is 176,400
        // bytes, so 176,436 stands here.
        put(uint32_t(size + 36));
        file << "WAVEfmt ";
        put(uint32_t(16));
        put(uint16_t(1));
        put(uint16_t(2));
        put(uint32_t(44100));
        put(uint32_t(44100 * 4));
        put(uint16_t(4));
        put(uint16_t(16));
        file << "data";
        put(uint32_t(size));
        // Hear appends at the current position, so it must be back at the end.
        file.seekp(0, std::ios::end);
        file.flush();
    }

    Loudness loudness;
    std::ofstream file;
    double due = 0, told = 0;
};

} // namespace

void AddListenerSteps() {
    // Static, because the hooks set by Begin keep a pointer to it after this function returns.
    static Listener listener;
    engine::Journey::AddStep("listen", [](const std::string& name) { listener.Begin(name); });
    engine::Journey::AddStep("heard", [](const std::string& rest) { listener.Tell(rest); });
}
