/*
 * Keeps one chosen pack per offer family in the save and turns it into an icon, a countdown and a
 * purchase window. Update is the hub: it checks the saved choice, makes a new one when needed, and
 * shows or hides the icon; CanShow, an icon whose time is up and a completed purchase lead back to
 * it. The save holds ids and counts, while offer and pack are live objects found from them, so
 * OpenWindow has nothing to open until Update has run. The window and the icon share those objects
 * and count down separately.
 */
#include "shop/offers/server_offer_controllers.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/purchases.h"
#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/ui/text.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/offer_manager.h"
#include "ui/windows/ui_main_controller.h"

// ---- The choice

Ref<ServerOfferSettings> ServerOfferController::Settings() const {
    // Looked up by name on each call and possibly null. Update checks it before anything else, and
    // Choose and ShowNotification rely on that check.
    return AbHelper::GetAbConfigByName<ServerOfferSettings>("settings", SettingsName());
}

IAPServerOfferHistory& ServerOfferController::Saved() const {
    // SaveData() names a member of the offers block, so one body serves each family. It
    // dereferences the save and the slot, so HasSave() must hold first.
    return *((*Save()->SavesData()->offersBlock).*SaveData());
}

int ServerOfferController::PurchaseCount() const {
    // Counts purchases since the choice was made, not over a lifetime: with 3 in the history at
    // the choice and 4 now, the result is 1.
    return Save()->IAPHistory()->GetPurchaseCount(Saved().packId) - Saved().savedPurchaseCount;
}

// At most one new choice a call.
void ServerOfferController::Update() {
    const Ref<ServerOfferSettings> settings = Settings();
    // Must come before Forget, Recall and Choose, because they go through the save or the offer
    // list.
    if (!HasSave() || !Offers()) return;
    // Withdrawing drops the purchase baseline too, so when the condition holds again Choose starts
    // counting from zero.
    if (!settings || !settings->GetCondition()) return Forget();
    // An empty packId means that nothing is chosen. Forget empties it, so a stale choice is
    // replaced by the next line in the same call.
    if (!Saved().packId.empty() && !Recall()) Forget();
    if (Saved().packId.empty() && !Choose()) return;
    // The offer is set here, since either Recall or Choose has succeeded.
    if (PurchaseCount() < offer->MaxBuyCount()) return ShowNotification();
    // A pack bought often enough loses its icon but stays saved. Clearing it here would let the
    // next Update choose it again with a fresh count.
    if (iconController && iconController->HasIcon(Saved().offerId)) HideOfferIcon(*iconController, Saved().offerId);
}

// Finds the live objects again from the saved ids, as after a restart. A new version of the offer
// voids the choice: if version 3 is saved and the list now has 4, this fails, and Update chooses
// afresh and counts purchases from zero.
bool ServerOfferController::Recall() {
    offer = Offers()->GetOfferById(Saved().offerId);
    pack = offer ? offer->GetOfferPackByName(Saved().packId) : nullptr;
    return pack && !offer->IsExpired() && offer->Version() == Saved().version;
}

bool ServerOfferController::Choose() {
    offer = Offers()->GetOfferByName(Settings()->offerName);
    const OfferPacks packs = offer ? offer->GetActivePacks() : OfferPacks();
    // The order of the active packs decides; the first one wins.
    pack = packs.empty() ? nullptr : packs.front();
    const auto product = pack ? pack->GetIapProduct() : nullptr;
    // Nothing has been written to the save yet, so a pack without a store product leaves no choice
    // behind and Update tries again next time.
    if (!product) return false;
    IAPHistory& past = *Save()->IAPHistory();
    // The present purchase count becomes the baseline, so that earlier purchases of the same pack
    // don't use up MaxBuyCount().
    Saved() = {offer->Id(), product->HistoryKey(), offer->Version(), past.GetPurchaseCount(product->HistoryKey())};
    past.AddOfferView(Saved().packId, 0);
    OffersAnalytics::TrackPromoAvailable(Saved().packId, OffersAnalytics::FirstSegment(*pack), GetPackId(*pack));
    return true;
}

