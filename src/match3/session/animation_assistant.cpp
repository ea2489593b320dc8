/*
 * Moves chips about the board and settles what comes of it. A swap passes the checks in SwapChipTo
 * and then runs as a routine: Resolve exchanges the two chips, tries a mix, a bomb and a match in
 * that order, and swaps back when none applies. OnMatch either crushes matched chips where they
 * are or draws them together into a new power-up. While swaps and collapses run, they hold the
 * session's animate and matching and reserve their slots. The rest gives chips impulses from
 * blasts and flies objects to a place.
 */
#include "match3/session/animation_assistant.h"

#include "match3/board/field_assistant.h"
#include "match3/board/gravity.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/boost_manager.h"
#include "match3/powerups/line_bomb.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

using engine::Axis;
using engine::Ease;
using engine::Tween;

void AnimationAssistant::Describe(ClassInfo<AnimationAssistant>& c) {
    c.Base<Component>();
    FIELDS(c, collectChipFlyCurve, rainbowXFlyCurve, rainbowYFlyCurve, swapDuration);
}

// ---- Swaps

void AnimationAssistant::SwapChipTo(Chip& swappedChip, Side swapSide, const Action<>& onSuccessAction,
                                    const Action<>& onFailAction) {
    const SessionAssistant& session = *Session();
    // These refusals are silent, while a blocked chip, slot or wall below answers the player with
    // a sound and a clip. A swap still being resolved holds matching, so a second one is turned
    // down here.
    if (!session.isPlaying || session.shuffling || session.matching.Any() || !swappedChip.parentSlot)
        return onFailAction();
    const Slot& from = *swappedChip.parentSlot;
    const Slot* to = from.Near(swapSide);
    if (from.GetWall(swapSide) || !swappedChip.SwapUnlocked() || !from.SwapUnlocked() || !to || !to->SwapUnlocked() ||
        (to->GetChip() && !to->GetChip()->SwapUnlocked())) {
        FakeSwapHandler(swappedChip, swapSide);
        return onFailAction();
    }
    if (!CanSwap(swappedChip, swapSide)) return onFailAction();
    Board()->Run(SwapRoutine(&swappedChip, swapSide, onSuccessAction));
}

bool AnimationAssistant::CanSwap(Chip& chip, Side side) const {
    // The chip must have a slot with a neighbour on that side; SwapChipTo has made sure of both
    // before it asks.
    const Slot& to = *chip.parentSlot->Near(side);
    if (!chip.CanInteract()) return false;
    if (!to.GetChip()) return !FieldAssistant::IsSlotLocked(to);
    return to.GetChip()->CanInteract() && (!SwapChecker || SwapChecker(chip, *to.GetChip()));
}

void AnimationAssistant::FakeSwapHandler(Chip& chip, Side side) {
    // The value of Side is the index, so the clips must stand in the order of that enum. The
    // comparison with Side::Left keeps larger values out of the table.
    constexpr const char* clips[] = {"", "ChipMatchFailUp", "ChipMatchFailDown", "ChipMatchFailRight",
                                     "ChipMatchFailLeft"};
    if (chip.LockSwap()) return;
    ShotSound(Constants::CANT_MOVE_SOUND);
    chip.PlayThenIdle(side <= Side::Left ? clips[int(side)] : "");
}

Routine AnimationAssistant::SwapRoutine(Ref<Chip> a, Side side, Action<> callback) {
    {
        // The inner block ends both holds before the callback runs. Otherwise a swap started from
        // the callback would be refused by SwapChipTo.
        const Hold moving = Session()->animate.Take(), matching = Session()->matching.Take();
        co_await Resolve(a, side);
    }
    // Runs once Resolve is over, also when the chips were swapped back.
    callback();
}

