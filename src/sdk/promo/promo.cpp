/*
 * Sends a player's promo code to the promo server, either to look it up or to use it up, and turns
 * the reply into a PromoResult. Both public calls end in Send, which differs only in the use flag,
 * needs an account for its token, and reports through the callback. Failures are narrowed to a
 * PromoResultType by TypeOfError. Promo keeps one shared service, made at the first use.
 */
#include "sdk/promo/promo.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/quillon_settings.h"

namespace QuillonSDK {

namespace PromoConstants {
static constexpr const char *PROMO_VERSION = "1.0.0", *LOG_TYPE = "PROMO";
enum : int {
    ERROR_INVALID_INPUT = 400,
    ERROR_INVALID_CODE = 1000,
    ERROR_TOKEN_EXPIRED = 1001,
    ERROR_UNAUTHORIZED = 1002,
    ERROR_CODE_EXPIRED_OR_QUOTA_USED = 1003,
    ERROR_ALTERNATIVE_CODE_USED = 1004,
};
} // namespace PromoConstants

namespace {

struct PromoCodeRequestData {
    std::string code;
    bool use = false;
    static void Describe(ClassInfo<PromoCodeRequestData>& c) {
        // Marked secret so that the logged copy of the request body does not show the code; the
        // body that is sent still has it.
        c.Field("code", &PromoCodeRequestData::code).As<engine::Secret>();
        FIELDS(c, use);
    }
};

struct PromoCodeResponseData {
    OrderedMap<std::string, engine::JsonValue> rewards;
    std::optional<int> used;
    int campaignId = 0;
    static void Describe(ClassInfo<PromoCodeResponseData>& c) {
        // The names in the reply differ from the fields here: "reward" fills rewards and "cid"
        // fills campaignId.
        c.Field("reward", &PromoCodeResponseData::rewards);
        FIELDS(c, used);
        c.Field("cid", &PromoCodeResponseData::campaignId);
    }
};

PromoResultType TypeOfError(const ServerOutcome& outcome) {
    using enum PromoResultType;
    // Without an error record from the server there is no code to go by. A status 500 with an
    // unreadable body therefore counts as NetworkError, and so does a successful reply that could
    // not be parsed.
    if (!outcome.internalClientError) return NetworkError;
    switch (outcome.internalClientError->code) {
    case PromoConstants::ERROR_INVALID_INPUT:
        return InvalidInput;
    case PromoConstants::ERROR_INVALID_CODE:
        return InvalidCode;
    case PromoConstants::ERROR_CODE_EXPIRED_OR_QUOTA_USED:
        return CodeExpiredOrQuotaUsed;
    case PromoConstants::ERROR_ALTERNATIVE_CODE_USED:
        return AlternativeCodeUsed;
    // Codes 1001 and 1002 end here too, as they have no result type of their own.
    default:
        return InternalServerError;
    }
}

} // namespace

void PromoService::Send(const std::string& code, bool use, PromoCallback callback) const {
    const Shared<Account>& account = quillonIdService->Account();
    if (!account) return callback({PromoResultType::NetworkError}); // the server hasn't said yet who this is
    const std::string agent = ServerUtils::GetDefaultUserAgentString() + " Promo/" + PromoConstants::PROMO_VERSION;
    const ServerRequestFactory factory{{{"User-Agent", agent}, {"Authorization", "Token " + account->Token()}},
                                       PromoConstants::LOG_TYPE};
    factory
        .CreatePostRequest<PromoCodeResponseData>(QuillonSettings::AddressOf(&QuillonSettings::promoServer) + "code",
                                                  PromoCodeRequestData{code, use})
        ->Send()
        ->Done([callback](const ServerResponse<PromoCodeResponseData>& response) {
            // A server promise is resolved even when the request failed, so the failure has to be
            // looked for here and no Rejected handler is needed.
            if (response.isError) return callback({TypeOfError(response)});
            const PromoCodeResponseData& reply = response.data;
            callback({PromoResultType::Success, reply.rewards, reply.used, reply.campaignId});
        });
}

static Shared<PromoService> promoService;

// Returns a reference to the static pointer itself, so a reference kept by a caller shows a later
// override.
const Shared<PromoService>& Promo::Service() {
    if (!promoService) promoService = MakeShared<PromoService>(QuillonId::Service());
    return promoService;
}

void Promo::OverrideService(Shared<PromoService> service) { promoService = std::move(service); }

} // namespace QuillonSDK
