#pragma once
#include "network/api/game_server_requests.h"
#include "network/server/saves_conflict_resolver.h"

struct LoginResponseDTO;

// Another account brings another garden. Whatever the way to the server does, none is lost and none is written over
// another: first all that was played here goes there, then the other garden comes here, and only then is it exchanged.
// Nothing may be saved from Fetch to Enter.
class GardenExchange : public Watched {
public:
    // For the account with the maker that this token opens, and its address. If the answer is true its garden lies on
    // the device; else nothing has changed.
    void Fetch(std::string quillonToken, std::string email, Action<bool> answer);
    // The game begins anew in the garden that was fetched. False if it is the one that the player is in.
    bool Enter();

private:
    void SendHome();
    void LogIn();
    void OnLogin(const GameServerResponse<LoginResponseDTO>& reply);
    void Answer(bool isHere) { std::exchange(answer, {})(isHere); }

    std::string token, email;
    Action<bool> answer;
    bool hasFetched = false;
};
