#pragma once
#include "economy/booster_type.h"
#include "engine/formats/unread.h"
#include "persistence/saved_list.h"

class AdditionalBundleData;
class GameResourcesBlock;
class IAPHistory;
class Match3Block;
class ProgressData;
class RouletteBlock;
class TeamData;
class TournamentBlock;
struct AdsHistory;
struct AnalyticsTutorialData;
struct BetData;
struct CharactersBlock;
struct CollectionBlock;
struct DailyBonusBlock;
struct DailyChallengeHistory;
struct FortuneWheelData;
struct HOLastSessionData;
struct InputBlock;
struct InvitationHistory;
struct JournalBlock;
struct LocationBlock;
struct OffersBlock;
struct QuestBlock;
struct SavedClaim;
struct SceneSaveData;
struct SpecialEventsBlock;
struct StringsBlock;
struct TrackerData;
struct UserFeedbackBlock;

// Everything that the game remembers of its player: one block a feature. Fix has run on every save that the game plays
// with, so that all blocks are there. Another save may take this one's place: read it through StorageController at each
// use. Include the header of the block that you touch.
class SavesData : public Watched {
public:
    // Repairs and migrates a save that was read, and fills a new one.
    void Fix();
    // Brings everything up to date, just before the save is written.
    void Update();
    void UpdateVersions();

    // Mails, by their ids.
    void AddMail(const std::string& id);
    bool ContainsMail(std::string_view id) const;
    void RemoveMail(const std::string& id);
    const std::vector<std::string>& GetMailIds() const;
    // Tutorials that were shown, by their names.
    void AddShowedFUE(const std::string& fueName);
    bool IsFUEShowed(std::string_view fueName) const;
    void RemoveShowedFUE(const std::string& fueName);

    bool ContainsBooster(BoosterType type) const;
    void AddBooster(BoosterType type, int amount);
    int GetBoosterCount(BoosterType type) const;
    bool UseBooster(BoosterType type); // false when there is none left
    void UnlockBooster(BoosterType type);
    bool BoosterLocked(BoosterType type) const;
    bool IsAnyBoosterExists() const;

    // What the player typed under a key.
    std::string GetUserInput(std::string_view key) const;
    void SetUserInput(const std::string& key, const std::string& value);

    // The save of one location; made when there is none.
    Shared<SceneSaveData> GetSceneSave(std::string_view sceneName);
    // Takes over the player's current team, or that there is none.
    void UpdateTeamData();

    int version = 0, versionX = 0;
    int bundleVersion = 0; // of the content that the save was last played with
    std::string abGroup;   // the last A/B assignment that the server told
    Shared<AdditionalBundleData> additionalBundleData;
    SavedList<Shared<SceneSaveData>> sceneSaveDatas;
    Shared<ProgressData> progress;
    Shared<StringsBlock> sb;
    // Of the first location, as older saves have them; its scene save holds the same two until the save is read anew.
    Shared<CharactersBlock> cb;
    Shared<LocationBlock> lb;
    Shared<QuestBlock> qb;
    Shared<JournalBlock> jb;
    Shared<CollectionBlock> mbb;
    Shared<DailyChallengeHistory> dcb;
    Shared<InputBlock> ib;
    Shared<IAPHistory> iapHistoryBlock;
    Shared<TrackerData> adjustData;
    Shared<AdsHistory> ah;
    Shared<InvitationHistory> ih;
    Shared<GameResourcesBlock> gr;
    Shared<RouletteBlock> roulette;
    Shared<TournamentBlock> tb;
    Shared<UserFeedbackBlock> uf;
    Shared<SpecialEventsBlock> specialEvents;
    Shared<Match3Block> match3Block;
    Shared<DailyBonusBlock> dailyBonusBlock;
    Shared<FortuneWheelData> fortuneWheelData;
    Shared<TeamData> teamData;
    Shared<BetData> betData;
    Shared<HOLastSessionData> lastSessionHOData;
    Shared<AnalyticsTutorialData> analyticsTutorialData;
    Shared<OffersBlock> offersBlock;
    SavedList<SavedClaim> claims; // missing while none is open

    engine::Unread unread; // what a newer version has saved: its next start finds it again

    int64_t lastSaveDate = 0; // when the server accepted a save last; only saves of the oldest versions fill it

    static void Describe(ClassInfo<SavesData>& c);

private:
    void FixProgress();
    void FixOffers();
    void FixScenes();
    void CreateMultiSceneSave();
};
