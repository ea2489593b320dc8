/*
 * Sells energy and boosters in two stores of one window, and tells when energy comes back. Open
 * settles the page and the filters, then OnOpen calls ShowStore, which gathers the offers and
 * hands them with a filter to a SoftStoreItem. That one lets the filter cut the list for the page
 * shown, and the page makes its rows anew. Closing may lead to an ad for energy. EnergyReturns
 * writes the countdown, and EnergyReturnsDialog, which Open uses while the shop is closed, ends
 * with the same ad offer.
 */
#include "shop/bank/soft_bank_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "shop/bank/soft_bank_rows.h"
#include "shop/offers/ads_offer_controller.h"
#include "shop/offers/session_offer_controller.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

// ---- A stall's goods

void SoftStoreItem::Page::Describe(ClassInfo<Page>& c) {
    FIELDS(c, page, scrollbarContent, specialOffersContainer, offersContainer, button);
}

void SoftStoreItem::Page::Init(SoftBankList offers) {
    _offers = std::move(offers);
    RemoveOffers();
    SpawnOffers();
    if (scrollbarContent) scrollbarContent->SetHorizontalPosition(0);
}

void SoftStoreItem::Page::RemoveOffers() {
    // Backwards, because DestroyNow shifts the children behind the one that goes. A null root
    // starts at -1 and is skipped, and the button survives.
    for (const Ref<SceneObject>& root : {specialOffersContainer, offersContainer})
        for (int i = root ? root->ChildCount() - 1 : -1; i >= 0; --i)
            if (&root->Child(i) != button.Get()) root->Child(i).DestroyNow();
}

void SoftStoreItem::Page::SpawnOffers() {
    for (const auto& offer : _offers) {
        const SceneObject* asset = offer->GetUIAsset();
        // A page without a container for special offers puts them among the others.
        const Ref<SceneObject>& root =
            offer->IsSpecialOffer() && specialOffersContainer ? specialOffersContainer : offersContainer;
        if (!asset) continue;
        const Ref<SceneObject> row = Clone(*asset, root.Get());
        row->SetActive(true);
        if (const auto item = row->GetInChildren<ISoftBankItem>(true)) item->Init(offer);
    }
    // The new rows were added behind the button, so it is moved to the end again.
    if (button) button->SetLastSibling();
}

void SoftStoreItem::Describe(ClassInfo<SoftStoreItem>& c) {
    c.Base<Component>();
    FIELDS(c, pages);
    METHODS(c, ShowPage);
}

// Without a filter the store hides itself. ShowStore switches it on before this call, so the
// hiding has the last word.
void SoftStoreItem::Init(SoftBankList offers, Shared<IFilter> filter) {
    _offers = std::move(offers);
    _filter = std::move(filter);
    if (_filter)
        ShowPage(0);
    else
        Object().SetActive(false);
}

void SoftStoreItem::ShowPage(int index) {
    if (index < 0 || index >= int(pages.size())) return;
    // The first page gets the short list, any other the long one. Init must have set a filter
    // before, since it is used here unchecked.
    pages[size_t(index)].Init(index == 0 ? _filter->Short(_offers) : _filter->Long(_offers));
    for (const Page& each : pages) each.page->SetActive(&each == &pages[size_t(index)]);
}

// ---- The window

void SoftBankDialog::Describe(ClassInfo<SoftBankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, placement, _boostersStore, _energyStore, _boostersStoreToggle, _energyStoreToggle);
    METHODS(c, OpenBoostersStore, OpenEnergyStore);
}

void SoftBankDialog::Open(PopupCallback onClose, Params param) {
    // The other window takes over the callback too, so the opener still hears of the closing.
    if (!Shop::IsOpen()) return Windows()->GetWindow("EnergyReturnsDialog")->Open(std::move(onClose), std::move(param));
    if (const auto* state = param.Get<SoftBankState>(0)) _lastOpenedWindow = *state;
    // A given filter goes only to the store that opens, and the other store keeps its own. Without
    // one both are reset, so a filter from an earlier visit doesn't linger.
    if (const auto filter = param.SharedObject<IFilter>(1))
        (_lastOpenedWindow == SoftBankState::Energy ? _lastEntergyFilter : _lastBoostersFilter) = filter;
    else
        _lastBoostersFilter = _lastEntergyFilter = nullptr;
    // From here on both filters are set, so the player can switch to either store.
    if (!_lastBoostersFilter) _lastBoostersFilter = MakeShared<BoostersDefaultFilter>();
    if (!_lastEntergyFilter) _lastEntergyFilter = MakeShared<EnergyDefaultFilter>();
    BaseDialog::Open(std::move(onClose), std::move(param));
}

void SoftBankDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    HudRoom::Of(*this) = HUDWindow::Away(TopHUDConstraints::ENERGY | TopHUDConstraints::COINS);
    ShowStore(_lastOpenedWindow);
    showAds = true;
}

void SoftBankDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::HeartsUpdated) OnHeartsUpdated.Raise();
}

void SoftBankDialog::OpenBoostersStore(bool toggle) {
    // A toggle that goes off must not bring its store back, so only true counts.
    if (toggle) ShowStore(SoftBankState::Boosters);
}
void SoftBankDialog::OpenEnergyStore(bool toggle) {
    if (toggle) ShowStore(SoftBankState::Energy);
}

