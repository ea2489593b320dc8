/*
 * Fills and runs the windows, the bank row and the garden icon through which players see offers. A
 * tap on the icon packs its data into a new object and queues the window, whose OnOpen fills in
 * title, price and contents. The countdowns of the parcel come from ProgressionOfferController
 * rather than from the offer itself, and each view remembers the last number so that its text
 * changes just when the number does. The general OfferDialog instead builds one row for each
 * active pack and leaves the time to a UiTimer.
 */
#include "shop/offers/offer_windows.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/progression_offer_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/widgets/ui_timer.h"
#include "ui/windows/ui_main_controller.h"

// "till Monday", the last day that is whole when so many seconds are left; on that day it counts down.
static std::string TillWhen(const char* text, int secondsLeft) {
    // Goes back one day from the end, because the day of the end itself is not whole. On Wednesday
    // at 10:00 with 432000 seconds left, the end is Monday at 10:00 and the text names Sunday.
    // With 100000 left the result is Wednesday 13:46, still today, so it counts down. Below 86400
    // the max gives now, which is a countdown too.
    const int64_t now = DateTimeUtils::GetCurrentTime(), inLastDay = now + std::max(secondsLeft - 86400, 0);
    const DateTime day = DateTimeUtils::UnixTimeToLocalDateTime(inLastDay);
    if (day.Date() == DateTimeUtils::UnixTimeToLocalDateTime(now).Date())
        return DateTimeUtils::GetFormattedString(secondsLeft);
    const std::string name = Language::Get("Weekday." + std::to_string(day.DayOfWeek()), "SpecialOffers");
    return engine::Format(Language::Get(text, "SpecialOffers"), name);
}

void ShowOfferIcon(IIconController& icons, Shared<IIconData> icon) {
    icons.AddIcon(std::move(icon));
    // Without a HUD only the list changes.
    if (UIMainController::HasInstance() && Windows()->HUDManager) Windows()->HUDManager->UpdateIcons();
}

void HideOfferIcon(IIconController& icons, const std::string& id) {
    icons.RemoveIcon(id);
    if (UIMainController::HasInstance() && Windows()->HUDManager) Windows()->HUDManager->UpdateIcons();
}

// ---- Any offer

void OfferDialog::Describe(ClassInfo<OfferDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _packsLayout, _timer);
}

void OfferDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Opened without an offer, the window keeps the one from its last opening. If there has been
    // none, it stays unfilled and reports nothing.
    if (const auto given = param.SharedObject<IOffer>(0)) offer = given;
    if (!offer) return;
    UpdatePacks();
    UpdateTimer();
    Offers()->GetAnalytics().OnOfferShowUp(*offer);
    IapController::Instance()->SourceParams = {"default", "none"};
}

void OfferDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    // Closes on either event, without asking which product was bought or which offer ran out.
    if (args.eventType == UIEventType::ProductPurchased || args.eventType == UIEventType::OffersExpired) Close();
}

void OfferDialog::UpdatePacks() {
    // The window can be opened again, so the rows of the last time have to go before new ones are
    // made.
    for (const Ref<UiPackElement>& element : elements) element->Object().DestroyNow();
    elements.clear();
    const Ref<IOfferAssets> assets = offer->GetAssets();
    for (const Shared<IOfferPack>& pack : offer->GetActivePacks()) {
        const SceneObject* prefab = assets ? assets->GetUiElementPrefab(pack->GetSkinId()) : nullptr;
        const Ref<UiPackElement> row = prefab ? Clone(*prefab, _packsLayout.Get())->Get<UiPackElement>() : nullptr;
        // A pack whose skin has no prefab gets no row; the others are still shown.
        if (!row) continue;
        // Set before SetPack, so the row already knows its offer when it takes the pack.
        row->Offer = offer;
        row->SetPack(pack);
        row->CalculateLayout();
        elements.push_back(row);
    }
}

