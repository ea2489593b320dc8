/*
 * Starts streams of icons, keeps a list of those that run and removes their objects afterwards.
 * Both ways to play end in the first PlayRewardAnimation, which gives the stream an object of its
 * own; the stream calls OnAnimFinished when it is done. For coins, the counter is set back first
 * and climbs again with the landings.
 */
#include "economy/streams/reward_anim_controller.h"

#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "economy/hud_counters.h"
#include "economy/products/product.h"
#include "economy/rewards/base_reward.h"
#include "engine/ui/rect_transform.h"

void RewardAnimSettings::Describe(ClassInfo<RewardAnimSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, animSettings);
}

void RewardAnimController::Describe(ClassInfo<RewardAnimController>& c) {
    c.Base<Component>();
    FIELDS(c, flyingSettings);
}

void RewardAnimController::PlayRewardAnimation(UIFlyingAnimParams params) {
    const Ref<SceneObject> object =
        SceneObject::Create("stream", params.elementsRoot ? params.elementsRoot.Get() : &Object());
    object->Add<engine::RectTransform>();
    const Ref<UIFlyingElementsAnimation> stream = object->Add<UIFlyingElementsAnimation>();
    // Listed before it plays, since a stream without icons finishes inside PlayAnimation, and
    // OnAnimFinished has to find it here.
    flyingElements.push_back(stream);
    stream->PlayAnimation(std::move(params));
}

void RewardAnimController::PlayRewardAnimation(const Products::Product& product, const engine::RectTransform& startRect,
                                               const engine::RectTransform* endRect, Action<> onFlyingFinished) {
    UIFlyingAnimParams params;
    params.bumps = endRect ? &endRect->Object() : FlightSpace::Anchor("coins");
    params.startPoint = FlightSpace::PlaceOf(&startRect.Object());
    params.endPoint = FlightSpace::PlaceOf(params.bumps);
    params.startWorldRect = startRect.WorldRect();
    if (const auto* target = engine::RectTransform::Of(params.bumps.Get())) params.endWorldRect = target->WorldRect();
    params.totalRewardCount = product.Count();
    params.flyingSettings = GetFlyingSettingById("Coins");
    params.onFlyingFinished = std::move(onFlyingFinished);

    // The coins are in the balance already, so the counter starts from what was there before: with
    // 500 now and 100 granted it shows 400, then 450 once 50 have arrived, and 500 at the end.
    const int before = Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins) - product.Count();
    // The hold lives as long as this callback, which the stream drops after its last report.
    params.onElementFlyingFinished = [before, held = MakeShared<Hold>(HudCounters::HoldBack(HudCounters::Coins))](
                                         int arrived) { UpdateUICoins(before + arrived); };
    UpdateUICoins(before);
    PlayRewardAnimation(std::move(params));
}

void RewardAnimController::KillRewardAnimation() {
    if (!HasInstance()) return;
    // The list is emptied first, because a stream that finishes here calls OnAnimFinished, which
    // would erase from the list under this loop.
    for (const Ref<UIFlyingElementsAnimation>& stream : std::exchange(Instance()->flyingElements, {}))
        if (stream) stream->KillAnimation();
}

void RewardAnimController::OnAnimFinished(UIFlyingElementsAnimation& flyAnim) {
    std::erase_if(flyingElements, [&](const auto& stream) { return !stream || stream == &flyAnim; });
    // A stream also finishes when its object is being destroyed, hence the check.
    if (flyAnim.IsPresent()) flyAnim.Object().DestroyLater(0.5);
}

// The pointer leads into the asset's own list, so it holds only while that list stays unchanged;
// of equal ids the first wins.
const RewardAnimSetting* RewardAnimController::GetFlyingSettingById(std::string_view settingsId) const {
    for (const RewardAnimSetting& setting : flyingSettings->animSettings)
        if (setting.animSettingsId == settingsId) return &setting;
    return nullptr;
}

UIFlyingAnimParams RewardAnimController::GetBezierTemplateFlyingParams(const BaseReward& reward, Vector3 startPos,
                                                                       Vector3 endPos,
                                                                       std::string_view flyingSetId) const {
    // What isn't set here keeps its default, such as the spawn delay of 0.15, unless the setting
    // brings its own.
    return {.startPoint = startPos,
            .endPoint = endPos,
            .totalRewardCount = reward.GetAmount(),
            .flyingAnimType = FlyingElementAnimType::BezierCurve,
            .rewardType = reward.GetRewardType(),
            .flyingSettings = GetFlyingSettingById(flyingSetId)};
}

void RewardAnimController::UpdateUICoins(int amount) { HudCounters::Show(HudCounters::Coins, amount); }
void RewardAnimController::UpdateUIKeys(int amount) { HudCounters::Show(HudCounters::Keys, amount); }
void RewardAnimController::UpdateUIFrendies(int amount) { HudCounters::Show(HudCounters::Frendies, amount); }
