/*
 * Ties a level's rules to its HUD. Initialize listens to both sides, then shows the words already
 * available, the count and the boosters. A found thing passes through OnItemFound when it is
 * picked and OnItemCollectFinish when it has been collected; the panel's callback then frees its
 * place for the next word. Presses on boosters are let through by begun, which stays set once the
 * level has been enabled, and boosterUsed, which is set while a booster keeps the others waiting.
 * The variant with a clock widens IsOver and keeps the room still while time is up.
 */
#include "hidden_object/hud/hud_presenter.h"

#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "hidden_object/boosters/booster_ads.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/boosters/booster_handlers.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/tray/task_panels.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "hidden_object/hud/widgets/clock_views.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "match3/sound/audio_assistant.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

struct HudBooster {
    BoosterType type;
    const char* sound;
};
// Also the list that OnRefresh and OnAdsUpdated walk through: a booster without a row here would
// get neither its count nor its mark for an ad from them. A null sound means it is used silently.
constexpr HudBooster hudBoosters[] = {
    {BoosterType::Magnet, Match3Engine::Constants::HO_USE_BOOSTER_MAGNET},
    {BoosterType::Clock, Match3Engine::Constants::HO_USE_BOOSTER_CLOCK},
    {BoosterType::Radar, Match3Engine::Constants::HO_USE_BOOSTER_RADAR},
    {BoosterType::FlashLight, Match3Engine::Constants::HO_USE_BOOSTER_FLASHLIGHT},
    {BoosterType::FreeFlashLight, nullptr},
};

void PlayBoosterSound(BoosterType type) {
    for (const HudBooster& booster : hudBoosters)
        if (booster.type == type && booster.sound) ShotSound(booster.sound);
}

} // namespace

GameHudPresenter::GameHudPresenter(Shared<IHiddenObjectController> controller,
                                   Shared<IHiddenObjectBoosterController> boosters, Shared<FlyPositions> flyPosition,
                                   int hoId)
    : controller(std::move(controller)), hiddenObjectBoosterController(std::move(boosters)),
      flyPosition(std::move(flyPosition)), hoId(hoId),
      boostersAdLocationSettings(
          AbHelper::GetAbConfigByName<HOBoostersAdLocationSettings>("settings", "HOBoostersAdLocationSettings")) {
    // The flag is static and outlives a presenter, so a booster still at work when the last level
    // ended would block this one.
    boosterUsed = false;
}

void GameHudPresenter::Initialize(Ref<IGameHudView> view) {
    // Stored before anything is shown, since ShowItem and the handlers reach the view through this
    // field.
    gameHudView = view;
    listener.On(view->OnUseBoosterClick, [this](BoosterType type) { OnUseBoosterClick(type); });
    listener.On(view->OnSettingsClick, [this] { OnSettingsClick(); });
    listener.On(view->OnAppLeft, [this] { OnSettingsClick(); }); // a telephone call mustn't cost the level
    listener.On(view->OnRefresh, [this] { OnRefresh(); });
    // Only ever turns on: a controller that is disabled later still counts as begun.
    listener.On(controller->OnEnable, [this](bool enabled) { begun |= enabled; });
    listener.On(controller->OnItemFound, [this](std::string id) { OnItemFound(id); });
    listener.On(controller->OnItemCollectFinish, [this](std::string id) { OnItemCollectFinish(id); });
    listener.On(controller->OnHiddenObjectCompleted, [this](HiddenObjectResult) { controller->Enable(false); });
    listener.On(Game()->Ads()->OnAdsUpdated, [this] { OnAdsUpdated(); });
    // Follows the subscriptions, so that no event raised while the words are set gets lost.
    for (const std::string& id : controller->Progress()->GetAvailableItems()) ShowItem(id);
    SetItemsCount();
    OnRefresh();
}

// ---- The task

void GameHudPresenter::ShowItem(const std::string& id) { (*flyPosition)[id] = gameHudView->SetItem(id, hoId, {}); }

// Where one thing is asked for at a time, the next stands there at once: nobody waits until this one has landed.
void GameHudPresenter::OnItemFound(const std::string& id) {
    gameHudView->PanelView()->MarkFound(id);
    // With several things asked for at a time, the freed place is filled only in
    // OnItemCollectFinish.
    if (controller->Progress()->GetMaxAvailableItemsCount() != 1) return;
    // An empty id means there is nothing to unlock now.
    if (const std::string next = controller->UnlockNextItem(); !next.empty()) ShowItem(next);
}

void GameHudPresenter::OnItemCollectFinish(const std::string& id) {
    gameHudView->ItemFound(id, listener.Bind([this, id] {
        // The target stays in the shared map until the panel has finished with the word, so a
        // flight can be given its place up to then.
        flyPosition->erase(id);
        if (const std::string next = controller->UnlockNextItem(); !next.empty()) ShowItem(next);
        SetItemsCount();
    }));
}

