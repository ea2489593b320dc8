/*
 * Reads a state machine from XML and runs it on a component. Reading collects the states,
 * parameters and clips first and then links the steps between states by index. At run time Start
 * resets the parameters and enters the first state, and Animate advances the clip and follows the
 * steps whose conditions hold. Every change of state goes through Enter, which tells behaviours
 * and listeners at once but leaves the wires to CallSoon. If a state or trigger can't play, its
 * events are called anyway, so nobody waits in vain.
 */
#include "engine/animation/animator.h"

#include "engine/animation/read_xml.h"
#include "engine/text/pieces.h"

namespace engine {

// ---- Reading

std::unique_ptr<AnimatorStates> AnimatorStates::Read(std::string_view xml, std::string_view file) {
    pugi::xml_document document;
    if (!ReadXml(document, xml, file)) return nullptr;
    const auto fail = [&](std::string_view why) {
        Log::Error(std::string(file) + ": " + std::string(why));
        return nullptr;
    };
    auto read = std::make_unique<AnimatorStates>();
    const pugi::xml_node root = document.document_element();
    // Names first, since steps lead to states that come later.
    for (const pugi::xml_node element : root) {
        const std::string_view kind = element.name();
        const std::string name = element.attribute("name").value();
        const float value = element.attribute("value").as_bool() ? 1 : element.attribute("value").as_float();
        if (kind == "state")
            read->states.push_back({name, element.attribute("clip").value(), element.attribute("speed").as_float(1)});
        else if (kind == "bool" || kind == "int" || kind == "float")
            read->parameters.push_back({name,
                                        kind == "bool"  ? Kind::Bool
                                        : kind == "int" ? Kind::Int
                                                        : Kind::Float,
                                        value});
        else if (kind == "trigger")
            read->GetParameter(name);
        else if (kind == "clip") {
            read->clips.push_back(AnimationClip::Read(element, file));
            if (!read->clips.back()) return nullptr;
        }
    }
    // The first pass added the states in document order, so the same count finds each one again.
    // No state is added in this loop, which keeps the reference below valid.
    size_t index = 0;
    for (const pugi::xml_node element : root.children("state")) {
        State& state = read->states[index];
        state.onEnter = Wire(element.attribute("onEnter").value());
        state.onLeave = Wire(element.attribute("onLeave").value());
        ParseValue(TypeOf<std::vector<std::string>>(), &state.behaviours, element.attribute("behaviours").value());
        if (const std::string_view on = element.attribute("on").value(); !on.empty()) {
            // The "on" conditions lead into this state from whichever state is current.
            Step& step = read->fromAny.emplace_back(Step{int(index), {}});
            if (!read->ReadConditions(on, step)) return fail("no condition: " + std::string(on));
        }
        for (const pugi::xml_node to : element.children("to")) {
            Step& step = state.steps.emplace_back(Step{read->StateOf(to.attribute("state").value()), {}});
            // A step that names no condition waits for the end of the clip.
            const std::string_view when = to.attribute("when").as_string("end");
            if (step.to < 0) return fail("there is no state " + std::string(to.attribute("state").value()));
            if (!read->ReadConditions(when, step)) return fail("no condition: " + std::string(when));
        }
        // Short for a step with "end". It is added last, so the "to" steps are tried before it.
        if (const char* then = element.attribute("then").value(); *then) {
            const int next = read->StateOf(then);
            if (next < 0) return fail("there is no state " + std::string(then));
            state.steps.push_back({next, {{Condition::End}}});
        }
        ++index;
    }
    return read;
}

bool AnimatorStates::ReadConditions(std::string_view text, Step& step) {
    // Conditions are separated by semicolons and must all hold. "speed>2;!open" gives More with
    // speed and 2, then IsNot with open.
    while (!text.empty()) {
        const std::string_view one = Trim(TakeUntil(text, ';'));
        if (one.empty()) continue;
        Condition condition;
        if (one == "end") {
            condition.test = Condition::End;
        } else if (const size_t sign = one.find_first_of("<>="); sign != std::string_view::npos) {
            condition.test = one[sign] == '<' ? Condition::Less : one[sign] == '>' ? Condition::More : Condition::Equal;
            condition.parameter = GetParameter(one.substr(0, sign));
            if (!ParseValue(TypeOf<float>(), &condition.value, one.substr(sign + 1))) return false;
        } else {
            condition.test = one.front() == '!' ? Condition::IsNot : Condition::Is;
            // The comparison counts as 0 or 1, so exactly the exclamation mark is skipped.
            condition.parameter = GetParameter(one.substr(one.front() == '!'));
        }
        step.conditions.push_back(condition);
    }
    // A step without conditions would hold in every frame, so text that yields none is reported as
    // a failure.
    return !step.conditions.empty();
}

int AnimatorStates::GetParameter(std::string_view name) {
    // A declared parameter keeps its kind and starting value. A name that only a condition
    // mentions is added here, so its index is valid all the same.
    const int known = ParameterOf(name);
    if (known >= 0) return known;
    parameters.push_back({std::string(name)});
    return int(parameters.size()) - 1;
}

int AnimatorStates::StateOf(std::string_view name) const {
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == name) return int(i);
    return -1;
}

