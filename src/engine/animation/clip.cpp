/*
 * Reads clips from XML and plays them on the fields of scene objects. Reading leaves the keys of a
 * track and the calls of a clip in order of time. ClipRun::Restart looks up the field of each
 * track, then Advance moves the time, makes the calls that it passed and shows the pose. Blend
 * works around a run: Begin notes the pose before the next clip shows anything, and Show mixes it
 * with what the run has just set.
 */
#include "engine/animation/clip.h"

#include "engine/animation/read_xml.h"
#include "engine/text/pieces.h"

#include <limits>

namespace engine {
namespace {

constexpr float Endless = std::numeric_limits<float>::infinity();

// "0: 1,1; 0.3: 2,2 OutBack".
bool ParseKeys(std::string_view text, std::vector<AnimationClip::Key>& keys) {
    // A ';' after the last key does no harm, but an empty piece between two keys has no colon and
    // fails the whole text.
    while (!Trim(text).empty()) {
        const std::string_view one = TakeUntil(text, ';');
        const size_t colon = one.find(':');
        AnimationClip::Key key;
        if (colon == std::string_view::npos || !ParseValue(TypeOf<float>(), &key.time, one.substr(0, colon)))
            return false;
        // Show searches the keys by time, so they must be in order. Equal times are allowed and
        // make a jump: with "0.5: 2; 0.5: 3" the value from 0.5 on is 3.
        if (!keys.empty() && key.time < keys.back().time) return false;
        std::string_view value = Trim(one.substr(colon + 1));
        // The last word is cut off only if it is "Switch" or a known ease, so a text may contain
        // blanks.
        if (const size_t blank = value.rfind(' '); blank != std::string_view::npos) {
            const std::string_view how = value.substr(blank + 1);
            key.switches = how == "Switch";
            if (key.switches || ParseValue(TypeOf<Ease>(), &key.ease, how)) value = Trim(value.substr(0, blank));
        }
        key.count = ParseNumbers(value, key.numbers.data());
        if (!key.count) key.text = value;
        keys.push_back(std::move(key));
    }
    return !keys.empty();
}

} // namespace

std::unique_ptr<AnimationClip> AnimationClip::Read(std::string_view xml, std::string_view file) {
    pugi::xml_document document;
    if (!ReadXml(document, xml, file)) return nullptr;
    return Read(document.document_element(), file);
}

std::unique_ptr<AnimationClip> AnimationClip::Read(const pugi::xml_node& element, std::string_view file) {
    auto clip = std::make_unique<AnimationClip>();
    clip->name = element.attribute("name").value();
    clip->loops = element.attribute("loops").as_bool();
    for (const pugi::xml_node part : element) {
        const std::string_view kind = part.name();
        if (kind == "track") {
            Track track{part.attribute("of").value(), part.attribute("field").value(), {}};
            if (!ParseKeys(part.attribute("keys").value(), track.keys)) {
                Log::Error(std::string(file) + ": the keys of " + track.field + " can't be " +
                           part.attribute("keys").value());
                return nullptr;
            }
            clip->length = std::max(clip->length, track.keys.back().time);
            clip->tracks.push_back(std::move(track));
        } else if (kind == "event") {
            clip->calls.push_back({"", part.attribute("time").as_float(), Wire(part.attribute("call").value())});
            clip->length = std::max(clip->length, clip->calls.back().time);
        }
    }
    // A given length wins over the latest key or event, even if it is shorter.
    clip->length = element.attribute("length").as_float(clip->length);
    // Stable, so that calls of the same time keep their order in the file.
    std::stable_sort(clip->calls.begin(), clip->calls.end(),
                     [](const AnimationCall& a, const AnimationCall& b) { return a.time < b.time; });
    return clip;
}

std::string_view AnimationClip::Name() const { return name.empty() ? AfterLast(AssetPath(), '/') : name; }

Ref<SceneObject> AnimationClip::Track::Find(SceneObject& root) const {
    if (of.empty()) return &root;
    if (const Ref<SceneObject> found = root.Find(of)) return found;
    // For "art/eyes" this looks for "art" at any depth and then for "eyes" from there. Without a
    // slash the whole of `of` is looked for.
    const size_t slash = std::min(of.find('/'), of.size());
    const Ref<SceneObject> start = root.FindBelow(std::string_view(of).substr(0, slash));
    return start && slash < of.size() ? start->Find(std::string_view(of).substr(slash + 1)) : start;
}

ClipRun::ClipRun(const Ref<AnimationClip>& c, const Component& p, std::string_view as)
    : clip(c), player(&p), playedAs(as) {}

void ClipRun::Restart() {
    time = 0;
    ended = false;
    fresh = true;
    if (!clip) return;
    targets.clear();
    // Without targets Show has nothing to move, while Advance still makes the calls.
    if (unseen) return;
    for (const AnimationClip::Track& track : clip->tracks) {
        const Ref<SceneObject> object = track.Find(player->Object());
        // A track without an object gets an empty field, since targets and tracks are matched by
        // index.
        targets.push_back({object ? AnimatedField(*object, track.field) : AnimatedField()});
    }
}

void ClipRun::SkipAtRandom() {
    // Steps of the golden ratio spread evenly, and leave the game's own chance alone.
    static float part = 0;
    // Shared by all runs: the parts are about 0.618, 0.236, 0.854, so clips of 2 seconds begin at
    // 1.236, 0.472, 1.708.
    part = std::fmod(part + 0.618034f, 1.f);
    time = clip ? clip->length * part : 0;
    fresh = false;
}

void ClipRun::Show() const {
    if (!clip) return;
    for (size_t i = 0; i < targets.size() && i < clip->tracks.size(); ++i) {
        const AnimatedField& field = targets[i].field;
        if (!field) continue;
        const std::vector<AnimationClip::Key>& keys = clip->tracks[i].keys;
        // The first key later than `time`. Before the first key that one is shown already, and
        // after the last one its value stays.
        const auto after = std::upper_bound(keys.begin(), keys.end(), time,
                                            [](float t, const AnimationClip::Key& key) { return t < key.time; });
        const AnimationClip::Key& from = after == keys.begin() ? *after : after[-1];
        if (!field.Count()) {
            // Keys are compared by address, so a text is set once for each key and not at every
            // step.
            if (std::exchange(targets[i].shown, &from) != &from) field.SetText(from.text);
        } else if (after == keys.begin() || after == keys.end() || after->count != from.count || after->switches ||
                   field.Switches()) {
            field.Set(from.numbers.data(), from.count);
        } else {
            // The ease is that of the later key. From 2 at 0 to 4 at 0.4, Linear, the time 0.1
            // gives part 0.25 and the value 2.5. The divisor is above 0, because `after` is later
            // than `time` and `from` is not.
            const float part = Eased(after->ease, (time - from.time) / (after->time - from.time));
            float now[AnimatedField::MostNumbers];
            for (int n = 0; n < from.count; ++n)
                now[n] = from.numbers[n] + (after->numbers[n] - from.numbers[n]) * part;
            field.Set(now, from.count);
        }
    }
}

// Leaves out `from` and includes `to`, so a call at 0.1 is made by the step from 0 to 0.1 and not
// again by the next one. While `fresh` is set, calls at `from` or earlier count too; otherwise
// those at 0 would be lost.
void ClipRun::CallBetween(float from, float to, std::span<const AnimationCall> own) const {
    const auto call = [&](std::span<const AnimationCall> calls, bool all) {
        for (const AnimationCall& c : calls)
            if ((c.time > from || (fresh && c.time <= from)) && c.time <= to &&
                (all || c.of == clip->Name() || c.of == playedAs))
                CallSoon(*player, c.call);
    };
    call(clip->calls, true);
    call(own, false);
}

void ClipRun::Advance(float seconds, std::span<const AnimationCall> own, bool lastRound) {
    if (ended || !clip) {
        ended = true;
        return;
    }
    const float from = time, length = clip->length;
    float to = time + seconds;
    if (to < length) {
        time = to;
        CallBetween(from, to, own);
    } else if (!clip->loops || once || lastRound || length <= 0) {
        // A looping clip of length 0 also ends here, which keeps the fmod below from dividing by
        // 0.
        time = length;
        ended = true;
        CallBetween(from, Endless, own); // also calls that were timed for a longer clip
    } else {
        // With length 1, a step of 0.3 from 0.9 makes the calls after 0.9 up to 1, then those from
        // 0 to 0.2. `fresh` is set in between so that calls at 0 are made in each new round.
        CallBetween(from, length, own);
        fresh = true;
        time = std::fmod(to, length);
        CallBetween(0, time, own);
    }
    fresh = false;
    Show();
}

void ClipRun::Finish(std::span<const AnimationCall> own) {
    if (!clip || ended) return;
    // Must come before `time` and `fresh` change, as both decide which calls are still to come.
    CallBetween(time, Endless, own);
    time = clip->length;
    ended = true;
    fresh = false;
    Show();
}

// Leaves out what is on or off; Show decides about that once it knows what the runs move.
void Blend::ToRest(size_t count) const {
    for (const Value& value : std::span(values).first(count))
        if (!value.field.Switches()) value.field.Set(value.rest.data(), value.field.Count());
}

void Blend::Begin(const ClipRun& next, float seconds) {
    std::erase_if(values, [](const Value& value) { return !value.field; });
    // Values before this index have their rest from an earlier Begin. It must not be read again,
    // since a clip may have moved them by now.
    const size_t known = values.size();
    for (const ClipRun::Target& target : next.targets)
        if (target.field && target.field.Count() &&
            std::ranges::find(values, target.field, &Value::field) == values.end())
            values.push_back({target.field});
    for (Value& value : values) value.field.Get(value.leaving.data());
    if (values.size() > known) {
        // "scale" may be new while "scale.x" is far from its rest.
        ToRest(known);
        // If "scale.x" rests at 1 but is at 3 now, "scale" must be read while x is back at 1, or 3
        // would be taken for its rest. The next line restores the pose.
        for (Value& value : std::span(values).subspan(known)) value.field.Get(value.rest.data());
        for (const Value& value : values) value.field.Set(value.leaving.data(), value.field.Count());
    }
    passed = 0;
    // Never 0, because Show divides by it.
    length = std::max(seconds, 1e-6f);
}

void Blend::Show(float seconds, const ClipRun& run, std::span<const ClipRun> over) {
    const auto isMoved = [&](const AnimatedField& field) {
        const auto moves = [&](const ClipRun& r) {
            return std::ranges::find(r.targets, field, &ClipRun::Target::field) != r.targets.end();
        };
        return moves(run) || std::ranges::any_of(over, moves);
    };
    passed += seconds;
    // The runs are shown on top of the rest pose, so a field that none of them moves ends up at
    // rest.
    ToRest(values.size());
    // What is switched off loses its state, so nothing goes off only to come on again.
    for (const Value& value : values)
        if (value.field.Switches() && !isMoved(value.field)) value.field.Set(value.rest.data(), 1);
    run.Show();
    for (const ClipRun& other : over) other.Show();
    if (IsOver()) return;
    const float part = Eased(Ease::InOutSine, passed / length);
    static std::vector<Numbers> aims; // all are read first, since fields may overlap
    aims.assign(values.size(), {});
    for (size_t i = 0; i < values.size(); ++i) values[i].field.Get(aims[i].data());
    for (size_t i = 0; i < values.size(); ++i) {
        if (values[i].field.Switches()) continue;
        Numbers now;
        // A field left at 3 that rests at 1 and isn't moved by the run has the aim 1; halfway
        // through, it is at 2.
        for (size_t n = 0; n < now.size(); ++n) now[n] = Lerp(values[i].leaving[n], aims[i][n], part);
        values[i].field.Set(now.data(), values[i].field.Count());
    }
}

} // namespace engine
