#pragma once
#include "engine/animation/animator.h"
#include "prelude.h"

class CharacterAnimatorController;
class MovementController;

// A thing in the location that scenarios animate by its name.
class AnimationObject : public Component {
public:
    static void Describe(ClassInfo<AnimationObject>& c);
    std::string ObjectName;
    Ref<CharacterAnimatorController> AnimController() const;
    Ref<::MovementController> MovementController() const;
    void OnStarted() override;
};

// What a character may hold in its hands, by name. At first it holds nothing.
class AnimationObjectsActivator : public Component {
public:
    struct AnimationObjectData {
        static void Describe(ClassInfo<AnimationObjectData>& c) { FIELDS(c, animName, gObject); }
        std::string animName;
        Ref<SceneObject> gObject;
    };
    static void Describe(ClassInfo<AnimationObjectsActivator>& c);

    std::vector<AnimationObjectData> animObjects;
    bool onlyOneObjActive = true;

    void SetActiveScenelet(const std::string& animName, bool isActive);
    void DeactivateAll();
    void OnCreated() override { DeactivateAll(); }
};

// ---- What the states of an animator may do. A state names the class; what it is to do stands in a component of the
// same kind on the animator's object: <CallEvent state="Drink" animationName="cup"/>.

class StateCall : public Component {
public:
    static void Describe(ClassInfo<StateCall>& c);
    void OnCreated() override;

protected:
    virtual void OnStateEnter() {}
    virtual void OnStateExit() {}
    void OnStateActivation(const std::string& objectName, bool activate);
    Ref<engine::Animator> animator;

private:
    std::string state;
};

// Holds a thing for as long as the state lasts, and tells the character when that is over.
class CallEvent : public StateCall {
public:
    static void Describe(ClassInfo<CallEvent>& c);

private:
    void OnStateEnter() override { OnStateActivation(animationName, true); }
    void OnStateExit() override;

    std::string animationName;
    bool onlyActivate = false; // it goes on holding it
};

enum class StateTransitionType { OnStateEnter, OnAnimationEnd, OnStateExit };
void Describe(EnumNames<StateTransitionType>& names);

struct ObjectActivationData {
    static void Describe(ClassInfo<ObjectActivationData>& c);
    std::string animationObjectName;
    bool activate = false;
    StateTransitionType stateTransitionType = StateTransitionType::OnStateEnter;
    float delay = 0;
};

// Several things, each at its own moment.
class CallEventMult : public StateCall {
public:
    static void Describe(ClassInfo<CallEventMult>& c);

private:
    void OnStateEnter() override;
    void OnStateExit() override { ProcessObjects(StateTransitionType::OnStateExit, 0); }
    void ProcessObjects(StateTransitionType type, float wait);

    std::vector<ObjectActivationData> objectActivationList;
};

// Draws which of several states follows.
class SetRandomInt : public StateCall {
public:
    static void Describe(ClassInfo<SetRandomInt>& c);

private:
    void OnStateEnter() override { animator->SetInt(intParameterName, Random::Range(0, numberOfStates)); }
    std::string intParameterName;
    int numberOfStates = 0;
};

class ResetBoolValue : public StateCall {
public:
    static void Describe(ClassInfo<ResetBoolValue>& c);

private:
    void OnStateExit() override { animator->SetBool(boolParameterName, false); }
    std::string boolParameterName;
};
