/*
 * Listens for links and passes each one that isn't empty to the log and to an event handler. The
 * handler is created before the subscription, so that it is there for the first link; the one
 * installed here does nothing further with it.
 */
#pragma once
#include "core/singletons/mono_singleton.h"
#include "services/dynamic_links/dynamic_links_service.h"

struct IDeepLinkingEventHandler {
    virtual ~IDeepLinkingEventHandler() = default;
    virtual void OnInviteReceived(const std::string& deepLink) = 0;
};
struct GSDeepLinkingEventHandler : IDeepLinkingEventHandler {
    void OnInviteReceived(const std::string& deepLink) override {}
};

// Notes that the player opened a link into the game. Whose friend that makes him: InviteGameServerInterface.
class DeepLinkingManager : public MonoSingleton<DeepLinkingManager> {
public:
    void Init() override { Object().KeepAcrossScenes(); }
    void OnStarted() override {
        eventHandler = std::make_unique<GSDeepLinkingEventHandler>();
        links.received.Add(this, &DeepLinkingManager::OnDynamicLink);
    }
    void OnDynamicLink(std::string address) {
        if (address.empty()) return;
        Log::Info("Invite received: Deep Link: " + address);
        if (eventHandler) eventHandler->OnInviteReceived(address);
    }

private:
    std::unique_ptr<IDeepLinkingEventHandler> eventHandler;
    // Declared after eventHandler and therefore destroyed before it.
    DynamicLinksService links;
};