void ServerOfferController::Forget() {
    IAPServerOfferHistory& saved = Saved();
    if (iconController && iconController->HasIcon(saved.offerId)) HideOfferIcon(*iconController, saved.offerId);
    // The offer id stays, while the empty packId marks the choice as gone.
    saved = {saved.offerId, {}, 0, 0};
    offer = nullptr;
    pack = nullptr;
}

// ---- On the screen

void ServerOfferController::ShowNotification() {
    const Ref<ServerOfferSettings> settings = Settings();
    const SceneObject* mould = offer->GetAssets() ? offer->GetAssets()->GetNotificationElementPrefab() : nullptr;
    // The HasIcon test lets Update run as often as it likes without adding a second icon.
    if (!mould || !iconController || iconController->HasIcon(offer->Id())) return;
    ShowOfferIcon(*iconController, MakeShared<IconData<ServerOfferIconData>>(
                                       mould, ServerOfferIconData{offer, pack, settings->iconPriority}, offer->Id(),
                                       settings->anchor, settings->placements));
}

bool ServerOfferController::CanShow(const std::string& trigger) {
    // Brings the choice up to date first, so that an expired or bought-out offer has already lost
    // its icon when the icon is tested below.
    Update();
    if (!HasSave() || Saved().offerId.empty() || !iconController || !iconController->HasIcon(Saved().offerId))
        return false;
    const auto current = Offers()->GetOfferById(Saved().offerId);
    // The trigger is matched against the offer's own placements, not those in the settings, which
    // go to the icon.
    return current && std::ranges::count(current->GetPlacements(), trigger);
}

// Works with the offer and pack that the last Update left and doesn't refresh them. Without an
// offer, assets or a window it does nothing, and onBought is dropped uncalled.
void ServerOfferController::OpenWindow(const std::string& trigger, bool inQueue, Action<> onBought) {
    const Ref<IOfferAssets> assets = offer ? offer->GetAssets() : nullptr;
    const auto window = assets ? Windows()->GetWindow<ServerOfferDialog>(assets->GetWindowName()) : nullptr;
    if (!window) return;
    if (onBought.IsSet()) window->OnSuccesPurchase.Add(std::move(onBought));
    const auto data = MakeShared<ServerOfferDialog::Data>(ServerOfferDialog::Data{offer, pack, trigger});
    if (inQueue)
        window->OpenInQueue({}, {data});
    else
        window->Open({}, {data});
}

void ServerOfferDialog::Describe(ClassInfo<ServerOfferDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _sheet, _title, _timer, _newPrice, _oldPrice, _buyButtonText, _sale, _percentTextSetter, crate);
    METHODS(c, OnButtonClick);
}

void ServerOfferDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // When no data is passed, the window goes on with what it was given before.
    if (const auto given = param.SharedObject<Data>(0)) data = given;
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return;
    const int percent = data->offerPack->GetPercent();
    const std::string key = data->offer->Localization();
    // The offer's own localization key wins; without one, the title is found under the product's
    // key with ".Title" added.
    if (_title) _title->SetText(Language::Get(key.empty() ? product->Key() + ".Title" : key, _sheet));
    if (_sale) _sale->SetActive(percent >= 1);
    _percentTextSetter.SetText({percent});
    for (const Ref<engine::Text>& price : {_buyButtonText, _newPrice})
        if (price) price->SetText(PriceText(*product));
    double price = 0;
    // Works the price before the discount back from the present one. At 4.99 and 50 percent, 4.99
    // * 100 / 50 is 9.98, cut to 9 and shown as 9.99. A percent of 100 would divide by zero, and
    // more would give a negative price, hence the bounds.
    if (_oldPrice && percent > 0 && percent < 100 && engine::ParseNumber(product->GetPrice(), price))
        _oldPrice->SetText(
            PriceText(engine::Format("{0}.99", int(price * 100 / (100 - percent))), product->GetCurrency()));
    InitializeProducts();
    // No real count is negative, so the first frame is sure to draw the timer.
    shownSeconds = -1;
    IapController::Instance()->SourceParams = {"default", product->Key(), {}, data->trigger, false};
}

void ServerOfferDialog::InitializeProducts() {
    if (crate) crate->Show(data->offerPack->GetIapProduct()->Contents());
}

