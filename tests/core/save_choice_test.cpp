/*
 * Puts the player before two saves that differ, 321 coins here and 4567 on the server, and follows
 * either choice through to the running game, the stored save and the amount on the screen. The
 * fixture prepares the conflict, and Choose drives the resolver window and its confirmation frame
 * by frame. Taking the server's save renews the whole game, while keeping one's own ends in the
 * callback.
 */
#include "engine/app/renewal.h"
#include "engine/text/amount.h"
#include "network/server/game_server.h"
#include "persistence/saves_data.h"
#include "social/saves/saves_resolver_dialog.h"
#include "support/started_game.h"

namespace {

// While the player is in the garden, it turns out that the server has another save.
struct SaveChoice : StartedGame {
    SaveChoice() {
        progress->SetCoins(321);
        // Saved before the conflict takes its local state, so that both the storage and the
        // conflict hold 321.
        Save()->SaveAll(true);
        conflict->localState = Save()->SavesData();
        conflict->account = GameServer::Instance().CurrentAccount();
        const Shared<SavesData> other = MakeShared<SavesData>();
        other->Fix();
        other->progress->SetCoins(4567);
        conflict->serverSave.response.state = other;
        conflict->behaviour = MakeShared<OnMismatchResolverBehaviour>();
        conflict->callback = [this](ResolveResult) { ++answers; };
    }
    // Takes the choice as a pointer to a member of the dialog, so that both tests share one path
    // through the windows. The ASSERT macros only leave this method; the caller goes on.
    void Choose(void (SavesResolverDialog::*choice)()) {
        GameServer::Instance().conflictResolver.ShowResolvePopup(conflict);
        const auto window = Windows()->GetWindow<SavesResolverDialog>(UIConstants::DIALOG_SAVES_RESOLVER);
        ASSERT_TRUE(FramesUntil([&] { return window->IsOpened(); }));
        (window.Get()->*choice)();
        const auto confirmation = Windows()->GetWindow<BaseDialog>(UIConstants::DIALOG_RESOLVE_CONFIRMATION);
        ASSERT_TRUE(FramesUntil([&] { return confirmation->IsOpened(); }));
        confirmation->OnAcceptButtonClick();
        bool isNew = false; // the server's garden begins the game anew
        // Renewal is tried in each frame until it happens, or until the callback has answered and
        // the window is closed.
        ASSERT_TRUE(
            FramesUntil([&] { return (isNew |= engine::Renewal::Do(world)) || (answers && window->IsClosed()); }));
        ASSERT_TRUE(FramesUntil([&] { return IsIn("GardenScene"); }));
        // Exactly one of the two happens: a renewal without an answer, or an answer without a
        // renewal.
        EXPECT_NE(isNew, answers > 0) << "nobody of the last garden is called any more";
        Frame(60);
    }
    static int Coins() { return Save()->Progress()->Coins(); }
    static int StoredCoins() { return GlobalStorageController::Storage().GetLocalSaves()->progress->Coins(); }
    std::string ShownCoins() {
        const auto hud = Windows()->GetWindow("GameUI");
        return engine::WithPlainAmounts(hud->Object().FindBelow("coinsCount")->Get<engine::Text>()->GetText());
    }

    const Shared<ConflictCase> conflict = MakeShared<ConflictCase>();
    int answers = 0;
};

} // namespace

TEST_F(SaveChoice, PlaysOnWithTheServers) {
    Choose(&SavesResolverDialog::SelectServerSaves);
    EXPECT_EQ(answers, 0);
    EXPECT_EQ(Coins(), 4567);
    EXPECT_EQ(StoredCoins(), 4567);
    EXPECT_EQ(ShownCoins(), "4567");
    // A change after the renewal has to reach the storage too, which shows that the new session is
    // the one that saves.
    Save()->Progress()->SetCoins(5000);
    world.Pause(true);
    EXPECT_EQ(StoredCoins(), 5000);
}

TEST_F(SaveChoice, PlaysOnWithItsOwn) {
    Choose(&SavesResolverDialog::SelectCurrentGame);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(Coins(), 321);
    EXPECT_EQ(StoredCoins(), 321);
}

TEST_F(SaveChoice, AWindowThatSavesAsItClosesDoesntBringTheOldOneBack) {
    // This callback saves while the server's choice is being carried out. Were the old session's
    // 321 written then, it would replace the 4567 just taken.
    Windows()->GetWindow("SettingsDialog")->Open([](PopupCallbackParameters) { Save()->SaveAll(false); });
    Choose(&SavesResolverDialog::SelectServerSaves);
    EXPECT_EQ(Coins(), 4567);
    EXPECT_EQ(StoredCoins(), 4567);
}
