#pragma once
#include "prelude.h"

class MovementController;

// On a character who carries or leads another one: that one has its pace.
class TransferForwardSpeed : public Component {
public:
    // Their animations begin anew, so that they are in step. None ends it.
    void SetTransferTarget(const Ref<MovementController>& target);
    void OnFrame() override;

private:
    Ref<MovementController> moveControllerTarget;
};
