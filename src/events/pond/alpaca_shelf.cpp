/*
 * Draws the collected toys as pigeon-holes and the rows they fill as gifts, and hands out a row's
 * parcel on a click. The event knows what was collected and received; the shelf holds a reference
 * to it and asks again on each update. Initialize has to come first, since it gathers the views
 * and hooks up their buttons. A click on a full gift pays through the event, then a routine shows
 * the parcel in the surrounding board window and redraws the gifts.
 */
#include "events/pond/alpaca_shelf.h"

#include "events/clinic/item_shop_rewards.h"
#include "events/pond/dice_dialog.h"
#include "events/pond/dice_event.h"
#include "ui/windows/ui_main_controller.h"

void UIDiceAlpacaItem::Describe(ClassInfo<UIDiceAlpacaItem>& c) {
    c.Base<UIToyShopItem>();
    FIELDS(c, inactiveView);
}

void UIDiceAlpacaItem::SetCollectedView() {
    UIToyShopItem::SetCollectedView();
    mainView->Object().SetActive(true);
    // The flag is taken and cleared in one step, so the arrival plays a single time; inactiveView
    // is switched off here only when there is nothing to play.
    if (std::exchange(NeedShowReceiveAnim, false))
        PlayToyActionAnimation();
    else
        inactiveView->SetActive(false);
}

void UIDiceAlpacaItem::SetNotCollectedView() {
    mainView->Object().SetActive(false);
    inactiveView->SetActive(true);
}

void DiceAlpacaToysSubDialog::Describe(ClassInfo<DiceAlpacaToysSubDialog>& c) {
    c.Base<Component>();
    FIELDS(c, itemShopResources);
}

void DiceAlpacaToysSubDialog::Initialize(TournamentEventItemDiceAlpacas& event) {
    // Done once, as later runs find the list filled. Adding the handlers again would make one
    // click ask for the same parcel twice.
    if (uiToyShopItems.empty()) {
        uiToyShopItems = Object().GetAllInChildren<UIDiceAlpacaItem>(true);
        uiToyShopGifts = Object().GetAllInChildren<UIItemShopAnimatedGift>(true);
        for (const auto& item : uiToyShopItems) item->Init(itemShopResources);
        for (const auto& gift : uiToyShopGifts) {
            gift->OnReceiveButtonClick.Add(this, [this](std::vector<int> row) { ReceiveReward(row); });
            gift->OnGiftInfoButtonClick.Add(this, [this](std::vector<int> row, Ref<engine::RectTransform> anchor) {
                ShopRewardInfoTooltip(row, anchor);
            });
        }
    }
    // What is found from now on arrives before the player's eyes.
    const bool isOther = eventItemDiceAlpacas.Get() != &event;
    eventItemDiceAlpacas = &event;
    // A new event sets the flag for each toy: true for a missing one, false for one it already
    // has. With the same event a collected toy is skipped, so one that was found but not yet shown
    // keeps its true flag until Open plays it.
    for (const auto& item : uiToyShopItems)
        if (isOther || !event.IsCollected(item->ItemId()))
            item->NeedShowReceiveAnim = !event.IsCollected(item->ItemId());
    UpdateGifts();
}

void DiceAlpacaToysSubDialog::Play(const char* clip) {
    const Ref<engine::ClipPlayer> clips = Get<engine::ClipPlayer>();
    clips->Stop();
    clips->Play(clip);
}

void DiceAlpacaToysSubDialog::Rest() {
    isOpen = false;
    Object().SetActive(false);
}

void DiceAlpacaToysSubDialog::Open(TournamentEventItemDiceAlpacas& event) {
    eventItemDiceAlpacas = &event;
    isOpen = true;
    Object().SetActive(true);
    Play("shelf_opens");
    UpdateGifts();
    UpdateToys();
}

