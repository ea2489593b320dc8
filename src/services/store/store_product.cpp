/*
 * Packs an order id into a receipt and takes it out again, where each layer holds the next one as
 * JSON text: Write goes from the inside outwards, Read from the outside inwards.
 */
#include "services/store/store_product.h"

#include "engine/formats/records.h"
#include "prelude.h"

namespace {

// A receipt is JSON with JSON in its texts, twice.
struct OuterReceipt {
    std::string Payload;
    static void Describe(ClassInfo<OuterReceipt>& c) { FIELDS(c, Payload); }
};
struct SignedPurchase {
    std::string json, signature;
    static void Describe(ClassInfo<SignedPurchase>& c) { FIELDS(c, json, signature); }
};
struct PurchaseOrder {
    std::string orderId;
    static void Describe(ClassInfo<PurchaseOrder>& c) { FIELDS(c, orderId); }
};

template <class T> T ReadPart(const std::string& json) {
    T part;
    engine::FromJson(json, part);
    return part;
}

} // namespace

StoreReceipt StoreReceipt::Read(const std::string& receipt) {
    const auto payload = ReadPart<SignedPurchase>(ReadPart<OuterReceipt>(receipt).Payload);
    // The purchase is handed on as the very text that came in, not written anew from its fields,
    // since a signature holds only for the exact characters.
    return {payload.json, payload.signature, OrderOf(payload.json)};
}
std::string StoreReceipt::OrderOf(const std::string& purchase) { return ReadPart<PurchaseOrder>(purchase).orderId; }

std::string StoreReceipt::Write(const std::string& orderId) {
    const SignedPurchase payload{engine::ToJson(PurchaseOrder{orderId}), ""}; // nobody signs a rehearsal
    return engine::ToJson(OuterReceipt{engine::ToJson(payload)});
}
