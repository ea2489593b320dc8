/*
 * Fills in the player's order: a crate for each goal, the level's number, and the moves or the
 * time left. The panel clones a crate from its template, gives it its icon, and keeps it in a map
 * by goal id, so that later counts reach the same crate. List fills any other container with such
 * crates and leaves that map alone. Each crate remembers its last numbers, from which RefreshData
 * can write its tag again.
 */
#include "match3/hud/progress_panel.h"

#include "core/game/game_controller.h"
#include "engine/animation/particles.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collecting_progress_data.h"
#include "match3/managers/type_manager.h"

using engine::Ease;
using engine::Tween;

// ---- A goal

void UICollectTaskInfo::Describe(ClassInfo<UICollectTaskInfo>& c) {
    c.Base<Component>();
    FIELDS(c, Icon, SecIcon, TaskText, Counter, checkMark, partEffect);
    c.Field("counterTag", &UICollectTaskInfo::tag);
}

// Three crates fit side by side as they are.
static void FitCrates(SceneObject& row, size_t count) {
    // Beyond three, the row shrinks to the width of 3.2 crates: 4 crates give a scale of 0.8, 8
    // give 0.4.
    const float scale = count > 3 ? 3.2f / float(count) : 1;
    row.SetLocalScale({scale, scale, 1});
}

void UICollectTaskInfo::List(const UICollectTaskInfo& like, SceneObject& container,
                             const std::vector<Match3Engine::CollectingProgressData>& goals,
                             int Match3Engine::CollectingProgressData::*counted) {
    // The old entries go before any clone is made, or the new ones would be found and destroyed
    // too.
    for (const Ref<UICollectTaskInfo>& old : container.GetAllInChildren<UICollectTaskInfo>(true))
        old->Object().DestroyNow();
    for (const Match3Engine::CollectingProgressData& goal : goals) {
        if (goal.id < 0) continue;
        const Ref<UICollectTaskInfo> entry = Clone(like, &container);
        entry->Object().SetActive(true);
        entry->SetIcon(goal.id);
        entry->SetData(goal.*counted, goal.need);
    }
    FitCrates(container, goals.size());
}

void UICollectTaskInfo::SetIcon(int id) {
    const Match3Engine::TaskSprite icon = Match3Engine::Content()->GetTaskIconById(id);
    Icon->SetSprite(icon.sprite);
    SecIcon->SetSprite(icon.secSprite);
}

// With 7 of 10 the tag says 3. At 10, or beyond it, the tag gives way to the check mark, so a
// negative remainder is not shown.
void UICollectTaskInfo::SetData(int count, int need) {
    Count = count;
    Need = need;
    onlyCount = false;
    const bool isMet = count >= need;
    Counter->SetText(isMet ? "" : "<color=#C15A3C>" + engine::AmountText(need - count) + "</color>");
    tag->SetActive(!isMet);
    checkMark->SetActive(isMet); // it has an animation of its own
}

// Need keeps its old value here; onlyCount tells RefreshData not to use it.
void UICollectTaskInfo::SetData(const std::string& task, int count) {
    Count = count;
    onlyCount = true;
    if (TaskText) TaskText->SetText(task);
    Counter->SetText(engine::AmountText(count));
    tag->SetActive(true);
    checkMark->SetActive(false);
}

Vector3 UICollectTaskInfo::GetPos() const { return Icon->Transform().WorldRect().Center(); }

void UICollectTaskInfo::PlayPartEffect() const {
    if (Object().IsActive()) engine::ShowEffect(partEffect, &Object(), GetPos());
}

void UICollectTaskInfo::PlayPulseAnimation() const {
    // A pulse still running is dropped first, so that two don't pull at one scale. Each starts at
    // 1.28 and ends at 1, wherever the last one stopped.
    Tween::Kill(&Icon->Object());
    Tween::Scale(&Icon->Object(), 1, 0.25f).From(Vector3(1.28f, 1.28f, 1)).Ease(Ease::OutQuad);
}

void UICollectTaskInfo::DestroyWithAnim() {
    Tween::Scale(&Object(), 0, 0.3f).Ease(Ease::InBack).Then(this, [this] { Object().Destroy(); });
}

// ---- The panel

void UILevelProgressPanel::Describe(ClassInfo<UILevelProgressPanel>& c) {
    c.Base<Component>();
    FIELDS(c, LevelNumLabel, MovesCountLabel, TimeLeftLabel, infinityIcon, CollectSlotsContainer, CollectSlotTemplate,
           movesCountRoot, movesColor, fewMovesColor);
}

void UILevelProgressPanel::SetLevelNum(int levelNum) {
    Game()->CurrentMatch3Getter()->InitView(infinityIcon, *LevelNumLabel, levelNum);
}

void UILevelProgressPanel::SetSeqLevelNum(int levelNum, int levelCount) {
    LevelNumLabel->SetText(engine::Format("{0}/{1}", levelNum, levelCount));
}

void UILevelProgressPanel::SetMovesCount(int count, bool up) {
    // An unfinished change is brought to its end first, its call included. Otherwise a rise to 10
    // followed quickly by a move to 9 would write the 10 last.
    movesTween.CompleteWithCalls();
    if (!up) return ShowMoves(count);
    SceneObject* label = &MovesCountLabel->Object();
    // The number changes while the label has shrunk to nothing, so the switch itself isn't seen.
    movesTween = Tween::Sequence()
                     .Append(Tween::Scale(label, 0, 0.3f))
                     .Call(this, [this, count] { ShowMoves(count); })
                     .Append(Tween::Scale(label, 1, 0.3f).Ease(Ease::OutBack));
}

void UILevelProgressPanel::ShowMoves(int count) {
    MovesCountLabel->SetText(engine::AmountText(count));
    MovesCountLabel->SetColor(count <= 3 ? fewMovesColor : movesColor);
}

void UILevelProgressPanel::SetTimeLeft(float time) {
    // Time below zero shows as 00:00, and parts of a second are cut off: 75.9 becomes 01:15.
    const int seconds = int(std::max(0.f, time));
    TimeLeftLabel->SetText(engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void UILevelProgressPanel::SetTimeLimitMode(bool enabled) {
    // The labels' parents are switched, so that what surrounds a label goes with it. One of the
    // two is on at a time.
    MovesCountLabel->Object().Parent()->SetActive(!enabled);
    TimeLeftLabel->Object().Parent()->SetActive(enabled);
}

Ref<UICollectTaskInfo> UILevelProgressPanel::AddSlot(int chipId) {
    // The lookup itself makes an empty entry for a new id, and the reference fills it in place. So
    // slots.size() already counts the new crate when the row is fitted.
    Ref<UICollectTaskInfo>& slot = slots[chipId];
    if (slot) return slot;
    slot = Clone(*CollectSlotTemplate, CollectSlotsContainer.Get());
    slot->Object().SetActive(true);
    slot->SetIcon(chipId);
    FitCrates(*CollectSlotsContainer, slots.size());
    return slot;
}

void UILevelProgressPanel::ClearSlots() {
    for (const auto& [id, slot] : slots) {
        if (slots.size() > 1 && Object().IsActive())
            slot->DestroyWithAnim();
        else
            slot->Object().Destroy();
    }
    // The map is emptied while crates may still be shrinking; they destroy themselves when done,
    // and an AddSlot meanwhile makes a new crate.
    slots.clear();
}

void UILevelProgressPanel::PlayParticle() const {
    engine::ShowEffect("sparkle", &Object(), CollectSlotsContainer->Position());
}
