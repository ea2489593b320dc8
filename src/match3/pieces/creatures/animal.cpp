#include "match3/pieces/creatures/animal.h"

#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void AnimalRoad::SetUp(const CellData& cell) {
    animId = cell.animalId;
    roadId = cell.animalRoadId;
}

void Animal::Describe(ClassInfo<Animal>& c) {
    c.Base<Chip>();
    FIELDS(c, dogTarget, dogAnimController, moveSpeed);
}

void Animal::SetUp(const CellData& cell) {
    animId = cell.animalId;
    isTarget = cell.animalTarget;
    dogTarget->SetActive(isTarget);
    dogAnimController->Object().SetActive(!isTarget);
}

void Animal::Connect() {
    if (isTarget) return;
    std::vector<Ref<AnimalRoad>> cells = Board()->GetSubstrates<AnimalRoad>();
    std::erase_if(cells, [this](const Ref<AnimalRoad>& cell) { return cell->animId != animId; });
    std::ranges::stable_sort(cells, {}, [](const Ref<AnimalRoad>& cell) { return cell->roadId; });
    for (const Ref<AnimalRoad>& cell : cells)
        if (cell->roadId > cells.front()->roadId) road.push_back(cell->slot);
    WaitForRoad();
}

void Animal::PlayDogAnim(std::string_view name, bool loops) {
    if (dogAnimController->Current() != name) dogAnimController->SetAnimation(name, loops);
}

// He sits facing the way that he will go.
void Animal::WaitForRoad() {
    PlayDogAnim("idle");
    if (road.empty()) return;
    dogAnimController->Object().SetLocalScale({road.front()->x < X() ? -1.f : 1.f, 1, 1});
    road.front()->OnChipRemoved.Add(this, &Animal::TryMoveByRoad);
}

void Animal::TryMoveByRoad() {
    if (!isTarget && !destroing && !moving.IsRunning()) moving = StartRoutine(Move());
}

// A cushion counts if it isn't the very first.
size_t Animal::CountFreeCells() const {
    size_t count = 0;
    for (const Ref<Slot>& slot : road) {
        if (slot->GetFirstAbility() || slot->waitChip) break;
        if (slot->GetChip()) return count + (count > 0 && slot->GetChip()->IsTarget());
        ++count;
    }
    return count;
}

Routine Animal::Move() {
    const Hold nothingFalls = Session()->waiting.Take(), notJudged = Session()->processing.Take();
    co_await NextFrame();
    co_await Until([] { return Session()->CanIWait(); });
    while (const size_t cells = parentSlot ? CountFreeCells() : 0) {
        const bool arrives = bool(road[cells - 1]->GetChip());
        co_await Walk(cells);
        if (arrives) {
            StartRoutine(CollectTarget());
            co_return;
        }
        WaitForRoad();
    }
}

Routine Animal::Walk(size_t cells) {
    const Hold walking = Session()->animate.Take(), noSwaps = Session()->matching.Take();
    const Slots way(road.begin(), road.begin() + ptrdiff_t(cells));
    const Ref<Chip> cushion = way.back()->GetChip();
    const Ref<Slot> left = parentSlot;
    road.front()->OnChipRemoved.Remove(this, &Animal::TryMoveByRoad);
    road.erase(road.begin(), road.begin() + ptrdiff_t(cells));
    way.back()->SetChip(this);
    left->OnChipRemoved.Raise();
    matching = true;
    dogAnimController->Object().SetLocalScale({1, 1, 1});
    PlaySound(Sound::Move);
    for (const Ref<Slot>& slot : way) {
        const Vector3 step = slot->Position() - Position();
        PlayDogAnim(std::abs(step.y) < 0.2f ? (step.x > 0 ? "right" : "left") : (step.y > 0 ? "up" : "down"));
        Object().SetParent(&slot->Object());
        co_await Glide(&Object(), 1 / moveSpeed);
    }
    matching = false;
    if (!cushion) co_return;
    dogTarget->SetActive(true); // the cushion belongs to the dog now, and goes with him
    cushion->DestroyChip();
}

Routine Animal::CollectTarget() {
    const Hold notJudged = Session()->processing.Take();
    destroing = true;
    ReportAsIcon(*this, collectId);
    PlayCrushEffect();
    PlayDogAnim("arrive", false);
    const float seconds = dogAnimController->Duration("arrive");
    engine::Tween::Scale(&Object(), 0.f, seconds / 4).Delay(seconds * 3 / 4);
    co_await Seconds(seconds);
    DestroyChip();
}

} // namespace Match3Engine