// Before what costs coins.
SoftBankList SoftBankDialog::ForMoney() const {
    SoftBankList offers;
    // Either controller may be missing, and one that isn't meant for this placement is passed
    // over. The promo below doesn't depend on the placement.
    for (const auto& session : {Game()->EnergyBarOfferController(), Game()->SessionOfferController()})
        if (session && std::ranges::count(session->Placements(), placement))
            if (const auto data = session->GetOfferData()) offers.push_back(data);
    if (const auto promo =
            Game()->SoftBankPromoController() ? Game()->SoftBankPromoController()->GetOfferData() : nullptr)
        offers.push_back(promo);
    return offers;
}

void SoftBankDialog::ShowStore(SoftBankState which) {
    const bool energy = which == SoftBankState::Energy;
    _lastOpenedWindow = which;
    SoftBankList offers;
    if (energy) offers = ForMoney();
    // If there is no such container, the store shows just the offers for money, or nothing.
    if (const auto items = SoftBankItemsContainer::Named(energy ? EnergyOffersName() : "BoostersOffers"))
        std::ranges::copy(items->softBankItems, std::back_inserter(offers));
    _energyStore->Object().SetActive(energy);
    _boostersStore->Object().SetActive(!energy);
    // Each toggle shows only while its store is hidden, as it leads there.
    _energyStoreToggle->SetActive(!energy);
    _boostersStoreToggle->SetActive(energy);
    (energy ? _energyStore : _boostersStore)
        ->Init(std::move(offers), energy ? _lastEntergyFilter : _lastBoostersFilter);
}

void SoftBankDialog::Close() {
    // IsOpened has to be asked before the base closes. The exchange uses up the flag, so a second
    // Close offers no ad until OnOpen sets it again.
    const bool mayOfferAd = IsOpened() && std::exchange(showAds, false);
    BaseDialog::Close();
    if (mayOfferAd) TryShowAds();
}

// Looks through the energy store alone, as the offers for money are put only there; an empty
// result means that no row has this id.
Ref<UISoftBankItem> SoftBankDialog::GetUIOfferObjectById(std::string_view offerId) const {
    for (const SoftStoreItem::Page& page : _energyStore->Pages())
        for (const Ref<UISoftBankItem>& row : page.page->GetAllInChildren<UISoftBankItem>(true))
            if (row->OfferId() == offerId) return row;
    return {};
}

// To whoever has run out of energy and buys none.
static void OfferEnergyForReading() {
    const auto isEmpty = engine::AssetStore::Get<Condition>("settings", "EnergyWastedCondition");
    const Shared<AdsOfferController> offers = Game()->AdsOfferController();
    // A missing condition counts as "not empty", so nothing is offered then.
    if (!isEmpty || !isEmpty->GetCondition() || LivesController::Instance()->IsInfiniteLives()) return;
    if (!offers || !offers->IsAvailable(AdLocation::BankEnergy)) return;
    Game()->Ads()->TrackAdAvailable(Game()->Ads()->GetAvailableUnit(AdLocation::BankEnergy));
    offers->ShowOffer(AdLocation::BankEnergy, false, Windows()->GetActiveWindowsCount() < 3, {});
}

void SoftBankDialog::TryShowAds() { OfferEnergyForReading(); }

// ---- By itself

void EnergyReturns::Describe(ClassInfo<EnergyReturns>& c) {
    c.Base<Component>();
    FIELDS(c, words, isPink);
}

template <class Lives> static std::string TellReturn() {
    const LivesController& lives = *LivesController::Instance();
    int64_t fullAt = 0;
    // The call also fills fullAt, which is used only if there is something to wait for.
    if (lives.IsInfiniteLives() || !lives.IsWaitingForNextLives<Lives>(fullAt))
        return Language::Get("Energy.Full", "Common");
    const int next = std::max(lives.GetHeartRecoveryTimeLeft<Lives>(), 0);
    // Rounded up to whole minutes: 3700 seconds give 3759 / 60 = 62, told as 1 hour and 2 minutes.
    // Rounding down would promise full energy too early.
    const int minutes = (DateTimeUtils::GetSecondsLeft(fullAt) + 59) / 60;
    const auto part = [](const char* unit, int count) {
        return engine::Format(Language::Get(std::string("TimerFormat.") + unit, "Common"), count);
    };
    std::string all = part("MinutesOnly", minutes % 60);
    if (minutes >= 60) all = part("HoursOnly", minutes / 60) + " " + all;
    // The next one is told in minutes and seconds, so 125 seconds become 2 and 5.
    return engine::Format(Language::Get("Energy.ComesBack", "Common"), next / 60, next % 60, all);
}

void EnergyReturns::OnFrame() {
    const int64_t now = DateTimeUtils::GetCurrentTime();
    // Stores the new time and compares the old one, so the text is built only when the time has
    // changed and not on each frame.
    if (std::exchange(shownAt, now) == now) return;
    words->SetText(isPink ? TellReturn<PinkLives>() : TellReturn<StandardLives>());
}

void EnergyReturnsDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Waits until the window is completely closed, so that the offer doesn't open on top of it.
    OnDialogCompletelyClose.Add([] { OfferEnergyForReading(); });
}
