/*
 * Has the machine player play levels many times over and tallies how many moves each game needed.
 * Command forks a process per core; each runs FillIn, which takes level numbers from the shared
 * Sheet, plays them through MovesNeeded and writes the Row of each. The parent waits for its
 * children before it reads the rows and prints them beside WantedWins. MovesNeeded counts on a
 * world that exists already, which FillIn makes after the fork.
 */
#include "devtools/match3/level_table.h"

#include "devtools/match3/bare_board.h"
#include "devtools/match3/board_text.h"
#include "devtools/match3/machine_player.h"
#include "engine/assets/asset_store.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_loader_xml.h"
#include "match3/session/session_assistant.h"

#include <atomic>
#include <cstdio>
#include <stdexcept>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace Match3Engine::LevelTable {
namespace {

std::string TextOfLevelFile(const std::string& path) {
    engine::AssetStore::Open("match3_levels");
    return engine::AssetStore::Get<engine::TextAsset>("match3_levels", "Levels/" + path)->Text();
}

struct Row {
    int moves = 0, games = 0;
    // wins[n] counts the games that a limit of n moves would have won, so it never falls as n
    // grows.
    int wins[GivingUp + 1] = {}; // by the limit

    float WinsWith(int limit) const { return float(wins[std::min(limit, GivingUp)]) / float(games); }
    int LimitFor(float share) const {
        // Of limits equally near, the smallest stays. With 3, 5 and 8 wins out of 10 at the limits
        // 1 to 3, and more after that, a share of 0.7 gives 3.
        int best = 1;
        for (int limit = 2; limit <= GivingUp; ++limit)
            if (std::abs(WinsWith(limit) - share) < std::abs(WinsWith(best) - share)) best = limit;
        return best;
    }
};

// There is one board in a process, so each core gets a process, and all write into this.
struct Sheet {
    // Reading and raising it is one atomic step, so no two processes play the same level.
    std::atomic<int> next = 0;
    Row rows[1000];
};

int FillIn(Sheet& sheet, int games, int last) {
    const BareBoard::Unseen world;
    const std::vector<Match3Level::LevelBalance> ladder = Ladder();
    engine::ExpectedErrors errors;
    bool failed = false;
    for (int number; (number = sheet.next++) <= std::min(last, int(ladder.size()));) {
        const Match3Level::LevelBalance& entry = ladder[size_t(number - 1)];
        // Filled in before the first game, so a game that throws still counts among the games but
        // adds no win.
        Row& row = sheet.rows[number] = {entry.steps, games};
        bool wasStuck = false;
        for (int game = 0; game < games; ++game) {
            engine::Guard(nullptr, [&] {
                const int needed = MovesNeeded(entry, game);
                // A game that needed 20 moves is also won with every limit from 20 to GivingUp.
                for (int limit = needed; limit <= GivingUp; ++limit) ++row.wins[limit];
                if (needed > GivingUp && !std::exchange(wasStuck, true))
                    std::printf("level %d, game %d was given up at\n%s\n", number, game, BoardText::Now().c_str());
            });
            if (const std::string error = errors.Take(); !error.empty()) {
                std::printf("level %d, game %d: %s\n", number, game, error.c_str());
                failed = true;
            }
        }
    }
    // The process leaves through _exit, which doesn't write out what printf has buffered.
    std::fflush(stdout);
    return failed;
}

} // namespace

std::vector<Match3Level::LevelBalance> Ladder() {
    return LevelLoaderXML::Load<Match3Level::LevelsBalance>(TextOfLevelFile("Match3Levels")).groups.at(0).levels;
}

Shared<FieldData> LevelOf(const Match3Level::LevelBalance& entry) {
    return LevelLoaderXML::LoadLevel(TextOfLevelFile("Default/" + entry.levelId));
}

int MovesNeeded(const Match3Level::LevelBalance& entry, int game) {
    constexpr int Plenty = 1000;
    Random::Seed(uint64_t(game + 1));
    BareBoard::Deal(LevelOf(entry), Plenty, entry.capacity);
    Session()->mayShuffle = true;
    MachinePlayer player(uint64_t(game + 1) * 7919);
    // Moves that the level must allow. A cap gives some back, but only to who has got that far.
    int needed = 1;
    for (int turns = 0; turns < 3 * GivingUp && needed <= GivingUp; ++turns) {
        if (const std::string unrest = BareBoard::SettleForMove(); !unrest.empty())
            throw std::runtime_error(unrest + "\n" + BoardText::Now());
        if (Logic()->IsCompleteNow()) return needed;
        const std::optional<MachinePlayer::Turn> turn = player.Choose();
        if (!turn) continue;
        // With 5 moves spent MovesCount is 995, and the coming move needs a limit of 6. Moves
        // given back shrink the difference, but max keeps the limit that it took to get there.
        needed = std::max(needed, Plenty - Logic()->MovesCount() + 1);
        if (turn->side == Side::Null) {
            BareBoard::Tap(*turn->slot);
            BareBoard::Tap(*turn->slot); // a power-up takes two
        } else {
            BareBoard::Swap(*turn->slot, turn->side);
        }
    }
    if (needed <= GivingUp) throw std::runtime_error("no move can be made on\n" + BoardText::Now());
    return needed;
}

float WantedWins(int number) {
    constexpr float wave[] = {0.4f, 0.88f, 0.8f, 0.76f, 0.72f, 0.66f, 0.84f, 0.76f, 0.72f, 0.62f};
    // From 10 on the last digit decides: 20 gives 0.4, 21 gives 0.88, 29 gives 0.62.
    return number < 10 ? 0.9f : wave[number % 10];
}

int Command(int games, int first, int last) {
    void* memory = mmap(nullptr, sizeof(Sheet), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    // Without a game, WinsWith would divide by zero.
    if (memory == MAP_FAILED || games < 1) return 1;
    Sheet& sheet = *new (memory) Sheet{std::max(first, 1)};
    last = std::min(last, int(std::size(sheet.rows)) - 1);
    for (unsigned cores = std::max(std::thread::hardware_concurrency(), 1u); cores > 0; --cores)
        if (fork() == 0) _exit(FillIn(sheet, games, last));
    bool failed = false;
    // wait answers -1 once no child is left; a process that was killed gives a status other than
    // 0, too.
    for (int status = 0; wait(&status) > 0;) failed |= status != 0;

    std::printf("level  moves  wins  wanted  moves for that  wins with %d\n", GivingUp);
    for (int number = 1; number <= last; ++number) {
        const Row& row = sheet.rows[number];
        if (row.games == 0) continue;
        const float wins = row.WinsWith(row.moves), wanted = WantedWins(number);
        std::printf("%5d  %5d  %3.0f%%  %5.0f%%  %14d  %11.0f%%\n", number, row.moves, 100 * wins, 100 * wanted,
                    row.LimitFor(wanted), 100 * row.WinsWith(GivingUp));
        failed |= wins < 0.25f;
    }
    munmap(memory, sizeof(Sheet));
    return failed;
}

} // namespace Match3Engine::LevelTable
