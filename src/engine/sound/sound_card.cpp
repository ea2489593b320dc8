#include "engine/sound/sound_card.h"

#include "engine/base/log.h"
#include "engine/sound/sound_clip.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <atomic>
#include <condition_variable>
#include <cstring>
#include <future>
#include <mutex>

namespace engine {

namespace {

constexpr int StreamBuffers = 4;
constexpr double StreamPiece = 0.25;
constexpr size_t MostVoices = 48;
constexpr size_t MostDecoded = 2'000'000; // samples of short sounds; those that weren't heard for longest make room
constexpr auto LookAgain = std::chrono::seconds(3);  // whether there is a card
constexpr auto Hush = std::chrono::milliseconds(60); // in which the card fades out what stops, so that nothing clicks
constexpr float Headroom = 2; // the card takes no gain above 1, but sounds may be played up to twice as loud

std::unique_ptr<SoundCard> theCard;
uint32_t lastVoice = 0;

using Time = std::chrono::steady_clock;

struct Command {
    enum What : uint8_t { Start, Change, Pause, Resume, Stop, PauseAll, ResumeAll };
    What what;
    bool loops = false;
    uint32_t voice = 0;
    float gain = 1, pitch = 1;
    double from = 0;
    std::shared_ptr<const SoundData> sound;
};

} // namespace

// Everything that touches the card; only its thread (or the recording test) calls Work.
struct SoundCard::Worker {
    struct Voice {
        uint32_t id;
        ALuint source = 0;
        bool loops = false, ended = false;
        Time::time_point endsAt = Time::time_point::max();
        std::shared_ptr<const SoundData> sound;
        std::unique_ptr<SoundReader> stream;
        std::array<ALuint, StreamBuffers> buffers{};
    };
    struct Decoded {
        std::weak_ptr<const SoundData> of;
        ALuint buffer;
        size_t samples;
    };

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::vector<Voice> voices;
    std::vector<Decoded> decoded; // what was heard last at the end
    std::vector<int16_t> samples;

    std::mutex mutex;
    std::condition_variable wake;
    std::vector<Command> commands, taken;
    std::atomic<bool> quits = false;
    bool hasCard = false, rests = false;
    std::atomic<uint32_t> firstVoice = 0; // of this card
    std::future<void> thread;

    Worker() {
        commands.reserve(64);
        taken.reserve(64);
    }

    bool Begin(ALCdevice* itsDevice, const ALCint* attributes) {
        device = itsDevice;
        if (!device) return false;
        context = alcCreateContext(device, attributes);
        if (!context || !alcMakeContextCurrent(context)) return false;
        alListenerf(AL_GAIN, Headroom);
        const std::lock_guard lock(mutex);
        if (rests) alcDevicePauseSOFT(device);
        hasCard = true;
        firstVoice = lastVoice + 1;
        return true;
    }

    void End() {
        {
            const std::lock_guard lock(mutex);
            hasCard = false;
            commands.clear();
        }
        if (context) {
            for (Voice& voice : voices) Free(voice);
            for (const Decoded& each : decoded) alDeleteBuffers(1, &each.buffer);
            alcMakeContextCurrent(nullptr);
            alcDestroyContext(context);
        }
        if (device) alcCloseDevice(device);
        voices.clear();
        decoded.clear();
        context = nullptr;
        device = nullptr;
    }

    bool IsConnected() const {
        ALCint connected = 0;
        alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
        return connected;
    }

    bool EndsWithin(std::chrono::milliseconds patience) {
        if (!thread.valid()) return true;
        {
            const std::lock_guard lock(mutex);
            quits = true;
        }
        wake.notify_one();
        return thread.wait_for(patience) == std::future_status::ready;
    }

    ~Worker() {
        if (!EndsWithin({})) thread.wait();
        End();
    }

    // Returns the number of a voice that starts.
    uint32_t Post(Command command) {
        uint32_t voice = 0;
        {
            const std::lock_guard lock(mutex);
            if (command.what == Command::Start) voice = command.voice = ++lastVoice;
            if (command.what == Command::PauseAll) rests = true;
            if (command.what == Command::ResumeAll) rests = false;
            if (!hasCard) return voice;
            commands.push_back(std::move(command));
        }
        wake.notify_one();
        return voice;
    }

    void Run() {
        for (bool wasTold = false; !quits;) {
            const bool opened = Begin(alcOpenDevice(nullptr), nullptr);
            if (opened) Play();
            End();
            if (opened) continue;
            if (!std::exchange(wasTold, true)) Log::Info("no sound card: the game plays in silence");
            WaitForCard();
        }
    }

