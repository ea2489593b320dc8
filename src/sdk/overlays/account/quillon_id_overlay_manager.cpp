/*
 * Carries one visit to the account windows from ShowOverlay to the notice that they closed or
 * failed. The static `shown` bars a second visit and keeps the manager alive meanwhile. Open saves
 * the game and then holds back saves and play; Leave lifts both on either way out. After a normal
 * closing the account is compared with the one remembered at the start, and if it differs the game
 * updates its account data before calling back again.
 */
#include "sdk/overlays/account/quillon_id_overlay_manager.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/account.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "data/connection/network_utilities.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_event_item.h"
#include "sdk/account/quillon_id_initializer.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/coming_home.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "social/friends/friends_platform.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

static void UpdateConfigs() {
    if (QuillonConfigManager::HasInstance()) QuillonConfigManager::Instance()->UpdateConfigs(false);
}

void QuillonIdOverlayManager::ShowOverlay(Action<bool> callback, bool asksWhoPlays) {
    // A call during a visit is dropped together with its callback, which then hears nothing.
    if (shown) return;
    // Set before Init is started, so calls that come while it is still running are turned away
    // too.
    const auto manager = shown = MakeShared<QuillonIdOverlayManager>();
    manager->callback = std::move(callback);
    manager->asksWhoPlays = asksWhoPlays;
    manager->previousAccount = QuillonId::CurrentAccount();
    CoreSDK::SpeakLikeTheGame();
    if (CoreSDK::IsInitialized()) return manager->Open();
    BackofficeInitializer().Init(Action<bool>([manager](bool success) {
        if (success) return manager->Open();
        // Cleared before the callback, which may thus try to open the windows again; the lambda's
        // own reference keeps the manager alive. Leave isn't needed, as Open hasn't run.
        shown = nullptr;
        manager->callback(false);
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnection});
    }));
}

void QuillonIdOverlayManager::Open() {
    const Shared<QuillonSDK::Account>& account = QuillonId::CurrentAccount();
    OverTheFence().LogOutFromFacebookIfNotLinked();
    // Noted before the windows can change the account; no account counts as not registered.
    AnalyticsUtils::WasRegistered = account && account->IsRegistered();
    if (account) QuillonIdTracker().UpdateUserId(account->Id());
    Save()->SaveAll(false); // on its way while the player still reads: nobody leaves before it has arrived
    // Taken after SaveAll, or the hold would catch that save as well. Leave releases it.
    savesWait = Save()->SaveTogether();
    gameWaits.Begin();
    // Both answers must be on the overlay before Show, which opens it.
    QuillonId::Service()->Overlay()->asksWhoPlays = asksWhoPlays;
    QuillonId::Service()->Overlay()->guestHasGarden = !ComingHome::IsNewGarden();
    QuillonId::Show(shown);
}

// No account now means no change, even if there was one before; an account where there was none is
// a change. With both present, a guest who registers and keeps his id counts as changed too.
bool QuillonIdOverlayManager::IsAccountChanged() const {
    const Shared<QuillonSDK::Account>& account = QuillonId::CurrentAccount();
    if (!account || !previousAccount) return bool(account);
    return account->Id() != previousAccount->Id() || account->IsRegistered() != previousAccount->IsRegistered();
}

bool QuillonIdOverlayManager::Leave() {
    // Comes first, while saves and the game are still held back, so that neither goes on before it
    // is settled which garden is played.
    const bool goesElsewhere = gardenExchange.Enter();
    savesWait.Release();
    gameWaits.End();
    return goesElsewhere;
}

void QuillonIdOverlayManager::OnOverlayClosed(bool isAccountSwitched) {
    // `shown` may be the last owner, so `self` keeps the object alive to the end of the function.
    // Emptying it now lets the callback open the windows again.
    const auto self = std::exchange(shown, {});
    const bool goesElsewhere = Leave();
    OverTheFence().LogOutFromFacebookIfNotLinked();
    const Shared<QuillonSDK::Account> account = QuillonId::CurrentAccount();
    if (account) {
        QuillonIdTracker().UpdateUserId(account->Id());
        Log::Info(engine::Format("QuillonId.CurrentAccount.Id: {0}, QuillonId.CurrentAccount.IsRegistered: {1}",
                                 account->Id(), account->IsRegistered()));
    }
    AnalyticsController::Call(&ISocialAnalyticsHandler::QuillonLogin, AnalyticsUtils::GetQuillonIdLoginData());
    // When the game begins anew elsewhere, the callback, the account update and the save below are
    // all left out.
    if (goesElsewhere) return;
    callback(true);
    if (IsAccountChanged()) {
        Log::Info("QuillonIdOverlayManager -> UpdateAccountData");
        // The lambda takes `self` along, because `shown` no longer keeps the manager alive until
        // the answer.
        GameServer::Instance().UpdateAccountData(Action<>([self] { self->OnAccountUpdated(); }));
    } else {
        UpdateConfigs();
    }
    Save()->SaveAll(false);
}

void QuillonIdOverlayManager::OnAccountUpdated() {
    if (Windows()->IsOpened(UIConstants::WINDOW_HO_LOADING_SCREEN))
        Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN)->Close();
    // Asked for here, after the update, so that analytics gets the id the game now plays under.
    AnalyticsController::Call<IEnterAnalyticsHandler>(
        [](auto& handler) { handler.SetUserID(GameServer::Instance().GetActualId()); });
    callback(true);
    // In another garden that is for the event itself to say.
    if (const auto& events = Game()->SpecialEvents(); events && Game()->GameStarted())
        if (const auto item = events->GetSpecialItemById<QuillonIdEventItem>(GameConstants::ID_EVENT_QUILLON))
            item->TryGiveReward();
    // Done here for a changed account; for an unchanged one OnOverlayClosed does it at once.
    UpdateConfigs();
}

void QuillonIdOverlayManager::OnOverlayError(const std::string& reason) {
    const auto self = std::exchange(shown, {});
    Leave();
    DebugLog("[QUILLON ID] Overlay error. Reason: " + reason);
    callback(false);
}

void QuillonIdOverlayManager::OnFacebookLoginRequired(Shared<QuillonSDK::IFacebookTokenCallback> tokenCallback) {
    // Ends a session that is still open, so the token sent later comes from the login asked for
    // now.
    if (OverTheFence().IsLoggedIn()) OverTheFence().FacebookLogout();
    NetworkUtilities::CheckFBInternetConnection(
        {this, [this, tokenCallback](bool isReachable) {
             if (!isReachable) return tokenCallback->SendError();
             // Listed before the login starts, so that an answer coming at once finds it.
             tokensWanted.push_back(tokenCallback);
             OverTheFence().OnFbLogin.Add(this, &QuillonIdOverlayManager::OnFbLogin);
             OverTheFence().LoginToFb([tokenCallback] { tokenCallback->SendError(); });
         }});
}

// The next login is somebody else's business.
void QuillonIdOverlayManager::OnFbLogin(bool success) {
    // The list is emptied before anyone is answered: a receiver that asks for another login adds
    // to a new list, not to the one being walked. With nobody waiting, a login passes without
    // effect here.
    for (const auto& wanted : std::exchange(tokensWanted, {})) {
        if (success)
            wanted->SendToken(OverTheFence().AccessToken());
        else
            wanted->SendCancelled();
    }
}

void QuillonIdOverlayManager::OnFacebookUnlinked() { OverTheFence().FacebookLogout(); }
