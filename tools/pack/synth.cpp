#include "synth.h"
#include "instruments.h"
#include "work.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <numbers>
#include <random>
#include <span>
#include <vorbis/vorbisenc.h>

namespace pack {
namespace {

constexpr int Rate = 44100;
constexpr double Turn = 2 * std::numbers::pi;
constexpr size_t Early = Rate / 5; // a flute needs a moment to speak, so it may begin that much before its note

// What a line "voice NAME key=value ..." sets.
struct Voice {
    const Instrument* instrument = nullptr; // a recorded one, instead of a wave
    std::string wave = "sine";
    std::vector<double> partials{1};                                 // strengths of the tone and its overtones
    double attack = 0.005, decay = 0.3, sustain = 0, release = 0.05; // seconds; sustain is a level
    double gain = 0.5, pan = 0;                                      // pan from -1 to 1
    double sweep = 0, sweepTime = 0.1;         // starts this many semitones off and glides to the note
    double vibrato = 0, vibratoRate = 5;       // semitones, times a second
    double tremolo = 0, tremoloRate = 4;       // depth from 0 to 1
    double low = 20000, lowEnd = 0, high = 10; // filter corners in Hz; lowEnd: where low glides to during the note
    double echo = 0, echoTime = 0.25;
    double wet = 1;                  // share of the recipe's reverb
    double detune = 0;               // cents between two layers of the voice
    double humanize = 0;             // random lateness in seconds and softness, for many alike notes
    double breath = 0;               // share of noise in the tone
    double strum = 0;                // seconds from one note of a chord to the next
    std::vector<std::string> figure; // which notes of a chord sound one after the other, as in "1,23,0,4"
    double pace = 0.5;               // beats from one step of the figure to the next
};

struct Note {
    double beat, beats, strength;
    double semitone; // from A4
};

double Semitone(const std::string& note, const std::string& where) {
    static const std::string letters = "C D EF G A B";
    const size_t letter = note.empty() ? std::string::npos : letters.find(note[0]);
    if (letter == std::string::npos || note.size() < 2) {
        Complain(where, "'" + note + "' isn't a note");
        return 0;
    }
    const double sharp = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
    return double(letter) + sharp + 12 * (Number(note.substr(sharp ? 2 : 1), where) - 4) - 9;
}

// "C5/2*0.7": what stands before the star, and the strength.
std::pair<std::string, double> Strong(const std::string& word, const std::string& where) {
    const auto parts = Split(word, '*');
    return {parts[0], parts.size() > 1 ? Number(parts[1], where) : 1};
}

void Set(Voice& v, const std::string& word, const std::string& where) {
    const auto parts = Split(word, '=');
    const std::string& value = parts.back();
    if (parts[0] == "instrument") { // with its own attack, and nearly its own end
        v.instrument = FindInstrument(value, where);
        v.attack = 0;
        v.sustain = 1;
        v.release = 0.8;
        return;
    }
    if (parts[0] == "wave") {
        v.wave = value;
        if (value != "sine" && value != "triangle" && value != "saw" && value != "noise")
            Complain(where, "there is no wave '" + value + "'");
        return;
    }
    if (parts[0] == "figure") {
        v.figure = Split(value, ',');
        return;
    }
    if (parts[0] == "partials") {
        v.partials.clear();
        for (const std::string& part : Split(value, ',')) v.partials.push_back(Number(part, where));
        return;
    }
    const std::map<std::string, double*> numbers = {{"attack", &v.attack},     {"decay", &v.decay},
                                                    {"sustain", &v.sustain},   {"release", &v.release},
                                                    {"gain", &v.gain},         {"pan", &v.pan},
                                                    {"sweep", &v.sweep},       {"sweepTime", &v.sweepTime},
                                                    {"vibrato", &v.vibrato},   {"vibratoRate", &v.vibratoRate},
                                                    {"tremolo", &v.tremolo},   {"tremoloRate", &v.tremoloRate},
                                                    {"low", &v.low},           {"lowEnd", &v.lowEnd},
                                                    {"high", &v.high},         {"echo", &v.echo},
                                                    {"echoTime", &v.echoTime}, {"wet", &v.wet},
                                                    {"detune", &v.detune},     {"humanize", &v.humanize},
                                                    {"breath", &v.breath},     {"strum", &v.strum},
                                                    {"pace", &v.pace}};
    const auto found = numbers.find(parts[0]);
    if (found == numbers.end() || parts.size() != 2) return Complain(where, "a voice has no '" + word + "'");
    *found->second = Number(value, where);
}

// The sine of a phase in turns, from a table: millions of overtones are summed.
double Sine(double turns) {
    static const std::vector<float> table = [] {
        std::vector<float> t(4097);
        for (size_t i = 0; i < t.size(); ++i) t[i] = float(std::sin(Turn * double(i) / 4096));
        return t;
    }();
    const double at = (turns - std::floor(turns)) * 4096;
    const size_t i = size_t(at);
    return table[i] + (table[i + 1] - table[i]) * (at - double(i));
}

// The notes of a chord, strummed or in the order of the voice's figure. Each rings until the chord ends.
std::vector<Note> Spread(const Voice& v, const std::vector<double>& chord, const Note& whole, double tempo) {
    std::vector<Note> notes;
    auto add = [&](double late, size_t k) { // beyond the last note they begin again, an octave higher
        const double semitone = chord[k % chord.size()] + 12 * double(k / chord.size());
        notes.push_back({whole.beat + late, whole.beats - late, whole.strength, semitone});
    };
    const double strum = v.strum * tempo / 60, pace = std::max(v.pace, 0.01);
    if (v.figure.empty())
        for (size_t k = 0; k < chord.size(); ++k) add(double(k) * strum, k);
    for (size_t step = 0; !v.figure.empty() && double(step) * pace < whole.beats - 0.01; ++step) {
        const std::string& numbers = v.figure[step % v.figure.size()];
        for (size_t k = 0; k < numbers.size(); ++k)
            if (numbers[k] > '0') add(double(step) * pace + double(k) * strum, size_t(numbers[k] - '1'));
    }
    return notes;
}

// Nobody plays a tune evenly: it swells as it climbs, and what only passes between two beats is lighter.
void Phrase(std::span<std::pair<std::string, Note>> tune) {
    double middle = 0;
    for (const auto& [voice, note] : tune) middle += note.semitone / double(tune.size());
    for (auto& [voice, note] : tune) {
        note.strength *= std::exp2((note.semitone - middle) / 24); // 3 dB an octave
        const double beat = std::floor(note.beat);
        if (note.beat > beat && note.beat + note.beats < beat + 1.01) note.strength *= 0.85;
    }
}

// How strong the tone and each of its overtones are at first.
std::vector<double> Overtones(const Voice& v) {
    if (v.wave == "sine") return v.partials;
    std::vector<double> strengths;
    for (int k = 1; k <= 24; ++k)
        strengths.push_back(v.wave == "saw"       ? 0.6 / k
                            : k % 2 == 0 || k > 9 ? 0
                                                  : (k % 4 == 1 ? 0.81 : -0.81) / (k * k));
    return strengths;
}

// A gentle filter of two poles: what is above the corner fades by 12 dB an octave.
struct Filter {
    double a = 0, b = 0;
    double Low(double in, double corner) {
        const double k = 1 - std::exp(-Turn * std::min(corner, 0.45 * Rate) / Rate);
        a += k * (in - a);
        b += k * (a - b);
        return b;
    }
};

// When a recorded note has half of its first loudness: that is where one hears its beat.
size_t Speaks(const std::vector<float>& sound) {
    const size_t end = std::min(sound.size(), Early);
    float loudest = 0;
    for (size_t i = 0; i < end; ++i) loudest = std::max(loudest, std::abs(sound[i]));
    size_t beat = 0;
    while (beat < end && std::abs(sound[beat]) * 2 < loudest) ++beat;
    return beat;
}

struct Stereo {
    std::vector<float> left, right;
    explicit Stereo(size_t n) : left(n), right(n) {}
};

// One note, added to the dry mix and, by its share, to what the room hears.
void PlayNote(const Voice& v, const Note& note, double secondsPerBeat, std::mt19937& random, Stereo& dry,
              Stereo& room) {
    auto chance = [&] { return double(random()) / double(std::mt19937::max()); };
    const double start = note.beat * secondsPerBeat + v.humanize * chance();
    const double touch = note.strength * (v.humanize ? 0.8 + 0.2 * chance() : 1);
    const double strength = touch * v.gain;
    const double held = std::max(note.beats * secondsPerBeat, v.attack);
    const double ring = v.sustain > 0 ? held + 6 * v.release : std::min(v.attack + 7 * v.decay, held + 6 * v.release);
    const double left = std::cos((v.pan + 1) * Turn / 8) * 1.414, right = std::sin((v.pan + 1) * Turn / 8) * 1.414;
    const int layers = v.detune ? 2 : 1;
    Filter low, high;
    std::array<double, 2> phase{chance(), chance()};
    if (layers == 1) phase[0] = 0;
    double level = 1; // of the release
    std::array<double, 2> frequencies{};
    std::vector<double> overtones = Overtones(v);
    const double highest = std::min(Rate / 2.5, 4 * std::max(v.low, v.lowEnd)); // above that nothing is heard
    std::vector<float> recorded;
    if (v.instrument) recorded = PlayInstrument(*v.instrument, int(std::lround(note.semitone)) + 69, held, touch);
    const size_t from = size_t(start * Rate) + Early - Speaks(recorded);
    const size_t count = v.instrument ? std::min(size_t(ring * Rate), recorded.size()) : size_t(ring * Rate);
    for (size_t i = 0; i < count; ++i) {
        const double t = double(i) / Rate;
        if (i % 16 == 0) { // nobody hears the steps of the pitch
            double semitone = note.semitone;
            if (v.sweep) semitone += v.sweep * std::exp(-5 * t / v.sweepTime);
            if (v.vibrato) semitone += v.vibrato * std::min(t * 4, 1.0) * Sine(v.vibratoRate * t);
            frequencies = {440 * std::exp2(semitone / 12), 440 * std::exp2((semitone + v.detune / 100) / 12)};
        }
        double wave = 0;
        for (int layer = 0; layer < layers; ++layer) {
            const double frequency = frequencies[size_t(layer)];
            double& p = phase[size_t(layer)];
            p += frequency / Rate;
            if (v.instrument) {
                wave += recorded[i];
            } else if (v.wave == "noise") {
                wave += chance() * 2 - 1;
            } else {
                for (size_t k = 0; k < overtones.size() && double(k + 1) * frequency < highest; ++k)
                    wave += overtones[k] * Sine(double(k + 1) * p);
            }
        }
        // Overtones die sooner than the tone itself, as on anything that is struck.
        if (v.wave == "sine" && !v.sustain)
            for (size_t k = 1; k < overtones.size(); ++k) overtones[k] *= 1 - 1.5 * double(k) / Rate;
        wave /= layers;
        if (v.breath) wave += v.breath * (chance() * 2 - 1);
        double envelope =
            t < v.attack ? t / v.attack : v.sustain + (1 - v.sustain) * std::exp(-(t - v.attack) / v.decay);
        if (t > held) level *= std::exp(-1 / (v.release * Rate));
        envelope *= level * std::min(1.0, double(count - i) / 400); // the last bit fades to nothing
        if (v.tremolo) envelope *= 1 - v.tremolo * (0.5 + 0.5 * Sine(v.tremoloRate * t));
        const double corner = v.lowEnd ? v.low * std::pow(v.lowEnd / v.low, std::min(t / held, 1.0)) : v.low;
        if (corner < 20000) wave = low.Low(wave, corner);
        if (v.high > 10) wave -= high.Low(wave, v.high);
        const double sample = wave * envelope * strength;
        double again = 1;
        for (size_t at = from + i; at < dry.left.size() && again > 0.02;
             at += size_t(v.echoTime * Rate), again *= v.echo) {
            dry.left[at] += float(sample * left * again);
            dry.right[at] += float(sample * right * again);
            room.left[at] += float(sample * left * again * v.wet);
            room.right[at] += float(sample * right * again * v.wet);
            if (!v.echo) break;
        }
    }
}

// A small room: eight echoes that feed back, then four that blur. Run twice over a loop, so that its end leads into its
// start.
void Reverb(std::vector<float>& sound, double seconds, int spread, bool loop) {
    struct Line {
        std::vector<float> delay;
        float feedback = 0; // so that a thousandth is left after the wanted seconds
        size_t at = 0;
        float damped = 0;
    };
    std::vector<Line> combs, blurs;
    for (const int length : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617})
        combs.push_back({std::vector<float>(size_t(length + spread)),
                         float(std::pow(0.001, double(length + spread) / Rate / seconds))});
    for (const int length : {556, 441, 341, 225}) blurs.push_back({std::vector<float>(size_t(length + spread))});
    const std::vector<float> in = sound;
    for (int pass = loop ? 0 : 1; pass < 2; ++pass) {
        for (size_t i = 0; i < in.size(); ++i) {
            float out = 0;
            for (Line& comb : combs) {
                float& d = comb.delay[comb.at];
                comb.damped += 0.55f * (d - comb.damped);
                out += d;
                d = in[i] + comb.damped * comb.feedback;
                comb.at = (comb.at + 1) % comb.delay.size();
            }
            out /= 8;
            for (Line& blur : blurs) {
                float& d = blur.delay[blur.at];
                const float old = d;
                d = out + old * 0.5f;
                out = old - out * 0.5f;
                blur.at = (blur.at + 1) % blur.delay.size();
            }
            sound[i] = out;
        }
    }
}

} // namespace

