/*
 * Fills the day's bar and hands over the presents along it, one at a time. Show counts the day's
 * quests, moves the slider and the marks, then enters GetDayProgressReward, which either brings
 * one due present forward or calls whenFree. A tap grants that present and, once the block has
 * faded, enters the same method again, so the round ends when nothing is due. The saved list of
 * collected ids tells a waiting present from a taken one, and busy keeps the journal from taking
 * touches meanwhile.
 */
#include "journal/quests/day_progress.h"

#include "core/audio/audio_manager.h"
#include "data/language/language.h"
#include "economy/gifts.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/animation/clip_player.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "journal/journal_dialog.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"
#include "ui/popups/tooltips.h"

// None once it is collected, and when content has no such pack.
static Ref<Products::ProductsPack> WaitingPresent(const ProgressReward& reward) {
    if (Contains(Save()->QuestBlock()->dayProgressRewards, reward.sid)) return {};
    const auto pack = engine::AssetStore::Get<Products::ProductsPack>("settings", reward.rewardId);
    // An empty pack counts as none, so whoever gets a pack from here may read products[0]
    // unchecked.
    return pack && !pack->products.empty() ? pack : nullptr;
}

void JournalProgressBarPart::Describe(ClassInfo<JournalProgressBarPart>& c) {
    c.Base<Component>();
    FIELDS(c, defaultObj, reward, passedColor, aheadColor);
    METHODS(c, OnPresentClick);
}

void JournalProgressBarPart::OnPresentClick() {
    TextTooltipDialog::Explain(reward->Object(), "TaskManager.PresentToolTip", "Common");
}

void JournalProgressBarPart::Show(bool isPassed, const Ref<Products::ProductsPack>& present) {
    defaultObj->SetColor(isPassed ? passedColor : aheadColor);
    reward->Object().SetActive(bool(present));
    if (present) reward->SetSprite(RewardPicture(present->products[0].Type(), present->products[0].Count()));
}

void JournalBoosterController::Describe(ClassInfo<JournalBoosterController>& c) {
    c.Base<Component>();
    FIELDS(c, countText);
}

void JournalBoosterController::SetBooster(const Products::ProductsPack& productsPack) {
    int count = 0;
    // Sums across kinds: 2 of one product and 3 of another show as 5.
    for (const Products::Product& product : productsPack.products) count += product.Count();
    countText->SetText(std::to_string(count));
}

// ---- The bar

void DayProgress::Describe(ClassInfo<DayProgress>& c) {
    c.Base<Component>();
    FIELDS(c, currentDayNumber, dayProgressBar, partTemplate, giftButton, getRewardBlock, getRewardCenter,
           tapToCollectButton);
    METHODS(c, CollecDayProgresstReward, OnDayCompleteRewardClick);
}

void DayProgress::Show(Action<> onFree) {
    const QuestSystem& story = *QuestSystem::Instance();
    // Compared before day is overwritten. The same day slides on from the old value, another day
    // jumps, since the old value meant a different set of quests.
    const bool isSameDay = day == story.GetCurrentDay();
    whenFree = std::move(onFree);
    day = story.GetCurrentDay();
    questCount = day ? day->GetQuestsCount([](const Quest& quest) { return !quest.autostart; }) : 0;
    completedCount =
        day ? day->GetQuestsCount([](const Quest& quest) { return !quest.autostart && quest.IsComplete(); }) : 0;
    currentDayNumber->SetText(engine::Format(Language::Get("Journal.Day", "Journal"), story.GetCurrentDayNumber()));
    giftButton->SetActive(story.HasAnyQuest());
    // 2 of 5 quests give 0.4; a day without quests gives 0 instead of a division by zero.
    const float done = questCount ? float(completedCount) / float(questCount) : 0;
    // A slide left from an earlier call would go on overwriting the value set below.
    engine::Tween::Kill(dayProgressBar);
    if (isSameDay)
        engine::Tween::Slide(dayProgressBar, done, 0.5f).Delay(0.3f);
    else
        dayProgressBar->SetValue(done);
    // The marks must be laid out first, because a present comes forward from the position of its
    // mark.
    UpdateParts();
    GetDayProgressReward();
}

