/*
 * Gives the garden's tutorial tests their common ground: the name of the running lesson, a check
 * that it has let go of what it held, and a plain HUD with one icon for lessons that point at an
 * event or a room. PutUpBoard sets that HUD first, then lets an event run and hands it settings as
 * a server would. The tests build on GardenLessons and mostly compare Running() with the name of a
 * layout.
 */
#pragma once
#include "events/boards/board_events.h"
#include "events/pond/dice_dialog.h"
#include "events/roofs/roofs_dialog.h"
#include "events/special_events/hud/special_event_icons.h"
#include "location/icons/scene_icons.h"
#include "network/server/server_records.h"
#include "support/touched_game.h"
#include "tutorial/fue_controller.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/tutorial_steps.h"
#include "ui/hud/hud_window.h"

struct GardenLessons : TouchedGame {
    using TouchedGame::TouchedGame;

    static Ref<BaseDialog> Window() { return Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE); }
    // The name of the lesson's own object, which the tests expect to equal that of its layout;
    // empty when no lesson runs.
    static std::string Running() {
        const auto window = GameFUEDialog::Running();
        return window ? window->CurrentFUEObject()->Object().Name() : "";
    }

    // An unfrozen camera isn't enough: a raised MinCommandPriority would be a lock too, so it has
    // to be back at Default.
    void ExpectAllIsFree() const {
        EXPECT_EQ(Running(), "");
        EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
        EXPECT_FALSE(game->GetMainCamera()->IsFreezed);
        EXPECT_EQ(game->GetMainCamera()->MinCommandPriority, CommandPriority::Default);
    }
};

// A HUD with one icon, which stands for whatever is asked for.
struct IconHud : HUDWindow {
    static void Describe(ClassInfo<IconHud>& c) { c.Base<BaseDialog>(); }
    void OnCreateDialog() override {
        icon = SceneObject::Create("icon", &Object());
        icon->Add<engine::RectTransform>()->SetSize({100, 100});
        // One object carries both components, so both getters below can answer from it whatever id
        // they are asked for.
        icon->Add<UISpecialEventIcon>();
        icon->Add<BuildingInteriorIcon>();
    }
    void OnFrame() override {}
    void ShowHUD() override {}
    void HideHUD(UIAnimationMode) override {}
    using HUDWindow::ShowTopElements;
    void ShowTopElements(TopHUDConstraints, HUDSortingLayer) override {}
    void ShowBottomElements(UIAnimationMode, BotHUDConstrains, HUDSortingLayer) override {}
    void HideBottomElements(UIAnimationMode, BotHUDConstrains, HUDSortingLayer) override {}
    Ref<SceneObject> SwitchSceneButton() const override { return icon; }
    Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string&) const override {
        return icon ? icon->Get<UISpecialEventIcon>() : nullptr;
    }
    Ref<BuildingInteriorIcon> GetBuildingInteriorIcon(const std::string&) const override {
        return icon ? icon->Get<BuildingInteriorIcon>() : nullptr;
    }
    void ForceOpenJournal() override { Windows()->GetWindow(UIConstants::DIALOG_JOURNAL)->Open(); }
    Ref<SceneObject> icon;

    // May be called again in the same test: a HUD that is open already isn't opened twice, but it
    // is set as the current one each time.
    static Ref<IconHud> PutUp() {
        Classes::Add<IconHud>("IconHud");
        const auto hud = Windows()->GetWindow<IconHud>("IconHud");
        if (!hud->IsOpened()) hud->Open();
        Windows()->HUDManager->SetHUDItem(hud);
        return hud;
    }
};

// An event on a board runs, with its icon on the HUD.
template <class Item> Shared<Item> PutUpBoard(std::string_view id = Item::ID) {
    IconHud::PutUp();
    const Shared<Item> event = Game()->SpecialEvents()->template GetSpecialItemById<Item>(id);
    constexpr int Day = 86400;
    // The run lasts 7 * 86400 = 604800 seconds. It is set before the dates are read below, which
    // go into the DTO multiplied by 1000.
    Game()->SpecialEvents()->RunNow(id, 7 * Day);
    SpecialEventDTO run;
    run.id = id;
    run.start = event->StartDate() * 1000;
    run.end = event->EndDate() * 1000;
    run.order = event->Order();
    run.customData = R"({"startPointsCount": 6, "pointsLimitToRoll": 3, "currencyDatas": [
        {"rewardType": "DiceTickets", "cost": 1, "isDefault": true}, {"rewardType": "DiceAlpacasTicket", "cost": 1},
        {"rewardType": "VorudUruzadeFirefly", "cost": 3}]})";
    event->SetServerSettings(run);
    event->StartEvent();
    return event;
}
