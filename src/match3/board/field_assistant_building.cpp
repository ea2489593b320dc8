// How FieldAssistant makes a board of a level.
#include "match3/board/chip_set.h"
#include "match3/board/field_assistant.h"
#include "match3/board/gravity.h"
#include "match3/kinds/kinds.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/bordered_tile.h"
#include "match3/looks/field_camera.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// The steps build on one another. Slots must stand and know their neighbours before anything is
// laid on them. Bottles go in before GenerateChips, which keeps a chip that it finds. Abilities
// follow the chips, as they sit on a chip where there is one, and connections wait until all
// pieces are there. Nothing here waits for the opening animation, so the function can return while
// that still runs.
void FieldAssistant::CreateField(Shared<FieldData> fd) {
    RemoveFieldImmediately();
    Session()->FullReset();
    Content()->UpdateContent(LevelLoadController::GetMatch3Type());
    Chance::Seed(Random::Bits());
    fieldData = std::move(fd);
    field = Field(fieldData->width(), fieldData->height());
    slotFolder = SceneObject::Create("Slots", boardRoot.Get());
    host = slotFolder->Add<Component>();

    GenerateSlots();
    ProcessOldCompability();
    for (const Ref<Slot>& slot : allSlots) GenerateSubstrates(*slot);
    GenerateChips();
    for (const Ref<Slot>& slot : allSlots) GenerateAbilities(*slot);
    ProcessTileConnections();

    FieldCamera::Instance()->HideFieldNow();
    Run(PlayStartFieldAnimation());
}

void FieldAssistant::RemoveField() {
    FieldCamera::Instance()->HideFieldNow();
    RemoveFieldImmediately();
}

void FieldAssistant::RemoveFieldImmediately() {
    // Goes together with ClearAllCacheditems: the slots grid holds plain pointers, which must not
    // outlive the slots in this folder.
    if (slotFolder) slotFolder->DestroyNow();
    ClearAllCacheditems();
}

void FieldAssistant::ClearAllCacheditems() {
    field = {};
    slots = {};
    allSlots.clear();
    allChips.clear();
    allOther.clear();
    OnMovement.Clear();
}

const CellData& FieldAssistant::CellOf(const Slot& slot) const {
    // Board rows count from the bottom and level rows the other way, hence the flip: on a board 9
    // high, y 0 reads row 8 and y 8 reads row 0.
    return fieldData->GetCell(slot.x, field.height - 1 - slot.y);
}

void FieldAssistant::GenerateSlots() {
    slots = Grid<Slot*>(field.width, field.height);
    // Puts the board's middle at the folder's origin: of 9 columns, column 4 stands at 0; of 8,
    // columns 3 and 4 lie half a step to either side.
    const Vector2 middle = Vector2{float(field.width - 1), float(field.height - 1)} / 2;
    for (int x = 0; x < field.width; ++x)
        for (int y = 0; y < field.height; ++y) {
            const CellData& cell = fieldData->GetCell(x, field.height - 1 - y);
            if (!cell.HasSlot()) continue;
            const Ref<Slot> slot = Content()->GetItem<Slot>(Constants::EMPTY_SLOT);
            slot->Object().SetName("Slot_" + std::to_string(x) + "x" + std::to_string(y));
            slot->Object().SetLocalPosition((Vector2{float(x), float(y)} - middle) * slotOffset);
            slot->x = x;
            slot->y = y;
            slot->gravitySide = GravitySideIn(cell);
            slot->hasBirthPoint = cell.birth;
            field.slots.Set(x, y, true);
            slots.Set(x, y, slot.Get());
            allSlots.push_back(slot);
        }
    // A loop of its own, because Connect looks up all eight neighbours and would miss those made
    // later.
    for (const Ref<Slot>& slot : allSlots) slot->Connect();
    for (const Ref<Slot>& slot : allSlots) {
        if (slot->hasBirthPoint) slot->Object().Add<SlotGenerator>()->Initialize(*slot);
        if (std::ranges::all_of(Utils::allSides, [&](Side side) { return slot->Near(side); })) continue;
        const Ref<FieldBorder> border = Content()->GetItem<FieldBorder>(Constants::FIELD_BORDER);
        border->Object().SetParent(&slot->Object(), engine::Keep::Local);
        border->Initialize(*slot);
    }
}

