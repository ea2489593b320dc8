#pragma once
#include "economy/mail/mail.h"
#include "economy/mail/mail_popups.h"

// The player's letters, all written beforehand in settings/MailsContainer. One reaches the player through the inbox,
// where its id is saved until it is opened from the HUD, or is shown at once.
class MailSystem : public Watched {
public:
    static constexpr const char* MAIL_CONTAINER_NAME = "MailsContainer";
    MailSystem();

    // A new delivery of it; none, with an error line, if nobody wrote such a letter.
    Shared<Mail> GetMailById(std::string_view id) const;

    // ---- The inbox; the caller saves.
    std::vector<std::string> GetMailIds() const;
    void AddMail(const std::string& id);
    void RemoveMail(const std::string& id);

    // Takes it out of the inbox and grants its gift; one that isn't there only if it is an `instantMail`.
    void ClaimMail(const Shared<Mail>& mail, bool instantMail);
    Ref<UIBaseMailPopup> AddMailAndOpen(const Shared<Mail>& mail, PopupCallback onCloseMailPopupWindow);
    // Claims it now, so that nothing is lost while its window waits. But a chapter's parcel may hold endless energy,
    // which would run out in it overnight: that letter lies in the inbox until the player has taken what it brings.
    void AddMailAndOpenInQueue(const Shared<Mail>& mail, PopupCallback onCloseMailPopupWindow,
                               const std::string& chapterId = {});

private:
    Ref<MailsContainer> container; // of two letters with one id the first counts
};
