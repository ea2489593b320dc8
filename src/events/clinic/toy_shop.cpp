/*
 * Shows the toy shop: the ward with its beds and gifts, the icon, the start and thanks windows,
 * and the progress beside a level. They keep little state of their own and read the
 * ItemShopEventItem anew when they refresh. A finished toy is revealed, waits for a tap and flies
 * off, either after a level or, if it is still in AvailableItemsForFly, when the ward opens. Until
 * then the ward draws it as not yet cured and its row as not full. While the ward's reveal and
 * flight go on, flyProcessing holds back closing, playing and fetching a reward.
 */
#include "events/clinic/toy_shop.h"

#include "core/audio/audio_manager.h"
#include "data/language/language.h"
#include "devtools/cheats/asleep.h"
#include "economy/gifts.h"
#include "economy/processes/reward_processes.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "events/special_events/parts/icon_parts.h"
#include "hidden_object/results/end_level_dialog.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using engine::RectTransform;
using engine::Tween;
using ItemShop::ItemShopEventItem;

// ---- A bed

void UIToyShopBed::Describe(ClassInfo<UIToyShopBed>& c) {
    c.Base<UIToyShopItem>();
    FIELDS(c, blanket, made, chart, chartIll, chartBeginning, chartWell, heightIll, heightWell);
}

void UIToyShopBed::Lie(bool isWell, const Ref<engine::Sprite>& itsChart) {
    RectTransform& place = mainView->Transform();
    place.SetAnchoredPosition({place.AnchoredPosition().x, isWell ? heightWell : heightIll});
    // The same view serves ill and well toys, so a scale left by an animation must not carry over.
    mainView->Object().SetLocalScale({1, 1, 1});
    blanket->SetActive(!isWell);
    made->SetActive(isWell);
    chart->SetSprite(itsChart);
}

void UIToyShopBed::SetCollectedView() {
    UIToyShopItem::SetCollectedView();
    Lie(true, chartWell);
}

void UIToyShopBed::SetNotCollectedView() {
    UIToyShopItem::SetNotCollectedView();
    Lie(false, chartIll);
}

void UIToyShopBed::SetBeginningView() {
    // Unlike the other two views, this one skips the base class and takes its picture from the
    // treatments. They need an entry for the toy's id, as at() throws without one.
    mainView->SetSprite(resources.As<ItemShop::UIToyShopResources>()->treatments.at(size_t(itemId)).beginning);
    Lie(false, chartBeginning);
}

// ---- The icon

void UIItemShopIcon::Describe(ClassInfo<UIItemShopIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, thanksNotification);
}

Ref<ItemShopEventItem> UIItemShopIcon::Shop() const {
    // Null without an icon part, and the callers below allow for that: no thanks are shown then,
    // and the base class tells the time.
    return iconPart ? iconPart->EventItem.As<ItemShopEventItem>() : Ref<ItemShopEventItem>();
}

void UIItemShopIcon::UpdateElement() {
    UISpecialEventIcon::UpdateElement();
    const Ref<ItemShopEventItem> shop = Shop();
    thanksNotification->SetActive(shop && shop->RewardLogicAvailable());
}

int UIItemShopIcon::GetSecondsLeft() const {
    const Ref<ItemShopEventItem> shop = Shop();
    return shop ? shop->GetSecondsLimitedLeft() : UISpecialEventIcon::GetSecondsLeft();
}

// ---- A cured toy

void UIToyReveal::Describe(ClassInfo<UIToyReveal>& c) {
    c.Base<Component>();
    FIELDS(c, toyItemRoot, tapToCollectTextContainer, delayBeforeShowToy);
    METHODS(c, OnCollectToyClick);
}

// Runs until isTapped is set, so whoever awaits it goes on only after that. The toy grows from
// nothing in 0.45 seconds; the wait of 0.6 lets this finish before the hint to tap appears.
Routine UIToyReveal::Show(Ref<engine::Sprite> toy) {
    // Left over from the toy before, it would end the wait at once.
    isTapped = false;
    toyItemRoot->MainView()->SetSprite(toy);
    toyItemRoot->Object().SetLocalScale({0, 0, 1});
    tapToCollectTextContainer->SetActive(false);
    Object().SetActive(true);
    AudioManager::Instance()->PlayUISound("chest_open_3", 1);
    co_await Seconds(delayBeforeShowToy);
    Tween::Scale(&toyItemRoot->Object(), 1.f, 0.45f).Ease(engine::Ease::OutBack);
    co_await Seconds(0.6f);
    tapToCollectTextContainer->SetActive(true);
    while (!isTapped) co_await NextFrame();
    Hide();
}

