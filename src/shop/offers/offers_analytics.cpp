/*
 * Turns what players do with the shop, its offers and the piggy bank into analytics records. Each
 * handler lets ShopRecord, OfferRecord or PiggyBankRecord build the common part, which ends with
 * SetPlayer, then adds its own fields and hands the record to Report. The purchase handlers first
 * look the result up in txnResultStrings and send nothing when it is not listed or there is no
 * product. SetResult has to run on a finished common part, because it may overwrite a field that
 * SetPlayer has filled.
 */
#include "shop/offers/offers_analytics.h"

#include "analytics/analytics_controller.h"
#include "analytics/outlets/event_processor.h"
#include "core/game/game_controller.h"
#include "engine/text/number.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/savings/piggy_bank_parts.h"
#include "match3/managers/type_manager.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_manager.h"

using namespace AnalyticsDto;

// ---- What all records have

std::vector<int> OffersAnalytics::Segments() const {
    // The list has segmentsMax entries however many segments are active: with 4 and the active ids
    // "12" and "7" it becomes 12, 7, -1, -1. Active segments beyond the limit are dropped.
    std::vector<int> ids(size_t(segmentsMax), -1);
    const OfferSegments active = Offers()->GetActiveSegemtns();
    for (size_t i = 0; i < std::min(ids.size(), active.size()); ++i) engine::ParseNumber(active[i]->Id(), ids[i]);
    return ids;
}

template <class Record> void OffersAnalytics::SetPlayer(Record& record) {
    record.levelId = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    record.isClientDepositor = Save()->IAPHistory()->IsDepositor();
    record.bundleVersion = AnalyticsUtils::BundleVersion();
}

template <class Record> Record OffersAnalytics::ShopRecord() const {
    const SourceParameters& source = IapController::Instance()->SourceParams;
    Record record;
    record.isSpecialOfferAvailable = bool(Offers()->GetOfferByName(Offers()->GetMainScenePlacement()));
    // The shop itself has no end, so it gets the same -1 that OfferRecord and PiggyBankRecord use
    // for things without a time limit.
    record.timeToEnd = -1;
    record.segments = Segments();
    // Whatever is not exactly "none" counts as automatic, an empty source id included.
    record.isAuto = source.sourceId != "none";
    record.triggerSourceId = source.sourceId;
    record.triggerId = source.itemId;
    SetPlayer(record);
    return record;
}

template <class Record> Record OffersAnalytics::OfferRecord(const IOffer& offer) const {
    Record record;
    record.segments = Segments();
    // All slots exist from the start, so a pack without a product leaves an empty string and the
    // packs after it keep their places. Packs beyond offersMax are left out.
    record.offersShowed.resize(size_t(offersMax));
    const OfferPacks packs = offer.GetActivePacks();
    for (size_t i = 0; i < std::min(packs.size(), record.offersShowed.size()); ++i)
        if (const auto product = packs[i]->GetIapProduct()) record.offersShowed[i] = product->HistoryKey();
    // An offer whose time has run out gives 0 and one without a limit gives -1, so the two stay
    // distinct.
    record.timeToEnd = offer.IsTimedOffer() ? std::max(offer.GetSecondsLeft(), 0) : -1;
    SetPlayer(record);
    return record;
}

template <class Record>
Record OffersAnalytics::PiggyBankRecord(const PiggyBankCoreEventItem& event, bool isAuto) const {
    Record record;
    // Without a current part, or without a product for it, type keeps its default and the record
    // is still sent.
    if (const auto part = event.CurrentIapPart())
        if (const auto product = part->IapProduct()) record.type = product->HistoryKey();
    record.isSpecialOfferAvailable = bool(Offers()->GetOfferByName(Offers()->GetMainScenePlacement()));
    record.progress = event.Balance();
    record.timeToEnd = event.IsTimedEvent() ? std::max(event.GetSecondsLeft(), 0) : -1;
    record.isAuto = isAuto;
    SetPlayer(record);
    return record;
}

