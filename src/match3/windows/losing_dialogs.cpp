/*
 * Runs the windows in which a level may be lost, and the offer to try again. Three of them share
 * LevelAtStakeDialog: Play carries on with the level, while Close asks the task logic and comes to
 * the window's own Exit. Exit reports to the analytics, calls Lose, which ends and saves the level
 * as lost, and then offers another try or leaves. TryLevelAgainDialog comes after the loss: it
 * restarts the level, sends a player without lives to get more, or quits.
 */
#include "match3/windows/losing_dialogs.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/special_events/parts/match3_parts.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "match3/statistics/level_analytics.h"
#include "match3/windows/booster_dialogs.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "tutorial/steps/step_tutorials.h"
#include "ui/loading/blackout_screen.h"
#include "ui/ui_constants.h"

using Match3Engine::CollectingProgressData;
using Match3Engine::Logic;

static void OfferAnotherTry(bool hasCostEnergy = true) {
    const auto window = Windows()->GetWindow<TryLevelAgainDialog>("TryLevelAgainDialog");
    // Has to be set before Open, because OnOpen picks picture and text by it. Open without
    // parameters also marks the loss as fresh, so that the window plays its sound.
    window->hasCostEnergy = hasCostEnergy;
    window->Open();
}

// Called after Lose, so it goes by the lives that are left then. With none left, and no endless
// ones, the player is taken out of the level.
static void TryAgainOrLeave() {
    const LivesController& lives = *LivesController::Instance();
    if (lives.IsInfiniteLives() || lives.GetLivesAmount() > 0)
        OfferAnotherTry();
    else
        Game()->CurrentMatch3Getter()->QuitMatch3Level();
}

void UIBoosterInFail::Describe(ClassInfo<UIBoosterInFail>& c) {
    c.Base<Component>();
    FIELDS(c, Label, Image);
}

// ---- What they share

void LevelAtStakeDialog::Describe(ClassInfo<LevelAtStakeDialog>& c) {
    c.Base<ComplexityDialog>();
    FIELDS(c, TaskItemsContainer, TaskItemTemplate);
    METHODS(c, ButtonPlayAction, ButtonCloseAction);
}

void LevelAtStakeDialog::ShowGoals(int CollectingProgressData::*counted) {
    Hud()->ShowInventory();
    Hud()->HideHUD();
    UICollectTaskInfo::List(*TaskItemTemplate, *TaskItemsContainer, Logic()->GoalsAsSeen(), counted);
    Reskin();
}

void LevelAtStakeDialog::Sigh() {
    AudioAssistant::Instance()->FadeMusic(3, 0.5f, 3);
    ShotSound("StepsOver");
    AudioManager::Instance()->PlayDefaultUISound(AudioClipType::GirlLose);
}

bool LevelAtStakeDialog::Pay(int price) {
    // A price of 0 or less counts as paid and no coins are asked for. When spending fails, the
    // bank is opened and false returned, so callers keep their window and the player can press
    // again.
    if (price <= 0 || Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(price, false, true)) return true;
    Windows()->GetWindow(UIConstants::DIALOG_BANK)->Open();
    return false;
}

void LevelAtStakeDialog::ButtonCloseAction() {
    if (!IsOpened()) return;
    const Action<> exit(this, &LevelAtStakeDialog::Exit);
    // The handler gets the same exit for both of its arguments, so whichever it calls, Exit
    // follows. The window stays open until then, as Lose is what closes it.
    EventManager::CallFirst<Match3Engine::IMatch3TaskLogicHandler>(
        [&](auto& logic) { logic.TryExitFromLevel(exit, exit); });
}

void LevelAtStakeDialog::Lose(std::string_view reason) {
    Close();
    LevelLoadController::Instance()->OnLevelEnd(false);
    Match3Engine::Session()->EndSession();
    Game()->CurrentMatch3Getter()->LoseMatch3Level(reason);
    // The save comes last, so that it holds the outcome of all the steps before.
    Save()->SaveAll(true);
}

// ---- Out of moves