// ---- The ward

void ToyShopMainEventDialog::Describe(ClassInfo<ToyShopMainEventDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, uiToyShopItems, uiToyShopGifts, uiToyShopLine, itemShopResources, playButtonObj, reveal, nextToy, parts,
           whileCollecting, afterwards, startToyScaleMultiply);
    METHODS(c, OnInfoButtonClick, OnCloseButtonClick);
}

void ToyShopMainEventDialog::OnCreateDialog() {
    SpecialEventDialog::OnCreateDialog();
    for (const Ref<UIToyShopBed>& toy : uiToyShopItems) toy->Init(itemShopResources);
    for (const Ref<UIItemShopAnimatedGift>& gift : uiToyShopGifts) {
        gift->OnReceiveButtonClick.Add(this, &ToyShopMainEventDialog::ReceiveReward);
        gift->OnGiftInfoButtonClick.Add(this, &ToyShopMainEventDialog::ShopRewardInfoTooltip);
    }
}

void ToyShopMainEventDialog::OnOpen(const Params& param) {
    // An earlier opening may have been left in the middle of a reveal, so its routine, the lock on
    // the buttons and the picture are cleared before the views are drawn.
    showing.Stop();
    flyProcessing = false;
    reveal->Hide();
    SpecialEventDialog::OnOpen(param);
    UpdateRewardsViewConditions();
    UpdateItemsViewCondition();
    ShowNextPatient();
    if (!Shop().MainLogicAvailable()) AudioManager::Instance()->PlayUISound("bear_ticks", 1);
    OnDialogCompletelyOpen.Add(this, &ToyShopMainEventDialog::ShowToy);
}

void ToyShopMainEventDialog::ShowToy() {
    if (!Shop().AvailableItemsForFly.empty()) showing = StartRoutine(ShowToyRoutine());
}

Ref<UIToyShopItem> ToyShopMainEventDialog::GetUIToyShopItemByID(int id) const {
    const auto toy = std::ranges::find_if(uiToyShopItems, [id](const auto& one) { return one->ItemId() == id; });
    return toy == uiToyShopItems.end() ? Ref<UIToyShopItem>() : Ref<UIToyShopItem>(*toy);
}

void ToyShopMainEventDialog::SetCollectedToyViewById(int id) {
    if (const Ref<UIToyShopItem> toy = GetUIToyShopItemByID(id)) {
        toy->SetCollectedView();
        toy->PlayToyActionAnimation();
    }
}

// One that still has to be unveiled lies in its bed as before.
void ToyShopMainEventDialog::UpdateItemsViewCondition() {
    const ItemShopEventItem& shop = Shop();
    for (const Ref<UIToyShopBed>& toy : uiToyShopItems) {
        // This has to be asked first: a toy that waits to be unveiled is among the received ones
        // as well, and would otherwise lie there cured before its reveal.
        if (std::ranges::count(shop.AvailableItemsForFly, toy->ItemId()))
            toy->SetBeginningView();
        else if (shop.IsItemReceived(toy->ItemId()))
            toy->SetCollectedView();
        else if (toy->ItemId() == shop.CurrentItemId && shop.CurrentItemProgress > 0)
            toy->SetBeginningView();
        else
            toy->SetNotCollectedView();
    }
}

void ToyShopMainEventDialog::UpdateRewardsViewConditions() {
    ItemShopEventItem& shop = Shop();
    // For the player a row is full only when its last toy has been unveiled: with toys 0, 1 and 2
    // received but 2 still in AvailableItemsForFly, the gift keeps its default view.
    const auto isSeen = [&](int id) {
        return shop.IsItemReceived(id) && !std::ranges::count(shop.AvailableItemsForFly, id);
    };
    std::vector<Ref<UIItemShopAnimatedGift>> full;
    for (const Ref<UIItemShopAnimatedGift>& gift : uiToyShopGifts) {
        if (!std::ranges::all_of(gift->RelatedItems(), isSeen))
            gift->SetDefaultView();
        else if (shop.RewardPart()->IsRewardReceived(gift->RelatedItems()))
            gift->SetReceivedView();
        else
            full.push_back(gift);
    }
    for (const Ref<UIItemShopAnimatedGift>& gift : full) {
        // The ready view is set at each refresh, but the line's animation isn't repeated: the
        // gift's index goes into the event's GiftIndexReceiveList, and while it is there, later
        // refreshes and openings skip the rest.
        gift->SetReadyToReceiveView();
        if (std::ranges::count(shop.GiftIndexReceiveList, gift->Index())) continue;
        shop.GiftIndexReceiveList.push_back(gift->Index());
        // Each gift is handed out once in a run of the event.
        uiToyShopLine.at(size_t(gift->Index()))->StartReceiveAnimation();
    }
}

