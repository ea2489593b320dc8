/*
 * Makes the pieces of the board, keeps lists of them, and answers questions about slots and goals.
 * A new piece is fetched from the content by name, recorded in allChips, allOther or both, and
 * attached to its slot or root. Replacements and power-ups go through ReplaceChip, which hides the
 * old chip before GetNewChip places the next. The random variants first choose a slot by a
 * condition, for which the static checks on locks and matches can serve.
 */
#include "match3/board/field_assistant.h"

#include "match3/board/chip_set.h"
#include "match3/kinds/berry.h"
#include "match3/kinds/features.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/rainbow.h"

namespace Match3Engine {

void FieldAssistant::Describe(ClassInfo<FieldAssistant>& c) {
    c.Base<Component>();
    FIELDS(c, boardRoot, slotOffset, startAnimSpeed, startAnimMoveCurve);
}

// Entries of allChips may be null, and a chip may have no GravityFeature; both are passed over.
void FieldAssistant::LockChipsGravity(bool status) {
    for (const Ref<Chip>& chip : allChips)
        if (const Ref<GravityFeature> gravity = chip ? chip->GetFeature<GravityFeature>() : nullptr)
            gravity->ActivateGravity(status);
}

void FieldAssistant::Adopt(SceneObject& object) const {
    // The position must be read before the parent changes: Keep::Local keeps the local
    // coordinates, so the object would otherwise jump to another place.
    const Vector3 seenAt = object.Position();
    object.SetParent(slotFolder.Get(), engine::Keep::Local);
    object.SetPosition(seenAt);
}

// ---- New pieces

void FieldAssistant::CacheItem(const Ref<Piece>& item) {
    // Null entries are swept out whenever a piece is added. In between they may remain, and Those
    // skips them because a dynamic_cast of null gives null.
    std::erase(allOther, nullptr);
    allOther.push_back(item);
}

// Takes the piece off the lists without destroying it. Both have to be searched, since a chip
// other than plain fruit stands in each.
void FieldAssistant::RemoveCachedItem(const Piece& item) {
    std::erase_if(allChips, [&](const Ref<Chip>& chip) { return !chip || chip.Get() == &item; });
    std::erase(allOther, &item);
}

// The chip is recorded even without a slot, so allChips can't be read as a list of what fills the
// board.
Ref<Chip> FieldAssistant::GetNewChip(std::string_view itemName, const Ref<Slot>& parent) {
    const Ref<Chip> chip = Content()->GetItem<Chip>(itemName);
    allChips.push_back(chip);
    if (!chip.As<Berry>()) CacheItem(chip);
    if (parent) {
        chip->SetPosition(parent->Position());
        parent->SetChip(chip);
    }
    chip->PlaySound(Sound::Appear);
    chip->PlayThenIdle(Constants::CHIP_APPEAR_ANIM);
    return chip;
}

Ref<Ability> FieldAssistant::GetNewAbility(std::string_view itemName, AbilityRoot& root) {
    const Ref<Ability> ability = Content()->GetItem<Ability>(itemName);
    CacheItem(ability);
    root.AddAbility(ability);
    // An ability put on a chip is heard; one put on another kind of root comes without this sound.
    if (dynamic_cast<Chip*>(&root)) ability->PlaySound(Sound::Appear);
    return ability;
}

Ref<Substrate> FieldAssistant::GetNewSubstrate(std::string_view itemName, Slot& parent) {
    const Ref<Substrate> substrate = Content()->GetItem<Substrate>(itemName);
    CacheItem(substrate);
    substrate->slot = &parent;
    // Grass in the slot at x 3, y 5 is named "Grass_3x5".
    substrate->Object().SetName(std::string(itemName) + "_" + std::to_string(parent.x) + "x" +
                                std::to_string(parent.y));
    substrate->Object().SetParent(&parent.Object(), engine::Keep::Local);
    // A wall has no side yet at this point. AddNewWall sets the side and then adds it to the slot
    // itself.
    if (!substrate.As<Wall>()) parent.AddSubstrate(substrate);
    return substrate;
}

Ref<Chip> FieldAssistant::GetNewRandomChip(Slot& slot) { return CreateChip(slot, ChipSet::GetRandomChipId()); }

Ref<Ability> FieldAssistant::SetIce(Chip& chip, int power) {
    const Ref<Ability> ice = GetNewAbility(Constants::ICE, chip);
    ice.As<IPower>()->SetPower(power);
    return ice;
}

// A wall stands between two slots, so each gets one on its own side, and GetWall answers the same
// from both. Only the first is visible, or it would be drawn twice. A side that already has a wall
// is left alone, so a repeated call adds nothing. At a hole or the edge of the board there is no
// second slot.
void FieldAssistant::AddNewWall(Slot& slot, Side side) {
    const auto add = [this](Slot& to, Side itsSide, bool seen) {
        if (to.GetWall(itsSide)) return;
        const Ref<Wall> wall = GetNewSubstrate(Constants::WALL, to).As<Wall>();
        wall->Initialize(itsSide);
        wall->ArtRoot()->SetVisible(seen);
        to.AddWall(*wall);
    };
    add(slot, side, true);
    if (Slot* other = slot.Near(side)) add(*other, Utils::MirrorSide(side), false);
}

// An empty slot is accepted too and simply gets the new chip.
Ref<Chip> FieldAssistant::ReplaceChip(Slot& slot, std::string_view itemName) {
    if (slot.GetChip()) slot.GetChip()->HideChip();
    return GetNewChip(itemName, &slot);
}

// The cell must have a slot, as the result of GetSlot is used unchecked.
Ref<Bomb> FieldAssistant::AddPowerup(int x, int y, int radius, bool withEffect) {
    Slot& slot = *GetSlot(x, y);
    if (withEffect) PoolManager::BombEmergenceEffect_Pool.Play(slot.Position());
    return ReplaceChip(slot, Constants::BOMB + std::to_string(radius)).As<Bomb>();
}

// The cell is kept as coordinates and looked up when the time is over, so the power-up replaces
// whatever chip is there by then, not the one seen at the call.
void FieldAssistant::AddPowerupWithDelay(int x, int y, int radius, float delay) {
    RunLater(delay, [=, this] { AddPowerup(x, y, radius, false); });
}

Ref<Bomb> FieldAssistant::ReplaceRandomChipToPowerup(int radius, const SlotCondition& condition, bool withEffect) {
    const Ref<Slot> slot = GetRandomSlot(condition);
    return slot ? AddPowerup(slot->x, slot->y, radius, withEffect) : nullptr;
}

Ref<BombRocket> FieldAssistant::ReplaceRandomChipToBombRocket(const SlotCondition& condition, int power) {
    const Ref<Slot> slot = GetRandomSlot(condition);
    if (!slot) return {};
    const Ref<BombRocket> rocket = ReplaceChip(*slot, Constants::BOMB_ROCKET).As<BombRocket>();
    rocket->Initialize(power);
    return rocket;
}

Ref<Chip> FieldAssistant::ReplaceRandomChipToRainbow(const SlotCondition& condition) {
    const Ref<Slot> slot = GetRandomSlot(condition);
    return slot ? ReplaceChip(*slot, Constants::RAINBOW) : nullptr;
}

// ---- Slots

Ref<Slot> FieldAssistant::GetNearSlot(int x, int y, Side side) const {
    return GetSlot(x + Utils::SideOffsetX(side), y + Utils::SideOffsetY(side));
}

// Takes the position of slotFolder as the middle of the board. With 8 columns and a distance of
// 0.855, a point 1 unit to the right gives 1.17 + 4 = 5.17, so column 5.
Ref<Slot> FieldAssistant::GetSlotAt(Vector3 worldPosition) const {
    if (!slotFolder) return {};
    const Vector3 cells = (worldPosition - slotFolder->Position()) / slotOffset;
    // A plain cast would round -0.3 up to column 0 and accept a point beside the board; floor
    // makes it -1, for which there is no slot.
    return GetSlot(int(std::floor(cells.x + float(field.width) / 2)),
                   int(std::floor(cells.y + float(field.height) / 2)));
}

// The centre must lie on the board but may be a hole. Offsets that lead to no slot are dropped, so
// the result can be shorter than the map.
Slots FieldAssistant::GetSlotsForMap(int x, int y, std::span<const Point> map) const {
    Slots found;
    if (slots.IsOutOfBounds(x, y)) return found;
    for (const Point offset : map)
        if (const Ref<Slot> slot = GetSlot(x + offset.X, y + offset.Y)) found.push_back(slot);
    return found;
}

Slots FieldAssistant::GetSlotlist(const Slots& source, const SlotCondition& condition) {
    // Without a condition the list comes back whole and in its own order, not reversed.
    if (!condition) return source;
    Slots found;
    std::copy_if(source.rbegin(), source.rend(), std::back_inserter(found),
                 [&](auto& slot) { return condition(*slot); });
    return found;
}

// The condition must be set here, unlike in GetSlotlist: calling an empty std::function throws.
Ref<Slot> FieldAssistant::GetRandomSlot(const SlotCondition& condition) const {
    return Utils::GetRandomElement(allSlots, [&](const Ref<Slot>& slot) { return condition(*slot); });
}

Slots FieldAssistant::GetRandomSlots(const SlotCondition& condition, int needCount) const {
    return Utils::GetRandomElements(
        allSlots, [&](const Ref<Slot>& slot) { return condition(*slot); }, needCount);
}

Ref<Slot> FieldAssistant::GetRandomSlotToReplaceChip(bool simple, bool withoutTransporters) const {
    return GetRandomSlot([=](Slot& slot) { return CanReplaceChip(slot, simple, withoutTransporters); });
}

// The first match in the order of allSides wins, so the choice is not random.
Ref<Slot> FieldAssistant::GetSlotAround(const Slot& slot, const SlotCondition& condition) {
    for (const Side side : Utils::allSides)
        if (Slot* near = slot.Near(side); near && condition(*near)) return near;
    return {};
}

void FieldAssistant::ApplySlotsAround(const Slot& slot, const std::function<void(Slot&)>& action) {
    for (const Side side : Utils::allSides)
        if (Slot* near = slot.Near(side)) action(*near);
}

// Diagonal neighbours don't count, unlike in the two methods above.
bool FieldAssistant::IsAnyNearSlot(const Slot& slot, const SlotCondition& condition) {
    return std::ranges::any_of(Utils::straightSides,
                               [&](Side side) { return slot.Near(side) && condition(*slot.Near(side)); });
}

// ---- What may be done where

bool FieldAssistant::IsSlotLocked(const Slot& slot, bool withoutTransporters) {
    return slot.locked || slot.LockReplace() || (withoutTransporters && slot.GetSubstrate(Constants::TRANSPORTER));
}

// There must be a chip to replace, and the slot must not be waiting for one. A chip that is being
// matched is refused.
bool FieldAssistant::CanReplaceChip(const Slot& slot, bool berry, bool withoutTransporters) {
    const Ref<Chip>& chip = slot.GetChip();
    return !IsSlotLocked(slot, withoutTransporters) && !slot.waitChip && chip && !chip->LockReplace() &&
           !chip->matching && (!berry || chip.As<Berry>());
}

// Unlike CanReplaceChip, it accepts an empty slot, even when only plain fruit may be replaced. It
// also refuses a chip that is collapsing into a power-up, and doesn't look at waitChip.
bool FieldAssistant::CanSetChip(const Slot& slot, bool berry, bool withoutTransporters) {
    const Ref<Chip>& chip = slot.GetChip();
    if (IsSlotLocked(slot, withoutTransporters)) return false;
    return !chip ||
           (!chip->LockReplace() && !chip->matching && !chip->collapseToPowerup && (!berry || chip.As<Berry>()));
}

// Asks whether the chip may be swapped, so it tests LockSwap where the two checks above test
// LockReplace.
bool FieldAssistant::IsChipFree(const Slot& slot, bool berry, bool withoutTransporters) {
    const Ref<Chip>& chip = slot.GetChip();
    return !IsSlotLocked(slot, withoutTransporters) && chip && !chip->matching && !chip->LockSwap() &&
           (!berry || chip.As<Berry>());
}

bool FieldAssistant::IsRainbowCanSwap(const Slot& slot) {
    // The order of the tests matters: IsChipFree makes sure that the neighbour has a chip before
    // Takes receives it.
    return !IsSlotLocked(slot) && IsAnyNearSlot(slot, [&slot](Slot& near) {
        return !slot.GetWall(Utils::GetSwapSideBySlot(slot, near)) && IsChipFree(near) &&
               Rainbow::Takes(*near.GetChip());
    });
}

bool FieldAssistant::CanMakeSwap(int fromX, int fromY, int toX, int toY, bool powerup) const {
    // Two equal ids would change nothing by trading places. The ids come from the numbers in
    // `field`, not from the chips in the slots. Two cells outside the board both read -1 and fail
    // here as well.
    if (!powerup && field.GetChip(fromX, fromY) == field.GetChip(toX, toY)) return false;
    const auto isFree = [](const Ref<Slot>& s) { return s && !s->locked && s->GetChip() && !s->GetChip()->LockSwap(); };
    // Only the two slots and their chips are tested; distance and walls between them are not.
    return isFree(GetSlot(fromX, fromY)) && isFree(GetSlot(toX, toY));
}

// ---- Goals

std::vector<CollectingProgressData> FieldAssistant::GetTargetsList(const FieldData& fd) {
    std::vector<CollectingProgressData> goals;
    const auto add = [&](int id, int need, int priority) {
        goals.push_back({.id = id, .need = need, .priority = priority});
    };
    // Goals that the level doesn't set are null and add nothing. The order in which they are added
    // here matters later, for equal priorities.
    for (const auto& [goal, id] : {std::pair{&fd.umbrellaGoal, ChipType::Umbrella},
                                   {&fd.cellphoneGoal, ChipType::Cellphone},
                                   {&fd.snailGoal, ChipType::Snail},
                                   {&fd.turtleGoal, ChipType::Turtle}})
        if (*goal) add(id, (*goal)->count, (*goal)->goalPriority);
    if (fd.lizardSettings) add(ChipType::Lizard, fd.lizardSettings->squidLevelTarget, fd.lizardSettings->goalPriority);
    if (fd.jam) add(ChipType::Jam, fd.jam->total, fd.jam->goalPriority);
    for (const auto* goal : {&fd.starGoal1, &fd.starGoal2, &fd.goal1, &fd.goal2})
        if (*goal) add((*goal)->colorId, (*goal)->count, (*goal)->goalPriority);
    // The sort is stable, so equal priorities keep the order above. Umbrella with 1, jam with 3
    // and goal1 with 3 come out as jam, goal1, umbrella.
    std::ranges::stable_sort(goals, std::greater(), &CollectingProgressData::priority);
    return goals;
}

// The ids keep the order of GetTargetsList, so an index means the same goal in both lists.
std::vector<int> FieldAssistant::GetTargetsIds(const FieldData& fd) {
    std::vector<int> ids;
    for (const CollectingProgressData& goal : GetTargetsList(fd)) ids.push_back(goal.id);
    return ids;
}

} // namespace Match3Engine
