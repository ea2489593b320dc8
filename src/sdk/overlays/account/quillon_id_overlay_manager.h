#pragma once
#include "network/server/garden_exchange.h"
#include "sdk/account/overlay_listener.h"
#include "sdk/overlays/framework/overlay_impl.h"

// Opens the account's windows for the game. The account may be another one when they close: then the game logs in anew,
// and who has registered gets a present. Meanwhile nothing is saved, and the back key belongs to those windows.
class QuillonIdOverlayManager : public Watched, public QuillonSDK::IQuillonIdOverlayListener {
public:
    // Calls back with false if they can't be opened, else with true when they have closed, and once more if the account
    // was changed and the game has logged in with it. Does nothing while they are open. A guest either wants to keep or
    // find a garden, or it is asked first who plays.
    static void ShowOverlay(Action<bool> callback, bool asksWhoPlays = false);

    void OnOverlayClosed(bool isAccountSwitched) override;
    void OnOverlayError(const std::string& reason) override;
    void OnAccountSwitching(const std::string& token, const std::string& email, Action<bool> ready) override {
        gardenExchange.Fetch(token, email, std::move(ready));
    }
    void OnFacebookLoginRequired(Shared<QuillonSDK::IFacebookTokenCallback> facebookTokenCallback) override;
    void OnFacebookUnlinked() override;
    void OnGooglePlayGamesUnlinked() override {}

private:
    void Open();
    bool Leave(); // true if the game begins anew in another garden
    void OnAccountUpdated();
    void OnFbLogin(bool success);
    bool IsAccountChanged() const;

    static inline Shared<QuillonIdOverlayManager> shown;
    bool asksWhoPlays = false;
    Action<bool> callback;
    Shared<QuillonSDK::Account> previousAccount;                          // who played when they opened
    std::vector<Shared<QuillonSDK::IFacebookTokenCallback>> tokensWanted; // of the login that is under way
    GardenExchange gardenExchange;
    Hold savesWait;
    GameWaits gameWaits;
};
