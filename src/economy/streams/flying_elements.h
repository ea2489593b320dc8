#pragma once
#include "economy/rewards/reward_type.h"
#include "economy/tweens/tween_animation_set.h"

enum class FlyingElementAnimType {
    Standart, // swings out to the side
    CenterX,  // by way of the screen's middle
    Spiral,
    M3Arc,
    M3UpThenTarget,
    M3UpThenTargetX3,
    M3ArcWithScale,
    tPointsAdded, // a text that rises, waits and flies
    BezierCurve,  // as the animation set of its setting says
    DailyTaskPointsAdded,
    ToyShopToysAdded,
};
void Describe(EnumNames<FlyingElementAnimType>& names);

// What one kind of stream looks like. Times of 0 leave those of the caller.
struct RewardAnimSetting {
    static void Describe(ClassInfo<RewardAnimSetting>& c) {
        FIELDS(c, animSettingsId, maxflyCount, elementSpawnInterval, flyRewardMould, animationSet);
    }
    std::string animSettingsId;
    int maxflyCount = 1;
    float elementSpawnInterval = 0;
    std::string flyRewardMould; // a layout
    TweenAnimationSet animationSet;
};

// One stream of icons. Places are in the world of the interface.
struct UIFlyingAnimParams {
    Vector3 startPoint, endPoint;
    // How large the icons are at both ends; empty: as their template has them.
    Rect startWorldRect, endWorldRect;
    Vector3 startScale{1, 1, 1}; // instead of that
    int totalRewardCount = 1;
    float maxMoveDuration = 1.2f, elementSpawnDelay = 0.15f, flyTextMoveDuration = 1;
    Vector2 moveVector{0, 1}; // how far a text rises, in units of a flight
    FlyingElementAnimType flyingAnimType = FlyingElementAnimType::Standart;
    engine::Curve curve;                               // eases a path
    RewardType rewardType = RewardType::Coins;         // coins clink
    Ref<SceneObject> elementsRoot;                     // none: above everything
    Ref<const SceneObject> spawnMould;                 // none: that of the setting
    const RewardAnimSetting* flyingSettings = nullptr; // none: a single icon
    Ref<SceneObject> bumps;                            // what they land on

    Action<int> onElementFlyingFinished; // at each landing, with how much has arrived; last with the total
    Action<> onFlyingFinished;           // once, however it ends
};

// Shows an amount as icons that set off one after another and land one after another. RewardAnimController makes one
// for each stream.
class UIFlyingElementsAnimation : public Component {
public:
    void PlayAnimation(UIFlyingAnimParams animParams);
    // Those that haven't set off stay; the others still land, and then it finishes.
    void KillAnimation();
    void OnDestroyed() override { OnFinish(); }

private:
    struct Icon {
        engine::Tween flight;
        bool departed = false, landed = false;
    };
    void Launch(const SceneObject& mould, size_t index, int amount);
    void Landed(size_t index, int amount);
    void FinishIfAllLanded();
    void OnFinish();

    UIFlyingAnimParams params;
    std::vector<Icon> icons;
    bool finished = false;
};