void ToyShopMainEventDialog::ShowNextPatient() {
    const ItemShopEventItem& shop = Shop();
    const bool isCollecting = shop.MainLogicAvailable();
    for (const Ref<SceneObject>& each : whileCollecting) each->SetActive(isCollecting);
    for (const Ref<SceneObject>& each : afterwards) each->SetActive(!isCollecting);
    playButtonObj->SetActive(isCollecting);
    // What follows reads the pictures of the toy that is being earned, which means something only
    // while the event collects.
    if (!isCollecting) return;
    nextToy->SetSprite(itemShopResources->GetSilhouetteItemSprite(shop.CurrentItemId));
    const auto& found = itemShopResources->treatments.at(size_t(shop.CurrentItemId)).parts;
    for (size_t i = 0; i < parts.size(); ++i) {
        // With 3 rooms to win and a progress of 1, the first slot shows its part, the second and
        // third the secret picture, and a fourth is hidden. The treatment needs a picture for each
        // part gained, or at() throws.
        parts[i]->Object().SetActive(int(i) < shop.WinsForItem());
        parts[i]->SetSprite(int(i) < shop.CurrentItemProgress ? found.at(i) : itemShopResources->secretViewSprite);
    }
}

// Only the first one is shown large, but all go to their beds.
Routine ToyShopMainEventDialog::ShowToyRoutine() {
    flyProcessing = true;
    // The list is emptied only after this, in TryToFly. If the routine is stopped before the tap,
    // the toys are still there for the next opening.
    co_await reveal->Show(itemShopResources->GetMainItemSprite(Shop().AvailableItemsForFly.front()));
    TryToFly();
}

void ToyShopMainEventDialog::TryToFly() {
    const auto process = MakeShared<ToyShopRewardProcess>();
    // The list is taken out whole before the loop, so nothing that ItemWasShown does to it can
    // disturb the walk, and when the flight ends these toys count as seen.
    for (const int id : std::exchange(Shop().AvailableItemsForFly, {})) {
        FlyEffectToyShopData flight;
        flight.specialEventItem = m_SpecialEvent;
        flight.itemIdForFly = id;
        flight.startScaleMultiply = startToyScaleMultiply;
        process->Add(flight);
        Shop().ItemWasShown(id);
        if (const Ref<UIToyShopItem> toy = GetUIToyShopItemByID(id))
            // The whole toy is what flies to the shelf.
            toy->MainView()->SetSprite(itemShopResources->GetMainItemSprite(id));
    }
    // A row that these toys complete gets ready here, not at take-off, and the buttons work again.
    process->OnComplete.Add(this, [this] {
        flyProcessing = false;
        UpdateRewardsViewConditions();
        ShowNextPatient();
    });
    process->Start();
}

void ToyShopMainEventDialog::ReceiveReward(std::vector<int> relatedItems) {
    const ItemShop::ItemShopRewardData* row = Shop().RewardPart()->GetRewardData(relatedItems);
    if (!row) return Log::Error("TOY SHOP REWARD ERROR");
    // Read before the reward is taken, because paying may change what the player has plenty of,
    // and with it what Worth gives.
    const std::vector<Products::Product> products = row->Worth();
    // The order matters: Shop().ReceiveReward is what takes the reward, so it is asked last, when
    // neither a flight nor a closed window stands in the way. If it refuses, the ward stays open.
    if (flyProcessing || !IsOpened() || !Shop().ReceiveReward(relatedItems)) return;
    Close();
    Windows()
        ->GetWindow<ToyShopRewardDialog>(UIConstants::DIALOG_REWARD_TOY_SHOP_EVENT)
        ->Thank(products, relatedItems, &Shop(),
                {m_SpecialEvent.Get(), [shop = &Shop()](PopupCallbackParameters) { shop->RewardReceiveCompleted(); }});
}

void ToyShopMainEventDialog::ShopRewardInfoTooltip(std::vector<int> relatedItems, Ref<RectTransform> target) {
    const ItemShop::ItemShopRewardData* row = Shop().RewardPart()->GetRewardData(relatedItems);
    if (!row) return Log::Error("TOY SHOP REWARD ERROR");
    Windows()->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)->Open({}, {row->Worth(), target});
}