void OutOfMovesDialog::Describe(ClassInfo<OutOfMovesDialog>& c) {
    c.Base<LevelAtStakeDialog>();
    FIELDS(c, CoinsCount, MovesInBonusCount, freeMovesInBonusCount, BoostersContainer, BoosterPrefab, Plus,
           PurchaseButton, FreeButton, freeMoves, defaultMoves, FueTextKey, BombIcon, DynamiteIcon, WarheadsIcon,
           LightningIcon, HammerIcon);
    FIELDS(c, priceCoin, giftBox, headline);
    METHODS(c, FreeButtonAction);
}

// True if at most 2 pieces are missing, or at most a fifth of all that was needed. Goals of 20 and
// 10 with 17 and 8 collected lack 5 of 30, and 5 * 5 <= 30 holds; with 7 missing, 35 is too much.
// False without a running logic.
bool OutOfMovesDialog::IsAlmostDone() {
    if (!Logic()) return false;
    int needed = 0, missing = 0;
    for (const CollectingProgressData& goal : Logic()->GoalsAsSeen()) {
        needed += goal.need;
        // A goal with more than it needs counts as 0, so that it can't make up for another one.
        missing += std::max(goal.need - goal.collected, 0);
    }
    return missing <= 2 || missing * 5 <= needed;
}

void OutOfMovesDialog::OnOpen(const Params& param) {
    Sigh();
    headline->SetText(Language::Get(IsAlmostDone() ? "OutOfMoves.Title" : "OutOfMoves.Far", "Match3"));
    SetData(param.Or(1, 0));
    // Comes after SetData, since in this mode it puts a text where SetData has written the price.
    SetFUEMode(param.Or(0, false));
    if (PurchaseButton->IsActiveSelf()) Match3Engine::Session()->StartCustom("Refill");
}

void OutOfMovesDialog::SetData(int failNumber) {
    ShowGoals(&CollectingProgressData::collected);
    EventManager::CallFirst<IFreeMoves>([](auto& perk) { perk.TryChangeValue(); });
    const std::vector<GameSettings::DealForFail>& deals = ResourceManager::GetGameSettings()->FailMoveSO()->Items;
    // A list with a single deal means that the moves are free. This hides the purchase button, and
    // ApplyDeal takes no coins while that button is hidden.
    const bool isFree = deals.size() == 1;
    // A higher failNumber takes a later deal, up to the last: with 3 deals, 5 gives the one at
    // index 2. An empty list is caught first, as it has no last index to clamp to.
    actualDeal =
        deals.empty() ? GameSettings::DealForFail() : deals[size_t(std::clamp(failNumber, 0, int(deals.size()) - 1))];
    defaultMoves->SetActive(!isFree);
    PurchaseButton->SetActive(!isFree && !deals.empty());
    freeMoves->SetActive(isFree);
    FreeButton->SetActive(isFree);
    for (const auto& count : {MovesInBonusCount, freeMovesInBonusCount})
        count->SetText("+" + engine::AmountText(actualDeal.moves));
    CoinsCount->SetText(actualDeal.price > 0 ? engine::AmountText(actualDeal.price) : "");
    ListPowerups();
}

void OutOfMovesDialog::ListPowerups() {
    // Destroyed at once, because ChildCount below would otherwise still count the old entries.
    for (const auto& old : BoostersContainer->GetAllInChildren<UIBoosterInFail>(true)) old->Object().DestroyNow();
    const std::pair<int, Ref<engine::Sprite>> powerups[] = {{actualDeal.BombsCount, BombIcon},
                                                            {actualDeal.DynamiteCount, DynamiteIcon},
                                                            {actualDeal.WarheadsCount, WarheadsIcon},
                                                            {actualDeal.LightningCount, LightningIcon},
                                                            {actualDeal.HammerCount, HammerIcon}};
    for (const auto& [count, icon] : powerups) {
        if (count < 1) continue;
        const Ref<UIBoosterInFail> entry = Clone(*BoosterPrefab, BoostersContainer.Get());
        entry->Object().SetActive(true);
        entry->Image->SetSprite(icon);
        entry->Label->SetText(count > 1 ? engine::AmountText(count) : "");
    }
    for (const auto& part : {Plus, BoostersContainer}) part->SetActive(BoostersContainer->ChildCount() > 0);
}

