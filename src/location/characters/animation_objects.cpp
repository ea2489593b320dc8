/*
 * Ties the states of an animator to what a character does and holds. A StateCall listens to its
 * animator, picks out its own state and runs the enter and leave hooks that the kinds of call
 * override. Calls that show or hide a thing meet in OnStateActivation, which reports an ended
 * gesture to the character and passes the thing's name on to AnimationObjectsActivator. Other
 * calls only set parameters of the same animator.
 */
#include "location/characters/animation_objects.h"

#include "core/game/game_controller.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/movement_controller.h"

void AnimationObject::Describe(ClassInfo<AnimationObject>& c) {
    c.Base<Component>();
    c.Field("objectName", &AnimationObject::ObjectName);
}

Ref<CharacterAnimatorController> AnimationObject::AnimController() const { return Get<CharacterAnimatorController>(); }
Ref<::MovementController> AnimationObject::MovementController() const { return Get<::MovementController>(); }

void AnimationObject::OnStarted() {
    if (GameController::HasInstance()) Game()->AddAnimationObject(this);
}

void AnimationObjectsActivator::Describe(ClassInfo<AnimationObjectsActivator>& c) {
    c.Base<Component>();
    FIELDS(c, animObjects, onlyOneObjActive);
}

// With onlyOneObjActive each call settles all things: of a cup and a book, showing the cup hides
// the book, and hiding the cup hides both. Without it, only entries with the given name change.
void AnimationObjectsActivator::SetActiveScenelet(const std::string& animName, bool isActive) {
    for (const auto& [name, object] : animObjects)
        if (object && (onlyOneObjActive || name == animName)) object->SetActive(name == animName && isActive);
}

void AnimationObjectsActivator::DeactivateAll() {
    for (const auto& [name, object] : animObjects)
        if (object) object->SetActive(false);
}

// ---- States

void StateCall::Describe(ClassInfo<StateCall>& c) {
    c.Base<Component>();
    FIELDS(c, state);
}

// The animator announces states by name, so each call compares the name with its own. If no
// animator is found, nothing is subscribed and the hooks don't run.
void StateCall::OnCreated() {
    animator = GetInParents<engine::Animator>();
    if (!animator) return;
    animator->OnEnter.Add(this, [this](const std::string& name) {
        if (name == state) OnStateEnter();
    });
    animator->OnLeave.Add(this, [this](const std::string& name) {
        if (name == state) OnStateExit();
    });
}

// Letting go of a thing counts as the end of the gesture, so the character stops waiting for it;
// showing one does not.
void StateCall::OnStateActivation(const std::string& objectName, bool activate) {
    if (const auto character = animator->Object().Get<CharacterAnimatorController>(); character && !activate)
        character->AnimationEnd();
    if (const auto held = animator->Object().Get<AnimationObjectsActivator>())
        held->SetActiveScenelet(objectName, activate);
}

void CallEvent::Describe(ClassInfo<CallEvent>& c) {
    c.Base<StateCall>();
    FIELDS(c, animationName, onlyActivate);
}

void CallEvent::OnStateExit() {
    if (!onlyActivate) OnStateActivation(animationName, false);
}

void Describe(EnumNames<StateTransitionType>& names) {
    using T = StateTransitionType;
    names.Add("OnStateEnter", T::OnStateEnter).Add("OnAnimationEnd", T::OnAnimationEnd);
    names.Add("OnStateExit", T::OnStateExit);
}

void ObjectActivationData::Describe(ClassInfo<ObjectActivationData>& c) {
    FIELDS(c, animationObjectName, activate, stateTransitionType, delay);
}

void CallEventMult::Describe(ClassInfo<CallEventMult>& c) {
    c.Base<StateCall>();
    FIELDS(c, objectActivationList);
}

void CallEventMult::OnStateEnter() {
    ProcessObjects(StateTransitionType::OnStateEnter, 0);
    // Entries for the end are scheduled already on entry, from the state's length: a length of 2
    // and a delay of 0.5 make a wait of 2.5.
    ProcessObjects(StateTransitionType::OnAnimationEnd, animator->StateLength());
}

void CallEventMult::ProcessObjects(StateTransitionType type, float wait) {
    for (const ObjectActivationData& entry : objectActivationList) {
        if (entry.stateTransitionType != type) continue;
        // The entry is copied into the closure, which may run long after this loop.
        const auto carryOut = [this, entry] { OnStateActivation(entry.animationObjectName, entry.activate); };
        if (wait + entry.delay > 0)
            CallLater(wait + entry.delay, carryOut);
        else
            carryOut();
    }
}

void SetRandomInt::Describe(ClassInfo<SetRandomInt>& c) {
    c.Base<StateCall>();
    FIELDS(c, intParameterName, numberOfStates);
}

void ResetBoolValue::Describe(ClassInfo<ResetBoolValue>& c) {
    c.Base<StateCall>();
    FIELDS(c, boolParameterName);
}