    // Until there is another one. Some systems complain at length of each try, so the same are tried once a minute.
    void WaitForCard() {
        const std::string before = Cards();
        for (int looks = 0; looks < 20 && !quits && Cards() == before; ++looks) {
            std::unique_lock lock(mutex);
            wake.wait_for(lock, LookAgain, [this] { return quits.load(); });
        }
    }

    static std::string Cards() {
        std::string all;
        const char* name = alcGetString(nullptr, ALC_ALL_DEVICES_SPECIFIER);
        for (; name && *name; name += std::strlen(name) + 1) all += std::string(name) + '\n';
        return all;
    }

    // Until the game ends or the card is gone.
    void Play() {
        auto nextLook = Time::now() + LookAgain;
        std::unique_lock lock(mutex);
        while (!quits) {
            if (commands.empty()) {
                // Nothing to hear costs nothing.
                if (voices.empty())
                    wake.wait(lock);
                else
                    wake.wait_for(lock, std::chrono::milliseconds(40));
            }
            std::swap(commands, taken);
            lock.unlock();
            Work();
            if (const auto now = Time::now(); now >= nextLook) {
                if (!IsConnected()) return;
                nextLook = now + LookAgain;
            }
            lock.lock();
        }
    }

    void Work() {
        for (Command& command : taken) Do(command);
        taken.clear();
        for (Voice& voice : voices) Feed(voice);
        std::erase_if(voices, [this](Voice& voice) {
            if (voice.ended) Free(voice);
            return voice.ended;
        });
    }

    void Do(Command& c) {
        if (c.what == Command::Start) return StartVoice(c);
        if (c.what == Command::PauseAll) return alcDevicePauseSOFT(device);
        if (c.what == Command::ResumeAll) return alcDeviceResumeSOFT(device);
        const auto voice = std::find_if(voices.begin(), voices.end(), [&](const Voice& v) { return v.id == c.voice; });
        if (voice == voices.end()) return;
        switch (c.what) {
        case Command::Change:
            alSourcef(voice->source, AL_GAIN, c.gain / Headroom);
            alSourcef(voice->source, AL_PITCH, c.pitch);
            break;
        case Command::Pause:
            alSourcePause(voice->source);
            break;
        case Command::Resume:
            alSourcePlay(voice->source);
            break;
        default:
            alSourcef(voice->source, AL_GAIN, 0);
            voice->endsAt = Time::now() + Hush;
        }
    }

    void StartVoice(Command& c) {
        if (voices.size() >= MostVoices) return; // nobody would make it out among so many
        Voice voice{c.voice};
        voice.loops = c.loops;
        voice.sound = std::move(c.sound);
        alGetError();
        alGenSources(1, &voice.source);
        if (alGetError() != AL_NO_ERROR) return;
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(voice.source, AL_GAIN, c.gain / Headroom);
        alSourcef(voice.source, AL_PITCH, c.pitch);
        if (!voice.sound->IsLong()) {
            const ALuint buffer = Decode(voice.sound);
            alSourcei(voice.source, AL_BUFFER, ALint(buffer));
            alSourcei(voice.source, AL_LOOPING, voice.loops);
            alSourcef(voice.source, AL_SEC_OFFSET, float(c.from));
        } else {
            voice.stream = std::make_unique<SoundReader>(voice.sound);
            voice.stream->GoTo(c.from);
            alGenBuffers(StreamBuffers, voice.buffers.data());
            for (const ALuint buffer : voice.buffers)
                if (Fill(voice, buffer)) alSourceQueueBuffers(voice.source, 1, &buffer);
        }
        alSourcePlay(voice.source);
        voices.push_back(std::move(voice));
    }

    static ALenum Format(const SoundData& sound) { return sound.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16; }

    ALuint Decode(const std::shared_ptr<const SoundData>& sound) {
        const auto at = std::ranges::find_if(decoded, [&](const Decoded& each) { return each.of.lock() == sound; });
        if (at != decoded.end()) {
            std::rotate(at, at + 1, decoded.end());
            return decoded.back().buffer;
        }
        samples.resize(size_t(sound->samples * sound->channels));
        size_t all = samples.size();
        for (const Decoded& each : decoded) all += each.samples;
        std::erase_if(decoded, [&](const Decoded& each) {
            if (all <= MostDecoded && !each.of.expired()) return false;
            alDeleteBuffers(1, &each.buffer);
            if (alGetError() != AL_NO_ERROR) return false; // a source still plays it
            all -= each.samples;
            return true;
        });
        const size_t count = SoundReader(sound).Read(samples);
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, Format(*sound), samples.data(), ALsizei(count * sizeof(int16_t)), sound->rate);
        decoded.push_back({sound, buffer, count});
        return buffer;
    }

