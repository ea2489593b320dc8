#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/time_restriction.h"

// Marks the place of a tap that found nothing, with the seconds that it cost, if any. One marker of each sort serves
// the whole level.
class MissClickPresenter {
public:
    MissClickPresenter(IMissClickController& controller, const Ref<SceneObject>& parent,
                       Shared<TimeRestrictionController> clock = {});
    virtual ~MissClickPresenter() = default;
    void Dispose() { listener.Stop(); }

protected:
    virtual void OnMissClicked(const MissClickedData& miss);
    static void Show(const Ref<SceneObject>& marker, Vector3 screen);
    Ref<SceneObject> missClickItem, timeMissClickItem;

private:
    Shared<TimeRestrictionController> clock;
    EventListener listener;
};

// There are no seconds to lose; too many misses open a window that asks for a moment's calm.
class MissClickNoTimePresenter : public MissClickPresenter {
public:
    using MissClickPresenter::MissClickPresenter;

protected:
    void OnMissClicked(const MissClickedData& miss) override;
};
