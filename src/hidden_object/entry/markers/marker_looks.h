#pragma once
#include "prelude.h"

class HOEnterSO;
namespace engine {
class ClipPlayer;
class Image;
class Sprite;
} // namespace engine

struct EnterViewStateData {
    enum class State { Unlock, Lock };
    int id = 0, sceneId = 0, roomId = 0;
    State state = State::Lock;
};

// What the looks of a marker are made of.
struct HOEnterViewData {
    static void Describe(ClassInfo<HOEnterViewData>& c);
    Ref<SceneObject> hoEnter; // what hops
    Ref<SceneObject> lockCondition, unlockCondition, unlockCoinsCondition;
    Ref<engine::ClipPlayer> animator;
    Ref<engine::Image> enterIcon;
    Ref<engine::Sprite> normalMode, hardMode, superHardMode;
    std::string tooltipTextKey, tooltipTextSheet; // of the coin look
};

// One look of a marker: which of its parts are seen, how they come, and what a tap does.
class IStateView {
public:
    virtual ~IStateView() = default;
    void Init(const Ref<HOEnterSO>& room, const HOEnterViewData& parts);
    // Answers for how many seconds it moves before it is complete.
    virtual float Start(bool useAnimation) = 0;
    virtual void Exit() {}
    virtual void OnButtonClick() = 0;
    virtual EnterViewStateData::State GetState() const { return EnterViewStateData::State::Unlock; }

protected:
    // Only this group, resting in `idle` after `first`, which may be empty. Answers the length of that.
    float Show(const Ref<SceneObject>& group, std::string_view first, std::string_view idle) const;
    void OpenEnterDialog() const;

    Ref<HOEnterSO> enterSO;
    HOEnterViewData data;
};

// It only rattles.
class LockState : public IStateView {
public:
    float Start(bool) override { return Show(data.lockCondition, {}, "Locked_Idle"); }
    void OnButtonClick() override;
    EnterViewStateData::State GetState() const override { return EnterViewStateData::State::Lock; }
};

class UnlockState : public IStateView {
public:
    float Start(bool useAnimation) override;
    void OnButtonClick() override { OpenEnterDialog(); }
};

// Of a room that is played for coins. The garden gives it to no marker.
class CoinState : public IStateView {
public:
    float Start(bool useAnimation) override;
    void Exit() override; // its tooltip goes with it
    void OnButtonClick() override {}
    void StartHO() { OpenEnterDialog(); }
    void ShowToolTip();
};
