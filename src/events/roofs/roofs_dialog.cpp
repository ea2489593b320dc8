/*
 * Shows the current board of the roofs event and plays each throw on it. UpdateView brings
 * everything in line with the event's state: the board first, then its stages and dice, then the
 * player's place. Walk replays a throw whose outcome the event already holds, moving position cell
 * by cell, then shows the prizes and, after a finish, changes the board under the cover. The
 * stages belong to the board's objects and are gathered anew with each board.
 */
#include "events/roofs/roofs_dialog.h"

#include "analytics/builders/boards.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "economy/products/product_sources.h"
#include "engine/scene/layout.h"
#include "shop/offers/show_offer_controller.h"
#include "ui/popups/tooltips.h"
#include "ui/windows/ui_main_controller.h"

void VorudUruzadeDialog::Describe(ClassInfo<VorudUruzadeDialog>& c) {
    c.Base<BoardEventDialog>();
    FIELDS(c, fueFirefly, boards, boardRoot, boardIndexText, timerResultText, cover, coverBoardTrigger, coveredAfter,
           cellColorDelay, afterColoredPathDelay, climbSeconds);
    METHODS(c, InfoButtonClick);
}

void VorudUruzadeDialog::OnOpen(const Params& param) {
    BoardEventDialog::OnOpen(param);
    UpdateView();
    player->SetDefaultIdle();
}

// Who closes it when nothing can be thrown any more has finished.
void VorudUruzadeDialog::Close() {
    BoardEventDialog::Close();
    AudioManager::Instance()->PlayUISound("dice_close", 1);
    // Runs after the base has closed the window, and only if there is an event at all.
    if (m_SpecialEvent && !Cat().IsAvailable()) Cat().ProcessCompleteFromMainDialog();
}

void VorudUruzadeDialog::OnInfoClick() { Cat().ShowInfoPopup(); }

void VorudUruzadeDialog::InfoButtonClick() {
    const std::vector<Products::Product> treasure =
        Products::PayForPlenty(Roofs()->GetKingdomConfig(boardIndex).reward);
    const Ref<engine::RectTransform> chest = boardRoot->Find("treasure")->Get<engine::RectTransform>();
    // A board without a treasure opens no window.
    if (!treasure.empty()) Windows()->GetWindow("DetailRewardDialog")->Open({}, {treasure, chest});
}

void VorudUruzadeDialog::StartTimer() {
    // UpdateTimerText swaps these two when time runs out, so a new start has to swap them back.
    timerTextElement->Object().SetActive(true);
    timerResultText->Object().SetActive(false);
    BoardEventDialog::StartTimer();
}

// The last day is only for throwing.
void VorudUruzadeDialog::UpdateTimerText() {
    if (GetSecondsLeft() > 0) return BoardEventDialog::UpdateTimerText();
    timerUpdater->StopUpdater();
    timerTextElement->Object().SetActive(false);
    timerResultText->Object().SetActive(true);
}

void VorudUruzadeDialog::TrackSimpleWindowOpen() { AnalyticsUtils::TrackRoofsWindow(Cat(), "VorudUruzadeDialog"); }

// ---- The board

void VorudUruzadeDialog::ShowBoard(int index) {
    // Stores the new index and compares the old one in one go. The same board again changes
    // nothing, which lets UpdateView be called freely.
    if (std::exchange(boardIndex, index) == index) return;
    if (const Ref<SceneObject> before = boardRoot->Find("board")) before->DestroyNow();
    // These pointed into the board just destroyed.
    stages.clear();
    // The layouts repeat when there are more boards than layouts: with 3 of them, index 4 takes
    // layout 1. The list must not be empty.
    const auto* layout = engine::FindAsset<engine::Layout>(boards.at(size_t(index) % boards.size()));
    if (!layout) return;
    const Ref<SceneObject> board = layout->Make(boardRoot.Get());
    board->SetName("board");
    board->SetSiblingIndex(0);
    for (const auto& stage : board->GetAllInChildren<VorudUruzadeStageView>(true)) stages.push_back(stage);
    // The place in this list is the cell's index everywhere else. Names are compared as text,
    // where "10" comes before "2", so numbers in them need the same width.
    std::ranges::sort(stages, {}, [](const auto& stage) { return stage->Object().Name(); });
    boardIndexText->SetText(std::to_string(index + 1) + "/" + std::to_string(Roofs()->BoardCount()));
}

void VorudUruzadeDialog::UpdateView() {
    BoardEventDialog::UpdateView();
    if (!Roofs()) return;
    // Must come before the rest, which works on the stages that it gathers.
    ShowBoard(Roofs()->Board());
    UpdateStages();
    UpdateDice();
    StandOnStage();
}

void VorudUruzadeDialog::StandOnStage() {
    // The list is empty when the layout could not be found.
    if (!stages.empty()) player->Object().SetPosition(stages[size_t(position)]->PlayerTarget());
}

// On an upright screen the ridges lie farther apart, and a device may be turned at any time.
void VorudUruzadeDialog::OnFrame() {
    BoardEventDialog::OnFrame();
    // During a walk the player's place belongs to the movement, and putting it back each frame
    // would undo that.
    if (!IsWalking()) StandOnStage();
}

