/*
 * Fills the subscription window anew each time it opens. Opening empties both containers and then,
 * if subscription data can be reached, copies one info panel and the purchase buttons from
 * templates named by the events themselves. The drawing methods follow the data pointer without a
 * check, so OnOpen's test has to come first.
 */
#include "shop/bank/subscription_main_dialog.h"

#include "core/game/game_controller.h"
#include "engine/scene/layout.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "ui/windows/ui_main_controller.h"

void SubscriptionMainDialog::Describe(ClassInfo<SubscriptionMainDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _infoTransform, _buttonTransform);
}

void SubscriptionMainDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The loop relies on DestroyNow taking the child out of its parent at once; a delayed removal
    // would keep it running.
    for (const Ref<SceneObject>& part : {_infoTransform, _buttonTransform})
        while (part->ChildCount()) part->Child(0).DestroyNow();
    if (Game() && Game()->SpecialEvents() && Game()->SpecialEvents()->subscriptions) DrawView();
}

void SubscriptionMainDialog::DrawView() {
    DrawInfo();
    DrawPurchaseButton();
}

void SubscriptionMainDialog::DrawInfo() {
    const SubscriptionSettings& sold = *Game()->SpecialEvents()->subscriptions;
    // The active subscription wins, else the first on the list; with neither, this is null and
    // nothing is drawn.
    const Shared<SubscriptionEvent> shown = sold.Active() || sold.items.empty() ? sold.Active() : sold.items.front();
    if (shown && shown->ReferenceForTitle.GetSource()) shown->ReferenceForTitle.GetSource()->Make(_infoTransform.Get());
}

void SubscriptionMainDialog::DrawPurchaseButton() {
    _purchaseButtons.clear();
    for (const Shared<SubscriptionEvent>& event : Game()->SpecialEvents()->subscriptions->items) {
        const auto source = event->ReferenceForButton.GetSource();
        // An event without a button template gets no button, so indices here needn't match those
        // in items.
        if (!source) continue;
        _purchaseButtons.push_back(Clone(*source, _buttonTransform.Get()));
        _purchaseButtons.back()->InitView(event);
    }
    UpdateViewForPurchaseButton();
}

void Core::GameSubscription::BoxSubscriptionImp::DoReceive() {
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::SubscriptionPurchase));
}
