/*
 * Holds the account, the saved addresses, a pending code and the guest's token in one struct and
 * writes the whole of it to a file after a change. The constructor fills it from that file or, if
 * there is none yet, from three preferences; from then on the getters read memory alone. The
 * account and the code request are replaced by new objects, not edited in place.
 */
#include "sdk/account/quillon_id_local_storage.h"

#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {

// These names are the ones in the file; under a changed name, what devices have already saved
// would no longer be found.
void SavedEmail::Describe(ClassInfo<SavedEmail>& c) {
    c.Field("email", &SavedEmail::email).As<engine::Secret>();
    c.Field("tk", &SavedEmail::token).As<engine::Secret>();
}

void SavedCodeRequest::Describe(ClassInfo<SavedCodeRequest>& c) {
    c.Field("req", &SavedCodeRequest::requestId).As<engine::Secret>();
    c.Field("email", &SavedCodeRequest::email).As<engine::Secret>();
    c.Field("linkType", &SavedCodeRequest::linkType).Key("ltype");
    c.Field("linkToken", &SavedCodeRequest::linkToken).Key("ltk").As<engine::Secret>();
    c.Field("resendTime", &SavedCodeRequest::resendTime).Key("resend");
    c.Field("digits", &SavedCodeRequest::digits).Key("digits");
    c.Field("byHost", &SavedCodeRequest::byHost).Key("host");
    c.Field("ownGarden", &SavedCodeRequest::ownGarden).Key("own");
}

void QuillonIdLocalStorage::QuillonIdLocalData::Describe(ClassInfo<QuillonIdLocalData>& c) {
    c.Field("account", &QuillonIdLocalData::account).Key("account");
    c.Field("savedEmails", &QuillonIdLocalData::savedEmails).Key("emails");
    c.Field("codeRequest", &QuillonIdLocalData::codeRequest).Key("cr");
    c.Field("guestToken", &QuillonIdLocalData::guestToken).Key("guest").As<engine::Secret>();
    c.Field("guestLookedIn", &QuillonIdLocalData::guestLookedIn).Key("guestLookedIn");
    c.Field("lockedOut", &QuillonIdLocalData::lockedOut).Key("out").As<engine::Secret>();
}

AuthCodeRequest::AuthCodeRequest(const SavedCodeRequest& saved)
    : AuthCodeRequest(saved.email, saved.requestId, {}, saved.resendTime) {
    digits = saved.digits;
    byHost = saved.byHost;
    ownGarden = saved.ownGarden;
    // Both halves are needed: a type without a token, or the reverse, gives no link at all.
    if (!saved.linkType.empty() && !saved.linkToken.empty()) linkToken = {saved.linkType, saved.linkToken};
}

SavedCodeRequest AuthCodeRequest::ToSavedCodeRequest() const {
    SavedCodeRequest saved{.requestId = requestId, .email = email};
    // Without a link both texts stay empty, which the constructor above reads back as none.
    if (linkToken) {
        saved.linkType = linkToken->serviceType;
        saved.linkToken = linkToken->value;
    }
    saved.resendTime = resendTime;
    saved.digits = digits;
    saved.byHost = byHost;
    saved.ownGarden = ownGarden;
    return saved;
}

bool TakePreference(const char* key, const engine::Type& type, void* value) {
    const std::string json = engine::Preferences::GetText(key);
    // Deleted before it is parsed, so a value that can't be read isn't tried again. The text is
    // already held in json.
    engine::Preferences::Delete(key);
    if (json.empty()) return false;
    try {
        engine::ReadJson(json, type, value, engine::RecordStyle::Json);
        return true;
    } catch (const engine::FormatError& e) {
        Log::Error(engine::Format("Cann't parse value. Key:{0} Exception:{1}", key, e.what()));
        // The value may be half filled by now; the template in the header drops it when this is
        // false.
        return false;
    }
}

QuillonIdLocalStorage::QuillonIdLocalStorage(bool isProduction)
    : file("quillonid", isProduction, &CipherSettings::accountPassPhrase) {
    // Once the file exists the preferences are no longer asked, even if reading it fails; that is
    // only logged.
    if (file.Exists()) {
        file.Read(data, [](const std::string& problem) {
            QuillonDebug::LogError(QuillonIdConstants::LOG_TYPE,
                                   [&] { return "Cann't parse QuillonId local data. " + problem; });
        });
        QuillonDebug::LogDebug(QuillonIdConstants::LOG_TYPE, "Read local data");
        return;
    }
    data.account = TakePreference<InternalAccount>("quillon_id_current_account");
    data.savedEmails = TakePreference<std::vector<SavedEmail>>("quillon_id_saved_emails");
    data.codeRequest = TakePreference<SavedCodeRequest>("quillon_id_saved_code_request");
    Write(); // before the preferences forget it, or a crash between the two would cost the account
    engine::Preferences::Save();
}

Shared<Account> QuillonIdLocalStorage::GetAccount() const {
    return data.account ? MakeShared<Account>(*data.account, true) : nullptr;
}

void QuillonIdLocalStorage::SaveAccount(const Account& account) {
    // A copy, so later changes to the caller's account don't reach the storage unsaved.
    data.account = MakeShared<InternalAccount>(account.internalAccount);
    Write();
}

void QuillonIdLocalStorage::RemoveAccount() {
    data.account = nullptr;
    Write();
}

std::string QuillonIdLocalStorage::GetSavedEmailToken(const std::string& email) const {
    const SavedEmail* const saved = FindItem(data.savedEmails, &SavedEmail::email, email);
    // An unknown address and one saved with an empty token give the same answer.
    return saved ? saved->token : "";
}

void QuillonIdLocalStorage::AddSavedEmail(const std::string& email, const std::string& token) {
    // The list may be missing until the first address is saved.
    CreateIfMissing(data.savedEmails);
    if (SavedEmail* const saved = FindItem(data.savedEmails, &SavedEmail::email, email)) {
        // An address stands in the list once: a new token replaces the old, and the same one costs
        // no write.
        if (saved->token == token) return;
        saved->token = token;
    } else {
        data.savedEmails->push_back({email, token});
    }
    Write();
}

void QuillonIdLocalStorage::RemoveSavedEmail(const std::string& email) {
    // erase_if returns how many it removed, so an unknown address causes no write.
    if (data.savedEmails && std::erase_if(*data.savedEmails, [&](const SavedEmail& e) { return e.email == email; }))
        Write();
}

void QuillonIdLocalStorage::SaveGuestToken(const std::string& token, bool hasGarden) {
    data.guestToken = token;
    // Kept as the opposite, so its default of false means that the guest has a garden. After
    // SaveGuestToken("t", false) the token is there, but HasGuestGarden is false.
    data.guestLookedIn = !hasGarden;
    Write();
}

void QuillonIdLocalStorage::SaveLockedOut(const std::string& email) {
    // An empty text takes the note away.
    data.lockedOut = email;
    Write();
}

void QuillonIdLocalStorage::SaveCodeRequest(const SavedCodeRequest& request) {
    data.codeRequest = MakeShared<SavedCodeRequest>(request);
    Write();
}

void QuillonIdLocalStorage::RemoveCodeRequest() {
    // Spares the write when no code is pending.
    if (!data.codeRequest) return;
    data.codeRequest = nullptr;
    Write();
}

} // namespace QuillonSDK
