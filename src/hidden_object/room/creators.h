#pragma once
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/rules/progress_data.h"

class HiddenObjectFactory;

// Chooses what lies in the room and what of it is wanted, and puts it there.
class IHiddenObjectCreator {
public:
    IHiddenObjectCreator(const ConfigurationData& configuration, const GameData& gameData, SceneObject& container);
    virtual ~IHiddenObjectCreator() = default;
    virtual void CreateHiddenObjects() = 0;
    const TaskItems& GetTaskItems() const { return taskItems; }

protected:
    using Items = std::vector<const HOItemConfigNoSprite*>;
    static Items ListOf(const std::vector<HOItemConfigNoSprite>& configs);
    template <class Factory> Factory FactoryFor(const Ref<engine::Atlas>& atlas) const {
        const auto& predefined = configuration.PredefinedItemPositions;
        return Factory(atlas, gameData.CurrentPosition, predefined ? &*predefined : nullptr);
    }
    void Create(HiddenObjectFactory& factory, const HOItemConfigNoSprite& config, bool wanted);

    const ConfigurationData& configuration;
    const IGameDataHelper& helper;
    const GameData& gameData;

private:
    SceneObject& container;
    TaskItems taskItems;
};

// Until the room has paid a key, the task is its start items. After that a share of the last task comes again, the rest
// of it stays out of the room altogether, and everything else is drawn: first from what no side button covers.
class HiddenObjectCreator : public IHiddenObjectCreator {
public:
    HiddenObjectCreator(const ConfigurationData& configuration, const GameData& gameData, SceneObject& container);
    void CreateHiddenObjects() override;

protected:
    // All that lies in the room, the task first.
    Items GetItemsToCollect();
    virtual int GetTaskItemsCount() const;
    bool IsWanted(const HOItemConfigNoSprite* item) const { return std::ranges::count(task, item) > 0; }

private:
    Items GetFirstAttemptTask();
    Items GetTask(const std::vector<std::string>& lastTask);
    std::vector<std::string> LastOrPredefinedTask() const;
    Items TakeOut(const std::function<bool(const HOItemConfigNoSprite*)>& isMeant); // of the pool
    static bool IsCovered(const PositionConfigNoSprite* place);
    Items DrawEvenly(size_t count, const HiddenObjectFactory& factory);
    void OrderByPlace(Items& list, const HiddenObjectFactory& factory) const;
    // Out of `from` and the pool.
    const HOItemConfigNoSprite* Draw(Items& from);

    Items pool, task;
    Items barred; // what this level doesn't ask for: it only fills a task or a room that would stay too small
};

class ThreeItemsCreator : public HiddenObjectCreator {
public:
    using HiddenObjectCreator::HiddenObjectCreator;

protected:
    int GetTaskItemsCount() const override { return 3 * HiddenObjectCreator::GetTaskItemsCount(); }
};

// What is wanted lies in only one of the two pictures.
class DifferenceCreator : public HiddenObjectCreator {
public:
    using HiddenObjectCreator::HiddenObjectCreator;
    void CreateHiddenObjects() override;
};

// Debris is wanted; the things only furnish the room.
class GarbageCreator : public IHiddenObjectCreator {
public:
    using IHiddenObjectCreator::IHiddenObjectCreator;
    void CreateHiddenObjects() override;
};
