#pragma once
#include "core/singletons/mono_singleton.h"
#include "economy/flights/fly_effect_presenter.h"
#include "economy/flights/screen_effect_settings.h"

enum class UIEventType;
namespace engine {
class Sprite;
}

// An object of the caller's own, with a FlyEffectView, that is to fly.
struct CustomObjectFlyData {
    Ref<SceneObject> tagret;
    Vector3 fromPosition, toPosition;
    int startValue = 0, endValue = 0;
    float counterTime = 0, destroyDelay = 0, flyingTime = 0;
    Vector3 startScale{1, 1, 1}, finalScale{1, 1, 1}, rotate;
};

// Shows a change that has happened already: an icon flies between a place of the interface and its counter, gains in
// and spends out, and the counter runs from the old value to the new one.
//     MainScreenEffects::Instance()->IncreaseCoin(chest.Position(), coins - 50, coins)->OnEndAction.Add(next);
// It changes no balance. Where an icon or an anchor is missing, the effect still counts and ends.
class MainScreenEffects : public MonoSingleton<MainScreenEffects> {
public:
    using Effect = Shared<IFlyEffectPresenter>;
    static void Describe(ClassInfo<MainScreenEffects>& c);

    // ---- To and from the counters of the HUD
    Effect IncreaseCoin(Vector3 from, int startValue, int endValue);
    Effect DecreaseCoin(Vector3 to, int startValue, int endValue);
    Effect IncreaseKey(Vector3 from, int startValue, int endValue);
    Effect IncreaseOneKey(Vector3 from, int startValue, int endValue) {
        return IncreaseKey(from, startValue, endValue);
    }
    Effect DecreaseKey(Vector3 to, int startValue, int endValue); // one after another
    Effect IncreaseStar(Vector3 from, int startValue, int endValue);
    Effect DecreaseStar(Vector3 to, int startValue, int endValue); // one after another
    Effect IncreaseEnergy(Vector3 from, int startValue, int endValue);
    Effect DecreaseEnergy(Vector3 to, int startValue, int endValue);
    Effect IncreaseEnergyPink(Vector3 from, int startValue, int endValue);
    Effect DecreaseEnergyPink(Vector3 to, int startValue, int endValue);
    Effect IncreaseEnergyLimit(Vector3 from, int startValue, int endValue);

    // ---- Between any two places; the HUD isn't told
    Effect IncreaseCoin(Vector3 from, Vector3 to, int startValue, int endValue, Action<int> onCounterUpdate);
    Effect IncreaseCoinSimple(Vector3 from, Vector3 to, int startValue, int endValue) {
        return IncreaseCoin(from, to, startValue, endValue, {});
    }
    Effect IncreaseEnergySimple(Vector3 from, Vector3 to, int startValue, int endValue);
    Effect UnlimEnergy(Vector3 from, Vector3 to);
    Effect UnlimEnergyPink(Vector3 from, Vector3 to);
    // The object is destroyed after it has landed.
    Effect MoveSimple(const CustomObjectFlyData& flydata);
    Effect CollectAlpacasMoveSimple(const CustomObjectFlyData& flydata);

    // ---- For events
    Effect IncreaseDiceTickets(Vector3 from, int startValue, int endValue);
    Effect IncreaseAlpacaTickets(Vector3 from, int startValue, int endValue);
    Effect IncreaseFirefly(Vector3 from, int startValue, int endValue);
    // The event's element of the HUD counts each crown as it lands.
    Effect IncreaseRoyalRushItems(Vector3 from, int startValue, int endValue, const std::string& elementId);
    Effect IncreaseRoyalRushItemsMainUI(Vector3 to, int startValue, int endValue, const std::string& elementId);
    Effect ToyShopItems(const ToyShopFlyData& data, const Ref<engine::Sprite>& sprite, Vector2 itemSize, float scale,
                        float speedCoeficient);
    // Points of tournaments, out of the HUD of a level: its tasks, its rewards (which vanish as they leave), its clock.
    Effect CollectTopFinderTournamentItems(Vector3 to, int startValue, int endValue);
    Effect CollectTopPorterTournamentItems(Vector3 to, int startValue, int endValue, Action<int> onPointsProcessCount);
    Effect CollectBonusTimeTournamentItems(Vector3 to, int startValue, int endValue);
    // The same out of the garden's play button.
    Effect CollectTopFinderTournamentItemsMainUI(Vector3 to, int startValue, int endValue);
    Effect CollectTopScoreTournamentItemsMainUI(Vector3 to, int startValue, int endValue);
    Effect CollectTopPorterTournamentItemsMainUI(Vector3 to, int startValue, int endValue);
    Effect CollectTopStarsTournamentItemsMainUI(Vector3 to, int startValue, int endValue);
    Effect CollectBonusTimeTournamentItemsMainUI(Vector3 to, int startValue, int endValue);

    void Init() override;
    void OnFrame() override;

private:
    struct Change {
        int from, to;
        int Size() const;
    };
    using Item = Shared<FlyEffectItemPresenter>;
    Ref<FlyEffectView> InstantiateMould(const BaseFlySettings& settings, Vector3 place);
    template <class P> Item MakeItem(const BaseFlySettings& settings, Vector3 from, Vector3 to, int value);
    template <class P> Item Gain(const BaseFlySettings& settings, Vector3 from, int value);
    template <class P> Item Spend(const BaseFlySettings& settings, Vector3 to, int value);
    template <class P> Effect Move(const CustomObjectFlyData& flydata);
    static Effect Count(Item item, const BaseFlySettings& settings, Change change, Action<int> onUpdate = {});
    static Effect Count(Item item, const BaseFlySettings& settings, Change change, UIEventType counter);
    Shared<SequencePresenter> Row(const BaseFlySettings& settings, Vector3 from, Vector3 to, Change change);
    Effect SpendInARow(const BaseFlySettings& settings, Vector3 to, Change change, UIEventType counter);
    Effect CollectFrom(const std::string& anchor, const BaseFlySettings& settings, Vector3 to, Change change);
    Effect Crowns(Vector3 from, Vector3 to, Change change, const std::string& elementId);

    Ref<ScreenEffectSO> screenEffects;
};
