/*
 * Ties each product that sells the savings to its row of limits, and runs its purchase. A part
 * finds its row in the player's segment by its own place among the event's buying parts; its
 * product, its active range and its readiness follow from that row and the saved sum. The
 * product's coin reward is set up at init, again when the store is initialised, and once more
 * before buying. Two smaller parts report the offer to analytics and decide when it may be shown.
 */
#include "events/savings/piggy_bank_parts.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "events/special_events/parts/window_parts.h"
#include "shop/offers/offers_analytics.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void PiggyBankLocalizationInfo::Describe(ClassInfo<PiggyBankLocalizationInfo>& c) {
    FIELDS(c, m_SheetKey, m_MainDescriptionKey, m_ConfirmDescriptionKey, titleDescriptionKey);
}

std::string PiggyBankLocalizationInfo::Fill(const std::string& key) const {
    // m_Max is still inside the range, hence the two + 1. With 30 saved and a range of 20 to 99,
    // the text can use 30, 20, 100, 70 and 10, in this order.
    return engine::Format(Language::Get(key, m_SheetKey), m_Current, Balance.m_Min, Balance.m_Max + 1,
                          Balance.m_Max - m_Current + 1, m_Current - Balance.m_Min);
}
std::string PiggyBankLocalizationInfo::TitleDescription() const {
    return Language::Get(titleDescriptionKey, m_SheetKey);
}

// ---- To be bought

void PiggyBankBuyIapEventPart::Describe(ClassInfo<PiggyBankBuyIapEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, localizationReadyInfo, localizationNotReadyInfo);
}

void PiggyBankBuyIapEventPart::OnInit() {
    AddRewardToIapProduct();
    // The call above does nothing while there is no product, so it is repeated once the store has
    // been initialised.
    if (IapController::HasInstance())
        IapController::Instance()->OnIapSystemInitialized.Add(this, &PiggyBankBuyIapEventPart::AddRewardToIapProduct);
}

void PiggyBankBuyIapEventPart::AddRewardToIapProduct() {
    if (const auto product = IapProduct().As<::IapProduct>()) product->SetDynamicCoins(product->Key());
}

::Balance PiggyBankBuyIapEventPart::CurrentBalance() const {
    const auto event = EventItem.As<PiggyBankCoreEventItem>();
    if (!event) return {};
    // Before the event has begun, the first one counts.
    const Ref<Segment> segment = event->CurrentSegment     ? event->CurrentSegment
                                 : event->segments.empty() ? nullptr
                                                           : event->segments.front();
    const auto parts = event->BuyIapParts();
    // The part's position is its row number: the third buying part reads balance[2]. Reordering
    // the parts without the rows would give them each other's prices and limits. Past the last row
    // the result is an empty Balance, with zero limits and no product key.
    const size_t index = size_t(std::ranges::find(parts, this, &Ref<PiggyBankBuyIapEventPart>::Get) - parts.begin());
    return segment && index < segment->balance.size() ? segment->balance[index] : ::Balance();
}

Shared<IIapProduct> PiggyBankBuyIapEventPart::IapProduct() const {
    return IapController::HasInstance() ? IapController::Instance()->GetProduct(CurrentBalance().m_IapProductKey)
                                        : nullptr;
}

int PiggyBankBuyIapEventPart::Saved() const {
    const auto event = EventItem.As<PiggyBankCoreEventItem>();
    // A MaxBalance of 0 means no limit here. Otherwise 1200 saved with a limit of 1000 counts as
    // 1000, which lets PiggyBankBuyIapMaxEventPart, comparing for equality, still reach its m_Max
    // of 1000.
    return event->MaxBalance > 0 ? std::min(event->Balance(), event->MaxBalance) : event->Balance();
}

bool PiggyBankBuyIapEventPart::IsActive() const {
    // Both ends belong to the range. Being active is not yet being for sale: with a start of 0 and
    // an m_Min of 500, a PiggyBankBuyIapMinMaxEventPart holding 300 is active but not ready.
    return CurrentBalance().m_StartValue <= Saved() && Saved() <= CurrentBalance().m_Max;
}

PiggyBankLocalizationInfo PiggyBankBuyIapEventPart::LocalizationInfo() const {
    return IsReadyToBuy() ? localizationReadyInfo : localizationNotReadyInfo;
}

std::vector<RewardData> PiggyBankBuyIapEventPart::BonusRewards() const {
    const auto product = IapProduct();
    std::vector<RewardData> all = product ? product->Contents() : std::vector<RewardData>();
    // The dynamic coins are the savings themselves, so only the extras remain. The list is a copy,
    // and the product keeps its own contents.
    std::erase_if(all, [](const RewardData& each) { return each.type == RewardType::DynamicCoinReward; });
    return all;
}

// The purchase itself takes the savings out (PiggyBankCoreEventItem::OnProductBought), at whatever start it arrives.
void PiggyBankBuyIapEventPart::BuyIapProduct(Action<Shared<IIapProduct>, TXN_RESULT> callback) {
    AddRewardToIapProduct();
    const auto product = IapProduct();
    if (!product) return;
    // Until the payment is here, she still has what it is for.
    if (IapController::Instance()->PaymentSystem->IsOnItsWay(product->Key()))
        return Windows()->GetWindow("SuccessDialog")->Open({}, {TypeMessage::PurchaseIsComing});
    IapController::Instance()->SourceParams = {"default", "piggy_bank"};
    IapController::Instance()->BuyProductID(product, [callback](Shared<IIapProduct> bought, TXN_RESULT result) {
        // The callback runs for a completed purchase only. A failed one, a missing product or a
        // payment already on its way ends without it, so callers can't use it to clean up.
        if (result == TXN_RESULT::Completed) callback(bought, result);
    });
}

// ---- Others

void PiggyBankEventAnalyticsPart::Describe(ClassInfo<PiggyBankEventAnalyticsPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, piggyBankId);
}

void PiggyBankEventAnalyticsPart::SendPromoAvailable() const {
    const auto event = EventItem.As<PiggyBankCoreEventItem>();
    // Ids are shifted by one to keep 0 for no segment: id 2 is sent as 3, and the default name
    // becomes piggy_bank_3.
    const int segment = event && event->CurrentSegment ? event->CurrentSegment->id + 1 : 0;
    OffersAnalytics::TrackPromoAvailable(engine::Format(piggyBankId, segment), segment);
}

bool OfferControllerPiggyBankPart::CanShow(const std::string& trigger) {
    // An event without an opening cutscene passes this test; one that has it must have shown it
    // first.
    const auto intro = EventItem->GetPart<InitialCutscenePart>();
    return (!intro || intro->IsViewed) && OfferControllerPart::CanShow(trigger) &&
           EventItem.As<PiggyBankCoreEventItem>()->IsReadyToBuy();
}
