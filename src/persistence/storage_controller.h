#pragma once
#include "core/singletons/mono_singleton.h"
#include "persistence/bundles/bundle_list_storage.h"
#include "persistence/saves_data.h"

// Owns the player's save while the game runs. Features change it in memory and then ask for it to be written:
//     Save()->Progress()->SetCoins(100);
//     Save()->SaveAll(false);
class StorageController : public MonoSingleton<StorageController>, public BundleListStorage {
public:
    // Reads the save, or begins a new one, and repairs it. Later calls find the save that was last written.
    void ReadAll();
    // Writes everything, now if it may be, else as soon as it may. What holds saves back: that the game hasn't started,
    // a scene of the story, a room (unless it asks itself: `fromHO`), and each SaveTogether; the account's windows take
    // one as long as they are open. `whenSafe` is called once what is in the save now can't be lost any more, not even
    // by a power cut.
    void SaveAll(bool fromHO = false, Action<> whenSafe = {});
    // For changes that belong together: nothing is written while the hold lasts, and all of it afterwards, with the
    // next SaveAll or else in the next frame.
    [[nodiscard]] Hold SaveTogether();
    // For many saves in a row: they stay on this device, and only the next one goes to the server.
    [[nodiscard]] Hold SaveHere() { return staying.Take(); }

    // None until the first ReadAll. Another save may take this one's place, so don't keep it.
    const Shared<::SavesData>& SavesData() const { return savesData; }
    void SetSavesData(Shared<::SavesData> value);

    const Shared<ProgressData>& Progress() const { return savesData->progress; }
    const Shared<::IAPHistory>& IAPHistory() const { return savesData->iapHistoryBlock; }
    const Shared<DailyChallengeHistory>& DCHistory() const { return savesData->dcb; }
    const Shared<::AdsHistory>& AdsHistory() const { return savesData->ah; }
    const Shared<::InvitationHistory>& InvitationHistory() const { return savesData->ih; }
    const Shared<DailyBonusBlock>& DailyBonus() const { return savesData->dailyBonusBlock; }
    Shared<::QuestBlock> QuestBlock() const { return savesData ? savesData->qb : nullptr; }
    int64_t GetLastSessionTime() const; // when the save was last written

    bool isReady = false;    // a save was read and repaired
    bool uploadSave = false; // saves also go to the game server

    void Init() override;
    void OnFrame() override;
    void OnQuit() override;

private:
    bool MaySave(bool fromHO) const;
    void Write();

    Shared<::SavesData> savesData;
    Holds changing, staying;
    bool busy = false; // a save is being written
    // One was asked for at a moment when it couldn't be written; the second by a level, which may be running still.
    bool owed = false, owedToLevel = false;
    struct Waiting {
        int save; // how many have been written with it
        Action<> call;
    };
    std::vector<Waiting> waiting; // until a save is safe
};

inline const Ref<StorageController>& Save() { return StorageController::Instance(); }
// False until the start has read one.
inline bool HasSave() { return StorageController::HasInstance() && Save()->SavesData(); }
