/*
 * Decodes Ogg Vorbis held in memory into 16-bit samples, and makes clips out of such bytes.
 * vorbisfile reads through the three callbacks here, which walk a MemoryFile instead of a file on
 * disk. SoundClip::Measure opens a reader only to learn channels, rate and length; Make then
 * decides whether the bytes stay in memory or are fetched again for each reader.
 */
#include "engine/sound/sound_clip.h"

#include "engine/base/log.h"

#include <vorbis/vorbisfile.h>

namespace engine {

namespace {

struct MemoryFile {
    std::string_view bytes;
    size_t at = 0;
};

} // namespace

// `ogg` holds a pointer to `memory`, so both live in one heap block that stays where it is.
struct SoundReader::File {
    MemoryFile memory;
    OggVorbis_File ogg;
};

namespace {

size_t ReadBytes(void* into, size_t size, size_t count, void* source) {
    auto& file = *static_cast<MemoryFile*>(source);
    // Seek refuses places past the end, so `at` is never beyond the size and this can't wrap.
    const size_t wanted = std::min(size * count, file.bytes.size() - file.at);
    std::memcpy(into, file.bytes.data() + file.at, wanted);
    file.at += wanted;
    return size ? wanted / size : 0;
}
int Seek(void* source, ogg_int64_t offset, int from) {
    auto& file = *static_cast<MemoryFile*>(source);
    const int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(file.at) : int64_t(file.bytes.size());
    if (start + offset < 0 || start + offset > int64_t(file.bytes.size())) return -1;
    file.at = size_t(start + offset);
    return 0;
}
long Tell(void* source) { return long(static_cast<MemoryFile*>(source)->at); }

} // namespace

SoundReader::SoundReader(std::shared_ptr<const SoundData> d) : data(std::move(d)), file(std::make_unique<File>()) {
    // A failed read leaves no bytes: opening fails, `file` is dropped and Read gives 0 values.
    if (data->read) read = data->read().value_or("");
    file->memory.bytes = data->read ? read : data->file;
    // No close callback, as the bytes belong to `read` or `data`. After a failed open there is
    // nothing for ov_clear to free, hence the reset.
    if (ov_open_callbacks(&file->memory, &file->ogg, nullptr, 0, {ReadBytes, Seek, nullptr, Tell}) != 0) file.reset();
}

SoundReader::~SoundReader() {
    if (file) ov_clear(&file->ogg);
}

size_t SoundReader::Read(std::span<int16_t> into) {
    size_t done = 0;
    while (file && done < into.size()) {
        int section = 0;
        // ov_read may give less than asked for, so one call isn't enough. The numbers ask for
        // little-endian, two bytes, signed.
        const long bytes = ov_read(&file->ogg, reinterpret_cast<char*>(into.data() + done),
                                   int((into.size() - done) * sizeof(int16_t)), 0, 2, 1, &section);
        if (bytes == OV_HOLE) continue; // a damaged page; the next one may be sound
        if (bytes <= 0) break;
        done += size_t(bytes) / sizeof(int16_t);
    }
    return done;
}

void SoundReader::GoTo(double seconds) {
    // Counted for each channel: 2.5 seconds at 44,100 is sample 110,250, in stereo too.
    if (file) ov_pcm_seek(&file->ogg, std::clamp<int64_t>(int64_t(seconds * data->rate), 0, data->samples));
}

bool SoundReader::Measure(SoundData& into) const {
    const vorbis_info* info = file ? ov_info(&file->ogg, -1) : nullptr;
    constexpr long highestRate = 192'000; // with one that is made up, a second of silence fills the memory
    if (!info || info->channels < 1 || info->channels > 2 || info->rate <= 0 || info->rate > highestRate) return false;
    into.channels = info->channels;
    into.rate = int(info->rate);
    into.samples = ov_pcm_total(&file->ogg, -1);
    // Negative when vorbisfile can't tell the length.
    return into.samples >= 0;
}

std::shared_ptr<SoundData> SoundClip::Measure(std::string file) {
    const auto data = std::make_shared<SoundData>();
    data->file = std::move(file);
    return SoundReader(data).Measure(*data) ? data : nullptr;
}

std::unique_ptr<SoundClip> SoundClip::Make(std::shared_ptr<SoundData> data, std::string_view name,
                                           SoundData::ReadFile again) {
    if (!data) {
        Log::Error(std::string(name) + ": not a sound that can be played");
        return nullptr;
    }
    if (again && data->IsLong()) {
        std::string().swap(data->file); // assigning an empty one would keep the memory
        data->read = std::move(again);
    }
    auto clip = std::make_unique<SoundClip>();
    clip->data = std::move(data);
    return clip;
}

} // namespace engine
