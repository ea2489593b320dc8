#pragma once
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

class QuillonIdService;

enum class PromoResultType {
    Success,
    InvalidInput,
    InvalidCode,
    CodeExpiredOrQuotaUsed,
    AlternativeCodeUsed,
    InternalServerError,
    NetworkError,
};

// What became of a code, and what it is worth.
struct PromoResult {
    PromoResultType type = PromoResultType::Success;
    OrderedMap<std::string, engine::JsonValue> rewards;
    std::optional<int> usedTime; // when somebody has used it
    int campaignId = 0;
    bool IsSuccessful() const { return type == PromoResultType::Success; }
    bool WasUsed() const { return usedTime.has_value(); }
};
using PromoCallback = Action<PromoResult>;

// Codes that players type in for a present. No window asks for them; testers have one.
class PromoService : public Watched {
public:
    explicit PromoService(Shared<QuillonIdService> quillonIdService) : quillonIdService(std::move(quillonIdService)) {}
    void CheckPromoCode(const std::string& code, PromoCallback callback) { Send(code, false, std::move(callback)); }
    void UsePromoCode(const std::string& code, PromoCallback callback) { Send(code, true, std::move(callback)); }

private:
    void Send(const std::string& code, bool use, PromoCallback callback) const;
    const Shared<QuillonIdService> quillonIdService;
};

struct Promo {
    static const Shared<PromoService>& Service();
    static void OverrideService(Shared<PromoService> service); // for tests; none: a new one at the next use
    // Each calls back once.
    static void CheckPromoCode(const std::string& code, PromoCallback callback) {
        Service()->CheckPromoCode(code, std::move(callback));
    }
    static void UsePromoCode(const std::string& code, PromoCallback callback) {
        Service()->UsePromoCode(code, std::move(callback));
    }
};

} // namespace QuillonSDK
