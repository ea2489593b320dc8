#pragma once
#include "hidden_object/tasks/main_task_logic.h"
#include "hidden_object/tasks/tournament_ho_task_logics.h"

class Condition;
struct EndLevelDataRoyalRush;

// The main logic of the rooms that are played for the cardboard crown. What they pay in crowns is what counts; the row
// of wins is the event's own, and the player's ordinary one stays as it is.
class RoyalRushHOTaskLogic : public TournamentHOTaskLogicBase, public MainHOTaskLogic, public IPopupActionHanlder {
public:
    static void Describe(ClassInfo<RoyalRushHOTaskLogic>& c);

    // Its rooms are played instead of the ordinary ones by who asks for them in its windows, and by the button "Play"
    // of who has joined. All other ways lead to rooms that give stars.
    static bool IsJoined();
    static void ChooseItsRooms(bool does);
    static bool AreItsRoomsChosen();

    bool squeezeOutStandardLogic = true;

    void SetupAnalyticsTaskLogic() override;
    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override;
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    void OnTimeOut(const FinishData& finishData) override;
    void OnManualLeave(const FinishData& finishData) override;
    void OnLevelFailed(const FinishData& finishData) override;

    void OnPopupAction() override; // one of its rooms

    bool SqueezeOutStandardLogic() const override { return squeezeOutStandardLogic; }
    EventUIPointsHOManager& EventPointsManager() override { return eventPoints; }
    const IHOPopupGetter& HOPopupGetter() const override { return popups; }

private:
    bool IsStreakOpen();
    static void EndRow(const FinishData& finishData, const char* result);

    EventUIPointsHOManager eventPoints;
    RoyalRushHOPopupGetter popups;
    Ref<Condition> streakCondition;
    bool isPaid = false;
};
