#pragma once
#include "core/singletons/mono_singleton.h"
#include "events/fair/m3_tournament_dto.h"

// What the server tells of what happened meanwhile.
struct CheckData {
    int requests = 0, gifts = 0; // that wait for the player
    int64_t ts = 0;              // the server's time, in milliseconds
    int64_t saved = 0;           // when it took the save that lies there; 0 when there is none
    std::vector<M3TournamentDTO> m3Tournaments;
    static void Describe(ClassInfo<CheckData>& c) { FIELDS(c, requests, gifts, ts, saved, m3Tournaments); }
};

struct IGameServerEventHandler {
    virtual ~IGameServerEventHandler() = default;
    virtual void OnCheckDataReceived(const CheckData& checkData) = 0;
    virtual void OnM3TournamentDataReceived(const std::vector<M3TournamentDTO>& m3Tournaments) = 0;
    virtual void OnGameServerTimerUpdated() = 0;
    virtual void ConnectionStatusChanged(bool isConnected) = 0;
};

// Lets the messages be fetched when there are new ones.
struct GSEventHandler : IGameServerEventHandler {
    void OnCheckDataReceived(const CheckData& checkData) override;
    void OnM3TournamentDataReceived(const std::vector<M3TournamentDTO>&) override {}
    void OnGameServerTimerUpdated() override;
    void ConnectionStatusChanged(bool) override {}
};

// Asks the server when that is due, and whenever the player comes back to the game.
class GameServerUpdater : public Component {
public:
    void OnFrame() override;
    void OnPause(bool paused) override;
};
