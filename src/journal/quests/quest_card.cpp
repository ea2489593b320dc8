/*
 * Shows one quest group as a card and carries out its buttons. SetQuestGroup picks the group's
 * current quest and fills in texts and pictures, then UpdateElement derives the visible buttons
 * from the quest's status and is run again when that view changes. Keys and stars are taken when
 * their flight lands, with the journal blocked until then; coins and frendies are taken at once.
 * Keys, coins and frendies lead to StartQuest, which also closes the journal, while stars merely
 * lift the cloth that UIQuestElementLockedLastView draws over the last quest of a day.
 */
#include "journal/quests/quest_card.h"

#include "analytics/analytics_controller.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/language/localized_asset.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/products/products_pack.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "events/bus/event_manager.h"
#include "events/bus/handlers.h"
#include "journal/journal_dialog.h"
#include "journal/quests/quest_list.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "shop/bank/bank_parameters.h"
#include "story/quests/event_pack.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using engine::Ease;
using engine::Tween;

Ref<engine::Sprite> QuestIcon(const Quest& quest) {
    return LocalizedAsset::InLanguage(engine::AssetStore::Get<engine::Sprite>("story", quest.GetQuestIconName()));
}

void UIQuestRewardElement::Describe(ClassInfo<UIQuestRewardElement>& c) {
    c.Base<Component>();
    FIELDS(c, icon, amountTextElement);
}

void UIQuestRewardElement::SetData(const Ref<Products::ProductsPack>& rewardPack) {
    // The object's own visibility doubles as the check: a missing or empty pack hides the element
    // and ends here. Of a larger pack, just the first product is shown.
    Object().SetActive(rewardPack && !rewardPack->products.empty());
    if (!Object().IsActiveSelf()) return;
    const Products::Product& first = rewardPack->products.front();
    icon->SetSprite(RewardPicture(first.Type()));
    amountTextElement->SetText("+" + engine::AmountText(first.Count()));
}

// ---- What a card shows

void UIQuestElement::Describe(ClassInfo<UIQuestElement>& c) {
    c.Base<Component>();
    FIELDS(c, bg, questImage, backdrop, cardSprite, nextCardSprite, openColor, lockedColor, bwMaterial, questTitle,
           packTitle, goCompleteButton, keyIconObject, buttonLockedQuestGo, lockImageGo, goFinishZeroQuest,
           buttonMoneyComplete, buttonFrendiesComplete, goFinishButton, goTimer, questButtonTextElement,
           buttonLockedText, questButtonMoneyTextElement, questButFriendisTextElement, timerText, stagesSlider,
           stagesTextElement, openNewHoGo, customizationTypeImage, completeCheckmark, fueElement, questRewardElement,
           lockedElementView);
    METHODS(c, OnButtonCompleteClick, OnButtonMoneyCompleteClick, OnButtonFrendiesCompleteClick, OnButtonFinishClick,
            OnLockedQuestButtonClick);
}

Ref<JournalDialog> UIQuestElement::Journal() const { return GetInParents<JournalDialog>(); }

void UIQuestElement::SetQuestGroup(const Shared<QuestGroup>& group) {
    questGroup = group;
    // Everything below reads quest, so the group must have one to offer. A card behind stars must
    // also already sit inside the journal, because CanBeOpenedWithStars asks it for the other
    // quests.
    quest = group->GetAvalailableAndLockedQuestDay();
    Object().SetName(quest->id);
    questImage->SetSprite(QuestIcon(*quest));
    questTitle->SetText(Language::Get(quest->title, "Quests"));
    questButtonTextElement->SetText(engine::AmountText(quest->priceKeys));
    buttonLockedText->SetText(engine::AmountText(quest->priceKeys));
    questButtonMoneyTextElement->SetText(engine::AmountText(quest->GetQuestMoneyPrice()));
    questButFriendisTextElement->SetText(engine::AmountText(quest->frendies));
    questRewardElement->SetData(quest->GetRewardPack());
    openNewHoGo->SetActive(quest->isOpenNewHO);
    customizationTypeImage->SetActive(quest->isOpenNewCustomize);

    stagesSlider->Object().SetActive(!group->IsSingleQuestGroup());
    // One quest done of four gives 0.25 on the slider and "1 / 4" beside it.
    stagesSlider->SetValue(float(group->GetCompletedQuestsCount()) / float(group->GetGuestsCount()));
    stagesTextElement->SetText(std::to_string(group->GetCompletedQuestsCount()) + " / " +
                               std::to_string(group->GetGuestsCount()));
    UpdatePack();
    // Hidden first, so that a card given another group doesn't keep the former one's cloth.
    lockedElementView->Object().SetActive(false);
    if (IsBehindStars()) lockedElementView->Show(Game()->GetStars(), *quest, CanBeOpenedWithStars());
    UpdateElement();
}

