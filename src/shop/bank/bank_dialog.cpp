/*
 * Shows packs and coins on pages, and answers questions about them in a second dialog. Open makes
 * sure that there is something to sell, OnOpen reads the parameters, and Refill fetches the offer,
 * builds a hidden view for each usable pack and opens the first page. OpenPage lets a filter
 * choose from these views and moves them over, so the pages share one set of them. A purchase or
 * an expired offer runs Refill again. The second dialog finds its questions by counting up through
 * the language keys.
 */
#include "shop/bank/bank_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/connection/connection_controller.h"
#include "data/experiments/ab_helper.h"
#include "data/language/changing_text.h"
#include "data/language/language.h"
#include "economy/views/pack_cells.h"
#include "engine/animation/clip_player.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "location/construction/payments.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/progression_offer_controller.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void BankDialog::Page::Describe(ClassInfo<Page>& c) {
    FIELDS(c, root, others, packsLayout, packsCapacity, coinsContainer, scroll, more);
}

void BankDialog::Describe(ClassInfo<BankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, pages, _bankOfferPlacement, dailyBonusContainer, fortuneWheelContainer, sloganText, defaultFilter,
           bankFilters);
    METHODS(c, LookMoreButton, OpenMainPage, OnInfoButtonClicked);
}

// ---- Opening and closing

void BankDialog::Open(PopupCallback onClose, Params param) {
    if (!Shop::IsOpen()) return Windows()->GetWindow("NotEnoughCoinsDialog")->Open(std::move(onClose), {});
    if (!Offers() || !Offers()->GetOfferByName(_bankOfferPlacement)) {
        const Ref<BaseDialog> message = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
        // This window never opens here, so the caller's callback hangs on the message instead;
        // otherwise he would wait for an answer that doesn't come.
        message->OnDialogCompletelyClose.Add([onClose] { onClose({}); });
        return message->Open({}, {TypeMessage::CheckConnection});
    }
    const Ref<IapController>& store = IapController::Instance();
    // Another try at each opening while the store isn't ready. The window doesn't wait for the
    // result.
    if (!store->IsInitialized() && ConnectionController::HasInetConnection(false)) store->InitializePaymentSystem();
    BaseDialog::Open(std::move(onClose), std::move(param));
}

void BankDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto* source = param.Get<SourceParameters>(0);
    const auto* showsHUD = param.Get<bool>(1);
    // A caller who doesn't say gets the HUD back.
    _showHUDOnClose = !showsHUD || *showsHUD;
    IapController::Instance()->SourceParams = source ? *source : SourceParameters{"default", "none"};
    HudRoom::Of(*this) = HUDWindow::Away(
        HUDWindow::IsPlayingLevel() ? TopHUDConstraints::COINS : TopHUDConstraints::ENERGY | TopHUDConstraints::COINS);
    if (fortuneWheelContainer) fortuneWheelContainer->SetActive(false);
    const int lacking = param.Or(2, 0);
    // The goal is kept, not the gap: with 200 coins and 300 lacking it is 500. When 120 more have
    // come in, ShowLacking finds 500 - 320 = 180.
    _wantedCoins = lacking > 0 ? Payments::Coins() + lacking : 0;
    // After `_wantedCoins`, which the slogan needs, and before TrackOpening, which reads the views
    // made here.
    Refill();
    TrackOpening();
    // ShowAds looks at this when the window closes, so each opening starts afresh.
    BuyPurchaseProcessStarted = false;
}

// What is lacking for what the player came for, until there is enough.
void BankDialog::ShowLacking() {
    // Without a goal the slogan stays as it is. With one that has been reached, the usual slogan
    // comes back.
    if (_wantedCoins == 0) return;
    if (const int lacking = _wantedCoins - Payments::Coins(); lacking > 0)
        sloganText->SetText(
            engine::Format(Language::Get("Rook.Lacking", "SpecialOffers"), engine::AmountText(lacking)));
    else
        sloganText->Get<ChangingText>()->UpdateLocalizedText();
}

void BankDialog::Close() {
    // A window that isn't open has no HUD to hand on and shows no ads.
    if (!IsOpened()) return BaseDialog::Close();
    // The window that opened this one goes on without the HUD.
    const Hold handedOn = _showHUDOnClose ? Hold() : HudRoom::TakeFrom(*this);
    ShowAds();
    BaseDialog::Close();
}

