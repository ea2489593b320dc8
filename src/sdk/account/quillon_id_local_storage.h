#pragma once
#include "sdk/account/account.h"
#include "sdk/core/quillon_file.h"

namespace QuillonSDK {

// An account that the player may go back to, and the token that opens it.
struct SavedEmail {
    std::string email, token;
    static void Describe(ClassInfo<SavedEmail>& c);
};

// A code that was sent by mail and hasn't been typed yet.
struct SavedCodeRequest {
    std::string requestId, email;
    std::string linkType, linkToken; // of a social login that the account will take; may be missing
    int64_t resendTime = 0;          // seconds before another code may be asked for
    int digits = 6;                  // of the code
    bool byHost = false;             // who has the letter
    bool ownGarden = false;          // somebody new wants one beside the guest's
    static void Describe(ClassInfo<SavedCodeRequest>& c);
};

// A social login that belongs to no account yet.
struct AuthLinkToken {
    std::string serviceType, value;
};

// The same request as the account's windows work with it.
struct AuthCodeRequest {
    AuthCodeRequest(std::string email, std::string requestId, std::optional<AuthLinkToken> linkToken,
                    int64_t resendTime)
        : email(std::move(email)), requestId(std::move(requestId)), linkToken(std::move(linkToken)),
          resendTime(resendTime) {}
    explicit AuthCodeRequest(const SavedCodeRequest& saved);
    SavedCodeRequest ToSavedCodeRequest() const;

    std::string email, requestId;
    std::optional<AuthLinkToken> linkToken;
    int64_t resendTime;
    int digits = 6;
    bool byHost = false, ownGarden = false;
};

// Who plays on this device, across starts. Every change is written at once.
class QuillonIdLocalStorage {
public:
    explicit QuillonIdLocalStorage(bool isProduction);

    Shared<Account> GetAccount() const; // none when nobody has played
    void SaveAccount(const Account& account);
    void RemoveAccount(); // the mail addresses and the code stay

    int GetSavedEmailsCount() const { return data.savedEmails ? int(data.savedEmails->size()) : 0; }
    const std::string& GetSavedEmail(int index) const { return data.savedEmails->at(size_t(index)).email; }
    std::string GetSavedEmailToken(const std::string& email) const;
    void AddSavedEmail(const std::string& email, const std::string& token);
    void RemoveSavedEmail(const std::string& email);

    // The guest who played here before somebody signed in: his garden waits for him. Empty when there was none, or he
    // plays.
    const std::string& GetGuestToken() const { return data.guestToken; }
    bool HasGuestGarden() const { return !data.guestToken.empty() && !data.guestLookedIn; }
    void SaveGuestToken(const std::string& token, bool hasGarden = true); // or has he only looked in?

    // Whom another device has signed out here. It stays until he has been told.
    const std::string& GetLockedOut() const { return data.lockedOut; }
    void SaveLockedOut(const std::string& email);

    const Shared<SavedCodeRequest>& GetCodeRequest() const { return data.codeRequest; }
    void SaveCodeRequest(const SavedCodeRequest& request);
    void RemoveCodeRequest();

private:
    struct QuillonIdLocalData {
        Shared<InternalAccount> account;
        SavedList<SavedEmail> savedEmails;
        Shared<SavedCodeRequest> codeRequest;
        std::string guestToken, lockedOut;
        bool guestLookedIn = false;
        static void Describe(ClassInfo<QuillonIdLocalData>& c);
    };
    void Write() { file.Write(data); }

    QuillonFile file;
    QuillonIdLocalData data;
};

// Takes what older versions kept in the preferences: none when it is missing or can't be read.
bool TakePreference(const char* key, const engine::Type& type, void* value);
template <class T> Shared<T> TakePreference(const char* key) {
    const auto value = MakeShared<T>();
    return TakePreference(key, engine::TypeOf<T>(), value.get()) ? value : nullptr;
}

} // namespace QuillonSDK
