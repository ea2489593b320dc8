/*
 * Grants products and shows them in a reward window, as two separate steps, so that a caller can
 * grant, show, or do both in that order.
 */
#include "economy/gifts.h"

#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void Gifts::Give(const std::vector<Products::Product>& products, const RewardSource& source) {
    {
        // The inner braces end this hold before SaveAll and the analytics run.
        const Hold together = Save()->SaveTogether();
        Products::UseAll(products);
    }
    Save()->SaveAll();
    AnalyticsUtils::TrackRewards(products, source);
}

void Gifts::Give(const std::vector<Products::Product>& products, const RewardSource& source, Show how) {
    Give(products, source);
    Present(products, std::move(how));
}

Ref<BaseDialog> Gifts::Present(const std::vector<Products::Product>& products, Show how) {
    const Ref<BaseDialog> window = Windows()->GetWindow(how.window);
    // Without the window nothing is shown, and neither `closed` nor `done` is called from here.
    if (!window) return {};
    if (!how.data) how.data = MakeShared<RewardDialogData>();
    how.data->products = products;
    how.data->OnRewardProcessDone = std::move(how.done);
    if (how.inTurn)
        window->OpenInQueue(std::move(how.closed), {how.data});
    else
        window->Open(std::move(how.closed), {how.data});
    return window;
}

Ref<BaseDialog> Gifts::Owe(const std::vector<Products::Product>& products, Action<> pay, Show how) {
    if (!how.data) how.data = MakeShared<RewardDialogData>();
    how.data->useProduct = true;
    const std::string id = how.window;
    // Takes the place of the caller's `closed`. The payment is attached only once that callback
    // runs, and waits for the complete close.
    how.closed = [id, pay](PopupCallbackParameters) { Windows()->GetWindow(id)->OnDialogCompletelyClose.Add(pay); };
    return Present(products, std::move(how));
}
