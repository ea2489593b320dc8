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

// Hears when the player opened a link into the game. So far nothing follows from it.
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
    DynamicLinksService links;
};
