#pragma once
#include "ui/windows/base_dialog.h"

class BaseReward;
class UIProductPrefabGetter;
struct IUiRewardPrefabGetter;
namespace engine {
class RectTransform;
}

// A bubble at a tapped present that shows what is in it; the next tap anywhere closes it. It grants nothing. Opened
// with the contents and the tapped element (a Ref<RectTransform>). The contents: a std::vector of products or of Shared
// rewards, or a Shared RewardsList or M3TournamentReward. A third parameter may be an IUiRewardPrefabGetter for rewards
// without a view here, or a Vector3 by which the bubble stands aside.
class DetailRewardDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<DetailRewardDialog>& c);
    void TopScoreSet(bool shown) { topScoreText->SetActive(shown); }
    void Close() override { CloseImmediately(); }
    void OnOpen(const Params& param) override;
    void OnFrame() override;

private:
    void ShowRewards(const std::vector<Shared<BaseReward>>& rewards, const IUiRewardPrefabGetter* fallback);
    void PlaceAt(const engine::RectTransform& icon, Vector3 offset);

    Ref<SceneObject> rewardsRoot, topScoreText, tail;
    Ref<engine::RectTransform> bg;
    Ref<UIProductPrefabGetter> mouldGetter;
    float elementWidth = 100, nullWidth = 40;
    int64_t openedInFrame = 0;
};
