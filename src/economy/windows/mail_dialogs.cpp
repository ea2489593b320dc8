/*
 * Adds a letter, a gift box or both to the reward window. MailDialog fills in the letter during
 * InitDialog, before products are spawned. The boxed windows wrap their box in Present and drop
 * the products from its burst callback, whether a tap or collecting opened it.
 */
#include "economy/windows/mail_dialogs.h"

#include "economy/mail/mail.h"
#include "economy/mail/mail_letter.h"
#include "economy/windows/gift_box.h"
#include "ui/windows/ui_events.h"

MailRewardDialogData::MailRewardDialogData(Shared<Mail> letter)
    : RewardDialogData(letter->Gift()), mail(std::move(letter)) {}

void MailDialog::Describe(ClassInfo<MailDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, letter);
}

void MailDialog::InitDialog(const Params& param) {
    RewardDialog::InitDialog(param);
    // With data of another kind the letter is left as it is.
    if (const auto data = rewardDialogData.As<MailRewardDialogData>()) letter->Show(*data->mail);
    counters.HideButtons();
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
                        // The buttons are updated at the burst, before the products drop; an empty
                        // chapter id means there is nothing to share.
                        ChapterSharing::UpdateButtons(ChapterId(), shareButton, okButton);
                        DropProducts(0);
                        SetTime();
                    }});
}

void ChapterCompletedRewardDialog::OnOpenGiftBox() { giftBox->Open(); }
void ChapterCompletedRewardDialog::OnShareButtonClick() { ChapterSharing::Share(ChapterId()); }

void ChapterCompletedRewardDialog::ProcessReward() {
    // The base ignores the call when the window isn't open, so the box must not burst then either.
    if (IsOpened()) giftBox->OpenAtOnce();
    MailDialog::ProcessReward();
}

void ChapterCompletedRewardDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    // A shared post closes the window directly, without going through ProcessReward.
    if (args.eventType == UIEventType::SocialPostShared) Close();
}

// ---- A new version

void UpdateGameRewardDialog::Describe(ClassInfo<UpdateGameRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, giftBox);
    METHODS(c, OnOpenGiftBox);
}

void UpdateGameRewardDialog::Present() {
    giftBox->Close({this, [this] {
                        DropProducts(0);
                        SetTime();
                    }});
}

void UpdateGameRewardDialog::OnOpenGiftBox() { giftBox->Open(); }

void UpdateGameRewardDialog::ProcessReward() {
    if (IsOpened()) giftBox->OpenAtOnce();
    RewardDialog::ProcessReward();
}