// To whoever has only looked.
void BankDialog::ShowAds() {
    if (BuyPurchaseProcessStarted || SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE) return;
    AdsController& ads = *Game()->Ads();
    if (!ads.IsAdAvailable(AdLocation::BankClosed)) return;
    const Ref<IAdUnit> unit = ads.GetAvailableUnit(AdLocation::BankClosed);
    ads.TrackAdAvailable(unit);
    Windows()
        ->GetWindow("RewardedVideoDialog")
        ->OpenInQueue({}, {RewardedVideoDialog::Data{unit, AdLocation::BankClosed, {"", "BankClosed"}, true, true}});
}

void BankDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::ProductPurchased || args.eventType == UIEventType::OffersExpired) Refill();
    // Coins alone don't change the packs, so only the slogan is renewed.
    if (args.eventType == UIEventType::CoinsUpdated) ShowLacking();
}

void BankDialog::OnInfoButtonClicked() { Windows()->GetWindow(UIConstants::DIALOG_BANK_INFO)->Open(); }

bool BankDialog::IsPromoOffer(const std::string& offerId) const {
    return Game()->ProgressionOfferController()->IsPromoOffer(offerId);
}

// ---- The crates

void BankDialog::Refill() {
    // The order matters: the pack lists come from the offer, the views from the lists, and the
    // page from the views. Without an offer the lists built from it are empty and no views are
    // made.
    _offer = Offers()->GetOfferByName(_bankOfferPlacement);
    FillProgressionOfferPacks();
    UpdateSpecialOfferPacks();
    OpenMainPage();
}

void BankDialog::FillProgressionOfferPacks() {
    const auto parcel =
        Game()->ProgressionOfferController()->GetOffer(Save()->IAPHistory()->activeOffer->activeOfferId);
    _packs = _offer ? _offer->GetActivePacks() : OfferPacks();
    _progressionOfferPacks = parcel ? parcel->offer->GetActivePacks() : OfferPacks();
}

void BankDialog::UpdateSpecialOfferPacks() {
    // The old views go at once, so that none is left in a layout beside the new ones.
    for (const Ref<UiPackElement>& view : _allPacks)
        if (view) view->Object().DestroyNow();
    _allPacks.clear();
    const Ref<IOfferAssets> assets = _offer ? _offer->GetAssets() : nullptr;
    if (!assets) return;
    for (const OfferPacks* packs : {&_packs, &_progressionOfferPacks})
        for (const Shared<IOfferPack>& pack : *packs) {
            const SceneObject* prefab = assets->GetUiElementPrefab(pack->GetSkinId());
            // A pack without a prefab for its skin or without a product gets no view, and so no
            // filter ever sees it.
            if (!prefab || !pack->GetIapProduct()) continue;
            const Ref<UiPackElement> view = Clone(*prefab, pages.front().packsLayout.Get())->Get<UiPackElement>();
            view->Offer = _offer;
            view->SetPack(pack);
            // Hidden until OpenPage has chosen it; the first page's layout is only its first home.
            view->Object().SetActive(false);
            _allPacks.push_back(view);
        }
}

// ---- Pages

IBankFilter& BankDialog::ChooseFilter() {
    const auto filters =
        bankFilters ? bankFilters : AbHelper::GetAbConfigByName<BankFiltersSO>("settings", "BankFiltersSO");
    // Each filter's GetCondition is asked, even that of a light one, and ProgressionBankFilter
    // gathers its packs in there. Of equal weights the later one wins: with 1, 3 and 3 it is the
    // third.
    IBankFilter* heaviest = nullptr;
    if (filters)
        for (const Ref<DefaultFilter>& filter : filters->filters)
            if (filter && filter->GetCondition() && (!heaviest || filter->Weight() >= heaviest->Weight()))
                heaviest = filter.Get();
    // Static, because a reference to it is returned.
    static DefaultFilter byPrice;
    return heaviest ? *heaviest : defaultFilter ? *defaultFilter : byPrice;
}

