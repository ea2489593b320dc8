#pragma once
#include "sdk/account/overlay_listener.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"

namespace QuillonSDK {

// Something that the game asks of the account: sent once, and answered once. It keeps itself until then.
class AccountOperation : public Promise<QuillonIdResult> {
public:
    // Calls back inside the call when the answer is known at once.
    template <class Operation, class... Args>
    static void Start(const Action<QuillonIdResult>& callback, Args&&... args) {
        const auto operation = MakeShared<Operation>(std::forward<Args>(args)...);
        operation->Send(operation);
        operation->Done([callback](const QuillonIdResult& result) { callback(result); });
    }
    // The game's: brings the garden of the account that this token opens, and answers whether it is here. Without it
    // there are no gardens to bring.
    static inline std::function<void(const std::string& token, const std::string& email, Action<bool> ready)>
        bringGarden;

protected:
    // Both are for analytics.
    explicit AccountOperation(const char* action, const char* serviceType = "")
        : action(action), serviceType(serviceType) {}
    virtual void Run() = 0; // the account's service is ready

    void Fail(QuillonIdResultType type) { Resolve({type}); }
    void Succeed() { Resolve({QuillonIdResultType::Success, service->Account()}); }
    // Another account, as soon as its garden is here; without that, none.
    void Enter(const UserResponseData& reply);
    // Goes on with the reply's data; without a reply the operation has failed.
    template <class T, class F> void Await(const Shared<ServerPromise<T>>& promise, F goOn) {
        promise->Done({this, [this, goOn](const ServerResponse<T>& response) {
                           if (response.isError)
                               Resolve(QuillonIdResult::OfError(response));
                           else
                               goOn(response.data);
                       }});
    }
    // The same, and tells analytics of a failure.
    template <class T, class F> void AwaitTracked(const Shared<ServerPromise<T>>& promise, F goOn) {
        promise->Done({this, [this](const ServerResponse<T>& response) { Track(response); }});
        Await(promise, goOn);
    }

    std::string Token() const { return service->Account() ? service->Account()->Token() : ""; }

    const Shared<QuillonIdService> service = QuillonId::Service();
    Shared<AccountOperation> keepsItself;

private:
    void Send(const Shared<AccountOperation>& self);
    void Track(const ServerOutcome& outcome) const;

    const char *const action, *const serviceType;
};

// Opens the account that a token from elsewhere stands for.
class RestoreAccountPromise : public AccountOperation {
public:
    explicit RestoreAccountPromise(std::string sharedToken);

protected:
    void Run() override;

private:
    const std::string sharedToken;
};

// Signs in with a social login that the game has at hand. When it belongs to no account, the player may make one.
class FastFacebookAuthPromise : public AccountOperation, public IInternalOverlayListener {
public:
    explicit FastFacebookAuthPromise(std::string facebookToken);

    void OnOverlayOpen() override {}
    void OnSwitchAccount(const Shared<Account>& account) override { isUserLoggedInOverlay = true; }
    void OnOverlayClosed(bool isAccountSwitched) override;
    void OnOverlayError(const std::string& reason) override;
    void OnAccountSwitching(const std::string& token, const std::string& email, Action<bool> ready) override {
        if (bringGarden)
            bringGarden(token, email, std::move(ready));
        else
            ready(true);
    }
    void OnFacebookLoginRequired(Shared<IFacebookTokenCallback> callback) override {}
    void OnFacebookUnlinked() override {}
    void OnGooglePlayGamesUnlinked() override {}

protected:
    void Run() override;

private:
    const std::string facebookToken;
    bool isUserLoggedInOverlay = false;
};

// Adds a social login to a registered account. A guest changes to the account that has it already; else he stays one.
class LinkServicePromise : public AccountOperation {
protected:
    using AccountOperation::AccountOperation;
    void Run() override;
    virtual Shared<IServerRequest<UserServiceData>> GetLinkRequest() const = 0;
    virtual Shared<IServerRequest<ServiceAuthResponseData>> GetAuthRequest() const = 0;
};

class LinkFacebookPromise : public LinkServicePromise {
public:
    explicit LinkFacebookPromise(std::string facebookToken);

protected:
    Shared<IServerRequest<UserServiceData>> GetLinkRequest() const override;
    Shared<IServerRequest<ServiceAuthResponseData>> GetAuthRequest() const override;

private:
    const std::string facebookToken;
};

class LinkGooglePlayPromise : public LinkServicePromise {
public:
    explicit LinkGooglePlayPromise(std::string authCode);

protected:
    Shared<IServerRequest<UserServiceData>> GetLinkRequest() const override;
    Shared<IServerRequest<ServiceAuthResponseData>> GetAuthRequest() const override;

private:
    const std::string authCode;
};

} // namespace QuillonSDK
