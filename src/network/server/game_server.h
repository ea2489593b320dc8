#pragma once
#include "network/server/saves_conflict_resolver.h"
#include "network/server/server_records.h"

enum class GameServerTimerStatus { NotConnected, Reliable, NotReliable };
struct GameServerTimerResult {
    GameServerTimerStatus status;
    int value; // Unix seconds
};

// The client of the game server. So far nobody answers.
class GameServer {
public:
    static GameServer& Instance() {
        static GameServer server;
        return server;
    }
    // Calls back when the player is logged in, or can't be now. Without an address to go to that is at once.
    void TryLogin(Action<> callback) { callback(); }
    struct Account {
        int64_t Id = 0;
    };
    Account currentAccount;

    // Each calls back in any case; with none when there is no answer.
    void GetSpecialEvents(Action<Shared<std::vector<SpecialEventDTO>>> callback) { callback({}); }
    void GetOffers(Action<Shared<ServerOffersResponse>> callback) { callback({}); }

    // Sends the save to the account's place on the server, now or when there is one.
    void UploadSave(const Shared<SavesData>& savesData) {}
    SavesConflictResolver conflictResolver;

    bool IsOnline() const { return isOnline; }
    void SetOnline(bool flag) { isOnline = flag; }
    void TryCheckServer(bool useReachable) {} // so far there is none to ask
    // The account's A/B assignment, or empty.
    std::string GetABStr() const { return abStr; }
    std::string GetActualId() const { return actualId; }
    // By the server's clock, as far as it is known.
    GameServerTimerResult GetServerTime() const {
        return {GameServerTimerStatus::NotConnected, int(int64_t(Clock::CalendarNow()) + secondsAhead)};
    }

    std::string abStr, actualId;
    int secondsAhead = 0; // of the server's clock before the device's

private:
    bool isOnline = false;
};
