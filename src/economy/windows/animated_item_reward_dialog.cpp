/*
 * Plays an event gift's way from its place to the middle of the screen and releases the products
 * there. Present puts the gift into the box container and starts the routine MoveBoxToCenter,
 * which times its steps by the animation lengths PlayGift returns. DropProducts runs late in that
 * routine, so nothing is dropping yet when the base's OnOpen returns from Present. OnLeaving stops
 * the routine and destroys the gift.
 */
#include "economy/windows/animated_item_reward_dialog.h"

#include "economy/flights/flight_space.h"
#include "events/special_events/windows/ui_animated_item.h"

AnimatedItemRewardDialogData::AnimatedItemRewardDialogData(Ref<SceneObject> place, Ref<UIAnimatedItem> gift)
    : element(std::move(place)), animatedItem(std::move(gift)) {}

AnimatedItemRewardDialogData::AnimatedItemRewardDialogData(const UIAnimatedItem& gift)
    : element(&gift.Object()), animatedItem(Clone(gift, gift.Object().Parent())) {
    gift.Object().SetActive(false);
}

void AnimatedItemRewardDialog::Describe(ClassInfo<AnimatedItemRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, boxAnimationName, okButton, productLayoutGroup, rewardBoxContainer, targetRewardContainerRect2);
    FIELDS(c, blockScreen, scaleRatio, productsAfter, analyticsName);
}

void AnimatedItemRewardDialog::Present() {
    const auto data = rewardDialogData.As<AnimatedItemRewardDialogData>();
    gift = data ? data->animatedItem : nullptr;
    // An earlier run ends with the container shrunk to 0, so its scale is restored first.
    rewardBoxContainer->SetLocalScale({1, 1, 1});
    if (data && data->element) rewardBoxContainer->SetPosition(data->element->Position());
    if (gift) {
        gift->Object().SetParent(rewardBoxContainer.Get());
        gift->Object().SetLocalPosition({});
    }
    for (const Ref<SceneObject>& later : {productLayoutGroup, okButton, blockScreen}) later->SetActive(false);
    opening.Stop();
    opening = StartRoutine(MoveBoxToCenter());
}

float AnimatedItemRewardDialog::PlayGift(size_t animation) const {
    // Without a gift or a name for this step nothing plays and the length is 0, so the routine
    // goes on without that wait.
    if (!gift || animation >= boxAnimationName.size() || boxAnimationName[animation].empty()) return 0;
    gift->PlayAnimation(boxAnimationName[animation]);
    return gift->GetAnimationLength(boxAnimationName[animation]);
}

Routine AnimatedItemRewardDialog::MoveBoxToCenter() {
    PlayGift(0);
    if (const float start = PlayGift(1)) co_await Seconds(start);
    const float way = PlayGift(4);
    // Both tweens take half the flight: with a length of 1 s the box arrives after 0.5 s, and the
    // routine still waits the full second.
    engine::Tween::Move(rewardBoxContainer, targetRewardContainerRect2->Position(), way / 2);
    engine::Tween::Scale(rewardBoxContainer, scaleRatio, way / 2);
    co_await Seconds(way);

    const float opens = PlayGift(2);
    FlightSpace::Sound("dice_collect_reward");
    co_await Seconds(productsAfter);
    productLayoutGroup->SetActive(true);
    DropProducts(0);
    engine::Tween::Scale(rewardBoxContainer, 0.f, 0.3f); // the prizes take the box's place
    // With an opening of 2.5 s and productsAfter at 1, 1.5 s remain. A shorter opening gives 0,
    // not a negative wait.
    co_await Seconds(std::max(opens - productsAfter, 0.f));

    okButton->SetActive(true);
    PlayGift(3);
    SetTime();
}

void AnimatedItemRewardDialog::OnLeaving() {
    // The routine stops before the tweens are killed, so it can't start new ones on a container
    // that is being left.
    opening.Stop();
    engine::Tween::Kill(rewardBoxContainer);
    if (gift) gift->Object().Destroy();
    RewardDialog::OnLeaving();
}