// The pointer leads into txnResultStrings and holds only as long as that list is unchanged. If a
// result is listed twice, the first entry counts.
const OffersAnalytics::TxnResultString* OffersAnalytics::Find(TXN_RESULT result) const {
    const auto found = std::ranges::find(txnResultStrings, result, &TxnResultString::result);
    return found == txnResultStrings.end() ? nullptr : &*found;
}

template <class Record>
void OffersAnalytics::SetResult(Record& record, const TxnResultString& result, const IIapProduct& product) {
    record.price = product.PriceUsd();
    record.result = result.value;
    // Without the flag, isClientDepositor stays as SetPlayer read it. With it, a first purchase
    // finds a count of 1 and is a new depositor, while a second finds 2 and is not.
    if (!result.trackNewDepositor) return;
    record.isNewDepositor = Save()->IAPHistory()->GetTotalDepositsCount() == 1; // this purchase is in it already
    record.isClientDepositor = true;
}

// ---- What happens

void OffersAnalytics::OnBankOpen(const OfferPacks& packs) {
    auto record = ShopRecord<ShopOpenDto>();
    // Null packs add an empty string, so the list keeps one entry for each pack; offersMax does
    // not limit it here.
    for (const Shared<IOfferPack>& pack : packs) {
        const auto product = pack ? pack->GetIapProduct() : nullptr;
        record.offersShowed.push_back(product ? product->HistoryKey() : std::string());
    }
    Report(record);
}

void OffersAnalytics::OnBankOpenMore() { Report(ShopRecord<ShopOpenMoreDto>()); }

void OffersAnalytics::OnBankPurchase(const Shared<IIapProduct>& product, TXN_RESULT result, bool isFullBankView) {
    const TxnResultString* told = Find(result);
    if (!told || !product) return;
    auto record = ShopRecord<ShopPurchaseDto>();
    record.purchaseName = product->HistoryKey();
    record.isFullShop = isFullBankView;
    SetResult(record, *told, *product);
    Report(record);
}

void OffersAnalytics::OnOfferShowUp(const IOffer& offer) { Report(OfferRecord<OfferShowUpDto>(offer)); }

void OffersAnalytics::OnOfferPurchase(const Shared<IIapProduct>& product, TXN_RESULT result, const IOffer& offer) {
    const TxnResultString* told = Find(result);
    if (!told || !product) return;
    auto record = OfferRecord<OfferPurchaseDto>(offer);
    record.purchaseName = product->HistoryKey();
    SetResult(record, *told, *product);
    Report(record);
}

void OffersAnalytics::OnPiggyBankShow(const PiggyBankCoreEventItem& event, bool isAuto) {
    auto record = PiggyBankRecord<PiggyBankShowDto>(event, isAuto);
    record.isAvailable = event.CurrentIapPart() && event.CurrentIapPart()->IsReadyToBuy();
    Report(record);
}

void OffersAnalytics::OnPiggyBankPurchase(const Shared<IIapProduct>& product, TXN_RESULT result,
                                          const PiggyBankCoreEventItem& event, bool isAuto) {
    const TxnResultString* told = Find(result);
    if (!told || !product) return;
    auto record = PiggyBankRecord<PiggyBankPurchaseDto>(event, isAuto);
    SetResult(record, *told, *product);
    Report(record);
}

// ---- An offer has come

void OffersAnalytics::TrackPromoAvailable(const std::string& name, int segmentId, int packId) {
    // This goes straight to AnalyticsController instead of through Report, which lets other
    // classes call it without an OffersAnalytics object.
    auto record = AnalyticsUtils::Common<DTOPromoAvailable>();
    record.name = name;
    record.coinsBalance = AnalyticsUtils::CoinsBalance();
    record.maxPayment = AnalyticsUtils::MaxPayment();
    record.segmentId = segmentId;
    record.packId = packId;
    AnalyticsController::Call(&IPurchaseAnalyticsHandler::PromoAvailable, record);
}

int OffersAnalytics::FirstSegment(const IOfferPack& pack) {
    const std::vector<std::string> ids = pack.GetSegmentIds();
    int id = 0;
    if (!ids.empty()) engine::ParseNumber(ids.front(), id);
    return id;
}
