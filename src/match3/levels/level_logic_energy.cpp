// Blasts fill the vase, and a full vase sends a rainbow onto the board. Blasts of one move that follow each other
// closely are a chain, which gives more.
#include "match3/board/field_assistant.h"
#include "match3/hud/energy_bar.h"
#include "match3/hud/hud_controller.h"
#include "match3/levels/level_logic.h"
#include "match3/looks/art_root.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "match3/statistics/level_analytics.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

// Null without a HUD. It is asked anew at each use, because the HUD can go away while a routine
// waits.
static Ref<EnergyBar> Vase() {
    const Ref<HUDController> hud = HUDController::Current();
    return hud ? hud->GetEnergyBar() : nullptr;
}

// Once the goals are met, any chip handed in pays: the listed sum for its id, else Radius + 1 for
// a bomb, such as 3 for Radius 2, else 4. Before that, only bombs count.
void LevelLogic::CollectEnergy(int amount, Chip& chip) {
    const Bomb* bomb = dynamic_cast<Bomb*>(&chip);
    if (IsComplete()) {
        const auto listed = std::ranges::find(Constants::CoinsForBomb, chip.id, &std::pair<int, int>::first);
        const int coins = listed != std::end(Constants::CoinsForBomb) ? listed->second : bomb ? bomb->Radius + 1 : 4;
        return CollectCoinsFromBombs(chip.Position(), coins);
    }
    if (!bomb) return;
    CheckForExplosionChain(*bomb);
    if (maxEnergyForRainbow < 1) return;
    // Listeners get the amount without the chain's boost. The boost already holds for the second
    // blast of a chain, but not for the first; nearbyint normally rounds halves to even, so 2.5
    // becomes 2.
    OnCollectEnergy.Raise(amount);
    if (hasExplosionChain) amount = int(std::nearbyint(float(amount) * Constants::BOMBS_CHAIN_ENERGY_BOOST));
    StartRoutine(CollectEnergyFromBombs(chip.Position(), bomb->Radius + 1, amount));
}

Routine LevelLogic::CollectEnergyFromBombs(Vector3 from, int particles, int amount) {
    // It counts after the same time on every screen, or the screen's shape would change the game.
    constexpr float FlightTime = 0.9f;
    // The sparks are only for show. Without a vase none fly, but the energy is still added below.
    for (int i = 0; i < particles && Vase(); ++i)
        if (const Ref<EffectBase> spark = PoolManager::FlyEnergy_Pool.Play(from)) {
            const float seconds = spark->Get<FlyAnimation>()->FlyTo(Vase()->GetEnergyPos());
            spark->CallLater(seconds + 0.5, [spark] { spark->Despawn(); });
        }
    // After the flight, the gain also waits for a rainbow that is on its way, so that it goes into
    // the vase after the refill and not into the middle of it.
    co_await Seconds(FlightTime);
    while (spendingEnergy) co_await NextFrame();
    ShotSound("CollectEnergy");
    // What goes over the limit is lost: 8 of 10 plus 5 makes 10, and the next filling starts from
    // 0.
    energy = std::min(maxEnergyForRainbow, energy + amount);
    ShowEnergy();
    if (energy < maxEnergyForRainbow) co_return;
    energy = 0;
    StartRoutine(SpentEnergyRoutine());
    analyticsCollector->OnEnergyCollected();
}

// Needs a limit of at least 1 to divide by; CollectEnergy returns early for levels without one.
void LevelLogic::ShowEnergy() const {
    if (const auto hud = HUDController::Current()) hud->SetScore(float(energy) / float(maxEnergyForRainbow));
}

Routine LevelLogic::SpentEnergyRoutine() {
    if (finished && NonSpentEnergyOnFinish) co_return;
    spendingEnergy = true;
    if (Vase()) Vase()->PlayFilledAnim();
    // With no moves left the rainbow waits until some are added. A win ends the wait, whatever the
    // board is doing.
    co_await Seconds(0.2);
    while (!finished && (movesCount < 1 || !Session()->CanIWait())) co_await NextFrame();
    if (Vase()) Vase()->StopFilledAnim();

    Ref<Slot> slot;
    // A cell named by the tutorial goes before a random one.
    if (const std::optional<Point> cell = FUEController::RainbowCell()) slot = Board()->GetSlot(cell->X, cell->Y);
    if (!slot) slot = GenerateRainbowSlot();
    if (slot && FieldCamera::Instance()->IsFieldShown) {
        co_await BringRainbow(slot);
    } else if (Vase()) {
        Vase()->PlayRefreshAnim();
        ShowEnergy();
    }
    // Every path that set the flag must get here, or later gains would wait forever in
    // CollectEnergyFromBombs.
    spendingEnergy = false;
}

Routine LevelLogic::BringRainbow(Ref<Slot> slot) {
    const Hold landing = Session()->matching.Take();
    // The rainbow belongs to its slot from the start; only its position is moved to the vase to
    // fly back. The reservation and the hold last until the routine ends.
    const Ref<Chip> rainbow = Board()->ReplaceChip(*slot, Constants::RAINBOW);
    SlotReservation reserved;
    reserved.Add(slot);
    float seconds = 1;
    if (Vase()) {
        Vase()->HideRainbow();
        rainbow->SetPosition(Vase()->GetChipBornPos().XY());
        seconds = Animations()->NewRainbowFlyTo(&rainbow->Object(), slot->Position(), 0.9f, 1, 12);
    }
    rainbow->PlaySound(Sound::Move, seconds - 0.2f);
    constexpr int OverAll = 1000;
    rainbow->ArtRoot()->Raise(OverAll);
    co_await Seconds(0.3);
    if (Vase()) Vase()->PlayRefreshAnim();
    ShowEnergy();
    // With the 0.3 seconds above this makes seconds + 0.05, just past the landing. The rainbow may
    // be gone by then, hence the check.
    co_await Seconds(seconds - 0.25f);
    if (rainbow) rainbow->ArtRoot()->Raise(-OverAll);
}

// ---- Chains

void LevelLogic::CheckForExplosionChain(const Bomb&) {
    // The second blast of a move opens the chain and starts its one routine; a third only raises
    // the length. Once the chain has closed, later blasts of the same move open no new one.
    const int move = Session()->Move();
    if (std::exchange(lastChainMove, move) != move) {
        chainLength = 1;
        hasExplosionChain = false;
    } else if (++chainLength == 2) {
        hasExplosionChain = true;
        StartRoutine(ExplosionChainRoutine(move));
    }
}

Routine LevelLogic::ExplosionChainRoutine(int ofMove) {
    int length = chainLength;
    // Four looks in a row without growth, about 0.22 seconds, end the chain. A new move counts as
    // no growth, since chainLength is then its own.
    for (int misses = 0; misses < 4;) {
        co_await Seconds(0.055);
        const bool hasGrown = chainLength > length && Session()->Move() == ofMove;
        misses = hasGrown ? 0 : misses + 1;
        if (hasGrown) length = chainLength;
    }
    // A newer move may have a chain of its own by now, and its flag must stay.
    if (Session()->Move() == ofMove) hasExplosionChain = false;
    if (const auto hud = HUDController::Current())
        hud->ShowExplosionChainPopup(std::min(length, Constants::BOMBS_MAX_CHAIN));
}

} // namespace Match3Engine
