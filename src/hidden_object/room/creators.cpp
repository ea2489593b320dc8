/*
 * Decides which things lie in a room and which of them must be found, then has a factory build
 * them. The constructor fills a pool with pointers into the scene configuration, which must
 * therefore outlive the creator. GetItemsToCollect moves things from the pool into the task and
 * then into the rest of the room, and Create places each one and records the wanted ones. Drawing
 * uses the pool up, so a creator is good for one run. The debris variant has no pool and picks
 * straight from two configurations.
 */
#include "hidden_object/room/creators.h"

#include "core/logs/debug_log.h"
#include "data/collections/enumerable.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/item_factory.h"
#include "hidden_object/room/level_scene.h"

IHiddenObjectCreator::IHiddenObjectCreator(const ConfigurationData& configuration, const GameData& gameData,
                                           SceneObject& container)
    : configuration(configuration), helper(*configuration.GameDataHelper), gameData(gameData), container(container) {}

IHiddenObjectCreator::Items IHiddenObjectCreator::ListOf(const std::vector<HOItemConfigNoSprite>& configs) {
    Items items;
    for (const HOItemConfigNoSprite& config : configs) items.push_back(&config);
    return items;
}

// A thing without a usable place or sprite comes back empty from the factory and is not recorded,
// so the task can end up shorter than what was drawn.
void IHiddenObjectCreator::Create(HiddenObjectFactory& factory, const HOItemConfigNoSprite& config, bool wanted) {
    const Ref<HiddenObjectMB> item = factory.CreateObject(config, container);
    if (item && wanted) taskItems[config.hoObjectId] = item->GetHiddenObject();
}

// ---- Things

HiddenObjectCreator::HiddenObjectCreator(const ConfigurationData& configuration, const GameData& gameData,
                                         SceneObject& container)
    : IHiddenObjectCreator(configuration, gameData, container), pool(ListOf(configuration.SceneConfig->GetObjects())) {
    using GameConfiguration::AvailableItems;
    // Keeps the first things in configuration order: a value of 5 leaves five of thirty, a
    // negative one none. Start items are looked up in the full list, so this cut doesn't touch
    // them.
    if (const AvailableItems available = helper.GetAvailableItems();
        available.itemsType == AvailableItems::ItemsType::Scpecific)
        pool.resize(size_t(std::clamp(available.value, 0, int(pool.size()))));
}

void HiddenObjectCreator::CreateHiddenObjects() {
    auto factory = FactoryFor<HiddenObjectFactory>(configuration.ItemsAtlasContainer);
    for (const HOItemConfigNoSprite* item : GetItemsToCollect()) Create(factory, *item, IsWanted(item));
}

int HiddenObjectCreator::GetTaskItemsCount() const { return helper.GetTaskItemsCount(gameData.ModeType); }

// `from` must not be empty. The thing leaves both lists so that it isn't drawn twice; where `from`
// is the pool, the second erase finds nothing.
const HOItemConfigNoSprite* HiddenObjectCreator::Draw(Items& from) {
    const HOItemConfigNoSprite* item = IEnumerableExtentions::PickRandom(from);
    std::erase(from, item);
    std::erase(pool, item);
    return item;
}

HiddenObjectCreator::Items HiddenObjectCreator::GetItemsToCollect() {
    const bool isSet = gameData.KeysCount <= 0 && !gameData.IsDataOverride && !helper.GetStartItems().empty();
    task = isSet ? GetFirstAttemptTask() : GetTask(LastOrPredefinedTask());
    const int places = helper.GetSceneItemsCount();
    if (places < int(task.size()))
        Log::Error(engine::Format("sceneItems({0}) < taskItems({1}), check config", places, task.size()));
    // With 12 places and a task of 5, seven more are needed: a pool of 4 gives three of them and
    // the barred things the other four.
    Items scene = task;
    // One thing always stays in the pool.
    while (int(scene.size()) < places && pool.size() > 1) scene.push_back(Draw(pool));
    while (int(scene.size()) < places && !barred.empty()) scene.push_back(Draw(barred));
    if (int(scene.size()) < places)
        Log::Error(engine::Format("HiddenObjectCreator: sceneItems({0}) != availableItems({1}), check config", places,
                                  scene.size()));
    return scene;
}

