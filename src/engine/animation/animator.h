#pragma once
#include "engine/animation/clip.h"

namespace engine {

class Animator;

// States and how one leads to another; many animators may share it. The first state is the one it starts in.
//     <animator>
//         <state name="Idle" clip="idle"/>
//         <state name="Open" clip="chest/open" on="Open" then="Idle"/>
//         <state name="Walk" clip="walk"><to state="Idle" when="speed&lt;0.1"/></state>
//         <clip name="idle" loops="true">...</clip>
//     </animator>
// `on` leads here from any state, `then` away at the end of the clip. Conditions are parameters: "Open", "!locked",
// "speed>0.5", "end"; several must all hold ("end; !locked"). A parameter is a trigger, used up by the step that it
// causes, unless it is declared: <bool name="locked"/>, <int name="count" value="2"/>, <float name="speed"/>.
class AnimatorStates : public Asset {
public:
    enum class Kind : uint8_t { Trigger, Bool, Int, Float };
    struct Parameter {
        std::string name;
        Kind kind = Kind::Trigger;
        float value = 0;
    };
    struct Condition {
        enum Test : uint8_t { Is, IsNot, More, Less, Equal, End };
        Test test = Is;
        int parameter = -1;
        float value = 0;
    };
    struct Step {
        int to = -1;
        std::vector<Condition> conditions;
    };
    struct State {
        std::string name, clip; // an asset's path, or the name of a clip inside
        float speed = 1;
        std::vector<Step> steps;
        std::vector<std::string> behaviours;
        Wire onEnter, onLeave;
    };

    // Null (and an error line) if it is broken.
    static std::unique_ptr<AnimatorStates> Read(std::string_view xml, std::string_view file);

    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Step> fromAny;
    std::vector<std::unique_ptr<AnimationClip>> clips;

    int StateOf(std::string_view name) const;
    int ParameterOf(std::string_view name) const;

private:
    int GetParameter(std::string_view name);
    bool ReadConditions(std::string_view text, Step& step);
};

// Something that wants to know when an animator enters or leaves the states that name it: <state
// behaviours="LazyClip">. Each animator has its own.
class StateBehaviour : public Watched {
public:
    static void Describe(ClassInfo<StateBehaviour>& c) {}
    virtual void OnStateEnter(Animator& animator, const std::string& state) {}
    virtual void OnStateLeave(Animator& animator, const std::string& state) {}
};

// Goes through the states of its `states`, each playing a clip. It starts anew each time that its object becomes
// active. Parameters that it doesn't have are ignored, except that setting such a trigger calls what `events` would
// have called.
class Animator : public Animated {
public:
    static void Describe(ClassInfo<Animator>& c);

    Ref<AnimatorStates> states;
    std::vector<AnimationCall> events; // by the name of a state, clip or trigger; besides the clips' own
    void SetStates(const Ref<AnimatorStates>& newStates);
    bool IsInitialized() const { return running; }

    // ---- Parameters
    bool HasParameter(std::string_view name) const { return states && states->ParameterOf(name) >= 0; }
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name) { Set(name, 0); }
    void SetBool(std::string_view name, bool value) { Set(name, value); }
    void SetInt(std::string_view name, int value) { Set(name, float(value)); }
    void SetFloat(std::string_view name, float value) { Set(name, value); }
    bool GetBool(std::string_view name) const { return Get(name) != 0; }
    int GetInt(std::string_view name) const { return int(std::lround(Get(name))); }
    float GetFloat(std::string_view name) const { return Get(name); }

    // ---- States
    // At once, from a part (0 to 1) of its clip; also the one that it is in.
    void Play(std::string_view state, float from = 0);
    void Restart() { Play(State()); }
    const std::string& State() const;
    float StateLength() const; // in seconds at its speed
    float StateTime() const;   // rounds of its clip so far
    bool IsAtEnd() const { return run.ended; }
    std::string_view CurrentClip() const; // empty when there is none
    float CurrentClipLength() const { return run.GetClip() ? run.GetClip()->length : 0; }

    // ---- Clips
    float ClipLength(std::string_view name) const;
    // Another one wherever the states name this one.
    void Override(std::string_view name, const Ref<AnimationClip>& clip);
    Ref<AnimationClip> Overriding(std::string_view name) const;

    Event<const std::string&> OnEnter, OnLeave;

    // One step now, outside the frame's own.
    void Update(float seconds) { Animate(seconds); }
    void Animate(float seconds) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Set(std::string_view name, float value);
    float Get(std::string_view name) const;
    Ref<AnimationClip> FindClip(std::string_view name) const;
    void Start();
    void Enter(int state, float from = 0);
    bool TakeStep(const std::vector<AnimatorStates::Step>& steps);
    bool Holds(const AnimatorStates::Condition& condition) const;
    void PlayByName(std::string name) { Play(name); }
    void SetTriggerByName(std::string name) { SetTrigger(name); }

    std::vector<float> values; // of the parameters
    std::vector<std::pair<int, Shared<StateBehaviour>>> behaviours;
    std::vector<std::pair<std::string, Ref<AnimationClip>>> overrides;
    int state = -1;
    float rounds = 0;
    ClipRun run;
    bool running = false;
};
extern template const Class& ClassOf<Animator>();

} // namespace engine
