/*
 * Shows what the presenter would charge now and passes a press on to it as a payment. UpdateView
 * compares the offer with the one on show: a new price is written at once, while another currency
 * first sends the button through Turn. Both ways end in ShowCurrent, which switches the views, the
 * background and the remembered offer. The running turn blocks presses as well as further updates.
 */
#include "events/boards/throws/currency_button.h"

#include "engine/input/hasty_taps.h"
#include "engine/text/amount.h"
#include "persistence/storage_controller.h"

namespace Currency {

void CurrencyButtonView::Describe(ClassInfo<CurrencyButtonView>& c) {
    c.Base<Component>();
    FIELDS(c, rewardType, costText);
}

void CurrencyButtonView::Initialize(int cost) {
    if (costText) costText->SetText(engine::AmountText(cost));
}

void CurrencyButton::Describe(ClassInfo<CurrencyButton>& c) {
    c.Base<Component>();
    FIELDS(c, buttonViews, turnSeconds);
    METHODS(c, ButtonClick);
}

void CurrencyButton::Initialize(const Shared<ISpendCurrencyPresenter>& presenter) {
    spendCurrencyPresenter = presenter;
    isFirstOpenDice = true;
    UpdateView();
}

std::optional<::RewardType> CurrencyButton::GetCurrentCurrencyType() const {
    return current ? std::optional(current->rewardType) : std::nullopt;
}

// What is paid and what the throw brings is one save.
void CurrencyButton::ButtonClick() {
    if (!spendCurrencyPresenter || turning.IsAlive() || !OnCanSpendCurrency.Ask(true)) return;
    const Hold together = Save()->SaveTogether();
    spendCurrencyPresenter->TrySpend(
        {this, [this](bool isPaid, ::RewardType type) { OnButtonClick.Raise(isPaid, type); }});
}

void CurrencyButton::UpdateView() {
    const auto now = spendCurrencyPresenter ? spendCurrencyPresenter->GetCurrent() : std::nullopt;
    // An update during a turn is dropped. ShowCurrent asks the presenter again half-way, so what
    // changes before that is still shown; a later change waits for the next call.
    if (!now || turning.IsAlive()) return;
    const bool isOther = !current || current->rewardType != now->rewardType;
    // The first look, and a change while the button is inactive, are shown without turning.
    if (isOther && !std::exchange(isFirstOpenDice, false) && IsActive()) return Turn();
    isFirstOpenDice = false;
    ShowCurrent();
}

// Over its edge, where the other look begins. Its width stays, and says how large it is: more on upright screens.
void CurrencyButton::Turn() {
    using engine::Ease, engine::Tween;
    // The turn alters only the height, so the width still tells the full size.
    const float size = Object().LocalScale().x;
    turning = Tween::Sequence();
    turning.Append(Tween::Scale(&Object(), {size, 0, 1}, turnSeconds / 2).Ease(Ease::InQuad));
    turning.Call(this, &CurrencyButton::ShowCurrent);
    turning.Append(Tween::Scale(&Object(), {size, size, 1}, turnSeconds / 2).Ease(Ease::OutBack));
    turning.Target(this);
}

void CurrencyButton::ShowCurrent() {
    const auto now = spendCurrencyPresenter->GetCurrent();
    if (!now) return;
    const bool hadOther = current.has_value(), isOther = !hadOther || current->rewardType != now->rewardType;
    // Set before the event below, so that listeners who ask for the current type get the new one.
    current = now;
    for (const Ref<CurrencyButtonView>& view : Object().GetAllInChildren<CurrencyButtonView>(true)) {
        view->Object().SetActive(view->rewardType == now->rewardType);
        if (view->Object().IsActiveSelf()) view->Initialize(now->cost);
    }
    for (const ButtonView& view : buttonViews)
        if (const auto ground = Get<engine::Image>(); ground && view.rewardType == now->rewardType)
            ground->SetSprite(view.buttonBgSprite);
    // Not at the first showing: no press can have been meant for another currency then.
    if (isOther && hadOther && now->rewardType == ::RewardType::Coins) engine::HastyTaps::MeansSomethingElse(Object());
    if (isOther) OnCurrencyViewChange.Raise(now->rewardType);
}

// Grey, but it still answers: who can't pay is told what he lacks.
void CurrencyButton::SetButtonActive(bool active) {
    if (const auto ground = Get<engine::Image>()) ground->SetColor(active ? Color() : Color::Hex(0xb9b3c8));
}

void CurrencyButton::OnDisabled() {
    // A turn cut short may leave the button at any height, even flat, so the height is taken from
    // the width again. If the new look was not reached, the next UpdateView shows it directly, as
    // OnEnabled sets isFirstOpenDice.
    turning.Kill();
    const float size = Object().LocalScale().x;
    Object().SetLocalScale({size, size, 1});
}

} // namespace Currency
