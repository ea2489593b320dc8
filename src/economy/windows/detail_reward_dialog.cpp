/*
 * Shows the contents of a present as a row of views in a bubble beside the tapped icon. OnOpen
 * empties the row, finds out which kind of contents the first parameter holds, and fills the row
 * from it. The bubble's width follows from the number of views, so PlaceAt, which needs that
 * width, comes last. OnFrame then closes the window at the next press.
 */
#include "economy/windows/detail_reward_dialog.h"

#include "economy/rewards/rewards_list.h"
#include "economy/views/product_view_kinds.h"
#include "economy/views/reward_views.h"
#include "engine/input/input.h"
#include "events/fair/m3_tournament.h"

void DetailRewardDialog::Describe(ClassInfo<DetailRewardDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rewardsRoot, topScoreText, tail, bg, mouldGetter, elementWidth, nullWidth);
}

void DetailRewardDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The press that opened the bubble may still be reported in this frame; OnFrame ignores it by
    // this number, or the bubble would close at once.
    openedInFrame = Clock::Frame();
    TopScoreSet(false);
    while (rewardsRoot->ChildCount()) rewardsRoot->Child(0).DestroyNow();

    if (const auto* list = param.Object<RewardsList>(0)) {
        ShowRewards(list->Rewards, param.Object<IUiRewardPrefabGetter>(2));
    } else if (const auto* prize = param.Object<M3TournamentReward>(0)) {
        // The temporary list lives until ShowRewards returns, so passing its Rewards by reference
        // is enough.
        ShowRewards(RewardsList(prize->rewards).Rewards, nullptr);
    } else if (const auto* rewards = param.Get<std::vector<Shared<BaseReward>>>(0)) {
        ShowRewards(*rewards, nullptr);
    } else if (const auto* products = param.Get<std::vector<Products::Product>>(0)) {
        for (const Products::Product& product : *products) {
            const Ref<UIBaseProduct> mould = mouldGetter ? mouldGetter->GetUiPrefab(product.Type()) : nullptr;
            if (mould)
                mould->CopyFor(product, rewardsRoot.Get());
            else
                product.MakeView(rewardsRoot.Get());
        }
    }
    // Three views give 40 + 3 * 100 = 340 with the default widths; an empty row gives 40.
    bg->SetWidth(nullWidth + elementWidth * float(rewardsRoot->ChildCount()));
    if (const auto* icon = param.Object<engine::RectTransform>(1)) PlaceAt(*icon, param.Or(2, Vector3()));
}

void DetailRewardDialog::ShowRewards(const std::vector<Shared<BaseReward>>& rewards,
                                     const IUiRewardPrefabGetter* fallback) {
    for (const Shared<BaseReward>& reward : rewards) {
        // The window's own mould comes first, then the caller's getter, then the general reward
        // view. A reward for which all three give nothing is left out.
        if (const Ref<UIBaseProduct> mould = mouldGetter ? mouldGetter->GetUiPrefab(*reward) : nullptr)
            Clone(*mould, rewardsRoot.Get())->ShowKind(reward->ShownType(), reward->ShownAmount());
        else if (const Ref<UiReward> given = fallback ? fallback->GetUiPrefab(*reward) : nullptr)
            Clone(*given, rewardsRoot.Get())->SetReward(reward);
        else if (const Ref<UIRewardProduct> view = UIRewardProduct::Make(rewardsRoot.Get()))
            view->SetRewardByData(reward);
    }
}

// Above the icon if there is room, else below it; never off the screen.
void DetailRewardDialog::PlaceAt(const engine::RectTransform& icon, Vector3 offset) {
    constexpr float Gap = 14, Margin = 10;
    const engine::RectTransform& frame = *Get<engine::RectTransform>();
    const Rect room = frame.LocalRect(), world = icon.WorldRect();
    const Vector2 top = frame.ToLocal({world.Center().x, world.Top()}) + offset.XY();
    const Vector2 bottom = frame.ToLocal({world.Center().x, world.y}) + offset.XY();
    const Vector2 half = bg->Size() / 2;
    // With the room's top at 500 and a bubble 150 high, an icon top at 320 needs 484, within 490,
    // so the bubble goes above. At 330 it needs 494 and goes below.
    const bool above = top.y + Gap + bg->Height() <= room.Top() - Margin;
    // The left limit is applied last, so it wins if the bubble is wider than the room.
    const float x = std::max(std::min(top.x, room.Right() - Margin - half.x), room.x + Margin + half.x);
    bg->Object().SetLocalPosition({x, above ? top.y + Gap + half.y : bottom.y - Gap - half.y});
    // The tail keeps pointing at the icon when the bubble was pushed sideways, but stays 34 short
    // of its ends. The lower bound of 0 keeps the clamp's limits in order for a narrow bubble.
    const float reach = std::max(half.x - 34, 0.f);
    tail->SetLocalPosition({std::clamp(top.x - x, -reach, reach), above ? 9 - half.y : half.y - 4});
    tail->SetLocalScale({1, above ? 1.f : -1.f, 1});
    engine::Tween::Scale(&bg->Object(), 1, 0.18f).From(Vector3(0.7f, 0.7f, 1)).Ease(engine::Ease::OutBack);
}

void DetailRewardDialog::OnFrame() {
    if (engine::Input::Pressed() && Clock::Frame() != openedInFrame) Close();
}
