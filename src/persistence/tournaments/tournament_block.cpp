/*
 * Maps the tournament block to its saved form, creates the parts that it can't do without, and
 * picks the score or board that belongs to a tournament type. Fix has to run before the boards are
 * used, since a save may lack them. Scores exist for the two team tournaments only, while a board
 * is returned for each type.
 */
#include "persistence/tournaments/tournament_block.h"

// The short keys are what the save format uses, so they must stay as they are even if a member is
// renamed; a changed key would no longer match saves written before.
void TournamentBlock::Describe(ClassInfo<TournamentBlock>& c) {
    c.Field("Tournament", &TournamentBlock::tournament).Key("t");
    c.Field("M3Tournament", &TournamentBlock::m3Tournament).Key("m");
    c.Field("IsFirstStartRR", &TournamentBlock::isFirstStartRR).Key("fsrr");
    // The keys of the next lines are easy to mix up: "fsts" belongs to the finder flag and "fstss"
    // to the score flag, whatever their letters suggest.
    c.Field("IsFirstStartTopFinder", &TournamentBlock::isFirstStartTopFinder).Key("fsts");
    c.Field("IsFirstStartTopScore", &TournamentBlock::isFirstStartTopScore).Key("fstss");
    c.Field("IsFirstStartTopPorter", &TournamentBlock::isFirstStartTopPorter).Key("fstp");
    c.Field("IsFirstStartTeam", &TournamentBlock::isFirstStartTeam).Key("fstt");
    c.Field("IsFirstStartTeamStarsChest", &TournamentBlock::isFirstStartTeamStarsChest).Key("fstsc");
    c.Field("IsFirstStartBonusTime", &TournamentBlock::isFirstStartBonusTime).Key("fsbt");
    c.Field("TopScoreRank", &TournamentBlock::topScoreRank).Key("tr");
    c.Field("TopPorterRank", &TournamentBlock::topPorterRank).Key("tpr");
    c.Field("TopFinderRank", &TournamentBlock::topFinderRank).Key("tfr");
    // The alpacas' block uses "rr" as well, for its received rewards. They don't clash, because
    // that block is a record of its own.
    c.Field("RoyalRushRank", &TournamentBlock::royalRushRank).Key("rr");
    c.Field("TopTeamTeamRank", &TournamentBlock::topTeamTeamRank).Key("tttr");
    c.Field("TopTeamPlayerRank", &TournamentBlock::topTeamPlayerRank).Key("ttpr");
    c.Field("TopTeamMyScore", &TournamentBlock::topTeamMyScore).Key("ttms");
    c.Field("TeamStarChestTeamRank", &TournamentBlock::teamStarChestTeamRank).Key("tsctr");
    c.Field("TeamStarChestPlayerRank", &TournamentBlock::teamStarChestPlayerRank).Key("tscpr");
    c.Field("TeamStarChestMyScore", &TournamentBlock::teamStarChestMyScore).Key("tscms");
    c.Field("DicePlayerRank", &TournamentBlock::dicePlayerRank).Key("dpr");
    c.Field("AlpacasDicePlayerRank", &TournamentBlock::alpacasDicePlayerRank).Key("adpr");
    c.Field("TeamStarChestTournamentBlock", &TournamentBlock::teamStarChestTournamentBlock).Key("tsc");
    c.Field("DiceTournamentBlock", &TournamentBlock::diceTournamentBlock).Key("dct");
    c.Field("DiceTournamentBlockAlpacas", &TournamentBlock::diceTournamentBlockAlpacas).Key("dcta");
}

// Only the chest block and the two boards are created. The two older tournament records stay
// missing if the save has none.
void TournamentBlock::Fix() {
    CreateIfMissing(teamStarChestTournamentBlock);
    CreateIfMissing(diceTournamentBlock);
    CreateIfMissing(diceTournamentBlockAlpacas);
}

int TournamentBlock::GetUserTeamTournamentPersonalScore(M3TournamentType type) const {
    if (type == M3TournamentType::_teamStars) return teamStarChestMyScore;
    if (type == M3TournamentType::_team) return topTeamMyScore;
    return 0;
}

void TournamentBlock::SetUserTeamTournamentPersonalScore(M3TournamentType type, int value) {
    // Any other type matches neither condition, so its value is dropped without a word.
    if (type == M3TournamentType::_teamStars) teamStarChestMyScore = value;
    if (type == M3TournamentType::_team) topTeamMyScore = value;
}

Shared<::DiceTournamentBlock> TournamentBlock::GetDiceTournamentBlock(M3TournamentType type) const {
    // Each type but the alpacas' one gets the ordinary dice board, even a type that has nothing to
    // do with dice. The result shares the block with the save, so changes to it are saved too.
    if (type == M3TournamentType::_diceAlpacas) return diceTournamentBlockAlpacas;
    return diceTournamentBlock;
}
