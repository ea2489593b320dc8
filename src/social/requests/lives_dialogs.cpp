/*
 * Runs the windows through which energy is bought for coins, sent to friends or asked of them.
 * LivesDialog leads on to the friend windows, and MoreLivesDialog sells a refill and counts down
 * to the next heart. UILifeRequestBase loads the friends and keeps button and mark in step with
 * the ticks; AskSendLifesDialog adds the wording and sends the result. The ticks live in the
 * Active flag of the friends, and ShowChoice has to run after each change to them.
 */
#include "social/requests/lives_dialogs.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/localization_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "economy/lives/lives_controller.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "network/server/game_server.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/invites/invite_controller.h"
#include "social/requests/messages_manager.h"
#include "social/requests/requests_manager.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

// ---- Give or ask

void LivesDialog::Describe(ClassInfo<LivesDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, watchAdElement, askButton, sentence);
    METHODS(c, SendLives, AskForLives, WatchAd);
}

void LivesDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    UpdateWatchAdElement();
    const bool isFull = LivesController::Instance()->IsHeartsLimitReached<StandardLives>();
    // With a full bar there is nothing to ask for, so the button goes and the sentence changes
    // with it.
    askButton->SetActive(!isFull);
    sentence->SetText(Language::Get(isFull ? "Lives.Text" : "Lives.Few", "Facebook"));
    Object().SetLastSibling();
}

void LivesDialog::UpdateWatchAdElement() {
    if (watchAdElement) watchAdElement->SetActive(ShouldDisplayWatchAd());
}

void LivesDialog::SendLives() {
    CloseWindow({PopupCallbackType::None, {}});
    OverTheFence().TryOpenSendLifes();
}

void LivesDialog::AskForLives() {
    CloseWindow({PopupCallbackType::None, {}});
    OverTheFence().TryOpenAskLives();
}

// ---- For coins

void MoreLivesDialog::Describe(ClassInfo<MoreLivesDialog>& c) {
    c.Base<LivesDialog>();
    FIELDS(c, buyButton, timerDescriptionText, timerUpdater, timerText, coinsText);
    METHODS(c, BuyMoreButtonAction, CloseByButton);
}

void MoreLivesDialog::OnOpen(const Params& param) {
    // Goes straight to BaseDialog, past LivesDialog::OnOpen, so askButton and sentence stay
    // untouched; the ad element has to be refreshed separately for that reason.
    BaseDialog::OnOpen(param);
    // Kept from opening until the purchase, so the price that is charged is the one on the label.
    heartPrice = ResourceManager::GetGameSettings()->oneHeartPrice;
    coinsText->SetText(engine::AmountText(heartPrice));
    UpdateWatchAdElement();
    OnHeartsChanged();
}

void MoreLivesDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::HeartsUpdated) OnHeartsChanged();
}

// Runs on opening and again on every HeartsUpdated event, so it must cope with being called in any
// state: it sets all parts both ways, and StartUpdater may be called while the countdown already
// runs.
void MoreLivesDialog::OnHeartsChanged() {
    DebugLog("call get more hearts");
    const bool isFull = LivesController::Instance()->IsHeartsLimitReached<StandardLives>();
    timerText->Object().SetActive(!isFull);
    for (const Ref<SceneObject>& part : {timerDescriptionText, buyButton}) part->SetActive(!isFull);
    if (isFull) return timerUpdater->StopUpdater();
    timerUpdater->StartUpdater({this, [this] { timerText->SetText(GetHeartRecoveryTimeLeftString()); }}, 1);
}

// Splits the seconds into minutes and seconds: 754 gives 754 / 60 = 12 and 754 % 60 = 34, shown as
// 12:34.
std::string MoreLivesDialog::GetHeartRecoveryTimeLeftString() {
    const int seconds = LivesController::Instance()->GetHeartRecoveryTimeLeft<StandardLives>();
    return engine::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60);
}

void MoreLivesDialog::BuyMoreButtonAction() {
    {
        // Lasts to the end of the block, so that paying and refilling both happen under it.
        // Without enough coins the return lets go of it too, and the window stays open with
        // nothing changed.
        const Hold together = Save()->SaveTogether();
        if (!Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(heartPrice, false, true)) return;
        LivesController::Instance()->RefillHearts<StandardLives>(true);
    }
    // Has to come after the block, when the hold is gone.
    Save()->SaveAll(false);
    CloseWindow({PopupCallbackType::Accepted, {}});
}

// ---- Friends to pick from

void UILifeRequestBase::Describe(ClassInfo<UILifeRequestBase>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, friendsContainer, actionButton, noFriendsLabel, bottomPanel, selectAllMark, loading);
    METHODS(c, CheckAll);
}

// Puts back what NoFriendsAction or an earlier opening left behind, then asks the server for the
// list; the rest happens in OnFriendsListReceived.
void UILifeRequestBase::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    noFriendsLabel->SetActive(false);
    bottomPanel->SetActive(true);
    actionButton->Object().SetActive(true);
    loading->SetActive(true);
    friendsContainer->ClearAllItems();
    // The list was just emptied, so this turns the button and the mark off while the friends are
    // loading. The call is virtual: whatever an override reads must be set before this OnOpen
    // runs.
    ShowChoice();
    GameServer::Instance().Invite->RequestFriendsList({this, &UILifeRequestBase::OnFriendsListReceived});
}