void ServerOfferDialog::OnFrame() {
    if (!data || !data->offer->IsTimedOffer()) return;
    // Clamped so that a late frame gives 0 and can't be taken for the -1 that means nothing is
    // shown yet.
    const int left = std::max(data->offer->GetSecondsLeft(), 0);
    // Stores the new count and compares the old one, so the text changes once a second rather than
    // once a frame, and the closing at 0 is asked for once.
    if (std::exchange(shownSeconds, left) == left) return;
    UpdateTimerText();
    if (left == 0 && IsOpened()) Close();
}

void ServerOfferDialog::UpdateTimerText() {
    // Reads shownSeconds, so OnFrame has to store the new count before calling this.
    if (_timer) _timer->SetText(DateTimeUtils::GetFormattedString(shownSeconds));
}

void ServerOfferDialog::OnButtonClick() {
    // The window closes before the store is asked; data is still needed afterwards to find the
    // product, and the result comes back to this closed window.
    Close();
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (product && IapController::CanBuyNow())
        IapController::Instance()->BuyProductID(product, {this, &ServerOfferDialog::OnBuyProduct});
}

void ServerOfferDialog::OnBuyProduct(Shared<IIapProduct>, TXN_RESULT result) {
    if (result != TXN_RESULT::Completed) return;
    // Refreshes the controller before the listeners run. Any other result leaves them waiting.
    Game()->ServerOfferController()->Update();
    OnSuccesPurchase.RaiseOnce();
}

void ServerOfferDialog::TrackWindowOpen() {
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return;
    auto record = AnalyticsUtils::GetWindowOpen();
    record.name = product->Key();
    record.previousLocation = GetPreviuosLocation();
    // The segment, like the pack below, also goes into the shared AnalyticsUtils fields, not just
    // into this record.
    record.segmentId = AnalyticsUtils::SegmentId = OffersAnalytics::FirstSegment(*data->offerPack);
    record.packId = AnalyticsUtils::PackId = data->offerPack->Version();
    AnalyticsController::Call(&IGeneralAnalyticsHandler::WindowOpen, record);
}

// ---- Over the garden

void ServerOfferIcon::Describe(ClassInfo<ServerOfferIcon>& c) {
    c.Base<Component>();
    FIELDS(c, _timeText, _saleText);
    METHODS(c, OnButtonClick);
}

void ServerOfferIcon::Initialize(const ServerOfferIconData& value) {
    Icon::Initialize(value);
    shownSeconds = -1;
    // Needs a pack in the data; only the offer is tested for null in this class.
    if (_saleText) _saleText->SetText("-" + engine::PercentText(value.pack->GetPercent()));
}

void ServerOfferIcon::OnFrame() {
    if (!data.offer || !data.offer->IsTimedOffer()) return;
    const int left = std::max(data.offer->GetSecondsLeft(), 0);
    if (std::exchange(shownSeconds, left) == left) return;
    // Update then finds the offer expired and takes this very icon down, so nothing more is done
    // with it in this frame.
    if (left == 0) return UpdateOffer();
    if (_timeText) _timeText->SetText(DateTimeUtils::GetFormattedString(left));
}

void ServerOfferIcon::OnButtonClick() {
    const Ref<IOfferAssets> assets = data.offer ? data.offer->GetAssets() : nullptr;
    // Uses the offer the icon was made with, not the controller's present one.
    const auto window = assets ? Windows()->GetWindow<ServerOfferDialog>(assets->GetWindowName()) : nullptr;
    if (window)
        window->OpenInQueue({},
                            {MakeShared<ServerOfferDialog::Data>(ServerOfferDialog::Data{data.offer, data.pack, {}})});
}

// Each icon class refreshes the controller of its own family, since another one would look at a
// different saved choice and leave this icon standing.
void ServerOfferIcon::UpdateOffer() { Game()->ServerOfferController()->Update(); }
void DiceOfferIcon::UpdateOffer() { Game()->DiceOfferController()->Update(); }
void DiceAlpacasOfferIcon::UpdateOffer() { Game()->DiceAlpacasOfferController()->Update(); }
void VorudUruzadeOfferIcon::UpdateOffer() { Game()->VorudUruzadeOfferController()->Update(); }
void VorudUruzadeAdditionalOfferIcon::UpdateOffer() { Game()->VorudUruzadeAdditionalOfferController()->Update(); }
void NoAdsOfferIcon::UpdateOffer() { Game()->NoAdsOfferController()->Update(); }
