#pragma once
#include <string>
#include <vector>

// Recorded instruments: a sound font that tools/setup installs, played by FluidSynth.
namespace pack {

struct Instrument {
    std::string name;
    int bank, program;   // where the sound font has it
    int lowest, highest; // its range, as MIDI counts notes; a drum knows only one
};

bool IsDrum(const Instrument& instrument);
bool Has(const Instrument& instrument, int note);

// None, and a complaint, if there is no such instrument.
const Instrument* FindInstrument(const std::string& name, const std::string& where);

// A note until it has died away, 44,100 samples a second. A strength of 1 is a firm touch.
std::vector<float> PlayInstrument(const Instrument& instrument, int note, double seconds, double strength);

} // namespace pack
