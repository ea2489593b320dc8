#pragma once
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/boards/throws/roll_system.h"

// The pieces of a board. They only show what its cells and the window tell them.

// The side of a ring on which a field lies: one goes up, right, down or left there.
enum class StageDirrection { SIDE_1, SIDE_2, SIDE_3, SIDE_4 };
void Describe(EnumNames<StageDirrection>& names);

// How a product looks on a board and in its windows: small alpacas and looks have pictures of their own.
namespace BoardThings {
Ref<engine::Sprite> PictureOf(const Products::Product& product, bool big = false);
}

// One field: plain, the start, a box, or with something on it.
class BoardStageView : public Component {
public:
    static void Describe(ClassInfo<BoardStageView>& c);
    void SetData(const RollSystem::ICell& cell, int betMultiplier, bool isRewarded);
    void Step() { SetAnimationTrigger("Move"); } // somebody comes
    void SetAnimationTrigger(std::string_view trigger);
    void HideReward(bool hide); // somebody stands before it
    Vector3 PlayerTarget() const { return (playerTarget ? *playerTarget : Object()).Position(); }
    bool IsBoxView() const { return isBox; }

protected:
    virtual void UpdateState(const RollSystem::ICell& cell, bool isRewarded);

private:
    Ref<SceneObject> defaultState, startState, boxState, standOnceState, jackpotState;
    Ref<SceneObject> rewardParent, playerTarget;
    Ref<engine::Image> icon;
    Ref<engine::Text> count;
    bool isBox = false;
};

// On a ring: with the points that passing it brings.
class DiceTournamentStageView : public BoardStageView {
public:
    static void Describe(ClassInfo<DiceTournamentStageView>& c);
    void SetPointsPassText(int amount) { spendPointsView->SetText("+" + engine::AmountText(amount)); }
    void SpendPassRewards(); // shows them for a moment
    StageDirrection Dirrection() const { return dirrection; }

private:
    Ref<engine::Text> spendPointsView;
    StageDirrection dirrection = StageDirrection::SIDE_1;
};

// On the roofs: its prize is taken once, and the last one has the treasure.
class VorudUruzadeStageView : public BoardStageView {
public:
    static void Describe(ClassInfo<VorudUruzadeStageView>& c);

protected:
    void UpdateState(const RollSystem::ICell& cell, bool isRewarded) override;

private:
    Ref<SceneObject> finishView;
};

// Who goes there: hops from field to field.
class DicePlayerView : public Component {
public:
    static void Describe(ClassInfo<DicePlayerView>& c);
    virtual void Move(Vector3 target, float duration, StageDirrection direction, bool isLastMove);
    virtual void SetIdle() {}
    virtual void SetDefaultIdle() {}
    StageDirrection LastMoveDirrection = StageDirrection::SIDE_2;

protected:
    void Go(Vector3 target, float duration);
    Ref<SceneObject> turned; // looks where it goes

private:
    std::string animationName = "hop";
    engine::Ease moveEase = engine::Ease::InOutSine;
};

// Turns at the corners, with her nose up.
class DicePlayerViewAlpaca : public DicePlayerView {
public:
    void Move(Vector3 target, float duration, StageDirrection direction, bool isLastMove) override;
    void SetIdle() override;
    void SetDefaultIdle() override;

private:
    void Trigger(const std::string& name);
};

// A die: it falls, jumps once and shows its face.
class DiceView : public Component {
public:
    static void Describe(ClassInfo<DiceView>& c);
    void PlayRoll(int face);
    void Come(); // it was won just now

private:
    Ref<engine::Image> face;
    std::vector<Ref<engine::Sprite>> faces;
};

// Faces that add up to so much, none above six; a 0 stands for a die that isn't thrown.
std::vector<int> SplitDice(int moves, int diceCount);
