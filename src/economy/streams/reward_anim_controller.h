#pragma once
#include "core/singletons/mono_singleton.h"
#include "economy/streams/flying_elements.h"
#include "engine/assets/asset.h"

class BaseReward;
namespace Products {
class Product;
}

class RewardAnimSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<RewardAnimSettings>& c);
    std::vector<RewardAnimSetting> animSettings;
};

// Starts streams of icons and knows those that run, so that a window that closes can cut them short. Lives as long as
// the game.
class RewardAnimController : public MonoSingleton<RewardAnimController> {
public:
    static void Describe(ClassInfo<RewardAnimController>& c);

    void PlayRewardAnimation(UIFlyingAnimParams params);
    // Coins that were granted already, to another element or (none) their counter, which goes up as they land.
    void PlayRewardAnimation(const Products::Product& product, const engine::RectTransform& startRect,
                             const engine::RectTransform* endRect, Action<> onFlyingFinished);
    // Of all streams, whoever started them. Icons in the air still land, and every callback is paid.
    static void KillRewardAnimation();

    const RewardAnimSetting* GetFlyingSettingById(std::string_view settingsId) const; // or null
    UIFlyingAnimParams GetBezierTemplateFlyingParams(const BaseReward& reward, Vector3 startPos, Vector3 endPos,
                                                     std::string_view flyingSetId) const;

    static void UpdateUICoins(int amount);
    static void UpdateUIKeys(int amount);
    static void UpdateUIFrendies(int amount);

    void OnAnimFinished(UIFlyingElementsAnimation& flyAnim);

private:
    Ref<RewardAnimSettings> flyingSettings;
    std::vector<Ref<UIFlyingElementsAnimation>> flyingElements;
};
