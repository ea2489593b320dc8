#pragma once
#include "events/fair/m3_tournament_dto.h"
#include "network/api/game_server_requests.h"

class GameServerAccount;
class SavesData;

struct LoginRequestDTO {
    // Whoever has that account with the maker, with the garden that is on this device.
    static LoginRequestDTO Of(const GameServerAccount& account, std::string quillonToken);
    std::string token;   // tells the server which installation this is; missing at the first login
    std::string quillon; // the maker account's token
    std::string device;
    std::string uid;
    std::string platform;
    int build_version = 0;
    static void Describe(ClassInfo<LoginRequestDTO>& c);
};

struct LoginResponseDTO {
    std::string id, token;
    std::string reason; // how the server found the player
    std::string session;
    std::vector<std::string> ab;
    std::string abStr;
    std::vector<M3TournamentDTO> m3Tournaments;
    bool isNewUser = false;
    bool isOpen = true, hasMail = true; // see Valleys::Manners; an older one doesn't say
    static void Describe(ClassInfo<LoginResponseDTO>& c);
};

struct SaveUploadDTO {
    static SaveUploadDTO Of(const Shared<SavesData>& data, int64_t previous); // as it was last written
    engine::PackedValue state;                                                // as it was written on this device
    std::string lang;
    int64_t previous = 0; // the server's date of the save that this one replaces
    std::vector<std::string> payments;
    std::string name; // see SaveName; not sent, as the save has it
    int day = 0;      // of the story; nor that
    static void Describe(ClassInfo<SaveUploadDTO>& c) { FIELDS(c, state, lang, previous, payments); }
};

enum class AccountLinkingState { NotLinked, Linking, Linked }; // in between a login is on its way

// The player, as the game server knows them.
class GameServerAccount : public IGameServerCredentials {
public:
    GameServerAccount(std::string id, std::string token) : Id(std::move(id)), Token(std::move(token)) {}
    explicit GameServerAccount(const LoginResponseDTO& reply);

    AccountLinkingState LinkingState = AccountLinkingState::NotLinked;
    std::string Id, Token;
    std::string Session;       // of the current login
    int64_t SaveDate = -1;     // the server's date of its save that this device knows; below 1 until they were compared
    bool isOtherThere = false; // the server has told that it has another one now
    std::vector<std::string> AB;
    std::string abStr;
    bool IsNew = false; // the server has just made this player
    // One save is on its way at a time, and the newest waits behind it.
    std::optional<SaveUploadDTO> PendingSaveUpload, DelayedSaveUpload;

    void StartLinking() { LinkingState = AccountLinkingState::Linking; }
    void SetLinked(std::string session);
    void Unlink() { LinkingState = AccountLinkingState::NotLinked; }
    void OnSaveArrived(const SaveUploadDTO& save, int64_t date);
    bool IsSynchronized() const { return SaveDate > 0; }

    bool IsAuthorized(GameServerAuthType authType) const override;
    std::string GetAuthorizationString(GameServerAuthType authType) const override;
};

// Sends what was last saved here to that player's place on the server, unless another device has gone further since.
// Answers whether that place is in order now.
void SendLastSave(const Shared<GameServerAccount>& account, Action<bool> done);
