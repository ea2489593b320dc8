/*
 * Chooses one pack to promote in the soft currency shop, keeps the choice in the save and fills
 * the rows that show it. Update drops a choice that has run out or no longer matches its offer and
 * then makes a new one; it runs at game start, on scene changes, finished quests and purchases,
 * and whenever GetOfferData is called. The save holds ids, while offer and pack hold the live
 * objects that Recall finds by them. The rows take their data in Init and remove themselves after
 * a validated purchase.
 */
#include "shop/offers/soft_bank_promo_controller.h"

#include "core/scenes/scene_loader.h"
#include "data/experiments/ab_helper.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/ui/text.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/session_offer_controller.h"

void SoftBankPromoSettings::Describe(ClassInfo<SoftBankPromoSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, _isPromoAvailable, _placement, _reloadTime, _segmentSettings, _condition);
}

// ---- The choice

Ref<SoftBankPromoSettings> SoftBankPromoController::Settings() const {
    return AbHelper::GetAbConfigByName<SoftBankPromoSettings>("settings", "SoftBankPromoSettings");
}

SoftBankData& SoftBankPromoController::Saved() { return *Save()->SavesData()->offersBlock->softBankPromo; }

void SoftBankPromoController::OnGameStart() {
    Update();
    SceneLoader::Instance()->OnSceneChanged.Add(this, [this](std::string, std::string) { Update(); });
}
void SoftBankPromoController::OnGameReset() { SceneLoader::Instance()->OnSceneChanged.RemoveAll(this); }

void SoftBankPromoController::OnGameEvent(const GameEventArgs& args) {
    if (args.eventType == GameEventType::QuestCompleted) Update();
}

void SoftBankPromoController::OnProductPurchased(const Shared<IIapProduct>&) {
    // Before the event, so that listeners who ask for the data get the state after the purchase.
    Update();
    OnPurchase.Raise();
}

// At most one new choice a call.
void SoftBankPromoController::Update() {
    if (!HasSave() || !Offers()) return;
    const Ref<SoftBankPromoSettings> settings = Settings();
    // Switching the promo off discards the saved choice, whereas an unmet condition only pauses
    // it: the choice stays in the save.
    if (!settings || !settings->_isPromoAvailable) return Reset();
    if (!IsMet(settings->_condition)) return;
    // Recall also fills offer and pack again, which are empty after a start though the save has a
    // choice. It is skipped when a new cycle has begun, as Reset would clear them anyway.
    if (!Saved().packId.empty() && (Saved().CheckNewCycle() || !Recall())) Reset();
    if (Saved().packId.empty()) Choose();
}

bool SoftBankPromoController::Recall() {
    offer = Offers()->GetOfferById(Saved().offerId);
    pack = offer ? offer->GetOfferPackByName(Saved().packId) : nullptr;
    // A changed version makes the choice invalid even if the pack can still be found.
    return pack && !offer->IsExpired() && offer->Version() == Saved().version;
}

bool SoftBankPromoController::Choose() {
    offer = Offers()->GetOfferByName(Settings()->_placement);
    const OfferPacks packs = offer ? offer->GetActivePacks() : OfferPacks();
    pack = packs.empty() ? nullptr : packs.front();
    const auto product = pack ? pack->GetIapProduct() : nullptr;
    // Nothing has been saved yet, so packId stays empty and the next Update tries again.
    if (!product) return false;
    SoftBankData& saved = Saved();
    saved.offerId = offer->Id();
    saved.packId = product->HistoryKey();
    saved.nextUpdateTime = GetNextUpdateTime(Settings()->_reloadTime);
    // Looked up by the packId set just above, so that line must come first.
    saved.savedPurchaseCount = Save()->IAPHistory()->GetPurchaseCount(saved.packId);
    saved.version = offer->Version();
    // Reset left the previous pack in prevOffer, so a new cycle that brings the same pack isn't
    // reported again.
    if (saved.packId != prevOffer) OffersAnalytics::TrackPromoAvailable(saved.packId);
    return true;
}

void SoftBankPromoController::Reset() {
    // Has to be read before the saved data is cleared.
    prevOffer = Saved().packId;
    Saved().Reset();
    offer = nullptr;
    pack = nullptr;
}

int64_t SoftBankPromoController::GetNextUpdateTime(const std::string& reloadTime) {
    constexpr int64_t Day = 86400;
    const auto part = [&](size_t at) {
        int value = 0;
        // The start is capped at the length because substr throws beyond the end; a short time
        // such as "06" gives an empty piece for the minutes.
        engine::ParseNumber(std::string_view(reloadTime).substr(std::min(at, reloadTime.size()), 2), value);
        return value;
    };
    const int64_t now = DateTimeUtils::GetServerTime();
    // The digits are read at 0, 3 and 6, as in "06:30:00", which is 23400 seconds into the day.
    // With now at 100000 the day begins at 86400 and the result is 109800; with now at 110000 that
    // has passed and it is 196200.
    const int64_t today = now / Day * Day + part(0) * 3600 + part(3) * 60 + part(6);
    return now > today ? today + Day : today;
}