Sound PlayRecipe(std::string_view recipe, const std::string& name) {
    std::map<std::string, Voice> voices;
    std::vector<std::pair<std::string, Note>> notes;
    double tempo = 60, swing = 0.5, wetness = 0, roomSeconds = 1, loopBeats = 0, peak = 0.7, seconds = 0;
    std::mt19937 random(1);
    int number = 0;
    for (const std::string_view line : Lines(recipe)) {
        auto words = Words(line);
        std::erase(words, "|"); // bar lines are for the reader
        const std::string where = name + ":" + std::to_string(++number);
        if (words.empty()) continue;
        const std::string& verb = words[0];
        auto value = [&](size_t i) {
            return i < words.size() ? Number(words[i], where) : (Complain(where, "a number is missing"), 1.0);
        };
        if (verb == "tempo")
            tempo = value(1);
        else if (verb == "swing")
            swing = value(1);
        else if (verb == "peak")
            peak = value(1);
        else if (verb == "loop")
            loopBeats = value(1);
        else if (verb == "reverb") {
            wetness = value(1);
            roomSeconds = value(2);
        } else if (verb == "voice" && words.size() > 1) {
            Voice& voice = voices[words[1]];
            for (size_t i = 2; i < words.size(); ++i) Set(voice, words[i], where);
        } else if (verb == "play" && words.size() > 3 && voices.contains(words[1])) {
            // play VOICE BEAT[*STRENGTH][,...] NOTE[+NOTE...][/BEATS][*STRENGTH] ... [xTIMES]; "-" rests.
            const Voice& v = voices[words[1]];
            const bool repeats = words.back()[0] == 'x';
            const size_t times = repeats ? size_t(std::clamp(Number(words.back().substr(1), where), 1.0, 999.0)) : 1;
            for (const std::string& start : Split(words[2], ',')) {
                const auto [at, loudness] = Strong(start, where);
                double beat = Number(at, where);
                const size_t first = notes.size();
                for (size_t i = 0, count = words.size() - 3 - repeats; i < count * times; ++i) {
                    const auto [timing, strength] = Strong(words[3 + i % count], where);
                    const auto timed = Split(timing, '/');
                    const double beats = timed.size() > 1 ? Number(timed[1], where) : 1;
                    if (timed[0] != "-") {
                        std::vector<double> chord;
                        for (const std::string& note : Split(timed[0], '+')) {
                            chord.push_back(Semitone(note, where));
                            if (v.instrument && !Has(*v.instrument, int(chord.back()) + 69))
                                Complain(where, "a " + v.instrument->name + " has no " + note);
                        }
                        for (const Note& note : Spread(v, chord, {beat, beats, strength * loudness, 0}, tempo))
                            notes.push_back({words[1], note});
                    }
                    beat += beats;
                }
                if (v.humanize && v.figure.empty() && !v.strum && v.instrument && !IsDrum(*v.instrument))
                    Phrase(std::span(notes).subspan(first));
            }
        } else if (verb == "scatter" && words.size() > 6 && voices.contains(words[1])) {
            // scatter VOICE COUNT FROM-BEAT TO-BEAT LOWEST HIGHEST: calls of two to five notes, as birds do.
            const double from = value(3), to = value(4), lowest = Semitone(words[5], where),
                         highest = Semitone(words[6], where);
            auto chance = [&] { return double(random()) / double(std::mt19937::max()); };
            const int count = int(value(2));
            for (int i = 0; i < count; ++i) {
                double beat = from + (to - from) * (i + chance() * 0.8) / count;
                const double pitch = lowest + (highest - lowest) * chance(), strength = 0.3 + 0.7 * chance();
                const double step = chance() < 0.5 ? -2 : 2, pace = 0.14 + 0.12 * chance();
                for (int call = 2 + int(chance() * 4), k = 0; k < call; ++k, beat += pace)
                    notes.push_back({words[1], {beat, pace * 0.7, strength, pitch + step * (k % 2) + chance()}});
            }
        } else {
            Complain(where, "can't play '" + std::string(line) + "'");
        }
    }
    // Off-beats come a little late, and all between them moves along.
    auto swung = [&](double b) {
        const double part = b - std::floor(b);
        return std::floor(b) + (part < 0.5 ? 2 * part * swing : 1 - 2 * (1 - part) * (1 - swing));
    };
    for (auto& [voice, note] : notes)
        if (swing != 0.5) {
            note.beats = swung(note.beat + note.beats) - swung(note.beat);
            note.beat = swung(note.beat);
        }
    const double beat = 60 / tempo;
    for (const auto& [voice, note] : notes) {
        const Voice& v = voices[voice];
        const double echoes = v.echo > 0 ? v.echoTime * std::log(0.02) / std::log(v.echo) : 0;
        seconds = std::max(seconds, (note.beat + note.beats) * beat + 6 * v.release + echoes);
    }
    if (wetness > 0) seconds += roomSeconds;
    Stereo dry(Early + size_t((seconds + 0.05) * Rate)), room(dry.left.size());
    for (const auto& [voice, note] : notes) PlayNote(voices[voice], note, beat, random, dry, room);

    // What rings past the end of a loop is heard at its start.
    if (loopBeats > 0) {
        const size_t length = size_t(loopBeats * beat * Rate);
        for (std::vector<float>* side : {&dry.left, &dry.right, &room.left, &room.right}) {
            for (size_t i = length; i < side->size(); ++i) (*side)[i % length] += (*side)[i];
            side->resize(length);
            std::ranges::rotate(*side, side->begin() + std::ptrdiff_t(Early % length));
        }
    }
    if (wetness > 0) {
        Reverb(room.left, roomSeconds, 0, loopBeats > 0);
        Reverb(room.right, roomSeconds, 23, loopBeats > 0);
        for (size_t i = 0; i < dry.left.size(); ++i) {
            dry.left[i] += room.left[i] * float(wetness);
            dry.right[i] += room.right[i] * float(wetness);
        }
    }

    // Loops are music, in stereo; effects are one channel and end where they can't be heard any more. They answer a tap
    // at once: what speaks early is cut short, within 60 samples.
    Sound sound;
    if (loopBeats > 0) {
        sound.channels = 2;
        for (size_t i = 0; i < dry.left.size(); ++i)
            sound.samples.insert(sound.samples.end(), {dry.left[i], dry.right[i]});
    } else {
        for (size_t i = Early; i < dry.left.size(); ++i) sound.samples.push_back((dry.left[i] + dry.right[i]) / 2);
        for (size_t i = 0; i < 60 && dry.left[Early - 1] != 0; ++i) sound.samples[i] *= float(i) / 60;
    }
    float loudest = 1e-6f;
    for (const float s : sound.samples) loudest = std::max(loudest, std::abs(s));
    for (float& s : sound.samples) s *= float(peak) / loudest;
    if (loopBeats == 0) {
        while (!sound.samples.empty() && std::abs(sound.samples.back()) < 0.001f) sound.samples.pop_back();
        for (size_t i = 0, n = std::min<size_t>(sound.samples.size(), 500); i < n; ++i)
            sound.samples[sound.samples.size() - 1 - i] *= float(i) / float(n);
    }
    return sound;
}

