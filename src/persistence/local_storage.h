#pragma once
#include "engine/files/safe_file.h"
#include "prelude.h"

class SavesData;

// What this device keeps of the player: the save file and a few keys beside it.
class LocalStorage : public Watched {
public:
    LocalStorage();
    // The save last read or written, else the one in the file; none when there is no file, or none that can be read.
    const Shared<SavesData>& GetLocalSaves();
    // What became of reading it. One that is unreachable is tried anew each time; while it is, nothing is written. One
    // that is damaged was set aside, and counts as such until there is another.
    engine::SafeFile::Found Look();
    const std::string& Problem() const { return file.Problem(); } // of an unreachable one
    // Writes the file as a whole: from then on not even a crash of the game costs it. It is safe from a power cut some
    // moments later; until then the last one that was safe stays beside it. When the device refuses, the player is
    // told, and the save stays here in memory.
    void SaveUserProgress(const Shared<SavesData>& savesData);
    // The save as it was last read or written, before the cipher: what is sent is what was saved.
    std::shared_ptr<const std::string> BytesOf(const Shared<SavesData>& savesData);
    // The next look reads the file, unless the device refused the last save.
    void ReadAnew();
    // Waits until the file is safe from a power cut.
    void Flush() { file.Flush(); }
    // How many saves were written in this run, and which of them is the last that is safe from a power cut.
    int Written() const { return file.Written(); }
    int Safe() const { return file.Safe(); }
    bool IsRefused() const { return refused; } // the last save couldn't be written
    // No writing from now on.
    void Disable() { disabled = true; }

    // The account on the game server. Each environment has its own; empty when there is none.
    static std::string GetGameToken();
    static void SaveGameToken(const std::string& token);
    static std::string GetGameId();
    static void SaveGameId(const std::string& id);
    static void ClearKeyChain();
    // The id that stands for a device without one of its own.
    static std::string GetFakeDeviceId();
    static void SaveFakeDeviceId(const std::string& fakeDeviceId);

    // When the game server accepted a save last; -1 for never.
    static int64_t GetLastSaveDate();
    static void SetLastSaveDate(int64_t value);

private:
    engine::SafeFile::Found ReadLocalSavesMsgPack();
    void WriteLocalSavesMsgPack(const SavesData& savesData);

    engine::SafeFile file;
    engine::SafeFile::Found found = engine::SafeFile::Found::Nothing;
    Shared<SavesData> cachedSavesData;
    bool disabled = false, refused = false;
    std::shared_ptr<std::string> bytes; // of the cached save; used again for every write, unless they are being sent
};

// Holds the one LocalStorage.
class GlobalStorageController {
public:
    static LocalStorage& Storage();
};
