#pragma once
#include "ui/windows/base_dialog.h"

namespace engine {
class Text;
}

// The morning of a day of the story: its number and its name, over the garden. It goes by itself, or with a tap.
class DayTitleDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<DayTitleDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Routine CloseSoon();

    Ref<engine::Text> number, dayName;
};
