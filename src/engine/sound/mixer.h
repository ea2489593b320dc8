#pragma once
#include "engine/classes/class_info.h"

namespace engine {

// How loud some groups of sounds are together; the others stay as they are.
struct MixerSnapshot {
    OrderedMap<std::string, float> volumes;
    static void Describe(ClassInfo<MixerSnapshot>& c);
};

// Sounds belong to groups, whose volumes move from one snapshot to another. A group that nobody mentioned has volume 1.
namespace Mixer {

void MoveTo(const MixerSnapshot& snapshot, float seconds);
void SetVolume(std::string_view group, float volume);
float Volume(std::string_view group);
// Over everything. Muting leaves a hundredth, as sounds cut off entirely would click.
void Mute(bool muted);
float MasterVolume();
void Reset();

} // namespace Mixer

} // namespace engine
