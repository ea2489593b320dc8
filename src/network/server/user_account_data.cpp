/*
 * Gathers the player's identities from the social network, the games service and the maker's SDK,
 * and tells whether the last of these differs between two snapshots.
 */
#include "network/server/user_account_data.h"

#include "sdk/account/quillon_id.h"
#include "sdk/core/core_sdk.h"
#include "social/achievements/social_services.h"
#include "social/friends/friends_platform.h"

void UserAccountData::UpdateServicesData() {
    FBUserId = FBToken = GooglePlayId = {};
    const auto& network = SocialController::HasInstance() ? SocialController::Instance()->FriendsPlatform : nullptr;
    if (network && network->IsLoggedIn()) {
        FBUserId = network->UserId();
        FBToken = network->AccessToken();
    }
    GooglePlayId = SocialServices::LocalUserId();
    // Until the SDK runs, an account from an earlier call stays as it was.
    if (!CoreSDK::IsInitialized()) return;
    QuillonAccount.reset();
    if (const auto& account = QuillonId::CurrentAccount())
        QuillonAccount = Account{account->Id(), account->Token(), account->IsRegistered()};
}

bool UserAccountData::IsChanged(const UserAccountData& other) const {
    // Two snapshots without an account are equal; gaining or losing one is a change.
    if (!QuillonAccount || !other.QuillonAccount) return bool(QuillonAccount) != bool(other.QuillonAccount);
    // A new token alone is no change.
    return QuillonAccount->id != other.QuillonAccount->id ||
           QuillonAccount->isRegistered != other.QuillonAccount->isRegistered;
}
