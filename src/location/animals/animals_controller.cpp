/*
 * Keeps animals coming while the story allows their kind. SpamAnimals starts a kind once, with an
 * animal for each route up to its limit; when one leaves by itself, OnRemoveAnimalFromScene sends
 * another along the same route if the condition still holds. `running` holds the kinds already
 * started, and `session` tells delayed calls whether a pause has come between. Ending a pause only
 * lifts the flag: SpamAnimals has to be called to bring animals back.
 */
#include "location/animals/animals_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "location/story_state.h"

void AnimalData::Describe(ClassInfo<AnimalData>& c) {
    c.Base<Asset>();
    FIELDS(c, animalName, animalType, ways, movementSettings, delay, maxCountOnScene, activateAI);
    FIELDS(c, completedQuestId, copmletedQuestIdFinish);
}

bool AnimalData::CheckCondition() const {
    return StoryState::IsQuestCompleted(completedQuestId) &&
           !(animalType == AnimalType::Hedgehog && StoryState::IsQuestCompleted(copmletedQuestIdFinish));
}

void AnimalsDataBase::Describe(ClassInfo<AnimalsDataBase>& c) {
    c.Base<Asset>();
    FIELDS(c, animals, delay);
}

void AnimalsController::Describe(ClassInfo<AnimalsController>& c) {
    c.Base<Component>();
    FIELDS(c, animalsDataBase);
}

void AnimalsController::Initialize() {
    // Clears what an earlier run left; the flag is then lifted at once, as SpamAnimals does
    // nothing while paused.
    PauseSystem(true);
    paused = false;
    if (!animalsDataBase) animalsDataBase = engine::AssetStore::Get<AnimalsDataBase>("settings", "AnimalsDataBase");
    Game()->OnQuestCompleted.Add(this, &AnimalsController::OnQuestCompleted);
    SpamAnimals(false);
}

void AnimalsController::PauseSystem(bool status) {
    paused = status;
    if (!paused) return;
    ++session;
    // Lets SpamAnimals start these kinds anew.
    running.clear();
    // The list is emptied before the loop, so destroying an object can't change what is being
    // walked.
    for (const Ref<BaseAnimalAI>& animal : std::exchange(spawnedAnimals, {}))
        if (animal) animal->Object().Destroy();
}

void AnimalsController::SpamAnimals(bool spamFromQuest) {
    const auto settings = ResourceManager::GetGameSettings();
    if (paused || !animalsDataBase || !settings || !settings->activateAnimalsSystem) return;
    for (const Ref<AnimalData>& data : animalsDataBase->animals) {
        if (!data || !data->CheckCondition() || std::ranges::count(running, data)) continue;
        running.push_back(data);
        // The limit may exceed the routes: 5 allowed with 3 routes gives 3 animals.
        for (int way = 0; way < std::min(data->maxCountOnScene, int(data->ways.size())); ++way) {
            if (spamFromQuest)
                SpawnAnimalInScene(data, way);
            else
                SpawnAnimalWithDelay(data, way, animalsDataBase->delay.GetRandom());
        }
    }
}

void AnimalsController::SpawnAnimalWithDelay(const Ref<AnimalData>& data, int way, float wait) {
    // A call left from before a pause carries an older number and does nothing.
    CallLater(wait + data->delay.GetRandom(), [this, data, way, now = session] {
        if (now == session && data) SpawnAnimalInScene(data, way);
    });
}

void AnimalsController::SpawnAnimalInScene(const Ref<AnimalData>& data, int way) {
    auto layout = ResourceManager::GetLocationAssetByName<engine::Layout>(data->animalName);
    if (!layout) layout = engine::AssetStore::Get<engine::Layout>("gardenscene", "animals/" + data->animalName);
    const Ref<SceneObject> root = engine::World::Get().FindTagged("AnimalsTag");
    if (!layout || !root) return;
    const AnimalData::Way& route = data->ways[size_t(way)];
    const Ref<BaseAnimalAI> animal = spawnedAnimals.emplace_back(layout->Make(root.Get())->Get<BaseAnimalAI>());
    animal->Object().SetName(data->animalName + std::to_string(animalIndex++));
    animal->Object().SetPosition(route.startPoint);
    animal->currentData = data;
    animal->currentAnimalWay = way;
    animal->isAIRunning = data->activateAI;
    animal->SetWaypointsToMove(route.wayPoints);
    // Repeats each style by its weight: Linear 3 and Spiral 1 give four entries, three of them
    // Linear. A weight of 0 or less adds none.
    if (const auto bird = animal.As<BirdMovementAI>())
        for (const auto& [type, weight] : data->movementSettings)
            bird->behaviourMotion.insert(bird->behaviourMotion.end(), size_t(std::max(weight, 0)), type);
    if (const auto bat = animal.As<WaypointsMovementAI>(); bat && data->animalType == AnimalType::Bat) bat->speed = 5;
}

void AnimalsController::OnRemoveAnimalFromScene(BaseAnimalAI& animal) {
    std::erase(spawnedAnimals, &animal);
    // The 0 leaves out the database's delay, so the next one waits by its kind's own delay alone.
    if (!paused && animal.currentData && animal.currentData->CheckCondition())
        SpawnAnimalWithDelay(animal.currentData, animal.currentAnimalWay, 0);
}