void DiceAlpacaToysSubDialog::Close() {
    // Closing a shut shelf does nothing. The check after the wait covers a shelf that was opened
    // again while the closing clip ran.
    if (!std::exchange(isOpen, false)) return;
    Play("shelf_closes");
    engine::Tween::Sequence().Wait(Get<engine::ClipPlayer>()->Length("shelf_closes")).Target(this).Then(this, [this] {
        if (!isOpen) Object().SetActive(false);
    });
}

static bool IsFull(const TournamentEventItemDiceAlpacas& event, const UIItemShopAnimatedGift& gift) {
    return std::ranges::all_of(gift.RelatedItems(), [&](int id) { return event.IsCollected(id); });
}

void DiceAlpacaToysSubDialog::UpdateGifts() {
    for (const auto& gift : uiToyShopGifts) {
        // Received is tested before full, because the toys of a paid row stay collected and would
        // make it look ready again.
        if (eventItemDiceAlpacas->AlpacasRewardPart()->IsRewardReceived(gift->RelatedItems()))
            gift->SetReceivedView();
        else if (IsFull(*eventItemDiceAlpacas, *gift))
            gift->SetReadyToReceiveView();
        else
            gift->SetDefaultView();
    }
}

void DiceAlpacaToysSubDialog::UpdateToys() {
    for (const auto& item : uiToyShopItems) {
        if (eventItemDiceAlpacas->IsCollected(item->ItemId()))
            item->SetCollectedView();
        else
            item->SetNotCollectedView();
    }
}

bool DiceAlpacaToysSubDialog::IsReadyToReward() const {
    return std::ranges::any_of(uiToyShopGifts, [this](const auto& gift) {
        return !gift->IsGiftReceived() && IsFull(*eventItemDiceAlpacas, *gift);
    });
}

void DiceAlpacaToysSubDialog::ReceiveReward(const std::vector<int>& relatedItems) {
    const ItemShop::ItemShopRewardData* row = eventItemDiceAlpacas->AlpacasRewardPart()->GetRewardData(relatedItems);
    if (!row) return Log::Error("ALPACA REWARD ERROR");
    // Looked up before he gets it, as some of it depends on what he has.
    const std::vector<Products::Product> worth = row->Worth();
    // Paid and saved here, before the windows open, so the routine below only shows what the
    // player already has.
    eventItemDiceAlpacas->ReceiveToyLineReward(relatedItems);
    StartRoutine(ShowParcel(relatedItems, worth));
}

// Both lists are taken by value, since the routine outlives the caller's own.
Routine DiceAlpacaToysSubDialog::ShowParcel(std::vector<int> row, std::vector<Products::Product> parcel) {
    const Ref<DiceDialogAlpacas> board = Object().GetInParents<DiceDialogAlpacas>();
    board->KeepUnseen(parcel);
    co_await board->ShowRow(std::move(row), std::move(parcel));
    eventItemDiceAlpacas->RewardReceiveCompleted();
    UpdateGifts();
}

void DiceAlpacaToysSubDialog::SeatRow(const std::vector<int>& row, const SceneObject& seats) const {
    // The shorter of the two sets the end: four toys and three seats fill three seats, and spare
    // seats keep their picture.
    for (size_t seat = 0; seat < std::min(row.size(), seats.ChildCount()); ++seat)
        seats.Child(seat).Get<engine::Image>()->SetSprite(itemShopResources->GetMainItemSprite(row[seat]));
}

void DiceAlpacaToysSubDialog::ShopRewardInfoTooltip(const std::vector<int>& relatedItems,
                                                    const Ref<engine::RectTransform>& anchor) {
    const ItemShop::ItemShopRewardPart& rows = *eventItemDiceAlpacas->AlpacasRewardPart();
    const ItemShop::ItemShopRewardData* row = rows.GetRewardData(relatedItems);
    if (!row) return Log::Error("ALPACA REWARD ERROR");
    if (!rows.IsRewardReceived(relatedItems))
        Windows()->GetWindow("DetailRewardDialog")->Open({}, {row->Worth(), anchor});
}
