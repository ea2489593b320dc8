/*
 * Declares the collectors that turn taps into finds, one for ordinary classic levels and one for
 * the speed league. Each is built with the level, its hud components and a raycaster, and must be
 * given its task through Initialize before taps make sense. The ordinary one also needs
 * InitializeByRules and then StartTimer, while the league's clock waits for its start panel.
 */
#pragma once
#include "core/singletons/singleton.h"
#include "hidden_object/classic/level/boosters.h"
#include "hidden_object/classic/level_config_helper.h"
#include "hidden_object/classic/progress_handler.h"

class IHiddenObjectRaycaster;

class HiddenObjectCollector : public IHiddenObjectCollector {
public:
    HiddenObjectCollector(Shared<ClassicLevel> level, const Ref<HiddenObjectComponents>& components,
                          Shared<IHiddenObjectRaycaster> raycaster, const HOLevelConfigHelper& rules);
    ~HiddenObjectCollector() override;
    void Initialize(const Items& taskItems, const HOComponentsConfig& config,
                    const std::vector<Ref<HoCollectionItemMB>>& collectionItems) override;
    // Takes the items of the whole scene, not just those of the task.
    void SetTotalItems(const std::vector<Shared<IHiddenObject>>& items) override;
    // Task, clock, score and helpers.
    void InitializeByRules(const HOComponentsConfig& config);
    // Separate from the set-up, so that a lesson can be launched before the clock runs.
    void StartTimer();

    void OnClick(Vector3 screenPosition, std::string id) override;
    void Fail() override;
    void Quit() override;
    void SaveAppCloseAnalytics() override { progressHandler.ForceSave(); }
    int CollectedItemsCount() const override { return model.CollectedItemsCount(); }
    const HiddenObjectCollectorModel& Model() const { return model; }

private:
    void InitTaskPanel();
    void CollectHO(const std::string& id);
    void AfterCollect();
    void CheckFinish();
    void CompleteLevel();
    void OnTimeEnd();
    int GetMissTapPercent() const;

    const Shared<ClassicLevel> level;
    // A plain reference: whoever builds the collector must keep the components alive for as long
    // as it exists.
    HiddenObjectComponents& components;
    const Shared<IHiddenObjectRaycaster> raycaster;
    // A copy, so the rules passed to the constructor may go out of scope.
    const HOLevelConfigHelper rules;
    // Keep it above boosters, whose constructor is given the model; members are built in the order
    // they are declared.
    HiddenObjectCollectorModel model;
    HiddenObjectBoosters boosters;
    HiddenObjectProgressHandler progressHandler;
    bool levelIsCompleted = false;
    // Empty until the level is completed or failed, then keeps the classic time stopped.
    Hold over;
};

class HiddenObjectComponentsSpeedEvent;

// Where the windows of the speed league reach its level.
struct HiddenObjectAcctionsHandlerSpeedEvent : Singleton<HiddenObjectAcctionsHandlerSpeedEvent> {
    // Quit is heard by the league's collector, which then reports no result. AppClose is raised
    // when the manager is told to save before closing.
    Event<> Quit, AppClose;
};

// Of the speed league: as many finds as there is time for.
class HiddenObjectCollectorSpeedEvent : public Watched {
public:
    HiddenObjectCollectorSpeedEvent(Shared<ClassicLevel> level, const Ref<HiddenObjectComponentsSpeedEvent>& components,
                                    Shared<IHiddenObjectRaycaster> raycaster);
    ~HiddenObjectCollectorSpeedEvent() override;
    void Initialize(const IHiddenObjectCollector::Items& taskItems, const HOComponentsConfig& config, float seconds);
    void OnClick(Vector3 screenPosition, std::string id);
    int GetMissTapPercent() const;
    const HiddenObjectCollectorModel& Model() const { return model; }
    Event<> CollectItemEvent;

private:
    void StartGame();
    void CollectHO(const std::string& id);
    void AfterCollect();
    void OnTimeEnd();

    const Shared<ClassicLevel> level;
    HiddenObjectComponentsSpeedEvent& components;
    const Shared<IHiddenObjectRaycaster> raycaster;
    HiddenObjectCollectorModel model;
    // Either flag makes OnTimeEnd return at once; levelIsCompleted also bars further finds.
    bool levelIsCompleted = false, isQuited = false;
    Hold over;
};