void GameHudPresenter::SetItemsCount() {
    // Counts what has been collected, so a thing that is found but still on its way isn't in it
    // yet.
    gameHudView->SetItemCount(controller->Progress()->GetCollectedItemsCount(),
                              controller->Progress()->GetItemsCount());
}

void GameHudPresenter::FindAllItems() {
    IHiddenObjectProgressData& progress = *controller->Progress();
    while (!progress.IsComplete()) {
        while (!controller->UnlockNextItem().empty()) {
        }
        // Everything that can be unlocked has been, so an unfinished level must have at least one
        // thing here; at() would throw on an empty list.
        const std::string id = progress.GetAvailableItems().at(0);
        // With three things left, two are entered straight into the progress and the third goes
        // through the controller, as a collected thing does in play.
        if (progress.GetItemsCount() - progress.GetCollectedItemsCount() == 1)
            controller->CollectHiddenObject(id);
        else
            progress.Collect(id);
    }
}

// ---- Pausing

bool GameHudPresenter::IsOver() const { return controller->Progress()->IsComplete(); }

void GameHudPresenter::OnSettingsClick() {
    // Leaving the app ends up here as well, so this also keeps the pause window away before the
    // start and after the end.
    if (!begun || IsOver()) return;
    // The hold is shared with the closing callback and keeps the room still until then. The
    // callback doesn't use the presenter, so it works even if that is gone by the time the window
    // closes.
    const auto room = MakeShared<Hold>(controller->StandStill());
    Windows()->GetWindow(UIConstants::DIALOG_PAUSE)->Open([room](const auto&) { room->Release(); });
}

// ---- Boosters

void GameHudPresenter::OnUseBoosterClick(BoosterType type) {
    const std::optional<HOBoosterType> effect = BoosterConverter::Convert(type);
    const bool isClock = type == BoosterType::Clock;
    // Asks for completeness and not IsOver, because with time up the clock still has to get
    // through to the checks below.
    if (!effect || !begun || controller->Progress()->IsComplete()) return;
    // The clock may be used while another booster is busy.
    if (boosterUsed && !isClock) return Refuse(type, "HO.Booster.Busy");
    if (IsBoosterAvailable(type)) {
        // When time is up nothing can be picked up any more, whatever would show it.
        if (IsOver() && !isClock && *effect != HOBoosterType::destroy) return Refuse(type, "HO.Booster.NoUse");
        // The clock's work is done at once, and a light stays until its thing is found: neither holds up the others.
        const bool works = !isClock && *effect != HOBoosterType::lantern;
        // Set before the booster starts, so that a finish reported from within UseBooster isn't
        // overwritten afterwards.
        if (works) boosterUsed = true;
        // Written at each use, so a torch used earlier doesn't mark the next booster as one.
        HintBoosterHandler::isTorch = type == BoosterType::FlashLight;
        // For a booster that works the flag is cleared. For a clock or a light, works is false and
        // the flag keeps its value: a clock that finishes while a magnet is still busy doesn't let
        // a third booster in.
        const Action<> finished = listener.Bind([works] { boosterUsed &= !works; });
        if (hiddenObjectBoosterController->UseBooster(*effect, finished)) {
            PlayBoosterSound(type);
            BoosterUsed(type);
            gameHudView->OnUseBooster(type);
        } else {
            // The booster didn't start, so the flag is taken back here; the count hasn't been
            // touched, as BoosterUsed runs only on success.
            finished();
            Refuse(type, "HO.Booster.NoUse");
        }
    } else {
        BoosterNotAvailable(type);
    }
    UpdateBooster(type);
}

void GameHudPresenter::Refuse(BoosterType type, const char* reasonKey) {
    if (const auto view = gameHudView->GetBoosterView(type)) view->Refuse(reasonKey);
}

bool GameHudPresenter::IsBoosterAvailable(BoosterType type) const {
    // The free light is available whatever its count says.
    return type == BoosterType::FreeFlashLight || Game()->GetBoosterCount(type) > 0;
}

void GameHudPresenter::BoosterUsed(BoosterType type) {
    Game()->UseBooster(type);
    OnAdsUpdated(); // the last one of this kind may be gone
}

void GameHudPresenter::BoosterNotAvailable(BoosterType type) {
    // Brings the list of ads up to date before it is read on the next line.
    OnAdsUpdated();
    const Ref<IAdUnit> ad = availableBoosterAdUnits.contains(type) ? availableBoosterAdUnits.at(type) : nullptr;
    // Without an ad or an offer in the shop the bank would have nothing to show.
    if (!ad && !Shop::OffersBooster(type)) return Refuse(type, "HO.Booster.NoneLeft");
    const Ref<BaseDialog> bank = Windows()->GetWindow(UIConstants::DIALOG_HIDDEN_OBJECT_BANK);
    PlayBoosterSound(type);
    // Room and HUD are both put away until the bank closes: the callback lets the room go, shows
    // the new count and slides the HUD back in. Leaving out either half would freeze the level or
    // hide its buttons.
    const auto room = MakeShared<Hold>(controller->StandStill());
    gameHudView->HideHOHUD();
    const auto closed = listener.Bind<PopupCallbackParameters>([this, type, room](const auto&) {
        room->Release();
        UpdateBooster(type);
        gameHudView->ShowHOHUD();
    });
    bank->Open(closed, {HiddenObjectBankDialogData{type, ad}});
}

