#pragma once
#include "events/board/board_dialogs.h"
#include "events/board/board_events.h"
#include "events/board/roll_system.h"
#include "events/special_events/hud/special_event_icons.h"
#include "location/icons/scene_icons.h"
#include "support/touched_game.h"
#include "tutorial/fue_controller.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/tutorial_steps.h"
#include "ui/hud/hud_window.h"

struct GardenLessons : TouchedGame {
    using TouchedGame::TouchedGame;

    static Ref<BaseDialog> Window() { return Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE); }
    static std::string Running() {
        const auto window = GameFUEDialog::Running();
        return window ? window->CurrentFUEObject()->Object().Name() : "";
    }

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
        icon->Add<UISpecialEventIcon>();
        icon->Add<BuildingInteriorIcon>();
    }
    void ShowHUD() override {}
    void HideHUD(UIAnimationMode) override {}
    Ref<SceneObject> SwitchSceneButton() const override { return icon; }
    Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string&) const override {
        return icon ? icon->Get<UISpecialEventIcon>() : nullptr;
    }
    Ref<BuildingInteriorIcon> GetBuildingInteriorIcon(const std::string&) const override {
        return icon ? icon->Get<BuildingInteriorIcon>() : nullptr;
    }
    void ForceOpenJournal() override { Windows()->GetWindow(UIConstants::DIALOG_JOURNAL)->Open(); }
    Ref<SceneObject> icon;

    static Ref<IconHud> PutUp() {
        Classes::Add<IconHud>("IconHud");
        const auto hud = Windows()->GetWindow<IconHud>("IconHud");
        if (!hud->IsOpened()) hud->Open();
        Windows()->HUDManager->SetHUDItem(hud);
        return hud;
    }
};

// A board's window that rolls for half a second, posts its points and finishes when nothing holds it.
template <class Window> struct RollingBoard : Window {
    static void Describe(ClassInfo<RollingBoard>& c) { c.template Base<BaseDialog>(); }
    void OnCreateDialog() override {
        this->fueRollButton = SceneObject::Create("roll", &this->Object());
        this->fueRollButton->template Add<engine::RectTransform>()->SetSize({100, 100});
        this->CurrencyButton = this->fueRollButton->template Add<engine::Button>();
        this->CurrencyButton->onClick.Add(this, [this] {
            rolledBy = part->RollController.moveLogic;
            this->StartRoutine(Roll());
        });
        if constexpr (std::is_same_v<Window, VorudUruzadeDialog>)
            this->fueFirefly = this->fueRollButton;
        else
            this->fueTickets = this->fueRollButton;
        if constexpr (std::is_same_v<Window, DiceDialogAlpacas>) this->AlpacaToyShopButton = this->fueRollButton;
    }
    Routine Roll() {
        co_await Seconds(0.5);
        if constexpr (!std::is_same_v<Window, VorudUruzadeDialog>) {
            this->OnPostPointsFinish.Raise(10);
            while (this->OnPostRoutineCompleted.Any()) co_await NextFrame();
        }
        this->OnFinishRollEvent.Raise();
    }
    Ref<BoardEventPart> part;
    Shared<RollSystem::IMoveLogic> rolledBy;

    // With its event and its icon on the HUD.
    template <class Item, class Part> static Ref<RollingBoard> PutUp(std::string_view id) {
        IconHud::PutUp();
        const auto item = MakeShared<Item>();
        item->id = id;
        item->popupName = "Board" + std::string(Item::ID);
        item->parts = {MakeShared<Part>()};
        Game()->SpecialEvents()->events = {item};
        Classes::Add<RollingBoard>(item->popupName);
        const auto board = Windows()->GetWindow<RollingBoard>(item->popupName);
        board->part = item->template GetPart<Part>();
        return board;
    }
};

namespace Boards {
inline auto PutUpDice(std::string_view id = GameConstants::ID_EVENT_DICE) {
    return RollingBoard<DiceDialog>::PutUp<TournamentEventItemDice, DiceEventPart>(id);
}
inline auto PutUpAlpacas() {
    return RollingBoard<DiceDialogAlpacas>::PutUp<TournamentEventItemDiceAlpacas, DiceEventPart>(
        GameConstants::ID_EVENT_DICE_ALPACAS);
}
inline auto PutUpCandy() {
    return RollingBoard<VorudUruzadeDialog>::PutUp<VorudUruzadeEventItem, VorudUruzadeEventPart>(
        GameConstants::ID_EVENT_CANDY_KINGDOM);
}
} // namespace Boards
