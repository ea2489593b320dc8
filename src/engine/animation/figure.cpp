/*
 * Reads figures with their clips, and plays those clips on a copy of the figure's body. Initialize
 * clones the body, notes the colours of its parts and starts the first animations. From then on
 * one main run and a list of runs over it advance in Animate, and each change among them starts a
 * blend over `mix` seconds. A queue holds what follows the main run; SetAnimation empties it, so
 * code that wants to keep the queue has to take it out first.
 */
#include "engine/animation/figure.h"

#include "engine/animation/read_xml.h"
#include "engine/draw/sprite.h"
#include "engine/ui/canvas.h"

#include <sstream>

namespace engine {

// A broken body or clip makes the whole figure null, while a `clips` element that leads nowhere is
// just logged and skipped.
std::unique_ptr<FigureData> FigureData::Read(std::string_view xml, std::string_view file) {
    pugi::xml_document document;
    if (!ReadXml(document, xml, file)) return nullptr;
    auto data = std::make_unique<FigureData>();
    const pugi::xml_node root = document.document_element();
    std::ostringstream layout;
    root.child("body").print(layout, "", pugi::format_raw);
    data->body = ReadLayout(layout.str(), file);
    if (!data->body) return nullptr;
    data->body->SetName("body");
    for (const pugi::xml_node element : root.children("clip")) {
        data->clips.push_back(AnimationClip::Read(element, file));
        if (!data->clips.back()) return nullptr;
    }
    for (const pugi::xml_node element : root.children("clips")) {
        const std::string_view path = element.attribute("of").value();
        if (const FigureData* other = FindAsset<FigureData>(path)) {
            // These stay owned by the other figure. Its own shared clips are taken along, so Find
            // needn't follow a chain of figures.
            for (const auto& clip : other->clips) data->sharedClips.push_back(clip.get());
            data->sharedClips.insert(data->sharedClips.end(), other->sharedClips.begin(), other->sharedClips.end());
        } else if (AnimationClip* clip = FindAsset<AnimationClip>(path)) {
            data->sharedClips.push_back(clip);
        } else {
            Log::Error(std::string(file) + ": there are no clips of " + std::string(path));
        }
    }
    return data;
}

// The first match wins, so a figure's own clip hides a shared one of the same name.
Ref<AnimationClip> FigureData::Find(std::string_view name) const {
    for (const auto& clip : clips)
        if (clip->name == name) return clip.get();
    for (const Ref<AnimationClip>& clip : sharedClips)
        if (clip && clip->Name() == name) return clip;
    return {};
}

float FigureData::Duration(std::string_view name) const {
    const Ref<AnimationClip> clip = Find(name);
    return clip ? clip->length : 1;
}

void Figure::Describe(ClassInfo<Figure>& c) {
    c.Base<Animated>();
    FIELDS(c, data, animation, loops, mix);
    FIELDS(c, over, startsAnywhere);
    c.Property("color", &Figure::GetColor, &Figure::SetColor);
}

void Figure::OnCreated() { Initialize(); }

void Figure::SetData(const Ref<FigureData>& newData, std::string startWith, bool itLoops) {
    data = newData;
    animation = std::move(startWith);
    loops = itLoops;
    Initialize();
}

void Figure::Initialize() {
    if (body) body->DestroyNow();
    body = nullptr;
    colors.clear();
    overRuns.clear();
    blend = {};
    // Comes before the check for data, so that unloading a figure also drops its current run and
    // its queue.
    Rest();
    if (!data) return;
    body = Clone(*data->body, &Object());
    if (Canvas::RootOf(Object())) body->SetLocalScale(Vector3(1, 1, 1) * Sprite::PixelsPerUnit);
    // Collects the colours before Tint first writes to them; later tints start from these.
    body->Visit(true, [&](const SceneObject& part) {
        OwnColor own{AnimatedField(const_cast<SceneObject&>(part), "color")};
        own.field.Get(&own.color.r);
        if (own.field) colors.push_back(own);
        return false;
    });
    Tint();
    if (!animation.empty()) SetAnimation(animation, loops);
    for (const std::string& name : over) PlayOver(name, true);
    blend.Show(mix + 1, run, overRuns); // at once: there is no earlier movement to pass from
}

// Gives back a run that the caller must store; the blend towards it has already begun. Without a
// clip the run counts as ended from the start, which lets AddAnimation replace it at once and
// PlayOver drop it.
ClipRun Figure::Begin(std::string_view name, bool itLoops) {
    ClipRun next(data && !name.empty() ? data->Find(name) : Ref<AnimationClip>(), *this);
    next.Restart();
    next.ended = !next.GetClip();
    if (startsAnywhere && itLoops) next.SkipAtRandom();
    blend.Begin(next, mix);
    return next;
}

void Figure::Rest() { SetAnimation({}, false); }

void Figure::SetAnimation(std::string_view name, bool itLoops) {
    run = Begin(name, itLoops);
    current = name;
    currentLoops = itLoops;
    queue.clear();
}

void Figure::PlayOver(std::string_view name, bool itLoops) {
    // Starting the same clip again replaces its run, so a name is there once at most.
    StopOver(name);
    ClipRun next = Begin(name, itLoops);
    next.once = !itLoops;
    if (!next.ended) overRuns.push_back(std::move(next));
}

void Figure::StopOver(std::string_view name) {
    const auto isIt = [&](const ClipRun& r) { return r.GetClip() && r.GetClip()->Name() == name; };
    if (std::erase_if(overRuns, isIt)) blend.Begin(run, mix);
}

bool Figure::IsPlayingOver(std::string_view name) const {
    return std::ranges::any_of(overRuns, [&](const ClipRun& r) { return r.GetClip() && r.GetClip()->Name() == name; });
}

void Figure::AddAnimation(std::string_view name, bool itLoops) {
    if (run.ended && queue.empty())
        SetAnimation(name, itLoops);
    else
        queue.emplace_back(name, itLoops);
}

void Figure::Animate(float seconds) {
    // With something waiting, even a looping animation may end after its round and make room.
    run.Advance(seconds, {}, !currentLoops || !queue.empty());
    for (ClipRun& other : overRuns) other.Advance(seconds);
    if (!blend.IsOver()) blend.Show(seconds, run, overRuns);
    if (std::erase_if(overRuns, [](const ClipRun& r) { return r.ended; })) blend.Begin(run, mix);
    if (!run.ended || queue.empty()) return;
    // SetAnimation clears `queue`, so the list is moved out and its remainder put back. With
    // "walk" and "idle" waiting, "walk" starts and "idle" waits on.
    auto rest = std::exchange(queue, {});
    SetAnimation(rest.front().first, rest.front().second);
    rest.erase(rest.begin());
    queue = std::move(rest);
}

void Figure::SetColor(Color tint) {
    color = tint;
    Tint();
}

// Multiplies the noted colours, not the present ones, so tints don't pile up: a part of 0.5 under
// a tint of 0.5 shows 0.25, and under 1 it is 0.5 again.
void Figure::Tint() const {
    for (const OwnColor& own : colors) {
        const Color tinted = own.color * color;
        own.field.Set(&tinted.r, 4);
    }
}

} // namespace engine
