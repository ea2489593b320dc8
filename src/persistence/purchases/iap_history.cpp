/*
 * Keeps the record of purchases and offer views in two maps, and derives from it the counts,
 * averages and days that other code asks for. A purchase enters through AddNewPurchase, which
 * updates the product's item, the money totals and the figures of the current level, and then
 * saves. The maps themselves aren't written: OnSerialize copies them into lists before a write,
 * and OnDeserialize builds them again after a read. The time of the last purchase isn't saved
 * either, but found from the items.
 */
#include "persistence/purchases/iap_history.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "persistence/storage_controller.h"
#include "persistence/working_map.h"
#include "shop/purchases/i_iap_product.h"

namespace {

// Part days are dropped, so 200000 seconds give 2 days. A time that lies ahead of the clock gives
// 0, not a negative number.
int WholeDaysSince(int64_t time) { return int(std::max<int64_t>(0, DateTimeUtils::GetCurrentTime() - time) / 86400); }

template <class Map> auto Values(const Map& map) {
    std::vector<typename Map::mapped_type> values;
    for (const auto& [key, value] : map) values.push_back(value);
    return values;
}

} // namespace

void IAPHistoryItem::AddPurchase(int count, int64_t time, int version) {
    purchaseCount += count;
    // Time and version only rise, so a purchase that is entered late, or one of an older offer,
    // doesn't set them back.
    lastPurchaseUnixTime = std::max(lastPurchaseUnixTime, time);
    offerVersion = std::max(offerVersion, version);
}

IAPHistory::IAPHistory() : firstLaunchUnixTime(DateTimeUtils::GetCurrentTime()) {}

void IAPHistory::Describe(ClassInfo<IAPHistory>& c) {
    c.BeforeWrite(&IAPHistory::OnSerialize);
    c.AfterRead(&IAPHistory::OnDeserialize);
    c.Field("ItemsSerializationContainer", &IAPHistory::itemsSerializationContainer).Key("items");
    c.Field("ViewedOffersSerializationContainer", &IAPHistory::viewedOffersSerializationContainer)
        .Key("viewedOffers")
        .ByItself();
    c.Field("ActiveOffer", &IAPHistory::activeOffer).Key("activeOffer").ByItself();
    c.Field("ServerActiveOffer", &IAPHistory::serverActiveOffer).Key("serverOffer").ByItself();
    c.Field("MultiActiveOffer", &IAPHistory::multiActiveOffer).Key("multiOffer").ByItself();
    c.Field("SoftBank", &IAPHistory::softBank).Key("softBank").ByItself();
    c.Field("TotalMoneySpent", &IAPHistory::totalMoneySpent).Key("moneyspent");
    c.Field("LastDepositValue", &IAPHistory::lastDepositValue).Key("lastvalue");
    c.Field("MaxDepositValue", &IAPHistory::maxDepositValue).Key("maxvalue");
    c.Field("IsBankFUEShowed", &IAPHistory::isBankFUEShowed).Key("bankfueshowed");
    c.Field("MaxPayment", &IAPHistory::maxPayment).Key("maxPayment").ByItself(); // it sinks by the day
    // Reading goes through the setter, which ignores 0 and less, so the time set by the
    // constructor remains when the save holds no usable one.
    c.Property("FirstLaunchUnixTime", &IAPHistory::FirstLaunchUnixTime, &IAPHistory::SetFirstLaunchUnixTime)
        .Key("firstlaunchtime");
    c.Field("_firstPurchaseUnixTime", &IAPHistory::firstPurchaseUnixTime).Key("firstpurchasetime");
    c.Field("transactions", &IAPHistory::transactions).Key("txns");
}

void IAPHistory::AddNewPurchase(const IIapProduct& product) {
    const int64_t now = DateTimeUtils::GetCurrentTime();
    const float price = product.PriceUsd();
    // The item has to be written first: Recalculate and the deposit count below read it from the
    // map.
    WritePurchase(product.HistoryKey(), 1, now, product.OfferVersion());
    SetFirstPurchaseUnixTime(now);
    totalMoneySpent += price;
    // Some products may raise the last deposit but not lower it: after 20 dollars, one for 5
    // leaves 20, while an ordinary one sets 5.
    lastDepositValue = product.DontOverrideLastDepositHistory() ? std::max(lastDepositValue, price) : price;
    maxDepositValue = std::max(maxDepositValue, price);
    Recalculate();
    if (HasSave()) Save()->SaveAll(true); // money doesn't wait for a level
    if (GameController::HasInstance())
        if (const auto& ads = Game()->Ads()) ads->UpdateAds();
    // This purchase is already counted, so 1 means that it is the player's first. The flag then
    // stays until ClearBeforeLevels.
    if (GetTotalDepositsCount() == 1) newDepositOnLevel = true;
    grossOnLevel += price;
}

