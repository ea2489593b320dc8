/*
 * Keeps the player, his achievements and his best scores in one JSON file in the data folder. Each
 * operation reaches the shelf through MyShelf, which reads the file when it is first needed or
 * when the data folder has changed, and whatever alters the shelf writes the whole of it back.
 * Reports are answered through `done` before the call returns.
 */
#include "services/games_service/prize_shelf.h"

#include "engine/files/files.h"
#include "engine/formats/records.h"

#include <random>

namespace PrizeShelf {
namespace {

struct Shelf {
    // These fields are what the file holds; one that isn't listed here would be lost at the next
    // start.
    static void Describe(ClassInfo<Shelf>& c) { FIELDS(c, player, isSignedIn, achievements, scores); }
    std::string player;
    bool isSignedIn = false;
    OrderedMap<std::string, double> achievements; // percent
    std::vector<Score> scores;
};

std::string ShelfFile() { return engine::Files::DataFolder() + "/prizes.json"; }

// Each save has its own, also where one process plays several.
Shelf& MyShelf() {
    static std::string readFrom;
    static Shelf shelf;
    // The exchange stores the present path and gives back the former one, so equal paths mean that
    // the shelf in memory is the right one. At the first call the former path is empty and the
    // file is read.
    if (std::exchange(readFrom, ShelfFile()) == ShelfFile()) return shelf;
    shelf = {};
    if (const std::optional<std::string> file = engine::Files::Read(ShelfFile())) {
        try {
            engine::FromJson(*file, shelf);
        } catch (const engine::FormatError& error) {
            Log::Warning("The prize shelf can't be read: " + std::string(error.what()));
            engine::Files::SetAside(ShelfFile());
            // A read that failed midway may have filled some fields, so the shelf is emptied
            // again.
            shelf = {};
        }
    }
    return shelf;
}

void WriteShelf() { engine::Files::Write(ShelfFile(), engine::ToJson(MyShelf())); }

} // namespace

void SignIn(Action<bool> done) {
    Shelf& shelf = MyShelf();
    // The id is made once and survives SignOut, so whoever signs in again is the same player with
    // the same prizes.
    if (shelf.player.empty()) shelf.player = "shelf" + std::to_string(std::random_device()());
    shelf.isSignedIn = true;
    WriteShelf();
    done(true);
}

void SignOut() {
    MyShelf().isSignedIn = false;
    WriteShelf();
}

bool IsSignedIn() { return MyShelf().isSignedIn; }
std::string PlayerId() { return IsSignedIn() ? MyShelf().player : std::string(); }

void ReportProgress(const std::string& achievement, double percent, Action<bool> done) {
    if (!IsSignedIn() || achievement.empty()) return done(false);
    // A new achievement enters at 0. After 40, a report of 30 changes nothing and still succeeds,
    // and one of 250 is kept as 100.
    double& had = MyShelf().achievements[achievement];
    if (percent > had) {
        had = std::min(percent, 100.0);
        WriteShelf();
    }
    done(true);
}

void ReportScore(int64_t score, const std::string& board, Action<bool> done) {
    if (!IsSignedIn() || board.empty()) return done(false);
    std::vector<Score>& scores = MyShelf().scores;
    const auto found = std::ranges::find(scores, board, &Score::board);
    // A board has one entry, made at its first report. With a best of 120, a score of 90 is
    // accepted but neither kept nor written.
    Score& mine = found == scores.end() ? scores.emplace_back(Score{board}) : *found;
    if (score > mine.best) {
        mine.best = score;
        WriteShelf();
    }
    done(true);
}

// Both lists are the shelf's own, not copies: later reports change them, and so does a change of
// the data folder. They can be read while nobody is signed in.
const OrderedMap<std::string, double>& Achievements() { return MyShelf().achievements; }
const std::vector<Score>& Scores() { return MyShelf().scores; }

} // namespace PrizeShelf
