/*
 * Shows products as views in two rows, lets them drop in, and on collecting flies them off before
 * or while the window closes. OnOpen resets what an earlier opening left, takes the data, spawns
 * the views and calls Present, which subclasses use to delay the drop. ProcessReward, from a tap
 * or the timer, starts the flights, and the last landing reaches LastItemSend. Flights can outlive
 * the window or its data, so isSending, rewardDialogData and owedDone together decide who finishes
 * up.
 */
#include "economy/windows/reward_dialog.h"

#include "economy/flights/flight_elements.h"
#include "economy/flights/flight_space.h"
#include "economy/gifts.h"
#include "economy/products/product_sources.h"
#include "economy/rewards/base_reward.h"
#include "economy/views/product_view_kinds.h"
#include "engine/animation/tweens.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "persistence/storage_controller.h"

static constexpr float DropInterval = 0.2f, SendInterval = 0.16f;

void RewardDialog::Describe(ClassInfo<RewardDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, uiBoosterRewardMouldGetter, layoutContainer, layoutContainer2, autoCloseTime, closeAfterSend);
    METHODS(c, ProcessReward, MakeRoom);
}

// ---- Showing

// Twenty coins are no feast.
static bool IsWorthCheering(const std::vector<Products::Product>& products) {
    constexpr int Feast = 100, Helper = 40; // in coins, more or less
    int worth = 0;
    for (const Products::Product& product : products) {
        if (!product.Source()) continue;
        const bool isSmall = product.Type() == RewardType::Coins || product.Type() == RewardType::Energy;
        // Anything but coins, energy and boosters is worth cheering by itself. Otherwise 60 coins
        // and one booster reach 100, while two boosters make only 80.
        if (!isSmall && BoosterOf(product.Type()) == BoosterType::None) return true;
        worth += product.Count() * (isSmall ? 1 : Helper);
    }
    return worth >= Feast;
}

void RewardDialog::OpenInQueue(PopupCallback onClose, Params param) {
    ForceOpenInQueue(std::move(onClose), std::move(param));
}

void RewardDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // It may be opened again before it was done.
    show.Kill();
    isSending = false;
    // The callback still owed from an earlier opening is taken out here and called at the very
    // end, when the new opening is set up.
    const Action<> owedBefore = std::exchange(owedDone, {});
    DestroyPrevElements();
    for (const Ref<engine::Tweens>& part : Object().GetAllInChildren<engine::Tweens>(true))
        for (const engine::Tween& tween : part->All("send")) tween.Rewind();
    Object().GetOrAdd<engine::CanvasGroup>()->SetBlocksTouches(true);

    InitDialog(param);
    owedDone = rewardDialogData->OnRewardProcessDone;
    const std::vector<Products::Product>& products = rewardDialogData->products;
    if (RaisesCounters()) counters.Raise(products, !rewardDialogData->useProduct);
    SpawnProducts();
    if (const Ref<SceneObject> confetti = Object().FindBelow("confetti"))
        confetti->SetActive(products.empty() || IsWorthCheering(products));
    Present();
    SetTime();
    if (show.IsAlive()) FlightSpace::Sound("dice_collect_reward"); // else a box opens first, and has a sound of its own
    owedBefore();
}

void RewardDialog::InitDialog(const Params& param) {
    rewardDialogData = param.SharedObject<RewardDialogData>(0);
    // Empty data stands in for a missing parameter, so the later steps needn't check for null.
    if (!rewardDialogData) rewardDialogData = MakeShared<RewardDialogData>();
}

void RewardDialog::DestroyPrevElements() {
    uiProducts.clear();
    for (const Ref<SceneObject>& row : {layoutContainer, layoutContainer2})
        while (row->ChildCount()) row->Child(0).DestroyNow();
}

void RewardDialog::SpawnProducts() {
    const std::vector<Products::Product>& products = rewardDialogData->products;
    // Four products stand 2 and 2, five stand 3 and 2. The limit counts all products, but the rows
    // fill by views made, so skipped products leave no gap.
    const size_t inFirstRow = products.size() <= 4 ? 2 : 3;
    for (const Products::Product& product : products) {
        if (!product.Source()) continue;
        const Ref<UIBaseProduct> mould = uiBoosterRewardMouldGetter
                                             ? uiBoosterRewardMouldGetter->GetUiPrefab(product.Source()->Id())
                                             : product.Source()->GetUI();
        if (!mould) continue;
        const Ref<SceneObject>& row = uiProducts.size() < inFirstRow ? layoutContainer : layoutContainer2;
        uiProducts.push_back(mould->CopyFor(product, row.Get()));
        if (const Ref<IUIFlightElement> element = uiProducts.back()->Get<IUIFlightElement>()) element->Show();
    }
    FitRows();
}

// Many things stand smaller.
void RewardDialog::FitRows() const {
    for (const Ref<SceneObject>& row : {layoutContainer, layoutContainer2}) {
        const Ref<engine::LayoutGroup> layout = row->Get<engine::LayoutGroup>();
        if (!layout) continue;
        const float room = row->Get<engine::RectTransform>()->Width();
        // A row that prefers 500 in a room of 400 gets a scale of 0.8. Rows that fit aren't
        // enlarged, and the 1 keeps the divisor above zero.
        const float scale = room / std::max({layout->PreferredSize(0).x, room, 1.f});
        row->SetLocalScale({scale, scale, 1});
        layout->Rebuild();
    }
}