// The first card of a side story has its name, and how far it is.
void UIQuestElement::UpdatePack() {
    const auto pack = quest->parentEventPack.lock();
    // A quest outside any side story has no pack, which gives an empty list and hides the title
    // below.
    const auto groups = pack ? pack->GetAvailableQuestGroups() : std::vector<Shared<QuestGroup>>();
    const bool isFirst = !groups.empty() && groups.front() == questGroup;
    packTitle->Object().Parent()->SetActive(isFirst);
    // Whole-number division rounds down: 2 of 3 quests read as 66, and 100 appears once all are
    // complete.
    if (isFirst)
        packTitle->SetText(Language::Get("evt_" + pack->id, "Journal") + " " +
                           engine::PercentText(pack->GetCompletedQuestsCount() * 100 / pack->GetTotalQuestsCount()));
}

void UIQuestElement::UpdateElement() {
    const bool isOpen = ViewState() == State::Active;
    // For sale and building exclude each other, so buttons for paying never stand beside the timer
    // or the finish button. A quest behind stars is not for sale until the cloth is off.
    const bool isForSale = isOpen && quest->status == QuestState::Available && !IsBehindStars();
    const bool isBuilding = isOpen && quest->status == QuestState::Building;
    bg->SetSprite(isOpen ? nextCardSprite : cardSprite);
    backdrop->SetColor(isOpen ? openColor : lockedColor);
    questImage->SetMaterial(isOpen ? nullptr : bwMaterial);
    questTitle->Object().SetActive(isOpen);
    lockImageGo->SetActive(!isOpen);
    // Behind stars the cloth has its own button and hint, so the ordinary locked button stays
    // away.
    buttonLockedQuestGo->SetActive(!isOpen && !IsBehindStars());
    goCompleteButton->SetActive(isForSale && quest->priceKeys > 0);
    // The free button needs both the key price and currency to be 0. The coin and frendies buttons
    // have conditions of their own and may appear next to the key button.
    goFinishZeroQuest->SetActive(isForSale && quest->priceKeys == 0 && quest->currency == 0);
    buttonMoneyComplete->SetActive(isForSale && quest->canBuy);
    buttonFrendiesComplete->SetActive(isForSale && quest->CanPassQuestByFrendies());
    // Set before the finish button, which reads the timer's visibility: a building quest shows the
    // timer while time remains and the finish button at 0.
    goTimer->SetActive(isBuilding && quest->GetRemainingTime() > 0);
    goFinishButton->SetActive(isBuilding && !goTimer->IsActiveSelf());
}

void UIQuestElement::OnFrame() {
    if (!goTimer->IsActiveSelf()) return;
    timerText->SetText(DateTimeUtils::GetFormattedString(quest->GetRemainingTime()));
    // At 0 this swaps the timer for the finish button, and the hidden timer then ends the work of
    // the following frames at the first check.
    if (quest->GetRemainingTime() == 0) UpdateElement();
}

UIQuestElement::State UIQuestElement::ViewState() const {
    // A locked quest stays Lock even while it also waits for a building.
    return quest->status == QuestState::Locked ? State::Lock : waitsForBuilding ? State::LockBuilding : State::Active;
}

