#pragma once
#include "persistence/conflicts/resolver_behaviours.h"
#include "prelude.h"

class GameServerAccount;
class SavesData;

struct SaveLoadRespDTO {
    std::string id;
    Shared<SavesData> state;  // none when the server has none
    int64_t date = 0, ts = 0; // when it took that save, and now; in milliseconds
    bool debug = false, qa = false;
    bool uss = false; // the server's save must win
    static void Describe(ClassInfo<SaveLoadRespDTO>& c);
};
struct SaveLoadResult {
    bool error = false;
    SaveLoadRespDTO response;
};

// What the player sees of a save to choose by.
struct SavesMainData {
    int level = 0; // of match-3
    int currentDay = 0, keys = 0, coins = 0, stars = 0;
    int wishes = 0; // that the story has fulfilled
    int64_t saveTime = 0;
};
enum class ResolveResult { KeepLocalSaves, GetServerSaves };

// There may be two saves, one on the device and one on the server. Holds both until that is decided.
struct ConflictCase {
    Shared<GameServerAccount> account;
    // Another one that the login named; it takes the place of the first, whatever save is chosen.
    Shared<GameServerAccount> conflictAccount;
    const Shared<GameServerAccount>& GetSyncAccount() const { return conflictAccount ? conflictAccount : account; }
    Shared<SavesData> localState;
    SaveLoadResult serverSave;
    Shared<BaseResolverBehaviour> behaviour;
    bool IsInitialConflictCase = false;
    std::string reason; // how the login found the account
    // Goes on with the save that was chosen; in a running game the server's begins it anew instead.
    Action<ResolveResult> callback;
};

// Decides whether the device keeps its save or takes the server's: after a login, and when the server refuses a save
// because another one lies there (see Which). Where both were played, the player chooses. A case that comes up at a bad
// moment, in a level or a scene, is dropped without calling back; the next save that is sent opens it anew.
class SavesConflictResolver : public Watched {
public:
    void ResolveSaveConflictOnStart(const Shared<GameServerAccount>& userAccount, Action<ResolveResult> callback,
                                    const std::string& reason);
    void ResolveSaveConflictOnMismatch(const Shared<GameServerAccount>& userAccount, Action<ResolveResult> callback);
    void ResolveAccountConflictOnStart(const Shared<GameServerAccount>& userAccount,
                                       const Shared<GameServerAccount>& conflictAccount, const std::string& reason,
                                       Action<ResolveResult> callback);
    void ShowResolvePopup(const Shared<ConflictCase>& conflict);
    void OnConflictResolved(const Shared<ConflictCase>& conflict, ResolveResult result);
    ResolveStatus CurrentResolveStatus = ResolveStatus::Resolved;
    static void StoreServerSave(const ConflictCase& conflict); // from now on it lies on the device

    static SavesMainData GetSaveMainData(const SavesData& save);
    static bool IsSavesMainDataMatch(const SavesData& localSaves, const SavesData& serverSaves);
    static bool IsDeviceMatch(const SavesData& serverSaves);
    static bool IsSyncDataMatch(const SavesData& localSaves, const SavesData& serverSaves);

private:
    void ResolveSaveConflict(const Shared<ConflictCase>& conflict);
    void OnSaveLoaded(const Shared<ConflictCase>& conflict);

    const Shared<BaseResolverBehaviour> _onLoginResolver = MakeShared<OnStartResolverBehaviour>();
    const Shared<BaseResolverBehaviour> _onMismatchResolver = MakeShared<OnMismatchResolverBehaviour>();
};
