#pragma once
#include "core/game/game_unit.h"
#include "core/startup/schedule.h"
#include "events/wheel/fortune_wheel_config.h"

class Condition;

// The fortune wheel: one free turn a day, and with each of them one that can be bought. Only the testers' panel makes
// this controller.
class FortuneWheelController : public ScheduleElement, public IGameUnit {
public:
    // The game's; made at the first use.
    static FortuneWheelController& Made();

    Event<> OnWheelSpinedAction, OnEndTimerAction;
    void CheckToEnableWheel();
    void WheelSpined();
    void CheatResetProgress(); // for testers: the free turn is due again

    void OnGameStart() override { CheckToEnableWheel(); }
    void OnGameReset() override { CheckToEnableWheel(); }
    void OnGameEvent(const GameEventArgs& args) override { CheckToEnableWheel(); }

    // ---- The bank, where the wheel hangs, opens by itself while a free turn waits.
    void TryShowWindow();
    std::string_view Id() const override { return "FortuneWheelController"; }
    void Start() override;

private:
    void StartTimer();
    void OnEndTimer();
    bool timerEnabled = false;
};

// The wheels of one day of the story, and the turns that the player takes on them.
class FortuneWheelWindowHelper {
public:
    FortuneWheelWindowHelper();
    // As the save has it; also not available when there is no wheel for today.
    FortuneWheel::WheelType GetWheelType() const;
    const FortuneWheel::WheelData& Wheel(FortuneWheel::WheelType type) const {
        return type == FortuneWheel::WheelType::Paid ? paidWheel : freeWheel;
    }
    // Draws, grants and saves before anything turns. None when no turn is left, or nothing could be won; then none is
    // spent.
    std::optional<FortuneWheel::WinableSector> Spin() const;

private:
    FortuneWheel::WheelData freeWheel, paidWheel;
};
