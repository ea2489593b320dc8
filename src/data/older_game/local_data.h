#pragma once
#include "engine/formats/records.h"
#include "prelude.h"

// The small JSON files that the older game keeps beside the save, and whose names may hold a folder:
// "QuestData/QuestDay_1". Each has a shadow, "NAME_temp.json", which is written first and stands in for it when it is
// missing or damaged.
namespace LocalDataManager {
std::string LoadData(const std::string& name); // empty when neither is there
std::string LoadShadow(const std::string& name);
bool SaveData(const std::string& name, const std::string& text); // whether both are safe
void DeleteFile(const std::string& name);

// All that `save` saves is kept together or not at all, whenever the game ends. False when it has to be saved again.
bool SaveTogether(const std::function<void()>& save);
// After an end in the middle of that: what was on its way. Before anything is loaded.
void FinishSave();
} // namespace LocalDataManager

// In a Describe: a field that such a file always holds, by a name of its own.
#define SAVED_AS(c, name, key)                                                                                         \
    c.Field(#name, &std::remove_reference_t<decltype(c)>::Described::name).Key(key, engine::Write::Always)

// Records that live in such files. They are read when the model is made, and written by DataHanler::InvokeSaveData if
// they have changed.
class AbstarctDataModel : public Watched {
public:
    AbstarctDataModel() { all.push_back(this); }
    ~AbstarctDataModel() override { std::erase(all, this); }
    AbstarctDataModel(const AbstarctDataModel&) = delete;

    void SaveData();
    bool IsDataUpdated() const { return isDataUpdated; }
    Event<> DataModelSaved;

    static void SaveAll(); // as one save, in the order in which they were made

protected:
    virtual bool Write() = 0; // whether its files are safe now
    virtual bool HasToWrite() const { return isDataUpdated; }
    void SetDataUpdated() { isDataUpdated = true; }

    template <class T> static bool SaveRecord(const std::string& name, const T& record) {
        return LocalDataManager::SaveData(name, engine::ToJson(record));
    }
    // None when it is missing or can't be read.
    template <class T> static std::optional<T> FindRecord(const std::string& name) {
        for (const bool shadow : {false, true}) {
            T record;
            if (Read(name, shadow, engine::TypeOf<T>(), &record)) return record;
        }
        return {};
    }
    template <class T> static T LoadData(const std::string& name) { return FindRecord<T>(name).value_or(T()); }
    bool isDataUpdated = false;

private:
    void Saved();
    static bool Read(const std::string& name, bool shadow, const engine::Type& type, void* record);
    static inline std::vector<AbstarctDataModel*> all;
};
