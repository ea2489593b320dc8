/*
 * Handles covers that lie on a cell or a chip and lose one layer per hit. The match, blast and
 * clear hooks of each kind decide whether something counts as a hit; those that do end in
 * OnInteract, which lowers the power and either refreshes the look or calls the virtual
 * DestroyAbility. Goal covers replace that last step to report themselves. Two small level logics
 * dress the statues and bring up new lifebuoys.
 */
#include "match3/pieces/covers/layers.h"

#include "match3/board/chip_set.h"
#include "match3/kinds/mechanics.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- All of them

void LayeredCover::SetPower(int layers) {
    power = layers;
    OnPowerChanged();
}

void LayeredCover::OnPowerChanged() { PieceLook::Show(*this); }

bool LayeredCover::OnInteract() {
    if (power < 1) return false;
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    if (--power < 1) {
        DestroyAbility();
    } else {
        OnPowerChanged();
        PlayAnimation(Constants::CHIP_DAMAGE_ANIM);
    }
    return true;
}

bool LayeredCover::MatchHit() {
    PlaySound(Sound::Match);
    return OnInteract();
}

void LayeredCover::DestroyAbility() {
    // Fetched before the cover is taken off its root. It is null when the root is a chip, and then
    // no OnChipRemoved is raised.
    const Ref<Slot> filled = GetRoot().As<Slot>();
    power = 0;
    GetRoot()->RemoveAbility(this);
    Board()->RemoveCachedItem(*this);
    ++Session()->changes;
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    Object().DestroyLater(GetAnimationLength(Constants::CHIP_DESTROY_ANIM));
    if (filled) filled->OnChipRemoved.Raise();
}

// ---- Those that are only in the way

void Block::ShowChip(bool shown) {
    if (const Ref<Chip> chip = GetRoot().As<Chip>(); chip && chip->ArtRoot()) chip->ArtRoot()->SetVisible(shown);
}

bool Ice::CanCrushOnMatchNear(const Chip& chip) {
    using namespace Constants;
    return chip.Is(UMBRELLA) || chip.Is(NUT) || chip.Is(CAP) || chip.Is(SHOVEL);
}

bool Ice::OnMatchNear(int nearId) { return CanCrushOnMatchNear(*GetRoot().As<Chip>()) && MatchHit(); }

bool Stone::OnMatchNear(int nearId) {
    // Says false even after a hit. With 3 layers a match beside it does nothing; blasts must first
    // bring it down to 1.
    if (Power() == 1) MatchHit();
    return false;
}

bool LockAbility::IsAttackingChipOnMatchNear(const Chip& root, int nearId) {
    // An umbrella needs a match of its own id, while a cap or a nut gives way to any.
    return (root.Is(Constants::UMBRELLA) && root.id == nearId) || root.id == ChipType::Cap || root.id == ChipType::Nut;
}

bool LockAbility::OnMatchNear(int nearId) {
    return IsAttackingChipOnMatchNear(*GetRoot().As<Chip>(), nearId) && MatchHit();
}

// ---- Those that count

bool GoalCover::OnClear() {
    // One clear is enough for any number of layers: power becomes 1, and OnInteract takes it to 0
    // and on to DestroyAbility.
    SetPower(1);
    return OnInteract();
}

void GoalCover::DestroyAbility() {
    // Kept for the event at the end, after the cover is destroyed. The base call goes past
    // LayeredCover to Ability.
    const Ref<Slot> slot = GetSlot();
    Report(id);
    Ability::DestroyAbility();
    slot->OnChipRemoved.Raise();
}

void Statue::SetArt(const Ref<engine::Sprite>& sprite) { ArtRoot()->SetFirstRenderer(sprite); }

void StatueMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    SetStatuesArt();
}

void StatueMiniLogic::SetStatuesArt() {
    const Ref<engine::Sprite> sprite = Content()->GetTaskIconById(ChipType::Statue).sprite;
    for (const Ref<Statue>& statue : Board()->GetItems<Statue>()) statue->SetArt(sprite);
}

void Lifebuoy::Initialize(int color, int layers) {
    colorId = color;
    // A cell that gives 0 layers still gets 1, as OnInteract ignores hits at power 0.
    SetPower(std::max(layers, 1));
    PlayIdleAnimation(false);
}

void LifebuoyMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    maxOnField = fd.lifebuoySettings->maxOnFieldCount;
    lifebuoySpawnCount = MinMaxValueInt::Of(fd.lifebuoySettings->spawnCount);
}

Routine LifebuoyMiniLogic::Spawn() {
    co_await WaitForStillBoard();
    Slots water = FieldAssistant::GetSlotlist(Board()->allSlots, [](Slot& slot) {
        return slot.GetAbility(Constants::WATER) && !slot.GetAbility<Lifebuoy>();
    });
    for (int tries = lifebuoySpawnCount.GetRandom(); tries > 0 && !water.empty(); --tries) {
        const int onBoard = Board()->GetCachedItemsCount<Lifebuoy>();
        // Checked anew on each pass: with maxOnField 3 and 3 on the board it stops, however many
        // tries were drawn.
        if (onBoard >= maxOnField || StillWanted(ChipType::Lifebuoy, onBoard) == 0) break;
        const Ref<Lifebuoy> lifebuoy = Board()->GetNewAbility<Lifebuoy>(Constants::LIFEBUOY, *Chance::Take(water));
        lifebuoy->Initialize(ChipSet::GetRandomColorId(), 1);
        lifebuoy->PlaySound(Sound::Appear);
        lifebuoy->PlayThenIdle(Constants::CHIP_APPEAR_ANIM);
    }
}

} // namespace Match3Engine
