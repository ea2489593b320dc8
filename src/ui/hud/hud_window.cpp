/*
 * Shows and hides the HUD's counters and buttons, and keeps a list of claims by those who need
 * them out of the way. Away and MakeRoom add a claim and return a Hold; the newest claim decides
 * which counters stay, and a single claim is enough to keep buttons hidden. When a Hold is given
 * back, OnGivenBack drops its claim and shows what the others allow. OnFrame keeps taps and plus
 * signs in step with the shop, the level and the open windows.
 */
#include "ui/hud/hud_window.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "match3/levels/level_load_controller.h"
#include "shop/bank/bank_parameters.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"

void HUDWindow::Describe(ClassInfo<HUDWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, topHUDElements, bottomHUDElements, topElementsCanvas, RBCanvas, LBCanvas, energyElement, coinsPlus);
}

bool HUDWindow::IsInLevelScene() {
    const auto& scenes = SceneLoader::Instance();
    return scenes && scenes->CurrentSceneName() == GameConstants::HO_SCENE;
}

// ---- Making room

// The garden's or Pim's.
static Ref<HUDWindow> CurrentHud() {
    const Ref<UIMainController>& ui = Windows();
    return ui && ui->HUDManager ? ui->HUDManager->HUDItem().As<HUDWindow>() : Ref<HUDWindow>();
}

// Without a HUD nothing is hidden and the Hold is a default one, so callers needn't check first.
Hold HUDWindow::Away(TopHUDConstraints counters, BotHUDConstrains buttons, UIAnimationMode animMode) {
    const Ref<HUDWindow> hud = CurrentHud();
    return hud ? hud->MakeRoom(counters, buttons, animMode) : Hold();
}

Hold HUDWindow::MakeRoom(TopHUDConstraints counters, BotHUDConstrains buttons, UIAnimationMode animMode) {
    // A mask other than ALL counts as hiding, even one that spares a button, such as JOURNAL.
    const bool hidesButtons = buttons != BotHUDConstrains::ALL;
    // Each claim has an allocation of its own, so this pointer stays good when the list grows;
    // OnGivenBack finds the claim by it.
    Claim* claim = claims.emplace_back(new Claim{counters, hidesButtons, {}}).get();
    // Taken before the listener is added: the listener drops the claim at any change, so it
    // mustn't hear of the taking itself.
    Hold hold = claim->held.Take();
    claim->held.onChanged.Add(this, [this, claim](bool) { OnGivenBack(claim); });
    if (counters == TopHUDConstraints::NONE && buttons == BotHUDConstrains::NONE) {
        HideHUD(animMode);
    } else {
        if (hidesButtons) HideBottomElements(animMode, buttons, HUDSortingLayer::Default);
        ShowWhatStays();
    }
    return hold;
}

bool HUDWindow::AreButtonsHidden() const {
    return std::ranges::any_of(claims, [](const auto& claim) { return claim->hidesButtons; });
}

void HUDWindow::OnGivenBack(const Claim* claim) {
    // Both are read before the erase, which frees the claim. With claim A and then B, giving back
    // A leaves the counters to B, while giving back B returns them to A.
    const bool hasDecided = claims.back().get() == claim, hidButtons = AreButtonsHidden();
    std::erase_if(claims, [claim](const auto& each) { return each.get() == claim; });
    if (!IsPresent() || CurrentHud() != this) return; // the game ends, or another HUD has taken over
    const bool isInLevel = Game() && Game()->isHOMode;
    if (claims.empty() && isInLevel)
        return HideTopElements(UIAnimationMode::Default, TopHUDConstraints::NONE, HUDSortingLayer::Default);
    if (hasDecided) {
        if (claims.empty())
            ShowHUD();
        else
            ShowWhatStays();
    }
    // If A hid buttons and B didn't, giving back A brings them all back while B still stands. With
    // no claims left, this is the work of ShowHUD above.
    if (!claims.empty() && hidButtons && !AreButtonsHidden() && !isInLevel)
        ShowBottomElements(UIAnimationMode::Default, BotHUDConstrains::ALL, HUDSortingLayer::Default);
}

// A HUD is a dialog too, so HUDs are passed over; otherwise an open one would count as a window
// above itself.
static bool IsBelowWindow() {
    return std::ranges::any_of(Windows()->GetActiveWindows(), [](const Ref<BaseDialog>& window) {
        return window && !window.As<HUDWindow>() && window->State() == DialogState::Open;
    });
}

void HUDWindow::ShowWhatStays() {
    const TopHUDConstraints counters = claims.back()->counters;
    // COINS is raised above the windows; ALL stays in the usual layer, and NONE leaves nothing to
    // raise.
    const bool areRaised = counters != TopHUDConstraints::NONE && counters != TopHUDConstraints::ALL;
    // What lay below a window doesn't come up with the counters only to leave: it would catch the window's taps.
    if (areRaised && currentSortingLayer == HUDSortingLayer::Default && IsBelowWindow())
        currentConstraints = TopHUDConstraints::NONE;
    ShowTopElements(counters, areRaised ? HUDSortingLayer::Override : HUDSortingLayer::Default);
}

