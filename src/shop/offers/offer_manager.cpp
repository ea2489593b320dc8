/*
 * Keeps one list of offers, made of the game's own and the server's, and answers searches in it. A
 * refresh begins in UpdateOfferPlacements, asks the server and comes back in OnGotOffers, which
 * rebuilds the list unless the hash of the answer is the saved one. The last answer lies encrypted
 * on the disk and steps in when none comes and the list is still empty. Meanwhile isReady tells
 * the schedule whether to wait, and timeouts set it even if the server or the store stays silent.
 */
#include "shop/offers/offer_manager.h"

#include "core/cipher/string_cipher.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/resource_manager.h"
#include "core/startup/schedule_controller.h"
#include "core/timing/invoke_helper.h"
#include "engine/crypto/crypto.h"
#include "engine/files/files.h"
#include "network/features/feature_interfaces.h"
#include "network/server/game_server.h"
#include "shop/purchases/iap_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

Ref<IOfferManager> Offers() { return GameController::OfferManagerGetter(); }

// ---- The last list, on the disk

static std::string CachedOffersPath() { return engine::Files::DataFolder() + "/cached_offer.json"; }
static std::string OffersPassPhrase() {
    const auto settings = ResourceManager::GetResource<CipherSettings>("CipherSettings");
    return settings ? settings->cachesPassPhrase : std::string();
}

void CachedOffers::Save(const CachedOffersData& data) {
    using EncryptStringSample::StringCipher::EncryptText;
    // The copy in memory is replaced first, so Load and Hash give the new list without reading the
    // file back.
    cachedOffersData = MakeShared<CachedOffersData>(data);
    engine::Files::Write(CachedOffersPath(), EncryptText(engine::ToJson(data), OffersPassPhrase()), {.flush = false});
}

// The file is read until one attempt succeeds; from then on the copy in memory answers. A failed
// attempt is not remembered, so the next call tries the disk again.
const Shared<CachedOffersData>& CachedOffers::Load() {
    if (cachedOffersData) return cachedOffersData;
    const std::optional<std::string> file = engine::Files::Read(CachedOffersPath());
    const auto json =
        file ? EncryptStringSample::StringCipher::DecryptText(*file, OffersPassPhrase()) : std::optional<std::string>();
    if (!json || json->empty()) return cachedOffersData;
    // Read into a fresh object that is taken over after the whole text was understood. A broken
    // file therefore leaves no half-filled list behind.
    const auto data = MakeShared<CachedOffersData>();
    try {
        engine::FromJson(*json, *data);
        cachedOffersData = data;
    } catch (const engine::FormatError& error) {
        Log::Warning("The list of offers can't be read: " + std::string(error.what()));
    }
    return cachedOffersData;
}

std::string CachedOffers::Hash() { return Load() ? cachedOffersData->hash : std::string(); }

// "D4-1D-8C-..."
std::string CachedOffers::CalculateHash(const std::string& text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string hash;
    // Each byte gives two digits: 0xD4 has 13 in its upper half and 4 in its lower, hence "D4".
    // The cast to uint8_t matters because char may be signed, and a negative value would index
    // before the table. The 16 bytes make 47 characters with their hyphens.
    for (const char byte : engine::Md5(text)) {
        if (!hash.empty()) hash += '-';
        hash += {digits[uint8_t(byte) >> 4], digits[uint8_t(byte) & 15]};
    }
    return hash;
}

// ---- Finding

void OfferManagerImpl::Describe(ClassInfo<OfferManagerImpl>& c) {
    c.Base<Asset>();
    FIELDS(c, mainScenePlacementName, staticOffers, analytics);
}

// An empty text is found in every string, so without the first check an empty name would match all
// offers.
static bool Holds(const std::string& name, std::string_view part) {
    return !part.empty() && name.find(part) != std::string::npos;
}

// The comparison is strict, so among equal priorities the earlier offer stays, and the game's own
// come before the server's. Availability is asked last, just for an offer that would win.
Shared<IOffer> OfferManagerImpl::GetOfferByName(std::string_view name) const {
    Shared<IOffer> best;
    for (const Shared<IOffer>& offer : offers)
        if (Holds(offer->Name(), name) && (!best || offer->Priority() > best->Priority()) && offer->IsAvailable())
            best = offer;
    return best;
}

Shared<IOffer> OfferManagerImpl::GetOfferByName(std::string_view placement, bool checkAvailable) const {
    for (const Shared<IOffer>& offer : offers)
        if (Holds(offer->Name(), placement) && (!checkAvailable || offer->IsAvailable())) return offer;
    return {};
}

Shared<IOffer> OfferManagerImpl::GetOfferById(std::string_view id) const {
    const auto found = std::ranges::find_if(offers, [id](const auto& offer) { return offer->Id() == id; });
    return found == offers.end() ? nullptr : *found;
}

Shared<IIapProduct> OfferManagerImpl::GetProductByKey(const std::string& key) const {
    return IapController::Instance()->GetProduct(key);
}

// Without the check for a product, an unknown key would match the first pack that has no product
// either.
Shared<IOfferPack> OfferManagerImpl::GetOfferPack(const std::string& productKey) const {
    const Shared<IIapProduct> product = GetProductByKey(productKey);
    if (product)
        for (const Shared<IOffer>& offer : offers)
            for (const Shared<IOfferPack>& pack : offer->GetActivePacks())
                if (pack->GetIapProduct() == product) return pack;
    return {};
}

