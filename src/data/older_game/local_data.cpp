/*
 * Reads and writes the small JSON files and their shadows, and drives the saving of the models
 * that live in them. A single save goes straight to disk. SaveAll instead lets the models write
 * into a map in memory, puts that map into a journal file, and only then writes the files and
 * deletes the journal. A journal found at the start therefore means that a save was cut short, and
 * FinishSave repeats it before the models load. Models are marked as saved only after their texts
 * have been written.
 */
#include "data/older_game/local_data.h"

#include "engine/files/files.h"

static std::string LocalDataPath(const std::string& name) { return engine::Files::DataFolder() + "/" + name + ".json"; }

std::string LocalDataManager::LoadData(const std::string& name) {
    // Only a missing file is replaced by its shadow here. An empty one is returned as it is, and
    // FindRecord then turns to the shadow itself.
    if (const auto text = engine::Files::Read(LocalDataPath(name))) return *text;
    const std::string shadow = LoadShadow(name);
    if (!shadow.empty()) engine::Files::Write(LocalDataPath(name), shadow);
    return shadow;
}

std::string LocalDataManager::LoadShadow(const std::string& name) {
    return engine::Files::Read(LocalDataPath(name + "_temp")).value_or("");
}

// ---- Saving. Of several files all texts go into one first, so that an end between two of them costs and pays nothing.

using LocalTexts = OrderedMap<std::string, std::string>; // by the files' names
static const char* const JournalName = "SavedTogether";
static LocalTexts* savedTogether = nullptr;

static bool WriteLocalFile(const std::string& name, const std::string& text, bool flush) {
    // The order matters: an end while the shadow is written leaves the old file whole, and an end
    // while the file is written leaves a complete shadow.
    for (const std::string& path : {LocalDataPath(name + "_temp"), LocalDataPath(name)})
        if (!engine::Files::Write(path, text, {.flush = flush})) {
            Log::Error("Could't create file: " + path + " Data not saved!");
            return false;
        }
    return true;
}

// The journal stays where something couldn't be written.
static bool WriteOut(const LocalTexts& texts) {
    bool isWhole = true;
    // The &= doesn't stop at a failure, so the remaining files are still written.
    for (const auto& [name, text] : texts) isWhole &= WriteLocalFile(name, text, false);
    return isWhole && engine::Files::Delete(LocalDataPath(JournalName));
}

bool LocalDataManager::SaveData(const std::string& name, const std::string& text) {
    // An empty text is refused because loading takes it for a missing record.
    if (text.empty()) {
        Log::Info("Can't save.");
        return false;
    }
    if (!savedTogether) return WriteLocalFile(name, text, true);
    (*savedTogether)[name] = text;
    // Within SaveTogether this means only that the text was collected. Whether it reached the disk
    // is known when SaveTogether returns.
    return true;
}

bool LocalDataManager::SaveTogether(const std::function<void()>& save) {
    LocalTexts texts;
    savedTogether = &texts;
    engine::Guard(nullptr, save);
    // Cleared before the function ends, as it points to a local map, and later saves have to go to
    // disk again.
    savedTogether = nullptr;
    return texts.empty() ||
           (engine::Files::Write(LocalDataPath(JournalName), engine::ToJson(texts)) && WriteOut(texts));
}

void LocalDataManager::FinishSave() {
    const auto journal = engine::Files::Read(LocalDataPath(JournalName));
    if (!journal) return;
    LocalTexts texts;
    try {
        engine::FromJson(*journal, texts);
    } catch (const engine::FormatError& error) {
        // The files themselves weren't touched yet, because WriteOut starts only after the journal
        // was written in full. They are loaded as they stand.
        const std::string path = engine::Files::SetAside(LocalDataPath(JournalName));
        return Log::Error(path + " can't be read: " + error.what());
    }
    WriteOut(texts);
}

void LocalDataManager::DeleteFile(const std::string& name) {
    // Both have to go, or LoadData would bring the file back from its shadow.
    for (const std::string& path : {LocalDataPath(name), LocalDataPath(name + "_temp")}) engine::Files::Delete(path);
}

void AbstarctDataModel::SaveData() {
    if (HasToWrite() && Write()) Saved(); // what couldn't be written is tried again
}

void AbstarctDataModel::Saved() {
    // Cleared before the event, so that a listener that changes the model marks it again.
    isDataUpdated = false;
    DataModelSaved.Raise();
}

void AbstarctDataModel::SaveAll() {
    std::vector<Ref<AbstarctDataModel>> written;
    const bool isSafe = LocalDataManager::SaveTogether([&written] {
        for (AbstarctDataModel* model : all)
            if (model->HasToWrite() && model->Write()) written.emplace_back(model);
    });
    for (const Ref<AbstarctDataModel>& model : written)
        if (isSafe && model) model->Saved();
}

bool AbstarctDataModel::Read(const std::string& name, bool shadow, const engine::Type& type, void* record) {
    const std::string text = shadow ? LocalDataManager::LoadShadow(name) : LocalDataManager::LoadData(name);
    if (text.empty()) return false;
    try {
        engine::ReadJson(text, type, record, engine::RecordStyle::Json);
        return true;
    } catch (const engine::FormatError& error) {
        const std::string path = LocalDataPath(shadow ? name + "_temp" : name);
        // Once the damaged file is out of the way, FindRecord goes on to the shadow, and the next
        // LoadData can restore the file from it.
        Log::Error(engine::Files::SetAside(path) + " can't be read: " + error.what());
        return false;
    }
}
