#pragma once
#include "prelude.h"

// The device's games service, as this machine plays it: "The Prize Shelf" knows who plays, and keeps his achievements
// and best scores. They lie beside the save and aren't part of it, as those of a real service lie elsewhere.
namespace PrizeShelf {

struct Score {
    static void Describe(ClassInfo<Score>& c) { FIELDS(c, board, best); }
    std::string board;
    int64_t best = 0;
};

void SignIn(Action<bool> done); // nobody here says no
void SignOut();
bool IsSignedIn();
std::string PlayerId(); // empty while nobody is signed in

// These fail for whoever isn't signed in. An achievement only grows.
void ReportProgress(const std::string& achievement, double percent, Action<bool> done);
void ReportScore(int64_t score, const std::string& board, Action<bool> done);

const OrderedMap<std::string, double>& Achievements();
const std::vector<Score>& Scores();

} // namespace PrizeShelf
