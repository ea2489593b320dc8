/*
 * Runs the window from which a level is started: it shows the room, its mode, cost, boosters and
 * chest, and takes the player into the level, to a shop or back. OnOpen fetches the selection
 * first, and everything after it draws from that. A tap on play passes the energy tutorial, the
 * energy check and the flight before StartLevel asks for the level itself. isLocked lets one such
 * action run at a time, and keepsBoosters carries the picked boosters over a trip to the energy
 * shop. Booster picks travel from the selector to the booster controller and come back here as an
 * event.
 */
#include "hidden_object/entry/window/enter_dialog.h"

#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/lives/lives_controller.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/lent_clock.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/entry/window/energy_price.h"
#include "hidden_object/entry/window/next_wish.h"
#include "hidden_object/entry/window/pre_level_booster_selector.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "location/story_state.h"
#include "network/server/game_server.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "story/conditions/story_conditions.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static bool IsInLevelScene() { return SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE; }

static void ToggleBubble(const Ref<SceneObject>& bubble) {
    bubble->SetActive(!bubble->IsActiveSelf());
    engine::Tween::Scale(bubble, 1, 0.2f).From(Vector3(0.4f, 0.4f, 1)).Ease(engine::Ease::OutBack);
}

void EnterDialog::Mode::Describe(ClassInfo<Mode>& c) { FIELDS(c, mode, modeSprite); }
void EnterDialog::GarbageMode::Describe(ClassInfo<GarbageMode>& c) { FIELDS(c, mode, modeSprite); }

void EnterDialog::Describe(ClassInfo<EnterDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, headerText, previewRoot, previewImage, mode, magnifierImage, modes, garbageModes, newHOBubbleObj);
    FIELDS(c, playButton, energyPrice, fuePlayButtonArrow, fueOldUserHOSelectArea, preLevelBoosterSelector, takeAlong,
           nextWish, wishBesideHelpers);
    FIELDS(c, chestSpawnRoot, rewardSpawnRoot, chestRewardBubble, chestLockBubble, chestLockBubbleText, chestLock);
    METHODS(c, ShowInfoButton, ShowRewardButton, ShowStarsButton, ShowModeButton);
}

// ---- What it shows

void EnterDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    GameServer::Instance().TryCheckServer(true); // another device may have played on
    isLocked = false;
    // Must come before the rest, as the difficulty, the boosters, the chest and the level view all
    // read the selection.
    selection = GetHOInitializationData(param);
    if (const auto& difficulty = Game()->HODifficultyController()) difficulty->UpdateDifficulty(selection);
    // OpenShop sets the flag before it reopens the window. Taking it back here makes it hold for
    // that one opening, so the next ordinary one starts with an empty pick.
    const bool isAnew = !std::exchange(keepsBoosters, false);
    if (isAnew) HOEnter().PreLevelBoosterController->ClearSelectedBoosters();
    // Runs before the selector is drawn, so that a booster unlocked just now already appears as
    // unlocked.
    if (isAnew && selection->takesHelpers) TryShowBoostersFUE();
    preLevelBoosterSelector->UpdateElementsView(isAnew);
    // With helpers allowed and at least one unlocked, takeAlong is shown and nextWish hidden; with
    // helpers allowed but all locked it is the other way round; with none allowed both are hidden.
    const bool showsHelpers = selection->takesHelpers && preLevelBoosterSelector->IsAnyUnlocked();
    takeAlong->SetActive(showsHelpers);
    // What takes no helpers pays no keys either.
    if (selection->takesHelpers && !showsHelpers)
        nextWish->Show();
    else
        nextWish->Object().SetActive(false);
    if (showsHelpers) wishBesideHelpers->Show();
    ShowChest();
    ShowLevel();
    ShowEnergyCounter();
    TryShowStartCoinModePopup();
}

Shared<HOInitializationData> EnterDialog::GetHOInitializationData(const Params&) {
    // The params aren't read here; the room comes from the selector alone.
    return Game()->HOSelectorController()->Select();
}

