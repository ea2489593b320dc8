/*
 * Runs a rainbow from its trigger to its removal. The three ways to fire it pass through Activate,
 * which locks it and reserves its slot, and then start a routine: one strikes the chips of one id,
 * one turns random chips into copies of a bomb and sets them off, one blasts the whole board
 * together with a second rainbow. The first two share WindUp, the strikes and Burst. Holds taken
 * from the session along the way are given back in DestroyChip at the latest, and each routine
 * ends there.
 */
#include "match3/powerups/rainbow.h"

#include "match3/input/booster_visitors.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

// What has to be brought to the bottom doesn't even trade places with a rainbow.
static bool RefusesRainbow(const Slot* slot) {
    return slot && (slot->Holds(Constants::JAM) || slot->Holds(Constants::DUNMARs_CHEST_ITEM));
}

void Rainbow::Describe(ClassInfo<Rainbow>& c) {
    c.Base<Chip>();
    FIELDS(c, LightningBornDelay, LightningLifeTime);
}

void Rainbow::OnCreated() {
    Chip::OnCreated();
    // Activate compares this with the current count: a rainbow made at count 7 stays inert until
    // EventCount has moved on to 8.
    if (Session()) birth = Session()->EventCount;
}

bool Rainbow::Takes(const Chip& chip) {
    return !RefusesRainbow(chip.parentSlot.Get()) &&
           !MechanicsAssistant::IsElementBlocked(chip, MechanicsAssistant::Instance()->rainbowBlockedChips);
}

// ---- Being set off

bool Rainbow::Activate() {
    if (destroing || birth == Session()->EventCount) return false;
    // Without a slot there is nowhere to fire from, so it is simply removed. The false keeps the
    // caller from starting a routine that would need parentSlot.
    if (!parentSlot) {
        DestroyChip();
        return false;
    }
    destroing = lockSwap = lockGravity = true;
    own.Add(parentSlot);
    notJudged = Session()->processing.Take();
    ArtRoot()->Raise(100);
    return true;
}

void Rainbow::ActivateForChipsById(int chipId) {
    if (Activate()) StartRoutine(StrikeColor(chipId));
}

void Rainbow::ActivateForBomb(Bomb& bomb) {
    if (Activate()) StartRoutine(SpreadBomb(&bomb));
}

void Rainbow::ActivateWithRainbow(Rainbow& other) {
    if (!Activate()) return;
    // The partner is activated as well but starts no routine of its own; the one below reports and
    // destroys both.
    other.Activate();
    StartRoutine(RainbowMixExposionRoutine(&other));
}

bool Rainbow::DoClear() {
    int counts[ChipType::Nut + 1] = {};
    // The id is the index into counts. The cast to size_t turns a negative id into a huge number,
    // so one comparison rejects both ends. Of equal counts max_element takes the first: eight
    // chips each of ids 1 and 3 give 1.
    for (const Ref<Chip>& chip : Board()->allChips)
        if (chip && chip->parentSlot && size_t(chip->id) < std::size(counts)) ++counts[chip->id];
    ActivateForChipsById(int(std::ranges::max_element(counts) - counts));
    return true;
}

void Rainbow::OnRocketHit() {
    if (GetFirstAbility())
        Chip::OnRocketHit();
    else
        OnClear();
}

void Rainbow::DestroyLikeBomb() {
    if (destroing) return;
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    if (Logic()) Logic()->CollectEnergy(1, *this);
    Announce();
    DestroyChip();
}

void Rainbow::DestroyChip() {
    // Holds are released whether or not they were ever taken: DestroyLikeBomb gets here without
    // Activate, and SpreadBomb has given two of them back already. One that stayed behind would
    // keep the session occupied by a rainbow that is gone.
    own.Release();
    for (Hold* hold : {&notJudged, &animating, &resolving}) hold->Release();
    Chip::DestroyChip();
    OnRainbowDestroy.RaiseOnce();
}

// ---- Firing

