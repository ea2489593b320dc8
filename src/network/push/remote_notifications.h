#pragma once
#include "core/singletons/mono_singleton.h"

struct PopupCallbackParameters;

// Hears what a service for pushes tells. None tells anything; testers play one.
struct IRemoteNotificationsEventHandler {
    virtual ~IRemoteNotificationsEventHandler() = default;
    virtual void OnPNReceived(const std::string& rewardToken) = 0;
    virtual void OnPNTokenReceived(const std::string& pushToken) = 0; // what this device is reached by
    virtual void OnPNTokenError(const std::string& error) = 0;
};
struct GSRemoteNotificationsEventHandler : IRemoteNotificationsEventHandler {
    void OnPNReceived(const std::string& rewardToken) override;
    void OnPNTokenReceived(const std::string& pushToken) override;
    void OnPNTokenError(const std::string&) override {}
};

// Whether the player wants to be reminded; yes until they say no.
class RemoteNotifications : public MonoSingleton<RemoteNotifications> {
public:
    static bool IsPushesEnabled();
    static void SetPushesEnabled(bool enabled);
    static bool IsConfigurationRequired(); // nobody has asked them yet
    static bool IsPushesConfigurable() { return true; }
    // With how the window closed that asked.
    static void OnPushesPopupCallback(const PopupCallbackParameters& parameters);

    void Init() override { Object().KeepAcrossScenes(); }
    void OnStarted() override;
    const Shared<IRemoteNotificationsEventHandler>& EventHandler() const { return _eventHandler; }

private:
    Shared<IRemoteNotificationsEventHandler> _eventHandler; // none if pushes were off at the start
};
