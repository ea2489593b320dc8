/*
 * Shows the stars of a finished build as bubbles and collects them on the first tap. Init chooses
 * places and clones the bubbles, Show plays their clips, and ButtonClick pops them in turn, sends
 * the stars off through Payments and reports the end after a computed time. The processing flag is
 * never reset, so a collected element can't be collected or shown again.
 */
#include "location/construction/building_reward_element.h"

#include "engine/animation/clip_player.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "location/construction/payments.h"
#include "location/location_sound.h"

void UIBuildingBubbleController::Describe(ClassInfo<UIBuildingBubbleController>& c) {
    c.Base<Component>();
    FIELDS(c, rootDatasList, bubbleElement, showAnimationName, idleAnimationName, pickAnimationName, pickBubbleDelay);
}

void UIBuildingBubbleController::Init(int bubbleCount) {
    if (bubbleCount < 1 || rootDatasList.empty()) return;
    // The last entry serves larger counts too: with three entries, five bubbles use the one at
    // index 2.
    const RootData& pattern = rootDatasList[std::min(size_t(bubbleCount), rootDatasList.size()) - 1];
    // Bubbles beyond the pattern's places share the middle one: five on three places put two extra
    // there. They head the list, so they are cloned first and lie behind. The middle index must be
    // valid even when nothing is extra, since at() throws otherwise.
    std::vector<Vector2> places(size_t(std::max(bubbleCount - int(pattern.root.size()), 0)),
                                pattern.root.at(size_t(pattern.centerBubbleRootIndex)));
    places.insert(places.end(), pattern.root.begin(), pattern.root.end());
    for (const Vector2 place : places) {
        const auto bubble = bubbles.emplace_back(Clone(*bubbleElement, &Object()));
        bubble->Get<engine::RectTransform>()->SetAnchoredPosition(place);
        bubble->speed = Random::Range(0.85f, 1.15f);
        bubble->Object().SetActive(true);
    }
}

void UIBuildingBubbleController::Show() {
    for (const Ref<engine::ClipPlayer>& bubble : bubbles) {
        bubble->Play(showAnimationName);
        bubble->Queue(idleAnimationName);
    }
}

void UIBuildingBubbleController::ButtonClickReaction(float flyDuration) {
    for (int popped = 0; const Ref<engine::ClipPlayer>& bubble : bubbles) {
        // With a delay of 0.8 the pops come at 0, 0.8 and 1.6 seconds.
        CallLater(pickBubbleDelay * float(popped++), [this, bubble] {
            bubble->Play(pickAnimationName);
            PlayLocationSound("amazing_pop");
        });
    }
    Payments::FlyStars(&Object(), int(bubbles.size()), flyDuration);
}

void UIBuildingRewardElement::Describe(ClassInfo<UIBuildingRewardElement>& c) {
    c.Base<UIBuildingBaseElement>();
    FIELDS(c, priceText, uiBuildingBubbleController, untilCollected, flyDuration);
}

void UIBuildingRewardElement::Init(const BuildingRewardElementData& value) {
    UIBuildingBaseElement::Init(value);
    rewardCount = value.rewardCount;
    priceText->SetText("+" + engine::AmountText(rewardCount));
    uiBuildingBubbleController->Init(rewardCount);
}

void UIBuildingRewardElement::Show() {
    if (processing || Active()) return;
    UIBuildingBaseElement::Show();
    uiBuildingBubbleController->Show();
}

void UIBuildingRewardElement::ButtonClick() {
    if (std::exchange(processing, true)) return;
    UIBuildingBaseElement::ButtonClick();
    for (const Ref<SceneObject>& part : untilCollected) part->SetActive(false);
    uiBuildingBubbleController->ButtonClickReaction(flyDuration);
    // Three stars at 0.8 seconds each give 0.8 times 2 plus 1, so 2.6 seconds.
    CallLater(flyDuration * float(rewardCount - 1) + 1, [this] { OnCollectAnimationComplete.Raise(SkinId()); });
}