OfferSegments OfferManagerImpl::GetActiveSegemtns() const {
    // Works on a copy, so the full list that GetSegments returns keeps its inactive segments.
    OfferSegments active = segments;
    std::erase_if(active, [](const Shared<IOfferSegment>& segment) { return !segment->IsActive(); });
    return active;
}

// ---- Fetching

void OfferManagerImpl::Rebuild(const ServerOffersDto& data) {
    // Both lists are emptied and filled again. The game's own offers are the same objects as
    // before, while those of the server are made anew, so an offer someone still holds from the
    // old list may no longer be in this one.
    offers.clear();
    for (const Shared<OfferScriptableImpl>& offer : staticOffers) {
        offer->RegisterProducts();
        offer->SetFilter({});
        offers.push_back(offer);
    }
    segments.clear();
    // The segments have to be complete before the offers, because each offer of the server is
    // built from this list.
    for (const SegmentDto& dto : data.segments) segments.push_back(MakeShared<OfferSegmentOfServer>(dto));
    for (const ServerOfferDto& dto : data.offers) {
        const auto offer = MakeShared<OfferServerImpl>(dto, segments);
        const Ref<IOfferAssets> assets = offer->GetAssets();
        if (!assets) continue; // nothing to show
        offer->RegisterProducts();
        offer->SetFilter(assets->GetOfferFilter());
        offers.push_back(offer);
    }
    DebugLog("Total offers count: " + std::to_string(offers.size()));
}

void OfferManagerImpl::RebuildFromCache() {
    const Shared<CachedOffersData> cached = cachedOffers.Load();
    // Without a saved list an empty one is used, which leaves the game's own offers.
    Rebuild(cached ? cached->data : ServerOffersDto());
}

void OfferManagerImpl::Init() {
    // Schedule clears isReady, so it has to run before the line below. No request is made here,
    // hence nothing to wait for.
    Schedule();
    isReady = true;
}

void OfferManagerImpl::Schedule() {
    // Cleared before joining the schedule, which would otherwise see the true of the last round
    // and not wait.
    isReady = false;
    Game()->ScheduleController()->Add(Ref<ISchedule>(this));
}

void OfferManagerImpl::UpdateOfferPlacements() {
    // In other scenes nothing happens at all: no request is sent and isReady keeps its value.
    if (SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE) return;
    if (Windows()->HUDManager) Windows()->HUDManager->HideSaleNotification();
    Schedule();
    if (GameServer::Instance().IsOnline())
        UpdateOffers();
    else
        isReady = true;
}

void OfferManagerImpl::UpdateOffers() {
    constexpr float LongestWait = 5; // seconds; a later answer counts all the same
    // Drops the wait of an earlier request, which would otherwise end the new wait too soon.
    InvokeHelper::RemoveInvoke(requestTimer);
    requestTimer = InvokeHelper::Invoke({this, [this] { isReady = true; }}, LongestWait);
    GameServer::Instance().Offers->GetOffers({this, [this](const auto& response) { OnGotOffers(response); }});
}

void OfferManagerImpl::OnGotOffers(const Shared<GameServerResponse<ServerOffersDto>>& response) {
    // An answer of any kind ends the wait. Setting the timer to -1 forgets the id, so the next
    // request does not remove a timer that is already gone.
    InvokeHelper::RemoveInvoke(std::exchange(requestTimer, -1));
    const Shared<ServerOffersDto> data = response ? response->responseData.data : nullptr;
    const std::string hash = data ? CachedOffers::CalculateHash(response->responseString) : std::string();
    if (data) DebugLog("Server offers hash: " + hash);
    if (!data && offers.empty()) RebuildFromCache(); // the game's own are there in any case
    // Nothing to do when there is no answer, or when it equals the saved one and a list exists.
    // After a fresh start the list is empty, so even an unchanged answer goes on to Rebuild.
    if (!data || (!offers.empty() && hash == cachedOffers.Hash())) {
        isReady = true;
        return;
    }
    Rebuild(*data);
    cachedOffers.Save({hash, *data});
    // Comes after Rebuild, in which the offers register their products.
    IapController::Instance()->InitializePaymentSystem();
    WaitForStore();
}

// Ready as soon as the store is initialized, or when the deadline passes. The deadline is fixed
// once, at the moment of this call, and not moved by later checks.
void OfferManagerImpl::WaitForStore() {
    const auto isOver = [until = Clock::Now() + 5] {
        return IapController::Instance()->IsInitialized() || Clock::Now() > until;
    };
    InvokeHelper::Invoke(Action<>(this, [this] { isReady = true; }), Until(isOver));
}

void OfferManagerImpl::OnPause(bool paused) {
    const int64_t now = int64_t(Clock::RealNow());
    if (paused) {
        pauseTime = now;
        return;
    }
    const Ref<IAPSettings> settings = IapController::HasInstance() ? IapController::Instance()->Settings() : nullptr;
    // A negative setting turns this off. With 300, a pause from 1000 to 1300 does nothing, while a
    // return at 1301 asks for new offers.
    if (settings && settings->sleepTimeForUpdate >= 0 && now - pauseTime > settings->sleepTimeForUpdate)
        UpdateOfferPlacements();
}
