#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"

// Offers to give the garden an address, and the present that there is for it.
class QuillonIdConnectionDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<QuillonIdConnectionDialog>& c);
    void ConnectButtonClick();
    void OnOpen(const Params& param) override;

private:
    void QuillonIdCallback(bool success);
    Ref<engine::Text> descriptionText, buttonText, rewardAmountText;
    Ref<SceneObject> rewardIcon;
};

// The same present, for the settings.
namespace QuillonIdButton {
int RewardCoins(); // still to be had; 0 for none
} // namespace QuillonIdButton
