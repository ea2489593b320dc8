/*
 * Turns the server's records into offers, packs and segments that the game can query. The
 * constructor of an offer drops packs that fail IsSound and links segment ids to shared segment
 * objects; after that, availability is worked out afresh on each question from the clock, the
 * player's level and the purchase history. Products must be registered with the store before the
 * packs can find them by key. The last part reads an older JSON form of segments, whose bounds
 * follow different rules.
 */
#include "shop/offers/server_offers.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/time/date_time_utils.h"
#include "economy/rewards/rewards_list.h"
#include "engine/assets/asset_store.h"
#include "events/special_events/parts/icon_parts.h"
#include "match3/managers/type_manager.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/built_in_offers.h"
#include "shop/purchases/iap_controller.h"

// Dereferences the save's history, so no segment or one-time check may run before a save is
// loaded.
static const IAPHistory& Purchases() { return *Save()->IAPHistory(); }

// ---- Who it is for

template <class T> static bool IsWithin(T value, T least, T most, bool mostCounts) {
    // A bound of 0 is open. With least 5 and most 0, anything from 5 up fits; with 0 and 0,
    // everything does.
    return (least == 0 || value >= least) && (most == 0 || (mostCounts ? value <= most : value < most));
}

bool OfferSegmentOfServer::CheckLastDepositTime() const {
    // Days include the upper bound: with 3 to 7, day 7 still fits.
    return IsWithin(Purchases().GetDaysWithoutPurchase(), dto.ldtmin, dto.ldtmax, true);
}
bool OfferSegmentOfServer::CheckLastDepositValue() const {
    // Money leaves the upper bound out, so neighbouring ranges don't overlap: a deposit of 10
    // falls into 10 to 20 and not into 5 to 10.
    return IsWithin(Purchases().lastDepositValue, dto.ldvmin, dto.ldvmax, false);
}
bool OfferSegmentOfServer::CheckMaxDepositValue() const {
    return IsWithin(Purchases().maxDepositValue, dto.mdvmin, dto.mdvmax, false);
}
bool OfferSegmentOfServer::CheckMaxPayment() const {
    // The type is spelled out so that the payment and its bounds are all compared as double.
    return IsWithin<double>(Purchases().maxPayment->value, dto.mpvmin, dto.mpvmax, false);
}
bool OfferSegmentOfServer::CheckBuildVersion() const {
    return IsWithin(ResourceManager::GetGeneralSettings()->GetBuildNumber(), dto.bvmin, dto.bvmax, true);
}
bool OfferSegmentOfServer::CheckPlatform() const {
    // An empty platform means all of them.
    return dto.platform.empty() || dto.platform == AppUtils::GetCurrentPlatform();
}
bool OfferSegmentOfServer::CheckRegDays() const {
    return IsWithin(float(Purchases().GetDaysWithoutPurchase()), dto.regmin, dto.regmax, true);
}

bool OfferSegmentOfServer::IsActive() const {
    // The flag must match exactly, so no segment covers both payers and non-payers. An offer for
    // both has to list two segments.
    if (Purchases().IsDepositor() != dto.isDepositor) return false;
    const bool fits =
        dto.isDepositor ? CheckLastDepositTime() && CheckLastDepositValue() && CheckMaxDepositValue() : CheckRegDays();
    return fits && CheckMaxPayment() && CheckBuildVersion() && CheckPlatform();
}

std::optional<OfferSegments> LinkSegments(const std::vector<std::string>& ids, const OfferSegments& all) {
    // No value and an empty list mean opposite things. Without ids the offer is for everybody;
    // with ids that are all unknown the list comes back empty, IsAnyActive is false, and it is for
    // nobody.
    if (ids.empty()) return {};
    OfferSegments linked;
    for (const std::string& id : ids) {
        const auto found = std::ranges::find_if(all, [&id](const auto& segment) { return segment->Id() == id; });
        if (found != all.end()) linked.push_back(*found);
    }
    return linked;
}

bool IsAnyActive(const OfferSegments& segments) {
    // One active segment is enough, and an empty list gives false.
    return std::ranges::any_of(segments, [](const auto& segment) { return segment->IsActive(); });
}

// ---- Packs

bool ServerOfferPack::IsSound(const ServerProductDto& dto) {
    constexpr float Cheapest = 0.5f, Dearest = 100;
    // Limits the worth of the whole pack against its price: at 4.99 the rewards may be worth up to
    // 9980 coins.
    constexpr float MostCoinsForADollar = 2000;
    constexpr int LongestEndless = 24 * 60, MostOfAKind = 100'000;
    // Written as a negated range, so that a price that is not a number fails too; every comparison
    // with it is false.
    if (dto.key.empty() || !(dto.androidPrice >= Cheapest && dto.androidPrice <= Dearest) || dto.rewards.empty())
        return false;
    for (const RewardDataOldFormat& each : dto.rewards)
        if (each.amount < 0 || each.amount > (each.id == RewardType::UnlimEnergy ? LongestEndless : MostOfAKind))
            return false;
    // Adds up the whole list, since rewards that each pass the limit above can still be worth too
    // much together.
    return float(RewardsList(dto.rewards).GetTotalCoinsValue()) <= dto.androidPrice * MostCoinsForADollar;
}

std::vector<RewardData> ServerOfferPack::CreateRewardsList() const {
    std::vector<RewardData> rewards;
    // The server still sends rewards in the old format, and the store's product data wants the new
    // one.
    for (const RewardDataOldFormat& each : dto.rewards) rewards.push_back(each.ToNewFormat());
    return rewards;
}