int AnimatorStates::ParameterOf(std::string_view name) const {
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == name) return int(i);
    return -1;
}

// ---- The component

void Animator::Describe(ClassInfo<Animator>& c) {
    c.Base<Animated>();
    FIELDS(c, states, events);
    c.Method("Play", &Animator::PlayByName);
    c.Method("SetTrigger", &Animator::SetTriggerByName);
}

void Animator::OnCreated() { Start(); }

void Animator::OnEnabled() {
    Animated::OnEnabled();
    // One that is running already, as after OnCreated, keeps its state; only one that OnDisabled
    // has stopped begins afresh.
    if (!running) Start();
}

void Animator::OnDisabled() {
    Animated::OnDisabled();
    // The state is dropped without OnLeave or onLeave. After enabling, Start also resets the
    // parameters, so values set earlier don't survive.
    running = false;
    state = -1;
    run = {};
}

void Animator::SetStates(const Ref<AnimatorStates>& newStates) {
    states = newStates;
    // Behaviours are tied to states by index, which means nothing in the new set. Start creates
    // them only when the list is empty.
    behaviours.clear();
    Start();
}

void Animator::Start() {
    state = -1;
    run = {};
    running = bool(states);
    if (!running) return;
    values.clear();
    for (const auto& parameter : states->parameters) values.push_back(parameter.value);
    if (behaviours.empty())
        for (size_t i = 0; i < states->states.size(); ++i)
            for (const std::string& name : states->states[i].behaviours) {
                const Class* itsClass = Classes::Find(name);
                // A class that is unknown, or isn't a StateBehaviour, is logged and left out; the
                // state itself still works.
                const std::shared_ptr<void> whole =
                    itsClass && itsClass->IsA(ClassOf<StateBehaviour>()) ? itsClass->Create() : nullptr;
                if (!whole) {
                    Log::Error(LogName() + ": there is no state behaviour " + name);
                    continue;
                }
                Shared<StateBehaviour> behaviour;
                TypeOf<Shared<StateBehaviour>>().Adopt(&behaviour, whole, *itsClass);
                behaviours.emplace_back(int(i), std::move(behaviour));
            }
    // The first state in the file is the starting one. As state is -1 here, Enter skips everything
    // about leaving.
    if (!states->states.empty()) Enter(0);
}

void Animator::Set(std::string_view name, float value) {
    const int index = states ? states->ParameterOf(name) : -1;
    if (index < 0) return;
    // The values haven't been laid out for these states yet. Starting first matters, since Start
    // would overwrite a value written before it.
    if (values.size() != states->parameters.size()) Start();
    values[size_t(index)] = value;
}

float Animator::Get(std::string_view name) const {
    // An unknown name gives -1, which becomes the largest size_t and fails the range check below,
    // so the answer is 0.
    const size_t index = states ? size_t(states->ParameterOf(name)) : SIZE_MAX;
    return index < values.size() ? values[index] : 0;
}

// Calls what waits for something that will not play.
static void CallEventsOf(const Animator& animator, std::string_view name) {
    for (const AnimationCall& c : animator.events)
        if (c.of == name) CallSoon(animator, c.call);
}

void Animator::SetTrigger(std::string_view name) {
    // The trigger stays at 1 until TakeStep uses it, which may be many frames later.
    if (HasParameter(name) && IsActive()) return Set(name, 1);
    CallEventsOf(*this, name);
}

const std::string& Animator::State() const {
    static const std::string none;
    return states && state >= 0 ? states->states[size_t(state)].name : none;
}

float Animator::StateLength() const {
    if (!states || state < 0) return 0;
    const float pace = states->states[size_t(state)].speed;
    // A clip of 2 seconds at speed 0.5 takes 4 seconds. A state that stands still or runs
    // backwards has no such length and gives 0.
    return pace > 0 ? CurrentClipLength() / pace : 0;
}

float Animator::StateTime() const {
    const float length = CurrentClipLength();
    // Whole rounds plus the share of the current one: after one round, 0.5 seconds into a clip of
    // 2 gives 1.25. Without a length the state counts as played through.
    return rounds + (length > 0 ? run.time / length : 1);
}

std::string_view Animator::CurrentClip() const { return run.GetClip() ? run.GetClip()->Name() : std::string_view(); }

Ref<AnimationClip> Animator::FindClip(std::string_view name) const {
    if (name.empty()) return {};
    // Overrides go by the name without its folders, so "box/open" is found under "open". They win
    // over the clips of the state file, and those win over assets. From here on states must be
    // set.
    if (const Ref<AnimationClip> other = Overriding(AfterLast(name, '/'))) return other;
    for (const auto& clip : states->clips)
        if (clip->name == name) return clip.get();
    return FindAsset<AnimationClip>(name);
}

float Animator::ClipLength(std::string_view name) const {
    if (!states) return 0;
    // The name is given without folders, and the first state with such a clip answers. The speed
    // of the state isn't taken into account, unlike in StateLength.
    for (const auto& one : states->states)
        if (AfterLast(one.clip, '/') == name)
            if (const Ref<AnimationClip> clip = FindClip(one.clip)) return clip->length;
    return 0;
}