void DayProgress::UpdateParts() {
    while (int(parts.size()) < questCount) parts.push_back(Clone(*partTemplate, partTemplate->Object().Parent()));
    // Marks are reused and never removed, so those beyond today's count have to be hidden here.
    for (int i = 0; i < int(parts.size()); ++i) {
        Ref<Products::ProductsPack> present;
        if (day)
            for (const ProgressReward& reward : day->progressRewards)
                if (reward.questNumber == i && !present) present = WaitingPresent(reward);
        // Mark 0 is the bar's very start and shows only when a present waits there.
        parts[i]->Object().SetActive(i < questCount && (i > 0 || present));
        // With 4 quests the marks stand at 0, 0.25, 0.5 and 0.75. The end of the bar has no mark;
        // the gift button serves for it.
        const Vector2 anchor{float(i) / float(std::max(questCount, 1)), 0.5f};
        engine::RectTransform::Of(&parts[i]->Object())->SetAnchors(anchor, anchor);
        // Mark i is reached after i quests, so with 2 complete, marks 0, 1 and 2 are passed.
        parts[i]->Show(i <= completedCount, present);
    }
}

// ---- Presents

// Also one that the player has walked past.
const ProgressReward* DayProgress::DueReward() const {
    if (day)
        for (const ProgressReward& reward : day->progressRewards)
            if (reward.questNumber <= completedCount && WaitingPresent(reward)) return &reward;
    return nullptr;
}

void DayProgress::GetDayProgressReward() {
    using engine::Ease, engine::Tween;
    const ProgressReward* due = DueReward();
    getRewardBlock->SetActive(false);
    if (!due) {
        // Released before the callback, so that this hold no longer blocks the journal when
        // whenFree runs.
        busy.Release();
        return whenFree();
    }
    busy = GetInParents<JournalDialog>()->BlockInput();
    tapToCollectButton->SetActive(false);
    const Vector3 mark =
        due->questNumber < questCount ? parts[due->questNumber]->Object().Position() : giftButton->Position();
    const auto comeForward = [this, mark, products = WaitingPresent(*due)->products] {
        getRewardBlock->SetActive(true);
        AudioManager::Instance()->PlayUISound("amazing_pop", 1);
        for (size_t i = 0; i < products.size(); ++i) {
            const Ref<UIBaseProduct> view = products[i].MakeView(getRewardCenter.Get());
            if (!view) continue;
            rewardViews.push_back(view);
            view->Object().SetPosition(mark);
            // Spreads the views evenly around the centre: two stand at -120 and 120, three at
            // -240, 0 and 240.
            const Vector3 place(240 * (float(i) - float(products.size() - 1) / 2), 0);
            Tween::MoveLocal(&view->Object(), place, 0.5f).Ease(Ease::OutCubic);
            Tween::Scale(&view->Object(), 1.8f, 0.55f).From(Vector3(0.5f, 0.5f, 1)).Ease(Ease::OutBack);
        }
    };
    // The sequence belongs to this component, which lets OnDisabled stop it before the views are
    // made.
    Tween::Sequence().Target(this).Wait(0.85f).Call(this, comeForward).Wait(0.5f).Call(this, [this] {
        tapToCollectButton->SetActive(true);
    });
}

void DayProgress::CollecDayProgresstReward() {
    const ProgressReward* due = DueReward();
    if (!due) return;
    // Hidden at once: a second tap would find the next due reward and grant it before it was
    // shown.
    tapToCollectButton->SetActive(false);
    // Fetched before the id is recorded, since afterwards WaitingPresent returns none for this
    // reward.
    const Ref<Products::ProductsPack> pack = WaitingPresent(*due);
    QuestBlock& saved = *Save()->QuestBlock();
    CreateIfMissing(saved.dayProgressRewards);
    saved.dayProgressRewards->push_back(due->sid);
    Gifts::Give(pack->products, "DayProgress");
    // The list is emptied here, so OnDisabled won't destroy views that are already flying.
    for (const Ref<UIBaseProduct>& view : std::exchange(rewardViews, {})) view->Fly();
    engine::ClipPlayer& block = *getRewardBlock->Get<engine::ClipPlayer>();
    block.Play("FadeOut");
    UpdateParts();
    // The cards take taps as soon as they are in sight, while it still flies.
    engine::Tween::Sequence().Target(this).Wait(block.Length("FadeOut")).Call(this, &DayProgress::GetDayProgressReward);
}

void DayProgress::OnDisabled() {
    // Stopped first, or a pending step could still make views after the cleanup. A present not yet
    // collected stays due and comes forward at the next Show.
    engine::Tween::Kill(this);
    for (const Ref<UIBaseProduct>& view : std::exchange(rewardViews, {}))
        if (view) view->Object().Destroy();
    busy.Release();
}

void DayProgress::OnDayCompleteRewardClick() {
    TextTooltipDialog::Explain(*giftButton, "TaskManager.RewardToolTip", "Common");
    GetInParents<JournalDialog>()->SetScrollValue(1, 1);
}
