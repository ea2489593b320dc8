#pragma once
#include "economy/booster_type.h"
#include "match3/windows/complexity.h"

class UIBoosterElement;
class UIBuyBoostersPanel;
class UICollectTaskInfo;

// Who opened the window of a level; it looks the same for all.
enum class WindowType { Default, Event, Sequnce, TournamentSequence };

// One stands before Maud's stall: the coming level, what she wants in it, and Play.
class Match3LevelDialog : public ComplexityDialog {
public:
    static void Describe(ClassInfo<Match3LevelDialog>& c);
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void StartLevel();

    void OnBoosterButtonClick(BoosterType type, bool buy);
    Ref<UIBoosterElement> GetBoosterElement(BoosterType type) const;

private:
    Routine LayOutBoard();

    Ref<UIBuyBoostersPanel> buyBoostersPanel; // where a layout has one
    Ref<engine::Text> titleTextElement;
    Ref<SceneObject> levelTasksContainer, orvina, orvinasPlace;
    Ref<UICollectTaskInfo> levelTaskTemplate;
};

// What Maud needs, for two seconds before the board comes. A tap sends it away sooner.
class TaskPanelDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TaskPanelDialog>& c);
    // With the goals: an OrderedMap of chip id to count.
    void OnOpen(const Params& param) override;
    void Close() override;

private:
    Routine CloseSoon();

    Ref<SceneObject> LevelTasks;
    Ref<UICollectTaskInfo> TaskInfoTemplate;
};
