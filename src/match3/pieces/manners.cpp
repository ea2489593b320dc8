/*
 * Helpers shared by the pieces: a limit of one hit per event, changes to goals and their panel,
 * and routines that move a piece or see it off. The routines run over several frames, so what they
 * refer to has to outlive them.
 */
#include "match3/pieces/manners.h"

#include "match3/board/slot.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// The old stamp is compared while the new one is stored: with stamp 7 in event 8 it answers true,
// and asked again in that event false.
bool OncePerEvent::Take() { return std::exchange(stamp, Session()->EventCount) != Session()->EventCount; }

// ---- Goals

bool ReportAsIcon(const Piece& piece, int goalId, Vector3 offset) {
    CollectItemData data = piece.ItemFor(goalId);
    data.item = nullptr;
    data.bornPos += offset;
    return Logic() && Logic()->Collect(data);
}

void ShowStep(int goalId) {
    const Ref<HUDController> hud = HUDController::Current();
    const Ref<UICollectTaskInfo> crate = hud ? hud->GetCollectPanelSlot(goalId) : nullptr;
    if (!crate) return;
    Logic()->UpdateCollectingDataInHUD();
    crate->PlayPulseAnimation();
}

void RaiseGoal(int goalId, int by) {
    CollectingProgressData* const goal = Logic()->GetCollectingProgressData(goalId);
    if (!goal) return;
    goal->need += by;
    Logic()->UpdateCollectingDataInHUD();
}

int StillWanted(int goalId, int onBoard) {
    const CollectingProgressData* goal = Logic()->GetCollectingProgressData(goalId);
    // With 10 needed, 4 collected and 3 on the board this gives 3; it drops below zero when the
    // board has more than enough.
    return goal ? goal->need - goal->collectedNow - onBoard : std::numeric_limits<int>::max();
}

// ---- Movement

Routine Glide(SceneObject* object, float seconds, engine::Ease ease, float bow) {
    // The vector lives in this routine's frame, since GlideAll holds it by reference for as long
    // as it runs.
    const std::vector<Ref<SceneObject>> one(1, object);
    co_await GlideAll(one, seconds, ease, bow);
}

Routine GlideAll(const std::vector<Ref<SceneObject>>& objects, float seconds, engine::Ease ease, float bow) {
    std::vector<Vector3> starts;
    // Null entries keep their place, so `starts` and `objects` share an index.
    for (const Ref<SceneObject>& object : objects) starts.push_back(object ? object->LocalPosition() : Vector3());
    for (float passed = 0; passed < seconds;) {
        co_await NextFrame();
        passed += Clock::Delta();
        const float part = passed < seconds ? Eased(ease, passed / seconds) : 1;
        // Each one slides to local zero. Halfway, 4 * 0.5 * 0.5 is 1, so the lift there is `bow`
        // times the length of the way.
        for (size_t i = 0; i < objects.size(); ++i)
            if (objects[i])
                objects[i]->SetLocalPosition(starts[i] * (1 - part) +
                                             Vector3(0, starts[i].Length() * bow * 4 * part * (1 - part)));
    }
    for (const Ref<SceneObject>& object : objects)
        if (object) object->SetLocalPosition({});
}

float PlayWithCovers(Piece& piece, std::string_view clip) {
    if (const auto* root = dynamic_cast<AbilityRoot*>(&piece))
        for (const Ref<Ability>& cover : root->GetAbilities()) cover->PlayAnimation(clip);
    piece.PlayAnimation(clip);
    return piece.GetAnimationLength(clip);
}

static Routine LeaveRoutine(Chip& chip, float seconds) {
    const Hold notJudged = Session()->processing.Take();
    co_await Seconds(seconds);
    chip.DestroyChip();
}

void LeaveAfter(Chip& chip, std::string_view clip, float linger) {
    // `destroing` turns away hits that check it, and `lockGravity` keeps the chip from falling out
    // of its slot during the clip.
    chip.destroing = chip.lockGravity = true;
    chip.PlayAnimation(clip);
    chip.StartRoutine(LeaveRoutine(chip, chip.GetAnimationLength(clip) + linger));
}

float GravityAngle(const Slot& slot) {
    constexpr float bySide[] = {0, 180, 0, 90, 270};
    return bySide[int(slot.gravitySide)];
}

} // namespace Match3Engine
