/*
 * Starts the server, lets six games save without a pause in threads of their own, and ends it with
 * SIGKILL in the middle, round after round. What a game knows of its saves outlives the processes,
 * so the next round can compare what was kept with what was answered. The last round has no kill:
 * it checks what the one before it left.
 */
#include "valley_test.h"

#include <csignal>
#include <fstream>
#include <random>
#include <thread>

// Whatever was answered with "ok" is still there, wherever the process ends. VALLEY_KILLS says how often. PostgreSQL is
// shared by two processes, and each game asks the one and then the other.
TEST_F(ValleyTest, NothingThatWasAnsweredIsLost) {
    valley.reset();
    const char* const wanted = std::getenv("VALLEY_KILLS");
    const int kills = wanted ? std::atoi(wanted) : 5;
    constexpr int games = 6;
    struct Game {
        Json login = Json::object(); // what its device remembers
        int64_t date = 0;            // of the last save that was answered
        // The number sent goes up before a save leaves, the other only after its answer. A save
        // cut off by the kill may be kept or not: with number 7 and sent 8, both 7 and 8 pass.
        int number = 0, sent = 0;    // in that save, and in the last one that was sent
    };
    std::vector<Game> all(games);
    std::mt19937 random(1);
    std::ifstream settings(SOURCE_DIR "/content/builtin/CipherSettings.json");
    const std::string key = Json::parse(settings)["requestKey"];
    int answered = 0;
    for (int round = 0; round <= kills; ++round) {
        std::vector<ValleyProcess> processes;
        for (int i = std::getenv("VALLEY_DATABASE") ? 2 : 1; i > 0; --i) {
            processes.emplace_back(VALLEY, folder);
            ASSERT_FALSE(processes.back().url.empty()) << "it doesn't start";
        }
        const auto end = [&](int signal) {
            for (ValleyProcess& process : processes) process.End(signal);
        };
        std::atomic<int> total = 0;
        std::vector<std::thread> threads;
        std::atomic<bool> stop = false;
        for (Game& game : all)
            threads.emplace_back([&] {
                // Of two processes, game 3 asks the second in round 0 and the first in round 1, so
                // it has to find there what it saved through the other.
                const size_t turn = size_t(round + (&game - all.data()));
                Player player(processes[turn % processes.size()].url, game.login, key);
                if (!player.id) return; // the end came before its answer
                if (!game.login.empty()) {
                    EXPECT_EQ(player.id, game.login["uid"]);
                    const auto [data, state] = player.Load();
                    if (!data.contains("date")) return;
                    const int kept = state.is_object() ? state.value("number", 0) : 0;
                    EXPECT_GE(kept, game.number) << "an answered save is gone";
                    EXPECT_LE(kept, game.sent);
                    // What was kept may be newer than the last answered save, so the next one goes
                    // on from the loaded date.
                    game.date = data["date"];
                    game.number = kept;
                }
                game.login = {{"token", player.token}, {"uid", player.id}};
                while (!stop) {
                    const int64_t date =
                        player.Save({{"number", ++game.sent}, {"much", std::string(100'000, 'x')}}, game.date);
                    if (date <= 0) {
                        EXPECT_EQ(date, INT64_MIN) << "only the end may refuse it";
                        return;
                    }
                    game.date = date;
                    game.number = game.sent;
                    ++total;
                }
            });
        for (int i = 0; i < 2000 && total == 0; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % 300));
        if (round == kills) {
            stop = true;
            for (std::thread& thread : threads) thread.join();
            end(SIGTERM);
        } else {
            // The end has to come first here: stop stays false, so the threads return only once
            // their requests fail.
            end(SIGKILL);
            for (std::thread& thread : threads) thread.join();
        }
        answered += total;
    }
    std::printf("%d saves answered, %d kills\n", answered, kills);
    // With the usual 5 kills at least 6 saves must be answered, or the rounds would have proved
    // little.
    EXPECT_GT(answered, kills);
}
