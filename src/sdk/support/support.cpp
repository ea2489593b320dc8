/*
 * Makes the help desk's service at first use and passes requests for its windows on to an overlay.
 * The service listens to the account service and builds a new server object when the account or
 * its token changes, so that requests carry the current token.
 */
#include "sdk/support/support.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_sdk.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/overlays/support/support_overlay_controller.h"
#include "sdk/support/support_server.h"

namespace QuillonSDK {

static Shared<SupportService> supportService;

const Shared<SupportService>& Support::Service() {
    if (!supportService) supportService = MakeShared<SupportService>(Ref<QuillonIdService>(QuillonId::Service()));
    return supportService;
}

// Passing null drops the present service, and the next call of Service builds a fresh one.
void Support::OverrideService(Shared<SupportService> service) { supportService = std::move(service); }
void Support::InitFaq() { Service()->InitFaq(); }
void Support::ShowFaq() { Service()->ShowFaq(); }
void Support::ShowCreateTicket() { Service()->ShowCreateTicket(); }

SupportService::SupportService(Ref<QuillonIdService> accountService) : accountService(std::move(accountService)) {
    // The parameter of the same name has been moved from by now, so the member must be reached
    // through this.
    this->accountService->AccountChanged.Add(this, &SupportService::CreateServer);
    this->accountService->TokenChanged.Add(this, &SupportService::CreateServer);
    CreateServer();
}

SupportService::~SupportService() = default;

// Whoever has no account is refused, and hears of it as of any failure.
void SupportService::CreateServer() {
    const Shared<Account>& account = accountService->Account();
    // The constructor's call builds a server even without an account, with an empty token, so
    // Server has one to give from then on.
    if (!account && server) return;
    server = MakeShared<SupportServer>(QuillonSettings::AddressOf(&QuillonSettings::supportServer) + "api/v2",
                                       std::to_string(CoreSDK::GetAppId()), account ? account->Token() : "");
}

// A call refused here isn't kept for later: the caller has to ask again.
bool SupportService::TryCreateOverlay() {
    if (!accountService || !accountService->IsInitialized()) return false;
    if (!overlay) overlay = MakeShared<SupportOverlayController>(*this);
    return true;
}

void SupportService::InitFaq() {
    if (TryCreateOverlay()) overlay->InitFaq();
}
void SupportService::ShowFaq() {
    if (TryCreateOverlay()) overlay->ShowFaq();
}
void SupportService::ShowCreateTicket() {
    if (TryCreateOverlay()) overlay->ShowCreateTicket();
}

} // namespace QuillonSDK
