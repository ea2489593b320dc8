/*
 * Gives a running subscription its effect on levels. The coin part adds a share to the level's
 * result, then works out the same share again from the result it was given by Init, to show it and
 * let it fly. The moves part switches the game settings between two deals and remembers when the
 * free one was last used. The chest part only tells the open windows that something about the
 * subscription has changed.
 */
#include "events/subscription/boost_parts.h"

#include "core/game/game_controller.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/rewards/reward_kinds.h"
#include "economy/streams/flying_elements.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "events/special_events/event_record.h"
#include "events/subscription/subscription_event_save_item.h"
#include "match3/hud/hud_controller.h"
#include "match3/windows/complete_level_dialog.h"
#include "ui/windows/ui_main_controller.h"

// ---- Coins

void BoostRewardCoinPart::Describe(ClassInfo<BoostRewardCoinPart>& c) {
    c.Base<EventPartTaskLogic>();
    FIELDS(c, boostPercent, coinForSpaun);
}

// Halves round away from zero: 25 percent of 130 coins is 32.5 and gives 33.
int BoostRewardCoinPart::AmountOfPercent(int coins) const { return int(std::round(boostPercent / 100 * float(coins))); }

void BoostRewardCoinPart::OnLevelWasFinished(Match3Engine::LevelFinishData& data) {
    // The share goes to eventCoins and leaves coins alone, so a later reckoning from coins gives
    // the same amount.
    data.eventCoins += AmountOfPercent(data.coins);
}

// Needs Init to have come before, since the amount is taken from the result kept there.
void BoostRewardCoinPart::OnDrawView(const Ref<SceneObject>& item) {
    item->SetActive(true);
    item->Get<SubscriptionViewCoinsUpdater>()->Init(AmountOfPercent(levelFinishData.coins));
}

// The balance is taken to hold the share already, so the counter starts lower: with 500 coins and
// a share of 33 it shows 467 and climbs back to 500 as they land.
void BoostRewardCoinPart::OnCoinsInit(const Ref<SceneObject>& item, const std::vector<EntityForDraw>&) {
    const int amount = AmountOfPercent(levelFinishData.coins);
    const Vector3 start = item->Child(0).Position(), end = Hud()->CoinsDestPoint->Object().Position();
    Fly(amount, Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins) - amount, start, end,
        "M3CompleteLevelCoins");
}

void BoostRewardCoinPart::OnPiggyBankDraw(int multiplier, int balance, Vector3, Vector3 end) {
    // The share is rounded before it is multiplied: 33 times 2 is 66, though 25 percent of 260
    // would be 65.
    const int amount = multiplier * AmountOfPercent(levelFinishData.coins);
    const auto window = Windows()->GetWindowFromActive<CompleteLevelDialog>();
    if (window)
        Fly(amount, balance - amount, window->subscriptonItem->Position(), end, "BaseFlyPiggyBank");
    else
        RewardAnimController::UpdateUICoins(balance - amount);
}

void BoostRewardCoinPart::Fly(int amount, int shownBefore, Vector3 start, Vector3 end, const char* settings) const {
    // Without a layout for the coin the counter isn't touched either.
    if (!coinForSpaun) return;
    RewardAnimController::UpdateUICoins(shownBefore);
    // Keeps the flight at the depth of its start.
    end.z = start.z;
    UIFlyingAnimParams flight =
        RewardAnimController::Instance()->GetBezierTemplateFlyingParams(CoinsReward(amount), start, end, settings);
    flight.spawnMould = coinForSpaun->Template();
    // Runs after Fly has returned, so shownBefore is captured by value. The counter is set from
    // that fixed number, not raised from what it shows: 467 and 10 landed make 477.
    flight.onElementFlyingFinished = [shownBefore](int landed) {
        RewardAnimController::UpdateUICoins(shownBefore + landed);
    };
    RewardAnimController::Instance()->PlayRewardAnimation(std::move(flight));
}

void SubscriptionViewCoinsUpdater::Describe(ClassInfo<SubscriptionViewCoinsUpdater>& c) {
    c.Base<Component>();
    FIELDS(c, CoinsCount);
}
void SubscriptionViewCoinsUpdater::Init(int coins) { CoinsCount->SetText("+" + engine::AmountText(coins)); }

// ---- Moves

void BoostFreeMovesPart::Describe(ClassInfo<BoostFreeMovesPart>& c) {
    c.Base<EventPartTaskLogic>();
    FIELDS(c, baseFailMovesSO, subscriptionSO);
}

// The free deal comes back a full 86400 seconds after its last use, not at midnight: used at
// 1000000, it is due from 1086400 on. A time below 1 counts as never used. Before it is due, the
// settings stay as they are.
void BoostFreeMovesPart::TryChangeValue() {
    constexpr int Day = 86400;
    if (lastUseTime < 1 || DateTimeUtils::GetServerTime() >= lastUseTime + Day)
        ResourceManager::GetGameSettings()->SetFailMoves(subscriptionSO);
}

void BoostFreeMovesPart::OnUseFreeMoves() {
    // The time is noted before the usual deal returns, so TryChangeValue holds the free one back
    // for a day.
    lastUseTime = DateTimeUtils::GetServerTime();
    EndEvent();
}

void BoostFreeMovesPart::EndEvent() { ResourceManager::GetGameSettings()->SetFailMoves(baseFailMovesSO); }

// Keeps the time of last use in the subscription's own save. If the event's universalSave is empty
// or of another kind, nothing is kept.
void BoostFreeMovesPart::Keep(EventRecord& record) {
    auto* const subscription = dynamic_cast<SubscriptionEventSaveItem*>(record.item.universalSave.get());
    if (!subscription) return;
    using Part = SubscriptionEventSaveItem::BoostFreeMovesSavePart;
    static const std::string Id = "BoostFreeMovesPartID";
    Shared<Part> own = subscription->GetData<Part>(Id);
    if (!own) {
        own = MakeShared<Part>();
        own->id = Id;
        // A new record starts with the part's present time, so the two agree when they are passed
        // to Value below.
        own->lastUseTime = lastUseTime;
        subscription->partSavelist.push_back(own);
    }
    record.Value(own->lastUseTime, lastUseTime);
}

// ---- The rest

void BoostChestBoostersPart::Describe(ClassInfo<BoostChestBoostersPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, packs, basePacks);
}
// Start, continuation and end send the same notice, which carries just its type, so a window that
// gets it has to look up for itself how the subscription stands.
void BoostChestBoostersPart::SetPack() {
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::SubscriptionPurchase));
}

void ImproveLifesPart::Describe(ClassInfo<ImproveLifesPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, maxHeartsBoostValue);
}
