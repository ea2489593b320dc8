/*
 * Lets the server's version check run against a local web server and watches whether the game goes
 * on by itself or a window opens. The lambda in `web` holds `answer` by reference, so each case
 * swaps the reply before CheckVersion asks again.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "network/backend/server.h"
#include "persistence/storage_controller.h"
#include "support/game_test.h"
#include "support/local_server.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Build 120 asks which versions may play.
TEST_F(GameTest, OldVersionsHearOfNewOnesAndTooOldOnesStop) {
    std::string answer;
    LocalServer web([&](const std::string&) { return LocalServer::Reply(answer); });
    const auto settings = ResourceManager::GetGeneralSettings();
    settings->androidVersionCode = "120";
    settings->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    engine::Web::SetReachable(true);
    Clock::SetScale(0.01); // no faster than real time, as the server is real
    const Ref<Server> server = Server::CreateInstance(true);
    Save()->ReadAll();
    const Ref<UIMainController> ui = UIMainController::CreateInstance(true);

    // The game is build 120: a least version of 121 is above it and stops the player, while 120 as
    // the least still allows it and 125 is merely recommended. Numbers may come as text or as JSON
    // numbers, and an answer without versions, or one that is no JSON, holds nobody up.
    const struct {
        const char *answer, *window;
        bool goesOn; // without anything from the player
    } cases[] = {
        {R"({"data": {"android": "125", "androidLeast": "121"}})", UIConstants::DIALOG_FORCED_UPDATED, false},
        {R"({"data": {"android": "125", "androidLeast": "120"}})", UIConstants::DIALOG_RECOMMENDED_UPDATED, false},
        {R"({"data": {"android": 120, "androidLeast": 1}})", "", true},
        {R"({"data": {}})", "", true},
        {"<html>", "", true},
    };
    for (const auto& one : cases) {
        answer = one.answer;
        bool goesOn = false;
        server->CheckVersion(Action<>([&] { goesOn = true; }));
        EXPECT_TRUE(FramesUntil([&] { return goesOn || ui->GetActiveWindowsCount() > 0; })) << one.answer;
        EXPECT_EQ(goesOn, one.goesOn) << one.answer;
        for (const Ref<BaseDialog>& window : std::vector(ui->GetActiveWindows())) {
            EXPECT_EQ(window->nameId, one.window);
            window->TryCloseWindowByEscapeButton();
            // Escape dismisses the recommendation and play goes on; the forced window doesn't give
            // way.
            EXPECT_EQ(goesOn, window->nameId == UIConstants::DIALOG_RECOMMENDED_UPDATED);
            window->CloseImmediately();
        }
    }
    engine::Web::SetReachable({});
}
