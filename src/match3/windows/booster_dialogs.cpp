/*
 * Lets a player choose boosters for a level, buy more of them, and read about locked or newly
 * unlocked ones. A press in the row goes through OnBoosterButtonClick, which opens the info
 * window, opens the buying window or switches the choice; counts, locks and choices are asked from
 * the game controller. The buying window just settles an amount: its answer comes back to the row
 * through a callback, which pays and then redraws.
 */
#include "match3/windows/booster_dialogs.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "economy/rewards/reward_type.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Shows the booster that a window was opened with, and answers it.
static BoosterType ShowBooster(const Params& param, engine::Image& icon) {
    const BoosterType type = param.Or(0, BoosterType::None);
    const std::optional<RewardType> reward = RewardTypeOf(type);
    // A type that has no reward clears the picture, so none is left from an earlier opening.
    icon.SetSprite(reward ? RewardPicture(*reward, 1, true) : nullptr);
    return type;
}

// ---- The row

void UIBoosterElement::Describe(ClassInfo<UIBoosterElement>& c) {
    c.Base<Component>();
    FIELDS(c, boosterType, countTextElement, goLocked, goPlus, goCounter, goMark, boosterButton, images, grayColor);
}

// With 3 in stock, an unlocked booster shows plus and counter until it is chosen, then the mark
// alone; with 0 it shows the plus alone. A locked one is grey and can't be pressed, but a stock of
// it is still counted.
void UIBoosterElement::UpdateElement() {
    const int count = Game()->GetBoosterCount(boosterType);
    const bool isLocked = Game()->IsBoosterLocked(boosterType), isSelected = Game()->IsBoosterSelected(boosterType);
    boosterButton->SetInteractable(!isLocked);
    for (const Ref<engine::Image>& image : images) image->SetColor(isLocked ? grayColor : Color());
    goLocked->SetActive(isLocked);
    goPlus->SetActive(!isLocked && !isSelected);
    goCounter->SetActive(!isSelected && count > 0);
    goMark->SetActive(!isLocked && isSelected && count > 0);
    countTextElement->SetText(engine::AmountText(count));
}

void UIBuyBoostersPanel::Describe(ClassInfo<UIBuyBoostersPanel>& c) {
    c.Base<Component>();
    FIELDS(c, boosterElements);
    METHODS(c, Choose, OpenBuyBoosterWindow);
}

// The lock is tested first, so even a request to buy gets just the info window. With none in stock
// a press means buying; otherwise it switches the choice on or off.
void UIBuyBoostersPanel::OnBoosterButtonClick(BoosterType type, bool buy) {
    if (Game()->IsBoosterLocked(type)) return Windows()->GetWindow("BoosterInfoDialog")->Open({}, {type});
    if (buy || Game()->GetBoosterCount(type) < 1) return OpenBuyBoosterWindow(type);
    if (Game()->IsBoosterSelected(type))
        Game()->DeselectBooster(type);
    else
        Game()->SelectBooster(type);
    UpdateBoosters();
}

void UIBuyBoostersPanel::OpenBuyBoosterWindow(BoosterType type) {
    const PopupCallback onClose(
        this, [this, type](PopupCallbackParameters result) { ProcessBuyPopupCallback(type, result); });
    Windows()
        ->GetWindow("BuyBoosterDialog")
        ->Open(onClose, {type, ResourceManager::GetGameSettings()->GetBoosterPrice(type)});
}

void UIBuyBoostersPanel::ProcessBuyPopupCallback(BoosterType booster, const PopupCallbackParameters& result) {
    // The amount is the callback's custom data, or 1 if it has none. Nothing is bought unless the
    // window was accepted, and a purchase that fails leads to the bank.
    if (result.CallbackType == PopupCallbackType::Accepted && !Game()->TryBuyBoosters(booster, result.CustomData.Or(1)))
        Windows()->GetWindow(UIConstants::DIALOG_BANK)->Open();
    UpdateBoosters();
}

void UIBuyBoostersPanel::UpdateBoosters() {
    for (const Ref<UIBoosterElement>& element : boosterElements) element->UpdateElement();
}

// Null if the row has no element of this type.
Ref<UIBoosterElement> UIBuyBoostersPanel::GetBoosterElementByType(BoosterType type) const {
    const auto found =
        std::ranges::find(boosterElements, type, [](const auto& element) { return element->boosterType; });
    return found == boosterElements.end() ? nullptr : *found;
}

// ---- The windows

void BuyBoosterDialog::Describe(ClassInfo<BuyBoosterDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, boosterIcon, CoinsCount, counterTextElement);
    METHODS(c, AddBooster, SubstractBooster, ButtonBuyAction, ButtonCloseAction);
}

void BuyBoosterDialog::OnOpen(const Params& param) {
    ShowBooster(param, *boosterIcon);
    // The price has to be in place before SetAmount, which shows the total.
    coinsPerBooster = param.Or(1, 0);
    SetAmount(1);
}

void BuyBoosterDialog::SetAmount(int amount) {
    // Keeps the amount from 1 to 99, whatever the buttons ask: at 99, one more stays 99. At 30
    // coins each, 3 boosters make a total of 90.
    currentAmount = std::clamp(amount, 1, 99);
    counterTextElement->SetText(engine::AmountText(currentAmount));
    CoinsCount->SetText(engine::AmountText(TotalPrice()));
}

void BoosterUnlockedDialog::Describe(ClassInfo<BoosterUnlockedDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, boosterIcon, boosterName);
}

void BoosterUnlockedDialog::OnOpen(const Params& param) {
    const std::optional<RewardType> reward = RewardTypeOf(ShowBooster(param, *boosterIcon));
    boosterName->SetText(reward ? RewardName(*reward) : "");
}

void BoosterInfoDialog::Describe(ClassInfo<BoosterInfoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, boosterIcon, infoText, textKey);
}

void BoosterInfoDialog::OnOpen(const Params& param) {
    const int level = ResourceManager::GetGameSettings()->GetBoosterMinMatch3Level(ShowBooster(param, *boosterIcon));
    infoText->SetText(engine::Format(Language::Get(textKey, "Match3"), level));
}
