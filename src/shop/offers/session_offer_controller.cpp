/*
 * Runs one offer that can start at most once in a session, and shows it in a window or as an entry
 * for the bank. Update drives it through two flags: activated stays set after the first start,
 * while isActive falls when the offer ends, so an ended offer doesn't come back. CanShow and
 * GetOfferData call Update first, and ShowOffer gets its data through GetOfferData. The window
 * receives a fresh data object with the offer, its pack and the trigger.
 */
#include "shop/offers/session_offer_controller.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "economy/views/reward_views.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/offer_manager.h"
#include "shop/purchases/iap_controller.h"
#include "ui/windows/ui_main_controller.h"

void SessionOfferSettings::Describe(ClassInfo<SessionOfferSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, offerId, offerName, placements, activateOfferCondition, condition);
}

const SceneObject* SessionOfferData::GetUIAsset() const {
    // The pack's skin id selects the prefab among the offer's assets, so packs of one offer can
    // look different.
    return offer->GetAssets() ? offer->GetAssets()->GetUiElementPrefab(offerPack->GetSkinId()) : nullptr;
}

const std::vector<std::string>& SessionOfferController::Placements() const {
    // Static because a reference is returned and must outlive the call.
    static const std::vector<std::string> none;
    return settings ? settings->placements : none;
}

void SessionOfferController::Update() {
    if (!settings || !Offers()) return;
    // If this fails before the first start, activated is still false and the offer may start
    // later. If it fails afterwards, the offer is over for the session.
    if (!IsMet(settings->condition)) return Deactivate();
    if (!activated) TryActivate();
    if (!isActive) return;
    // Has to come before HasVersionChanged, which reads the version of the current offer.
    if (!IsValid()) return Deactivate();
    // A new version is taken over while the offer runs: FindPack replaces the offer and pack, and
    // the promo is reported again.
    if (HasVersionChanged() && FindPack()) TrackAvailable();
}

bool SessionOfferController::TryActivate() {
    // The condition is tested first because FindPack changes offer and offerPack as it searches.
    if (!IsMet(settings->activateOfferCondition) || !FindPack()) return false;
    Activate();
    return true;
}

void SessionOfferController::Activate() {
    // Set together here, but Deactivate clears only isActive; that difference is what prevents a
    // second start.
    activated = isActive = true;
    TrackAvailable();
}

// For the rest of the session.
void SessionOfferController::Deactivate() {
    isActive = false;
    offer = nullptr;
    offerPack = nullptr;
}

bool SessionOfferController::FindPack() {
    offer = Offers()->GetOfferByName(settings->offerName);
    const OfferPacks packs = offer ? offer->GetActivePacks() : OfferPacks();
    // The first active pack is taken, and offerPack becomes null when there is none.
    offerPack = packs.empty() ? nullptr : packs.front();
    return bool(offerPack);
}

bool SessionOfferController::HasVersionChanged() const {
    const Shared<IOffer> now = Offers()->GetOfferByName(settings->offerName);
    // An offer gone from the list counts as changed, so that Update searches again instead of
    // keeping the old one.
    return !now || now->Version() != offer->Version();
}

void SessionOfferController::TrackAvailable() const {
    if (const auto product = offerPack ? offerPack->GetIapProduct() : nullptr)
        OffersAnalytics::TrackPromoAvailable(product->Key());
}

bool SessionOfferController::CanShow(const std::string&) {
    // The trigger isn't looked at; only the state of the offer and a window name decide.
    Update();
    return isActive && IsValid() && offer->GetAssets() && !offer->GetAssets()->GetWindowName().empty();
}

Shared<ISoftBankData> SessionOfferController::GetOfferData() const {
    // Refreshes the state although the method is const, so a call may start or end the offer.
    const_cast<SessionOfferController*>(this)->Update();
    if (!isActive || !IsValid()) return {};
    const auto data = MakeShared<SessionOfferData>();
    data->offer = offer;
    data->offerPack = offerPack;
    // This id comes from the settings, not from the offer, and is later reported as the purchase
    // source.
    data->offerId = settings->offerId;
    return data;
}

void SessionOfferController::ShowOffer(const std::string& trigger) {
    const auto data = GetOfferData().As<SessionOfferData>();
    if (!data) return;
    // Only this path sets the trigger; data fetched directly through GetOfferData comes without
    // one.
    data->triggerId = trigger;
    if (const auto window = Windows()->GetWindow<SessionOfferDialog>(offer->GetAssets()->GetWindowName()))
        window->OpenInQueue({}, {data});
}

void SessionOfferController::OnProductPurchased(const Shared<IIapProduct>& product) {
    const auto running = isActive && offerPack ? offerPack->GetIapProduct() : nullptr;
    // Compared by key, so buying anything else leaves the offer running. A match ends it for the
    // session.
    if (running && running->Key() == product->Key()) Deactivate();
}

// ---- The window

void SessionOfferDialog::Describe(ClassInfo<SessionOfferDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, descriptionKey, descriptionText, buyButtonText, titleText, crate, rewardsRoot, rewardsGetter);
    METHODS(c, OnButtonClick);
}

void SessionOfferDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Opening without data keeps what the window had before.
    if (const auto given = param.SharedObject<SessionOfferData>(0)) data = given;
    const auto product = data ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return;
    buyButtonText->SetText(PriceText(*product));
    if (titleText) titleText->SetText(Language::Get(product->Key() + ".Title", "SpecialOffers"));
    if (crate) crate->Show(product->Contents());
    const auto rewards = product->GetRewardsList()->Rewards;
    if (rewardsRoot) SpawnRewards(rewards);
    // The description has one place for a number and gets the amount of the first reward, so the
    // order of the rewards matters.
    if (descriptionText && !rewards.empty())
        descriptionText->SetText(
            engine::Format(Language::Get(descriptionKey, "SpecialOffers"), rewards.front()->GetAmount()));
}

// Old views are destroyed at once because the loop waits for the child count to fall, and a
// reopened window would otherwise show them beside the new ones.
void SessionOfferDialog::SpawnRewards(const std::vector<Shared<BaseReward>>& rewards) {
    while (rewardsRoot->ChildCount()) rewardsRoot->Child(0).DestroyNow();
    for (const Shared<BaseReward>& reward : rewards) {
        // With a getter, a reward that has no prefab is skipped; the standard view is used only
        // when there is no getter at all.
        const Ref<UiReward> mould = rewardsGetter ? rewardsGetter->GetUiPrefab(*reward) : nullptr;
        if (mould)
            Clone(*mould, rewardsRoot.Get())->SetReward(reward);
        else if (!rewardsGetter)
            UIRewardProduct::Make(rewardsRoot.Get())->SetRewardByData(reward);
    }
}

void SessionOfferDialog::OnButtonClick() {
    Close();
    const auto product = data ? data->offerPack->GetIapProduct() : nullptr;
    if (!product || !IapController::CanBuyNow()) return;
    // Set just before buying, so that the purchase is reported with this offer and trigger and not
    // with those of a window opened earlier.
    IapController::Instance()->SourceParams = {"default", data->offerId, {}, data->triggerId, false};
    IapController::Instance()->BuyProductID(product, {});
}

std::string NoEnergyTriggerPromoDialog::GetAnalyticsWindowName() const {
    // Reports the product's key as the window name, so different offers in the same window can be
    // told apart; without a product it falls back to nameId.
    const auto product = data ? data->offerPack->GetIapProduct() : nullptr;
    return product ? product->Key() : nameId;
}
