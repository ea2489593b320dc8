#pragma once
#include "location/construction/building_elements_controller.h"

namespace engine {
class ClipPlayer;
class Text;
} // namespace engine

// Where the bubbles of one count stand; those that are too many lie behind the one in the middle.
struct RootData {
    static void Describe(ClassInfo<RootData>& c) { FIELDS(c, root, centerBubbleRootIndex); }
    std::vector<Vector2> root;
    int centerBubbleRootIndex = 0;
};

// Soap bubbles with a star in each. They bob until they are popped, one after another.
class UIBuildingBubbleController : public Component {
public:
    static void Describe(ClassInfo<UIBuildingBubbleController>& c);
    void Init(int bubbleCount);
    void Show();
    void ButtonClickReaction(float flyDuration); // the stars fly to their counter
    const std::vector<Ref<engine::ClipPlayer>>& Bubbles() const { return bubbles; }

private:
    std::vector<RootData> rootDatasList; // for one bubble, for two, ...
    Ref<engine::ClipPlayer> bubbleElement;
    std::string showAnimationName = "show_bubble", idleAnimationName = "idle_bubble", pickAnimationName = "pick_bubble";
    float pickBubbleDelay = 0.8f;
    std::vector<Ref<engine::ClipPlayer>> bubbles;
};

// The stars of a build that is over. The first tap collects them.
class UIBuildingRewardElement : public UIBuildingBaseElement {
public:
    static void Describe(ClassInfo<UIBuildingRewardElement>& c);
    void Init(const BuildingRewardElementData& value);
    void Show() override;
    void ButtonClick() override;
    Event<std::string> OnCollectAnimationComplete;

private:
    Ref<engine::Text> priceText;
    Ref<UIBuildingBubbleController> uiBuildingBubbleController;
    std::vector<Ref<SceneObject>> untilCollected;
    float flyDuration = 0.8f; // of one star
    int rewardCount = 0;
    bool processing = false;
};