std::string EncodeOgg(const Sound& sound) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, sound.channels, Rate, 0.4f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string out;
    ogg_page page;
    auto take = [&] {
        out.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
        out.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
    while (ogg_stream_flush(&stream, &page)) take();

    const size_t frames = sound.samples.size() / size_t(sound.channels);
    for (size_t at = 0, count = 1; count > 0; at += count) {
        count = std::min<size_t>(1024, frames - at);
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, int(count));
            for (size_t i = 0; i < count; ++i)
                for (int c = 0; c < sound.channels; ++c)
                    buffer[c][i] = sound.samples[(at + i) * size_t(sound.channels) + size_t(c)];
        }
        vorbis_analysis_wrote(&state, int(count)); // none: the end
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) take();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) take();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}

std::string EncodeWav(const Sound& sound) {
    std::string out = "RIFF....WAVEfmt ";
    auto put = [&](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) out += char(value >> 8 * i);
    };
    const uint32_t size = uint32_t(sound.samples.size() * 2), channels = uint32_t(sound.channels);
    put(16, 4);
    put(1, 2);
    put(channels, 2);
    put(Rate, 4);
    put(Rate * channels * 2, 4);
    put(channels * 2, 2);
    put(16, 2);
    out += "data";
    put(size, 4);
    for (const float s : sound.samples) put(uint32_t(int(std::clamp(s, -1.f, 1.f) * 32767)), 2);
    const uint32_t riff = size + 36;
    std::memcpy(&out[4], &riff, 4);
    return out;
}

