/*
 * Lets a journey's script look at windows and at the player's counters in the save. A single table
 * of names and numbers serves both the question and the printing step, so an entry added there is
 * known to both. A script can print what is owed in the finale and compare it with the save later.
 */
#include "devtools/round_steps.h"

#include "engine/app/journey.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/session/session_assistant.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>
#include <map>

static std::map<std::string, int> Books() {
    ProgressData& progress = *Save()->Progress();
    int starts = 0;
    // No single total is read here: the attempts of the rooms are added up.
    for (const Shared<HOEnterData>& room : *progress.hoEnterData) starts += room->totalAttempt;
    return {{"energy", progress.hearts},
            {"coins", progress.Coins()},
            {"keys", progress.Keys()},
            {"stars", progress.Stars()},
            {"wins", HOEnter().GlobalSuccessfulEnterenceCount()},
            {"starts", starts},
            {"match3", progress.match3Level},
            {"streak", progress.streak}};
}

// What a level at the stall has earned when its finale begins, whatever the power-ups may add.
static void AddWinAtStall(std::map<std::string, int>& books) {
    // Throws when no level's balance is set, so this only works at a level.
    const Match3Level::LevelBalance& level = LevelLoadController::Instance()->currLevelBalance.value();
    // With 50 coins, 20 for complexity and 7 moves left, 77 are added.
    books["coins"] += level.coins + level.complexityReward + Match3Engine::Logic()->MovesCount();
    ++books["keys"], ++books["match3"];
}

void AddRoundSteps() {
    using engine::Journey;
    Journey::AddQuestion("open",
                         [](const std::string& id) { return Windows()->GetWindow(id)->State() == DialogState::Open; });
    Journey::AddQuestion("books", [](const std::string& entry) {
        // "streak 2" is cut at 6 into "streak" and " 2", and stoi skips the space. An unknown name
        // or an entry without a number throws.
        const size_t gap = entry.find(' ');
        return Books().at(entry.substr(0, gap)) == std::stoi(entry.substr(gap));
    });
    Journey::AddStep("coins", [](const std::string& count) {
        Save()->Progress()->SetCoins(std::stoi(count));
        Windows()->HUDManager->UpdateElements();
    });
    Journey::AddStep("books", [](const std::string& how) {
        std::map<std::string, int> books = Books();
        if (how == "owed") AddWinAtStall(books);
        for (const auto& [name, count] : books)
            if (name != "streak") std::printf("%s %d  ", name.c_str(), count); // a level that was cut short ends it
        std::puts("");
        // Whoever reads the output through a pipe gets the line at once, not when the buffer
        // fills.
        std::fflush(stdout);
    });
}
