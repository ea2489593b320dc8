#pragma once
#include "ui/windows/base_dialog.h"

// Shows the stages of a tutorial. So far there are none.
class GameFUEDialog : public BaseDialog {
public:
    void UnloadFUE(const std::string& stageName) {}
};
