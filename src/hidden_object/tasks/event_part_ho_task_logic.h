#pragma once
#include "events/special_events/event_ui_points.h"
#include "events/special_events/parts/task_logic_parts.h"
#include "hidden_object/tasks/harvest.h"
#include "hidden_object/tasks/task_logic.h"

// What a special event makes of the player's levels. It takes part in each while its event runs, unless it is a main
// logic too: then it takes the place of the ordinary one.
//     class TournamentHOTaskLogicTopPorter : public TournamentHOTaskLogicBase {
//         int Count(const Harvest& won) const override { return won.keys; }
//     };
class EventPartHOTaskLogic : public EventPartTaskLogic, public IHOTaskLogicHandler {
public:
    static void Describe(ClassInfo<EventPartHOTaskLogic>& c);
    bool displayCollectItemsOnHO = false; // a level's windows show what it counts, in the pictures of UIPointsData
    bool isDefinedInProvider = false;     // only for the levels of its own event

    bool IsMainTaskLogic() const { return dynamic_cast<const IMainHOTaskLogic*>(this); }
    virtual Ref<engine::Sprite> CollectItemsSprite() const;
    int LastEarnedScores = 0;                      // in the current level
    virtual int PointsToLose() const { return 0; } // by leaving it
    Ref<EventUIPoints> UIPointsData() const { return EventItem ? EventItem->UIPointsData() : nullptr; } // or none

    // A kind that counts something overrides the last of these.
    void OnHOEntered() override;
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    virtual void OnWon(const Harvest& won) {}

protected:
    virtual bool ShowsPoints() const { return displayCollectItemsOnHO; }
    // An entry in the window that follows a won level, unless another event of the same kind has one.
    void ShowEarned(int points) const;
    static EventUIPointsHOManager* UIPointsManager(); // of the level; null outside of one
};