// Looked up on each call rather than kept, so it depends on RegisterProducts having put this key
// into the store.
Shared<IIapProduct> ServerOfferPack::GetIapProduct() const { return IapController::Instance()->GetProduct(dto.key); }
Shared<IIapProduct> ServerOfferPack::GetPreviousIapProduct() const {
    return dto.previousKey.empty() ? nullptr : IapController::Instance()->GetProduct(dto.previousKey);
}
bool ServerOfferPack::ContainsSegment(std::string_view id) const {
    return segments && std::ranges::any_of(*segments, [id](const auto& segment) { return segment->Id() == id; });
}

// ---- Offers

OfferServerImpl::OfferServerImpl(const ServerOfferDto& itsDto, const OfferSegments& all)
    : dto(itsDto), endTime(itsDto.endTime / 1000), segments(LinkSegments(itsDto.segments, all)) {
    // One bad pack doesn't spoil the offer: it is logged and left out, and the others stay. If
    // none remain, GetActivePacks is empty and the offer isn't available. The end time above
    // arrives in milliseconds, so 90500 becomes 90, and 0 stays 0 for an offer without an end.
    for (const ServerProductDto& product : dto.products)
        if (ServerOfferPack::IsSound(product))
            packs.push_back(MakeShared<ServerOfferPack>(product, all));
        else
            Log::Warning("The pack " + product.key + " of the offer " + dto.name + " makes no sense");
}

Ref<IOfferAssets> OfferServerImpl::GetAssets() const {
    return engine::AssetStore::Get<OfferAssetsImpl>("uibundle", dto.assetsName);
}

void OfferServerImpl::RegisterProducts() {
    IapController& store = *IapController::Instance();
    // Makes the packs' keys known to the store; GetIapProduct finds its product by the same key.
    for (const auto& pack : packs) store.ProductsStorage.AddProduct(*pack, *store.PaymentSystem);
}

OfferPacks OfferServerImpl::GetActivePacks() const {
    // The filter chooses first, and its result still has to pass the checks below.
    OfferPacks active = filter ? filter->Filter(*this, GetPacks()) : GetPacks();
    std::erase_if(active, [this](const Shared<IOfferPack>& pack) {
        // Null for a pack of another class, which then skips the segment check but not the
        // one-time check.
        const auto ours = pack.As<ServerOfferPack>();
        return (ours && !ours->CheckSegments()) ||
               (dto.isOneTime && Purchases().IsProductPurchased(pack->GetIapProduct().get()));
    });
    return active;
}

Shared<IOfferPack> OfferServerImpl::GetOfferPackByName(std::string_view name) const {
    // Searches all packs, not just the active ones, so a controller can still recall its saved
    // pack after the player has left the pack's segment.
    return PackNamed(GetPacks(), name);
}

bool OfferServerImpl::IsAvailable() const {
    if (IsExpired()) return false;
    // A level of 0 asks for nothing; otherwise the player must have reached it in the default
    // match-3 mode.
    if (dto.lvl > 0 && Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level() < dto.lvl)
        return false;
    if (segments && !IsAnyActive(*segments)) return false;
    // Having packs isn't enough: segments, the filter or a one-time purchase may rule out all of
    // them.
    return !GetActivePacks().empty();
}

// The end second itself already counts as expired, and an end time of 0 never expires.
bool OfferServerImpl::IsExpired() const { return endTime > 0 && DateTimeUtils::GetCurrentTime() >= endTime; }
// Means something only for a timed offer; the icon and the window ask IsTimedOffer() first.
int OfferServerImpl::GetSecondsLeft() const { return DateTimeUtils::GetSecondsLeft(endTime); }

void ServerOfferSettings::Describe(ClassInfo<ServerOfferSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, offerName, placements, condition, anchor, iconPriority);
}

// ---- The older form

Shared<OfferSegment> OfferSegment::CreateSegmentByJSON(std::string_view json) {
    // The JSON is read twice: first into this small struct for the flag alone, then in full into
    // the class that the flag selects.
    struct Kind {
        static void Describe(ClassInfo<Kind>& c) { FIELDS(c, isDepositor); }
        bool isDepositor = false;
    } kind;
    engine::FromJson(json, kind);
    // Takes either segment class, so the fields are read into the concrete type before it is
    // returned as the base.
    const auto read = [json](auto segment) -> Shared<OfferSegment> {
        engine::FromJson(json, *segment);
        return segment;
    };
    return kind.isDepositor ? read(MakeShared<DepositorSegment>()) : read(MakeShared<NonDepositorSegment>());
}

bool NonDepositorSegment::IsActive() const { return !Purchases().IsDepositor(); }

bool DepositorSegment::IsActive() const {
    // A recorded value of 0 is treated as 0.99, so a depositor without a known amount still fits a
    // range such as 0.5 to 5.
    const auto known = [](float value) { return value == 0 ? 0.99f : value; };
    const float last = known(Purchases().lastDepositValue), largest = known(Purchases().maxDepositValue);
    const int days = Purchases().GetDaysWithoutPurchase();
    // Here a bound of 0 is taken literally, unlike in the server's segments: an ldvmax of 0 lets
    // nobody in. Days include both ends, and amounts leave out the upper one.
    return Purchases().IsDepositor() && ldtmin <= days && days <= ldtmax && ldvmin <= last && last < ldvmax &&
           mdvmin <= largest && largest < mdvmax;
}
