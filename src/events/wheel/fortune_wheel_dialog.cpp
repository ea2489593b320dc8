/*
 * Shows the fortune wheel in two places: a window where a turn is bought, spun and its prize
 * presented, and an item in the bank that tells whether a turn waits. A click in the window
 * settles the turn in the helper first, and the disc is then only animated to the sector that was
 * drawn. Once the prize has been presented, LoadData makes a new helper for the next turn. Both
 * views run an updater that compares them with the save, so they follow a wait that ends while
 * they are open.
 */
#include "events/wheel/fortune_wheel_dialog.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/flights/flight_space.h"
#include "economy/gifts.h"
#include "economy/views/product_view.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "network/server/game_server.h"
#include "persistence/storage_controller.h"
#include "shop/purchases/iap_controller.h"
#include "story/quests/quest_system.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

using FortuneWheel::WheelType;

static const FortuneWheelData& SavedWheel() { return *Save()->SavesData()->fortuneWheelData; }
static std::string WheelText(const char* key) { return Language::Get(std::string("FortuneWheel.") + key, "Common"); }

// A free turn is due a second after the wait is over.
static int SecondsToFreeTurn() { return std::max(SavedWheel().GetEndTime() + 1, 0); }

// ---- The wheel

void FortuneWheel::WheelComponent::Describe(ClassInfo<WheelComponent>& c) {
    c.Base<Component>();
    FIELDS(c, disc, slots);
}

void FortuneWheel::WheelComponent::Show(const WheelData& wheel) {
    // Undoes the angle that the last turn left, so that slot 0 is at the top again.
    disc->SetLocalAngles({});
    for (size_t i = 0; i < slots.size(); ++i) {
        while (slots[i]->ChildCount()) slots[i]->Child(0).DestroyNow();
        // Slots beyond the end of the pack, or without any pack, stay empty.
        const auto& pack = wheel.config.productsPack;
        if (pack && i < pack->products.size()) pack->products[i].MakeView(slots[i].Get());
    }
}

void FortuneWheel::WheelComponent::Spin(int sector, Action<> spinEnd) {
    constexpr float Turns = 20, Seconds = 5.9f, OffCentre = 15;
    // The slots lie against the clock and the disc turns the other way, so sector steps bring that
    // slot to the top. With 8 slots, sector 3 needs 7200 + 135 = 7335 degrees, give or take 15.
    // OffCentre has to stay below half a sector, which holds for up to 11 slots.
    const float angle = Turns * 360 + float(sector) * 360 / float(slots.size()) + Random::Range(-OffCentre, OffCentre);
    // A strip of leather slips from peg to peg. While it is fast, not each of them is heard.
    const float peg = 360 / float(slots.size());
    // The half puts the pegs between the slots: with 8 slots the number rises at 22.5 degrees,
    // then at 67.5. Both counters live in the closure, so a new turn starts them afresh.
    const auto turn = [this, peg, passed = 0, heardAt = -1.0](float now) mutable {
        disc->SetLocalAngles({0, 0, -now});
        if (std::exchange(passed, int(now / peg + 0.5f)) == passed || Clock::Now() - heardAt < 0.09) return;
        heardAt = Clock::Now();
        FlightSpace::Sound("peg");
    };
    engine::Tween::Number(0, angle, Seconds, turn).Target(this).Ease(engine::Ease::OutExpo).Then(std::move(spinEnd));
}

// ---- The window

void FortuneWheelDialog::Describe(ClassInfo<FortuneWheelDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, freeWheelComponent, paidWheelComponent, dayLabel, timerLabel, buttonLabel, oddsPrizes, oddsTurns,
           spinButton, closeButton, odds);
    METHODS(c, OnSpinButtonClick);
}

void FortuneWheelDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Goes before LoadData, whose UpdateTimer does nothing while the spin button is hidden.
    SetTurning(false);
    LoadData();
    Object().GetOrAdd<UIUpdater>()->StartUpdater({this, &FortuneWheelDialog::UpdateTimer}, 1);
}

void FortuneWheelDialog::LoadData() {
    // The old helper still has the weights of the turn before, so it is replaced rather than asked
    // again.
    helper = std::make_unique<FortuneWheelWindowHelper>();
    freeWheelComponent->Show(helper->Wheel(WheelType::Free));
    paidWheelComponent->Show(helper->Wheel(WheelType::Paid));
    const int day = Assets::Scripts::Quests::QuestSystem::Instance()->GetCurrentDayNumber();
    dayLabel->SetText(engine::Format(WheelText("Day"), day));
    UpdateView();
}

bool FortuneWheelDialog::IsForSale() const { return shownType == WheelType::Paid && !SavedWheel().fortuneWheelWasPaid; }

void FortuneWheelDialog::UpdateView() {
    shownType = helper->GetWheelType();
    const bool isPaid = shownType == WheelType::Paid;
    // With no turn left, the free wheel is the one on view.
    freeWheelComponent->Object().SetActive(!isPaid);
    paidWheelComponent->Object().SetActive(isPaid);
    odds->SetActive(isPaid);
    if (isPaid) ShowOdds();
    // Null both when there is nothing to pay and when the store has no such product. In the second
    // case the button is switched off below, since a click could not buy anything.
    const Shared<IIapProduct> bought = IsForSale() ? helper->Wheel(shownType).config.GetIapProduct() : nullptr;
    spinButton->SetInteractable(shownType != WheelType::NotAwailable && (!IsForSale() || bought));
    buttonLabel->SetText(bought ? engine::Format(WheelText("SpinFor"), PriceText(*bought)) : WheelText("Spin"));
    UpdateTimer();
}

