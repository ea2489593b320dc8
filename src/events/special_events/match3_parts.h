#pragma once
#include "events/special_events/special_event_item.h"
#include "match3/levels/additional_match3_data.h"
#include "match3/managers/task_logic.h"

struct EntityForDraw;

// What events may add to match-3. So far none does.

// Takes part in every level, once its event runs and its tutorial is over.
class Match3TaskLogicEventPart : public Match3Engine::IMatch3TaskLogicHandler {
public:
    virtual bool TakesPart() const = 0;
};

// The row of levels that an event has.
class LevelEventPart : public EventPart {
public:
    AdditionalMatch3Data match3Data;
};

// On the bus: more moves for nothing, now and then.
struct IFreeMoves : virtual IEventHandler {
    virtual void TryChangeValue() = 0; // may set its own table of deals
    virtual void OnUseFreeMoves() = 0;
};

// On the bus: shows coins of its own in the window of a won level.
struct ICoinsAnimation : virtual IEventHandler {
    virtual void Init(const Match3Engine::LevelFinishData& data) = 0;
    virtual void OnDrawView(const Ref<SceneObject>& item) = 0;
    virtual void OnCoinsInit(const Ref<SceneObject>& item, const std::vector<EntityForDraw>& componentsForFly) = 0;
    virtual void OnPiggyBankDraw(int multiplier, int balance, Vector3 start, Vector3 end) = 0;
};
