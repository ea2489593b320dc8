/*
 * Shows what connecting brings, opens the account overlay and waits for its answer. OnOpen picks
 * the texts by two things: whether coins are still owed, which RewardCoins finds out, and whether
 * the account is registered already. The answer comes back through QuillonIdCallback.
 */
#include "social/account/quillon_id_connection_dialog.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "events/special_events/special_events_controller.h"
#include "network/home_valley.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_event_item.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

// Counts only the first product of the event's item. No events, no item, a present already
// received or an empty list all give 0.
int QuillonIdButton::RewardCoins() {
    const auto& events = Game()->SpecialEvents();
    const auto item =
        events ? events->GetSpecialItemById<QuillonIdEventItem>(GameConstants::ID_EVENT_QUILLON) : nullptr;
    return item && !item->IsRewardRecived() && !item->Products().empty() ? item->Products().front().Count() : 0;
}

void QuillonIdConnectionDialog::Describe(ClassInfo<QuillonIdConnectionDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, descriptionText, buttonText, rewardAmountText, rewardIcon);
    METHODS(c, ConnectButtonClick);
}

void QuillonIdConnectionDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const int coins = QuillonIdButton::RewardCoins();
    const std::string about = HomeValley::IsRunning() ? "Quillon.House" : "Quillon.Description";
    // With coins to be had the key is, say, "Quillon.House", without them "Quillon.House2".
    descriptionText->SetText(Language::Get(coins ? about : about + "2", "Common"));
    const auto& account = QuillonId::CurrentAccount();
    const bool isKept = CoreSDK::IsInitialized() && account && account->IsRegistered();
    buttonText->SetText(Language::Get(isKept ? "Quillon.Settings" : "SettingsWindow.FBLogIn", "Common"));
    rewardIcon->SetActive(coins > 0);
    rewardAmountText->SetText(coins ? engine::Format("+{0:,}", coins) : "");
}

void QuillonIdConnectionDialog::ConnectButtonClick() {
    QuillonIdOverlayManager::ShowOverlay({this, &QuillonIdConnectionDialog::QuillonIdCallback});
}

void QuillonIdConnectionDialog::QuillonIdCallback(bool success) {
    // After a failure this window stays open beneath the message, so the player can try again.
    if (!success) {
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnection});
        return;
    }
    // The overlay may answer when this window has been closed already.
    if (IsOpened()) Close();
    if (const auto& hud = Windows()->HUDManager) hud->UpdateElements();
}
