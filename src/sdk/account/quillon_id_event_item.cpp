/*
 * Invites a guest through a dialog and gives the present once he has registered. Keep reads and
 * writes the flags and the date, Prepare tries to give the present, and UpdatedPrepared opens the
 * dialog by itself if the limits allow it. A tap on the icon opens the same dialog; closing it as
 * a guest sets isPutAway, which hides the icon and with it ends the dialog's own appearances.
 */
#include "sdk/account/quillon_id_event_item.h"

#include "analytics/analytics_constants.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "events/special_events/event_record.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_data.h"
#include "sdk/core/core_sdk.h"
#include "ui/hud/hud_manager.h"
#include "ui/popups/small_dialogs.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void QuillonIdEventItem::Describe(ClassInfo<QuillonIdEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, spriteIcon, spriteIconReward, showPopUpCondition, numberImpressionsPerSession, numberImpressionsPerDay,
           products);
}

void QuillonIdEventItem::Init() {
    SpecialEventItem::Init();
    // Not saved, so the count begins anew with each Init.
    shownPerSession = 0;
}

void QuillonIdEventItem::Keep(EventRecord& record) {
    SpecialEventItem::Keep(record);
    QuillonIdData& data = record.Universal<QuillonIdData>();
    record.Value(data.rewardReceived, isRewardRecived);
    record.Bool("PutAway", isPutAway);
    if (!record.Reads())
        data.showDate = DateTimeUtils::GetServerTime();
    else if (lastShowData < 0) // only at the first read, as this start saves a new date later
        lastShowData = data.showDate;
}

static bool HasRegistered() {
    const auto& account = QuillonId::CurrentAccount();
    return CoreSDK::IsInitialized() && account && account->IsRegistered();
}

bool QuillonIdEventItem::IsIconVisible() const {
    // The SDK is asked about separately because HasRegistered is also false before it has started;
    // without that, a registered player would see the icon until then.
    return SpecialEventItem::IsIconVisible() && !isPutAway && CoreSDK::IsInitialized() && !HasRegistered();
}

void QuillonIdEventItem::OpenInvitation(PopupCallback onClose) {
    Windows()->GetWindow(UIConstants::DIALOG_QUILLON_ID_CONNECTION_DIALOG)->OpenInQueue(std::move(onClose));
}

void QuillonIdEventItem::OnIconClick() {
    // Asked when the dialog closes, as the player may have registered in it.
    OpenInvitation({this, [this](PopupCallbackParameters) {
                        if (!HasRegistered()) PutStampAway();
                    }});
}

void QuillonIdEventItem::PutStampAway() {
    // The flag comes first, since both the save and the icons' update depend on it.
    isPutAway = true;
    Save()->SaveAll(false);
    Windows()->HUDManager->UpdateIcons();
    Windows()->GetWindow<HintDialog>("HintDialog")->OpenPopup({}, Language::Get("Quillon.PutAway", "Common"));
}

bool QuillonIdEventItem::NeedShowPopup() const {
    // With the default of 1, the second try in a session fails at 1 < 1.
    return shownPerSession < numberImpressionsPerSession && IsMet(showPopUpCondition) &&
           DateTimeUtils::GetDaysFromDate(lastShowData) >= numberImpressionsPerDay;
}

// Also before it runs: whoever is new and has given an address begins with the present.
void QuillonIdEventItem::Prepare() {
    SpecialEventItem::Prepare();
    TryGiveReward();
}

void QuillonIdEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    if (!isRewardRecived && IsIconVisible() && NeedShowPopup()) TryShowPopup();
}

void QuillonIdEventItem::TryShowPopup() {
    Invite(Action<>(this, [this] {
        OpenInvitation();
        // Counted when the invitation is carried out, not when it is asked for.
        ++shownPerSession;
    }));
}

void QuillonIdEventItem::TryGiveReward() {
    // Without products the flag stays unset, so the present can still be given once there are
    // some.
    if (isRewardRecived || products.empty() || !HasRegistered()) return;
    isRewardRecived = true;
    const std::string source = AnalyticsConstants::REWARD_COLLECT_SOURCE_QUILLON_LOGIN;
    // A window that opens before the garden would lie below the loading screen, and keep the story waiting.
    if (Game()->GameStarted())
        Gifts::Give(products, source, {.inTurn = true});
    else
        Gifts::Give(products, source);
}