void EnterDialog::TryShowBoostersFUE() {
    // TryShowFUE also unlocks boosters, so while the room's bundle isn't loaded the unlocking
    // waits as well. Another opening asks again.
    if (IsRoomLoaded()) HOEnter().PreLevelBoosterController->TryShowFUE();
}

bool EnterDialog::IsRoomLoaded() const {
    return AssetBundlesLoader::Instance()->IsAssetBundleLoaded(selection->enterSO->assetBundleName);
}

bool EnterDialog::IsNewRoom() const { return selection->enterData->HOIsNew() && !selection->enterData->IsHOPlayed(); }

void EnterDialog::ShowLevel() {
    const HOEnterSO& room = *selection->enterSO;
    headerText->SetText(room.Title());
    Dress(); // after the header, as other looks write it, too
    previewImage->SetSprite(room.Picture());
    magnifierImage->SetSprite(ModeSprite());
    newHOBubbleObj->SetActive(IsNewRoom());
    energyPrice->Show(selection->EnergyCost());
    fuePlayButtonArrow->SetActive(Game()->FUE()->ShouldShowNeedKeysFUE());
    preLevelBoosterSelector->Say(LendsAClock(*selection) ? "HO.Booster.Lent" : "");
}

// A hard level doesn't give its mode away.
Ref<engine::Sprite> EnterDialog::ModeSprite() const {
    // In hard mode the sprite for words stands in for whatever mode is really selected. A garbage
    // type without a sprite of its own falls through to the general list, and a mode missing there
    // takes the first entry, so `modes` must not be empty.
    const HOModeType shown = HOEnter().GetHardMode() ? HOModeType::words : selection->hoMode;
    if (shown == HOModeType::garbage)
        for (const GarbageMode& entry : garbageModes)
            if (entry.mode == selection->helper->GetGarbageType()) return entry.modeSprite;
    for (const Mode& entry : modes)
        if (entry.mode == shown) return entry.modeSprite;
    return modes.at(0).modeSprite;
}

void EnterDialog::ShowEnergyCounter() {
    ShowCounters(TopHUDConstraints::ENERGY);
    // The checks are made at the tap and not when the action is set, because by then the window
    // may be closed or already busy starting a level.
    Counters().SetOnEnergyButtonClickAction({this, [this] {
                                                 if (IsOpened() && !isLocked)
                                                     OpenShop(LivesController::Instance()->GetMoreLivesPopup(),
                                                              {SoftBankState::Energy});
                                             }});
}

void EnterDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    // Events can arrive before the first opening, when there is no selection yet. Redrawing the
    // price matters when energy becomes endless, or stops being so, while the window is open.
    if (args.eventType == UIEventType::HeartsUpdated && selection) energyPrice->Show(selection->EnergyCost());
}

void EnterDialog::TryShowStartCoinModePopup() {
    const bool isStoryTold = StoryState::IsTold(); // after the story, rooms that pay coins are no news
    // Leaves before the stored flag is touched, so the change is still news when the window next
    // opens outside the level scene.
    if (IsInLevelScene() && !isStoryTold) return;  // during the story the garden tells it
    const bool isOn = HOEnter().CoinsModeAvailable();
    // The exchange stores the present state even when nothing is shown, so only a change from off
    // to on is announced. Stored false and now true opens the popup; the next opening finds true
    // and stays quiet; once the mode has been off at an opening, its return is announced again.
    if (std::exchange(Save()->Progress()->coinMode->isActive, isOn) || !isOn || isStoryTold) return;
    Windows()->GetWindow(UIConstants::DIALOG_END_OF_CONTENT)->Open();
}

// In the words of the lesson that introduced it. A hard level doesn't give its mode away.
void EnterDialog::ShowModeButton() {
    std::string key = "HardMode";
    if (!HOEnter().GetHardMode()) {
        // A mode that prints as "words" is looked up as "Words", then as "WordsMode". If the sheet
        // has neither, the tooltip falls back to "HO.Words".
        key = engine::PrintValue(engine::TypeOf<HOModeType>(), &selection->hoMode);
        key[0] = char(std::toupper(key[0]));
        if (!Language::Has(key, "FUE")) key += "Mode";
    }
    TextTooltipDialog::Explain(*mode, Language::Has(key, "FUE") ? key : "HO.Words", "FUE");
}