// In this mode the deal is a gift: ApplyDeal skips the payment, and a gift box and a text stand
// where coin and price were.
void OutOfMovesDialog::SetFUEMode(bool value) {
    fueMode = value;
    priceCoin->SetActive(!value);
    giftBox->SetActive(value);
    if (value) CoinsCount->SetText(Language::Get(FueTextKey, "Common"));
}

// Without moves the level couldn't go on, so the window stays.
bool OutOfMovesDialog::ApplyDeal() {
    // Payment is tested last, so that coins are taken only in an open window with a deal that has
    // moves. Free deals and gifts don't get to Pay at all.
    if (!IsOpened() || actualDeal.moves < 1 || (!fueMode && PurchaseButton->IsActiveSelf() && !Pay(actualDeal.price)))
        return false;
    Match3Engine::ExtraBundle goods;
    goods.MovesCount = actualDeal.moves;
    goods.BombsCount = actualDeal.BombsCount;
    goods.DynamiteCount = actualDeal.DynamiteCount;
    goods.WarheadsCount = actualDeal.WarheadsCount;
    goods.LightningCount = actualDeal.LightningCount;
    goods.HammerCount = actualDeal.HammerCount;
    goods.PackageIndex = actualDeal.PackageIndex;
    Logic()->ApplyGoods(goods);
    Close();
    return true;
}

// Goes by ApplyDeal's answer, so a refused payment isn't reported as a refill.
void OutOfMovesDialog::ButtonPlayAction() {
    if (ApplyDeal()) Logic()->AnalyticsCollector()->OnTurnsRefill();
}

void OutOfMovesDialog::FreeButtonAction() {
    if (ApplyDeal()) EventManager::CallFirst<IFreeMoves>([](auto& perk) { perk.OnUseFreeMoves(); });
}

// Who has let the lesson pass by can leave.
void OutOfMovesDialog::ButtonCloseAction() {
    // Close does nothing while a lesson is active and the window was opened for it; otherwise it
    // takes the common way to Exit.
    if (!fueMode || !Match3Engine::FUEController::IsFueActive()) LevelAtStakeDialog::ButtonCloseAction();
}

void OutOfMovesDialog::Exit() {
    UIBlackoutScreen::PassOver();
    Logic()->AnalyticsCollector()->OnLevelFail();
    // Read before Lose, so that the next window speaks of the lives as they were before the loss.
    const bool hadEnergy = LivesController::Instance()->GetLivesAmount() > 0;
    Lose("window out of moves");
    // Offers the try even without lives, unlike the other exits: the retry button there sends the
    // player to get more.
    OfferAnotherTry(hadEnergy);
}

// ---- The lizard

void LizardRunAwayDialog::Describe(ClassInfo<LizardRunAwayDialog>& c) {
    c.Base<LevelAtStakeDialog>();
    FIELDS(c, CoinsCount);
}

void LizardRunAwayDialog::OnOpen(const Params&) {
    Sigh();
    ShowGoals(&CollectingProgressData::collected);
    CoinsCount->SetText(engine::AmountText(ResourceManager::GetGameSettings()->lostLizardDealPrice));
}

void LizardRunAwayDialog::ButtonPlayAction() {
    // The window is tested before the payment, so a press after it has closed isn't charged. The
    // price is the same setting that OnOpen shows.
    if (!IsOpened() || !Pay(ResourceManager::GetGameSettings()->lostLizardDealPrice)) return;
    Match3Engine::ReturnLizards goods;
    goods.Count = 5;
    Logic()->ApplyGoods(goods);
    Close();
    Logic()->AnalyticsCollector()->OnReturnLizard();
}

void LizardRunAwayDialog::Exit() {
    Logic()->AnalyticsCollector()->OnLevelFail();
    Lose("window lizard run away");
    TryAgainOrLeave();
}

// ---- Leaving

void QuitMatch3Dialog::Describe(ClassInfo<QuitMatch3Dialog>& c) {
    c.Base<LevelAtStakeDialog>();
    FIELDS(c, LabelDescription, goBrokenHeart, goInfiniteLives, fruit, ContentText);
}

