#pragma once
#include "engine/assets/asset.h"

#include <functional>
#include <optional>

namespace engine {

// What is heard, as the file has it. Shared with the sound thread, which may outlive the asset.
struct SoundData {
    using ReadFile = std::function<std::optional<std::string>()>; // on any thread
    std::string file;                                             // ogg, vorbis
    ReadFile read;                                                // gives that of a long one, which isn't kept
    int channels = 1, rate = 44100;
    int64_t samples = 0; // for each channel
    double Length() const { return double(samples) / rate; }
    bool IsLong() const { return Length() >= 6; } // streamed instead of kept decoded
};

class SoundClip : public Asset {
public:
    // Null (and an error line) if it isn't an ogg file with one or two channels.
    static std::unique_ptr<SoundClip> Read(std::string file, std::string_view name) {
        return Make(Measure(std::move(file)), name);
    }
    // The same in two steps; the first may run beside the game.
    static std::shared_ptr<SoundData> Measure(std::string file);
    static std::unique_ptr<SoundClip> Make(std::shared_ptr<SoundData> data, std::string_view name,
                                           SoundData::ReadFile again = {});

    float Length() const { return float(data->Length()); }
    const std::shared_ptr<const SoundData>& Data() const { return data; }

private:
    std::shared_ptr<const SoundData> data;
};

// Turns a sound into samples, piece by piece.
class SoundReader {
public:
    explicit SoundReader(std::shared_ptr<const SoundData> data);
    ~SoundReader();
    SoundReader(const SoundReader&) = delete;
    // Its channels, rate and length; false if it isn't a sound with one or two channels.
    bool Measure(SoundData& into) const;

    // Fills as much as there is; channels alternate. Fewer values than asked for: the end.
    size_t Read(std::span<int16_t> into);
    void GoTo(double seconds);

private:
    struct File;
    std::shared_ptr<const SoundData> data;
    std::string read; // what `data` doesn't keep
    std::unique_ptr<File> file;
};

} // namespace engine
