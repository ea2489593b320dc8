#pragma once
#include "data/events/event_listener.h"
#include "engine/assets/asset.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/level_timer.h"

struct MissClickInfo {
    static void Describe(ClassInfo<MissClickInfo>& c) { FIELDS(c, _clickNumber, _penaltyTime, _timeBetweenClick); }
    int _clickNumber = 0;        // from this count on
    float _penaltyTime = 0;      // seconds
    float _timeBetweenClick = 0; // at most so long after the miss before it
};

// In both tables the last row that fits counts. A miss that no fast row fits is the first of a new series, so those
// rows have to begin at 2, if only with one that costs nothing.
class MissClickConfiguration : public engine::Asset {
public:
    static void Describe(ClassInfo<MissClickConfiguration>& c);
    std::vector<MissClickInfo> _fastClickPenaltyConfigurations; // by fast misses in a row
    std::vector<MissClickInfo> _clickPenaltyConfigurations;     // by the how-manieth fourth miss it is
};

class IMissClickController {
public:
    virtual ~IMissClickController() = default;
    Event<const MissClickedData&> OnMissClicked;
    virtual void Dispose() = 0;
};

// Decides what a tap beside the mark costs. Drumming on the screen is punished at once, steady guessing at every fourth
// miss; a find forgives both.
class MissClickController : public IMissClickController {
public:
    MissClickController(IHiddenObjectController& controller, Ref<MissClickConfiguration> configuration);
    void Dispose() override;

protected:
    virtual const MissClickInfo* GetPenaltyInfo(const std::vector<MissClickInfo>& table, int clickId,
                                                float lastClickTime) const;
    virtual int MissesForPenalty() const { return 4; }
    virtual bool CountTowardsCoolDown(float lastClickTime) { return false; }

private:
    void OnMissClick(Vector3 position);

    Ref<MissClickConfiguration> configuration;
    EventListener listener;
    LevelTimer sinceLastMiss;
    int fastClickCounter = 0, invalidClickCounter = 0, invalidPenaltyCounter = 0;
};

// Without a clock to take time from, a burst of misses asks for a short break.
class MissClickNoTimeController : public MissClickController {
public:
    using MissClickController::MissClickController;

protected:
    const MissClickInfo* GetPenaltyInfo(const std::vector<MissClickInfo>& table, int clickId,
                                        float lastClickTime) const override;
    int MissesForPenalty() const override { return missClickCountBeforePenalty; }
    bool CountTowardsCoolDown(float lastClickTime) override;

private:
    static constexpr float timeBetweenClick = 1;
    static constexpr int missClickCountBeforePenalty = 7;
    int missClickNoTimeCounter = 1;
};
