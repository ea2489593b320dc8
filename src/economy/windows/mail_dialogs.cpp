#include "economy/windows/mail_dialogs.h"

#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "economy/mail/mail_letter.h"
#include "economy/mail/mail_system.h"
#include "economy/windows/gift_box.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_events.h"

MailRewardDialogData::MailRewardDialogData(Shared<Mail> letter)
    : RewardDialogData(letter->Gift()), mail(std::move(letter)) {}

void MailDialog::Describe(ClassInfo<MailDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, letter);
}

void MailDialog::InitDialog(const Params& param) {
    RewardDialog::InitDialog(param);
    if (const auto data = rewardDialogData.As<MailRewardDialogData>()) letter->Show(*data->mail);
    RaisedCounters::ShowButtons(false);
}

void MailDialog::Grant(const RewardDialogData& data) {
    const auto* ofMail = dynamic_cast<const MailRewardDialogData*>(&data);
    if (ofMail && ofMail->mail->HasReward()) Game()->MailSystem()->ClaimMail(ofMail->mail, true);
}

// Boosters fly to the play button.
void MailDialog::ActionSendElements() { RaisedCounters::ShowButtons(true); }

void MailDialog::OnLeaving() {
    RaisedCounters::ShowButtons(true);
    RewardDialog::OnLeaving();
}

// ---- The end of a chapter

void ChapterCompletedRewardDialog::Describe(ClassInfo<ChapterCompletedRewardDialog>& c) {
    c.Base<MailDialog>();
    FIELDS(c, giftBox, shareButton, okButton);
    METHODS(c, OnOpenGiftBox, OnShareButtonClick);
}

std::string ChapterCompletedRewardDialog::ChapterId() const {
    const auto data = rewardDialogData.As<ChapterCompleteRewardDialogData>();
    return data ? data->chapterId : std::string();
}

void ChapterCompletedRewardDialog::Present() {
    giftBox->Close({this, [this] {
                        ChapterSharing::UpdateButtons(ChapterId(), shareButton, okButton);
                        DropProducts(0);
                        SetTime();
                    }});
}

void ChapterCompletedRewardDialog::OnOpenGiftBox() { giftBox->Open(); }
void ChapterCompletedRewardDialog::OnShareButtonClick() { ChapterSharing::Share(ChapterId()); }

void ChapterCompletedRewardDialog::ProcessReward() {
    if (IsOpened()) giftBox->OpenAtOnce();
    MailDialog::ProcessReward();
}

void ChapterCompletedRewardDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::SocialPostShared) Close();
}

// ---- A new version

void UpdateGameRewardDialog::Describe(ClassInfo<UpdateGameRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, giftBox);
    METHODS(c, OnOpenGiftBox);
}

void UpdateGameRewardDialog::Grant(const RewardDialogData& data) {
    RewardDialog::Grant(data);
    Save()->Progress()->SetProgressFlags(ProgressFlags::GetRewardForUpdate, false);
    const auto* update = dynamic_cast<const UpdateRewardDialogData*>(&data);
    const bool namesSource = update && !update->analyticSourceParam.empty();
    AnalyticsUtils::TrackRewards(data.products, namesSource ? update->analyticSourceParam : "ForceUpdateReward");
}

void UpdateGameRewardDialog::Present() {
    giftBox->Close({this, [this] { DropProducts(0), SetTime(); }});
}

void UpdateGameRewardDialog::OnOpenGiftBox() { giftBox->Open(); }

void UpdateGameRewardDialog::ProcessReward() {
    if (IsOpened()) giftBox->OpenAtOnce();
    RewardDialog::ProcessReward();
}
