/*
 * Picks the tournaments that are over from the server's list and shows their results one after the
 * other, each prize going through a claim. A list comes in on two ways: Prepare waits for one that
 * UpdatedPrepared works off, and ProcessRewardrDirectly demands a new one for a given type. Both
 * run through Collect, ResolveDependentRewardParts and ShowNext. They share the vector results,
 * which the index shown divides: what lies before it has had its turn or lies beside another
 * prize, what lies from it on still waits. While isShowing is set, nothing else starts.
 */
#include "events/fair/tournament_reward_event.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "economy/gifts.h"
#include "economy/mail/return_bonus.h"
#include "events/clinic/i_item_shop_data.h"
#include "events/fair/booth_invitation.h"
#include "events/fair/reward_window_queue.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_prize.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "social/teams/teams_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- One result

void TournamentRewardPart::Describe(ClassInfo<TournamentRewardPart>& c) {
    c.Base<TournamentPart>();
    FIELDS(c, keeper, keeperWords);
}

// Boards are played on purpose. At a booth rooms count by themselves, and who never asked for it hears good news only.
static bool IsNews(const TournamentRewardPart& result) {
    using enum M3TournamentType;
    // Without points there is no news, whatever the type and even if the player asked.
    const bool isBoard = result.type == _dice || result.type == _diceChristmas || result.type == _diceAlpacas;
    return result.Scores > 0 && (isBoard || result.isAskedFor || result.HasReward() ||
                                 BoothInvitation::To(result.type, result.Order) == BoothInvitation::Answer::Joins);
}

void TournamentRewardPart::ProcessComplete(Action<> onScreenFree) {
    // Has to be set first, as the finish scene and its window queue take it from here. Each way
    // must end in calling it: until then ShowNext's isShowing stays set and no further result gets
    // its turn.
    onShown = std::move(onScreenFree);
    if (IsNews(*this)) return PlayFinishCutScene();
    CompleteTournament();
    onShown();
}

void TournamentRewardPart::PlayFinishCutScene() {
    Windows()
        ->GetWindow(UIConstants::DIALOG_CUTSCENE_DIALOG)
        ->ForceOpenInQueue({}, {finishQuestId, GetCompleteWindowQueueByType()});
}

Shared<TournamentRewardWindowQueue> TournamentRewardPart::GetCompleteWindowQueueByType() {
    using enum M3TournamentType;
    // The same three types count as boards in IsNews.
    if (type == _dice || type == _diceChristmas || type == _diceAlpacas)
        return MakeShared<DiceTournamentRewardWindowQueue>(this, onShown);
    return MakeShared<TournamentRewardWindowQueue>(this, onShown);
}

void TournamentRewardPart::GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes table) {
    if (!IsTeamTournament()) return TournamentPart::GetLeaderBoardByKey(std::move(callback), table);
    const Shared<Teams::TeamItem>& team = Game()->TeamsController()->CurrentTeam();
    // The callback is answered here too, with none, so whoever waits for the table isn't left
    // hanging.
    if (!team) return callback({});
    // Among his team's members he stands elsewhere than his team among the others.
    const bool isPlace = table != TeamLeaderboardTypes::players;
    TournamentGameServer::Instance().GetTeamFinishLeaderBoardByKey(
        LeaderboardKey, std::to_string(team->id), table, {this, [this, callback, isPlace](Leaderboard leaderboard) {
                                                              if (isPlace) UpdatePositionByRank(leaderboard);
                                                              callback(leaderboard);
                                                          }});
}

void TournamentRewardPart::CompleteTournament() {
    // Held to the end of the function, so it spans both the league news and the prize.
    // TournamentPrize::Open answers none for a run that has been paid, and then there is nothing
    // to listen to.
    const Hold together = Save()->SaveTogether();
    if (!laterLeagueWindow.empty()) LeagueNews::Open(*this, laterLeagueWindow);
    if (const Shared<Claim> prize = TournamentPrize::Open(*this))
        prize->onAnswer.Add(this, &TournamentRewardPart::OnSuccessComplete);
}

