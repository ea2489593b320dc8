#pragma once
#include "prelude.h"

// A snapshot of what else the player is linked to, taken when it is made. GameServer keeps that of its last login, and
// logs in again when the account with the maker has changed since.
class UserAccountData {
public:
    UserAccountData() { UpdateServicesData(); }
    void UpdateServicesData();
    bool IsChanged(const UserAccountData& other) const;

    std::string FBUserId, FBToken; // the social network's; empty while nobody is logged in there
    std::string GooglePlayId;      // the platform's games service
    std::string GameCenterId;      // that of other phones: always empty here
    struct Account {
        int64_t id = 0;
        std::string token;
        bool isRegistered = false; // with an address or a login, not just for this device
    };
    std::optional<Account> QuillonAccount; // none until the maker's services run
};
