#pragma once
#include "network/features/invite_game_server_interface.h"
#include "social/friends/friend_rows.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
}
class UIUpdater;

// Energy among friends: give some, or, with less than a full bar, ask for it.
class LivesDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LivesDialog>& c);
    void OnOpen(const Params& param) override;
    void SendLives();
    void AskForLives();
    void WatchAd() {}

protected:
    virtual bool ShouldDisplayWatchAd() const { return false; }
    void UpdateWatchAdElement();

private:
    Ref<SceneObject> watchAdElement, askButton;
    Ref<engine::Text> sentence;
};

class LivesFullDialog : public BaseDialog {};

// A full bar for coins.
class MoreLivesDialog : public LivesDialog {
public:
    static void Describe(ClassInfo<MoreLivesDialog>& c);
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void BuyMoreButtonAction();
    void CloseByButton() { CloseWindow({PopupCallbackType::Denied, {}}); }
    static std::string GetHeartRecoveryTimeLeftString();

private:
    void OnHeartsChanged();
    Ref<SceneObject> buyButton, timerDescriptionText;
    Ref<UIUpdater> timerUpdater;
    Ref<engine::Text> timerText, coinsText;
    int heartPrice = 0;
};

// Friends to pick from, all of them ticked at first.
class UILifeRequestBase : public BaseDialog {
public:
    static void Describe(ClassInfo<UILifeRequestBase>& c);
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override; // one was ticked
    void CheckAll();

protected:
    std::vector<std::string> Chosen() const;
    virtual void ShowChoice(); // how many are ticked
    void NoFriendsAction();

    Ref<UIFriendsContainer> friendsContainer;
    Ref<engine::Button> actionButton;
    Ref<SceneObject> noFriendsLabel, bottomPanel, selectAllMark, loading;
    bool AllSelected = false;

private:
    void OnFriendsListReceived(Shared<ConnectFriendResponse> reply);
};

// Opened with true it asks them for energy, else it sends some.
class AskSendLifesDialog : public UILifeRequestBase {
public:
    static void Describe(ClassInfo<AskSendLifesDialog>& c);
    void OnOpen(const Params& param) override;
    void Send();
    void Invite(); // where there is nobody to pick

protected:
    void ShowChoice() override;

private:
    std::string Key(const char* what) const;
    Ref<engine::Text> titleText, sentence, buttonText;
    Ref<engine::Image> buttonImage;
    Ref<engine::Sprite> sendSprite, askSprite;
    bool asks = false;
};
