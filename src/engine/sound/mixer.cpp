#include "engine/sound/mixer.h"

#include "engine/base/clock.h"

namespace engine {

void MixerSnapshot::Describe(ClassInfo<MixerSnapshot>& c) { FIELDS(c, volumes); }

namespace Mixer {
namespace {

struct Group {
    std::string name;
    float from = 1, to = 1;
    double start = 0, seconds = 0;

    float Now() const {
        const double part = seconds > 0 ? (Clock::UnscaledNow() - start) / seconds : 1;
        return part >= 1 ? to : from + (to - from) * float(std::max(part, 0.0));
    }
};
std::vector<Group> groups;
bool muted = false;

void Move(std::string_view name, float volume, float seconds) {
    auto group = std::find_if(groups.begin(), groups.end(), [&](const Group& g) { return g.name == name; });
    if (group == groups.end()) group = groups.insert(groups.end(), {std::string(name)});
    group->from = group->Now();
    group->to = volume;
    group->start = Clock::UnscaledNow();
    group->seconds = seconds;
}

} // namespace

void MoveTo(const MixerSnapshot& snapshot, float seconds) {
    for (const auto& [group, volume] : snapshot.volumes) Move(group, volume, seconds);
}
void SetVolume(std::string_view group, float volume) { Move(group, volume, 0); }

float Volume(std::string_view name) {
    for (const Group& group : groups)
        if (group.name == name) return group.Now();
    return 1;
}

void Mute(bool value) { muted = value; }
float MasterVolume() { return muted ? 0.01f : 1; }
void Reset() {
    groups.clear();
    muted = false;
}

} // namespace Mixer

} // namespace engine
