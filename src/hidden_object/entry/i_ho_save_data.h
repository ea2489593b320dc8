#pragma once
#include "persistence/progress/ho_enter_data.h"

// Where the level selector finds its memory: the main progress, the coin mode or an event.
class IHOSaveData {
public:
    virtual ~IHOSaveData() = default;
    virtual int Attempt() const = 0;
    virtual void SetAttempt(int value) = 0;
    virtual const Shared<HOSelectorSystem::HOSelectorSaveData>& HOSelectorSaveData() const = 0;
    virtual const SavedList<Shared<::HOEnterData>>& HOEnterData() const = 0;
    virtual const SavedList<int>& LastPlayedHO() const = 0;
    virtual const SavedList<int>& LastPlayedHOModes() const = 0;
    // Made when there is none.
    virtual Shared<::HOEnterData> GetHOEnterData(int id) = 0;
};

// Keeps all of it in fields, which each of the three saves under keys of its own.
class HOSaveFields : public IHOSaveData {
public:
    int attempt = 0; // 1 + completed levels
    int streak = 0, trueStreak = 0;
    SavedList<Shared<::HOEnterData>> hoEnterData;
    SavedList<int> lastPlayedHO, lastPlayedHOModes;
    Shared<HOSelectorSystem::HOSelectorSaveData> hoSelectorSaveData;

    int Attempt() const final { return attempt; }
    void SetAttempt(int value) final { attempt = value; }
    const Shared<HOSelectorSystem::HOSelectorSaveData>& HOSelectorSaveData() const final { return hoSelectorSaveData; }
    const SavedList<Shared<::HOEnterData>>& HOEnterData() const final { return hoEnterData; }
    const SavedList<int>& LastPlayedHO() const final { return lastPlayedHO; }
    const SavedList<int>& LastPlayedHOModes() const final { return lastPlayedHOModes; }
    Shared<::HOEnterData> GetHOEnterData(int id) final { return FindOrAddHOEnterData(hoEnterData, id); }
};
