/*
 * Announces prizes, either in a sentence or as products that fly away, while the granting is done
 * elsewhere. The word window closes on a tap, though its coin form spends the first tap on an
 * effect. PNRewardDialog only turns a list into products and leaves the rest to RewardDialog. The
 * other two hand a pack to their reward view and share one delayed path: wait, play the animation,
 * close when it reports back. That path counts openings, so a late call can't touch a newer one.
 */
#include "economy/windows/small_reward_dialogs.h"

#include "data/language/localization_utils.h"
#include "economy/flights/flight_space.h"
#include "economy/hud_counters.h"
#include "economy/rewards/rewards_list.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_strip.h"
#include "engine/animation/animator.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "journal/roulette/roulette_controller.h"

// ---- A few words

void RewardReceivedDialog::Describe(ClassInfo<RewardReceivedDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleText, rewardText, facebookSet, coinsAddedSet, lifeSet);
    METHODS(c, OnContinueButtonClick);
}

void RewardReceivedDialog::OnOpen(const Params& param) {
    isReceiving = false;
    if (param.size() >= 3) ChangeRewardPopUp(param.Or(0, UIRewardType::Lifes), param.Or(1, 0), param.Or(2, 0));
    // A fourth parameter implies the first three, so the text has just been written anew and the
    // extra line can't pile up over several openings.
    if (const std::string why = param.Or(3, std::string()); !why.empty())
        rewardText->SetText(Language::Get(why, "Common") + "\n" + rewardText->GetText());
}

void RewardReceivedDialog::ChangeRewardPopUp(UIRewardType kind, int coins, int lives) {
    using enum UIRewardType;
    rewardType = kind;
    lifeSet->SetActive(kind == Lifes);
    facebookSet->SetActive(kind == Facebook);
    coinsAddedSet->SetActive(kind == Coins);
    titleText->SetText(Language::Get("RewardTitleText", "Common"));
    if (kind == Lifes)
        rewardText->SetText(LocalizationUtils::GetPluralizedFormat("RewardText.Lifes", "Common", lives));
    else
        rewardText->SetText(
            engine::Format(Language::Get(kind == Coins ? "RewardText.Coins" : "RewardText.Facebook", "Common"), coins));
}

void RewardReceivedDialog::OnContinueButtonClick() {
    if (!IsOpened()) return;
    // With coins the exchange returns false on the first tap, which plays the effect, and true on
    // the second, which closes. The other kinds close at once.
    if (rewardType != UIRewardType::Coins || std::exchange(isReceiving, true)) return Close();
    // The first tap takes the coins.
    FlightSpace::Sound("HO_win_coins_count");
    FlightSpace::ShowEffect("coins", FlightSpace::PlaceOf(coinsAddedSet));
    FlightSpace::Bump(coinsAddedSet);
}

void RewardReceivedDialog::Close() {
    CloseWindow({PopupCallbackType::Accepted, {}});
    RewardAnimController::KillRewardAnimation();
    HudCounters::ShowBalance(HudCounters::Coins);
}

// ---- Prizes that fly

void PNRewardDialog::InitDialog(const Params& param) {
    // Replaced rather than filled, so that products of an earlier opening don't stay in the list;
    // without a list it is simply empty.
    rewardDialogData = MakeShared<RewardDialogData>();
    if (const auto list = param.SharedObject<RewardsList>(0))
        for (const Shared<BaseReward>& won : list->Rewards)
            rewardDialogData->products.push_back(Products::Of(won->ShownType(), won->ShownAmount()));
}

void QuestRewardDialog::Describe(ClassInfo<QuestRewardDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, reward, animDelay);
}

void QuestRewardDialog::Close() {
    BaseDialog::Close();
    RewardAnimController::KillRewardAnimation();
}

void QuestRewardDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    reward->SetData(param.Object<Products::ProductsPack>(0));
    PlayRewardAnimationLater();
}

void QuestRewardDialog::PlayRewardAnimationLater() {
    // IsOpened alone isn't enough: if the window is closed and reopened during the delay, the
    // first call holds 1 while timesOpened is 2, and does nothing.
    const auto isStillOpen = [this, mine = ++timesOpened] { return mine == timesOpened && IsOpened(); };
    const Action<> close(this, [this, isStillOpen] {
        if (isStillOpen()) Close();
    });
    CallLater(animDelay, [=, this] {
        if (isStillOpen()) reward->PlayRewardAnimation(*RewardAnimController::Instance(), close);
    });
}

void RouletteRewardDialog::UIVariants::Describe(ClassInfo<UIVariants>& c) { FIELDS(c, id, sprites); }

void RouletteRewardDialog::Describe(ClassInfo<RouletteRewardDialog>& c) {
    c.Base<QuestRewardDialog>();
    FIELDS(c, animator, images, uiVariants);
}

void RouletteRewardDialog::OnOpen(const Params& param) {
    // Skips QuestRewardDialog::OnOpen, which would read the parameter as a pack and start the
    // delay before the spin is made.
    BaseDialog::OnOpen(param);
    const Roulette* roulette = param.Object<Roulette>(0);
    const RouletteSectorData* won = roulette ? RouletteController::Spin(*roulette) : nullptr;
    Products::ProductsPack prize;
    if (won)
        for (const RewardData& each : won->rewardsData) prize.products.push_back(Products::Of(each.type, each.amount));
    reward->SetData(won ? &prize : nullptr);
    // Without any roulette the window goes on with null data; only a roulette that gives no win
    // closes it here, before an animation is scheduled.
    if (roulette && !won) return CloseImmediately();
    if (roulette) {
        if (animator) animator->Play("OpenBox");
        SetVariant(roulette->id);
    }
    PlayRewardAnimationLater();
}

void RouletteRewardDialog::SetVariant(const std::string& id) {
    const auto variant = std::ranges::find(uiVariants, id, &UIVariants::id);
    if (variant == uiVariants.end()) return;
    // The shorter list decides: with three images and two sprites, the third image keeps its
    // picture.
    for (size_t i = 0; i < std::min(images.size(), variant->sprites.size()); ++i)
        images[i]->SetSprite(variant->sprites[i]);
}
