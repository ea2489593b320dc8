/*
 * Turns an amount into a row of icons that fly from one place to another, and reports how much of
 * it has arrived. PlayAnimation settles the look and the number of icons, Launch gives each its
 * own tween, and Landed marks them off. Once all are marked, OnFinish pays the callbacks a single
 * time, whether a landing, a kill or destruction led there.
 */
#include "economy/streams/flying_elements.h"

#include "economy/flights/flight_space.h"
#include "economy/streams/flight_movements.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_views.h"
#include "match3/sound/audio_assistant.h"

// The names have to follow the order of the enum, since each takes the next number: "M3Arc" comes
// fourth and gets 3.
void Describe(EnumNames<FlyingElementAnimType>& names) {
    int number = 0;
    for (const char* name :
         {"Standart", "CenterX", "Spiral", "M3Arc", "M3UpThenTarget", "M3UpThenTargetX3", "M3ArcWithScale",
          "tPointsAdded", "BezierCurve", "DailyTaskPointsAdded", "ToyShopToysAdded"})
        names.Add(name, FlyingElementAnimType(number++));
}

void UIFlyingElementsAnimation::PlayAnimation(UIFlyingAnimParams animParams) {
    params = std::move(animParams);
    int most = 1;
    if (const RewardAnimSetting* setting = params.flyingSettings) {
        most = std::max(setting->maxflyCount, 0);
        const auto* layout = params.spawnMould ? nullptr : engine::FindAsset<engine::Layout>(setting->flyRewardMould);
        if (layout) params.spawnMould = layout->Template();
        if (setting->animationSet.duration > 0) params.maxMoveDuration = setting->animationSet.duration;
        if (setting->elementSpawnInterval > 0) params.elementSpawnDelay = setting->elementSpawnInterval;
    }
    const int total = params.totalRewardCount;
    const int count = !params.spawnMould ? 0 : total < 0 ? most : std::min(total, most);
    // If the amount exceeds the icons, each stands for an equal share: 100 on 8 icons gives 12.5,
    // so the running totals are 12, 25, 38 and so on up to 100.
    const double step = total > count && count > 0 ? double(total) / count : 1;
    icons.resize(size_t(count));
    for (size_t i = 0; i < icons.size(); ++i) Launch(*params.spawnMould, i, int(std::nearbyint(step * double(i + 1))));
    FinishIfAllLanded();
}

void UIFlyingElementsAnimation::Launch(const SceneObject& mould, size_t index, int amount) {
    const Ref<SceneObject> icon = Clone(mould, &Object());
    if (const Ref<UIRewardProduct> view = icon->Get<UIRewardProduct>()) view->ShowParticles();
    icon->SetActive(false);
    icon->SetPosition(params.startPoint);

    const engine::Tween flight = icons[index].flight = FlightSpace::Hurriable(engine::Tween::Sequence());
    flight.Target(icon.Get()).Wait(params.elementSpawnDelay * float(index));
    flight.Call(this, [this, icon, index] {
        icons[index].departed = true;
        icon->SetActive(true);
        if (params.rewardType == RewardType::Coins) ShotSound("CoinsAdd");
    });
    DefaultFlyingSetting::GetMovement(params, icon, flight);
    flight.Finally(this, [this, icon, index, amount] {
        if (icon) icon->SetActive(false);
        Landed(index, amount);
    });
}

void UIFlyingElementsAnimation::Landed(size_t index, int amount) {
    if (std::exchange(icons[index].landed, true)) return;
    FlightSpace::Bump(params.bumps);
    // The last icon reports nothing here, because OnFinish reports the exact total.
    if (index + 1 < icons.size()) params.onElementFlyingFinished(amount);
    FinishIfAllLanded();
}

void UIFlyingElementsAnimation::KillAnimation() {
    for (Icon& icon : icons)
        if (!icon.departed) {
            // Marked before the kill, so that a Landed called from the ending tween returns at
            // once, without a bump or a report.
            icon.landed = true;
            icon.flight.Kill();
        }
    FinishIfAllLanded();
}

void UIFlyingElementsAnimation::FinishIfAllLanded() {
    // This holds for an empty list too, so a stream without a mould finishes at once instead of
    // waiting for ever.
    if (std::ranges::all_of(icons, &Icon::landed)) OnFinish();
}

void UIFlyingElementsAnimation::OnFinish() {
    if (std::exchange(finished, true)) return;
    if (RewardAnimController::HasInstance()) RewardAnimController::Instance()->OnAnimFinished(*this);
    params.onElementFlyingFinished(params.totalRewardCount);
    // Emptied after the last report, which also lets go of whatever the callback holds.
    params.onElementFlyingFinished = {};
    std::exchange(params.onFlyingFinished, {})();
}
