/*
 * Fills the windows that tell a player what a finished tournament has brought: the place, the
 * score, the prizes and the keeper's words. InitDialog takes the tournament part from the opening
 * data and turns its prizes into the reward data of the base dialog; the texts, the medals and the
 * analytics are then read from that same part. OnOpen counts on the part being set by the time the
 * base's OnOpen returns. The derived windows add place and points or send their own analytics, and
 * some replace the keeper's text.
 */
#include "events/fair/windows/result_dialogs.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/tournaments.h"
#include "core/audio/place_music.h"
#include "data/language/language.h"
#include "economy/windows/gift_box.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "events/fair/tournament_reward_event.h"
#include "story/dialogues/half_figure.h"

void TournamentPrizeDialog::Describe(ClassInfo<TournamentPrizeDialog>& c) {
    c.Base<GiftRewardDialog>();
    FIELDS(c, titleText, overviewText, keeper);
}

void TournamentPrizeDialog::InitDialog(const Params& param) {
    const auto given = param.SharedObject<RewardDialogData>(0).As<TournamentRewardDialogData>();
    if (given) tournamentPart = given->tournamentPart;
    // Prizes are taken over only if the part says there is a reward. Otherwise the list is empty,
    // and the window still opens to tell the result.
    rewardDialogData = MakeShared<RewardDialogData>(tournamentPart->HasReward() ? tournamentPart->Prizes()
                                                                                : std::vector<Products::Product>());
    rewardDialogData->useProduct = true;
}

void TournamentPrizeDialog::OnOpen(const Params& param) {
    GiftRewardDialog::OnOpen(param);
    titleText->SetText(Language::Get(GetTitleKey(), "Tournaments"));
    overviewText->SetText(GetOverview());
    const Ref<TournamentRewardPart> over = tournamentPart.As<TournamentRewardPart>();
    // Only a TournamentRewardPart carries a look for the keeper. For other parts, or an empty
    // look, the figure keeps the one it has.
    if (keeper && over && !over->keeper.empty()) keeper->SetLook(over->keeper);
    // Looked up by name, as not every layout has to have it. It is on up to place 3 and off from
    // place 4.
    if (const Ref<SceneObject> place = Object().FindBelow("placeOfMedals"))
        place->SetActive(tournamentPart->PositionForReward() <= 3);
    SetCongratulationSound();
}

std::string TournamentPrizeDialog::GetOverview() const {
    const int place = tournamentPart->PositionForReward();
    const bool hasReward = tournamentPart->HasReward();
    const Ref<TournamentRewardPart> over = tournamentPart.As<TournamentRewardPart>();
    // The general words serve when the part brings no keeper's words of its own.
    std::string words = hasReward ? "Tournament.GetRewardOverview" : "TournamentResult.Failed";
    // The prize is asked before the place: second place without a prize still reads ".None". With
    // a prize, place 1 gives ".First", places 2 and 3 give ".Medal", and place 5 gives ".Prize".
    if (over && !over->keeperWords.empty())
        words = over->keeperWords + (!hasReward ? ".None" : place == 1 ? ".First" : place <= 3 ? ".Medal" : ".Prize");
    return engine::Format(Language::Get(words, "Tournaments"), place);
}

std::string TournamentPrizeDialog::GetTitleKey() const {
    // Only the day, week and month kinds have titles of their own; any other kind gets the general
    // one unless a derived window overrides this.
    switch (tournamentPart->type) {
    case M3TournamentType::Day:
        return "Tournament.ResultDay";
    case M3TournamentType::Week:
        return "Tournament.ResultWeek";
    case M3TournamentType::Month:
        return "Tournament.ResultMonth";
    default:
        return "Tournament.Over";
    }
}

void TournamentPrizeDialog::SetCongratulationSound() const { MusicFader::PlayJingle("win_jingle_v3"); }

// ---- The place

void TournamentResultDialog::Describe(ClassInfo<TournamentResultDialog>& c) {
    c.Base<TournamentPrizeDialog>();
    FIELDS(c, positionText, scoreText, collectText);
}