void IAPHistory::WritePurchase(const std::string& key, int count, int64_t time, int offerVersion) {
    // The lookup adds an empty entry for a new key. It is filled at once, because the loops over
    // the map use each item without a check for null.
    Shared<IAPHistoryItem>& item = items[key];
    if (item)
        item->AddPurchase(count, time, offerVersion);
    else
        item = MakeShared<IAPHistoryItem>(key, count, time, offerVersion);
}

void IAPHistory::AddTransaction(const std::string& id) {
    constexpr size_t Kept = 100; // the store has long been told of older ones
    if (id.empty()) return;
    CreateIfMissing(transactions);
    transactions->push_back(id);
    // New ids go to the end, so the oldest is in front: the 101st pushes out the first.
    if (transactions->size() > Kept) transactions->erase(transactions->begin());
}

bool IAPHistory::KnowsTransaction(const std::string& id) const {
    return transactions && !id.empty() && std::ranges::count(*transactions, id);
}

bool IAPHistory::IsProductPurchased(const IIapProduct* product) const {
    const Shared<IAPHistoryItem> item = product ? GetItemByHistoryKey(product->HistoryKey()) : nullptr;
    // An item bought at version 2 doesn't count as purchased once the product's offer has version
    // 3. A null product counts as not purchased.
    return item && item->offerVersion >= product->OfferVersion();
}

int IAPHistory::GetPurchaseCount(const std::string& key) const {
    const Shared<IAPHistoryItem> item = GetItemByHistoryKey(key);
    return item ? item->purchaseCount : 0;
}

std::vector<Shared<IAPHistoryItem>> IAPHistory::GetItems() const { return Values(items); }

Shared<IAPHistoryItem> IAPHistory::GetItemByHistoryKey(const std::string& key) const {
    const auto found = items.find(key);
    return found == items.end() ? nullptr : found->second;
}

void IAPHistory::AddOfferView(const std::string& offerId, int version) {
    Shared<IAPHistoryViewedOffer>& offer = viewedOffers[offerId];
    // Seeing a version covers the lower ones too: after version 3, IsOfferViewed is true for 2 and
    // false for 4.
    if (offer)
        offer->offerVersion = std::max(offer->offerVersion, version);
    else
        offer = MakeShared<IAPHistoryViewedOffer>(offerId, version);
}

bool IAPHistory::IsOfferViewed(const std::string& offerId, int version) const {
    const auto found = viewedOffers.find(offerId);
    return found != viewedOffers.end() && found->second->offerVersion >= version;
}

std::vector<Shared<IAPHistoryViewedOffer>> IAPHistory::GetViewedOffers() const { return Values(viewedOffers); }

int IAPHistory::GetTotalDepositsCount() const {
    int count = 0;
    for (const auto& [key, item] : items) count += item->purchaseCount;
    return count;
}

float IAPHistory::GetAverageDepositValue() const {
    const int count = GetTotalDepositsCount();
    // Without the check, a player who has bought nothing would cause a division of zero by zero.
    return count == 0 ? 0 : totalMoneySpent / float(count);
}

int IAPHistory::GetDaysFromRegistration() const { return WholeDaysSince(firstLaunchUnixTime); }

int IAPHistory::GetDaysWithoutPurchase() const {
    // Before the first purchase its time is 0, so the days are counted from the first launch.
    return WholeDaysSince(std::max(lastPurchaseUnixTime, firstLaunchUnixTime));
}

void IAPHistory::ClearBeforeLevels() {
    depositsBeforeLevel = 0;
    newDepositOnLevel = false;
    grossOnLevel = 0;
}

void IAPHistory::Fix() {
    CreateIfMissing(maxPayment);
    // A value below 0 means not yet known. A player who never paid gets 0, which counts as known,
    // so the next call leaves it alone.
    if (maxPayment->value < 0) maxPayment->value = maxDepositValue;
}

void IAPHistory::OnSerialize() {
    FillSavedList(itemsSerializationContainer, items);
    FillSavedList(viewedOffersSerializationContainer, viewedOffers);
}

void IAPHistory::OnDeserialize() {
    FillWorkingMap(viewedOffers, viewedOffersSerializationContainer, &IAPHistoryViewedOffer::id);
    // The maps are keyed by a member of each entry, the same text under which WritePurchase and
    // AddOfferView file them.
    FillWorkingMap(items, itemsSerializationContainer, &IAPHistoryItem::productKey);
    Recalculate();
}

void IAPHistory::Recalculate() {
    // It only raises the time, so it can run after each purchase as well as after a read, when the
    // field is still 0.
    for (const auto& [key, item] : items)
        lastPurchaseUnixTime = std::max(lastPurchaseUnixTime, item->lastPurchaseUnixTime);
}
