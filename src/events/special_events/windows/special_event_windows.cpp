/*
 * Opens windows that send the player on to an event's levels or show a prize won in them. The
 * popup with levels writes the event's type, promo type and level into LevelLoadController, which
 * the box with pictures later reads to find the level just passed. A box gets its prize while it
 * opens, waits until it is completely open, plays the flight once and then closes. As a dialog it
 * is driven from outside: the dialog opens and shows the box, and the box's closing closes the
 * dialog.
 */
#include "events/special_events/windows/special_event_windows.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "devtools/cheats/asleep.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_strip.h"
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "events/special_events/parts/match3_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "location/construction/timer_element.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/match3/match3_block.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void UISpecialEventPopup::Describe(ClassInfo<UISpecialEventPopup>& c) {
    c.Base<SpecialEventDialog>();
    METHODS(c, OnStartLevel);
}

// ---- Levels of its own

void UILevelsEventPopup::Describe(ClassInfo<UILevelsEventPopup>& c) {
    c.Base<UISpecialEventPopup>();
    FIELDS(c, OnMainLogicInit, TestFiedlForREsetData);
    METHODS(c, LoadMatch3, OnCheat);
}

void UILevelsEventPopup::UpdateElements() {
    if (m_SpecialEvent) InitEvent();
}

// Runs at each UpdateElements that has an event, so a refresh chooses the levels anew. The wire
// comes last: what it calls finds the level chosen and the mechanics added. An event without a
// LevelEventPart leaves the former choice as it was.
void UILevelsEventPopup::InitEvent() {
    levelEventPart = m_SpecialEvent->GetPart<LevelEventPart>();
    if (!levelEventPart) return Log::Error(m_SpecialEvent->id + " has no levels");
    const AdditionalMatch3Data& row = levelEventPart->match3Data;
    const auto place = Game()->GetCurrentMatch3TypeByType(Match3Type::Event)->GetMatch3Data(row.type, row.promoType);
    // These three are static, not the window's own, so the choice holds for whoever reads
    // LevelLoadController next.
    LevelLoadController::SetMatch3Type(place->type);
    LevelLoadController::PromoType = place->promoType;
    LevelLoadController::CurrentLevel = place->level;
    levelEventPart->mechanics = AssetBundlesLoader::Instance()->GetBundleAssetByName<Match3Engine::MechanicsSettings>(
        "uibundle", levelEventPart->mechanicsSettingsSO);
    Match3Engine::MechanicsManager::Instance()->AddEventMechanicsSO(levelEventPart->mechanics);
    OnMainLogicInit.Call(*this);
}

void UILevelsEventPopup::LoadMatch3() { Game()->CurrentMatch3Getter()->ShowStartWindow(); }

// The level and the last gift are set to the same number, so that both tell of the same place:
// with 12 in the field, CurrentLevel and lastLevelGift both become 12.
void UILevelsEventPopup::OnCheat() {
    if (!Asleep::isListed) return;
    LevelLoadController::CurrentLevel = TestFiedlForREsetData;
    Save()->SavesData()->match3Block->CleanMatch3Data();
    if (const auto rewards = m_SpecialEvent->GetPart<RewardPart>()) rewards->lastLevelGift = TestFiedlForREsetData;
}

// ---- Over another window

void OverLevelDialog::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) {
    BaseDialogEventDialog::OpenWindow(event, parameters);
    // The dialog can be opened again, and without this its second closing would leave the level's
    // window standing.
    isClosed = false;
}

void OverLevelDialog::Close() {
    // The flag is set before the other window is closed. Should that closing lead back here, the
    // second call skips this step and the two don't call each other without end.
    if (!std::exchange(isClosed, true) && Windows()->IsOpened("Match3LevelDialog"))
        Windows()->GetWindow("Match3LevelDialog")->Close();
    BaseDialogEventDialog::Close();
}

// ---- Inside another window

void UISpecialEventWindow::Describe(ClassInfo<UISpecialEventWindow>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, timer);
    METHODS(c, OnPlayButtonClick);
}

void UISpecialEventWindow::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams&) {
    // While this runs, specialEvent still holds the event of the last opening, or none.
    OpenWindow();
    specialEvent = event;
    if (!timer) return;
    // A window used for a timed event and then for one without an end has to hide the timer again,
    // so both cases set it.
    timer->Object().SetActive(event->IsTimedEvent());
    if (event->IsTimedEvent()) timer->RunTimer(event->EndDate());
}

