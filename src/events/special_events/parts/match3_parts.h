#pragma once
#include "events/special_events/parts/task_logic_parts.h"
#include "match3/levels/additional_match3_data.h"

struct EntityForDraw;
namespace Match3Engine {
class MechanicsSettings;
}

// The row of levels at the stall that an event has. After one of them its window comes back.
class LevelEventPart : public EventPart {
public:
    static void Describe(ClassInfo<LevelEventPart>& c);
    AdditionalMatch3Data match3Data;
    std::string mechanicsSettingsSO;                // of the bundle "uibundle": what its levels have besides
    Ref<Match3Engine::MechanicsSettings> mechanics; // the same, from its window's first opening to its end
    void StartEvent() override;                     // at the first of them
    void EndEvent() override;
    void UpdateEvent() override;
    void OnGameEvent(const GameEventArgs& args) override;
    virtual void UpdateFromLevel(bool win);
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
