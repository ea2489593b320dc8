/*
 * Plays one clip at a time and keeps the names of those to follow. Play starts a run and, if `mix`
 * is above 0, a blend from the present pose; Animate moves both on and, when the run ends, takes
 * names from the queue until one plays. Rewind, Finish and OnDisabled go through Stop, which
 * empties the queue.
 */
#include "engine/animation/clip_player.h"

#include "engine/base/clock.h"

namespace engine {

void ClipPlayer::Describe(ClassInfo<ClipPlayer>& c) {
    c.Base<Animated>();
    FIELDS(c, clips, events, start);
    FIELDS(c, mix, startsAnywhere);
    c.Method("Play", &ClipPlayer::PlayByName);
    c.Method("Queue", &ClipPlayer::QueueByName);
    METHODS(c, Finish);
}

void ClipPlayer::Add(std::string_view name, const Ref<AnimationClip>& clip) {
    const auto at = std::find_if(added.begin(), added.end(), [&](const Named& n) { return n.name == name; });
    if (at == added.end())
        added.push_back({std::string(name), clip});
    else
        at->clip = clip;
}

// Added clips come first and hide those of the same name in `clips`.
Ref<AnimationClip> ClipPlayer::Find(std::string_view name) const {
    for (const Named& n : added)
        if (n.name == name) return n.clip;
    for (const Ref<AnimationClip>& clip : clips)
        if (clip && clip->Name() == name) return clip;
    return {};
}

float ClipPlayer::Length(std::string_view name) const {
    const Ref<AnimationClip> clip = Find(name);
    return clip ? clip->length : 0;
}

std::vector<std::string_view> ClipPlayer::Names() const {
    std::vector<std::string_view> names;
    for (const Named& n : added) names.push_back(n.name);
    for (const Ref<AnimationClip>& clip : clips)
        if (clip && std::find(names.begin(), names.end(), clip->Name()) == names.end()) names.push_back(clip->Name());
    return names;
}

bool ClipPlayer::Play(std::string_view name) {
    const Ref<AnimationClip> clip = Find(name);
    if (!clip || !IsActive()) {
        // Nothing will play, so all calls are made at once, whatever their time. The result tells
        // whether the clip exists, not whether it plays.
        if (clip)
            for (const AnimationCall& c : clip->calls) CallSoon(*this, c.call);
        for (const AnimationCall& c : events)
            if (c.of == name) CallSoon(*this, c.call);
        return bool(clip);
    }
    queue.clear();
    // If Add has put another clip under the name, the new one starts.
    if (IsPlaying(name) && run.GetClip() == clip) return true;
    current = name;
    run = ClipRun(clip, *this, name);
    run.Restart();
    if (startsAnywhere && clip->loops) run.SkipAtRandom();
    // After Restart, since Begin reads the run's targets, and before the run shows anything.
    if (mix > 0) blend.Begin(run, std::min(mix, clip->length));
    clipSpeed = 1;
    playing = true;
    since = Clock::Frame();
    return true;
}

void ClipPlayer::Queue(std::string_view name) {
    if (playing)
        queue.emplace_back(name);
    else
        Play(name);
}

void ClipPlayer::Stop() {
    playing = false;
    queue.clear();
}

void ClipPlayer::Rewind() {
    Stop();
    SetTime(0);
}

void ClipPlayer::Finish() {
    if (playing) run.Finish(events);
    // The blend lasts no longer than `mix`, so this step completes it and shows the clip's last
    // pose.
    if (playing && !blend.IsOver()) blend.Show(mix, run);
    Stop();
}

void ClipPlayer::SetTime(float seconds) {
    run.time = std::max(seconds, 0.f);
    run.Show();
}

void ClipPlayer::Show(std::string_view name, float seconds) {
    // A run of its own leaves the time of the current one untouched.
    ClipRun other(Find(name), *this);
    other.Restart();
    other.time = seconds;
    other.Show();
}

void ClipPlayer::Animate(float seconds) {
    if (!playing) return;
    if (since == Clock::Frame()) seconds = 0;
    // With something queued, a looping clip ends with this round.
    run.Advance(seconds * clipSpeed, events, !queue.empty());
    if (!blend.IsOver()) blend.Show(run.ended ? mix : seconds, run);
    if (!run.ended) return;
    playing = false;
    // Taken out first, because Play clears `queue`. From "gone", "idle", "walk", where "gone" has
    // no clip, "idle" plays and "walk" is put back.
    std::vector<std::string> rest = std::exchange(queue, {});
    while (!playing && !rest.empty()) {
        const std::string next = std::move(rest.front());
        rest.erase(rest.begin());
        Play(next);
    }
    queue = std::move(rest);
}

void ClipPlayer::OnEnabled() {
    Animated::OnEnabled();
    if (!start.empty()) Play(start);
}

void ClipPlayer::OnDisabled() {
    Animated::OnDisabled();
    Stop();
}

template const Class& ClassOf<ClipPlayer>();

} // namespace engine