void OfferDialog::UpdateTimer() {
    if (!_timer) return;
    // The timer gets its own share of the offer, so it goes on with this one even if the member is
    // replaced.
    if (offer->IsTimedOffer())
        _timer->StartTimer([offer = offer] { return offer->GetSecondsLeft(); });
    else
        _timer->StopTimer();
}

// ---- A neighbour's parcel

void UiOfferDialog::Describe(ClassInfo<UiOfferDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _headerText, _timeText, _priceText, crate);
    METHODS(c, OnBuyClick, OnCloseClick);
}

void UiOfferDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    if (const auto given = param.SharedObject<Data>(0)) data = given;
    // Allows one close for this opening; see OnCloseClick.
    isCloseProcessed = false;
    if (!data) return; // the window was opened without an offer
    const auto product = data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return Log::Error("Wrong type for offer dialog, need IOfferPack.");
    const std::string& key = data->configuration->_localizationKey;
    // A configuration without a key falls back on the product: for a product "abc" the text is
    // looked up as "abc.Title".
    _headerText->SetText(Language::Get(key.empty() ? product->Key() + ".Title" : key, "SpecialOffers"));
    _priceText->SetText(PriceText(*product));
    crate->Show(product->Contents());
    // Makes the next frame write the time, even if the same number was shown when the window was
    // last open.
    _prevSecondsLeft = -1;
    IapController::Instance()->SourceParams = {"default", product->Key(), {}, data->trigger, false};
}

void UiOfferDialog::OnFrame() { ShowCountdown(); }

void UiOfferDialog::ShowCountdown() {
    if (!data || !_timeText) return;
    const int left = Game()->ProgressionOfferController()->GetSecondsLeft();
    // Runs on every frame, but the text is formatted again just when the number of seconds has
    // changed.
    if (std::exchange(_prevSecondsLeft, left) == left) return;
    _timeText->SetText(TillWhen("Offer.Until", left));
}

std::string UiOfferDialog::GetAnalyticsWindowName() const {
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    // Named after the product, so that parcels sharing this window can be told apart; without a
    // product the window's own id is used.
    return product ? product->Key() : nameId;
}

void UiOfferDialog::OnBuyClick() {
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (!product || !IapController::CanBuyNow()) return;
    // The offer is captured by itself because data may belong to another offer by the time the
    // store answers.
    const auto report = [this, offer = data->offer](Shared<IIapProduct> bought, TXN_RESULT result) {
        Offers()->GetAnalytics().OnOfferPurchase(bought, result, *offer);
        // The player may have closed the window while the store was busy. The purchase is reported
        // all the same, but a closed window is not closed again.
        if (IsOpened()) OnAcceptButtonClick();
    };
    IapController::Instance()->BuyProductID(product, {this, report});
}

void UiOfferDialog::OnCloseClick() {
    // The first call in an opening declines and later ones do nothing, so a double tap, or a tap
    // together with Escape, counts once.
    if (!std::exchange(isCloseProcessed, true)) OnDeclineButtonClick();
}

void UiOfferDialog::TryCloseWindowByEscapeButton() {
    // Takes the same way as the close button and so shares its guard.
    if (!blockWindowEscape) OnCloseClick();
}

// ---- In words

void StarterPackCarDialog::Describe(ClassInfo<StarterPackCarDialog>& c) {
    c.Base<UiOfferDialog>();
    FIELDS(c, rewardData, rewardCountText, fullRewardCountText, isFullText);
}

