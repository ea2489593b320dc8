/*
 * Links a special event to the running level: it puts the event's kind of points on the main
 * logic's manager at the entry and hands a win to OnWon as a Harvest.
 */
#include "hidden_object/tasks/event_part_ho_task_logic.h"

void EventPartHOTaskLogic::Describe(ClassInfo<EventPartHOTaskLogic>& c) {
    c.Base<EventPartTaskLogic>();
    FIELDS(c, displayCollectItemsOnHO, isDefinedInProvider);
}

Ref<engine::Sprite> EventPartHOTaskLogic::CollectItemsSprite() const {
    const Ref<EventUIPoints> points = UIPointsData();
    return points ? points->earnedItemSprite : Ref<engine::Sprite>();
}

// The pointer leads to what the main logic returns and keeps nothing alive, so ask for it anew at
// each use.
EventUIPointsHOManager* EventPartHOTaskLogic::UIPointsManager() {
    const Ref<IMainHOTaskLogic> main = EventManager::GetHandler<IMainHOTaskLogic>();
    return main ? &main->EventPointsManager() : nullptr;
}

void EventPartHOTaskLogic::OnHOEntered() {
    LastEarnedScores = 0;
    if (const Ref<EventUIPoints> points = UIPointsData(); points && ShowsPoints() && UIPointsManager())
        UIPointsManager()->AddPointsToShow(points);
}

void EventPartHOTaskLogic::OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {
    OnWon(Harvest(*finishData, *completeData));
}

// Zero or fewer points make no entry, nor does an event without point data.
void EventPartHOTaskLogic::ShowEarned(int points) const {
    const Ref<EventUIPoints> kind = UIPointsData();
    if (points > 0 && kind && UIPointsManager() && UIPointsManager()->CanShowCollectPoints(kind->pointsType))
        UIPointsManager()->AddCompleteEarnPointsData({points, kind});
}