void QuitMatch3Dialog::OnOpen(const Params&) {
    const bool isEndless = LivesController::Instance()->IsInfiniteLives();
    const bool costsEnergy = LivesController::Instance()->GetLivesAmount() > 0;
    const std::string words = costsEnergy ? "LevelQuitWindow.Description" : "OutOfMoves.Missing";
    LabelDescription->SetText(isEndless ? "" : Language::Get(words, "Match3"));
    // One of three signs shows: endless lives, a broken heart if there is a life to lose, or the
    // fruit if there is none. With 1 life it is the heart, with 0 the fruit.
    goBrokenHeart->SetActive(!isEndless && costsEnergy);
    goInfiniteLives->SetActive(isEndless);
    fruit->SetActive(!isEndless && !costsEnergy);
    if (ContentText) ContentText->SetActive(LevelLoadController::GetMatch3Type() == Match3Type::Default);
    ShowGoals(&CollectingProgressData::collectedNow);
}

void QuitMatch3Dialog::ButtonPlayAction() {
    if (!IsOpened()) return;
    Match3Engine::Session()->ContinueSession();
    Close();
}

void QuitMatch3Dialog::Exit() {
    Logic()->AnalyticsCollector()->OnLevelQuit();
    Lose("window quit match3 level");
    Match3Engine::Content()->canChangeTaskIcon = true;
    TryAgainOrLeave();
}

// ---- Once more

void TryLevelAgainDialog::Describe(ClassInfo<TryLevelAgainDialog>& c) {
    c.Base<ComplexityDialog>();
    FIELDS(c, levelNum, descriptionText, heartImg, infinityHeartImg, fruit, buyBoostersPanel);
    METHODS(c, ButtonRetryAction, ButtonCloseAction);
}

void TryLevelAgainDialog::OnOpen(const Params& param) {
    // Empty when the window follows a loss. ButtonRetryAction opens it again with one parameter,
    // whose presence alone keeps the sound from being played once more.
    if (param.empty()) {
        AudioAssistant::Instance()->FadeMusic(3, 0.5f, 3);
        ShotSound("YouLose");
    }
    const bool isEndless = LivesController::Instance()->IsInfiniteLives();
    heartImg->SetActive(!isEndless && hasCostEnergy);
    infinityHeartImg->SetActive(isEndless);
    fruit->SetActive(!isEndless && !hasCostEnergy);
    const std::string words = hasCostEnergy ? "TryLevelAgainWindow.Description" : "Hud.Shuffle";
    descriptionText->SetText(isEndless ? "" : Language::Get(words, "Match3"));
    if (buyBoostersPanel) buyBoostersPanel->UpdateBoosters();
    Hud()->HideHUD();
    Hud()->ShowOnlyInventory();
    Game()->CurrentMatch3Getter()->InitView(nullptr, *levelNum, Game()->CurrentMatch3Getter()->GetMatch3Level());
    Reskin();
}

void TryLevelAgainDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::BoostersUpdated && buyBoostersPanel) buyBoostersPanel->UpdateBoosters();
}

void TryLevelAgainDialog::ButtonRetryAction() {
    if (!IsOpened()) return;
    Close();
    const LivesController& lives = *LivesController::Instance();
    // The window is already closed here. It opens again when the player comes back from the popup,
    // and a new press then tests the lives once more.
    if (!lives.IsInfiniteLives() && lives.GetLivesAmount() < 1) {
        const PopupCallback comeBack(this, [this](PopupCallbackParameters result) {
            // With "Skip" he goes to one of the other things that there are to do.
            if (result.CallbackType == PopupCallbackType::Skip) return Leave();
            Open({}, {false});
        });
        return lives.GetMoreLivesPopup()->OpenAsLast(comeBack, {SoftBankState::Energy});
    }
    Game()->CurrentMatch3Getter()->LoadCurrentLevel();
    LevelLoadController::Instance()->ShowLevel();
}

void TryLevelAgainDialog::ButtonCloseAction() {
    if (!IsOpened()) return;
    Close();
    Leave();
}

// Forgets the chosen boosters before quitting. A retry that starts the level doesn't come through
// here, so it doesn't clear the choice made in this window.
void TryLevelAgainDialog::Leave() {
    Game()->ClearSelectedBoosters();
    Game()->CurrentMatch3Getter()->QuitMatch3Level();
}
