#pragma once
#include "ui/windows/base_dialog.h"

// Where characters talk. So far they are silent.
class CharacterDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<CharacterDialog>& c) { c.Base<BaseDialog>(); }
    void OpenCutScene(bool isParentQuest) { Open(); }
};