HiddenObjectCreator::Items HiddenObjectCreator::GetFirstAttemptTask() {
    Items all = ListOf(configuration.SceneConfig->GetObjects()), first;
    for (const std::string& name : helper.GetStartItems()) {
        // Only the configured name is lowered, so a start item has to be written in lower case to
        // match.
        const auto item = std::ranges::find(all, name, [](auto* config) { return engine::ToLower(config->hoName); });
        if (item == all.end()) {
            DebugLog("There is no start item " + name);
            continue;
        }
        first.push_back(*item);
        std::erase(pool, *item);
        // Taken out so that a name listed twice can't yield the same thing again; this comes last
        // because it invalidates `item`.
        all.erase(item);
    }
    return first;
}

std::vector<std::string> HiddenObjectCreator::LastOrPredefinedTask() const {
    const auto& predefined = configuration.PredefinedItemPositions;
    const auto& all = configuration.SceneConfig->GetObjects();
    std::vector<std::string> ids;
    for (const std::string& name : predefined ? predefined->GetPredefinedItems() : std::vector<std::string>()) {
        if (const auto item = std::ranges::find(all, name, &HOItemConfigNoSprite::hoName); item != all.end())
            ids.push_back(item->hoObjectId);
        else
            Log::Error("There is no predefined item " + name);
    }
    // Also the fallback when none of the predefined names is known.
    return ids.empty() ? gameData.LastItemsId : ids;
}

HiddenObjectCreator::Items HiddenObjectCreator::GetTask(const std::vector<std::string>& lastTask) {
    const int count = GetTaskItemsCount();
    // The share is a fraction of the count: 0.3 of 6 is 1.8 and gives 2. Halves go to the even
    // number in the default rounding mode, so 0.5 of 5 gives 2.
    const int again =
        std::min(count, int(std::nearbyint(helper.GetOldElementsPercent(gameData.ModeType) * float(count))));
    const auto isIn = [](const std::vector<std::string>& ids) {
        return [&ids](const HOItemConfigNoSprite* item) { return std::ranges::count(ids, item->hoObjectId) > 0; };
    };
    const auto factory = FactoryFor<HiddenObjectFactory>(configuration.ItemsAtlasContainer);
    // TakeOut shrinks the pool step by step, so a thing lands in the first list that claims it.
    // Look-alikes go first and don't count as old, even if the last task had them.
    Items lookAlikes = TakeOut([&](const HOItemConfigNoSprite* item) {
        const PositionConfigNoSprite* place = factory.GetPosition(*item);
        return place && place->isLookAlike;
    });
    Items old = TakeOut(isIn(lastTask)), drawn;
    while (int(drawn.size()) < again && !old.empty()) drawn.push_back(Draw(old));
    Items lately; // things of the last levels, which don't come again either where all is to be new
    if (again == 0) {
        lately = TakeOut(isIn(gameData.LastItemsId));
        const Items before = TakeOut(isIn(gameData.ItemsOfLastLevels));
        lately.insert(lately.end(), before.begin(), before.end());
    }
    Items covered = TakeOut([&](const HOItemConfigNoSprite* item) { return IsCovered(factory.GetPosition(*item)); });
    // Gives nothing when the pool is smaller than the count. The loop below then uses up one
    // source before the next: with 6 wanted, 4 in the pool and 3 covered, it takes 4 and 2.
    if (again == 0) drawn = DrawEvenly(size_t(count), factory);
    for (Items* from : {&pool, &covered, &lately, &old, &lookAlikes})
        while (int(drawn.size()) < count && !from->empty()) drawn.push_back(Draw(*from));
    if (int(drawn.size()) < count)
        Log::Error(engine::Format("taskItems({0}) > availableItems({1}), check config", count, drawn.size()));
    // What is left of these may still furnish the room, while recent things come in only when the
    // pool runs short.
    for (const Items* rest : {&covered, &lookAlikes}) pool.insert(pool.end(), rest->begin(), rest->end());
    for (const Items* rest : {&lately, &old}) barred.insert(barred.end(), rest->begin(), rest->end());
    if (again == 0) OrderByPlace(drawn, factory);
    return drawn;
}

