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
};
