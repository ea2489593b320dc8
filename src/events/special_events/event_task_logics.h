#pragma once
#include "events/line/line_event.h"
#include "events/tournaments/tournament_event_item.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

// What the single events make of a level, as far as its result window and its tutorials ask. So far none takes part.

// The candy board lets a firefly into the room.
struct IFireflyView : Watched {
    bool IsFireflyShowed = false;
    Event<> OnShowFirefly;
};
struct IVorudUruzadeFireflyController : Watched {
    virtual void PauseTimerListeners() = 0; // until the room takes taps again
};
class VorudUruzadeHOTaskLogic : public EventPartHOTaskLogic {
public:
    Ref<IFireflyView> FireflyView;
    Ref<IVorudUruzadeFireflyController> FireflyController;
};

class DiceTicketHOTaskLogic : public EventPartHOTaskLogic {
public:
    Ref<TournamentEventItem> TournamentEventItemDice;
};

class ItemShopHOTaskLogic : public EventPartHOTaskLogic {
public:
    bool CanShowProgressBar = false, CanReceiveItem = false;
};

class PiggyBankHOTaskLogic : public EventPartHOTaskLogic {
public:
    bool IsAvailable = false, IsFullByPrewValue = false;
    std::string ProgressCountDialogId; // empty: the usual one
};