void EnterDialog::ShowStarsButton() {
    chestLockBubble->SetActive(false);
    chestRewardBubble->SetActive(false);
    if (StoryState::IsTold())
        TextTooltipDialog::Explain(*fueOldUserHOSelectArea, "Stars.Afterwards", "Common");
    else
        TextTooltipDialog::Explain(*fueOldUserHOSelectArea, "Enter.Stars", "HiddenObject");
}

// ---- The chest

void EnterDialog::ShowChest() {
    HORewardController& chests = *HOEnter().RewardController;
    const int streak = *selection->streak;
    const bool isOpen = HORewardController::IsStreakOpen();
    chests.UpdateChestIndex(streak);
    const Ref<UIStreakRewardChest> chest = UIStreakRewardChest::Spawn(streak, chestSpawnRoot);
    if (isOpen)
        chest->PlayIdleAnim();
    else
        chest->PlayIdleWithoutEffectAnim();
    chestLock->SetActive(!isOpen);
    chestLockBubble->SetActive(false);
    chestRewardBubble->SetActive(false);
    // The window is opened many times over, and without this the rewards of earlier openings would
    // pile up beside the new ones.
    DestroyChildren(*rewardSpawnRoot);
    for (const Products::Product& product : chests.Contents(streak)) product.MakeView(rewardSpawnRoot.Get());
}

// Returns true when the tap was used up by the lock bubble, so callers go on only after false.
// Players who have already seen the chest's info get past it even while the chest is closed.
bool EnterDialog::ShowChestIsLocked() {
    if (HORewardController::IsStreakOpen() || Save()->Progress()->chestInfoDialogShowed) return false;
    // The streak condition has to contain a node for earned keys, as it is read unchecked. If it
    // asks for 30 and the player has earned 22, the bubble says 8.
    const auto keys = HORewardController::StreakCondition()->GetConditionNode<KeysEarnedConditionNode>();
    const int missing = keys->amountToEarn - Save()->Progress()->GetTotalEarnedKeys();
    chestLockBubbleText->SetText(engine::Format(Language::Get("HO.ChestLocked", "Journal"), missing));
    ToggleBubble(chestLockBubble);
    return true;
}

void EnterDialog::ShowRewardButton() {
    if (!ShowChestIsLocked()) ToggleBubble(chestRewardBubble);
}

void EnterDialog::ShowInfoButton() {
    // The order counts: while a level is being started, not even the lock bubble is toggled.
    if (isLocked || ShowChestIsLocked()) return;
    chestRewardBubble->SetActive(false);
    Windows()->GetWindow(UIConstants::DIALOG_STREAK_CHEST_INFO)->Open();
}

// ---- The boosters

void EnterDialog::OnEnabled() {
    // The object can be enabled or disabled while no game is running; then there is nothing to
    // connect to.
    if (!GameController::HasInstance() || !Game()->HOEnterController()) return;
    using Boosters = PreLevelBoosterController;
    Boosters* boosters = HOEnter().PreLevelBoosterController.get();
    UIPreLevelBoosterSelector& picker = *preLevelBoosterSelector;
    // Comes before any pick can arrive. If the selector brings no settings, the controller keeps
    // those it has.
    boosters->SetBoosterSettings(picker.boosterSettings);
    boosters->OnSelectBooster.Add(this, &EnterDialog::OnSelectBooster);
    // The selector knows nothing of the game: its picks are passed on to the controller, and its
    // questions about counts and locks are answered there. A pick then returns through the
    // subscription above, with word of whether the player owns the booster.
    picker.OnSelectBooster.Add(boosters, &Boosters::SelectBooster);
    picker.OnDeselectBooster.Add(boosters, &Boosters::DeselectBooster);
    picker.OnBoosterCountAsk.Add(boosters, &Boosters::GetBoosterCount);
    picker.OnBoosterLockedAsk.Add(boosters, &Boosters::BoosterLocked);
    picker.OnHasBoosterAsk.Add(boosters, &Boosters::HasBooster);
    Game()->OnBoosterCountChange.Add(this,
                                     [this](BoosterType, int) { preLevelBoosterSelector->UpdateElementsView(false); });
}