void UIQuestElement::SetWaitsForBuilding(bool waits) {
    // Redraws on a real change only. The redraw reads quest, so SetQuestGroup has to come first.
    if (std::exchange(waitsForBuilding, waits) != waits) UpdateElement();
}

bool UIQuestElement::IsBehindStars() const {
    // A quest already building is exempt, and once the saved flag is set no quest is behind stars
    // any more.
    return quest->isLastQuestDay && quest->status != QuestState::Building &&
           !::Save()->QuestBlock()->isLastQuestDayOpen;
}

bool UIQuestElement::CanBeOpenedWithStars() const {
    // Enough stars alone don't do: the container must count exactly one available quest. With two,
    // the cloth shows its hint instead of the button, whatever the balance.
    return IsBehindStars() && Game()->GetStars() >= quest->priceStars &&
           Journal()->questsContainer->GetAvailableQuestCount() == 1;
}

// ---- Coming and going

void UIQuestElement::PlaySpawnAnimation(float delay) {
    // Each card takes a hold of its own, so with several arriving the journal stays blocked until
    // the last has landed.
    busy = Journal()->BlockInput();
    Tween::Scale(&Object(), 1, 0.3f)
        .From(Vector3(0, 0, 1))
        .Delay(0.15f + delay)
        .Ease(Ease::OutBack)
        .Finally(this, [this] { busy.Release(); });
    // Only the card without a delay makes the sound, so a row of cards arriving in turn isn't a
    // row of sounds.
    if (delay == 0) AudioManager::Instance()->PlayUISound("ui_task", 1);
}

void UIQuestElement::DestroyItem() {
    busy = Journal()->BlockInput();
    // Tells OnDisabled to finish the removal if the journal closes before the animation ends.
    isLeaving = true;
    for (const Ref<SceneObject>& part : {goCompleteButton, goFinishZeroQuest, goFinishButton, fueElement})
        part->SetActive(false);
    completeCheckmark->SetActive(true);
    // It narrows, and the others move up.
    engine::RectTransform& rect = bg->Transform();
    // Runs for about 0.95 seconds: the checkmark pops up, the card shrinks, then its width closes.
    // The hold isn't released along the way; it goes with the card.
    Tween::Sequence()
        .Target(this)
        .Wait(0.15f)
        .Append(Tween::Scale(completeCheckmark, 1, 0.25f).From(Vector3(0, 0, 1)).Ease(Ease::OutBack))
        .Wait(0.15f)
        .Append(Tween::Scale(&Object(), 0, 0.2f).Ease(Ease::InBack))
        .Append(Tween::Resize(&rect, {-12, rect.Height()}, 0.2f).Ease(Ease::InOutSine))
        .Finally(this, [this] { Object().Destroy(); });
    AudioManager::Instance()->PlayUISound("ui_task", 1);
}

void UIQuestElement::OnDisabled() {
    busy.Release();
    // With its animation cut short, a leaving card would otherwise remain in the row, shrunk or
    // half shrunk.
    if (isLeaving && IsPresent()) Object().Destroy();
}

// ---- Paying

void UIQuestElement::OnButtonCompleteClick() {
    if (IsBehindStars()) return TryUnlockQuestWithStars();
    if (!quest->CanPassQuestByFrendies()) return TryUnlockQuestWithKeys();
    // Where frendies could pay as well, spending keys is confirmed first. Accepted goes on to the
    // keys, Denied closes the journal, and any other answer leaves the card as it was.
    Windows()->GetWindow(UIConstants::DIALOG_CONFIRM_BY_KEYS)->Open({this, [this](PopupCallbackParameters answer) {
                                                                         if (answer.CallbackType ==
                                                                             PopupCallbackType::Accepted)
                                                                             TryUnlockQuestWithKeys();
                                                                         if (answer.CallbackType ==
                                                                             PopupCallbackType::Denied)
                                                                             Journal()->Close();
                                                                     }});
}