Routine AnimationAssistant::Resolve(Ref<Chip> a, Side side) {
    SessionAssistant& session = *Session();
    Slot &from = *a->parentSlot, &to = *from.Near(side);
    const Ref<Chip> b = to.GetChip();
    // Settled before the exchange changes what the slots hold: an empty target cell makes this a
    // move and not a swap.
    const bool isMove = !b, forced = forceSwap;
    a->PlayThenIdle("ChipMatchVertical_T");
    if (b) b->PlayThenIdle("ChipMatchVertical_D");
    if (const Ref<EffectBase> trail = PoolManager::MatchEffect_Pool.Play(from.Position()))
        trail->Object().SetLocalAngles({0, 0, Utils::AngleOf(Utils::SideVector(side)) + 90});
    co_await Exchange(from, to);

    // A blast that was under way may have taken one of them meanwhile.
    const auto isIn = [](const Ref<Chip>& chip, const Slot& slot) {
        return chip && slot.GetChip() == chip && chip->CanInteract();
    };
    const bool intact = isIn(a, to) && (isMove ? !from.GetChip() : isIn(b, from));
    // A mix takes the pair over, and the routine ends without the count at the bottom. It needs
    // both chips in their new places, so a move or a forced swap is never tried as one.
    if (intact && !isMove && !forced && session.Act([&] { return BoostManager::MixPowerups(*a, *b); })) co_return;
    // A bomb pushed into an empty cell goes off without needing a match. The event count rises
    // before it does and again at the end of the routine.
    const auto bombMoves = [&] {
        const Ref<Bomb> bomb = a.As<Bomb>();
        if (!bomb || !intact || !isMove) return false;
        ++session.EventCount;
        bomb->ActivatePowerupNow();
        return true;
    };
    // A forced swap passes even when neither slot has a solution, and so is not taken back.
    const auto matches = [&] { return forced || ReadySolution(from) || ReadySolution(to); };
    if (session.Act(bombMoves, forced)) {
    } else if (session.Act(matches, forced)) { // first, since every move turns the line bombs that are there already
        ShotSound(Constants::SWAP_SUCCESS_SOUND);
        // Each slot is asked anew in its turn, so the second answer fits the board that the first
        // match has left.
        for (const Slot* slot : {&from, &to})
            if (std::optional<Solution> solution = ReadySolution(*slot)) session.MatchSolution(std::move(*solution));
    } else if (intact) {
        // Only an intact pair goes back. If a blast has taken a chip, the rest stays where it is.
        ShotSound(Constants::CANT_MOVE_SOUND);
        co_await Exchange(to, from);
        const Vector3 onwards = Utils::SideVector(side) * 1.8f; // so far the pieces swing past their places
        if (a) a->AddImpulse(-onwards, 0, 10);
        if (b) b->AddImpulse(onwards, 0, 10);
    }
    ++session.EventCount;
    // After a swap back the chip is in its old cell again, so only a move that held, or a chip
    // lost on the way, reports the cell as emptied.
    if (isMove && !from.GetChip()) from.OnChipRemoved.Raise();
}

// The chip of `from` passes in front of the other.
Routine AnimationAssistant::Exchange(Slot& from, Slot& to) {
    SlotReservation reserved;
    reserved.Add(&from);
    reserved.Add(&to);
    const Ref<Chip> chips[] = {from.GetChip(), to.GetChip()};
    // The slots change hands at once and only the pictures lag behind. From here on the local
    // position is the distance still to go to the new cell, and it shrinks to zero.
    to.SetChip(chips[0]);
    if (chips[1]) from.SetChip(chips[1]);
    Vector3 starts[2];
    for (int i = 0; i < 2; ++i) {
        if (!chips[i]) continue;
        chips[i]->matching = true;
        starts[i] = chips[i]->Object().LocalPosition();
    }
    if (chips[0]->ArtRoot()) chips[0]->ArtRoot()->Raise(1);
    for (float progress = Clock::Delta();; progress += Clock::Delta()) {
        // With a swapDuration of 0.2, a progress of 0.05 leaves three quarters of the way. Past
        // the end the factor is held at 0, and the position is set before the loop breaks, so the
        // chip lands exactly in its cell.
        for (int i = 0; i < 2; ++i)
            if (chips[i]) chips[i]->Object().SetLocalPosition(starts[i] * std::max(0.f, 1 - progress / swapDuration));
        if (progress >= swapDuration) break;
        co_await NextFrame();
    }
    if (chips[0] && chips[0]->ArtRoot()) chips[0]->ArtRoot()->Raise(-1);
    for (const Ref<Chip>& chip : chips) {
        if (!chip || chip->destroing) continue;
        chip->movementID = Session()->GetMovementID();
        const Ref<Bomb> bomb = chip.As<Bomb>();
        // A bomb that is exploding by now keeps the flag; for other chips it is cleared.
        chip->matching = bomb && bomb->IsExploding();
    }
}

