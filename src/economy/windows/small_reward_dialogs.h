#pragma once
#include "economy/windows/reward_dialog.h"

class UIRouletteReward;
namespace engine {
class Animator;
class Image;
class Sprite;
class Text;
} // namespace engine

// Windows that only announce what somebody else grants.

enum class UIRewardType { Lifes, Facebook, Coins };

// A few words. Opened with the kind, the coins and the lives; with less it stays as it was.
class RewardReceivedDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<RewardReceivedDialog>& c);
    void OnContinueButtonClick();
    void Close() override;
    void OnOpen(const Params& param) override;

private:
    void ChangeRewardPopUp(UIRewardType kind, int coins, int lives);
    Ref<engine::Text> titleText, rewardText;
    Ref<SceneObject> facebookSet, coinsAddedSet, lifeSet;
    UIRewardType rewardType = UIRewardType::Lifes;
    bool isReceiving = false;
};

// The present of a push notification. Opened with the list of its rewards, which are the player's by then.
class PNRewardDialog : public RewardDialog {
    void InitDialog(const Params& param) override;
};

// A pack that flies off after a moment; then the window closes. Opened with the pack.
class QuestRewardDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<QuestRewardDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;

protected:
    void PlayRewardAnimationLater();
    Ref<UIRouletteReward> reward;

private:
    float animDelay = 1;
    int timesOpened = 0;
};

// The same for what one spin of a roulette wins. Opened with the roulette; it closes at once when no spin is left.
class RouletteRewardDialog : public QuestRewardDialog {
public:
    struct UIVariants {
        static void Describe(ClassInfo<UIVariants>& c);
        std::string id;
        std::vector<Ref<engine::Sprite>> sprites;
    };
    static void Describe(ClassInfo<RouletteRewardDialog>& c);
    void SetVariant(const std::string& id);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Animator> animator;
    std::vector<Ref<engine::Image>> images;
    std::vector<UIVariants> uiVariants;
};
