/*
 * Turns the end of a tournament into claims that no longer need the part they were made from. Open
 * copies what the prize needs, Ask has the server finish the tournament under that id, and Pay
 * books the products and stores the leaderboard key, by which Open later refuses the same run.
 * LeagueNews carries a change of league in the same way until its window can be shown.
 */
#include "events/fair/tournament_prize.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/claims/server_answer.h"
#include "economy/hud_counters.h"
#include "economy/products/product_sources.h"
#include "events/fair/tournament_event_item.h"
#include "events/fair/tournament_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

static constexpr int TakenBefore = 102;

Shared<Claim> TournamentPrize::Open(const TournamentPart& part) {
    // An old list may name it once more.
    if (!part.LeaderboardKey.empty() && Save()->Progress()->finishedLeaderBoardKey == part.LeaderboardKey) return {};
    const auto prize = MakeShared<TournamentPrize>();
    prize->id = part.Id;
    prize->leaderboardKey = part.LeaderboardKey;
    prize->type = part.type;
    prize->order = part.Order;
    // Without a place the products stay empty, but the claim is opened all the same.
    if (part.PositionForReward() > 0) prize->products = part.Prizes();
    return Claims::Open(prize);
}

// A look is put on in the garden, which isn't there while the player visits Pim.
static bool WaitsForGarden(const Products::Product& product) {
    const auto look = product.Source().As<Products::BuildingSkinSource>();
    return look && SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE;
}

void TournamentPrize::Ask(Action<Answer> answer) {
    // One product that must wait holds back the whole claim, before the server is asked, as it
    // gives the prize only once.
    if (std::ranges::any_of(products, WaitsForGarden)) return answer(Answer::Silence);
    const auto onReply = [answer](const GameServerResponse<M3TournamentDTO>& reply) {
        // Who took it before was this very claim: its answer was lost.
        answer(reply.responseData.code == TakenBefore ? Answer::Yes : AnswerOf(reply));
    };
    TournamentGameServer::Instance().FinishTournament(id, onReply);
}

void TournamentPrize::Pay() {
    Claim::Pay();
    Save()->Progress()->finishedLeaderBoardKey = leaderboardKey;
    HudCounters::ShowBalance(HudCounters::Coins);
    TournamentAnalyticsPart::TrackEnd(type, order, products);
}

void LeagueNews::Open(const TournamentPart& part, const std::string& window) {
    const auto news = MakeShared<LeagueNews>();
    news->id = part.Id;
    news->window = window;
    // TellLeague builds a part from this again, so it has to carry the type by which the mould is
    // found.
    news->tournament = {.m3TourId = part.Id,
                        .m3TourType = part.type,
                        .position = part.Position,
                        .score = part.Scores,
                        .league = part.League,
                        .nowLeague = part.NewLeague,
                        .order = part.Order};
    Claims::Open(news);
}
