#include "data/local/local_data.h"

#include "engine/files/files.h"

static std::string LocalDataPath(const std::string& name) { return engine::Files::DataFolder() + "/" + name + ".json"; }

std::string LocalDataManager::LoadData(const std::string& name) {
    if (const auto text = engine::Files::Read(LocalDataPath(name))) return *text;
    const auto shadow = engine::Files::Read(LocalDataPath(name + "_temp"));
    if (shadow) engine::Files::Write(LocalDataPath(name), *shadow);
    return shadow.value_or("");
}

void LocalDataManager::SaveData(const std::string& name, const std::string& text) {
    if (text.empty()) return Log::Info("Can't save.");
    for (const std::string& path : {LocalDataPath(name + "_temp"), LocalDataPath(name)})
        if (!engine::Files::Write(path, text)) Log::Error("Could't create file: " + path + " Data not saved!");
}

void AbstarctDataModel::SaveData() {
    if (!std::exchange(isDataUpdated, false)) return;
    Write();
    DataModelSaved.Raise();
}

bool AbstarctDataModel::Read(const std::string& name, const engine::Type& type, void* record) {
    const std::string text = LocalDataManager::LoadData(name);
    if (text.empty()) return false;
    try {
        engine::ReadJson(text, type, record, engine::RecordStyle::Json);
        return true;
    } catch (const engine::FormatError& error) {
        Log::Error(engine::Files::SetAside(LocalDataPath(name)) + " can't be read: " + error.what());
        return false;
    }
}