// Each list has something of all: from what is found at once to what hides best.
HiddenObjectCreator::Items HiddenObjectCreator::DrawEvenly(size_t count, const HiddenObjectFactory& factory) {
    // Shuffled first, since the stable sort keeps that random order among things of equal effort.
    Items sorted = IEnumerableExtentions::Shuffle(pool), drawn;
    std::ranges::stable_sort(sorted, {}, [&](const HOItemConfigNoSprite* item) {
        const PositionConfigNoSprite* place = factory.GetPosition(*item);
        return place ? place->effort : 0;
    });
    for (size_t i = 0; i < count && count <= sorted.size(); ++i) {
        // Ten things for a count of 3 are cut at 0, 3, 6 and 10, and one is drawn from each part.
        const auto at = [&](size_t part) { return sorted.begin() + ptrdiff_t(part * sorted.size() / count); };
        Items part(at(i), at(i + 1));
        drawn.push_back(Draw(part));
    }
    return drawn;
}

// A list goes through the room once, from one end to the other, third by third: nobody pushes the room back and forth.
// Rounds of three lie together.
void HiddenObjectCreator::OrderByPlace(Items& list, const HiddenObjectFactory& factory) const {
    const auto across = [&](const HOItemConfigNoSprite* item) {
        const PositionConfigNoSprite* place = factory.GetPosition(*item);
        const float x = place ? place->itemImage.position.x : 0;
        // The direction flips with the entrance count: even ones go by rising x, odd ones by
        // falling x.
        return gameData.EntranceCount % 2 == 0 ? x : -x;
    };
    Items sorted = list;
    std::ranges::stable_sort(sorted, {}, across);
    const auto parts = gameData.ModeType == HOModeType::threeItems ? std::ssize(list) / 3 : 3;
    // Of seven things in three parts, places 0 to 2 fall in the first, 3 and 4 in the second, 5
    // and 6 in the last. The stable sort keeps the drawn order within each.
    std::ranges::stable_sort(list, {}, [&](const HOItemConfigNoSprite* item) {
        return parts * (std::ranges::find(sorted, item) - sorted.begin()) / std::ssize(sorted);
    });
}

HiddenObjectCreator::Items
HiddenObjectCreator::TakeOut(const std::function<bool(const HOItemConfigNoSprite*)>& isMeant) {
    // The things to keep move to the front and the meant ones to the tail, both in their old
    // order.
    const auto taken = std::ranges::stable_partition(pool, std::not_fn(isMeant));
    const Items items(taken.begin(), taken.end());
    pool.erase(taken.begin(), taken.end());
    return items;
}

// By a side button, at the first view.
bool HiddenObjectCreator::IsCovered(const PositionConfigNoSprite* place) {
    if (!place) return false;
    const Vector2 at = CameraManager::Instance()->MainCamera()->WorldToScreen(place->itemImage.position).XY();
    return at.x > 0 && at.x < float(engine::Screen::Width()) && LevelScene::IsBesideSideButtons(at);
}

void DifferenceCreator::CreateHiddenObjects() {
    auto inBoth = FactoryFor<HiddenObjectFactory>(configuration.ItemsAtlasContainer);
    auto inOne = FactoryFor<DifferenceFactory>(configuration.ItemsAtlasContainer);
    // One factory serves the whole loop because its counter alternates the pictures: five wanted
    // things split three to two. Shuffling keeps the list's order from deciding the sides.
    for (const HOItemConfigNoSprite* item : IEnumerableExtentions::Shuffle(GetItemsToCollect()))
        Create(IsWanted(item) ? inOne : inBoth, *item, IsWanted(item));
}

// ---- Debris

void GarbageCreator::CreateHiddenObjects() {
    using IEnumerableExtentions::PickRandom;
    auto things = FactoryFor<HiddenObjectFactory>(configuration.ItemsAtlasContainer);
    for (const auto* item : PickRandom(ListOf(configuration.SceneConfig->GetObjects()), helper.GetSceneItemsCount()))
        Create(things, *item, false);
    // Without predefined positions, debris goes by the current position and keeps its own sorting
    // orders.
    HiddenObjectFactory debris(configuration.GarbageAtlasContainer, gameData.CurrentPosition, nullptr);
    const int count = helper.GetTaskItemsCount(gameData.ModeType);
    for (const auto* item : PickRandom(ListOf(configuration.GarbageConfig->GetObjects()), count))
        Create(debris, *item, true);
}
