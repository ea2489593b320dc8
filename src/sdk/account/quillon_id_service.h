#pragma once
#include "sdk/account/quillon_id_local_storage.h"
#include "sdk/account/quillon_id_server.h"

namespace QuillonSDK {

class OverlayController;
class QuillonIdOverlayFactory;
struct IInternalOverlayListener;
struct ILoginServiceController;
struct IQuillonIdAnalytics;
struct IQuillonIdOverlayListener;
struct ITwoStepRegistrationListener;
struct IUserAppsService;

enum class QuillonIdResultType {
    Success,
    QuillonIdInitRequired,
    FacebookTokenIsNotValid,
    QuillonIdTokenExpired,
    ServiceAlreadyLinkedToAnotherUser,
    InternalServerError,
    NetworkError,
    ServiceNotLinkedToAnyAccount,
    GooglePlayTokenIsNotValid,
};

struct QuillonIdResult {
    QuillonIdResultType type = QuillonIdResultType::Success;
    Shared<Account> account; // of a success
    bool IsSuccessful() const { return type == QuillonIdResultType::Success; }
    static QuillonIdResult OfError(const ServerOutcome& outcome);
};

// What the service is made of; tests put something else in places.
struct QuillonIdFactory {
    virtual ~QuillonIdFactory() = default;
    virtual Shared<QuillonIdLocalStorage> CreateLocalStorage(bool isProduction);
    virtual Shared<QuillonIdServer> CreateServer(int16_t applicationId, bool isProduction);
    virtual Shared<QuillonIdOverlayFactory> CreateOverlayFactory();
    virtual Shared<IUserAppsService> CreateUserAppsService();
    virtual std::vector<Shared<ILoginServiceController>> CreateLoginControllers(OverlayController& overlay);
    virtual Shared<IQuillonIdAnalytics> CreateAnalyticsService();
};

// Owns the current account: reads it from the device, asks the server for it, and changes it for the account's windows
// and operations. Whoever hears of a change may ask for the account at once.
class QuillonIdService : public Watched {
public:
    explicit QuillonIdService(Shared<QuillonIdFactory> factory);

    // Answers whether there is an account, when the server has answered or couldn't be reached.
    void Init(int16_t applicationId, bool isProduction, Action<bool> callback);
    bool IsInitialized() const { return isInitialized; } // there is an account, from the server or the last start
    std::optional<double> FirstRequestTime() const { return firstRequestTime; } // on Clock::RealNow

    // The one request that gives the account. It is sent again after it has failed.
    Shared<ServerPromise<InitResponseData>> GetInitServerPromise();
    bool ShouldForceAccountRequest() const;
    // The account has ended on the server. Answers whether somebody else plays now, its guest.
    void AskWhoPlays(Action<bool> callback);

    const Shared<QuillonSDK::Account>& Account() const { return account; }
    int16_t ApplicationId() const { return applicationId; }
    bool IsProduction() const { return isProduction; }
    const std::string& CountryCode() const { return countryCode; }
    // None before Init.
    const Shared<QuillonIdServer>& Server() const { return server; }
    const Shared<QuillonIdLocalStorage>& LocalStorage() const { return localStorage; }
    const Shared<IQuillonIdAnalytics>& AnalyticsService() const { return analyticsService; }
    const Shared<IUserAppsService>& UserAppsService() const { return userAppsService; }
    const Shared<QuillonIdFactory>& Factory() const { return factory; }
    const Shared<OverlayController>& Overlay();
    Event<> AccountChanged, TokenChanged;

    void Show(Shared<IQuillonIdOverlayListener> listener, Shared<ITwoStepRegistrationListener> twoStepListener);
    void ShowFastAuth(Shared<IInternalOverlayListener> listener, AuthLinkToken linkToken);
    void Close();

    // ---- Changes of the account
    void UpdateToken(const std::string& token);
    void SwitchAccount(const UserResponseData& reply, bool guestHasGarden = true); // who plays until now
    void UpdateAccountByInitResponseData(const InitResponseData& reply);
    void UpdateRegisteredAccount(const UserResponseData& reply);
    void UpdateGuestAccount(const GuestUserResponseData& reply);
    void UpdateAccountByLocalStorage() { SetAccount(localStorage->GetAccount()); }
    void RemoveAccount();
    void SaveAccountToLocalStorage();
    void AddServiceToAccount(const UserServiceData& service);
    void SetAccount(Shared<QuillonSDK::Account> newAccount);
    void SetAccountToAnalytics();

private:
    void OnInitAnswer(const ServerResponse<InitResponseData>& response);

    const Shared<QuillonIdFactory> factory;
    const Shared<IUserAppsService> userAppsService;
    const Shared<IQuillonIdAnalytics> analyticsService;
    Shared<OverlayController> overlay;
    Shared<ServerPromise<InitResponseData>> initPromise;
    std::optional<double> firstRequestTime;
    bool isInitialized = false, isProduction = false;
    int16_t applicationId = 0;
    std::string countryCode;
    Shared<QuillonSDK::Account> account;
    Shared<QuillonIdServer> server;
    Shared<QuillonIdLocalStorage> localStorage;
};

} // namespace QuillonSDK
