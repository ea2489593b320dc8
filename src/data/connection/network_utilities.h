#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/draw/sprite.h"

// What the game asks of the social network's servers without being logged in there.
class NetworkUtilities : public MonoSingleton<NetworkUtilities> {
public:
    // Whether the network's site answers within five seconds.
    static void CheckFBInternetConnection(Action<bool> callback);
    // The same for any address.
    void CheckInternetConnection(std::string url, float timeout, Action<bool> callback);
    // A player's picture, square and so many pixels wide. Start the routine on whoever shows it. Without a picture
    // there is no callback, and the placeholder stays.
    static Routine LoadFBAvatar(int imageSize, std::string fbId, Action<Shared<engine::Sprite>> callback);
    // The same for any picture of up to 512 pixels.
    static Routine LoadPicture(std::string url, Action<Shared<engine::Sprite>> callback);
};