void AnimationAssistant::SwapTwoItemNowForShuffle(const Ref<Chip>& a, const Ref<Chip>& b) {
    if (!a || !b || a == b || !a->parentSlot || !b->parentSlot) return;
    // Both slots are noted first, because the first SetChip already gives a another parentSlot.
    const Ref<Slot> ofA = a->parentSlot, ofB = b->parentSlot;
    ofB->SetChip(a);
    ofA->SetChip(b);
    a->movementID = Session()->GetMovementID();
    b->movementID = Session()->GetMovementID();
}

// ---- Matches

void AnimationAssistant::OnMatch(const std::vector<Ref<Chip>>& chips, int radius, int x, int y, bool isRocket) {
    // The push comes before the crushing, because it finds the neighbours through each chip's
    // slot.
    AddImpulsOnMatch(chips);
    // A negative radius means that no power-up is born from this match.
    if (radius >= 0) {
        Board()->Run(CollapseChipsToBomb(radius, Board()->GetSlot(x, y), chips, isRocket));
        return;
    }
    for (const Ref<Chip>& chip : chips)
        if (chip && chip->parentSlot) chip->parentSlot->ProcessMatch(true, true);
}

void AnimationAssistant::AddImpulsOnMatch(const std::vector<Ref<Chip>>& chips) {
    // Each chip must still be in a slot here. Neighbours that belong to the match themselves are
    // not pushed.
    for (const Ref<Chip>& chip : chips)
        for (const Side side : Utils::straightSides) {
            const Slot* near = chip->parentSlot->Near(side);
            if (near && near->GetChip() && !std::ranges::count(chips, near->GetChip()))
                near->GetChip()->AddImpulse(Utils::SideVector(side) * 1.5f, 0.1f, 6);
        }
}

Routine AnimationAssistant::CollapseChipsToBomb(int radius, Ref<Slot> target, std::vector<Ref<Chip>> chips,
                                                bool isRocket) {
    const Hold moving = Session()->animate.Take(), matching = Session()->matching.Take();
    // Phones are charged where they are, and make no room.
    const bool targetIsPhone = target->Holds(Constants::CELLPHONE);
    // Chips that are null or without a slot count as phones too, so that a single erase drops them
    // along with the real ones.
    const auto isPhone = [](const Ref<Chip>& chip) {
        return !chip || !chip->parentSlot || chip->Is(Constants::CELLPHONE);
    };
    for (const Ref<Chip>& chip : chips)
        if (chip && chip->parentSlot && isPhone(chip)) chip->parentSlot->ProcessMatch(true, true);
    std::erase_if(chips, isPhone);
    // A phone keeps its cell, so the power-up is born in the cell of one of the other matched
    // chips.
    if (targetIsPhone && !chips.empty()) target = Chance::Pick(chips)->parentSlot;

    SlotReservation reserved;
    reserved.Add(target);
    std::vector<Point> cells;
    float longest = 0;
    for (const Ref<Chip>& chip : chips) {
        if (!chip || !chip->parentSlot) continue;
        // Noted before ProcessMatch can take the chip out of its slot; the direction of a line
        // bomb is worked out from these cells later.
        cells.push_back(chip->parentSlot->Cell());
        // The flight covers 7 units a second, so a chip 3.5 units away needs half a second. Chips
        // locked against swapping don't lengthen the final wait.
        const float seconds = (chip->Position() - target->Position()).Length() / 7;
        if (!chip->LockSwap()) longest = std::max(longest, seconds);
        // Set before the match so that it already holds while the chip is crushed. Chips that
        // survive get it cleared at the end.
        chip->collapseToPowerup = true;
        chip->parentSlot->ProcessMatch(true, true);
        // What outlives the match stays in its cell.
        if (chip && chip->destroing) Tween::Move(&chip->Object(), target->Position(), seconds).Ease(Ease::Linear);
    }
    if (target->GetChip()) target->GetChip()->OnClear();

    const std::string name = isRocket ? Constants::BOMB_ROCKET
                                      : Constants::BOMB + std::to_string(std::min(radius, Constants::BOMB_MAX_RADIUS));
    const Ref<Chip> born = Board()->ReplaceChip(*target, name);
    if (const Ref<BombRocket> rocket = born.As<BombRocket>()) {
        rocket->Radius = radius;
        // One rocket more than the radius: a radius of 2 gives three.
        rocket->Initialize(radius + 1);
    }
    // A line bomb is born vertical, so a single turn makes it horizontal.
    if (const Ref<LineBomb> line = born.As<LineBomb>(); line && GetLineExplosionForBomb_R0(cells))
        line->ChangeLineExplosion(0);
    PoolManager::BombAppearEffect_Pool.Play(target->Position());

    co_await Seconds(longest + 0.01f);
    for (const Ref<Chip>& chip : chips)
        if (chip && !chip->destroing) chip->collapseToPowerup = false;
}

