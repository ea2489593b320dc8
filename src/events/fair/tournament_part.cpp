/*
 * Holds a tournament's standing and works out its rank and prizes. Server data enters through
 * InitializeByData, which weighs it against the points won locally; tables enter through
 * GetLeaderBoard or GetLeaderBoardByKey and lead to SetPositionByRank, which tells the listeners.
 * Id ties the standing to one run: EndEvent empties it, and IsOwn, AskForSettings and Keep treat
 * an empty one apart. The flight methods at the end choose the effect for each kind.
 */
#include "events/fair/tournament_part.h"

#include "core/game/game_controller.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/products/product_sources.h"
#include "events/fair/league_view_data.h"
#include "events/fair/tournament_event_save_item.h"
#include "events/fair/tournament_prize.h"
#include "events/fair/tournament_server.h"
#include "events/special_events/event_record.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "events/special_events/parts/icon_parts.h"
#include "social/teams/teams_controller.h"

void TournamentPart::Describe(ClassInfo<TournamentPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, type, fixedLeaderboardSize, leagueViewData, rewardSetting, finishQuestId);
}

// ---- As the server tells it

bool TournamentPart::IsOwn(const M3TournamentDTO& data) const {
    // Before the server has given an Id, points can already have been won; then the event's order
    // tells whether the data belong to the same run.
    return Id.empty() ? EventItem && EventItem->Order() == data.order : data.m3TourId == Id;
}

int TournamentPart::InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status) {
    // Points of another run count as 0, so that they aren't sent to this one.
    const int won = IsOwn(data) ? Scores : 0;
    // With an Id, 130 points here and 100 on the server, nothing is taken over and 30 is returned.
    // Without an Id the data are taken all the same, since the run needs its Id, status and end
    // time.
    if (won <= data.score || Id.empty()) Take(data, status);
    if (won <= data.score) return 0;
    // Take may just have set the server's lower score, so the points won here are put back.
    Scores = won;
    AskForSettings();
    return Scores - data.score;
}

void TournamentPart::Take(const M3TournamentDTO& data, M3TournamentStatus status) {
    // Has to be compared before Id is overwritten. The rank is set without raising
    // OnPositionByRankChanged.
    if (data.m3TourId != Id) _positionByRank = 0; // the rank belongs to another run's table
    Id = data.m3TourId;
    Status = status;
    EndTime = data.endTime;
    Position = data.position;
    Scores = PrevScores = data.score;
    League = data.league;
    NewLeague = data.nowLeague;
    LeaderboardKey = data.leaderboardKey;
    Order = data.order;
    FinishTournament = data.finishTournament;
    AskForSettings();
}

void TournamentPart::AskForSettings() {
    // Settings once found are kept, so the calls from Take and InitializeByData ask no more.
    if (_m3SettingsData) return;
    TournamentGameServer::Instance().GetTournamentSettings(
        {this, [this](Shared<std::vector<M3SettingsTournamentData>> all) {
             // The run may have ended before the answer came; EndEvent then has cleared Id.
             if (!all || Id.empty()) return;
             // The settings' id has to occur somewhere within Id: "royal" would fit "royal_12". An
             // empty one is skipped, because it would be found in every Id. The first fit wins.
             for (const M3SettingsTournamentData& one : *all)
                 if (!one.id.empty() && Id.find(one.id) != Id.npos) {
                     _m3SettingsData = MakeShared<M3SettingsTournamentData>(one);
                     return;
                 }
         }});
}

// ---- Its table

void TournamentPart::GetLeaderBoard(Action<Leaderboard> callback, TeamLeaderboardTypes) {
    TournamentGameServer::Instance().GetLeaderBoards(
        {this, [this, callback](TournamentGameServer::Leaderboards all) { OnGetLeaderBoard(all, callback); }}, type,
        TeamLeaderboardTypes::general, fixedLeaderboardSize);
}

void TournamentPart::OnGetLeaderBoard(const Shared<std::vector<M3TournamentLeaderboard>>& all,
                                      const Action<Leaderboard>& callback) {
    const Leaderboard own = Own(all);
    // The rank is updated before the callback, which can then rely on PositionByRank. Without a
    // table of this kind the last rank stays, and the callback gets null.
    if (own) UpdatePositionByRank(own);
    callback(own);
}

TournamentPart::Leaderboard TournamentPart::Own(const Shared<std::vector<M3TournamentLeaderboard>>& all) {
    if (all)
        for (M3TournamentLeaderboard& one : *all)
            if (one.type == type) {
                PointTarget = one.pointTarget;
                // Points at the entry but shares ownership of the whole list, so the table stays
                // valid after the list is let go, without a copy.
                return Leaderboard(std::shared_ptr<M3TournamentLeaderboard>(all, &one));
            }
    return {};
}

