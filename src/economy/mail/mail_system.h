#pragma once
#include "persistence/bundles/references/asset_kinds.h"
#include "ui/windows/base_dialog.h"

// A letter with rewards.
class Mail : public Watched {
public:
    std::string Id, WindowId;
    AssetBundleSprite Icon;
};

// The player's letters. So far nobody writes.
class MailSystem : public Watched {
public:
    std::vector<std::string> GetMailIds() const { return {}; }
    Shared<Mail> GetMailById(std::string_view id) const {
        Log::Error("Mail with id: '" + std::string(id) + "' does not exist");
        return {};
    }
    void ClaimMail(const Shared<Mail>& mail, bool instantMail) {}
};

// The base of the windows that show a letter.
class UIBaseMailPopup : public BaseDialog {
public:
    void OpenMailPopup(const Shared<Mail>& mail, PopupCallback onClose) { Open(std::move(onClose), {mail}); }
};