// Compares each cell with the one before it, so the order of the list matters. The cells (2,5),
// (3,5), (4,5) give two steps along a row and none along a column, hence true. A tie or a single
// cell gives false and leaves the bomb vertical.
bool AnimationAssistant::GetLineExplosionForBomb_R0(const std::vector<Point>& cells) {
    int rows = 0, columns = 0;
    for (size_t i = 1; i < cells.size(); ++i) {
        if (cells[i].X == cells[i - 1].X)
            ++columns;
        else if (cells[i].Y == cells[i - 1].Y)
            ++rows;
    }
    return rows > columns;
}

// ---- Shocks

void AnimationAssistant::Explode(Vector3 center, float radius, float force, float delay) {
    if (PoolManager::unseen) return;
    FieldCamera::Instance()->Shake(radius * force / 600);
    // Chips beyond the radius have to be left out here: AddImpulseToChip squares the nearness, so
    // a negative value would push them as well.
    for (const Ref<Chip>& chip : Board()->allChips)
        if (chip && chip->parentSlot && (chip->Position() - center).Length() <= radius)
            AddImpulseToChip(*chip, center, center, radius, force, delay);
}

void AnimationAssistant::ExplodeLine(const Slot& origin, std::span<const SlotDistance> slots, bool isHor, float radius,
                                     float force, float delay) {
    if (PoolManager::unseen) return;
    FieldCamera::Instance()->Shake(0.05f);
    const auto pushBeside = [&](const Slot& slot) {
        // Reaches one and two cells to either side of the line: up and down for a horizontal
        // blast, left and right for a vertical one.
        for (const int away : {-1, 1, -2, 2}) {
            const Ref<Slot> beside = Board()->GetSlot(slot.x + (isHor ? 0 : away), slot.y + (isHor ? away : 0));
            if (beside && beside->GetChip())
                AddImpulseToChip(*beside->GetChip(), slot.Position(), origin.Position(), radius, force, delay);
        }
    };
    pushBeside(origin);
    for (const SlotDistance& entry : slots) pushBeside(*entry.slot);
}

void AnimationAssistant::AddImpulseToChip(Chip& chip, Vector3 center, Vector3 expCenter, float radius, float force,
                                          float delay) {
    const Vector3 away = chip.Position() - center;
    // Falls from 1 at the centre to 0 at the edge. With radius 4, force 20 and a chip 2 away it is
    // 0.5, and the push is 2 * 20 * 0.25 = 10. The delay grows with the distance from expCenter,
    // so the shock travels outwards. A chip right at the centre gets no push, and the radius must
    // not be zero.
    const float nearness = (radius - away.Length()) / radius;
    chip.AddImpulse(away * (force * nearness * nearness), (chip.Position() - expCenter).Length() / radius * delay, 6);
}

void AnimationAssistant::ShowGravitySideAnimation() {
    for (const Ref<Slot>& first : Board()->allSlots) {
        // A stream of chips starts at a generator or at a portal; other slots are reached only
        // through the map of one of these.
        Ref<IGenerator> generator = first->Get<SlotGenerator>();
        if (!generator) generator = first->GetSubstrate<IPortal>();
        if (!generator) continue;
        float delay = 0;
        for (const Ref<Slot>& slot : generator->GetGravityMap()) {
            if (slot->GetChip()) slot->GetChip()->AddImpulse(Utils::SideVector(slot->gravitySide) * 2, delay, 12);
            slot->DoHighlight(0.2f, delay);
            slot->DoUnHighlight(0.4f, delay + 0.3f);
            // Each slot follows 0.05 seconds after the one before, so the light runs along the
            // stream: the third lights up at 0.1 and starts to fade at 0.4.
            delay += 0.05f;
        }
    }
}

