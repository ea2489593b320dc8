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
