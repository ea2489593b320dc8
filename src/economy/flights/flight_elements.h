#pragma once
#include "economy/flights/fly_effect_presenter.h"
#include "economy/rewards/reward_type.h"

struct IUIReward;
namespace engine {
class Animator;
} // namespace engine

// Lies on the view of a gain, and carries it to where it is counted when the player collects. The gain has been granted
// by then. Whoever sends it is called back once, however the flight ends.
struct IUIFlightElement {
    virtual ~IUIFlightElement() = default;
    virtual void Show() {}
    virtual void Send(const IUIReward& reward, Action<> onComplete) = 0;
    virtual void DestroyScenelet() = 0;
};

// The one that suits this type of reward.
void AddUsualFlightElement(SceneObject& view, RewardType type);

class UIBaseFlightElement : public Component, public IUIFlightElement {
public:
    void DestroyScenelet() override { Object().Destroy(); }

protected:
    Vector3 Start() const; // the middle of its picture
    void Leave();          // it is no longer seen, but keeps its place in its row
};

// ---- Those that send an icon to a counter of the HUD, which then runs up to the balance

class UICounterFlightElement : public UIBaseFlightElement {
public:
    void Send(const IUIReward& reward, Action<> onComplete) override;

protected:
    virtual int AmountOf(const IUIReward& reward) const; // 1 of a view that shows nothing
    virtual Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) = 0;
};

class UIFlightElementRewardCoin : public UICounterFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElementRewardCoin>& c);
    // Instead of the view's amount.
    void SetRewardCount(int count) { rewardCount = count; }
    void OverrideRewardCount(int count) { rewardCount = count; }

protected:
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;

private:
    int rewardCount = 0;
};

class UIFlightElementRewardKey : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

class UIFlightElementRewardStar : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

// Also for bars of energy, and a refill.
class UIFlightElementRewardEnergy : public UICounterFlightElement {
    int AmountOf(const IUIReward& reward) const override;
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

class UIFlightElementBankEnergyPink : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

// These two run up to the limit.
class UIFlightElementBankUnlimEnergy : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};
class UIFlightElementBankUnlimEnergyPink : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

class UIFlightElementRewardLimitEnergy : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

// In the way of its tournament.
class UIFlightElementTournament : public UICounterFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElementTournament>& c);

private:
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
    std::string eventId;
};

// ---- Those that fly themselves

// To an anchor, getting smaller.
class UIFlightElement : public UIBaseFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElement>& c);
    void Send(const IUIReward& reward, Action<> onComplete) override;
    std::string endPointId;

protected:
    virtual Vector3 PlaceOf(const Ref<SceneObject>& anchor) const;
    float duration = 0.75f;
};

// To its booster on the HUD of a level.
class UIFlightElementHOHUD : public UIFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElementHOHUD>& c);
    void Show() override;
    void Send(const IUIReward& reward, Action<> onComplete) override;
    BoosterType boosterType = BoosterType::None;
    static std::string ButtonOf(BoosterType type); // its anchor

private:
    Vector3 PlaceOf(const Ref<SceneObject>& anchor) const override; // where it will be: the HUD may have slid out
    Ref<engine::Animator> animator;
    std::string showAnim, sendAnim;
};

// To the counters of a board's own window.
class UIFlightElementVorudUruzadeEvent : public UIFlightElement {
public:
    void Send(const IUIReward& reward, Action<> onComplete) override;
};
class UIFlightElementCoinVorudUruzadeEvent : public UIFlightElement {
public:
    void Send(const IUIReward& reward, Action<> onComplete) override; // calls back at once
};

// In a loop to the toy shop's button.
class UIFlightElementAlpacaToy : public UIBaseFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElementAlpacaToy>& c);
    void Show() override;
    void Send(const IUIReward& reward, Action<> onComplete) override;

private:
    Ref<engine::Animator> animator;
    std::string showAnim;
    float counterTime = 0, destroyDelay = 0, flyingTime = 1;
    Vector3 finalScale{0.7f, 0.7f, 1}, rotate{0, 0, 360};
    Ref<SceneObject> particlesTrail;
};

// As its animator says.
class UIFlightElementAnimator : public UIBaseFlightElement {
public:
    static void Describe(ClassInfo<UIFlightElementAnimator>& c);
    void Show() override;
    void Send(const IUIReward& reward, Action<> onComplete) override; // only the last to send it is called back

protected:
    Ref<engine::Animator> animator;

private:
    std::string showAnim, sendAnim;
    int sendAnimIndex = -1;
};

class UIFlightElementJournalBooster : public UIFlightElementAnimator {
public:
    void Show() override;
};

// ---- "+3" with a picture, as points fly
class UIFlyTextElement : public Component {
public:
    static void Describe(ClassInfo<UIFlyTextElement>& c);
    void SetText(std::string text);
    void SetImageSprite(const Ref<engine::Sprite>& sprite);
    void SetOffText();
    const Ref<SceneObject>& AdditionalRoot() const { return additonalRoot; }

private:
    Ref<engine::Text> textElement;
    Ref<SceneObject> additonalRoot;
    Ref<engine::Image> elementView;
};