void GameHudPresenter::UpdateBooster(BoosterType type) {
    // The free light counts as unlocked as soon as the ordinary one is, even if its own lock still
    // stands.
    const bool comesWithTorch = type == BoosterType::FreeFlashLight && !Game()->BoosterLocked(BoosterType::FlashLight);
    gameHudView->SetBooster(type, Game()->GetBoosterCount(type), Game()->BoosterLocked(type) && !comesWithTorch);
}

void GameHudPresenter::OnRefresh() {
    for (const HudBooster& booster : hudBoosters) UpdateBooster(booster.type);
    // After the counts, since an ad is offered only for a booster that has run out.
    OnAdsUpdated();
}

void GameHudPresenter::OnAdsUpdated() {
    // All marks come off first, so the early return below leaves none standing.
    for (const HudBooster& booster : hudBoosters) gameHudView->SetFreeBooster(booster.type, false);
    if (!boostersAdLocationSettings || !boostersAdLocationSettings->GetCondition()) return;
    // The earlier set tells which offers are new: one present in two passes running is tracked
    // once, one that went away and came back is tracked again.
    const auto before = std::exchange(availableBoosterAdUnits, {});
    for (const auto& [type, sound] : hudBoosters) {
        const Ref<IAdUnit> unit =
            Game()->GetBoosterCount(type) == 0 ? boostersAdLocationSettings->GetAvailableUnit(type) : nullptr;
        if (!unit) continue;
        if (!before.contains(type)) Game()->Ads()->TrackAdAvailable(unit);
        availableBoosterAdUnits[type] = unit;
        gameHudView->SetFreeBooster(type, true);
    }
}

// ---- With a clock

GameHudPresenterWithTime::GameHudPresenterWithTime(Shared<IHiddenObjectController> controller,
                                                   Shared<IHiddenObjectBoosterController> boosters,
                                                   Shared<FlyPositions> flyPosition, int hoId,
                                                   Shared<TimeRestrictionController> clock)
    : GameHudPresenter(std::move(controller), std::move(boosters), std::move(flyPosition), hoId),
      restrictionController(std::move(clock)) {}

void GameHudPresenterWithTime::Initialize(Ref<IGameHudView> view) {
    GameHudPresenter::Initialize(view);
    // The hold stays in timeUp and keeps the room still. Any later update that finds time left, as
    // after extra seconds, lets it go.
    listener.On(restrictionController->OnEndEvent, [this](const auto&) { timeUp = controller->StandStill(); });
    listener.On(restrictionController->OnUpdateEvent, [this](const auto&) {
        if (!restrictionController->IsEnd()) timeUp.Release();
    });
    const Ref<TimerView> clock = view->TimeRestrictionView();
    // The two handlers above stand before this return, so the limit works in a HUD that shows no
    // clock.
    if (!clock) return;
    listener.On(restrictionController->OnEnable, [clock](bool enabled) { clock->OnRestrictionEnable(enabled); });
    listener.On(restrictionController->OnUpdateEvent, [this](const auto& data) { OnRestrictionUpdate(data); });
    // Asked for once the handlers are in place, so the clock needn't wait for the next tick to
    // show the right time.
    restrictionController->ForceUpdateTime();
}

// Through this override the end of time also stops the pause window and most boosters, without any
// change in the base class.
bool GameHudPresenterWithTime::IsOver() const { return GameHudPresenter::IsOver() || restrictionController->IsEnd(); }

void GameHudPresenterWithTime::OnRestrictionUpdate(const TimeRestrictionData& data) {
    // Not null here: this runs only from the handler that Initialize adds after checking for the
    // clock.
    TimerView& clock = *gameHudView->TimeRestrictionView();
    const bool endless = restrictionController->IsInfinity;
    // An endless level never warns, whatever CurrentTime holds. Otherwise the seconds shown are
    // cut to whole ones and don't fall below zero: 9.8 reads 9, and -1.2 reads 0.
    clock.NotMuchTimeLeft(!endless && data.CurrentTime < clock.NotMutchTimeLeftCondition());
    if (endless)
        clock.SetInfinityTime();
    else
        clock.SetTime(std::max(int(data.CurrentTime), 0));
    // Extra seconds can lift the time above the total: 70 of 60 would be 1.17 and is shown as a
    // full bar.
    clock.SetTimeProgress(endless ? 1 : std::min(data.CurrentTime / data.TotalTime, 1.f));
}