Shared<ISoftBankData> SoftBankPromoController::GetOfferData() {
    Update();
    const Ref<SoftBankPromoSettings> settings = Settings();
    // Checked again because Update returns nothing and keeps an old choice while the condition
    // fails.
    if (!settings || !settings->_isPromoAvailable || !HasSave() || !IsMet(settings->_condition)) return {};
    const SoftBankData& saved = Saved();
    // The save can name a pack that Update had no chance to recall, for instance while there are
    // no offers yet. A pack is set only along with its offer, so offer can be used below.
    if (saved.packId.empty() || !pack) return {};
    const auto segment = std::ranges::find(settings->_segmentSettings, saved.packId, &SegmentSettings::offerKey);
    // The segment is found by the saved pack id. Without an entry for it there is no row, but the
    // choice stays.
    if (segment == settings->_segmentSettings.end()) {
        Log::Error(engine::Format("SoftBankPromoController: can not find settings '{0}'", saved.packId));
        return {};
    }
    if (saved.PurchaseCount() >= offer->MaxBuyCount()) return {};
    const auto data = MakeShared<Offer>();
    data->pack = pack;
    data->offer = offer;
    data->endUnixDate = saved.nextUpdateTime;
    data->segment = *segment;
    return data;
}

// ---- Rows

const SceneObject* SoftBankPromoController::Offer::GetUIAsset() const {
    return offer->GetAssets() ? offer->GetAssets()->GetUiElementPrefab(pack->GetSkinId()) : nullptr;
}

void UISoftBankPromo::Describe(ClassInfo<UISoftBankPromo>& c) {
    c.Base<UiPackElement>();
    FIELDS(c, _TimerText, _nXValueText);
}

void UISoftBankPromo::Init(const Shared<ISoftBankData>& data) {
    const auto promo = data.As<SoftBankPromoController::Offer>();
    if (!promo) return;
    Offer = promo->offer;
    SetPack(promo->pack);
    CalculateLayout();
    if (_nXValueText) _nXValueText->SetText(engine::Format("{0}{1}", promo->segment.xNValue, "X"));
    endsAt = promo->endUnixDate;
}

void UISoftBankPromo::OnFrame() {
    const int left = int(std::max<int64_t>(endsAt - DateTimeUtils::GetServerTime(), 0));
    // The text is set only when the second changes, not on each frame. At 0 the updates stop and
    // the last text remains.
    if (!_TimerText || left < 1 || std::exchange(shownSeconds, left) == left) return;
    // 3725 seconds become 01:02:05. The hours aren't cut at 24.
    _TimerText->SetText(engine::Format("{0:00}:{1:00}:{2:00}", left / 3600, left / 60 % 60, left % 60));
}

void UISoftBankPromo::OnBuyButtonClick() {
    UiPackElement::OnBuyButtonClick();
    OnButtonClicked.Raise();
}

void UISoftBankPromo::OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) {
    UiPackElement::OnBuyProduct(product, result);
    // Last, because the base still works with the row. Any other result leaves it in place for
    // another try.
    if (result == TXN_RESULT::Validated) Object().Destroy();
}

void UISessionOfferRow::Init(const Shared<ISoftBankData>& value) {
    data = value.As<SessionOfferData>();
    const auto product = data ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return;
    Offer = data->offer;
    SetPack(data->offerPack);
    CalculateLayout();
    const auto rewards = product->GetRewardsList()->Rewards;
    // Only the first reward counts for the amount, and a product without rewards shows 0.
    ShowAmount(rewards.empty() ? 0 : rewards.front()->GetAmount());
}

void UISessionOfferRow::OnBuyButtonClick() {
    // Set before the base handles the click, so the source is already in place for whatever that
    // sets off.
    if (data) IapController::Instance()->SourceParams = {"default", data->offerId};
    UiPackElement::OnBuyButtonClick();
    OnButtonClicked.Raise();
}

void UISessionOfferRow::OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) {
    UiPackElement::OnBuyProduct(product, result);
    if (result == TXN_RESULT::Validated) Object().Destroy();
}

void UISoftBankEnergyBarPromo::Describe(ClassInfo<UISoftBankEnergyBarPromo>& c) {
    c.Base<UiPackElement>();
    FIELDS(c, currentEnergyLimit1, currentEnergyLimit2, limitRewardCount);
}

void UISoftBankEnergyBarPromo::ShowAmount(int amount) {
    const std::string limit = engine::AmountText(LivesController::Instance()->GetLivesLimit<StandardLives>());
    for (const Ref<engine::Text>& text : {currentEnergyLimit1, currentEnergyLimit2})
        if (text) text->SetText(limit);
    if (limitRewardCount) limitRewardCount->SetText("+ " + engine::AmountText(amount));
}

void UISoftBankNoEnergyPromo::Describe(ClassInfo<UISoftBankNoEnergyPromo>& c) {
    c.Base<UiPackElement>();
    FIELDS(c, countText);
}

void UISoftBankNoEnergyPromo::ShowAmount(int amount) {
    const int limit = LivesController::Instance()->GetLivesLimit<StandardLives>();
    // Whole refills only: an amount of 12 with a limit of 5 shows 2. A limit of 0 shows 0 instead
    // of dividing by it.
    if (countText) countText->SetText(engine::AmountText(limit ? amount / limit : 0));
}
