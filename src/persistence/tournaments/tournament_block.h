/*
 * Defines what a save keeps of tournaments: ranks, scores, flags of first starts, the state of the
 * team chest and two dice boards. TournamentBlock owns the other records through shared pointers,
 * and each record describes its own fields and keys. The alpacas' board extends the ordinary one
 * and also serves as the data of an item shop, which works directly on its lists. Callers get a
 * board by tournament type and change it in place; a reset puts a new board there.
 */
#pragma once
#include "events/clinic/i_item_shop_data.h"
#include "events/fair/tournament_type.h"
#include "persistence/saved_list.h"

// Two records of older tournaments, kept as they came.
struct TournamentSaveItem {
    std::string id;
    int prevScore = 0, add = 0;

    static void Describe(ClassInfo<TournamentSaveItem>& c) {
        c.Field("Id", &TournamentSaveItem::id).Key("i");
        c.Field("PrevScore", &TournamentSaveItem::prevScore).Key("p");
        c.Field("Add", &TournamentSaveItem::add).Key("a");
    }
};
struct M3TournamentSaveItem {
    int add = 0, levels = 0;
    // Text here, whereas TournamentSaveItem keeps a single number under the same key "p".
    std::string prevScores;
    bool frozen = false;

    static void Describe(ClassInfo<M3TournamentSaveItem>& c) {
        c.Field("Add", &M3TournamentSaveItem::add).Key("a");
        c.Field("Levels", &M3TournamentSaveItem::levels).Key("l");
        c.Field("PrevScores", &M3TournamentSaveItem::prevScores).Key("p");
        c.Field("Frozen", &M3TournamentSaveItem::frozen).Key("f");
    }
};

struct TeamStarChestTournamentBlock {
    bool rewarded = false; // the chest of this event
    int startTeamId = 0;   // the player's team when the event began

    static void Describe(ClassInfo<TeamStarChestTournamentBlock>& c) {
        c.Field("Rewarded", &TeamStarChestTournamentBlock::rewarded).Key("r");
        c.Field("StartTeamId", &TeamStarChestTournamentBlock::startTeamId).Key("sid");
    }
};

// The board of a dice tournament.
struct DiceTournamentBlock {
    // Makes the type polymorphic, so that a board held as DiceTournamentBlock still knows at run
    // time whether it is the alpacas' one, and is destroyed as such.
    virtual ~DiceTournamentBlock() = default;
    int position = 0, lap = 0;
    int tickets = 0;
    int rollCount = 0;
    int rollCountToRecalculate = 0; // from then on tickets that are left may be exchanged

    static void Describe(ClassInfo<DiceTournamentBlock>& c) { DescribeBoard(c); }

protected:
    // Records don't write what they inherit, so the alpacas' block describes these once more.
    template <class T> static void DescribeBoard(ClassInfo<T>& c) {
        // For the alpacas' block &T::position still has the type of a pointer to a member of the
        // base. The parameter type int T::* converts it, so that Field gets a member of the class
        // being described.
        const auto field = [&c](const char* name, int T::*member, const char* key) { c.Field(name, member).Key(key); };
        field("position", &T::position, "p");
        field("lap", &T::lap, "l");
        field("tickets", &T::tickets, "tc");
        field("rollCount", &T::rollCount, "rollc");
        field("rollCountToRecalculate", &T::rollCountToRecalculate, "rollctr");
    }
};

struct DiceTournamentBlockAlpacas : DiceTournamentBlock, IItemShopData {
    // Both lists exist from the start, so a new or reset board can take entries at once.
    SavedList<int> receivedAlpacas = MakeShared<std::vector<int>>();
    SavedList<int> receivedRewards = MakeShared<std::vector<int>>();

    // The shop's interface speaks of toys; here these are the alpacas. The reference leads to the
    // member itself, so what the shop adds gets into the save.
    SavedList<int>& ReceivedToys() override { return receivedAlpacas; }
    SavedList<int>& ReceivedRewards() override { return receivedRewards; }

    static void Describe(ClassInfo<DiceTournamentBlockAlpacas>& c) {
        c.Field("receivedAlpacas", &DiceTournamentBlockAlpacas::receivedAlpacas).Key("ra");
        c.Field("receivedRewards", &DiceTournamentBlockAlpacas::receivedRewards).Key("rr");
        // Adds the five inherited fields under the same keys as in the ordinary board. Without
        // this call position, lap, tickets and both roll counts would be missing from the saved
        // alpacas' board.
        DescribeBoard(c);
    }
};

// What tournaments remember beside what the server keeps: the ranks that their windows showed last, scores and boards.
class TournamentBlock {
public:
    // Null unless the save brought them, as Fix leaves these two alone; check before use.
    Shared<TournamentSaveItem> tournament;
    Shared<M3TournamentSaveItem> m3Tournament;
    bool isFirstStartRR = false, isFirstStartTopFinder = false, isFirstStartTopScore = false;
    bool isFirstStartTopPorter = false, isFirstStartTeam = false, isFirstStartTeamStarsChest = false;
    bool isFirstStartBonusTime = false;
    int topScoreRank = 0, topPorterRank = 0, topFinderRank = 0, royalRushRank = 0;
    int topTeamTeamRank = 0, topTeamPlayerRank = 0, topTeamMyScore = 0;
    int teamStarChestTeamRank = 0, teamStarChestPlayerRank = 0, teamStarChestMyScore = 0;
    int dicePlayerRank = 0, alpacasDicePlayerRank = 0;
    // Null in a new block until Fix has run.
    Shared<::TeamStarChestTournamentBlock> teamStarChestTournamentBlock;
    Shared<::DiceTournamentBlock> diceTournamentBlock;
    Shared<::DiceTournamentBlockAlpacas> diceTournamentBlockAlpacas;

    void Fix();
    // The player's own score in the two team tournaments; 0 for any other.
    int GetUserTeamTournamentPersonalScore(M3TournamentType type) const;
    void SetUserTeamTournamentPersonalScore(M3TournamentType type, int value);

    Shared<::DiceTournamentBlock> GetDiceTournamentBlock(M3TournamentType type) const;
    // T has to fit the type: DiceTournamentBlockAlpacas goes with _diceAlpacas only, since any
    // other type yields the ordinary board.
    template <class T> Shared<T> GetDiceTournamentBlock(M3TournamentType type) const {
        return GetDiceTournamentBlock(type).template As<T>();
    }
    // Replaces the object instead of clearing it, so whoever still holds the old board changes
    // something that is no longer saved. Get the board anew after a reset. The rank in
    // dicePlayerRank stays.
    void ResetDiceTournamentData() { diceTournamentBlock = MakeShared<::DiceTournamentBlock>(); }
    // Empties both lists of received things along with the board's counts, but leaves
    // alpacasDicePlayerRank as it is.
    void ResetDiceTournamentAlpacasData() { diceTournamentBlockAlpacas = MakeShared<::DiceTournamentBlockAlpacas>(); }

    static void Describe(ClassInfo<TournamentBlock>& c);
};