void HUDWindow::ShowHUD() {
    if (IsInLevelScene()) return;
    if (IsHeldAway()) return ShowWhatStays();
    ShowBottomElements(UIAnimationMode::Default, BotHUDConstrains::ALL, HUDSortingLayer::Default);
    ShowTopElements(TopHUDConstraints::ALL, HUDSortingLayer::Default);
}

void HUDWindow::HideHUD(UIAnimationMode animMode) {
    HideBottomElements(animMode, BotHUDConstrains::NONE, HUDSortingLayer::Default);
    HideTopElements(animMode, TopHUDConstraints::NONE, HUDSortingLayer::Default);
}

void HUDWindow::ShowTopElements(TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    ShowTopElements(UIAnimationMode::Default, UIAnimationMode::Immediate, constraints, sortingLayer);
}

void HUDWindow::ShowTopElements(UIAnimationMode animMode, UIAnimationMode hideOtherAnimMode,
                                TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    // Going from ALL to COINS, the keys leave with animMode, as ALL named them; from NONE to COINS
    // they leave with hideOtherAnimMode. The loop reads the old constraints, so they are replaced
    // only after it.
    for (const TopHUDElement& element : topHUDElements)
        if (element.IsNamedBy(constraints))
            element.Show(animMode);
        else
            element.Hide(element.IsNamedBy(currentConstraints) ? animMode : hideOtherAnimMode);
    currentConstraints = constraints;
    SortTop(sortingLayer);
}

// Leaves currentConstraints as it was, so that field doesn't tell what is in view after a hide.
void HUDWindow::HideTopElements(UIAnimationMode animMode, TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    for (const TopHUDElement& element : topHUDElements)
        if (!element.IsNamedBy(constraints)) element.Hide(animMode);
    SortTop(sortingLayer);
}

void HUDWindow::HideDirectTopElement(UIAnimationMode animMode, TopHUDConstraints constraints,
                                     HUDSortingLayer sortingLayer) {
    for (const TopHUDElement& element : topHUDElements)
        if (element.IsNamedBy(constraints)) element.Hide(animMode);
    SortTop(sortingLayer);
}

void HUDWindow::ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                   HUDSortingLayer sortingLayer) {
    for (const BotHUDElement& element : bottomHUDElements)
        if (element.IsNamedBy(constrains)) element.Show(animMode);
    SortBottom(sortingLayer);
}

void HUDWindow::HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                   HUDSortingLayer sortingLayer) {
    for (const BotHUDElement& element : bottomHUDElements)
        if (!element.IsNamedBy(constrains)) element.Hide(animMode);
    SortBottom(sortingLayer);
}

void HUDWindow::SortTop(HUDSortingLayer layer) {
    // Kept for ShowWhatStays, which must know whether the counters lay below the windows.
    currentSortingLayer = layer;
    topElementsCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
}

void HUDWindow::SortBottom(HUDSortingLayer layer) {
    RBCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
    LBCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
}

// ---- Counters

void HUDWindow::OnFrame() {
    // Asked anew each frame, so nothing has to announce a change of shop, level or windows. An
    // empty Action counts as false: a plus needs a way to more, and the Action made for the test
    // is dropped without running.
    const bool takesTaps = !takesNoTaps.Any(), offersMore = takesTaps && Shop::IsOpen();
    topElementsCanvas->Object().GetOrAdd<engine::CanvasGroup>()->SetBlocksTouches(takesTaps);
    energyElement->ShowPlus(offersMore && WayToEnergy());
    coinsPlus->SetActive(offersMore && WayToCoins());
}

bool HUDWindow::IsPlayingLevel() {
    return (Game() && Game()->isHOMode) ||
           (LevelLoadController::HasInstance() && LevelLoadController::Instance()->IsPlaying());
}

const char* HUDWindow::EnergyShop() const { return UIConstants::DIALOG_SOFT_BANK; }
const char* HUDWindow::CoinsSource() const { return UIConstants::WINDOW_GAME_UI; }
void HUDWindow::OpenEnergyShop() { Windows()->GetWindow(EnergyShop())->Open({}, {SoftBankState::Energy}); }
void HUDWindow::OpenBoostersShop() { Windows()->GetWindow(EnergyShop())->Open({}, {SoftBankState::Boosters}); }

// An empty Action means that there is no way now. The checks are made when this is called, not
// when the Action runs.
Action<> HUDWindow::WayToEnergy() {
    if (IsPlayingLevel() || Windows()->IsOpened(EnergyShop())) return {};
    return {this, [this] {
                // Comes before the opening, so that it can't close the shop as well.
                Windows()->AutoCloseAllWindow();
                OpenEnergyShop();
            }};
}

Action<> HUDWindow::WayToCoins() {
    // Unlike WayToEnergy, this asks about the shop itself, so a caller needn't have done so.
    if (IsPlayingLevel() || Windows()->IsOpened(UIConstants::DIALOG_BANK) || !Shop::IsOpen()) return {};
    return {this, [this] {
                Windows()->AutoCloseAllWindow();
                Windows()
                    ->GetWindow(UIConstants::DIALOG_BANK)
                    ->Open({}, {SourceParameters{"default", CoinsSource()}, true});
                AnalyticsController::Call<AppsFlyerController>([](auto& outlet) { outlet.BankPress(); });
            }};
}