void UIQuestElement::TryUnlockQuestWithKeys() {
    // The block also covers this card's own flight, so a second tap can't start another payment.
    if (quest->status != QuestState::Available || Journal()->IsInputBlocked()) return;
    const int keys = Game()->GetKeys();
    if (keys < quest->priceKeys) {
        Journal()->Close();
        return Windows()->GetWindow(UIConstants::DIALOG_NOT_ENOUGH_KEYS)->Open();
    }
    EventManager::Call<IQuestCompleteHandler>([&](auto& handler) { handler.QuestStarted(quest); });
    // A free quest has nothing to fly or subtract, so it starts right away.
    if (quest->priceKeys == 0) return StartQuest(false, false);
    busy = Journal()->BlockInput();
    AudioManager::Instance()->PlayUISound("ui_task_get", 1);
    const auto landed = [this] {
        // Moved into a local so that the block lasts until StartQuest has closed the journal, and
        // still ends if the keys are refused. It also leaves busy empty for OnDisabled, which may
        // run during that close.
        const Hold untilItCloses = std::move(busy);
        // If the journal was closed during the flight, no keys are taken and the quest doesn't
        // start.
        if (Journal()->IsOpened() && Game()->CurrencyGetter()->FindForKeys()->TrySubstractKeys(quest->priceKeys))
            StartQuest(false, false);
    };
    // With 5 keys and a price of 2 the flight is given 5 and 3. The subtraction itself waits for
    // landed.
    MainScreenEffects::Instance()
        ->DecreaseKey(keyIconObject->Position(), keys, keys - quest->priceKeys)
        ->OnEndAction.Add(this, landed);
}

void UIQuestElement::TryUnlockQuestWithStars() {
    if (!CanBeOpenedWithStars() || Journal()->IsInputBlocked()) return;
    busy = Journal()->BlockInput();
    const auto landed = [this] {
        // Released at once, unlike with keys, because the journal stays open after this payment.
        busy.Release();
        // Taking the stars saves, so what they bought is written down first.
        bool& isOpen = ::Save()->QuestBlock()->isLastQuestDayOpen;
        isOpen = true;
        if (!Game()->CurrencyGetter()->FindForStars()->TrySubstractStars(quest->priceStars)) {
            // Stars refused: the flag goes back, and the cloth stays on.
            isOpen = false;
            return;
        }
        auto record = AnalyticsUtils::Common<DTOStar>();
        record.questId = quest->saveId;
        record.stars = quest->priceStars;
        record.starsBalance = AnalyticsUtils::StarsBalance();
        AnalyticsController::Call(&IGeneralAnalyticsHandler::StarSpend, record);
        lockedElementView->PlayHideAnim();
        // With the flag set the quest is no longer behind stars, so its ordinary buttons appear as
        // the cloth folds away. It still has to be paid for and started.
        UpdateElement();
    };
    const int stars = Game()->GetStars();
    MainScreenEffects::Instance()
        ->DecreaseStar(lockedElementView->starIconObject->Position(), stars, stars - quest->priceStars)
        ->OnEndAction.Add(this, landed);
}

void UIQuestElement::OnButtonMoneyCompleteClick() {
    if (quest->status != QuestState::Available) return;
    // No flight here, so no block either: the coins go and the quest starts within the same tap.
    // Too few coins open the bank over the journal, which stays open.
    if (Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(quest->GetQuestMoneyPrice(), true, true))
        return StartQuest(true, false);
    Windows()->GetWindow(UIConstants::DIALOG_BANK)->Open({}, {SourceParameters{"journal", "quest", quest->id}, true});
}

void UIQuestElement::OnButtonFrendiesCompleteClick() {
    if (quest->status != QuestState::Available) return;
    if (Game()->CurrencyGetter()->FindForFriendly()->TrySpendFrendies(quest->frendies))
        StartQuest(false, true);
    else
        Journal()->Close();
}

void UIQuestElement::OnButtonFinishClick() {
    Journal()->Close();
    quest->Complete(true);
}