void EnterDialog::OnDisabled() {
    if (!GameController::HasInstance() || !Game()->HOEnterController()) return;
    HOEnter().PreLevelBoosterController->OnSelectBooster.RemoveAll(this);
    Game()->OnBoosterCountChange.RemoveAll(this);
    // The action holds this window, so it is taken off the counter here. During shutdown the
    // windows or the HUD may be gone before this one, hence the checks.
    if (UIMainController::HasInstance() && Windows()->HUDManager && Counters().HUDItem())
        Counters().SetOnEnergyButtonClickAction({});
}

void EnterDialog::OnSelectBooster(BoosterType type, bool isOwned) {
    // An owned booster has been added to the pick by the controller already. One that the shop
    // doesn't offer leaves nothing to do.
    if (isOwned || !Shop::OffersBooster(type)) return;
    playButton->SetActive(false);
    // Runs however the shop was left. The pick is repeated only if the player now has the booster;
    // with a count of 0 it would lead straight back to the shop.
    const PopupCallback comeBack(this, [this, type](PopupCallbackParameters) {
        playButton->SetActive(true);
        if (Game()->GetBoosterCount(type) > 0) preLevelBoosterSelector->GetBoosterElement(type)->SelectBooster();
    });
    Windows()->GetWindow(UIConstants::DIALOG_HIDDEN_OBJECT_BANK)->Open(comeBack, {HiddenObjectBankDialogData{type}});
}

// ---- Playing

void EnterDialog::OnAcceptButtonClick() {
    // The exchange makes the first tap win, so a quick second one can't start another flight or
    // pay twice. The lock holds until StartLevel fails or the window is opened again.
    if (!IsOpened() || std::exchange(isLocked, true)) return;
    if (TryShowEnergyFUE()) return LevelDialog::OnAcceptButtonClick();
    LivesController& lives = *LivesController::Instance();
    const int cost = selection->EnergyCost(), amount = lives.GetLivesAmount();
    // With a cost of 5 and an amount of 3 the shop opens; with endless energy the amount doesn't
    // matter.
    if (!lives.IsInfiniteLives() && amount < cost) return OpenShop(lives.GetMoreLivesPopup(), {SoftBankState::Energy});
    BlockInput(true);
    // A free level has no flight whose end could start it, so it starts directly. Otherwise a cost
    // of 5 out of 12 is shown as 12 going down to 7, and StartLevel follows when the flight ends.
    if (cost == 0) return StartLevel();
    const auto flight =
        lives.IsInfiniteLives() ? GetUnlimEnergyEffect() : GetDecreaceEnergyEffect(amount, amount - cost);
    flight->OnEndAction.Add(this, &EnterDialog::StartLevel);
}

Vector3 EnterDialog::EnergyTarget() const { return energyPrice->Object().Position(); }

Shared<IFlyEffectPresenter> EnterDialog::GetDecreaceEnergyEffect(int lives, int endLives) {
    return MainScreenEffects::Instance()->DecreaseEnergy(EnergyTarget(), lives, endLives);
}

Shared<IFlyEffectPresenter> EnterDialog::GetUnlimEnergyEffect() {
    const Vector3 counter = Counters().HeartsCountTextElement()->Object().Position();
    return MainScreenEffects::Instance()->UnlimEnergy(counter, EnergyTarget());
}

void EnterDialog::StartLevel() {
    // The flight takes time, and the window may have been closed before it ended.
    if (!IsOpened()) return;
    if (!HOEnter().StartHO(selection)) { // endless energy may have ended meanwhile
        // Undoes both the block and the lock set by the tap on play; otherwise the window would
        // stay open without reacting to anything.
        BlockInput(false);
        return Unlock();
    }
    HideHUD();
    // Its opener hears of it once the loading screen covers everything.
    const Ref<BaseDialog> screen = Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN);
    // A screen that is open already won't report its opening again, so waiting for the event would
    // leave the opener without an answer.
    if (screen->State() == DialogState::Open) return OnAcceptButtonClickImmediately();
    screen->OnDialogCompletelyOpen.Add(this, [this] { OnAcceptButtonClickImmediately(); });
}