std::string Measure(const Sound& sound) {
    const size_t channels = size_t(sound.channels);
    double peak = 0, jump = 0, sum = 0, mean = 0;
    int clipped = 0;
    for (size_t i = 0; i < sound.samples.size(); ++i) {
        const double s = sound.samples[i];
        peak = std::max(peak, std::abs(s));
        clipped += std::abs(s) >= 0.999;
        sum += s * s;
        mean += s;
        if (i >= channels) jump = std::max(jump, std::abs(s - sound.samples[i - channels]));
    }
    const double n = double(std::max<size_t>(sound.samples.size(), 1));
    // For a loop: how far the last sample is from the first.
    double seam = 0;
    for (size_t c = 0; c < channels && sound.samples.size() > channels; ++c)
        seam = std::max(seam, double(std::abs(sound.samples[c] - sound.samples[sound.samples.size() - channels + c])));
    char text[200];
    std::snprintf(text, sizeof text,
                  "%6.2f s  peak %5.1f dB  loudness %5.1f dB  clipped %d  jump %.3f  seam %.3f  offset %.4f",
                  n / double(channels) / Rate, 20 * std::log10(peak + 1e-9), 10 * std::log10(sum / n + 1e-9), clipped,
                  jump, seam, mean / n);
    return text;
}

} // namespace pack