Routine Rainbow::StrikeColor(int chipId) {
    co_await WindUp();
    // A top ability of priority 1 or more shields the slot, whatever lies under it. A slot without
    // a chip counts only when its ability wants this colour, and a chip whose slot has waitChip
    // set is passed over.
    Slots targets = FieldAssistant::GetSlotlist(Board()->allSlots, [chipId](Slot& slot) {
        const Ref<Ability> top = slot.GetFirstSlotAbility();
        if (top && top->priority >= 1) return false;
        if (!slot.GetChip()) return top && top->WantedColor() == chipId;
        return slot.GetChip()->id == chipId && !slot.waitChip;
    });
    SortByAngle(targets);
    ShotSound(Constants::RAINBOW_COLLECT_TILES_SOUND);
    std::vector<Ref<Chip>> trembling;
    for (Ref<Slot>& target : targets) {
        // Remembered by chip and not by slot, because those that outlive the strike have to be
        // calmed again at the end.
        trembling.push_back(target->GetChip());
        Defeat(*target);
        StrikeLightning(target->Position());
        co_await Seconds(LightningBornDelay);
        // A snail takes the blow for the fruit under it.
        if (const Ref<Ability> snail = target->GetChip() ? target->GetChip()->GetAbility(Constants::SNAIL) : nullptr) {
            snail->OnExplode();
            // An emptied entry is skipped when the targets are matched below, so the fruit isn't
            // hit a second time in the same strike.
            target = nullptr;
        }
    }
    co_await Burst();

    targets.push_back(parentSlot);
    for (const Ref<Slot>& target : targets)
        if (target) target->ProcessMatch(true);
    // Survivors are still in the defeat clip that Defeat started, the fruit from under a snail
    // among them. They go back to idle here.
    for (const Ref<Chip>& chip : trembling) {
        if (!chip || !chip->IsAnimationPlaying(Constants::CHIP_DEFEAT_ANIM)) continue;
        chip->PlayThenIdle(Constants::CHIP_BUMPDOWN_ANIM);
    }
    if (parentSlot) parentSlot->ProcessMatchNear(id);
    DestroyChip();
}

Routine Rainbow::SpreadBomb(Ref<Bomb> bomb) {
    // Kind, rockets and number of copies are read before the first wait, because the bomb may be
    // gone after it. The copies can then still be made, and the bomb itself joins them only if it
    // still has a slot.
    const std::string kind = bomb->GetMechSettingsName();
    const int rockets = bomb.As<BombRocket>() ? bomb.As<BombRocket>()->rocketCount : 0;
    const int copies = bomb->mixBombRange.GetRandom();
    co_await WindUp();

    Slots candidates = FieldAssistant::GetSlotlist(
        Board()->allSlots, [](Slot& slot) { return Logic()->RandomSlotForBombCondition(slot); });
    Slots slots; // nothing moves while the rainbow is at work
    if (bomb && bomb->parentSlot) slots.push_back(bomb->parentSlot);
    // Ends early when the candidates run out: with 5 copies wanted and 3 slots to choose from, 3
    // are made.
    for (int i = 0; i < copies && !candidates.empty(); ++i) {
        slots.push_back(Chance::Take(candidates));
        const Ref<Bomb> copy = Board()->ReplaceChip(*slots.back(), kind).As<Bomb>();
        copy->Energy = 0;
        // A copy can't be swapped away before its turn comes; the last loop unlocks it just before
        // it is matched.
        copy->lockSwap = true;
        copy->DoHighlight(0.1f, 0);
        if (rockets) copy.As<BombRocket>()->Initialize(rockets);
        // A draw of zero leaves a line copy in its starting direction and any other turns it, so
        // the copies can fire both ways.
        if (const Ref<LineBomb> line = copy.As<LineBomb>(); line && Chance::Range(0, 2)) line->ChangeLineExplosion(0);
        StrikeLightning(copy->Position());
        co_await Seconds(0.1f);
    }
    ++Session()->EventCount;
    SortByAngle(slots);
    ShotSound(Constants::RAINBOW_COLLECT_TILES_SOUND);
    std::vector<Ref<Bomb>> bombs;
    for (const Ref<Slot>& slot : slots) {
        bombs.push_back(slot->GetChip<Bomb>());
        Defeat(*slot);
        co_await Seconds(LightningBornDelay);
    }
    co_await Burst();
    // WindUp took these two only after its own wait on CanIWait. They are given back before the
    // loop below waits on it again.
    animating.Release();
    resolving.Release();

    // In two rounds, with a refill between them.
    const size_t groupSize = std::max<size_t>(bombs.size() / 2, 1);
    // Six bombs give a groupSize of 3 and a wait after the third and the sixth; with seven it is
    // also 3, and the last one goes off after the second wait. Only bombs still in a slot count
    // towards lit, so those caught in an earlier blast don't use up a place. The floor of 1 keeps
    // the remainder defined for a single bomb.
    for (size_t i = 0, lit = 0; i < bombs.size(); ++i) {
        if (!bombs[i] || !bombs[i]->parentSlot) continue;
        bombs[i]->lockSwap = false;
        bombs[i]->DoUnHighlight(0.2f, 0.1f);
        bombs[i]->parentSlot->ProcessMatch(true, true);
        if (++lit % groupSize == 0) co_await Until([] { return Session()->CanIWait(); });
    }
    if (parentSlot) parentSlot->ProcessMatchNear(id);
    DestroyChip();
}

