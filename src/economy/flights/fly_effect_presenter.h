#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

class CounterEffect;
namespace engine {
class ClipPlayer;
}

// A moment that comes once. Who asks to be told of it afterwards is told at once.
class Moment {
public:
    void Add(Action<> action) {
        if (passed)
            action();
        else
            waiting.Add(std::move(action));
    }
    template <class T, class F> void Add(T* object, F operation) { Add(Action<>(object, operation)); }
    void Raise() {
        passed = true;
        waiting.RaiseOnce();
    }

private:
    Event<> waiting;
    bool passed = false;
};

// Something that flies over the screen. It lives until it has ended, whoever holds it, and tells of its end even when
// its icon is destroyed on the way; only Kill ends it in silence.
class IFlyEffectPresenter : public std::enable_shared_from_this<IFlyEffectPresenter> {
public:
    virtual ~IFlyEffectPresenter() = default;
    virtual void Play() = 0;
    virtual void Kill() = 0;
    bool IsComplete() const { return isComplete; }

    Moment OnFlyEnd;      // it has landed
    Moment OnEndAction;   // and its counter has ended
    Hold counterHeldBack; // until then

protected:
    void End();
    bool isComplete = false;
};

// The icon of a flight.
class FlyEffectView : public Component {
public:
    static void Describe(ClassInfo<FlyEffectView>& c);
    const Ref<engine::Image>& MainView() const { return mainView; }
    void Play(std::string_view animName); // if it has such a clip
    void Depart(float seconds);
    void Land();

    Ref<engine::Text> countText;

private:
    Ref<engine::ClipPlayer> animation;
    Ref<engine::Image> mainView;
    Ref<SceneObject> art;             // what grows or shrinks on the way, and is gone at the end
    float fromScale = 1, toScale = 1; // of the art
    std::string flySound, landSound;
    std::string landEffect;
};

// One icon on an arc. A counter that is attached begins when it lands.
class FlyEffectItemPresenter : public IFlyEffectPresenter {
public:
    struct Flight {
        Vector3 startPosition, toPosition; // in the world of the interface
        int value = 1;                     // on its label
        float time = 0.65f;
        bool destroyable = true;
        float destroyDelay = 0; // after landing
    };
    explicit FlyEffectItemPresenter(const Flight& flight) : flight(flight) {}
    void SetView(const Ref<FlyEffectView>& value);
    void SetCounter(Shared<CounterEffect> counter) { waitingCounter = std::move(counter); }
    void EndCounter();
    void Play() override;
    void Kill() override; // a counter that runs goes on to its end

    Event<> OnPlayAction;
    Ref<SceneObject> bumps; // what it lands on

protected:
    virtual std::string Label() const; // "+5", "-5"
    virtual const char* Clip() const { return nullptr; }
    virtual bool WaitsHidden() const { return false; }
    virtual std::vector<Vector3> Path() const; // without its start
    virtual void JoinMore(const engine::Tween& row, const Ref<SceneObject>& icon) const {}

    Flight flight;

private:
    void Land(bool hurried);
    Ref<CounterEffect> TakeCounter();

    Ref<FlyEffectView> view;
    Shared<CounterEffect> waitingCounter;
    Ref<CounterEffect> counter;
    engine::Tween tween;
    int plays = 0; // tells a flight whether it is still the current one
};

// ---- Its kinds

struct IncreaseCoinPresenter : FlyEffectItemPresenter {
    using FlyEffectItemPresenter::FlyEffectItemPresenter;
};
using DecreaseCoinPresenter = IncreaseCoinPresenter;
using IncreaseEnergySimplePresenter = IncreaseCoinPresenter;

struct IncreaseEnergyPresenter : FlyEffectItemPresenter {
    using FlyEffectItemPresenter::FlyEffectItemPresenter;
    const char* Clip() const override { return "Increase"; }
};
using IncreaseEnergyLimitPresenter = IncreaseEnergyPresenter;

struct DecreaseEnergyPresenter : FlyEffectItemPresenter {
    using FlyEffectItemPresenter::FlyEffectItemPresenter;
    std::string Label() const override { return "-" + std::to_string(flight.value); }
    const char* Clip() const override { return "Decrease"; }
};

struct UnlimEnergyPresenter : DecreaseEnergyPresenter {
    using DecreaseEnergyPresenter::DecreaseEnergyPresenter;
    std::string Label() const override { return {}; }
};

// One of several: it isn't seen before its turn.
struct IncreaseKeyPresenter : FlyEffectItemPresenter {
    using FlyEffectItemPresenter::FlyEffectItemPresenter;
    bool WaitsHidden() const override { return true; }
};
using IncreaseFireflyPresenter = IncreaseKeyPresenter;
using CollectHiddenItemPresenter = IncreaseKeyPresenter;

// Grows and turns on the way.
class MovePresenter : public FlyEffectItemPresenter {
public:
    MovePresenter(const Flight& flight, Vector3 finalScale, Vector3 rotate)
        : FlyEffectItemPresenter(flight), finalScale(finalScale), rotateVector(rotate) {}

protected:
    void JoinMore(const engine::Tween& row, const Ref<SceneObject>& icon) const override;
    // Round its start first; in units of a flight.
    std::vector<Vector3> Loop(std::initializer_list<Vector2> offsets) const;

private:
    Vector3 finalScale, rotateVector;
};

struct CuteAlpacasMovePresenter : MovePresenter {
    using MovePresenter::MovePresenter;
    std::vector<Vector3> Path() const override;
};

struct ToyShopFlyData {
    Vector3 startPosition, toPosition;
    int value = 1;
    float time = 0;
    bool destroyable = true;
    float destroyDelay = 0, targetScale = 1;
    Vector3 rotateVector;
    bool loopPath = false; // takes half as long again
};

class CollectToyItemPresenter : public MovePresenter {
public:
    explicit CollectToyItemPresenter(const ToyShopFlyData& data);

private:
    std::vector<Vector3> Path() const override;
    bool loopPath;
};

// Several that set off one after another; it ends with the last.
class SequencePresenter : public IFlyEffectPresenter {
public:
    explicit SequencePresenter(float delay) : delay(delay) {}
    template <class T> Shared<T> Add(Shared<T> presenter) {
        sequence.push_back(presenter);
        return presenter;
    }
    void Play() override;
    void Kill() override;

private:
    std::vector<Shared<IFlyEffectPresenter>> sequence;
    std::weak_ptr<IFlyEffectPresenter> lastFlying;
    engine::Tween starts;
    float delay;
};
