#pragma once
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/ho_mode_type.h"
#include "persistence/progress/ho_enter_data.h"

class EventPartHOTaskLogic;
class IGameDataHelper;
class IHiddenObjectSceneContext;
struct IMainHOTaskLogic;

// Everything that was decided about a level before it starts. It serves one start.
struct HOInitializationData : Watched {
    Ref<HOEnterSO> enterSO;
    Shared<HOEnterData> enterData; // the room's record in the save
    Shared<int> streak;            // the row of wins that it belongs to: the player's, the coin mode's or an event's
    QZ::HO::HOModeType hoMode{};
    int presetDifficulty = 0;
    bool takesHelpers = true; // clock, combo and stamp do something in it
    Shared<IGameDataHelper> helper;
    Shared<IMainHOTaskLogic> mainTaskLogic;
    std::vector<Shared<EventPartHOTaskLogic>> eventTaskLogics;
    // Makes what builds and runs the level; not before it starts, since most selections are only looked at.
    std::function<Shared<IHiddenObjectSceneContext>()> sceneContext;

    int EnergyCost() const;
};