Routine Rainbow::RainbowMixExposionRoutine(Ref<Rainbow> other) {
    animating = Session()->animate.Take();
    resolving = Session()->matching.Take();
    const Point a = parentSlot->Cell(), b = other->parentSlot->Cell(), middle{(a.X + b.X) / 2, (a.Y + b.Y) / 2};
    const Vector3 between = (Position() + other->Position()) / 2;
    ArtRoot()->SetVisible(false);
    other->ArtRoot()->SetVisible(false);
    if (const Ref<EffectBase> dance = Mechanic()->GetEffect(Constants::MIX_RAINBOWS_EFFECT, nullptr, between)) {
        dance->Object().SetLocalAngles({0, 0, a.Y == b.Y ? 0.f : 90.f});
        ShotSound(Constants::RAINBOW_COLLECT_TILES_SOUND);
        co_await Seconds(1.8f);
    }
    PlaySound(Sound::Crush);
    Animations()->Explode(between, float(std::max(Board()->FieldWidth(), Board()->FieldHeight())) * 0.6f, 20, 0.3f);

    Slots slots = Board()->allSlots;
    std::ranges::stable_sort(slots, {}, [middle](const Ref<Slot>& slot) {
        const Point away = slot->Cell() - middle;
        return away.X * away.X + away.Y * away.Y;
    });
    int reached = 1;
    // Slots are hit in order of their distance from the middle. The first slot of each larger ring
    // around b brings a short pause, which makes the blast spread as a wave. With b at the centre
    // of a 9 by 9 board the rings go up to 4, so there are at most three pauses.
    for (const Ref<Slot>& slot : slots) {
        slot->OnExplode();
        const int ring = std::max(std::abs(slot->x - b.X), std::abs(slot->y - b.Y));
        if (ring <= reached) continue;
        reached = ring;
        co_await Seconds(0.03f);
    }
    ReportSimply();
    // The blast has hit the partner's slot too, so it may no longer exist.
    if (other) {
        other->ReportSimply();
        other->DestroyChip();
    }
    DestroyChip();
}

// ---- The steps that they share

Routine Rainbow::WindUp() {
    PlayAnimation("Spin");
    co_await Until([] { return Session()->CanIWait(); });
    animating = Session()->animate.Take();
    resolving = Session()->matching.Take();
    matching = true;
}

// From straight below it to straight above.
void Rainbow::SortByAngle(Slots& slots) const {
    // The absolute value folds left and right together: slots at 90 and -90 degrees both get the
    // key 90. Keys are whole degrees and the sort is stable, so such slots keep the order they
    // came in.
    std::ranges::stable_sort(slots, std::greater(), [this](const Ref<Slot>& slot) {
        return int(std::abs(Utils::AngleOf({float(slot->x - X()), float(slot->y - Y())})));
    });
}

void Rainbow::StrikeLightning(Vector3 target) const {
    if (const auto lightning = PoolManager::RainbowLightning_Pool.Play(Position()).As<SmoothLightning>())
        lightning->Strike(target, LightningLifeTime);
}

void Rainbow::Defeat(Slot& slot) {
    defeatEffects.push_back(PoolManager::RainbowChipsDefeatEffect_Pool.Play(slot.Position()));
    if (slot.GetChip()) slot.GetChip()->PlayAnimation(Constants::CHIP_DEFEAT_ANIM);
}

Routine Rainbow::Burst() {
    if (Logic()) Logic()->CollectEnergy(1, *this);
    Announce();
    ReportSimply();
    // As long as one lightning lives, so the last one has run its time before the rainbow
    // vanishes.
    co_await Seconds(LightningLifeTime);
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    ArtRoot()->SetVisible(false);
    // The member is emptied before the loop starts, so no effect is despawned twice.
    for (const Ref<EffectBase>& effect : std::exchange(defeatEffects, {}))
        if (effect) effect->Despawn();
}

void Rainbow::Announce() {
    EventManager::Call<IMatch3RainbowHandler>([this](auto& handler) { handler.OnRainbowCollect(*this); });
}

void Rainbow::ReportSimply() const {
    CollectItemData item = ItemFor(ChipType::FruitMix);
    item.simple = true;
    if (Logic()) Logic()->Collect(item);
}

// ---- Touches

bool Rainbow::OnDefaultClick(const Ref<Slot>& selected) { return !RefusesRainbow(selected.Get()); }
bool Rainbow::OnSwapBoosterSwap(Side swapSide) { return !parentSlot || !RefusesRainbow(parentSlot->Near(swapSide)); }

void Rainbow::OnHammerClick(HammerHandlerVisitor& visitor) {
    if (!destroing) visitor.ApplyHammer(*this, [this] { return DoClear(); });
}

} // namespace Match3Engine
