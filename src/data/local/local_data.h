#pragma once
#include "engine/formats/records.h"
#include "prelude.h"

// The small JSON files that the classic loop keeps beside the save. Each has a shadow, "NAME_temp.json", which is
// written first and stands in for it when it is missing.
namespace LocalDataManager {
std::string LoadData(const std::string& name); // empty when neither is there
void SaveData(const std::string& name, const std::string& text);
} // namespace LocalDataManager

// Records that live in such files. They are read when the model is made, and written by DataHanler::InvokeSaveData if
// they have changed.
class AbstarctDataModel {
public:
    virtual ~AbstarctDataModel() = default;
    void SaveData();
    bool IsDataUpdated() const { return isDataUpdated; }
    Event<> DataModelSaved;

protected:
    virtual void Write() const = 0;
    // A new record in place of one that is missing or can't be read.
    template <class T> static T LoadData(const std::string& name) {
        T record;
        return Read(name, engine::TypeOf<T>(), &record) ? record : T();
    }
    bool isDataUpdated = false;

private:
    static bool Read(const std::string& name, const engine::Type& type, void* record);
};