void TournamentPart::UpdatePositionByRank(const Leaderboard& leaderboard) {
    const M3TournamentLeaderboardDTO* mine = leaderboard ? leaderboard->Mine() : nullptr;
    // -1 means that there is no table or no row of the player's in it.
    SetPositionByRank(mine ? mine->rank : -1);
}

void TournamentPart::SetPositionByRank(int place) {
    // The new place is stored before listeners hear of it. Going from 7 to 5 raises 5; 7 again
    // raises nothing.
    if (std::exchange(_positionByRank, place) != place) OnPositionByRankChanged.Raise(place);
}

void TournamentPart::GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes) {
    TournamentGameServer::Instance().GetLeaderBoard(LeaderboardKey, 0,
                                                    {this, [this, callback](Leaderboard leaderboard) {
                                                         // Unlike OnGetLeaderBoard, this also runs for a null
                                                         // table, and the rank then becomes -1.
                                                         UpdatePositionByRank(leaderboard);
                                                         callback(leaderboard);
                                                     }});
}

// ---- Its prizes

Ref<RewardEventData> TournamentPart::GetReward(int place) const {
    if (!rewardSetting) return {};
    // A place below 1 asks for the prize at the player's own position.
    if (place < 1) place = PositionForReward();
    // The first level that reaches the place wins, so levels must ascend. With 1, 3 and 10, place
    // 2 gets the reward of level 3, and place 11 gets none.
    for (const Shared<RewardNestedEventData>& reward : rewardSetting->RewardsWithLeague())
        if (reward->level >= place) return reward;
    // The list without leagues is used only if the other is empty, not when a place merely finds
    // nothing there.
    if (rewardSetting->RewardsWithLeague().empty())
        for (const Shared<RewardEventData>& reward : rewardSetting->RewardsNoLeague())
            if (reward->level >= place) return reward;
    return {};
}

std::vector<Products::Product> TournamentPart::GetRewardProducts(int place) const {
    const Ref<RewardEventData> reward = GetReward(place);
    if (!reward) return {};
    const Ref<RewardNestedEventData> byLeague = reward.As<RewardNestedEventData>();
    // A nested reward holds a pack for each league, and the player's current League chooses; a
    // plain one has a single pack.
    const Ref<Products::BaseProductsPack> pack =
        byLeague ? Ref<Products::BaseProductsPack>(byLeague->GetPackByLeague(League)) : reward->Pack();
    return pack ? pack->GetBaseProducts() : std::vector<Products::Product>();
}

std::vector<Products::Product> TournamentPart::GetRewardProductListDivided(int divideValue, int place) const {
    std::vector<Products::Product> products = GetRewardProducts(place);
    // Whole numbers: 7 divided by 3 gives 2 and the rest is lost, while 2 divided by 3 gives 0. A
    // divisor of 0 gives 0 instead of a division by zero.
    for (Products::Product& product : products) product.count = divideValue ? product.count / divideValue : 0;
    return products;
}

std::vector<Products::Product> TournamentPart::Prizes(int place) const {
    // A team's prize is split by the largest team size, not by how many members there are: 100
    // with a limit of 20 gives 5 each, even in a team of 4.
    std::vector<Products::Product> prizes =
        IsTeamTournament() ? GetRewardProductListDivided(Game()->TeamsController()->MaxTeamMembers, place)
                           : GetRewardProducts(place);
    // Keepsakes are for first place. They are added after the split, so each member of a team gets
    // them whole.
    if (rewardSetting && (place < 1 ? PositionForReward() : place) == 1)
        for (const Keepsake& keepsake : rewardSetting->Keepsakes())
            if (keepsake.type == type) prizes.insert(prizes.end(), keepsake.products.begin(), keepsake.products.end());
    // Comes last, so that it sees prizes and keepsakes together.
    return Products::PayForPlenty(std::move(prizes));
}

void TournamentPart::CompleteTournament() { TournamentPrize::Open(*this); }

// ---- Leagues

const std::vector<LeagueViewData>& TournamentPart::GetLeagueViewData() const {
    // Static, because the method returns a reference that has to outlive the call.
    static const std::vector<LeagueViewData> none;
    if (!leagueViewData) return none;
    if (leagueViewData->leagueViewData.empty())
        Log::Error("League view data array undefined, check " + leagueViewData->AssetPath());
    return leagueViewData->leagueViewData;
}

// Below 5 it is true even if the league stays the same. At 5 it takes a step down: 5 to 4 gives
// true, 5 to 5 false.
bool TournamentPart::IsNeedShowLeagueSwitch() const { return League < 5 || (League == 5 && NewLeague < 5); }

