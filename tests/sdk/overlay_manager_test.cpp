/*
 * Follows the account's windows from a refused opening to their closing, and watches three things:
 * the callback's answers, the block on the back key and the coins on disk. While the windows are
 * shown, a save is held back, and Close lets it through.
 */
#include "game_with_server.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"

using namespace QuillonSDK;

namespace {

// Reads through a new LocalStorage, so it tells what was written and not what the running game
// holds in progress.
int CoinsOnDisk() { return LocalStorage().GetLocalSaves()->progress->Coins(); }

} // namespace

TEST_F(GameWithServer, TheAccountsWindowsHoldSavesAndBackKeyUntilTheyClose) {
    answer = [] { return LocalServer::Reply(R"({"id": 5, "uid": 6, "tk": "t1"})"); };
    std::string answers;
    const Action<bool> callback([&](bool closed) { answers += closed ? "closed " : "failed "; });
    // Without a connection they don't open, and take nothing.
    QuillonIdOverlayManager::ShowOverlay(callback);
    ASSERT_TRUE(FramesUntil([&] { return !answers.empty(); }));
    EXPECT_EQ(answers, "failed ");
    EXPECT_FALSE(Windows()->BlockEscapeButton.Any());

    engine::Web::SetReachable(true);
    QuillonIdOverlayManager::ShowOverlay(callback);
    ASSERT_TRUE(FramesUntil([&] { return QuillonId::Service()->Overlay()->IsShown(); }));
    // Its callback isn't called later either: the answers end with one "closed ", not two.
    QuillonIdOverlayManager::ShowOverlay(callback); // ignored
    EXPECT_EQ(Windows()->BlockEscapeButton.Count(), 1);
    const int before = CoinsOnDisk();
    progress->SetCoins(before + 7);
    Save()->SaveAll(false);
    Frame(3);
    EXPECT_EQ(CoinsOnDisk(), before);
    QuillonId::Close();
    EXPECT_EQ(answers, "failed closed ");
    EXPECT_EQ(CoinsOnDisk(), before + 7);
    EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
}
