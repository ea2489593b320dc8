#pragma once
#include "data/older_game/local_data.h"

// The older game's own settings, and how much is new in its journal.

class AdditionalInfo {
public:
    enum class InfoNoteType { Task, Desk, News, Collection, Diary, Dossier, SpecialCollection };
    static void Describe(ClassInfo<AdditionalInfo>& c) {
        FIELDS(c, newTaskCount, newDossierCount, newDiaryNoteCount, newNewsNoteCount, newCollectionInfoCount);
        FIELDS(c, newSpecialCollectionInfoCount);
    }
    void Add(InfoNoteType type);
    void Reset(InfoNoteType type);
    int GetCount(InfoNoteType type) const;
    bool HasNewNote(InfoNoteType type) const { return GetCount(type) > 0; }

    int newTaskCount = 0, newDossierCount = 0, newDiaryNoteCount = 0, newNewsNoteCount = 0;
    int newCollectionInfoCount = 0, newSpecialCollectionInfoCount = 0;

private:
    int* CounterOf(InfoNoteType type); // null for those that aren't counted
};

struct GameSettingsData {
    static constexpr const char* DefaultName = "Player";
    static void Describe(ClassInfo<GameSettingsData>& c) {
        FIELDS(c, music, sound, notification, language, loginToFB, playerName, info);
    }
    bool music = true, sound = true, notification = true;
    std::string language = "English";
    bool loginToFB = false;
    std::string playerName = DefaultName;
    AdditionalInfo info;
};

class GameSettingsDataModel : public AbstarctDataModel {
public:
    using InfoNoteType = AdditionalInfo::InfoNoteType;
    // A new player hears in the older game what he hears in the garden.
    GameSettingsDataModel();

    GameSettingsData& GetGameSettings() { return settingsData; }
    const std::string& GetPlayerName() const { return settingsData.playerName; }
    void SetPlayerName(std::string name) { settingsData.playerName = std::move(name); }
    void SetNotificationsEnabled(bool value) { settingsData.notification = value; }
    int GetNewQuestsCount() const { return settingsData.info.newTaskCount; }
    // These write the file at once.
    void AddAdditionalNoteCount(InfoNoteType type);
    void ResetAdditionalNoteCount(InfoNoteType type);
    bool HasNewAdditionalNote(InfoNoteType type) const { return settingsData.info.HasNewNote(type); }
    void Reset();

    static inline Event<> UpdateInfo; // one of the counters has changed

private:
    bool HasToWrite() const override { return true; }
    bool Write() override { return SaveRecord("GameSettings", settingsData); }
    static GameSettingsData NewSettings();
    GameSettingsData settingsData;
};
