/*
 * Draws the pieces of a board: fields, the figure that hops over them, and dice. SetData turns a
 * cell into a look, choosing one of several state objects through the virtual UpdateState and then
 * filling in picture and amount. Figures share the tween in Go and differ in how they face their
 * way, for which they remember the last direction. SplitDice works backwards from a number of
 * moves to faces, which DiceView then shows.
 */
#include "events/boards/windows/board_views.h"

#include "core/audio/audio_emitter.h"
#include "economy/products/product_sources.h"
#include "engine/ui/canvas.h"
#include "events/clinic/toy_shop_views.h"

using engine::Ease;
using engine::Tween;

void Describe(EnumNames<StageDirrection>& names) {
    using T = StageDirrection;
    names.Add("SIDE_1", T::SIDE_1).Add("SIDE_2", T::SIDE_2).Add("SIDE_3", T::SIDE_3).Add("SIDE_4", T::SIDE_4);
}

// A toy or look without its own picture to be found falls through to the usual reward picture,
// which depends on type and count.
Ref<engine::Sprite> BoardThings::PictureOf(const Products::Product& product, bool big) {
    if (const auto toy = product.Source().As<Products::AlpacaToySource>())
        if (const auto* knitted = engine::FindAsset<ItemShop::UIItemShopResources>("events/alpaca/Knitted"))
            return knitted->GetMainItemSprite(toy->AlpacaId());
    if (const auto look = product.Source().As<Products::BuildingSkinSource>())
        if (const auto picture = look->Picture()) return picture;
    return RewardPicture(product.Type(), product.Count(), big);
}

std::vector<int> SplitDice(int moves, int diceCount) {
    constexpr int Faces = 6;
    std::vector<int> faces(size_t(std::max(diceCount, 1)));
    for (int i = int(faces.size()) - 1; i >= 0; --i) {
        // Here i is how many dice are still to come, and the range leaves them a sum they can
        // make. For 9 moves on two dice the first may show 3 to 6; if it shows 4, the other has to
        // be 5. With fewer moves than dice some stay at 0: 1 move on two dice gives 0 and 1. Above
        // six per die the faces stop at 6 and the sum falls short.
        const int low = std::max(1, moves - Faces * i), high = std::min(moves - i, Faces);
        if (high < 1) continue;
        faces[size_t(i)] = Random::Range(std::min(low, high), high + 1);
        moves -= faces[size_t(i)];
    }
    return faces;
}

// ---- Fields

void BoardStageView::Describe(ClassInfo<BoardStageView>& c) {
    c.Base<Component>();
    FIELDS(c, defaultState, startState, boxState, standOnceState, jackpotState, rewardParent, playerTarget, icon,
           count);
}

void BoardStageView::SetAnimationTrigger(std::string_view trigger) {
    if (const auto animator = Get<engine::Animator>()) animator->SetTrigger(trigger);
}

void BoardStageView::SetData(const RollSystem::ICell& cell, int betMultiplier, bool isRewarded) {
    isBox = cell.isBox;
    UpdateState(cell, isRewarded);
    const bool shows = !isRewarded && !cell.isStart && !cell.isBox && !cell.products.empty();
    rewardParent->SetActive(shows);
    if (!shows) return;
    const Products::Product& first = cell.products.front();
    const bool isUnique =
        first.Source().As<Products::AlpacaToySource>() || first.Source().As<Products::BuildingSkinSource>();
    // The bet multiplies plain goods, so 5 at a bet of 3 reads as 15. A toy or a look is one of a
    // kind: it isn't multiplied and bears no number.
    const int amount = isUnique ? 1 : first.Count() * betMultiplier;
    icon->SetSprite(BoardThings::PictureOf(first.Clone(amount)));
    count->SetText(isUnique ? "" : RewardAmountText(first.Type(), amount));
}

void BoardStageView::UpdateState(const RollSystem::ICell& cell, bool isRewarded) {
    // A prize already taken counts as nothing, so the field goes back to its default look. Several
    // products show the jackpot state, or the single-prize state where a field has no jackpot
    // object.
    const size_t things = isRewarded ? 0 : cell.products.size();
    const bool isPlain = !cell.isStart && !cell.isBox;
    const auto show = [](const Ref<SceneObject>& state, bool isSeen) {
        if (state) state->SetActive(isSeen);
    };
    show(startState, cell.isStart);
    show(boxState, cell.isBox);
    show(defaultState, isPlain && things == 0);
    show(standOnceState, isPlain && things > 0 && (things == 1 || !jackpotState));
    show(jackpotState, isPlain && things > 1);
}

void BoardStageView::HideReward(bool hide) {
    // Works on opacity alone, apart from the switching on and off in SetData, so neither undoes
    // the other.
    const Ref<engine::CanvasGroup> group = rewardParent->GetOrAdd<engine::CanvasGroup>();
    Tween::Fade(group, hide ? 0.f : 1.f, 0.2f);
}

