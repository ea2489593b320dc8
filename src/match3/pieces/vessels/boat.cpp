/*
 * Fills a boat with collected chips and then sails it to the end of its way. BoatsMiniLogic feeds
 * the boats, FillIn and OnProccesing show the progress, and OnFilled starts Sail. Sail takes the
 * boat out of its slot, moves it over the cells of GetWay while clearing them, and ends with a
 * blast at the last one.
 */
#include "match3/pieces/vessels/boat.h"

#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/pieces/piece_look.h"
#include "match3/powerups/boost_manager.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Boat::Describe(ClassInfo<Boat>& c) {
    c.Base<Vessel>();
    FIELDS(c, moveSpeed, fillSpeed, moveEase, hull, splashEffect, progressBarSp, barRange);
}

void Boat::SetUp(const CellData& cell) {
    constexpr Side sides[] = {Side::Right, Side::Left, Side::Bottom, Side::Top};
    // boatMoveSide counts from 1, so it must lie between 1 and 4: 1 is right, 4 is top.
    moveSide = sides[cell.boatMoveSide - 1];
    colorId = cell.boatColorId > Constants::BERRY_MAX_ID ? ChipType::Photo : cell.boatColorId;
    ProccesSpeed = fillSpeed;
    SetCapacity(float(cell.boatEnergy));
    // Leftwards the hull is mirrored, since a half turn would put it upside down.
    if (moveSide == Side::Left)
        hull->SetLocalScale({-1, 1, 1});
    else
        hull->SetLocalAngles({0, 0, 90.f * float(Utils::SideOffsetY(moveSide))});
    PieceLook::Show(*this);
    OnProccesing();
}

void Boat::FillIn(float amount) {
    if (!IsAnimationPlaying("Boat")) PlayThenIdle("Boat");
    Vessel::FillIn(amount);
}

void Boat::OnProccesing() {
    if (PoolManager::unseen) return;
    // With barRange from 0.2 to 0.8, a boat that is half full shows 0.5.
    progressBarSp->OwnMaterial()->SetFloat("_Filled",
                                           engine::Lerp(barRange.x, barRange.y, FillingProgress() / Capacity()));
}

Slots Boat::GetWay() const {
    // Sideways it stops short of the cell whose far side has a wall.
    const bool sideways = Utils::SideOffsetX(moveSide);
    Slots way;
    for (Slot* slot = parentSlot->Near(moveSide); slot; slot = slot->Near(moveSide)) {
        if (slot->GetWall(Utils::MirrorSide(moveSide)) || (sideways && slot->GetWall(moveSide))) break;
        way.push_back(slot);
    }
    return way;
}

Routine Boat::Sail() {
    if (!parentSlot) co_return;
    const Hold moving = Session()->animate.Take(), resolving = Session()->matching.Take();
    const Slots way = GetWay();
    // With no way ahead the boat bursts on its own cell.
    const Ref<Slot> last = way.empty() ? parentSlot : way.back();
    // Has to come before ParentRemove, while the boat still has its slot.
    OnClear(); // clears what covers the boat
    destroing = true;
    ParentRemove();
    Object().SetParent(&last->Object());
    ArtRoot()->Raise(50);
    StopAnimAndReset();
    PlaySound(Sound::Crush);
    splashEffect->SetActive(true);

    // Each cell is cleared when the boat reaches the one before it.
    const Vector3 start = Object().LocalPosition();
    const float seconds = float(way.size()) / moveSpeed;
    size_t cleared = 0;
    for (float passed = 0; !way.empty(); passed += Clock::Delta()) {
        const float part = passed < seconds ? Eased(moveEase, passed / seconds) : 1;
        Object().SetLocalPosition(start * (1 - part));
        // With four cells, the first is cleared at part 0 and the second at 0.25, as 1 <= 0.25 *
        // 4. A long frame clears several in one go.
        for (; cleared < way.size() && float(cleared) <= part * float(way.size()); ++cleared) {
            if (way[cleared]->GetChip()) way[cleared]->GetChip()->OnClear();
            way[cleared]->OnClear();
        }
        if (passed >= seconds) break;
        co_await NextFrame();
    }

    Report(ChipType::Boat);
    // Just hidden for now, as the routine needs the boat until the blast is dealt.
    ArtRoot()->SetVisible(false);
    PlayCrushEffect();
    PlaySound(Sound::Match);
    Animations()->Explode(last->Position(), 2.5f, 10, 0.15f);
    co_await Seconds(0.15f);
    for (const SlotDistance& hit : BoostManager::GetExplosionRadial(last->x, last->y, 0)) hit.slot->OnExplode();
    DestroyChip();
}

bool BoatsMiniLogic::ChipCollectHandler(const CollectItemData& data) {
    for (const Ref<Boat>& boat : Board()->GetChips<Boat>())
        if (boat->Wants(data.id)) boat->Feed(data);
    // False even when a boat was fed, unlike the colour bottles, where one bottle takes the chip
    // for itself.
    return false;
}

} // namespace Match3Engine