void UILifeRequestBase::OnFriendsListReceived(Shared<ConnectFriendResponse> reply) {
    // The player may have closed the window before the answer came; without this the lost
    // connection window could open over something else.
    if (!IsOpened()) return;
    if (!reply) {
        Close();
        return Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnection});
    }
    // The rows wait until ConnectFBFriends calls back. The lambda holds reply by value, which
    // keeps the list of friends alive until then.
    Game()->Invite()->ConnectFBFriends(reply, {this, [this, reply] {
                                                   loading->SetActive(false);
                                                   friendsContainer->UpdateContainer(reply->friends);
                                                   if (reply->friends.empty())
                                                       NoFriendsAction();
                                                   else
                                                       ShowChoice();
                                               }});
}

void UILifeRequestBase::NoFriendsAction() {
    noFriendsLabel->SetActive(true);
    actionButton->Object().SetActive(false);
    bottomPanel->SetActive(false);
}

// Reads the ticks from the friends themselves and not from the rows, and gives their ids as
// decimal text in the order of the container.
std::vector<std::string> UILifeRequestBase::Chosen() const {
    std::vector<std::string> ids;
    for (const Shared<Friend>& one : friendsContainer->Origins())
        if (one->Active) ids.push_back(std::to_string(one->FriendInfo2.id));
    return ids;
}

void UILifeRequestBase::ShowChoice() {
    const size_t chosen = Chosen().size();
    // An empty list doesn't count as all selected. Of five friends, three ticked give a live
    // button without the mark, five give both, and none gives neither.
    AllSelected = chosen > 0 && chosen == friendsContainer->Origins().size();
    selectAllMark->SetActive(AllSelected);
    actionButton->SetInteractable(chosen > 0);
}

void UILifeRequestBase::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::SelectFriend) ShowChoice();
}

void UILifeRequestBase::CheckAll() {
    // A partial choice is filled up first: with three of five ticked, one press ticks all five and
    // the next one clears them.
    const bool on = !AllSelected;
    for (const Shared<Friend>& one : friendsContainer->Origins()) one->Active = on;
    // Chosen counts by the Active flags set above; the rows are told separately so that their
    // ticks agree.
    friendsContainer->Foreach([on](const Ref<UIFriend>& row) { row->Check(on); });
    ShowChoice();
}

// ---- What the picked ones get

void AskSendLifesDialog::Describe(ClassInfo<AskSendLifesDialog>& c) {
    c.Base<UILifeRequestBase>();
    FIELDS(c, titleText, sentence, buttonText, buttonImage, sendSprite, askSprite);
    METHODS(c, Send, Invite);
}

std::string AskSendLifesDialog::Key(const char* what) const {
    return std::string(asks ? "AskLives." : "SendLives.") + what;
}

void AskSendLifesDialog::OnOpen(const Params& param) {
    // Must be set before the base OnOpen, which calls ShowChoice, and that builds its button text
    // from Key. Opened without a parameter, the window sends.
    asks = param.Or(0, false);
    titleText->SetText(Language::Get(Key("Title"), "Facebook"));
    sentence->SetText(Language::Get(Key("Text"), "Facebook"));
    buttonImage->SetSprite(asks ? askSprite : sendSprite);
    buttonText->SetLook(asks ? "button_gold" : "button_green");
    UILifeRequestBase::OnOpen(param);
}

void AskSendLifesDialog::ShowChoice() {
    UILifeRequestBase::ShowChoice();
    // Counts anew at each change, so the wording follows the number of ticks, zero included.
    buttonText->SetText(LocalizationUtils::GetPluralizedFormat(Key("Button"), "Facebook", int(Chosen().size())));
}

void AskSendLifesDialog::Invite() {
    Close();
    Windows()->GetWindow(UIConstants::DIALOG_INVITATION_DIALOG)->Open();
}

// Uses nothing of the dialog, because Send closes the window without waiting for the answer.
// Whatever is neither Yes nor No counts as lost.
static void TellWhetherItGoes(Claim::Answer answer) {
    using enum Claim::Answer;
    const char* const toast = answer == Yes  ? "PostOnItsWayDialog"
                              : answer == No ? "PostWasThereDialog"
                                             : "PostIsLostDialog";
    Windows()->GetWindow(toast)->Open();
}

void AskSendLifesDialog::Send() {
    const Ref<RequestsSettings>& settings = RequestsManager::CreateInstance(true)->Settings();
    // Without a default product there is nothing to send, and the window just stays open.
    if (!settings || settings->DefaultProducts().empty()) return;
    const Products::Product& energy = settings->DefaultProducts().front();
    // The server takes a hundred recipients at a time.
    const std::vector<std::string> all = Chosen();
    const Action<Claim::Answer> tell(&TellWhetherItGoes);
    // With 250 friends the packs are 0 to 100, 100 to 200 and 200 to 250, where min cuts the last
    // one short. Only the first pack carries the callback, so the player gets one toast and not
    // three. Both iterators must come from the same vector, which is why the choice is stored in
    // all beforehand.
    for (size_t from = 0; from < all.size(); from += 100)
        MessagesManager::Instance()->SendRequest(
            {all.begin() + long(from), all.begin() + long(std::min(from + 100, all.size()))},
            energy.Source()->ProductId(), asks, energy.Count(), from ? Action<Claim::Answer>() : tell);
    CloseWindow({PopupCallbackType::Accepted, {}});
    FlightSpace::Sound("letter_stamped");
}