void Animator::Override(std::string_view name, const Ref<AnimationClip>& clip) {
    // Removing first keeps one entry per name, and a null clip just ends the override. A clip that
    // is already running goes on, since Enter alone looks clips up for playing.
    std::erase_if(overrides, [&](const auto& o) { return o.first == name; });
    if (clip) overrides.emplace_back(name, clip);
}

Ref<AnimationClip> Animator::Overriding(std::string_view name) const {
    for (const auto& [of, clip] : overrides)
        if (of == name) return clip;
    return {};
}

void Animator::Play(std::string_view name, float from) {
    const int index = states ? states->StateOf(name) : -1;
    if (index >= 0 && IsActive()) return Enter(index, from);
    // An unknown state or an inactive object can't play, so the events tied to that name are
    // queued instead.
    CallEventsOf(*this, name);
}

void Animator::Enter(int next, float from) {
    if (state >= 0) {
        const auto& left = states->states[size_t(state)];
        const int was = state;
        // Queued, so it runs after the behaviours and OnLeave listeners below, which are called
        // directly.
        if (left.onLeave.IsSet()) CallSoon(*this, left.onLeave);
        for (size_t i = 0; i < behaviours.size(); ++i)
            if (behaviours[i].first == was) Guard(this, [&] { behaviours[i].second->OnStateLeave(*this, left.name); });
        OnLeave.Raise(left.name);
        if (state != was) return; // a listener has entered another state
    }
    // From here on State() gives the new name, so behaviours see it when they are told of
    // entering.
    state = next;
    rounds = 0;
    const auto& now = states->states[size_t(next)];
    for (size_t i = 0; i < behaviours.size(); ++i) // first, since they may override the clip
        if (behaviours[i].first == next) Guard(this, [&] { behaviours[i].second->OnStateEnter(*this, now.name); });
    const Ref<AnimationClip> clip = FindClip(now.clip);
    run = ClipRun(clip, *this, now.name);
    run.Restart();
    // The start is a share of the clip, not seconds: 0.5 in a clip of 2 seconds begins at 1.
    if (clip) run.time = clip->length * std::clamp(from, 0.f, 1.f);
    if (now.onEnter.IsSet()) CallSoon(*this, now.onEnter);
    // Without a clip no time would ever reach the events of this state, so they are all queued
    // now.
    if (!clip) CallEventsOf(*this, now.name);
    // Comes last, so a listener that plays another state finds this one complete, and nothing here
    // overwrites its choice.
    OnEnter.Raise(now.name);
}

bool Animator::Holds(const AnimatorStates::Condition& c) const {
    const float value = c.parameter >= 0 ? values[size_t(c.parameter)] : 0;
    switch (c.test) {
    case AnimatorStates::Condition::Is:
        return value != 0;
    case AnimatorStates::Condition::IsNot:
        return value == 0;
    case AnimatorStates::Condition::More:
        return value > c.value;
    case AnimatorStates::Condition::Less:
        return value < c.value;
    case AnimatorStates::Condition::Equal:
        return value == c.value;
    case AnimatorStates::Condition::End:
        // A clip that stops sets ended, while one that repeats never does and counts as finished
        // after its first round.
        return run.ended || rounds >= 1;
    }
    return false;
}

bool Animator::TakeStep(const std::vector<AnimatorStates::Step>& steps) {
    for (const AnimatorStates::Step& step : steps) {
        // The first step whose conditions all hold is taken, so the order in the file is the
        // priority.
        if (!std::all_of(step.conditions.begin(), step.conditions.end(), [&](const auto& c) { return Holds(c); }))
            continue;
        bool triggered = false;
        for (const auto& c : step.conditions)
            if (c.parameter >= 0 && states->parameters[size_t(c.parameter)].kind == AnimatorStates::Kind::Trigger) {
                // The trigger is used up before Enter, so one SetTrigger can't cause a second step
                // in the same frame.
                values[size_t(c.parameter)] = 0;
                triggered = true;
            }
        // It is in that state already, and the conditions simply still hold.
        if (step.to == state && !triggered) continue;
        Enter(step.to);
        return true;
    }
    return false;
}

void Animator::Animate(float seconds) {
    if (!states || state < 0) return;
    const float before = run.time;
    run.Advance(seconds * states->states[size_t(state)].speed, events);
    // Time that has gone back means that the clip began again: from 1.9 to 0.1 in a clip of 2
    // seconds is one more round.
    if (run.time < before) ++rounds;
    // States without a clip pass at once, but a circle of them must not hold up the frame.
    for (int i = 0; i < 8 && states && state >= 0; ++i) {
        // Steps from any state go before the state's own. Listeners may have changed the states or
        // the current one, so both are checked anew in each of the eight passes.
        if (!TakeStep(states->fromAny) && !TakeStep(states->states[size_t(state)].steps)) break;
        // The run that Enter has just made is advanced by no time before the next pass asks Holds
        // about it.
        run.Advance(0, events);
    }
}

template const Class& ClassOf<Animator>();

} // namespace engine
