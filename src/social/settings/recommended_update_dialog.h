#pragma once
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"

namespace Products {
class ProductsPack;
}

// Sends the player to the store for a newer version, and remembers that they earn a reward with it.
// "ForcedUpdateDialog" is one that can't be closed.
class RecommendedUpdateDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<RecommendedUpdateDialog>& c);
    void OnDownloadButtonClick();
    void OnOpen(const Params& param) override;

private:
    void ShowReward(const Products::ProductsPack* pack);
    void PromiseReward();
    void UpdateText();

    Ref<SceneObject> reward;
    Ref<engine::Text> coinsRewardCount, titleText, descriprionText, buttonText;
    bool IsAdditionalTextVerification = false; // the font may lack letters of the texts
};
