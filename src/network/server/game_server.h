#pragma once
#include "prelude.h"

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
    // Sends the save to the account's place on the server, now or when there is one.
    void UploadSave(const Shared<class SavesData>& savesData) {}

    bool IsOnline() const { return isOnline; }
    void SetOnline(bool flag) { isOnline = flag; }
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