void ToyShopMainEventDialog::OnInfoButtonClick() {
    if (!flyProcessing) Shop().ShowInfoPopup();
}
void ToyShopMainEventDialog::OnCloseButtonClick() {
    if (!flyProcessing && IsOpened()) Close();
}
void ToyShopMainEventDialog::OnPlayButtonClick() {
    if (!flyProcessing) SpecialEventDialog::OnPlayButtonClick();
}

void ToyShopMainEventDialog::Close() {
    // A reveal still waiting for its tap would otherwise go on in a closed window.
    showing.Stop();
    SpecialEventDialog::Close();
}

int ToyShopMainEventDialog::GetSecondsLeft() const { return Shop().GetSecondsLimitedLeft(); }

void ToyShopMainEventDialog::UpdateTimerText() {
    // Once the collecting is over, the countdown gives way to a fixed text and stops. A play
    // button that is still active shows that the ward was drawn while the event collected, so it
    // is drawn again.
    if (GetSecondsLeft() > 0) return SpecialEventDialog::UpdateTimerText();
    timerTextElement->SetText(Language::Get("ToyShop.Results", "Events"));
    timerUpdater->StopUpdater();
    if (playButtonObj->IsActiveSelf()) ShowNextPatient();
}

// ---- The others

void StartEventDialogToyShop::Describe(ClassInfo<StartEventDialogToyShop>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, playText, okText);
}

void StartEventDialogToyShop::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    // A caller that leaves out this second parameter counts as not coming from the icon, and gets
    // the text for playing.
    openedFromDialogIcon = param.Or(1, false);
    playText->SetActive(!openedFromDialogIcon);
    okText->SetActive(openedFromDialogIcon);
}

int StartEventDialogToyShop::GetSecondsLeft() const {
    const auto shop = m_SpecialEvent.As<ItemShopEventItem>();
    return shop ? shop->GetSecondsLimitedLeft() : 0;
}

void ToyShopRewardDialog::Describe(ClassInfo<ToyShopRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, guests, row, besideGuests);
}

void ToyShopRewardDialog::Thank(const std::vector<Products::Product>& products, const std::vector<int>& toys,
                                const Ref<ItemShopEventItem>& shop, PopupCallback onClose) {
    // Guests and products share the width: up to 3 products stand at besideGuests with the toys
    // next to them; with 4 the row moves to 0 and no guest is shown. Toys beyond the number of
    // guest pictures are left out.
    const bool haveRoom = products.size() <= 3;
    row->SetAnchoredPosition({haveRoom ? besideGuests : 0, row->AnchoredPosition().y});
    for (size_t i = 0; i < guests.size(); ++i) {
        guests[i]->Object().SetActive(haveRoom && i < toys.size());
        if (i < toys.size()) guests[i]->SetSprite(shop->itemShopResources->GetMainItemSprite(toys[i]));
    }
    Gifts::Present(
        products,
        {.window = nameId, .data = MakeShared<SpecialEventRewardDialogData>(shop), .closed = std::move(onClose)});
}

// ---- Beside a level

void UIToyShopProgressBarPart::Describe(ClassInfo<UIToyShopProgressBarPart>& c) {
    c.Base<UIProgressBarPart>();
    FIELDS(c, currentItemView, additionalItemView);
}

void ToyShopProgressDialog::Describe(ClassInfo<ToyShopProgressDialog>& c) {
    c.Base<ProgressCountDialog>();
    FIELDS(c, progressBar, reveal);
    METHODS(c, CheatAddProgress);
}

void ToyShopProgressDialog::UpdateElements() {
    // Drawn before the base class and the bar read it, or they could still show the finished toy.
    if (Type() == ShowType::Preview) Shop().UpdateCurrentItemData(); // the room that comes next is for the next toy
    ProgressCountDialog::UpdateElements();
    if (!progressBar) return;
    SetupProgressBar();
    // Starts where the bar stood before the room: a progress of 2 with 1 gained is drawn at 1, and
    // StartAnimateView then takes it to 2.
    UpdateProgressBar(std::max(0, Shop().CurrentItemProgress - Gained()), false);
}

