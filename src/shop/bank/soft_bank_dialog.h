#pragma once
#include "ui/windows/base_dialog.h"

namespace engine {
class Text;
}

// Will sell energy and boosters for coins. So far it only tells how energy comes back by itself.
class SoftBankDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SoftBankDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;

private:
    void ShowRecovery();
    static void TryShowAds(); // on an empty bar
    Ref<engine::Text> description;
    int64_t shownAt = 0; // Unix seconds
};