void StarterPackCarDialog::OnOpen(const Params& param) {
    UiOfferDialog::OnOpen(param);
    const auto product = data && data->offerPack ? data->offerPack->GetIapProduct() : nullptr;
    if (!product) return;
    // Both lists of labels run parallel to the rewards. The chosen one gets the text, and its
    // counterpart is hidden below, except for coins.
    const auto& target = isFullText ? fullRewardCountText : rewardCountText;
    const auto& other = isFullText ? rewardCountText : fullRewardCountText;
    const auto rewards = product->GetRewardsList()->Rewards;
    // Stops at the shorter list: with 5 rewards and 3 labels the last 2 rewards get no text, and
    // with more labels than rewards the rest are left as they are.
    for (size_t i = 0; i < std::min(rewards.size(), target.size()); ++i) {
        if (!target[i] || !rewards[i]) continue;
        const RewardType type = rewards[i]->GetRewardType();
        const int amount = rewards[i]->ShownAmount(); // endless energy is shown in seconds
        target[i]->SetText(isFullText ? GetUiFullText(type, amount) : GetUiText(type, amount));
        if (i < other.size() && other[i] && type != RewardType::Coins) other[i]->Object().SetActive(false);
    }
}

std::string StarterPackCarDialog::GetUiText(RewardType type, int amount) const {
    // The first entry for the type that has a formatter wins. A type without one is shown as a
    // plain amount.
    for (const RewardText& each : rewardData)
        if (each.rewardType == type && each.textFormatter) return each.textFormatter->Format({amount});
    return engine::AmountText(amount);
}

std::string StarterPackCarDialog::GetUiFullText(RewardType type, int amount) const {
    // These two use the formatters in the full form as well, so their texts are the same in both.
    if (type == RewardType::Coins || type == RewardType::BoosterFlashlight) return GetUiText(type, amount);
    if (type != RewardType::UnlimEnergy) return engine::AmountText(amount);
    return engine::Format(Language::Get("Offer.Unlim", "Common"), amount / 3600 % 24);
}

// ---- Among the crates

void UiPromoPackElement::Describe(ClassInfo<UiPromoPackElement>& c) {
    c.Base<UiBankPackElement>();
    FIELDS(c, _timeText);
}

void UiPromoPackElement::OnFrame() {
    if (!_timeText) return;
    const int left = Game()->ProgressionOfferController()->GetSecondsLeft();
    // Compared with the last number for the same reason as in the window: the text is made anew
    // once a second, not on every frame.
    if (std::exchange(_prevSecondsLeft, left) != left) _timeText->SetText(TillWhen("Offer.Until", left));
}

// ---- Over the garden

void UiOfferIcon::Describe(ClassInfo<UiOfferIcon>& c) {
    c.Base<Component>();
    FIELDS(c, _timeText, _saleText);
    METHODS(c, OnOpenClick);
}

void UiOfferIcon::Initialize(const Data& value) {
    // Stores the data first, which is what OnFrame waits for.
    Icon::Initialize(value);
    _prevSecondsLeft = -1;
    // A prefab with a sale label needs data with a pack, which is read here without a check.
    if (_saleText) _saleText->SetText("-" + engine::PercentText(value.offerPack->GetPercent()));
}

void UiOfferIcon::OnFrame() {
    // Before Initialize there is no configuration, and the frame has nothing to count.
    if (!data.offerConfiguration) return;
    const auto parcels = Game()->ProgressionOfferController();
    const int left = parcels->GetSecondsLeft();
    // Returns at once because Update may take away this very icon.
    if (left == 0) return parcels->Update(); // which ends or replaces it
    if (_timeText && std::exchange(_prevSecondsLeft, left) != left) _timeText->SetText(TillWhen("Offer.Till", left));
}

void UiOfferIcon::OnOpenClick() {
    const auto window = Windows()->GetWindow<UiOfferDialog>(data.dialogId);
    // A second tap while the window is open changes nothing.
    if (!window || window->IsOpened()) return;
    // A new object for each tap, so a window waiting in the queue keeps its offer even if the icon
    // gets other data. The trigger stays empty.
    const auto opening = MakeShared<UiOfferDialog::Data>();
    opening->offer = data.offer;
    opening->offerPack = data.offerPack;
    opening->configuration = data.offerConfiguration;
    window->OpenInQueue({}, {opening});
}