void DiceTournamentStageView::Describe(ClassInfo<DiceTournamentStageView>& c) {
    c.Base<BoardStageView>();
    FIELDS(c, spendPointsView, dirrection);
}

void DiceTournamentStageView::SpendPassRewards() {
    const Ref<SceneObject> label = &spendPointsView->Object();
    const Ref<engine::RectTransform> place = &spendPointsView->Transform();
    label->SetActive(true);
    // The last run left the label transparent, so it has to be made opaque again. It rises for 0.7
    // seconds and begins to fade at 0.4, to be gone at 0.75.
    spendPointsView->SetColor(spendPointsView->GetColor().WithAlpha(1));
    Tween::MoveAnchored(place, {0, 84}, 0.7f).From(Vector2(0, 42)).Ease(Ease::OutQuad);
    // The label is checked again, as it may be gone by the time the tween ends.
    Tween::Fade(spendPointsView, 0, 0.35f).Delay(0.4f).Finally(this, [label] {
        if (label) label->SetActive(false);
    });
}

void VorudUruzadeStageView::Describe(ClassInfo<VorudUruzadeStageView>& c) {
    c.Base<BoardStageView>();
    FIELDS(c, finishView);
}

void VorudUruzadeStageView::UpdateState(const RollSystem::ICell& cell, bool isRewarded) {
    // The finish object comes on top of whichever state the base has chosen, it doesn't replace
    // it.
    BoardStageView::UpdateState(cell, isRewarded);
    finishView->SetActive(cell.isFinish);
}

// ---- Who goes there

void DicePlayerView::Describe(ClassInfo<DicePlayerView>& c) {
    c.Base<Component>();
    FIELDS(c, turned, animationName, moveEase);
}

void DicePlayerView::Go(Vector3 target, float duration) {
    Tween::Move(&Object(), target, duration).Ease(moveEase).Then(this, [this] {
        if (const auto step = Get<AudioEmitter>()) step->PlayUISound();
    });
}

void DicePlayerView::Move(Vector3 target, float duration, StageDirrection direction, bool) {
    LastMoveDirrection = direction;
    // Compared before Go sets the figure moving. A sideways way of one unit or less keeps the
    // former facing, so that going straight up or down doesn't flip it.
    if (const float way = target.x - Object().Position().x; turned && std::abs(way) > 1)
        turned->SetLocalScale({way < 0 ? -1.f : 1.f, 1, 1});
    if (const auto clips = Get<engine::ClipPlayer>()) {
        clips->Stop();
        clips->Play(animationName);
    }
    Go(target, duration);
}

// The enum counts from 0 and the animator's names from 1, so SIDE_1 gives "1".
static std::string SideName(StageDirrection side) { return std::to_string(int(side) + 1); }

void DicePlayerViewAlpaca::Trigger(const std::string& name) {
    if (const auto animator = Get<engine::Animator>()) animator->SetTrigger(name);
}

void DicePlayerViewAlpaca::Move(Vector3 target, float duration, StageDirrection direction, bool) {
    Go(target, duration);
    // Has to be put together before LastMoveDirrection is overwritten. From SIDE_2 to SIDE_3 it is
    // "turn_side_2_3"; if the animator has no such parameter, "move_side_3" is triggered instead.
    const std::string turn = "turn_side_" + SideName(LastMoveDirrection) + "_" + SideName(direction);
    const auto animator = Get<engine::Animator>();
    const bool turns = direction != LastMoveDirrection && animator && animator->HasParameter(turn);
    LastMoveDirrection = direction;
    Trigger(turns ? turn : "move_side_" + SideName(direction));
}

void DicePlayerViewAlpaca::SetIdle() { Trigger("idle_side_" + SideName(LastMoveDirrection)); }

void DicePlayerViewAlpaca::SetDefaultIdle() {
    LastMoveDirrection = StageDirrection::SIDE_2;
    SetIdle();
}

// ---- Dice

void DiceView::Describe(ClassInfo<DiceView>& c) {
    c.Base<Component>();
    FIELDS(c, face, faces);
}

void DiceView::PlayRoll(int thrown) {
    // A 0 from SplitDice hides the die. Faces count from 1 and sprites from 0; a face without a
    // sprite keeps the former picture, and the throw is still played.
    Object().SetActive(thrown > 0);
    if (thrown < 1) return;
    if (size_t(thrown) <= faces.size()) face->SetSprite(faces[size_t(thrown) - 1]);
    if (const auto clips = Get<engine::ClipPlayer>()) {
        clips->Stop();
        clips->Play("throw");
    }
}

void DiceView::Come() {
    Object().SetActive(true);
    if (const auto clips = Get<engine::ClipPlayer>()) clips->Play("die_comes");
}