// ---- Its life

void TournamentPart::EndEvent() {
    // With Id empty and Scores 0, Keep writes no entry for this part, and IsOwn goes by the order
    // again.
    Id.clear();
    FinishTournament = false;
    EndTime = League = Scores = PrevScores = IndividualScore = PrevIndividualScore = Position = 0;
}

void TournamentPart::ResetEvent() {
    // Named with its class, so an override in a derived part isn't called. EndEvent leaves Status
    // alone; here it becomes Active again.
    TournamentPart::EndEvent();
    Status = M3TournamentStatus::Active;
}

void TournamentPart::Keep(EventRecord& record) {
    using Saved = TournamentEventSaveItem::TournamentPart;
    std::vector<Saved>& all = record.Universal<TournamentEventSaveItem>().ps;
    const auto isActive = [this](const Saved& saved) {
        return saved.type == type && saved.status == M3TournamentStatus::Active;
    };
    auto found = std::ranges::find_if(all, isActive);
    if (record.Reads()) {
        // Nothing saved for this kind: the fields keep the values they have.
        if (found == all.end()) return;
    } else {
        // Points won before the server gave an Id are saved under an empty one. Such an entry is
        // removed at each write and, if still needed, added anew below, so none is left beside the
        // entry that has the Id.
        std::erase_if(all, [&](const Saved& saved) { return isActive(saved) && saved.id.empty(); });
        // If several active entries of this kind remain, the whole list is emptied, with the
        // entries of other kinds in it.
        if (std::ranges::count_if(all, isActive) > 1) all.clear();
        // Without an Id a part is still worth saving if it has points.
        if ((Id.empty() && !Scores) || Status != M3TournamentStatus::Active) return;
        // Searched again, because the removals above may have made the earlier iterator invalid.
        found = std::ranges::find(all, Id, &Saved::id);
        if (found == all.end()) found = all.emplace(all.end());
    }
    Saved& saved = *found;
    record.Value(saved.id, Id);
    record.Value(saved.type, type);
    record.Value(saved.status, Status);
    record.Value(saved.endTime, EndTime);
    record.Value(saved.position, Position);
    record.Value(saved.scores, Scores);
    record.Value(saved.league, League);
    record.Value(saved.prevScores, PrevScores);
    record.Value(saved.individualScore, IndividualScore);
    record.Value(saved.prevIndividualScore, PrevIndividualScore);
    record.Value(saved.pointTarget, PointTarget);
    record.Value(saved.finishTournament, FinishTournament);
}

// ---- How points fly

static MainScreenEffects& Effects() { return *MainScreenEffects::Instance(); }

// MainScreenEffects must exist by the time one of these flights is asked for, as Effects doesn't
// check it.
Shared<IFlyEffectPresenter> TopFinderTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    return Effects().CollectTopFinderTournamentItems(place, from, to);
}
Shared<IFlyEffectPresenter> TopFinderTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Effects().CollectTopFinderTournamentItemsMainUI(place, from, to);
}
Shared<IFlyEffectPresenter> TopPorterTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    return Effects().CollectTopPorterTournamentItems(place, from, to, {});
}
Shared<IFlyEffectPresenter> TopPorterTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Effects().CollectTopPorterTournamentItemsMainUI(place, from, to);
}
Shared<IFlyEffectPresenter> TopScoreTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Effects().CollectTopScoreTournamentItemsMainUI(place, from, to);
}
Shared<IFlyEffectPresenter> BonusTimeTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    return Effects().CollectBonusTimeTournamentItems(place, from, to);
}
Shared<IFlyEffectPresenter> BonusTimeTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Effects().CollectBonusTimeTournamentItemsMainUI(place, from, to);
}
// To the crowns' own counter.
Shared<IFlyEffectPresenter> RoyalRushTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    // The flight needs the id of the counter's element, which is read from the prefab that the
    // event's HUD part names.
    const Ref<HUDAdditionalPart> counter = EventItem->GetPart<HUDAdditionalPart>();
    const Ref<UISpecialEventHUDElement> element = counter ? counter->GetElementPrefab() : nullptr;
    if (element && !element->elementId.empty())
        return Effects().IncreaseRoyalRushItems(place, from, to, element->elementId);
    // Also reached if the part has no element or the element no id. The caller then gets an empty
    // presenter.
    Log::Error("ERROR >> GetTournamentItemFlyEffectHO >> EventItem.GetPart<HUDAdditionalPart>() NULL");
    return {};
}
Shared<IFlyEffectPresenter> RoyalRushTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Effects().IncreaseRoyalRushItemsMainUI(place, from, to, "");
}