void FieldAssistant::ProcessOldCompability() {
    if (!fieldData->colorBottles) return;
    for (const Match3Level::ColorBottleData& bottle : *fieldData->colorBottles) {
        CellData cell;
        cell.cBCapacity = bottle.capacity;
        for (const int color : bottle.colorEnumeration)
            cell.cbColorId += (cell.cbColorId.empty() ? "" : ",") + std::to_string(color);
        // The cell made here carries nothing but the bottle. A bottle must stand where the level
        // has a slot, as GetSlot's result is dereferenced at once; where a chip already is, no
        // bottle is made.
        if (Slot& slot = *GetSlot(bottle.xPos, field.height - 1 - bottle.yPos); !slot.GetChip()) CreateChip(slot, cell);
    }
}

void FieldAssistant::GenerateSubstrates(Slot& slot) {
    const CellData& cell = CellOf(slot);
    for (const auto& [hasWall, side] : {std::pair{cell.borderRight, Side::Right},
                                        {cell.borderLeft, Side::Left},
                                        {cell.borderUp, Side::Top},
                                        {cell.borderDown, Side::Bottom}})
        if (hasWall) AddNewWall(slot, side);
    for (const Kind& kind : Kinds())
        if (kind.place == Kind::Under && kind.isIn(cell)) GetNewSubstrate(kind.name, slot)->SetUp(cell);
}

void FieldAssistant::GenerateChips() {
    for (const Ref<Slot>& slot : allSlots) {
        const CellData& cell = CellOf(*slot);
        if (!slot->GetChip()) CreateChip(*slot, cell);
        const bool staysEmpty = cell.fruit == ChipType::EmptyChip || cell.rock > 0 || cell.water || cell.statue > 0;
        // Until the generation is done the grid holds a code of its own: 0 for a slot to be
        // filled, -1 for one that stays empty, and id + 1 for a chip that is there. Id 2 is stored
        // as 3 and a negative id as 1, so that neither looks like a slot to fill.
        field.chips.Set(slot->x, slot->y, slot->GetChip() ? std::max(slot->GetChip()->id, 0) + 1 : staysEmpty ? -1 : 0);
    }
    field.FirstChipGeneration();
    for (const Ref<Slot>& slot : allSlots) {
        // Slots still without a chip get the colour that was generated for them. A star in the
        // cell turns it into the star's id, which the other CreateChip splits up again.
        if (const int id = field.GetChip(slot->x, slot->y); !slot->GetChip() && IsColor(id))
            CreateChip(*slot, CellOf(*slot).star ? StarOf(id) : id);
        const Ref<Chip>& chip = slot->GetChip();
        // Puts real ids in place of the code. The further cells of a large chip get -1, so its id
        // stands once, at its parent slot.
        field.chips.Set(slot->x, slot->y, chip && chip->parentSlot == slot ? chip->id : -1);
    }
}

Ref<Chip> FieldAssistant::CreateChip(Slot& slot, const CellData& cell) {
    const Kind* kind = ChipKindIn(cell);
    if (!kind) return {};
    std::string name = kind->NameIn(cell);
    if (kind->number && kind->number(cell) < 0) name += std::to_string(ChipSet::GetRandomLizardId());
    const Ref<Chip> chip = GetNewChip(name, &slot);
    if (kind->big) InitMultiChip(slot);
    chip->SetUp(cell);
    field.chips.Set(slot.x, slot.y, chip->id); // the piece may have taken a colour, and with it another id
    return chip;
}

