/*
 * Passes this object's character movement on to a chosen target on each frame, and restarts the
 * animators of both when the target is set.
 */
#include "location/characters/transfer_forward_speed.h"

#include "engine/animation/animator.h"
#include "location/characters/movement_controller.h"

void TransferForwardSpeed::SetTransferTarget(const Ref<MovementController>& target) {
    moveControllerTarget = target;
    // Without a target nothing restarts, and OnFrame has nothing to pass on.
    if (!target) return;
    for (const SceneObject* one : {&Object(), &target->Object()})
        if (const auto animator = one->GetInChildren<engine::Animator>()) animator->Restart();
}

void TransferForwardSpeed::OnFrame() {
    if (const auto own = Get<MovementController>(); own && moveControllerTarget)
        moveControllerTarget->SetCharacterMovement(own->GetCharacterMovement());
}
