/*
 * Delivers letters, keeps the inbox in the save and grants gifts. A delivery is a Mail made from
 * the written MailData, and claims go through ClaimMail. Two things prevent paying twice: the
 * received flag of the delivery, and the id in the inbox, which covers separate deliveries of one
 * letter. Windows may open at once or in the queue, and in the queue the letter is secured before
 * its window is looked for.
 */
#include "economy/mail/mail_system.h"

#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "economy/hud_counters.h"
#include "economy/windows/mail_dialogs.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

static void TellMailRemoved(const std::string& id) {
    Windows()->NotifyActiveWindows(UIEventsMailsArgs(UIEventType::MailRemoved, id));
}

MailSystem::MailSystem() : container(AbHelper::GetAbConfigByName<MailsContainer>("settings", MAIL_CONTAINER_NAME)) {}

// Two calls with one id give two objects, each with its own received flag.
Shared<Mail> MailSystem::GetMailById(std::string_view id) const {
    if (container)
        for (const MailData& data : container->mails)
            if (data.Id == id) return MakeShared<Mail>(data);
    Log::Error("Mail with id: '" + std::string(id) + "' does not exist");
    return {};
}

std::vector<std::string> MailSystem::GetMailIds() const { return Save()->SavesData()->GetMailIds(); }

// The HUD is told after the id is in the save data, so a listener that reads the inbox finds it.
void MailSystem::AddMail(const std::string& id) {
    Save()->SavesData()->AddMail(id);
    HudCounters::Tell(UIEventType::MailAdded);
}

void MailSystem::RemoveMail(const std::string& id) {
    if (!Save()->SavesData()->ContainsMail(id)) return;
    Save()->SavesData()->RemoveMail(id);
    TellMailRemoved(id);
}

void MailSystem::ClaimMail(const Shared<Mail>& claimed, bool instantMail) {
    const Shared<Mail> mail = claimed; // a copy, as the reminder on the HUD that holds it goes
    // Say two deliveries of one letter are open and its id is in the inbox once. The first claim
    // removes the id; the second, not instant, finds none and stops, though its own flag is still
    // unset.
    if (mail->IsReceived() || (!instantMail && !Save()->SavesData()->ContainsMail(mail->Id))) return;
    {
        // Holds saving back so that none falls between removing the letter and paying its gift.
        // The block ends the hold before SaveAll.
        const Hold together = Save()->SaveTogether();
        Save()->SavesData()->RemoveMail(mail->Id);
        TellMailRemoved(mail->Id);
        mail->ReceiveAllRewards();
    }
    Save()->SaveAll();
}

// Despite its name it neither puts the letter in the inbox nor claims it: that is left to
// `onClose`. Without a window the result is null and `onClose` isn't called.
Ref<UIBaseMailPopup> MailSystem::AddMailAndOpen(const Shared<Mail>& mail, PopupCallback onClose) {
    if (!mail) {
        Log::Error("Mail == null");
        return nullptr;
    }
    const Ref<UIBaseMailPopup> window = Windows()->GetWindow<UIBaseMailPopup>(mail->WindowId);
    if (window) window->OpenMailPopup(mail, std::move(onClose));
    return window;
}

void MailSystem::AddMailAndOpenInQueue(const Shared<Mail>& mail, PopupCallback onClose, const std::string& chapterId) {
    if (!mail) return Log::Error("Mail == null");
    if (chapterId.empty()) {
        ClaimMail(mail, true);
    } else if (!mail->IsReceived()) {
        Save()->SavesData()->AddMail(mail->Id); // the HUD finds it there at the next start
        Save()->SaveAll();
    }
    const Ref<BaseDialog> window = Windows()->GetWindow(mail->WindowId);
    // The letter is already paid or in the inbox here, so a missing window loses nothing, but
    // `onClose` isn't called.
    if (!window) return;
    const auto data = MakeShared<ChapterCompleteRewardDialogData>(mail, chapterId);
    // True just for a chapter's letter that is still unpaid; one without a chapter was claimed
    // above.
    data->useProduct = !mail->IsReceived();
    // Holds the letter alive while the window waits. For one already claimed, ClaimMail returns at
    // once and just `onClose` has an effect.
    const auto claim = [mail, onClose](PopupCallbackParameters result) {
        Game()->MailSystem()->ClaimMail(mail, false);
        onClose(result);
    };
    window->ForceOpenInQueue(claim, {data});
}
