/*
 * Gathers coins in a bank that the player empties or advances by a purchase.
 * PiggyBankCoreEventItem holds the balance, stage and segment, while its purchase parts supply the
 * limits and product keys. OnProductBought finds the event by the product key and calls
 * ItemBought, which differs by kind: the single bank gives up the bought coins, the one with
 * several stages moves to the next. MaxBalance is worked out from the parts, and 0 means it isn't
 * known yet.
 */
#include "events/savings/piggy_bank_event_item.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "events/savings/piggy_bank_data.h"
#include "events/savings/piggy_bank_parts.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offers_analytics.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void Balance::Describe(ClassInfo<Balance>& c) { FIELDS(c, m_Min, m_Max, m_StartValue, m_IapProductKey); }

void Segment::Describe(ClassInfo<Segment>& c) {
    c.Base<Asset>();
    FIELDS(c, id, conditions, balance, m_Multipler);
}

bool Segment::IsActive() const {
    // Empty entries count as fulfilled, and a segment with no conditions is active.
    return std::ranges::all_of(conditions, [](const auto& node) { return !node || node->Ask(); });
}

// ---- The sum

void PiggyBankCoreEventItem::Describe(ClassInfo<PiggyBankCoreEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, startDialogName, infoDialogName, progressCountDialogName, segments, multipliers, multiplePurchase);
}

// A save that was read knows no maximum yet, and may have more than that from an older version.
void PiggyBankCoreEventItem::SetBalance(int value) {
    if (MaxBalance == 0) FindMaxBalance();
    // The present balance is a limit too, so a sum above the maximum isn't cut but can't grow.
    // With a maximum of 1000 and 1200 held, 1300 leaves 1200, while 1100 is taken as it is.
    balance = std::min(value, std::max(balance, MaxBalance));
}

void PiggyBankCoreEventItem::FindMaxBalance() {
    // Takes the largest limit among all parts, not that of the current one. It can only raise the
    // value; ResetData puts it back to 0.
    for (const auto& part : BuyIapParts()) MaxBalance = std::max(MaxBalance, part->CurrentBalance().m_Max);
}

Ref<PiggyBankBuyIapEventPart> PiggyBankCoreEventItem::CurrentIapPart() const {
    // Null when no part is active, so callers check. The bank with several stages chooses by Stage
    // instead.
    return GetPart<PiggyBankBuyIapEventPart>([](const PiggyBankBuyIapEventPart& part) { return part.IsActive(); });
}

std::vector<Ref<PiggyBankBuyIapEventPart>> PiggyBankCoreEventItem::BuyIapParts() const {
    return GetParts<PiggyBankBuyIapEventPart>();
}

bool PiggyBankCoreEventItem::IsReadyToBuy() const {
    return (CurrentIapPart() && CurrentIapPart()->IsReadyToBuy()) || IsFull();
}

void PiggyBankCoreEventItem::SetCoinMultiplier(int index) {
    // An index out of range takes the nearest multiplier, so 5 gives the third of three. With an
    // empty list the old one stays.
    if (!multipliers.empty()) Multiplier = multipliers[size_t(std::clamp(index, 0, int(multipliers.size()) - 1))];
}

void PiggyBankCoreEventItem::SaveReward() const {
    // Stored under the product key, the same by which OnProductBought recognises the purchase.
    if (const auto part = CurrentIapPart())
        Save()->SavesData()->sb->SetKeyValuePair(part->CurrentBalance().m_IapProductKey, Balance());
}

void PiggyBankCoreEventItem::OnProductBought(const std::string& productKey, int coins, int64_t askedAt) {
    // A purchase may be reported before the game or its events are there; then there is no bank to
    // change.
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return;
    for (const auto& event : Game()->SpecialEvents()->GetSpecialItems<PiggyBankCoreEventItem>())
        for (const auto& part : event->BuyIapParts())
            if (part->CurrentBalance().m_IapProductKey == productKey) {
                // A purchase asked for before this run began belongs to an earlier one and must
                // not touch the present balance. The search ends here either way, as the key has
                // been found.
                if (!event->Started() || askedAt < event->StartDate()) return;
                event->ItemBought(coins);
                event->SaveDataAdvanced();
                return;
            }
}

// ---- Its life

void PiggyBankCoreEventItem::StartEvent() {
    SpecialEventItem::StartEvent();
    const auto active =
        std::ranges::find_if(segments, [](const auto& segment) { return segment && segment->IsActive(); });
    // The first active segment in the list wins, so their order matters. If none is active,
    // CurrentSegment is left as it was.
    if (active != segments.end()) CurrentSegment = *active;
    FindMaxBalance();
    if (const auto analytics = GetPart<PiggyBankEventAnalyticsPart>()) analytics->SendPromoAvailable();
}

void PiggyBankCoreEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    if (MaxBalance == 0) FindMaxBalance();
    // From here on, a difference between the two is what has changed since the event was prepared.
    PrewBalance = balance;
}

