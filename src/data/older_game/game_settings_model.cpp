/*
 * Keeps the older game's settings and its counters of new journal notes in one record. A change of
 * a counter goes through CounterOf, which maps a note type to its field, then raises UpdateInfo
 * and saves. Without a stored record the settings start from defaults, with music and sound taken
 * from the audio manager.
 */
#include "data/older_game/game_settings_model.h"

#include "core/audio/audio_manager.h"

int* AdditionalInfo::CounterOf(InfoNoteType type) {
    switch (type) {
    case InfoNoteType::Task:
        return &newTaskCount;
    case InfoNoteType::Collection:
        return &newCollectionInfoCount;
    case InfoNoteType::Diary:
        return &newDiaryNoteCount;
    case InfoNoteType::Dossier:
        return &newDossierCount;
    case InfoNoteType::SpecialCollection:
        return &newSpecialCollectionInfoCount;
    // Types without a counter here, such as News, end in null: Add passes over them and GetCount
    // gives 0.
    default:
        return nullptr;
    }
}

void AdditionalInfo::Add(InfoNoteType type) {
    if (int* counter = CounterOf(type)) ++*counter;
}
void AdditionalInfo::Reset(InfoNoteType type) {
    if (int* counter = CounterOf(type == InfoNoteType::Desk ? InfoNoteType::Diary : type)) *counter = 0;
}
int AdditionalInfo::GetCount(InfoNoteType type) const {
    // Dossiers and diary both lie on the desk.
    if (type == InfoNoteType::Desk) return newDossierCount + newDiaryNoteCount;
    // CounterOf hands out a writable pointer and so isn't const; the cast is harmless as the
    // counter is just read here.
    const int* counter = const_cast<AdditionalInfo*>(this)->CounterOf(type);
    return counter ? *counter : 0;
}

GameSettingsData GameSettingsDataModel::NewSettings() {
    GameSettingsData settings;
    // Without an audio manager both stay on, as the struct's defaults have them.
    if (AudioManager::HasInstance()) {
        settings.music = AudioManager::Instance()->IsMusicOn();
        settings.sound = AudioManager::Instance()->IsSoundOn();
    }
    return settings;
}

GameSettingsDataModel::GameSettingsDataModel()
    : settingsData(FindRecord<GameSettingsData>("GameSettings").value_or(NewSettings())) {}

void GameSettingsDataModel::AddAdditionalNoteCount(InfoNoteType type) {
    settingsData.info.Add(type);
    // Raised after the change, so listeners already read the new count.
    UpdateInfo.Raise();
    SaveData();
}
void GameSettingsDataModel::ResetAdditionalNoteCount(InfoNoteType type) {
    settingsData.info.Reset(type);
    UpdateInfo.Raise();
    SaveData();
}
void GameSettingsDataModel::Reset() {
    settingsData = NewSettings();
    SaveData();
}