void EnterDialog::OnDeclineButtonClick() {
    // Shares its lock with the play button, so of two quick taps on play and close only the first
    // counts.
    if (!IsOpened() || std::exchange(isLocked, true)) return;
    BlockInput(true);
    LevelDialog::OnDeclineButtonClick();
    if (IsInLevelScene()) GoHome();
}

// Whoever opened this window hears of it only when it closes after that.
void EnterDialog::OpenShop(const Ref<BaseDialog>& shop, Params param) {
    // The opener's handler is taken out before Close below, which would otherwise tell the opener
    // that the window is done. It is shared because it must outlive this call and be handed on to
    // the reopened window.
    const auto opener = MakeShared<Event<PopupCallbackParameters>>(std::exchange(OnClose, {}));
    const PopupCallback comeBack(this, [this, opener](PopupCallbackParameters result) {
        // Once another scene is loading there is no place to return to, so the window neither
        // reopens nor reports.
        if (SceneLoader::Instance()->IsSceneLoading()) return;
        if (result.CallbackType == PopupCallbackType::Skip) { // he goes to one of the other things that there are to do
            opener->Raise(std::move(result));
            if (IsInLevelScene()) GoHome();
            return;
        }
        // Set before Open, because OnOpen reads it to decide whether the pick is cleared. The
        // reopened window reports to the first opener, for whom the visit to the shop passes
        // unnoticed.
        keepsBoosters = true;
        Open([opener](PopupCallbackParameters result) { opener->Raise(std::move(result)); }, {});
    });
    shop->Open(comeBack, std::move(param));
    Close();
}

// The first time that energy is short, a tutorial shows where more is to be had.
bool EnterDialog::TryShowEnergyFUE() {
    FUEController& tutorials = *Game()->FUE();
    const LivesController& lives = *LivesController::Instance();
    // Only StandardLives are compared here. With enough of them, or with endless energy, the tap
    // on play goes on as usual.
    if (lives.IsInfiniteLives() || lives.GetLivesAmount<StandardLives>() >= selection->EnergyCost()) return false;
    if (!tutorials.CanShowFUE(FUEId::ENERGY_SHOP_ENTER_DIALOG) || Save()->Progress()->energyShopFUEShowed) return false;
    if (!IsMet(AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "EnergyFUECondition")))
        return false;
    const Shared<FUEConfig> tutorial = tutorials.CreateFUEConfig(FUEId::ENERGY_SHOP_ENTER_DIALOG);
    // Seeing this tutorial also marks ENERGY_SHOP as viewed, which is a different id from the one
    // shown.
    tutorial->OnFUESeen.Add(this,
                            [](const Ref<FUEConfig>&) { Game()->FUE()->SaveFueAsViewed(FUEId::ENERGY_SHOP, true); });
    tutorials.ShowFue(tutorial);
    // ShowFue may end up opening nothing. Returning false then lets the tap continue to the
    // ordinary energy check instead of being lost.
    if (!tutorials.IsFUEDialogOpened()) return false;
    // Queues this window again, so the player gets back to it after the tutorial.
    ForceOpenInQueue();
    return true;
}

void EnterDialog::OpenUpdateDialog(bool startDownloadOnOpen) {
    // Only an accepted download puts the window in the queue; after any other result it isn't
    // opened from here.
    const PopupCallback comeBack(this, [this](PopupCallbackParameters result) {
        if (result.CallbackType == PopupCallbackType::Accepted) OpenInQueue();
    });
    Game()->AssetBundlesTaskController()->TryLoadBundles<LoadHOAssetsTask>(
        {.startDownloadOnOpen = startDownloadOnOpen, .onClose = comeBack});
}