void ToyShopProgressDialog::SetupProgressBar() {
    const int wins = Shop().WinsForItem();
    // Built anew at each refresh, hence cleared first. There is one mark more than rooms: 3 rooms
    // give 0/3 to 3/3, with SetMainView true for the middle two and false for both ends.
    // UpdateProgressBar looks the marks up by these indexes, so it must come after this.
    progressBar->ClearPartsRoot();
    progressBar->Init(0, float(wins));
    for (int i = 0; i <= wins; ++i) {
        const Ref<UIProgressBarPart> mark =
            progressBar->CreatePart(size_t(i), float(i), engine::Format("{0}/{1}", i, wins));
        mark.As<UIToyShopProgressBarPart>()->SetMainView(i > 0 && i < wins);
    }
}

void ToyShopProgressDialog::UpdateProgressBar(int found, bool isNew) {
    if (!progressBar) return;
    const int wins = Shop().WinsForItem();
    for (int i = 0; i <= wins; ++i)
        progressBar->GetPart<UIToyShopProgressBarPart>(size_t(i))->SetCurrentProgress(i == found);
    // A new gain passes the earlier value along: found 2 with LastParts 1 gives 2 and 1. Otherwise
    // both are the same and nothing has to move.
    progressBar->SetDataAnimated(float(wins), float(found), float(isNew ? found - Shop().LastParts : found), 0.45f, 0);
}

void ToyShopProgressDialog::StartAnimateView(Action<> onComplete) {
    UpdateProgressBar(Shop().CurrentItemProgress, Gained() > 0);
    ProgressCountDialog::StartAnimateView(std::move(onComplete));
}

void ToyShopProgressDialog::ProcessShowToy(Action<> onComplete) {
    // Without a reveal or a finished toy it passes straight on to onComplete, so that what follows
    // isn't held up.
    if (!reveal || !Shop().CanReceiveItem()) return onComplete();
    StartRoutine(ShowToyRoutine(std::move(onComplete)));
}

Routine ToyShopProgressDialog::ShowToyRoutine(Action<> onComplete) {
    {
        // Held for the reveal alone: the inner braces let it go before the flight starts.
        const Hold room = HUDWindow::Away();
        co_await reveal->Show(Shop().itemShopResources->GetMainItemSprite(Shop().CurrentItemId));
    }
    ProcessRewardFlyAnimanion(std::move(onComplete));
}

void ToyShopProgressDialog::ProcessRewardFlyAnimanion(Action<> onComplete) {
    const auto result = ParentDialog.As<EndLevelDialog>();
    // The flight aims at the home button of the results window, so without such a parent there is
    // none. ItemWasShown isn't called here then, so this doesn't mark the toy as seen.
    if (!reveal || !result || !Shop().CanReceiveItem()) return onComplete();
    FlyEffectToyShopData flight;
    flight.specialEventItem = m_SpecialEvent;
    flight.itemIdForFly = Shop().CurrentItemId;
    const auto process = MakeShared<ToyShopRewardProcess>();
    process->Add(flight);
    // The id is copied, as the event may have drawn another toy by the time this one lands.
    // Landing marks it as shown, which spares the ward a second reveal.
    process->OnComplete.Add(this, [this, onComplete, id = flight.itemIdForFly] {
        Shop().ItemWasShown(id);
        count->SetText(Count(false));
        onComplete();
    });
    process->ProcessOnEndLevel(reveal->Object().Position(), *result->homeButtonRect, isHurried ? 0.5f : 1, 0);
}

void ToyShopProgressDialog::CheatAddProgress() {
    // Stops at a full toy, so the cheat can't count past it.
    if (!Asleep::isListed || Shop().CanReceiveItem()) return;
    Shop().CountWin();
    count->SetText(Count(false));
    UpdateProgressBar(Shop().CurrentItemProgress, true);
}

bool ToyShopProgressDialog::HasToShow(ShowType type) const {
    // After a room the event's flag decides, not whether it still collects: StillCounts is false
    // once the last toy has been received, though its progress may have yet to be shown.
    return type == ShowType::Progress ? Shop().CanShowProgressBar : Shop().MainLogicAvailable();
}

std::string ToyShopProgressDialog::Count(bool beforeLevel) const {
    // With a progress of 2, LastParts 1 and 3 rooms this gives 1/3 before and 2/3 after. The clamp
    // covers a room that gave more than was needed: 4 of 3 reads 3/3.
    const int found = Shop().CurrentItemProgress - (beforeLevel ? Shop().LastParts : 0);
    return engine::Format("{0}/{1}", std::clamp(found, 0, Shop().WinsForItem()), Shop().WinsForItem());
}