    // The next piece of a stream; false at its end.
    bool Fill(Voice& voice, ALuint buffer) {
        const SoundData& sound = *voice.sound;
        samples.resize(size_t(StreamPiece * sound.rate) * size_t(sound.channels));
        size_t count = voice.stream->Read(samples);
        for (int empty = 0; voice.loops && count < samples.size() && empty < 2;) {
            voice.stream->GoTo(0);
            const size_t more = voice.stream->Read(std::span(samples).subspan(count));
            count += more;
            empty = more ? 0 : empty + 1;
        }
        if (!count) return false;
        alBufferData(buffer, Format(sound), samples.data(), ALsizei(count * sizeof(int16_t)), sound.rate);
        return true;
    }

    void Feed(Voice& voice) {
        if (voice.stream) {
            ALint done = 0, queued = 0;
            alGetSourcei(voice.source, AL_BUFFERS_PROCESSED, &done);
            for (; done > 0; --done) {
                ALuint buffer = 0;
                alSourceUnqueueBuffers(voice.source, 1, &buffer);
                if (Fill(voice, buffer)) alSourceQueueBuffers(voice.source, 1, &buffer);
            }
            alGetSourcei(voice.source, AL_BUFFERS_QUEUED, &queued);
            voice.ended |= queued == 0;
        }
        ALint state = AL_PLAYING;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        voice.ended |= Time::now() >= voice.endsAt;
        if (state != AL_STOPPED || voice.ended) return;
        if (voice.stream)
            alSourcePlay(voice.source); // the stream had run dry
        else
            voice.ended = true;
    }

    void Free(Voice& voice) {
        alSourceStop(voice.source);
        alSourcei(voice.source, AL_BUFFER, 0);
        alDeleteSources(1, &voice.source);
        if (voice.stream) alDeleteBuffers(StreamBuffers, voice.buffers.data());
    }
};

SoundCard::SoundCard() : worker(std::make_unique<Worker>()) {}
SoundCard::~SoundCard() = default;

SoundCard* SoundCard::Get() { return theCard.get(); }

void SoundCard::Open() {
    Close();
    theCard.reset(new SoundCard());
    theCard->worker->thread = std::async(std::launch::async, [worker = theCard->worker.get()] { worker->Run(); });
}

bool SoundCard::OpenForRecording() {
    Close();
    std::unique_ptr<SoundCard> card(new SoundCard());
    const ALCint attributes[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, 44100, 0};
    if (!card->worker->Begin(alcLoopbackOpenDeviceSOFT(nullptr), attributes)) return false;
    theCard = std::move(card);
    return true;
}

void SoundCard::Record(std::span<int16_t> into) {
    Worker& worker = *theCard->worker;
    // In steps, so that streams are fed in time.
    while (!into.empty()) {
        std::swap(worker.commands, worker.taken);
        worker.Work();
        const size_t count = std::min<size_t>(into.size(), 4410 * 2);
        alcRenderSamplesSOFT(worker.device, into.data(), ALCsizei(count / 2));
        into = into.subspan(count);
    }
}

void SoundCard::Close() { theCard.reset(); }

bool SoundCard::CloseWithin(std::chrono::milliseconds patience) {
    if (theCard && !theCard->worker->EndsWithin(patience)) return false;
    Close();
    return true;
}

uint32_t SoundCard::Start(std::shared_ptr<const SoundData> sound, bool loops, double from, float gain, float pitch) {
    return worker->Post({Command::Start, loops, 0, gain, pitch, from, std::move(sound)});
}
void SoundCard::Change(uint32_t voice, float gain, float pitch) {
    worker->Post({Command::Change, false, voice, gain, pitch});
}
void SoundCard::Pause(uint32_t voice, bool paused) {
    worker->Post({paused ? Command::Pause : Command::Resume, false, voice});
}
void SoundCard::Stop(uint32_t voice) { worker->Post({Command::Stop, false, voice}); }
bool SoundCard::IsLost(uint32_t voice) const { return voice < worker->firstVoice; }
void SoundCard::PauseAll(bool paused) { worker->Post({paused ? Command::PauseAll : Command::ResumeAll}); }

} // namespace engine