void FortuneWheelDialog::UpdateTimer() {
    // The save has already moved on to the next turn by now, and a refresh would swap the wheel
    // while it is still moving.
    if (!spinButton->IsActive()) return; // the wheel turns
    // UpdateView calls back here, but it has set shownType by then, so the two do not go round in
    // circles.
    if (shownType != helper->GetWheelType()) return UpdateView();
    const int left = SecondsToFreeTurn();
    timerLabel->SetText(left > 0 ? WheelText("FreeSpinIn") + ": " + DateTimeUtils::GetFormattedString(left) : "");
}

void FortuneWheelDialog::ShowOdds() {
    const FortuneWheel::WheelData& wheel = helper->Wheel(shownType);
    // Weights need not add up to 1. Weights of 1 and 2 give 333 and 667 thousandths after
    // rounding, shown as 33.3 and 66.7. UpdateView comes here only for a paid wheel that can turn,
    // so each weight has its product and at least one is above zero.
    const float all = RandFuncs::Sum(wheel.probabilities);
    std::string prizes, turns;
    for (size_t i = 0; i < wheel.probabilities.size(); ++i) {
        prizes += std::to_string(wheel.config.productsPack->products[i].Count()) + "\n";
        turns += engine::Format("{0}\n", std::round(wheel.probabilities[i] / all * 1000) / 10);
    }
    oddsPrizes->SetText(prizes);
    oddsTurns->SetText(turns);
}

void FortuneWheelDialog::OnSpinButtonClick() {
    if (!IsOpened() || !spinButton->Works()) return;
    if (IsForSale()) {
        // Keeps a second click from starting another purchase. Both ways out of this branch lead
        // to UpdateView, which sets the button anew.
        spinButton->SetInteractable(false);
        const Shared<IIapProduct> bought = helper->Wheel(shownType).config.GetIapProduct();
        if (!IapController::CanBuyNow()) return UpdateView();
        // The result is not looked at, because UpdateView asks the save whether the turn is paid.
        // The player then clicks once more to spin.
        return IapController::Instance()->BuyProductID(
            bought, {this, [this](Shared<IIapProduct>, TXN_RESULT) { UpdateView(); }});
    }
    const auto won = helper->Spin();
    if (!won) return UpdateView();
    // The prize is already granted and saved here. The buttons and the way out stay shut until it
    // has been presented, when the done action in OnSpinEnd opens them again.
    SetTurning(true);
    (won->type == WheelType::Paid ? paidWheelComponent : freeWheelComponent)
        ->Spin(won->sector, {this, [this, product = won->product] { OnSpinEnd(product); }});
}

void FortuneWheelDialog::OnSpinEnd(const Products::Product& product) {
    const Action<> done(this, [this] {
        SetTurning(false);
        LoadData();
    });
    Gifts::Present({product}, {.done = done});
}

void FortuneWheelDialog::SetTurning(bool turning) {
    SetPreventWindowEscape(turning);
    spinButton->Object().SetActive(!turning);
    closeButton->Object().SetActive(!turning);
}

// ---- In the bank

void FortuneWheelBankItem::Describe(ClassInfo<FortuneWheelBankItem>& c) {
    c.Base<Component>();
    FIELDS(c, button, buttonLabel, timerLabel, nowBetterText, freeWheel, paidWheel, arrowPointer);
    METHODS(c, OnClick, ResetFortuneWheel);
}

void FortuneWheelBankItem::OnEnabled() {
    // Used for the text alone; no prize is worked out from it here.
    constexpr int Better = 10; // times what the free wheel gives
    if (nowBetterText) nowBetterText->SetText(engine::Format(WheelText("NowBetter"), Better));
    Object().GetOrAdd<UIUpdater>()->StartUpdater({this, &FortuneWheelBankItem::CheckIconState}, 1);
    CheckIconState();
}

void FortuneWheelBankItem::CheckIconState() {
    // Asks the save only. Whether today has a wheel that can turn is found out by the window's
    // helper.
    const WheelType type = SavedWheel().GetWheelType();
    button->SetInteractable(type != WheelType::NotAwailable);
    buttonLabel->SetText(WheelText(type == WheelType::Paid ? "Spin" : "FreeSpin"));
    freeWheel->SetActive(type != WheelType::Paid);
    paidWheel->SetActive(type == WheelType::Paid);
    arrowPointer->SetActive(type == WheelType::Free);
    const int left = SecondsToFreeTurn();
    timerLabel->SetText(left > 0 ? WheelText("FreeSpinIn") + ": " + DateTimeUtils::GetFormattedString(left) : "");
}

void FortuneWheelBankItem::OnClick() {
    // The callback brings the item up to date after a turn may have been taken in the window.
    if (GameServer::Instance().ReachableAndOnline())
        Windows()->HUDManager->OpenFortuneWheelWindow({this, [this](PopupCallbackParameters) { CheckIconState(); }});
    else
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnection});
}

void FortuneWheelBankItem::ResetFortuneWheel() {
    FortuneWheelController::Made().CheatResetProgress();
    CheckIconState();
}
