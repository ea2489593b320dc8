/*
 * An interface through which the account's service reports clicks, sign-ins, links and errors, and
 * an implementation that adds the state these reports need. That state is the account that plays,
 * the one that played when the running operation began, and a hold for each open operation.
 * UpdateAccount sets the first and the pair of operation calls the others, so each start needs its
 * end. The Track functions stand outside the class and turn the outcome of a social login or a
 * server request into a call of OnError.
 */
#pragma once
#include "sdk/account/account.h"
#include "sdk/events/event_records.h"

namespace QuillonSDK {

struct ISocialTokenResponse;
struct ServerOutcome;

// Which of the account's windows something happened in.
enum class AnalyticsWindowType { GameWindow, LoginWindow, ProfileWindow, SettingsWindow, SignOutWindow, ApproveWindow };

// What the account's service tells the back office, and who the events of the whole SDK belong to.
struct IQuillonIdAnalytics {
    virtual ~IQuillonIdAnalytics() = default;
    // Null when nobody plays.
    virtual void UpdateAccount(const Shared<Account>& account) = 0;
    // While an operation on the account runs, no other events are taken. They may be nested.
    virtual void OnOperationStart() = 0;
    // Must follow every start, on failure too, or the hold on the events stays.
    virtual void OnOperationEnd() = 0;
    virtual void OnClick() = 0;
    virtual void OnOverlayOpen() = 0;
    virtual void OnConnectWindowAction(const std::string& triggerId) = 0;
    virtual void OnSignInCompleted(const std::string& triggerId, bool success) = 0;
    virtual void OnWindowClickAction(AnalyticsWindowType windowType, const std::string& triggerId,
                                     const std::string& gameName) = 0;
    virtual void OnSignOutCompleted(AnalyticsWindowType windowType, bool success) = 0;
    virtual void OnLinkClickAction(const std::string& triggerId) = 0;
    virtual void OnUnlinkClickAction(const std::string& triggerId) = 0;
    virtual void OnLinkCompleted(const std::string& triggerId, bool success) = 0;
    virtual void OnUnlinkCompleted(const std::string& triggerId, bool success) = 0;
    virtual void OnError(const ErrorEvent& errorEvent) = 0;
};

class QuillonIdAnalyticsImpl : public IQuillonIdAnalytics {
public:
    void UpdateAccount(const Shared<Account>& newAccount) override;
    void OnOperationStart() override;
    void OnOperationEnd() override;
    void OnClick() override;
    void OnOverlayOpen() override;
    void OnConnectWindowAction(const std::string& triggerId) override;
    void OnSignInCompleted(const std::string& triggerId, bool success) override;
    void OnWindowClickAction(AnalyticsWindowType windowType, const std::string& triggerId,
                             const std::string& gameName) override;
    void OnSignOutCompleted(AnalyticsWindowType windowType, bool success) override;
    void OnLinkClickAction(const std::string& triggerId) override;
    void OnUnlinkClickAction(const std::string& triggerId) override;
    void OnLinkCompleted(const std::string& triggerId, bool success) override;
    void OnUnlinkCompleted(const std::string& triggerId, bool success) override;
    void OnError(const ErrorEvent& errorEvent) override;

private:
    // No account counts as not registered.
    bool IsRegistered() const { return currentAccount && currentAccount->IsRegistered(); }
    // The result is left out for steps that have no outcome, such as a click.
    void SendFunnel(const char* place, const char* action, const std::string& triggerId,
                    std::optional<bool> result = {}) const;
    static void Send(const char* eventName, const CustomParams& parameters);

    // prevAccount is null outside an operation, and also within one that began without an account.
    Shared<Account> currentAccount, prevAccount; // prev: who played when the operation began
    // One hold for each start that hasn't ended, so the size is the depth of nesting.
    std::vector<Hold> operations;
};

// Reports a failure, if it is one.
namespace AnalyticsExtensions {
void Track(const ISocialTokenResponse& response, IQuillonIdAnalytics& analytics, const std::string& action,
           const std::string& serviceType);
// The service may be left out for requests that concern no social login.
void Track(const ServerOutcome& response, IQuillonIdAnalytics& analytics, const std::string& action,
           const std::string& serviceType = {});
} // namespace AnalyticsExtensions

} // namespace QuillonSDK