Ref<BaseDialog> TournamentRewardPart::ShowOwed(const std::string& window, bool inTurn) {
    return Gifts::Owe(Prizes(), {this, &TournamentRewardPart::CompleteTournament},
                      {.window = window, .data = MakeShared<TournamentRewardDialogData>(this), .inTurn = inTurn});
}

void TournamentRewardPart::OnSuccessComplete(Claim::Answer answer) {
    if (answer != Claim::Answer::Yes) return;
    Log::Info("Tournament " + Id + " finish");
}

// ---- A chest beside it

void TournamentRewardPartDependent::Describe(ClassInfo<TournamentRewardPartDependent>& c) {
    c.Base<TournamentRewardPart>();
    FIELDS(c, dependentTournamentId, dependentTournamentType);
}

void TournamentRewardPartDependent::PlayFinishCutScene() {
    // The next result may come only once this window is closed, hence onShown hangs on its
    // closing. A chest that was asked for doesn't queue for a turn.
    ShowOwed(UIConstants::DIALOG_TEAM_STARS_CHEST_TOURNAMENT_REWARD, !isAskedFor)->OnDialogCompletelyClose.Add(onShown);
}

void TournamentRewardPartDependent::OnSuccessComplete(Claim::Answer answer) {
    // The base's own check only leaves the base method, so the answer has to be looked at again
    // below.
    TournamentRewardPart::OnSuccessComplete(answer);
    if (answer != Claim::Answer::Yes) return;
    // An earlier week's leaves this week's alone.
    for (const auto& event : Game()->SpecialEvents()->GetSpecialItems<TeamChestTournamentEventItem>())
        if (event->Started() && event->Order() != Order) return;
    // Reached only if no other run has started: with a chest of order 3 and a started event of
    // order 4, the loop has returned and the block of week 4 stays unmarked.
    Save()->SavesData()->tb->teamStarChestTournamentBlock->rewarded = true;
    Save()->SaveAll(false);
    EventItem.As<TournamentRewardEventItem>()->OnChestTaken.Raise();
}

// ---- Toys

void TournamentItemShopRewardPart::Describe(ClassInfo<TournamentItemShopRewardPart>& c) {
    c.Base<TournamentRewardPart>();
    FIELDS(c, rewards);
}

void TournamentItemShopRewardPart::InitializeItemShopRewards(IItemShopData& data) {
    // Takes all rows not yet received, while AvailableRewards gets just the full ones among them.
    left = rewards->NotReceived(data);
    AvailableRewards.clear();
    for (const ItemShop::ItemShopRewardData& row : left)
        if (row.IsFull(data)) AvailableRewards.push_back(row);
}

void TournamentItemShopRewardPart::ReceiveAvailableRewards() {
    // Pays from left, not from AvailableRewards, and empties it beforehand, so a second call pays
    // nothing until it is filled again.
    for (const ItemShop::ItemShopRewardData& row : std::exchange(left, {}))
        ItemShop::ItemShopRewardPart::Pay(row, "AlpacaGet");
}

// ---- All results

static TournamentPointsController& TournamentPoints() { return TournamentEventItem::TournamentPointsController(); }

void TournamentRewardEventItem::Prepare() {
    // Stays true if the event isn't available, so nobody waits for a list in vain.
    IsReady = true;
    if (!IsAvailable()) return;
    IsReady = false;
    // Whichever comes first, the list or the time limit, makes this ready. The list isn't
    // requested here, only listened for.
    prepareWaitFinishInvokeId = InvokeHelper::Invoke({this, [this] { IsReady = true; }}, WAIT_FOR_READY_TIME_LIMIT);
    TournamentPoints().OnGotTournaments.Add(this, &TournamentRewardEventItem::CompletePrepare);
}

void TournamentRewardEventItem::CompletePrepare(List list) {
    // One Prepare takes one list. It may be none, in which case UpdatedPrepared finds nothing to
    // work off.
    TournamentPoints().OnGotTournaments.Remove(this, &TournamentRewardEventItem::CompletePrepare);
    cashedTournaments = list;
    IsReady = true;
}

void TournamentRewardEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    if (!IsAvailable()) return;
    // Taking the list out of its member keeps a second call from working it off again.
    if (const List list = std::exchange(cashedTournaments, nullptr)) {
        for (const M3TournamentDTO& tournament : *list) Collect(tournament);
        ResolveDependentRewardParts();
        for (size_t i = shown; i < results.size(); ++i) results[i]->isAskedFor = false;
        const Shared<LeagueNews> news = Claims::First<LeagueNews>();
        // While a return gift waits, the results are collected but stay in the queue. Otherwise
        // either the league news or the next result is shown, not both, and the news goes first.
        if (!ReturnGift::IsWaiting()) {
            if (news)
                TellLeague(*news);
            else
                ShowNext();
        }
    }
    InvokeHelper::RemoveInvoke(prepareWaitFinishInvokeId);
    IsReady = false;
}

void TournamentRewardEventItem::ProcessRewardrDirectly(M3TournamentType type, Action<> onStarted) {
    // Requests pile up until a list arrives, and a single list serves them all.
    requests.push_back({type, std::move(onStarted)});
    TournamentPoints().OnGotTournaments.Add(this, &TournamentRewardEventItem::OnGotTournaments);
    TournamentPoints().UpdateTournaments(true);
}

void TournamentRewardEventItem::OnGotTournaments(List list) {
    TournamentPoints().OnGotTournaments.Remove(this, &TournamentRewardEventItem::OnGotTournaments);
    // A list from before the end knows no result yet: the icon stays.
    if (!list || TournamentGameServer::Instance().IsDirtyTournaments()) {
        // The requests are forgotten without calling onStarted, and the message appears only if
        // there were some.
        if (!std::exchange(requests, {}).empty()) TournamentEventItem::ShowNoConnection();
        return;
    }
    for (const M3TournamentDTO& tournament : *list) {
        const Ref<TournamentRewardPart> mould = MouldOf(tournament);
        // The mould's type is enough to decide, so nothing is cloned for tournaments that nobody
        // asked for; those are left to the next return.
        if (mould && IsAskedFor(*mould)) Collect(tournament);
    }
    ResolveDependentRewardParts();
    // Whoever is asked for comes before those that wait for the next return.
    for (size_t i = shown; i < results.size(); ++i) results[i]->isAskedFor = IsAskedFor(*results[i]);
    // Stable, so both groups keep their order: of A, B, C, D with B and D asked for comes B, D, A,
    // C. It starts at shown, which the step before may have moved.
    std::ranges::stable_partition(results.begin() + ptrdiff_t(shown), results.end(), std::identity(),
                                  &TournamentRewardPart::isAskedFor);
    // The requests may be dropped only now, since IsAskedFor reads them above. Each onStarted is
    // called even if the list held no result for it.
    for (const Request& request : std::exchange(requests, {})) request.onStarted();
    ShowNext();
}

void TournamentRewardEventItem::Collect(const M3TournamentDTO& tournament) {
    if (tournament.status != M3TournamentStatus::End) return;
    // It is shown already, or its claim only waits for the server.
    if (std::ranges::any_of(results, [&](const auto& part) { return part->Id == tournament.m3TourId; }) ||
        Claims::Find<TournamentPrize>(tournament.m3TourId) ||
        Save()->Progress()->finishedLeaderBoardKey == tournament.leaderboardKey)
        return;
    // A tournament whose type has no part in the content gives no result and is passed over.
    if (const Shared<TournamentRewardPart> part = ResultOf(tournament)) results.push_back(part);
}

Ref<TournamentRewardPart> TournamentRewardEventItem::MouldOf(const M3TournamentDTO& tournament) const {
    return GetPart<TournamentRewardPart>(
        [&](const TournamentRewardPart& part) { return part.type == tournament.m3TourType; });
}

Shared<TournamentRewardPart> TournamentRewardEventItem::ResultOf(const M3TournamentDTO& tournament) {
    const Ref<TournamentRewardPart> mould = MouldOf(tournament);
    if (!mould) return {};
    // Works on a clone, so the mould can serve for further tournaments of its type.
    const Shared<TournamentRewardPart> part = mould->Clone().As<TournamentRewardPart>();
    part->Init(this);
    part->InitializeByData(tournament, M3TournamentStatus::End);
    return part;
}

