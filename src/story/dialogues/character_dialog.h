#pragma once
#include "ui/windows/base_dialog.h"

// Where characters talk. So far they are silent.
class CharacterDialog : public BaseDialog {
public:
    void OpenCutScene(bool isParentQuest) { Open(); }
};
