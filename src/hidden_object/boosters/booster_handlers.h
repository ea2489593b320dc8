#pragma once
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/level_timer.h"

#include <map>

class HiddenObjectMagnet;
class HiddenObjectRadar;

// One sort of booster in one level; its effect is made with it.
class IBoosterHandler : public Watched {
public:
    // False when it would be of no use now.
    virtual bool Handle(Action<> finishCallback) = 0;
};

class TimeBoosterHandler : public IBoosterHandler {
public:
    TimeBoosterHandler(Shared<TimeRestrictionController> clock, float seconds)
        : clock(std::move(clock)), increaseTime(seconds) {}
    bool Handle(Action<> finishCallback) override;

private:
    Shared<TimeRestrictionController> clock;
    float increaseTime;
};

class RadarBoosterHandler : public IBoosterHandler {
public:
    explicit RadarBoosterHandler(Shared<IHiddenObjectController> controller);
    bool Handle(Action<> finishCallback) override;

private:
    Shared<IHiddenObjectController> controller;
    Ref<HiddenObjectRadar> effect;
};

// The magnet: some of the named things count as found.
class DestroyBoosterHandler : public IBoosterHandler {
public:
    DestroyBoosterHandler(Shared<IHiddenObjectController> controller, int destroyCount);
    bool Handle(Action<> finishCallback) override;

private:
    Shared<IHiddenObjectController> controller;
    Ref<HiddenObjectMagnet> effect;
    int destroyCount;
};

// The torch and the lantern: a light flies to one of the named things and stays there for a while. When several shine
// at once, only the last one's callback comes, when all have gone out.
class HintBoosterHandler : public IBoosterHandler {
public:
    static inline Event<std::string> OnHiddenObjectSelected;
    static inline bool isTorch = false; // whose light comes next: a beam that searches, or the lantern's spark

    HintBoosterHandler(Shared<IHiddenObjectController> controller, std::string effectPrefab, float hintShowTime);
    bool Handle(Action<> finishCallback) override;

protected:
    virtual void CreateTimer(const std::string& id, LevelTimer& timer);

private:
    std::string GetNewHintObject() const;
    void ShowHint(const std::string& id, const std::string& light);
    void HideHint(std::string id);

    Shared<IHiddenObjectController> controller;
    std::string effectPrefab;
    float hintShowTime;
    std::map<std::string, LevelTimer> hints; // those that shine
    Action<> finishCallback;
};

// Its light stays until the thing is found.
class FreeHintBoosterHandler : public HintBoosterHandler {
public:
    FreeHintBoosterHandler(Shared<IHiddenObjectController> controller, std::string effectPrefab)
        : HintBoosterHandler(std::move(controller), std::move(effectPrefab), 0) {}

protected:
    void CreateTimer(const std::string&, LevelTimer&) override {}
};
