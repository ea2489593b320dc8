/*
 * Lets the player choose between two saves and confirm the choice. OnOpen fills both sides and
 * keeps the conflict; a button leads to Select, which opens the confirmation dialog with the
 * chosen save. Only an accepted confirmation reaches the conflict resolver, closes the window and
 * reports the choice to analytics.
 */
#include "social/saves/saves_resolver_dialog.h"

#include "analytics/ab_group.h"
#include "analytics/analytics_controller.h"
#include "data/language/language.h"
#include "data/time/date_helper.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

std::string TextOf(std::string_view key) { return Language::Get(key, "Predefined"); }

} // namespace

void SavesResolverDialog::Describe(ClassInfo<SavesResolverDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, local, server, titleText, descriptionText, lastPlayedTextKey, defaultSkin, socialSkin);
    METHODS(c, SelectCurrentGame, SelectServerSaves);
}

void SavesResolverDialog::Side::Describe(ClassInfo<Side>& c) {
    FIELDS(c, dayText, wishesText, starsText, coinsText, dateText);
}

void SavesResolverDialog::Side::Show(const SavesMainData& newData, const std::string& lastPlayed) {
    // Kept as a copy, because Select later needs the day and passes the whole record to the
    // confirmation.
    data = newData;
    dayText->SetText(engine::Format(TextOf("Journal.Day"), data.currentDay));
    wishesText->SetText(engine::AmountText(data.wishes));
    // The stars on screen are the save's keys.
    starsText->SetText(engine::AmountText(data.keys));
    coinsText->SetText(engine::AmountText(data.coins));
    const DateTime saved = DateTimeUtils::UnixTimeToLocalDateTime(data.saveTime);
    dateText->SetText(lastPlayed + "\n" + DateHelper::ToDate(saved) + "  " + DateHelper::ToClock(saved));
}

void SavesResolverDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Params go by position: 0 the device's save, 1 the server's, 2 the behaviour with the text
    // keys, 3 whether the look is social, 4 the conflict. The sides are filled only if both saves
    // are there.
    const auto* localData = param.Get<SavesMainData>(0);
    const auto* serverData = param.Get<SavesMainData>(1);
    if (localData && serverData) {
        local.Show(*localData, TextOf(lastPlayedTextKey));
        server.Show(*serverData, TextOf(lastPlayedTextKey));
    }
    // Get<bool> is tested for presence, not for its value: a passed false still sets the texts,
    // with the default skin.
    if (const auto* behaviour = param.Object<BaseResolverBehaviour>(2); behaviour && param.Get<bool>(3))
        SetType(*behaviour, param.Or(3, false));
    // Without a new one the former conflict stays. There must be one before a choice is confirmed,
    // as TrackSyncProgress reads it unchecked.
    if (const auto passed = param.SharedObject<ConflictCase>(4)) conflict = passed;
}

void SavesResolverDialog::SetType(const BaseResolverBehaviour& behaviour, bool isSocial) {
    SetTitleText(TextOf(behaviour.GetTitleTextKey()));
    descriptionText->SetText(TextOf(behaviour.GetDescTextKey()));
    socialSkin->SetActive(isSocial);
    defaultSkin->SetActive(!isSocial);
}

void SavesResolverDialog::Select(ResolveResult result) {
    const bool stays = result == ResolveResult::KeepLocalSaves;
    const SavesMainData& chosen = (stays ? local : server).data;
    // The day is captured by value, since the answer arrives after this method has returned.
    const PopupCallback onAnswer(this, [this, result, stays, day = chosen.currentDay](PopupCallbackParameters answer) {
        // Any other answer resolves nothing and leaves this dialog open for a new choice.
        if (answer.CallbackType != PopupCallbackType::Accepted) return;
        GameServer::Instance().conflictResolver.OnConflictResolved(conflict, result);
        Close();
        // 0 stands for the device's save and 1 for the server's. Taking a server save of day 12
        // reports progress 1 and day 12.
        TrackSyncProgress(stays ? 0 : 1, day);
    });
    Windows()->GetWindow(UIConstants::DIALOG_RESOLVE_CONFIRMATION)->OpenAsLast(onAnswer, {chosen});
}

void SavesResolverDialog::TrackSyncProgress(int progress, int day) {
    // Bundle version and global day come from the device's save whichever side was chosen; only
    // `day` belongs to the chosen one.
    const SavesData& save = *conflict->localState;
    const ABGroup group(GameServer::Instance().GetABStr());
    const DTOSyncProgress record{
        {save.bundleVersion, save.qb->currentGlobalDay}, day, progress, group.TestId, group.Group};
    AnalyticsController::Call<ISocialAnalyticsHandler>([&](auto& handler) { handler.SyncProgress(record); });
}

// ---- Confirmation

void ResolveConfirmationDialog::Describe(ClassInfo<ResolveConfirmationDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, coinsTextKey, starsTextKey, dayText, starsText, coinsText);
}

void ResolveConfirmationDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Without a save the texts stay as they were.
    if (const auto* data = param.Get<SavesMainData>(0)) SetData(*data);
}

void ResolveConfirmationDialog::SetData(const SavesMainData& data) {
    dayText->SetText(engine::Format(TextOf("Journal.Day"), data.currentDay));
    // Here the amounts are set into phrases, whose keys are fields of the dialog, while Side::Show
    // writes bare amounts. Wishes are not repeated.
    coinsText->SetText(engine::Format(TextOf(coinsTextKey), data.coins));
    starsText->SetText(engine::Format(TextOf(starsTextKey), data.keys));
}
