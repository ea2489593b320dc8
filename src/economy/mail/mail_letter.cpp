/*
 * Puts a letter's words and picture into the elements of a window, and handles sharing of a
 * finished chapter. Show skips the title or picture if the window has no element for it, and looks
 * words up in the language sheets by the letter's keys. The sharing functions keep no state: the
 * chapter id is passed in on both calls.
 */
#include "economy/mail/mail_letter.h"

#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/mail/mail.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/friends/friends_platform.h"
#include "story/quests/quest_system.h"

void MailLetter::Describe(ClassInfo<MailLetter>& c) {
    c.Base<Component>();
    FIELDS(c, titleTextElement, textElements, mailImage, bubbleGO, dontUseNativeSize);
}

void MailLetter::Show(Mail& mail) {
    if (mailImage) {
        mailImage->SetSprite(mail.UISprite.GetSource());
        if (!dontUseNativeSize) mailImage->SetNativeSize();
        // Asked of the image after the sprite is set, so a letter without a picture hides the
        // bubble too.
        if (bubbleGO) bubbleGO->SetActive(bool(mailImage->GetSprite()));
    }
    if (titleTextElement) titleTextElement->SetText(Language::Get(mail.TitleTextKey, "Mails"));
    // The window decides how many lines there are. With key "Hello" and three elements it asks for
    // Hello.0, Hello.1 and Hello.2; a missing line blanks its element, so no text of an earlier
    // letter stays, and a Hello.3 wouldn't be shown.
    for (size_t i = 0; i < textElements.size(); ++i) {
        const std::string key = mail.MailTextKey + "." + std::to_string(i);
        const std::string line = Language::Has(key, "Mails") ? Language::Get(key, "Mails") : "";
        textElements[i]->SetText(DateTimeUtils::ReplaceDialogueTextByUserInput(line));
    }
}

void ChapterSharing::UpdateButtons(const std::string& chapterId, const Ref<SceneObject>& shareButton,
                                   const Ref<SceneObject>& okButton) {
    // An empty id means there is no chapter to tell of.
    shareButton->SetActive(!chapterId.empty() &&
                           SocialController::IsShareAvailable(SocialShareType::LocationCompleted));
    okButton->SetActive(true); // always, as nobody has to share it
}

// Availability is asked again, as it may have changed since the buttons were set.
void ChapterSharing::Share(const std::string& chapterId) {
    if (!SocialController::IsShareAvailable(SocialShareType::LocationCompleted)) return;
    const auto& chapters = QuestSystem::Instance()->chapters;
    // Checked first because `at` throws for an unknown id.
    if (!chapters.contains(chapterId)) return Log::Error("can't find chapter id ");
    SocialController::ShareNative(SocialShareType::LocationCompleted,
                                  std::to_string(chapters.at(chapterId)->locationIndex));
}
