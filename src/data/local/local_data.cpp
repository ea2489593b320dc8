/*
 * Stores named JSON texts in the data folder, each with a shadow copy, and gives data models their
 * loading and saving. A model reads through LoadData or LoadShadow, and SaveData writes it when
 * there is something to write, then raises DataModelSaved.
 */
#include "data/local/local_data.h"

#include "engine/files/files.h"

static std::string LocalDataPath(const std::string& name) { return engine::Files::DataFolder() + "/" + name + ".json"; }

std::string LocalDataManager::LoadData(const std::string& name) {
    if (const auto text = engine::Files::Read(LocalDataPath(name))) return *text;
    const std::string shadow = LoadShadow(name);
    // Restores the main file, so the next load finds it again.
    if (!shadow.empty()) engine::Files::Write(LocalDataPath(name), shadow);
    return shadow;
}

std::string LocalDataManager::LoadShadow(const std::string& name) {
    return engine::Files::Read(LocalDataPath(name + "_temp")).value_or("");
}

bool LocalDataManager::SaveData(const std::string& name, const std::string& text) {
    // Empty text is refused because LoadData returns it for "nothing there".
    if (text.empty()) {
        Log::Info("Can't save.");
        return false;
    }
    // The shadow goes first: if writing it fails, the main file is still untouched.
    for (const std::string& path : {LocalDataPath(name + "_temp"), LocalDataPath(name)})
        if (!engine::Files::Write(path, text)) {
            Log::Error("Could't create file: " + path + " Data not saved!");
            return false;
        }
    return true;
}

void LocalDataManager::DeleteFile(const std::string& name) {
    // Both have to go, or the next LoadData would bring the data back from the shadow.
    for (const std::string& path : {LocalDataPath(name), LocalDataPath(name + "_temp")}) engine::Files::Delete(path);
}

void AbstarctDataModel::SaveData() {
    if (!HasToWrite() || !Write()) return; // what couldn't be written is tried again
    // Cleared before the event, so a change made by a listener is marked anew and not lost.
    isDataUpdated = false;
    DataModelSaved.Raise();
}

void AbstarctDataModel::SaveAll() {
    // Runs over a copy, so the list may change during a save.
    for (AbstarctDataModel* model : std::vector(all)) model->SaveData();
}

bool AbstarctDataModel::Read(const std::string& name, bool shadow, const engine::Type& type, void* record) {
    const std::string text = shadow ? LocalDataManager::LoadShadow(name) : LocalDataManager::LoadData(name);
    if (text.empty()) return false;
    try {
        engine::ReadJson(text, type, record, engine::RecordStyle::Json);
        return true;
    } catch (const engine::FormatError& error) {
        const std::string path = LocalDataPath(shadow ? name + "_temp" : name);
        Log::Error(engine::Files::SetAside(path) + " can't be read: " + error.what());
        // The record may be half filled by now; false tells the caller to take a new one.
        return false;
    }
}
