#pragma once
#include "core/composition/event_bus.h"
#include "data/older_game/ho_data_model.h"

// What the parts of one classic level hand to one another.

struct HiddenObjectInitialInfo {
    bool SpeedBonusBooster = false; // the bar of bonuses begins full
};

struct HiddenObjectGameData {
    HiddenObjectGameData(int roomId, int sceneId) : roomId(roomId), sceneId(sceneId) {}
    void Initialize(Shared<QZ::HO::HOProgress> its) { Initialize(its, its->NextMode()); }
    void Initialize(Shared<QZ::HO::HOProgress> its, HOModeType itsMode) {
        progress = std::move(its);
        mode = itsMode;
    }

    int roomId, sceneId;    // stars count for room 1 only
    int positionIndex = -1; // the layout that was chosen; -1: none yet
    HiddenObjectInitialInfo initialInfo;
    Shared<QZ::HO::HOProgress> progress;
    HiddenObjectEventMode eventMode = HiddenObjectEventMode::None;
    HOModeType mode = HOModeType::words;
};

// The level stands and takes taps.
struct HiddenObjectLoadedEvent : EventBus::Event {};

struct IUserProfileData {
    virtual ~IUserProfileData() = default;
    virtual void AddBooster(HOBoosterType type, int count) = 0;
    virtual void UseBooster(HOBoosterType type) = 0;
    virtual int GetBoosterCount(HOBoosterType type) const = 0;
};

// The helpers that one takes into a level.
class UserProfileData : public IUserProfileData {
public:
    void AddBooster(HOBoosterType type, int count) override {
        boosters[type] += count;
        DataChangedEvent.Raise(*this);
    }
    void UseBooster(HOBoosterType type) override {
        boosters[type] = std::max(boosters[type] - 1, 0);
        UseBoosterEvent.Raise(type);
    }
    int GetBoosterCount(HOBoosterType type) const override {
        const auto found = boosters.find(type);
        return found == boosters.end() ? 0 : found->second;
    }
    void TakeStock(); // as many as there are in the purse
    Event<const UserProfileData&> DataChangedEvent;
    Event<HOBoosterType> UseBoosterEvent;

private:
    OrderedMap<HOBoosterType, int> boosters;
};

// One level, as all of its panels know it.
struct ClassicLevel {
    ClassicLevel(int roomId, int sceneId) : gameData(roomId, sceneId) {}
    HiddenObjectGameData gameData;
    UserProfileData profile;
};