// ---- Flights

float AnimationAssistant::CollectElemFlyTo(const Ref<SceneObject>& elem, Vector3 pos, Vector3 punchVec, float rotate,
                                           float startScale, float upScale, float endScale, bool fade, float speed) {
    // The random factor spreads out the arrivals of objects sent off together: 10 units at speed
    // 10 take between 0.8 and 1 second.
    const float seconds = (elem->Position() - pos).Length() / speed * Chance::Range(0.8f, 1.f);
    if (startScale != 0) elem->SetLocalScale({startScale, startScale, startScale});
    const Tween flight = Tween::Sequence().Target(elem.Get()).Wait(0.1f);
    flight.Append(Tween::Move(elem, elem->Position() + punchVec, 0.5f).Ease(Ease::OutCirc))
        .Join(Tween::Scale(elem, upScale, 0.5f).Ease(Ease::OutCirc));
    if (rotate != 0) flight.Join(Tween::Rotate(elem, {0, 0, rotate}, 0.5f).Ease(Ease::OutCirc));
    // X and Y are separate tweens, and Y may finish up to 15 percent sooner, which bends the path
    // and makes it vary.
    flight.Append(Tween::Move(elem, pos, seconds).Only(Axis::X).Ease(collectChipFlyCurve))
        .Join(Tween::Move(elem, pos, seconds * Random::Range(0.85f, 1.f)).Only(Axis::Y).Ease(collectChipFlyCurve))
        .Join(Tween::Scale(elem, endScale, seconds).Ease(Ease::Linear));
    const Ref<engine::SpriteRenderer> look = fade ? elem->GetInChildren<engine::SpriteRenderer>() : nullptr;
    if (look)
        flight.Append(Tween::Fade(look, 0, 0.1f).Ease(Ease::Linear));
    else
        flight.Wait(0.1f);
    // The wait, the punch, the flight and the ending add up: with a flight of 0.9 seconds it is
    // 0.1 + 0.5 + 0.9 + 0.1 = 1.6. Both endings last 0.1, so fading doesn't change the result.
    return float(flight.Duration());
}

float AnimationAssistant::NewRainbowFlyTo(const Ref<SceneObject>& elem, Vector3 pos, float startScale, float endScale,
                                          float flySpeed) {
    // There is no wait or punch here, so the returned time is that of the flight alone.
    const float seconds = (elem->Position() - pos).Length() / flySpeed;
    if (startScale != 0) elem->SetLocalScale({startScale, startScale, startScale});
    Tween::Move(elem, pos, seconds).Only(Axis::X).Ease(rainbowXFlyCurve);
    Tween::Move(elem, pos, seconds).Only(Axis::Y).Ease(rainbowYFlyCurve);
    Tween::Scale(elem, endScale, seconds).Ease(Ease::Linear);
    return seconds;
}

void AnimationAssistant::MoveTile(const Ref<SceneObject>& tile, const Slot& toSlot, float duration,
                                  const Action<>& callback) {
    // The lambda captures nothing and takes all it needs by value. Parameters are kept with the
    // coroutine, whereas captures would go with the temporary lambda while the routine is still
    // running.
    Board()->Run([](Ref<SceneObject> tile, Ref<const Slot> to, float duration, Action<> callback) -> Routine {
        // From the slot's point of view, since the whole board may slide meanwhile.
        const Vector3 start = tile->Position() - to->Position();
        // A duration of zero skips the loop, and with it the division, and the tile goes straight
        // to the slot.
        for (float progress = 0; tile && progress < duration; progress += Clock::Delta()) {
            tile->SetPosition(to->Position() + start * (1 - progress / duration));
            co_await NextFrame();
        }
        if (tile) tile->SetPosition(to->Position());
        // Called even if the tile was destroyed on the way, so a caller that waits for it isn't
        // left hanging.
        callback();
    }(tile, &toSlot, duration, callback));
}

} // namespace Match3Engine
