/*
 * Puts the build and the game day into the login record first, and adds the account's state only
 * once the SDK is up and an account exists.
 */
#include "analytics/builders/account.h"

#include "analytics/analytics_utils.h"
#include "sdk/account/quillon_id.h"
#include "sdk/core/core_sdk.h"

DTOQuillonLogin AnalyticsUtils::GetQuillonIdLoginData() {
    DTOQuillonLogin record;
    record.bundleVersion = BundleVersion();
    record.gameDay = GameDay();
    const auto& account = QuillonId::CurrentAccount();
    if (!CoreSDK::IsInitialized() || !account) return record;
    const bool isRegistered = account->IsRegistered();
    record.status = isRegistered ? "Registered" : "Guest";
    record.facebook = account->IsAnyFacebookLinked();
    // 0 means nothing changed since WasRegistered was set, 1 that a guest has registered, 2 that a
    // registered player is now a guest.
    record.action = isRegistered == WasRegistered ? 0 : isRegistered ? 1 : 2;
    return record;
}