void VorudUruzadeDialog::UpdateStages() {
    const RollSystem::Way& cells = Roofs()->RollController()->Cells();
    // Goes only as far as both lists reach, in case the board has more or fewer stages than the
    // event has cells.
    for (size_t i = 0; i < std::min(cells.size(), stages.size()); ++i) {
        stages[i]->SetData(*cells[i], 1, std::ranges::count(Roofs()->EarnedCells(), int(i)) > 0);
        // The reward is hidden under the player.
        stages[i]->HideReward(int(i) == position);
    }
}

// The second one comes when it was found.
void VorudUruzadeDialog::UpdateDice() {
    for (size_t i = 0; i < dice.size(); ++i) {
        const bool isThere = int(i) < Roofs()->DiceCount();
        // Only a die that was away makes its entrance; one already lying there is left as it is.
        if (isThere && !dice[i]->Object().IsActiveSelf())
            dice[i]->Come();
        else
            dice[i]->Object().SetActive(isThere);
    }
}

// ---- A throw

std::vector<Products::Product> VorudUruzadeDialog::LastGains() const {
    const CandyThrow& thrown = Roofs()->LastThrow();
    std::vector<Products::Product> gains = thrown.prizes;
    gains.insert(gains.end(), thrown.treasure.begin(), thrown.treasure.end());
    return gains;
}

Routine VorudUruzadeDialog::Walk(RollSystem::RollData roll) {
    // A copy, since the routine pauses many times and the event's last throw may change meanwhile.
    const CandyThrow thrown = Roofs()->LastThrow();
    const int way = roll.WayTaken();
    ThrowDice(roll.moves);
    co_await Seconds(Pace(playerMoveDelay));
    stages[size_t(position)]->HideReward(false);
    for (size_t i = 0; i < roll.path.size(); ++i) {
        const RollSystem::ICell& cell = *roll.path[i];
        const bool isLast = i + 1 == roll.path.size();
        BoardStageView& stage = *stages[size_t(cell.index)];
        // The last cell of the path is where a ladder or gutter ends, and position is still at its
        // other end. From cell 2 with a path of 3, 4, 5, 12 and a way of 7, the player steps to 5,
        // cells 5 to 12 light up, and then it climbs to 12.
        if (isLast && way != 0) {
            co_await ShowWay(position, way);
            player->Move(stage.PlayerTarget(), Pace(climbSeconds), StageDirrection::SIDE_1, true);
            co_await Seconds(Pace(climbSeconds));
            stage.Step();
        } else {
            co_await Step(stage, StageDirrection::SIDE_2, isLast);
        }
        // Moved on only after arriving, because ShowWay starts from it.
        position = cell.index;
    }
    stages[size_t(position)]->HideReward(true);
    co_await ShowPrize("VorudUruzadeBoardRewardDialog", thrown.prizes);
    // The path must hold at least one cell here.
    if (!roll.path.back()->isFinish) co_return;
    co_await ShowPrize("VorudUruzadeTreasureRewardDialog", thrown.treasure);
    co_await CoverBoard();
    // Uses the copied throw, as the event's own board may have moved on: with 5 boards this is
    // true for index 4.
    if (thrown.board + 1 == Roofs()->BoardCount())
        TextTooltipDialog::Explain(boardIndexText->Object(), "Roofs.Again", "Events");
}

// A ladder lights up from its foot, a gutter from its top.
Routine VorudUruzadeDialog::ShowWay(int from, int offset) {
    const int step = offset > 0 ? 1 : -1;
    AudioManager::Instance()->PlayUISound(offset > 0 ? "amazing_pop" : "whoosh", 0.7f);
    // Both ends are lit: from 5 with an offset of -3 these are 5, 4, 3 and 2.
    for (int i = from; i != from + offset + step; i += step) {
        stages[size_t(i)]->SetAnimationTrigger(offset > 0 ? "Green" : "Red");
        co_await Seconds(Pace(cellColorDelay));
    }
    co_await Seconds(Pace(afterColoredPathDelay));
}

// The next board stands there when the clouds open.
Routine VorudUruzadeDialog::CoverBoard() {
    // Without a cover or its animation the length is 0, and the board changes at once with no
    // wait.
    const float length = cover ? cover->Length(coverBoardTrigger) : 0;
    if (length > 0) {
        cover->Stop();
        cover->Play(coverBoardTrigger);
        co_await Seconds(coveredAfter);
    }
    UpdateView();
    // With a length of 2 and coveredAfter at 0.8, the board changes at 0.8 and the remaining 1.2
    // are waited out here.
    if (length > coveredAfter) co_await Seconds(length - coveredAfter);
}

// ---- Who can't pay

// The small parcel of fireflies and the large one take turns.
bool VorudUruzadeDialog::TryShowOffer() { return Game()->ShowOfferController()->ProcessTriggers({OfferTrigger()}); }
std::optional<FUEId> VorudUruzadeDialog::CoinLesson() const {
    // Paying for a throw is taught only from a roll count of 2 on, and while the main flow is
    // available.
    return Cat().MainFlowAvailable() && Cat().RollCount() > 1 ? std::optional(FUEId::DICE_COIN_ROLL_CANDY_KINGDOM)
                                                              : std::nullopt;
}
