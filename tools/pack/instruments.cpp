#include "instruments.h"
#include "work.h"

#include <algorithm>
#include <cmath>
#include <fluidsynth.h>

namespace pack {
namespace {

constexpr int Rate = 44100;
constexpr const char* SoundFont = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3";

const std::vector<Instrument> instruments = {
    {"flute", 0, 73, 60, 98},        {"recorder", 0, 74, 60, 98},    {"clarinet", 0, 71, 50, 91},
    {"oboe", 0, 68, 58, 91},         {"bassoon", 0, 70, 34, 74},     {"horn", 0, 60, 41, 79},
    {"trumpet", 0, 56, 54, 86},      {"tuba", 0, 58, 26, 62},        {"concertina", 0, 21, 48, 96},
    {"violins", 20, 49, 55, 100},    {"violas", 30, 49, 48, 88},     {"cellos", 40, 49, 36, 76},
    {"cello", 0, 42, 36, 81},        {"pizzicato", 0, 45, 28, 100},  {"guitar", 0, 25, 40, 84},
    {"nylon-guitar", 0, 24, 40, 84}, {"12-string", 8, 25, 40, 84},   {"harp", 0, 46, 24, 103},
    {"bass", 0, 35, 28, 60},         {"piano", 0, 0, 28, 100},       {"celesta", 0, 8, 60, 108},
    {"glockenspiel", 0, 9, 78, 110}, {"music-box", 0, 10, 60, 110},  {"vibraphone", 0, 11, 53, 89},
    {"marimba", 0, 12, 36, 98},      {"kalimba", 0, 108, 48, 96},    {"shaker", 128, 0, 70, 70},
    {"tambourine", 128, 0, 54, 54},  {"triangle", 128, 0, 81, 81},   {"woodblock", 128, 0, 76, 76},
    {"sticks", 128, 0, 37, 37},      {"brush", 128, 40, 40, 40},     {"snare", 128, 48, 38, 38},
    {"hand-drum", 128, 0, 64, 64},   {"bass-drum", 128, 40, 36, 36}, {"cymbal", 128, 48, 57, 57},
};

// The note whose recording sounds. Where overtones drown the tone, one beside it stands in, at another speed.
int Recorded(const Instrument& instrument, int note) {
    if (instrument.name == "glockenspiel") return std::max(note, 88);
    if (instrument.name == "clarinet" && (note == 73 || note == 74)) return 75;
    if (instrument.name == "flute" && note >= 79 && note <= 81) return 78;
    return note;
}

// Has a channel for each instrument, so that each is read only once.
class Player {
public:
    Player() {
        fluid_settings_setint(settings, "synth.midi-channels", int(instruments.size() + 15) / 16 * 16);
        fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);
        fluid_settings_setint(settings, "synth.reverb.active", 0);
        fluid_settings_setint(settings, "synth.chorus.active", 0);
        fluid_settings_setnum(settings, "synth.gain", 1);
        synth = new_fluid_synth(settings);
        font = fluid_synth_sfload(synth, SoundFont, 0);
        if (font == FLUID_FAILED) Complain(SoundFont, "can't be read; tools/setup installs it");
    }
    ~Player() {
        delete_fluid_synth(synth);
        delete_fluid_settings(settings);
    }
    Player(const Player&) = delete;

    std::vector<float> Play(const Instrument& instrument, int note, size_t held, double strength) {
        const int channel = int(&instrument - instruments.data());
        if (fluid_synth_program_select(synth, channel, font, instrument.bank, instrument.program) == FLUID_FAILED) {
            Complain(SoundFont, "has no " + instrument.name);
            return {};
        }
        if (!IsDrum(instrument)) { // a soft touch brings out few overtones; FluidSynth counts its filter in cents
            const double overtones = 3 + 30 * strength * strength;
            const double corner = 100 * note + 1200 * std::log2(overtones);
            fluid_synth_set_gen(synth, channel, GEN_FILTERFC, float(std::min(corner - 13500, 0.0)));
        }
        const int velocity = std::clamp(int(30 + 75 * strength), 1, 127);
        const int key = Recorded(instrument, note);
        fluid_synth_set_gen(synth, channel, GEN_COARSETUNE, float(note - key));
        std::vector<float> sound;
        // Each voice of FluidSynth glides to a note from how loud its last one was. So that a note sounds the same
        // whatever came before, it is touched once unheard.
        fluid_synth_noteon(synth, channel, key, velocity);
        Listen(sound);
        fluid_synth_all_sounds_off(synth, channel);
        while (fluid_synth_get_active_voice_count(synth) > 0) Listen(sound);
        sound.clear();
        fluid_synth_noteon(synth, channel, key, velocity);
        while (sound.size() < held) Listen(sound);
        fluid_synth_noteoff(synth, channel, key);
        while (fluid_synth_get_active_voice_count(synth) > 0) Listen(sound);
        return sound;
    }

private:
    // FluidSynth's own step, so that a note never begins within one.
    void Listen(std::vector<float>& sound) {
        float left[64], right[64];
        fluid_synth_write_float(synth, 64, left, 0, 1, right, 0, 1);
        for (int i = 0; i < 64; ++i) sound.push_back((left[i] + right[i]) / 2);
    }

    fluid_settings_t* settings = new_fluid_settings();
    fluid_synth_t* synth;
    int font;
};

} // namespace

bool IsDrum(const Instrument& instrument) { return instrument.lowest == instrument.highest; }

bool Has(const Instrument& instrument, int note) {
    return IsDrum(instrument) || (note >= instrument.lowest && note <= instrument.highest);
}

const Instrument* FindInstrument(const std::string& name, const std::string& where) {
    const auto found = std::ranges::find(instruments, name, &Instrument::name);
    if (found != instruments.end()) return &*found;
    std::string all;
    for (const Instrument& instrument : instruments) all += " " + instrument.name;
    Complain(where, "there is no instrument '" + name + "', but" + all);
    return nullptr;
}

std::vector<float> PlayInstrument(const Instrument& instrument, int note, double seconds, double strength) {
    thread_local Player player;
    std::vector<float> sound =
        player.Play(instrument, IsDrum(instrument) ? instrument.lowest : note, size_t(seconds * Rate), strength);
    // Some rest on a pressure that nobody hears: what is below 30 Hz goes.
    for (float slow = 0; float& s : sound) {
        slow += 0.0043f * (s - slow);
        s -= slow;
    }
    // No two were recorded equally loud. What counts is the loudest tenth of a second, near the beginning.
    constexpr size_t Tenth = Rate / 10;
    double loudest = 1e-9;
    for (size_t from = 0; from < std::min<size_t>(sound.size(), Rate / 2); from += Tenth) {
        double sum = 0;
        for (size_t i = from; i < std::min(from + Tenth, sound.size()); ++i) sum += sound[i] * sound[i];
        loudest = std::max(loudest, std::sqrt(sum / Tenth));
    }
    for (float& s : sound) s *= float(0.5 / loudest);
    return sound;
}

} // namespace pack