void PiggyBankCoreEventItem::Keep(EventRecord& record) {
    SpecialEventItem::Keep(record);
    PiggyBankData& saved = record.Universal<PiggyBankData>();
    // Only the id is saved, and the segment is looked up again after reading. If the configs no
    // longer have that id, CurrentSegment becomes null. The balance is read directly, past the
    // limit in SetBalance.
    int segment = CurrentSegment ? CurrentSegment->id : 0;
    record.Value(saved.segmentId, segment);
    record.Value(saved.balance, balance);
    record.Value(saved.stage, Stage);
    record.Value(saved.purchased, purchased);
    if (!record.Reads()) return;
    const auto found = std::ranges::find_if(segments, [&](const auto& each) { return each && each->id == segment; });
    CurrentSegment = found == segments.end() ? nullptr : *found;
}

void PiggyBankCoreEventItem::ResetData() {
    // Zeroing MaxBalance makes the next SetBalance or start look for it again, as the limits may
    // be others by then.
    balance = Stage = PrewBalance = MaxBalance = 0;
    purchased = false;
    RemoveWindows();
}
void PiggyBankCoreEventItem::EndEvent() {
    SpecialEventItem::EndEvent();
    ResetData();
}
void PiggyBankCoreEventItem::ResetEvent() {
    SpecialEventItem::ResetEvent();
    ResetData();
}

// ---- Its windows

void PiggyBankCoreEventItem::TryShowPopup() {
    const auto intro = GetPart<InitialCutscenePart>();
    // The start dialog is for an intro that hasn't been viewed; in other cases the base class
    // shows its popup. The intro is completed from the window's callback, not when the window is
    // queued.
    if (!intro || intro->IsViewed || startDialogName.empty()) return SpecialEventItem::TryShowPopup();
    Windows()
        ->GetWindow(startDialogName)
        ->OpenInQueue([intro](PopupCallbackParameters) { intro->OnComplete(); }, {Ref<SpecialEventItem>(this)});
}

void PiggyBankCoreEventItem::ShowInfoPopup() {
    if (!infoDialogName.empty()) Windows()->GetWindow(infoDialogName)->Open({}, {Ref<SpecialEventItem>(this)});
}

void PiggyBankCoreEventItem::ShowJoinedPopup(Action<> onCompletelyClose) {
    if (!popupName.empty())
        Windows()->GetWindow(popupName)->Open([onCompletelyClose](PopupCallbackParameters) { onCompletelyClose(); },
                                              {Ref<SpecialEventItem>(this)});
}

// ---- One stage

static void ShowNewIcons() {
    // Purchases and resets can happen while there is no interface yet.
    if (UIMainController::HasInstance() && Windows()->HUDManager) Windows()->HUDManager->UpdateIcons();
}

void PiggyBankEventItem::ItemBought(int coins) {
    // Takes off what was bought instead of emptying the bank, so coins gathered in the meantime
    // stay: 500 less 400 leaves 100. It never goes below 0, and PrewBalance follows so that no
    // difference remains.
    balance = PrewBalance = std::max(balance - coins, 0);
    purchased = true;
    ShowNewIcons();
}

std::string PiggyBankEventItem::GetDescription() const {
    const auto part = CurrentIapPart();
    if (!part) return {};
    // A copy, filled with the present sum before the text is made from it.
    PiggyBankLocalizationInfo info = part->LocalizationInfo();
    info.m_Current = balance;
    info.Balance = part->CurrentBalance();
    return info.MainDescription();
}

void PiggyBankEventItem::RemoveWindows() {
    if (!UIMainController::HasInstance()) return;
    for (const std::string& id : {startDialogName, infoDialogName, popupName, std::string("PiggyBankCatRewardDialog")})
        if (!id.empty() && Windows()->HasWindow(id)) Windows()->RemoveWindow(Windows()->GetWindow(id));
}

// ---- Several

void PiggyBankMultiEventItem::Describe(ClassInfo<PiggyBankMultiEventItem>& c) {
    c.Base<PiggyBankCoreEventItem>();
    FIELDS(c, stagesCount);
}

Ref<PiggyBankBuyIapEventPart> PiggyBankMultiEventItem::CurrentIapPart() const {
    const auto all = BuyIapParts();
    // Each purchase moves on to the next part. After the last one Stage can equal the number of
    // parts, and the last part stays current: with three parts, Stage 3 gives index 2.
    return all.empty() ? nullptr : all[size_t(std::clamp(Stage, 0, int(all.size()) - 1))];
}

int PiggyBankMultiEventItem::MaxStageBalance() const {
    return CurrentIapPart() ? CurrentIapPart()->CurrentBalance().m_Max : 0;
}

bool PiggyBankMultiEventItem::IsFull() const {
    const auto all = BuyIapParts();
    // Needs both the coins and the purchases. With a last limit of 900 and a stagesCount of 3, 900
    // coins at Stage 2 aren't full yet.
    return !all.empty() && balance >= all.back()->CurrentBalance().m_Max && Stage >= stagesCount;
}

// The coins aren't taken off, since progress is counted by Stage. It is raised before the check,
// so the purchase that completes the last stage can restart the bank at once.
void PiggyBankMultiEventItem::ItemBought(int) {
    purchased = true;
    ++Stage;
    if (IsFull() && multiplePurchase) Restart();
    ShowNewIcons();
}

void PiggyBankMultiEventItem::UpdatedPrepared() {
    PiggyBankCoreEventItem::UpdatedPrepared();
    // A save may already hold a full bank, and no purchase would come to restart it, so the check
    // is repeated here.
    if (IsFull() && multiplePurchase) Restart();
}
