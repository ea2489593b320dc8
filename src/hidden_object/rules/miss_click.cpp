/*
 * Turns each miss into a time penalty and a cool-down signal. A miss is first looked up as part of
 * a fast series and, failing that, as one of the steady misses, with the gap since the miss before
 * it deciding. The second controller swaps the lookup and adds a count of its own.
 */
#include "hidden_object/rules/miss_click.h"

#include "hidden_object/rules/hidden_object_controller.h"

void MissClickConfiguration::Describe(ClassInfo<MissClickConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, _fastClickPenaltyConfigurations, _clickPenaltyConfigurations);
}

MissClickController::MissClickController(IHiddenObjectController& controller, Ref<MissClickConfiguration> configuration)
    : configuration(std::move(configuration)) {
    listener.On(controller.OnMissClicked, [this](Vector3 position) { OnMissClick(position); });
    listener.On(controller.OnItemCollectFinish,
                [this](std::string) { fastClickCounter = invalidClickCounter = invalidPenaltyCounter = 0; });
    sinceLastMiss.CountUp();
    sinceLastMiss.Run(true);
}

void MissClickController::Dispose() {
    listener.Stop();
    sinceLastMiss.Cancel();
}

const MissClickInfo* MissClickController::GetPenaltyInfo(const std::vector<MissClickInfo>& table, int clickId,
                                                         float lastClickTime) const {
    // Searched from the end, so among the rows whose count and gap both fit, the last one wins.
    for (auto row = table.rbegin(); row != table.rend(); ++row)
        if (clickId >= row->_clickNumber && lastClickTime <= row->_timeBetweenClick) return &*row;
    return nullptr;
}

void MissClickController::OnMissClick(Vector3 position) {
    const float gap = sinceLastMiss.Time();
    // The gap has to be read before this restart, or it would be 0 for each miss.
    sinceLastMiss.Set(0);
    ++invalidClickCounter;
    const MissClickInfo* penalty =
        GetPenaltyInfo(configuration->_fastClickPenaltyConfigurations, ++fastClickCounter, gap);
    if (!penalty) {
        // With 4 misses per penalty, the 4th and 8th look up counts 1 and 2. A fast penalty on
        // such a miss skips this and leaves the second counter as it was.
        if (invalidClickCounter % MissesForPenalty() == 0)
            penalty = GetPenaltyInfo(configuration->_clickPenaltyConfigurations, ++invalidPenaltyCounter, gap);
        fastClickCounter = 1;
    }
    OnMissClicked.Raise(
        {position, invalidClickCounter, penalty ? penalty->_penaltyTime : 0, CountTowardsCoolDown(gap)});
}

const MissClickInfo* MissClickNoTimeController::GetPenaltyInfo(const std::vector<MissClickInfo>& table, int clickId,
                                                               float lastClickTime) const {
    const bool applies = !table.empty() && clickId >= missClickCountBeforePenalty && lastClickTime <= timeBetweenClick;
    return applies ? &table.back() : nullptr;
}

bool MissClickNoTimeController::CountTowardsCoolDown(float lastClickTime) {
    // A slow miss starts again at 1, so six quick ones after it reach 7 and ask for the break.
    missClickNoTimeCounter = lastClickTime <= timeBetweenClick ? missClickNoTimeCounter + 1 : 1;
    if (missClickNoTimeCounter < missClickCountBeforePenalty) return false;
    missClickNoTimeCounter = 1;
    return true;
}