void TournamentResultDialog::OnOpen(const Params& param) {
    TournamentPrizeDialog::OnOpen(param);
    positionText->SetText(engine::AmountText(tournamentPart->PositionForReward()));
    scoreText->SetText(engine::AmountText(tournamentPart->Scores));
    // The button offers a claim only when there is a prize, by the same test that fills the reward
    // list in InitDialog.
    collectText->SetText(Language::Get(tournamentPart->HasReward() ? "Rating.Claim" : "Rating.Confirm", "Tournaments"));
}

// Nothing is wrapped here.
void TournamentResultDialog::Present() { DropProducts(0.5f); }

void TournamentResultDialog::TrackSimpleWindowOpen() {
    // The names are kept in local strings because only their character pointers are handed over,
    // so they must live until the call below is done. A nameId of "ResultDialog" would give
    // "BonusTimeResultDialog" and "TopTeamResultDialog".
    const std::string bonusTime = "BonusTime" + nameId, team = "TopTeam" + nameId, stars = "TeamStars" + nameId;
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topStarScore = "TopStarScoreCompletedResultDialog",
                                           .topKeyKeeper = "TopKeyKeeperCompletedResultDialog",
                                           .bonusTime = bonusTime.c_str(),
                                           .team = team.c_str(),
                                           .teamStars = stars.c_str()},
                                          nameId, tournamentPart ? tournamentPart->Position : 0);
}

// ---- The parcel

void TournamentRewardDialog::OnOpen(const Params& param) {
    TournamentPrizeDialog::OnOpen(param);
    // Comes after the base's OnOpen because the tracking reads the part without a null check.
    // Being virtual, it sends the record of the derived window.
    SendAnalytics();
}

void TournamentRewardDialog::SendAnalytics() {
    // The place sent here is the one the reward was given for, while the team windows below send
    // Position.
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topStarScore = "TopStarScoreCompletedRewardDialog",
                                           .topKeyKeeper = "TopKeyKeeperCompletedRewardDialog",
                                           .bonusTime = "BonusTimeCompletedRewardDialog",
                                           .dice = "TournamentRewardDialogDiceVariant"},
                                          nameId, tournamentPart->PositionForReward());
}

void TopTeamTournamentRewardDialog::Describe(ClassInfo<TopTeamTournamentRewardDialog>& c) {
    c.Base<TournamentRewardDialog>();
    FIELDS(c, analyticsName);
}

void TopTeamTournamentRewardDialog::SendAnalytics() {
    // The name can be set through the described fields, and an empty one falls back to the general
    // name. The same name goes out for both team kinds.
    const char* const name = analyticsName.empty() ? "TopTeamCompletedRewardDialog" : analyticsName.c_str();
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(), {.team = name, .teamStars = name}, nameId,
                                          tournamentPart->Position);
}

std::string TeamStarsChestTournamentRewardDialog::GetOverview() const {
    // The text gets the score and not the place as in the base: a score of 120 puts 120 into it.
    return engine::Format(Language::Get("StarClub.Opened", "Tournaments"), tournamentPart->Scores);
}

void TeamStarsChestTournamentRewardDialog::SendAnalytics() {
    // The record is built directly instead of through TrackTournamentWindow, so that it can carry
    // the teamChest mark.
    DTOTeamStarsWindowOpen record = AnalyticsUtils::GetTeamStars(*tournamentPart);
    record.name = analyticsName;
    record.leaderboardPlace = tournamentPart->Position;
    record.teamChest = 1;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::StarTeamWindowOpen, record);
}

// ---- The crown

void RoyalRushTournamentResultDialog::TrackSimpleWindowOpen() {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RoyalRushWindowOpen,
                              AnalyticsUtils::GetRoyalRushWindowOpenDTO(nameId, *tournamentPart, true));
}
void RoyalRushTournamentRewardDialog::TrackSimpleWindowOpen() {
    // SendAnalytics is emptied for this class, so its opening is reported here and not a second
    // time from OnOpen.
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RoyalRushWindowOpen,
                              AnalyticsUtils::GetRoyalRushWindowOpenDTO(nameId, *tournamentPart, true));
}
