#pragma once
#include "sdk/account/quillon_id_server.h"

namespace QuillonSDK {

struct EventData;

// Tells the account's server how long was played, each session under the token of that time. What can't be sent waits
// until another event got through; it is lost with the end of the game.
class SessionSaver : public Watched {
public:
    void OnEventDeleted(const EventData& eventData); // the back office has taken it

private:
    void SaveFinishedSession(const EventData& eventData);
    void AddSession(SaveSessionRequestData report);
    void SendSessions();
    void RemoveSession(const SaveSessionRequestData& sent);

    std::vector<SaveSessionRequestData> pending; // at most one for each token
    bool isChanged = false;                      // since the last round began
    bool inProgress = false;
};

} // namespace QuillonSDK
