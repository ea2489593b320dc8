#pragma once
#include "core/singletons/mono_singleton.h"

// When and how to ask whether the player may be tracked for ads.
struct IdfaConfig {
    static void Describe(ClassInfo<IdfaConfig>& c);
    bool IsContainPlacement(std::string_view placement) const;
    std::string type;                    // "Native": the system's dialog; "Custom": a window of ours first
    std::vector<std::string> placements; // "GameStart", "AdFirst", "RegDay"
    std::string min;
    int day = 0;
};

// Phones of this kind need no such question, so that no placement ever requires it.
class IdfaRequestManager : public MonoSingleton<IdfaRequestManager> {
public:
    // Hands out the configuration, if there is one.
    bool IsIdfaPopupRequiredOnPlacement(std::string_view targetPlacement, Shared<IdfaConfig>& idfaConfig) const;
    // The moments at which it may be asked; on day 0 the player has just come.
    void OnGameStart(const Action<>& callback) const { AskOnPlacement("GameStart", callback); }
    void OnAdvertisingWatch(const Action<>& callback) const { AskOnPlacement("AdFirst", callback); }
    void OnRegistrationDayPass(int day, const Action<>& callback) const;
    // Calls back when the player has answered; at once when they were asked before.
    void ShowIdfaWindow(const IdfaConfig& idfaConfig, Action<> callback);
    void OpenNativeIdfaWindow();

private:
    void AskOnPlacement(std::string_view placement, const Action<>& callback) const;
    bool isWindowShown = false;
};