// A chest is asked for with the tournament that it lies beside.
bool TournamentRewardEventItem::IsAskedFor(const TournamentRewardPart& part) const {
    const auto* const chest = dynamic_cast<const TournamentRewardPartDependent*>(&part);
    return std::ranges::count(requests, chest ? chest->dependentTournamentType : part.type, &Request::type) > 0;
}

// What lies beside another prize has no turn of its own.
void TournamentRewardEventItem::ResolveDependentRewardParts() {
    // Moving a chest to the front shifts those between by one, so the place i then holds one that
    // was looked at before, and none is skipped. Example: A, main, chest with shown at 0 becomes
    // chest, A, main with shown at 1. A chest whose main tournament isn't waiting stays where it
    // is and gets a turn of its own.
    for (size_t i = shown; i < results.size(); ++i) {
        const Shared<TournamentRewardPartDependent> chest = results[i].As<TournamentRewardPartDependent>();
        const auto main = std::find_if(results.begin() + ptrdiff_t(shown), results.end(), [&](const auto& part) {
            return chest && part->type == chest->dependentTournamentType;
        });
        if (main == results.end()) continue;
        (*main)->DependentPart = chest;
        // From here on the iterator main is invalid, so the chest had to be tied to its tournament
        // before. The local pointer keeps the chest alive between erase and insert.
        results.erase(results.begin() + ptrdiff_t(i));
        // A chest comes behind the results that are shown already.
        results.insert(results.begin() + ptrdiff_t(shown++), chest);
    }
}

void TournamentRewardEventItem::ShowNext() {
    if (isShowing || shown == results.size()) return;
    // Flag and index must be set before ProcessComplete, which calls back at once if the result is
    // no news and so enters ShowNext again. Example: with X no news, Y news and Z behind them, one
    // call completes X silently, shows Y and leaves Z waiting.
    isShowing = true;
    current = results[shown++];
    // Both answers are taken before the result is processed, so the callback judges it as it was
    // when its turn came.
    current->ProcessComplete({this, [this, isNews = IsNews(*current), hasPrize = current->HasReward()] {
                                  isShowing = false;
                                  if (!isNews) return ShowNext();
                                  // One return to the garden has two windows at most.
                                  if (!hasPrize) Game()->SpecialEvents()->SayGoodbye();
                              }});
}

// It becomes the next one again.
void TournamentRewardEventItem::LeaveForNextTime(const Ref<TournamentRewardPartDependent>& chest) {
    // Searches only what lies before shown; a chest that isn't there changes nothing. Example:
    // chest, main, D with shown at 2 turns into main, chest, D with shown at 1, so the chest is
    // next and D follows.
    const auto done = results.begin() + ptrdiff_t(shown);
    const auto place = std::find_if(results.begin(), done, [&](const auto& part) { return part.get() == chest.Get(); });
    if (place == done) return;
    std::rotate(place, place + 1, done);
    --shown;
}

void TournamentRewardEventItem::TellLeague(LeagueNews& news) {
    if (isShowing) return;
    const Ref<BaseDialog> window = Windows()->GetWindow(news.window);
    // The member holds the part beyond this call, as the window is handed no more than a Ref to
    // it.
    toldLeague = ResultOf(news.tournament);
    // Another version of the game had this window or league.
    if (!window || !toldLeague) return Claims::Settle(news, Claim::Answer::No);
    isShowing = true;
    // The claim is settled only when the window has closed, and isShowing blocks the results until
    // then. The claim may be gone by that time, hence the check.
    window->OnDialogCompletelyClose.Add(this, [this, news = Ref<LeagueNews>(&news)] {
        isShowing = false;
        if (news) Claims::Settle(*news, Claim::Answer::Yes);
        Game()->SpecialEvents()->SayGoodbye();
    });
    window->OpenInQueue({}, {Ref<TournamentPart>(toldLeague)});
}
