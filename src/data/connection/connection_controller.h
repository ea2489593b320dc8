#pragma once
#include "core/singletons/mono_singleton.h"

// Answers whether the game is online right now.
class ConnectionController : public MonoSingleton<ConnectionController> {
public:
    void Init() override { Object().KeepAcrossScenes(); }

    static bool IsInternetReachable();
    static bool IsGameConnectedToServer();
    // Both; may tell the player that there is no connection.
    static bool HasInetConnection(bool openPopUpIfNotReachable);
    // Whether the server's time is known, which no player can set forwards. If not, it tells him that he has to be
    // online for this.
    static bool HasServerTime();
};
