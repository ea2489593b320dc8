#pragma once
#include "match3/levels/additional_match3_data.h"
#include "persistence/saved_list.h"

class Match3Block {
public:
    // With the first level of each set that the settings name.
    Match3Block();

    bool levelStarted = false; // its first move was made, and it was neither won nor left since
    Match3Type currentMatch3Type = Match3Type::Default;
    std::string currentMatch3Key; // the set of that level; empty for the main ones
    int defaultLevelLosingStreak = 0;
    std::string abGroup;
    int promisedCoins = 0; // of a level that is won, but whose finale hasn't paid yet
    SavedList<Shared<AdditionalMatch3Data>> additionalMatch3Levels;

    void SetMatch3LevelStarted(bool value);
    Shared<AdditionalMatch3Data> AddMatch3Data(Match3Type type, const std::string& promoType, int level);
    // Made, at level 1, when there is none.
    Shared<AdditionalMatch3Data> GetMatch3Data(Match3Type type, const std::string& promoType);
    void SaveMatch3Data(Match3Type type, const std::string& promoType, int level);
    void CleanMatch3Data() { additionalMatch3Levels = MakeShared<std::vector<Shared<AdditionalMatch3Data>>>(); }

    static void Describe(ClassInfo<Match3Block>& c) {
        c.Field("LevelStarted", &Match3Block::levelStarted).Key("s");
        c.Field("CurrentMatch3Type", &Match3Block::currentMatch3Type).Key("t");
        c.Field("CurrentMatch3Key", &Match3Block::currentMatch3Key).Key("k");
        c.Field("DefaultLevelLosingStreak", &Match3Block::defaultLevelLosingStreak).Key("lcomp");
        c.Field("AbGroup", &Match3Block::abGroup).Key("abg");
        c.Field("PromisedCoins", &Match3Block::promisedCoins).Key("won");
        c.Field("additionalMatch3Levels", &Match3Block::additionalMatch3Levels).Key("am3");
    }
};
