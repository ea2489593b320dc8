#pragma once
#include "economy/claims/claim.h"
#include "events/clinic/item_shop_rewards.h"
#include "events/fair/tournament_event_item.h"

class IItemShopData;
class LeagueNews;
class TournamentRewardPartDependent;
class TournamentRewardWindowQueue;

// A tournament that is over: its result is shown, and its prize paid. Content has one as a template for each kind.
class TournamentRewardPart : public TournamentPart {
public:
    static void Describe(ClassInfo<TournamentRewardPart>& c);
    std::string keeper;      // who hands the prize over: a HalfFigure's look
    std::string keeperWords; // and says "TopFinder.First", ".Medal", ".Prize" or ".None"; empty: the usual

    void ProcessComplete(Action<> onShown);
    Ref<TournamentRewardPartDependent> DependentPart; // or none
    std::string laterLeagueWindow; // tells of the new league at the next return; empty: there is no need

    void GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes table) override;
    void CompleteTournament() override;
    Ref<BaseDialog> ShowOwed(const std::string& window, bool inTurn = false); // it is completed when that has closed
    void Keep(EventRecord&) override {}

    bool isAskedFor = false; // the player stands before it, so that it doesn't wait for its turn

protected:
    virtual void PlayFinishCutScene();
    Shared<TournamentRewardWindowQueue> GetCompleteWindowQueueByType();
    virtual void OnSuccessComplete(Claim::Answer answer);
    Action<> onShown; // the screen is free for the next result
};

// One whose prize lies beside that of another tournament: the chest of a team.
class TournamentRewardPartDependent : public TournamentRewardPart {
public:
    static void Describe(ClassInfo<TournamentRewardPartDependent>& c);
    std::string dependentTournamentId; // the event that shows it
    M3TournamentType dependentTournamentType = M3TournamentType::_teamStars;

protected:
    void PlayFinishCutScene() override; // alone, if the other one was collected before
    void OnSuccessComplete(Claim::Answer answer) override;
};

// With the rows of toys that the alpaca board gathers.
class TournamentItemShopRewardPart : public TournamentRewardPart {
public:
    static void Describe(ClassInfo<TournamentItemShopRewardPart>& c);
    void InitializeItemShopRewards(IItemShopData& data);
    std::vector<ItemShop::ItemShopRewardData> AvailableRewards; // of full rows
    void ReceiveAvailableRewards();                             // and of all others that are left

private:
    Ref<ItemShop::ItemShopRewards> rewards;
    std::vector<ItemShop::ItemShopRewardData> left;
};

// Collects what tournaments owe their player: one result each time he is back in the garden, and at once when he taps
// on one that has just ended. Whoever is welcomed back with a present sees the results after his next room.
class TournamentRewardEventItem : public SpecialEventItem {
public:
    using List = TournamentPointsController::List;
    // `onStarted` is also called when there is nothing to collect; not at all without a server.
    void ProcessRewardrDirectly(M3TournamentType type, Action<> onStarted);
    Event<> OnChestTaken; // the server has confirmed it
    bool IsShowing() const { return isShowing; }
    bool IsNext(M3TournamentType type) const { return shown < results.size() && results[shown]->type == type; }
    void LeaveForNextTime(const Ref<TournamentRewardPartDependent>& chest); // he is back in the garden

    void Prepare() override;
    void UpdatedPrepared() override;

private:
    static constexpr float WAIT_FOR_READY_TIME_LIMIT = 2;
    void CompletePrepare(List list);
    void OnGotTournaments(List list);
    void Collect(const M3TournamentDTO& tournament);
    Ref<TournamentRewardPart> MouldOf(const M3TournamentDTO& tournament) const; // none for a kind that isn't read out
    Shared<TournamentRewardPart> ResultOf(const M3TournamentDTO& tournament);   // nor has that one a result
    bool IsAskedFor(const TournamentRewardPart& part) const;
    void ResolveDependentRewardParts();
    void ShowNext();
    void TellLeague(LeagueNews& news);

    struct Request {
        M3TournamentType type;
        Action<> onStarted;
    };
    std::vector<Request> requests;
    std::vector<Shared<TournamentRewardPart>> results; // of this session
    Ref<TournamentRewardPart> current;                 // or the last one
    Shared<TournamentRewardPart> toldLeague;           // whose news was told last
    size_t shown = 0; // the first so many have had their turn, and so have chests that lie beside another prize
    bool isShowing = false;
    List cashedTournaments;
    int prepareWaitFinishInvokeId = -1;
};
