#pragma once
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/classic/components.h"
#include "hidden_object/classic/held_timer.h"

#include <map>

namespace engine {
class Animator;
class Button;
class Image;
class Layout;
class Sprite;
class Text;
} // namespace engine

// One helper's button. Below 1 its badge says that more can be bought.
struct BoosterItem {
    static void Describe(ClassInfo<BoosterItem>& c);
    void Init(int count, Action<HOBoosterType> listener, const Ref<engine::Sprite>& buy,
              const Ref<engine::Sprite>& use);
    void InitEmpty(); // the player can't have it yet
    void UpdateCount(int count);
    HOBoosterType GetBoosterType() const { return _type; }

    Ref<engine::Image> _boosterImage, _countBackground;
    Ref<engine::Text> _boosterCount;
    Ref<engine::Button> _useBoosterButton;
    HOBoosterType _type{};

private:
    Ref<engine::Sprite> buySprite, useSprite;
};

// A lantern that shows where something lies. It fills up again while the player has more of them.
class HintButton : public HiddenObjectKinetor {
public:
    static void Describe(ClassInfo<HintButton>& c);
    using Items = std::vector<Shared<IHiddenObject>>;
    void Init(float hintShowTime, std::function<Items()> getAllActiveHO,
              std::function<Shared<IHiddenObject>()> getFirstHO);
    void UpdateView(); // whether it is lit
    bool CanUse() const;
    void Use(bool isFree = false); // paying for it is the caller's business
    void CheckCurrentHint(const Shared<IHiddenObject>& collectedItem);
    void DeactivateAllHint();
    bool CheckHintActive() const { return !hints.empty(); }
    Event<> StartHint, EndHint; // the first and the last light

private:
    void HideHint(const std::string& id);
    void SetFillImage(float progress);
    void SetOffLoading();
    void LoadAnew();
    void Lit();
    static bool IsLanternTutorial();

    Ref<engine::Button> _button;
    std::string _hintEffectPrefab = "HintBoosterEffect";
    Ref<engine::Image> _maskImage;
    Ref<engine::Animator> _animator;
    Ref<SceneObject> _loadedRays;
    float _fillLanternTime = 1, _waitBeforeFillTime = 0.5f, hintShowTime = 0;
    std::function<Items()> getAllActiveHO;
    std::function<Shared<IHiddenObject>()> getFirstHO;
    struct Light {
        Shared<IHiddenObject> item;
        ClassicTimer timer;
    };
    std::map<std::string, Light> hints;
    ClassicTimer loading;
    bool isTutorial = false;
};

// The helpers of a classic level. A tap uses one, or opens the shop when there is none; what they do is told by those
// who listen. UseTimeBooster and its likes are for lessons, which give one away.
class BoostersPanel : public HiddenObjectKinetor {
public:
    static void Describe(ClassInfo<BoostersPanel>& c);
    void Init(float boosterIncreaseTime, int boosterDestroyCount, TimerType type, const Ref<HintButton>& lantern);
    void AddActions(Action<> cancelAllHint, std::function<bool()> canUseBooster);
    void AddTimeBoosterListener(Action<float> listener) { TimeBoosterAction.Add(std::move(listener)); }
    void AddDestroyBoosterListener(Action<int> listener) { DestroyBoosterAction.Add(std::move(listener)); }
    void AddRadarBoosterListener(Action<> listener) { StartRadar.Add(std::move(listener)); }

    void OnBoosterClick(HOBoosterType type);
    void BuyBooster(HOBoosterType type);
    bool UseBooster(HOBoosterType type); // false when it would be of no use now
    void UseTimeBooster();
    void UseDestroyBooster();
    void UseRadarBooster();

    BoosterItem* GetBooster(HOBoosterType type); // or null
    void UpdateBoostersCount();
    void OnUserProfileChanged(const UserProfileData& profile);
    Event<> BoosterActivateEvent;

private:
    void InitBoosters();
    bool IsLocked(HOBoosterType type) const;
    void Refresh();

    Ref<engine::Sprite> _buyBoosterSprite, _useBoosterSprite;
    std::vector<BoosterItem> _boosterItems;
    Ref<HintButton> lantern;
    float increaseTime = 45;
    int destroyCount = 3;
    TimerType timerType = TimerType::countdown;
    Event<float> TimeBoosterAction;
    Event<int> DestroyBoosterAction;
    Event<> StartRadar;
    Action<> cancelAllHint;
    std::function<bool()> canUseBooster;
};
