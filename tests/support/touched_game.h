#pragma once
#include "core/game/game_events_queue.h"
#include "devtools/finger.h"
#include "engine/ui/canvas.h"
#include "location/camera/camera_controller.h"
#include "support/started_game.h"
#include "ui/hud/hud_manager.h"

// The started game, and a hand that plays it.
struct TouchedGame : StartedGame {
    using StartedGame::StartedGame;

    // Within so many seconds of the game.
    bool Comes(const std::function<bool()>& what, double seconds = 10) {
        for (const double end = Clock::Now() + seconds; !what() && Clock::Now() < end;) Frame();
        return what();
    }
    void Do(Routine routine) {
        const RoutineHandle doing = game->StartRoutine(std::move(routine));
        ASSERT_TRUE(FramesUntil([&] { return !doing.IsRunning(); }));
    }
    void PressBack() {
        for (const bool down : {true, false}) {
            engine::Input::FeedKey(engine::Key::Back, down);
            Frame();
        }
    }

    // That the camera follows a finger, a button does what it should, and so does the back key.
    void ExpectGardenObeys() {
        const Hold nobodyCalls = GameEventsQueue::covered.Take();
        Windows()->AutoCloseAllWindow();
        Windows()->HUDManager->ShowHUD();
        Frame(15);
        const auto view = [this] { return game->GetMainCamera()->GetPosition(); };
        const Vector3 before = view();
        Do(MakeGesture({{800, 380}, {480, 380}}));
        const Vector3 after = view();
        Do(MakeGesture({{480, 380}, {800, 380}}));
        EXPECT_TRUE(before != after || view() != after) << "the camera can't be moved";
        Frame(10);

        const Ref<BaseDialog> journal = Windows()->GetWindow(UIConstants::DIALOG_JOURNAL);
        Do(TapAt(
            AreaOnScreen(Windows()->GetWindow(UIConstants::WINDOW_GAME_UI)->Object().FindBelow("journal"))->Center()));
        EXPECT_TRUE(Comes([&] { return journal->State() == DialogState::Open; }, 3)) << "the journal can't be opened";
        PressBack();
        EXPECT_TRUE(Comes([&] { return journal->IsClosed(); }, 3)) << "the back key does nothing";
    }
};

// The game is killed, and started again on what lies on the disk.
template <class Player> void KillAndStartAgain(std::unique_ptr<Player>& player) {
    const std::string folder = player->folder, kept = folder + "_kept";
    std::filesystem::copy(folder, kept, std::filesystem::copy_options::recursive);
    player.reset();
    std::filesystem::rename(kept, folder);
    player = std::make_unique<Player>(nullptr);
}