void RewardDialog::DropProducts(float delay) {
    show = FlightSpace::Hurriable(engine::Tween::Sequence());
    for (const Ref<UIBaseProduct>& view : uiProducts) {
        // All drops are inserted at 0 and differ by their own delay: 0, 0.2 and 0.4 s for three
        // views.
        show.Insert(0, view->Drop(delay));
        delay += DropInterval;
    }
}

// ---- Collecting

void RewardDialog::OnFrame() {
    if (std::exchange(isTurned, false)) FitRows();
    if (State() == DialogState::Open && Clock::Now() > timeToCloseDialog) ProcessReward();
}

void RewardDialog::ProcessReward() {
    // A second tap while the products fly must not send them again.
    if (!IsOpened() || isSending) return;
    if (!rewardDialogData->useFlightAnimation || uiProducts.empty()) return Close();
    const bool closesNow = !closeAfterSend;
    SendElements();
    ActionSendElements();
    // If everything lands at once, LastItemSend has already closed the window, hence the second
    // check.
    if (closesNow && IsOpened()) Close();
}

// Endless energy runs from the moment when it was given. Here it gets back what went by until it was collected, also
// while the machine slept.
static void GiveBackTime(const RewardDialogData& data) {
    const int waited = int(Clock::RealNow() - data.givenAt);
    // Products that are yet to be used have lost no time.
    if (data.useProduct || waited < 1) return;
    for (const Products::Product& product : data.products)
        if (product.Source().As<Products::InfinityEnergySource>())
            product.Clone(std::min(waited, product.Count())).Use();
}

void RewardDialog::SendElements() {
    isSending = true;
    GiveBackTime(*rewardDialogData);
    // The drop is finished first, so that it doesn't compete with the flights for the same views.
    show.Complete();
    // The callbacks share one count, which lives as long as any of them does.
    const auto flying = MakeShared<size_t>(uiProducts.size());
    const Action<> landed(this, [this, flying, data = rewardDialogData] {
        if (--*flying > 0) return;
        // If the window was opened again meanwhile, only the old data is told, and the new opening
        // is left alone.
        if (data == rewardDialogData && isSending)
            LastItemSend();
        else
            data->OnLastProductEndFlyght();
    });
    if (!closeAfterSend) {
        // A landing may close or reopen the window and so change uiProducts; the loop runs over a
        // copy.
        for (const Ref<UIBaseProduct>& view : std::vector(uiProducts)) {
            // A view that is gone still counts as landed, or the count would never reach zero.
            if (view)
                view->Fly(landed);
            else
                landed();
        }
        return;
    }
    show = FlightSpace::Hurriable(engine::Tween::Sequence());
    // Three views leave at 0, 0.16 and 0.32 s, and the "send" tweens follow at 0.48 s.
    for (const Ref<UIBaseProduct>& view : uiProducts)
        show.Call([view, landed] {
                if (view)
                    view->Fly(landed);
                else
                    landed();
            })
            .Wait(SendInterval);
    // The garden comes back into view while they fly.
    show.Call(this, [this] {
        for (const Ref<engine::Tweens>& part : Object().GetAllInChildren<engine::Tweens>())
            if (part->Has("send")) part->Restart("send");
    });
}

void RewardDialog::MakeRoom() { Object().Get<engine::CanvasGroup>()->SetBlocksTouches(false); }

void RewardDialog::LastItemSend() {
    // The data's callback may reopen this window with other data; the comparison below keeps that
    // opening from being closed.
    const Shared<RewardDialogData> data = rewardDialogData;
    isSending = false;
    if (IsClosed()) std::exchange(owedDone, {})();
    data->OnLastProductEndFlyght();
    if (IsOpened() && data == rewardDialogData) Close();
}

// ---- Closing

void RewardDialog::ActionCloseDialog() {
    OnLeaving();
    BaseDialog::ActionCloseDialog();
}

void RewardDialog::ActionCloseDialogImmediately() {
    OnLeaving();
    BaseDialog::ActionCloseDialogImmediately();
}

void RewardDialog::RemovedFromActiveAction() {
    // While products still fly, LastItemSend makes this call instead. The exchange ensures that it
    // happens once.
    if (!isSending) std::exchange(owedDone, {})();
}

// ---- What was made

void UICraftedBoostersPopUp::SetData(const std::vector<Shared<BaseReward>>& rewards) {
    std::vector<Products::Product> boosters;
    for (const Shared<BaseReward>& reward : rewards)
        boosters.push_back(Products::Of(reward->GetRewardType(), reward->GetAmount()));
    // The boosters are granted before their window is queued, so the grant doesn't wait for it to
    // be shown.
    Products::UseAll(boosters);
    Gifts::Present(boosters, {.window = nameId, .inTurn = true});
}