void BankDialog::OpenPage(int index) {
    if (index < 0 || index >= int(pages.size())) return;
    _currentPage = index;
    const Page& page = pages[size_t(index)];
    IBankFilter& filter = ChooseFilter();
    // Views of the page before may not be among those chosen now, so all are hidden first.
    for (const Ref<UiPackElement>& view : _allPacks) view->Object().SetActive(false);
    const PackViews shown = filter.Filter(page.packsCapacity, _allPacks);
    for (const Ref<UiPackElement>& view : shown) {
        view->Object().SetParent(page.packsLayout.Get(), engine::Keep::Local);
        // Moving each to the end in turn gives the layout the filter's order.
        view->Object().SetLastSibling();
        view->Object().SetActive(true);
        view->CalculateLayout();
    }
    page.coinsContainer->UpdateContainer(filter);
    for (const Page& each : pages) {
        each.root->SetActive(&each == &page);
        for (const Ref<SceneObject>& other : each.others) other->SetActive(&each == &page);
    }
    // A capacity of 0 asks for all there is. If that gives 9 and 6 are shown, the open page offers
    // more; if it gives 6, it doesn't.
    for (const Page& each : pages)
        if (each.more) each.more->SetActive(&each == &page && filter.Filter(0, _allPacks).size() > shown.size());
    if (page.scroll) page.scroll->SetNormalizedPosition({0, 1});
}

void BankDialog::OpenMainPage() {
    OpenPage(0);
    if (dailyBonusContainer) dailyBonusContainer->SetActive(true);
    ShowLacking();
}

void BankDialog::LookMoreButton() {
    OpenPage(1);
    Offers()->GetAnalytics().OnBankOpenMore();
    if (dailyBonusContainer) dailyBonusContainer->SetActive(false);
}

void BankDialog::TrackOpening() const {
    const Page& page = pages.front();
    const size_t crates = size_t(std::max(page.packsCapacity, 0));
    // Each place has a fixed slot, and an empty one stays null. With room for 4 crates and 3 coin
    // packs there are 7 slots; 2 crates fill slots 0 and 1, and coins still begin at slot 4.
    OfferPacks shown(crates + size_t(std::max(page.coinsContainer->Capacity(), 0)));
    for (size_t i = 0; i < std::min(crates, _allPacks.size()); ++i) shown[i] = _allPacks[i]->Pack();
    const OfferPacks coins = page.coinsContainer->Offer ? page.coinsContainer->Offer->GetActivePacks() : OfferPacks();
    for (size_t i = 0; i < coins.size() && crates + i < shown.size(); ++i) shown[crates + i] = coins[i];
    Offers()->GetAnalytics().OnBankOpen(shown);
}

// ---- Questions

void BankInfoDialog::Describe(ClassInfo<BankInfoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _questionText, _descriptionText, _numberText, _textBodyAnimation, _localizationSheetTitle);
    FIELDS(c, questionKeyMask, answerKeyMask);
    METHODS(c, OnNextQuestionClicked, OnPrevQuestionClicked, SwitchText);
}

void BankInfoDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    GenerateQuestions();
    _curQuestionIndex = 0;
    SwitchText();
}

void BankInfoDialog::GenerateQuestions() {
    questionDataList.clear();
    // Number 3 turns the mask "BankFaq.q{0}.question" into "BankFaq.q3.question". The first
    // missing question ends the list, so with q1, q2 and q4 there are two. The answer's key isn't
    // checked.
    for (int number = 1;; ++number) {
        const QuestionData next{engine::Format(questionKeyMask, number), engine::Format(answerKeyMask, number)};
        if (!Language::Has(next.questionKey, _localizationSheetTitle)) return;
        questionDataList.push_back(next);
    }
}

void BankInfoDialog::SelectQuestion(int index) {
    const int count = int(questionDataList.size());
    // Goes round at both ends. With 5 questions, -1 % 5 is -1 in C++, and adding 5 gives 4, the
    // last; index 5 gives 0. An empty list must not reach the division.
    _curQuestionIndex = count ? ((index % count) + count) % count : 0;
    // The clip calls SwitchText in its middle.
    if (_textBodyAnimation && _textBodyAnimation->Play("turn_answer")) return;
    SwitchText();
}

void BankInfoDialog::SwitchText() {
    if (questionDataList.empty()) return;
    const QuestionData& now = questionDataList[size_t(_curQuestionIndex)];
    _questionText->SetText(Language::Get(now.questionKey, _localizationSheetTitle));
    _descriptionText->SetText(Language::Get(now.answerKey, _localizationSheetTitle));
    if (_numberText)
        _numberText->SetText(engine::Format(Language::Get("BankFaq.Number", _localizationSheetTitle),
                                            _curQuestionIndex + 1, questionDataList.size()));
}