void UISpecialEventWindow::CloseWindow() {
    UIBaseWindow::CloseWindow();
    if (timer) timer->StopTimer();
}

void UISpecialEventWindow::OnPlayButtonClick() {
    // Closing leaves specialEvent set, so it can still be played on the next line.
    CloseWindow();
    PlayEvent(specialEvent);
}

// ---- A box for so many levels

void UIRewardForNLevelsWindow::Describe(ClassInfo<UIRewardForNLevelsWindow>& c) {
    c.Base<UISpecialEventWindow>();
    FIELDS(c, Reward, animator, animDelay);
}

void UIRewardForNLevelsWindow::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) {
    // Has to come first, since InitReward reads the specialEvent that it sets.
    UISpecialEventWindow::OpenWindow(event, parameters);
    InitReward();
}

// The reward is taken as the window opens, not when the flight ends. An event without a
// RewardEventPart gives an empty prize, and the box still opens and closes.
void UIRewardForNLevelsWindow::InitReward() {
    std::vector<Products::Product> prize;
    if (const auto prizes = specialEvent->GetPart<RewardEventPart>()) {
        const Shared<RewardsList> taken = prizes->TakeReward();
        for (const Shared<BaseReward>& reward : taken->Rewards)
            prize.push_back(Products::Of(reward->ShownType(), reward->ShownAmount()));
    }
    Show(prize);
}

void UIRewardForNLevelsWindow::Show(const std::vector<Products::Product>& prize) {
    Products::ProductsPack pack;
    pack.products = prize;
    if (Reward) Reward->SetData(&pack);
    if (animator) animator->Play("OpenBox");
    // Lets a window that is used again play its flight for the new prize.
    rewardTaken = false;
}

void UIRewardForNLevelsWindow::OnWindowStateChanged() {
    UISpecialEventWindow::OnWindowStateChanged();
    // Other changes of state pass through here too; only the fully open window starts the wait.
    if (IsWindowCompletelyOpen())
        InvokeHelper::Invoke({this, &UIRewardForNLevelsWindow::PlayRewardAnimation}, animDelay);
}

// Comes from the delay after opening or from the escape button, whichever is first; the later call
// finds rewardTaken set and does nothing. With a Reward the window closes when its animation calls
// back, otherwise at once.
void UIRewardForNLevelsWindow::PlayRewardAnimation() {
    if (std::exchange(rewardTaken, true)) return;
    const Action<> close(this, [this] { CloseWindow(); });
    if (Reward)
        Reward->PlayRewardAnimation(*RewardAnimController::Instance(), close);
    else
        close();
}

void UIRewardForNLevelsWindowExtended::Describe(ClassInfo<UIRewardForNLevelsWindowExtended>& c) {
    c.Base<UIRewardForNLevelsWindow>();
    FIELDS(c, CurrentPrize, elementFroPrize);
}

// Takes the place of the base's way, so RewardEventPart isn't asked here. The level looked for is
// the one before the current: with CurrentLevel 6 it is 5, both for the picture and for PayUpTo. A
// level without a picture in the list keeps the sprite that was there.
void UIRewardForNLevelsWindowExtended::InitReward() {
    const int level = LevelLoadController::CurrentLevel - 1;
    const auto prize = std::ranges::find(elementFroPrize, level, &EntityFroPrize::Level);
    if (prize != elementFroPrize.end() && prize->CurrentImage) CurrentPrize->SetSprite(prize->CurrentImage);
    const auto rewards = specialEvent->GetPart<RewardPart>();
    Show(rewards ? rewards->PayUpTo(level) : std::vector<Products::Product>());
}

void RewardForNLevelsDialog::OnCreateDialog() {
    BaseDialogEventDialog::OnCreateDialog();
    box = GetInChildren<UIRewardForNLevelsWindow>(true);
    // The end of the chain: the animation closes the box, and the box then closes this dialog.
    box->OnWindowClosed.Add(this, [this] { Close(); });
}

void RewardForNLevelsDialog::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) {
    BaseDialogEventDialog::OpenWindow(event, parameters);
    box->HideWindowImmediately(); // the box of the last time may still stand there
    box->OpenWindow(event, {});
    box->ShowWindowImmediately();
}