// Both flags false means that keys paid for the quest or that it was free.
void UIQuestElement::StartQuest(bool skippedByMoney, bool isUnlockedByFriendies) {
    quest->Start(false, true, skippedByMoney, isUnlockedByFriendies, Quest::QuestType::JOURNAL_DEFAULT);
    ActionManager::Instance()->Update();
    // Read after the start and the update, since it has to tell whether a scene has just opened.
    // If so, the journal leaves without bringing back the HUD.
    const bool hasScene = ActionManager::Instance()->isCutSceneOpen;
    if (hasScene)
        Journal()->CloseWithoutShowHUD();
    else
        Journal()->Close();
}

// Why it can't be done yet.
void UIQuestElement::OnLockedQuestButtonClick() {
    // The first reason that fits wins. For a price of 10 stars, 7 give the not-enough text and 10
    // give the unlock text, even while other quests still keep the cloth on.
    const char* why = !IsBehindStars()                         ? "TaskManager.Locked"
                      : Game()->GetStars() < quest->priceStars ? "NotEnoughStars.Text"
                                                               : "TaskManager.Unlock";
    const Ref<engine::RectTransform> here = &questTitle->Transform();
    Windows()
        ->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)
        ->Open({}, {here, Language::Get(why, "Common"), 425, true, true});
}

// ---- The cloth

void UIQuestElementLockedLastView::Describe(ClassInfo<UIQuestElementLockedLastView>& c) {
    c.Base<Component>();
    FIELDS(c, starIconObject, starsCountText, buttonStarsCountText, keysCountText, buttonOpenQuestGo, infoOpenQuestGo,
           cloth);
}

void UIQuestElementLockedLastView::Show(int stars, const Quest& quest, bool canOpen) {
    const int price = quest.priceStars;
    Object().SetActive(true);
    keysCountText->SetText(engine::Format(Language::Get("TaskManager.ThenKeys", "Common"), quest.priceKeys));
    // Capped at the price: 7 stars against a price of 5 read "5 / 5", and 3 read "3 / 5".
    starsCountText->SetText(std::to_string(std::min(stars, price)) + " / " + std::to_string(price));
    buttonStarsCountText->SetText(std::to_string(price));
    // Either the button or the hint is visible, never both.
    buttonOpenQuestGo->SetActive(canOpen);
    infoOpenQuestGo->SetActive(!canOpen);
}

void UIQuestElementLockedLastView::PlayHideAnim() {
    // The button goes before the cloth starts to fold, so it can't be pressed during those 0.45
    // seconds.
    buttonOpenQuestGo->SetActive(false);
    AudioManager::Instance()->PlayUISound("build_cloth", 1);
    Tween::Scale(cloth, Vector3(1, 0, 1), 0.45f).Ease(Ease::InBack).Then(this, [this] { Object().SetActive(false); });
}

// A damped spring, pushed by the row's movement.
void UIQuestElementLockedLastView::OnFrame() {
    // The time step is capped because one very long frame would throw the spring far past its
    // rest.
    const float x = Object().Position().x, seconds = std::min(Clock::Delta(), 0.05f);
    // On the first frame there is no earlier position, so the movement counts as 0 instead of a
    // jolt from the origin.
    const float moved = x - std::exchange(lastX, x).value_or(x);
    // The push opposes the movement, making the cloth lag behind the row: 10 units to the right
    // add -2.5 to the speed, and the clamp limits a push to 7.5. It isn't multiplied by seconds,
    // being a distance already covered in this frame. The speed is updated before the angle, which
    // keeps the swing from growing by itself.
    swingSpeed += -0.25f * std::clamp(moved, -30.f, 30.f) - (60 * swing + 4 * swingSpeed) * seconds;
    swing = std::clamp(swing + swingSpeed * seconds, -3.f, 3.f);
    // Near rest the angle is no longer written, so a still cloth costs no updates.
    if (std::abs(swing) + std::abs(swingSpeed) > 0.01f) cloth->SetLocalAngles({0, 0, swing});
}