// Colours are made straight from the id. Other ids are written into an empty cell, as if the level
// had asked for the piece, so that the other overload picks the kind and sets it up.
Ref<Chip> FieldAssistant::CreateChip(Slot& slot, int id) {
    if (IsColor(id)) return GetNewChip(Constants::BERRY + std::to_string(id), &slot);
    CellData cell;
    if (IsStar(id)) {
        cell.fruit = ColorOfStar(id);
        cell.star = true;
    } else if (id == ChipType::Nut || id == ChipType::Jam) {
        cell.fruit = id;
    } else if (id == ChipType::Umbrella) {
        cell.umbrella = 2;
        cell.umbrellaColorId = ChipSet::GetRandomColorId();
    } else if (id == ChipType::Cellphone) {
        cell.cellphoneLevel = 1;
        cell.cellphoneColorId = ChipSet::GetRandomColorId();
    }
    return CreateChip(slot, cell);
}

void FieldAssistant::InitMultiChip(Slot& mainSl) {
    mainSl.GetChip()->big = true;
    for (const Side side : {Side::Right, Side::Top, Side::TopRight}) {
        // The main slot is the lower left of four: from (2,3) the chip also covers (3,3), (2,4)
        // and (3,4), and all three must exist.
        Slot& part = *Ref<Slot>(mainSl.Near(side));
        if (part.GetChip()) part.GetChip()->HideChip();
        part.SetChipLink(mainSl.GetChip());
    }
}

void FieldAssistant::GenerateAbilities(Slot& slot) {
    const CellData& cell = CellOf(slot);
    const Ref<Chip> chip = slot.GetChip();
    // A large chip takes its abilities from its main cell; without this they would be added again
    // for each linked cell.
    if (chip && chip->parentSlot != &slot) return;
    AbilityRoot& root = chip ? static_cast<AbilityRoot&>(*chip) : slot;
    for (const Kind& kind : Kinds())
        if (kind.place == (chip ? Kind::OnChip : Kind::OnSlot) && kind.isIn(cell))
            GetNewAbility(kind.name, root)->SetUp(cell);
}

void FieldAssistant::ProcessTileConnections() {
    std::vector<Ref<Piece>> pieces = GetItems<Piece>();
    std::ranges::stable_partition(pieces, [](const Ref<Piece>& piece) { return bool(piece.As<Substrate>()); });
    for (const Ref<Piece>& piece : pieces)
        if (piece) piece->Connect();
}

Routine FieldAssistant::PlayStartFieldAnimation() {
    // Held until the routine ends. GravityAssistant::OnFrame does nothing while animate is taken,
    // so no chip is handed on meanwhile.
    const Hold building = Session()->animate.Take();
    LockChipsGravity(false);
    const std::vector<Ref<Chip>> chips = allChips;
    for (const Ref<Chip>& chip : chips) {
        chip->SetPosition(slotFolder->Position());
        chip->Object().SetLocalScale({0.001f, 0.001f, 1});
    }
    co_await While([] { return FieldCamera::Instance()->IsFieldHided; });
    co_await Seconds(0.45f); // the board is nearly down by then

    float longest = 0;
    for (const Ref<Chip>& chip : chips) {
        if (!chip) continue;
        // Farther chips take longer. Were startAnimSpeed 10, a chip 4 away would move for 0.1 +
        // 0.4 = 0.5 seconds and be at full size after 0.35.
        const float seconds = 0.1f + chip->Object().LocalPosition().Length() / startAnimSpeed;
        engine::Tween::MoveLocal(&chip->Object(), {}, seconds).Ease(startAnimMoveCurve);
        engine::Tween::Scale(&chip->Object(), 1, seconds * 0.7f);
        longest = std::max(longest, seconds);
    }
    co_await Seconds(longest);
    for (const Ref<Chip>& chip : chips)
        if (chip) engine::Tween::Complete(&chip->Object());
    LockChipsGravity(true);
}

} // namespace Match3Engine
