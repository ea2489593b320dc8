/*
 * Swells a wrapped box, bursts it and swaps the objects around it for its contents. Close must
 * come first, as it stores the callback and starts the timer; Open plays the swelling, and Burst
 * ends it. One tween handle serves both timer and swelling.
 */
#include "economy/windows/gift_box.h"

#include "economy/flights/flight_space.h"

void GiftBox::Describe(ClassInfo<GiftBox>& c) {
    c.Base<Component>();
    FIELDS(c, box, buttonOpenGift, contents, aside, animationLengthSec, autoDelaySec);
}

void GiftBox::Close(Action<> onBurst) {
    // A timer or swelling left from before would otherwise open the newly wrapped box.
    opening.Kill();
    burst = std::move(onBurst);
    isOpen = false;
    box->SetActive(true);
    box->SetLocalScale({1, 1, 1});
    buttonOpenGift->SetActive(true);
    for (const Ref<SceneObject>& thing : contents) thing->SetActive(false);
    for (const Ref<SceneObject>& thing : aside) thing->SetActive(true);
    opening = engine::Tween::Sequence().Wait(autoDelaySec + animationLengthSec).Then(this, [this] {
        if (IsActive()) Open();
    });
}

void GiftBox::Open() {
    using engine::Ease, engine::Tween;
    // The flag is set when the swelling starts, so a second tap during it does nothing.
    if (std::exchange(isOpen, true)) return;
    opening.Kill();
    FlightSpace::Sound("chest_open_2");
    opening = FlightSpace::Hurriable(Tween::Sequence())
                  .Append(Tween::Scale(box, Vector3(1.16f, 0.8f, 1), animationLengthSec * 0.3f).Ease(Ease::InOutSine))
                  .Append(Tween::Scale(box, Vector3(1.1f, 1.4f, 1), animationLengthSec * 0.2f).Ease(Ease::InBack))
                  .Then(this, &GiftBox::Burst);
}

void GiftBox::OpenAtOnce() {
    Open();
    opening.Complete();
}

void GiftBox::Burst() {
    FlightSpace::ShowEffect("rewards/effects/burst", FlightSpace::PlaceOf(box));
    box->SetActive(false);
    buttonOpenGift->SetActive(false);
    for (const Ref<SceneObject>& thing : contents) thing->SetActive(true);
    for (const Ref<SceneObject>& thing : aside) thing->SetActive(false);
    // The callback comes last, when the contents are already active.
    burst();
}
