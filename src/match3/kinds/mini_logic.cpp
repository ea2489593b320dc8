/*
 * Gives a level the extra rules that its data calls for and governs which goal chips the refill
 * may bring. MiniLogicAssistant checks the level against a table, adds a component for each rule
 * wanted, and later runs them together and asks whether they are complete or working.
 * SpawnRestrictionMiniLogicBase waits until the level logic is initialized, then listens to the
 * slot generators and puts its chips into ChipSet or takes them out.
 */
#include "match3/kinds/mini_logic.h"

#include "match3/board/chip_set.h"
#include "match3/board/gravity.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void LevelMiniLogic::ResetAll() {
    complete = failed = false;
    StopRoutines();
}

// A step that comes while another still runs is dropped, not queued.
void LevelMiniLogic::Work(Routine step) {
    if (!IsWork()) work = StartRoutine(std::move(step));
}

// Ends only if the board is still after a pause of 0.2 seconds. If it isn't, it waits for
// stillness and pauses again, so a short lull between two moves isn't enough.
Routine LevelMiniLogic::WaitForStillBoard() {
    co_await Seconds(0.2f);
    while (!Session()->CanIWait()) {
        co_await Until([] { return Session()->CanIWait(); });
        co_await Seconds(0.2f);
    }
}

// ---- What the refill brings for a goal

void SpawnRestrictionMiniLogicBase::Initialize(const FieldData& fd) {
    const Match3Level::Goal* ofLevel = GetGoal(fd);
    if (!ofLevel) return;
    // Set at once, so that a rule about the refill doesn't hold up IsAllMiniLogicsComplete.
    complete = true;
    if (!goal) goal = *ofLevel;
    bornChance = goal->chance;
    maxOnField = goal->maxOnField;
    InitChip();
    // Comes after InitChip, which can still set the ids; only without any does the goal's own chip
    // stand in.
    if (spawnIds.empty()) spawnIds = {chipId};
    // Put off until then because SetCollectData asks for the progress of the goal.
    Logic()->OnInitialized.Add(this, &SpawnRestrictionMiniLogicBase::SetCollectData);
}

void SpawnRestrictionMiniLogicBase::ResetAll() {
    LevelMiniLogic::ResetAll();
    bornChance = maxOnField = 0;
}

void SpawnRestrictionMiniLogicBase::SetCollectData() {
    if (Logic()->GetCollectingProgressData(chipId) || bornChance > 0)
        SlotGenerator::OnChipGenerated.Add(this, &SpawnRestrictionMiniLogicBase::ChipGenerationHandler);
}

// Chips on the field count as collected: with 10 needed, 7 collected and 3 on the field it is
// true. A chip without progress data never gets there.
bool SpawnRestrictionMiniLogicBase::IsEnoughToReachGoal() const {
    const CollectingProgressData* progress = Logic()->GetCollectingProgressData(chipId);
    return progress && progress->collectedNow + CountOnField() == progress->need;
}

// Decides anew at each generated chip. With a chance of 20 and at most 3 on the field, the ids are
// in ChipSet while there are 2 and out at 3, and come back once one is gone. When the goal is
// covered, they are taken out and the listening ends.
void SpawnRestrictionMiniLogicBase::ChipGenerationHandler(SlotGenerator&) {
    const bool enough = IsEnoughToReachGoal();
    const bool stops = enough || bornChance < 1 || CountOnField() >= maxOnField;
    for (const int id : spawnIds) {
        if (stops)
            ChipSet::RemoveChip(id);
        else
            ChipSet::AddChip(id, bornChance);
    }
    if (enough) SlotGenerator::OnChipGenerated.RemoveAll(this);
}

// ---- All of a level

void MiniLogicAssistant::Initialize(const FieldData& fd) {
    using Cell = const CellData&;
    // clang-format off
    const std::pair<const char*, bool> table[] = {
        {"ColorBottleMiniLogic",   fd.colorBottles || fd.HasCell([](Cell c) { return c.cBCapacity > 0; })},
        {"YogurtMiniLogic",        fd.HasCell([](Cell c) { return c.yogurt > 0; })},
        {"JuiceMiniLogic",         bool(fd.jam)},
        {"NutsMiniLogic",          bool(fd.nuts)},
        {"UmbrellaMiniLogic",      bool(fd.umbrellaGoal)},
        {"CellphoneMiniLogic",     bool(fd.cellphoneGoal)},
        {"BerryWithStarMiniLogic", bool(fd.starGoal1)},
        {"TransporterMiniLogic",   fd.HasCell([](Cell c) { return c.streamNum > 0; })},
        {"ButterflyMiniLogic",     bool(fd.butterflySettings)},
        {"LizardMiniLogic",        bool(fd.lizardSettings)},
        {"SnailMiniLogic",         fd.snailGoal || fd.HasCell([](Cell c) { return c.snail; })},
        {"PopcornMiniLogic",       fd.HasCell([](Cell c) { return c.fruit == ChipType::PopcornBag; })},
        {"IcebergMiniLogic",       fd.HasCell([](Cell c) { return c.iceberg; })},
        {"BoatsMiniLogic",         fd.HasCell([](Cell c) { return c.boatColorId >= 0; })},
        {"MossMiniLogic",          fd.HasCell([](Cell c) { return c.moss; })},
        {"LifebuoyMiniLogic",      bool(fd.lifebuoySettings)},
        {"StatueMiniLogic",        fd.HasCell([](Cell c) { return c.statue > 0; })},
        {"CollectorMiniLogic",     fd.HasCell([](Cell c) { return c.isColletor; })},
    };
    // clang-format on
    for (const auto& [name, wanted] : table) {
        if (!wanted) continue;
        if (const engine::Class* itsClass = Classes::Find(name))
            AddMiniLogic(*itsClass, fd);
        else
            Log::Error(std::string("there is no ") + name);
    }
}

// Adds at most one logic of a class. The class has to derive from LevelMiniLogic, as the result of
// the cast is used right away.
void MiniLogicAssistant::AddMiniLogic(const engine::Class& itsClass, const FieldData& fd) {
    for (const Ref<LevelMiniLogic>& logic : miniLogics)
        if (&logic->GetClass() == &itsClass) return;
    miniLogics.push_back(dynamic_cast<LevelMiniLogic*>(Object().AddComponent(itsClass)));
    miniLogics.back()->Initialize(fd);
}

void MiniLogicAssistant::DeInitialize() {
    // The list is emptied before the first Destroy, so nothing can reach a half-removed set of
    // rules through it.
    for (const Ref<LevelMiniLogic>& logic : std::exchange(miniLogics, {})) logic->Destroy();
}

void MiniLogicAssistant::ProcessMiniLogic() {
    // Runs over a copy, since Process may change the list, and skips entries that have become
    // empty meanwhile.
    for (const Ref<LevelMiniLogic>& logic : std::vector(miniLogics))
        if (logic) logic->Process();
}

bool MiniLogicAssistant::IsAllMiniLogicsComplete() const {
    // True for a level without any such rules.
    return std::ranges::all_of(miniLogics, [](const Ref<LevelMiniLogic>& logic) { return logic->IsComplete(); });
}

bool MiniLogicAssistant::IsAnyWorking() const {
    return std::ranges::any_of(miniLogics, [](const Ref<LevelMiniLogic>& logic) { return logic->IsWork(); });
}

} // namespace Match3Engine
