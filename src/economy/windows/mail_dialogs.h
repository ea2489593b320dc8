#pragma once
#include "economy/windows/reward_dialog.h"

class GiftBox;
class Mail;
class MailLetter;

// Its products are the gift of the letter.
struct MailRewardDialogData : RewardDialogData {
    explicit MailRewardDialogData(Shared<Mail> letter);
    Shared<Mail> mail;
};

struct ChapterCompleteRewardDialogData : MailRewardDialogData {
    ChapterCompleteRewardDialogData(Shared<Mail> letter, std::string chapterId)
        : MailRewardDialogData(std::move(letter)), chapterId(std::move(chapterId)) {}
    std::string chapterId; // empty: nothing to share
};

// A letter and its gift, which was granted as the letter was claimed.
class MailDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<MailDialog>& c);

protected:
    void InitDialog(const Params& param) override;
    void ActionSendElements() override { counters.ShowButtons(); } // boosters fly to the play button

private:
    Ref<MailLetter> letter;
};

// The letter at the end of a chapter, with its gift in a box.
class ChapterCompletedRewardDialog : public MailDialog {
public:
    static void Describe(ClassInfo<ChapterCompletedRewardDialog>& c);
    void OnOpenGiftBox();
    void OnShareButtonClick();
    void ProcessReward() override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;

private:
    void Present() override;
    std::string ChapterId() const;
    Ref<GiftBox> giftBox;
    Ref<SceneObject> shareButton, okButton;
};

// The present for a new version of the game, in a box.
class UpdateGameRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<UpdateGameRewardDialog>& c);
    void OnOpenGiftBox();
    void ProcessReward() override;

private:
    void Present() override;
    Ref<GiftBox> giftBox;
};
