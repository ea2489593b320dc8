/*
 * Keeps the player's progress in the speed event on the device, talks to LeagueServer, and builds
 * the ranked league from its replies. After Init, changes of the model flow into kept through the
 * handlers of Follow, until DeInit takes them off. Finds gather in kept.RoomProgresses and
 * PutItems sends them; a success drops the cached replies, so that the next GetLeague asks anew.
 * GetLeague hands a reply, cached or new, to ReadLeague, which adds made-up players and then ranks
 * everyone.
 */
#include "hidden_object/classic/league/speed_event_repository.h"

#include "core/settings/resource_manager.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "data/time/date_time_utils.h"
#include "engine/assets/text_asset.h"
#include "engine/files/preferences.h"
#include "engine/text/base64.h"
#include "engine/text/unicode.h"
#include "hidden_object/classic/league/league_server.h"
#include "hidden_object/classic/league/speed_event_data.h"
#include "network/server/game_server.h"

namespace SpeedEvents {

using engine::Preferences::GetInt;
using engine::Preferences::SetInt;

static constexpr const char* TriesKey = "SpeedEventScenePlaysTry"; // of the present set

static SpeedEventModel& TheModel() { return DataHanler::Data().speedEventModel; }
// Unlike plain %, this gives 0 to length - 1 for a negative value too, so it can serve as an
// index: -1 with length 3 becomes 2. A length of 0 gives 0, so callers must rule out an empty list
// before they index.
static int Remainder(int64_t value, size_t length) {
    const auto by = int64_t(length);
    return by ? int(((value % by) + by) % by) : 0;
}

void SpeedEventRepository::EventProgressSnapshot::Describe(ClassInfo<EventProgressSnapshot>& c) {
    SAVED_AS(c, EventId, "a");
    SAVED_AS(c, AccumulatedItems, "b");
    SAVED_AS(c, RewardCollectTime, "c");
    SAVED_AS(c, TutorialStep, "d");
    SAVED_AS(c, ExpirationEventTimes, "e");
    SAVED_AS(c, DisplayedPlace, "f");
    SAVED_AS(c, IsPlayerNameSaved, "g");
    SAVED_AS(c, RoomProgresses, "h");
    c.Field("PaidEvents", &EventProgressSnapshot::PaidEvents).Key("i");
}

// ---- Settings

const SpeedEventData& SpeedEventRepository::Settings() {
    static const SpeedEventData none;
    const auto settings = ResourceManager::GetResource<SpeedEventData>(SpeedEventDataPath);
    return settings ? *settings : none;
}

const std::vector<SpeedEventRepository::NameTable>& SpeedEventRepository::FakeNames() {
    // Read once, at the first call. A missing file leaves the list empty for the whole run; then
    // IsQuestCondition is false and no made-up players are added.
    static const std::vector<NameTable> tables = [] {
        std::vector<NameTable> read;
        const auto file = ResourceManager::GetResource<engine::TextAsset>("OfflineGameAssets/Json",
                                                                          "SpeedEventsGeneratedFakeNamesTables");
        if (file) engine::FromJson(file->Text(), read);
        return read;
    }();
    return tables;
}

// A day counts only once its quest 1 is completed; until then the day before decides. Days 11 to
// 15 give pack 1, 16 to 20 pack 2, the rest pack 0. On day 16 with quest 1 open, 16 - 1 = 15 still
// gives pack 1. PlaysKey is built from this index, so each pack has its own counter of plays.
int SpeedEventRepository::LeaguePackIndex() {
    const QuestsDayData& today = DataHanler::Data().renovation.quests.CurrentDay();
    const int day = today.currentQuestDayId - !today.CheckCompleted(1);
    return day < 11 || day > 20 ? 0 : day < 16 ? 1 : 2;
}

static std::vector<RoomPack> RoomSets(const SpeedEventData& settings, int packIndex) {
    const std::vector<LeaguePack>& packs = settings.LeaguePacks;
    return size_t(packIndex) < packs.size() ? packs[size_t(packIndex)].RoomPacks : std::vector<RoomPack>();
}

std::vector<SpeedEventReward> SpeedEventRepository::GetRewards() const {
    std::vector<SpeedEventReward> rewards;
    for (const SpeedEventData::Reward& reward : Settings().Rewards)
        rewards.emplace_back(reward.PositionId, reward.CoinsReward);
    return rewards;
}
int SpeedEventRepository::GetPlayerInLeagueGroup() const { return Settings().PlayersInLeagueGroup; }
int SpeedEventRepository::GetMaxRewardedPosition() const { return Settings().MaxRewardedPosition; }
int SpeedEventRepository::GetRequiredDay() const { return Settings().RequiredDay; }
int SpeedEventRepository::GetRequiredQuest() const { return Settings().RequiredQuest; }
int64_t SpeedEventRepository::GetRewardOverdueTime() const { return Settings().RewardOverdueTime; }

bool SpeedEventRepository::IsQuestCondition() const {
    if (FakeNames().empty() || RoomSets(Settings(), LeaguePackIndex()).empty()) return false;
    const QuestsDayData& today = DataHanler::Data().renovation.quests.CurrentDay();
    return today.currentQuestDayId > GetRequiredDay() ||
           (today.currentQuestDayId == GetRequiredDay() && today.CheckCompleted(GetRequiredQuest()));
}

const std::string& SpeedEventRepository::GetPlayerName() const {
    return DataHanler::Data().gameSettings.GetPlayerName();
}
const std::string& SpeedEventRepository::GetPlayerId() const { return DataHanler::Data().common.playerData.userId; }
DateTime SpeedEventRepository::GetDateTimeNow() {
    return DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetCurrentTime());
}
bool SpeedEventRepository::IsConnectionAvailable() { return GameServer::IsInternetReachable(); }
bool SpeedEventRepository::IsRewardFresh() const {
    return GetDateTimeNow() <= TheModel().RewardCollectTime.Value().AddSeconds(GetRewardOverdueTime());
}

// ---- What is kept

void SpeedEventRepository::Init() {
    if (isInited) return;
    kept = LoadData<EventProgressSnapshot>(SpeedEventFileName);
    isLoaded = isInited = true;
    Follow(TheModel());
    hoSceneSet = Remainder(GetInt(PlaysKey()), 3);
    ResetCache();
}

void SpeedEventRepository::Follow(SpeedEventModel& model) {
    model.Tutorial.OnChangedEvent.Add(this, [this](SpeedEventTutorialStep step) { kept.TutorialStep = step; });
    // The time is filed under the event known at that moment. The model's EventId must be set
    // before its EventExpirationTime, or the new end would land on the old event.
    model.EventExpirationTime.OnChangedEvent.Add(
        this, [this](DateTime time) { kept.ExpirationEventTimes[kept.EventId] = time; });
    model.EventId.OnChangedEvent.Add(this, [this](int64_t id) {
        // An id equal to the kept one leaves its finds alone. A new id starts from zero and moves
        // on to the next set of rooms.
        if (id == kept.EventId) return;
        kept.EventId = id;
        kept.AccumulatedItems = 0;
        InitRoomProgresses();
    });
    model.RewardCollectTime.OnChangedEvent.Add(this, [this](DateTime time) { kept.RewardCollectTime = time; });
}

void SpeedEventRepository::DeInit() {
    SpeedEventModel& model = TheModel();
    model.Tutorial.OnChangedEvent.RemoveAll(this);
    model.EventExpirationTime.OnChangedEvent.RemoveAll(this);
    model.EventId.OnChangedEvent.RemoveAll(this);
    model.RewardCollectTime.OnChangedEvent.RemoveAll(this);
    // kept is emptied without a save, so changes that weren't written earlier are lost. The
    // handlers are off by now and can't fill it again.
    kept = {};
    isLoaded = isInited = false;
}

void SpeedEventRepository::Reset() {
    kept = {};
    // HasToWrite asks for this, so it must be set before SaveData for the blank record to be
    // written even when Init hasn't run.
    isLoaded = true;
    ResetCache();
    SaveData();
    SetInt(PlaysKey(), 0);
    SetInt(TriesKey, 0);
}

DateTime SpeedEventRepository::GetExpirationTime(int64_t eventId) const {
    const auto found = kept.ExpirationEventTimes.find(eventId);
    return found == kept.ExpirationEventTimes.end() ? GetDateTimeNow() : found->second;
}

// The id in PaidEvents makes a second call do nothing. It goes in before the save, or a restart
// could find the coins without the mark. GetEventRewards takes it out once the service reports the
// event as paid; from then on callers must go by the dispatched state.
void SpeedEventRepository::PayReward(int64_t eventId, int64_t coins) {
    if (std::ranges::count(kept.PaidEvents, eventId)) return;
    kept.PaidEvents.push_back(eventId);
    GameValues::AddCoins(int(coins), true);
    DataHanler::InvokeSaveData();
}

// ---- Finds

void SpeedEventRepository::InitRoomProgresses() {
    // The counter walks through the sets in turn. With 3 sets and plays at 4, set 4 % 3 = 1 is
    // taken, hoSceneSet becomes 5 % 3 = 2, which HOSceneSet gives as 3, and 5 is stored.
    const int plays = GetInt(PlaysKey());
    const std::vector<RoomPack> sets = RoomSets(Settings(), LeaguePackIndex());
    kept.RoomProgresses.clear();
    if (sets.empty()) return;
    // Each room is entered with 0 so that the map isn't empty; GetRoomProgresses would otherwise
    // choose yet another set at its next call.
    for (const int room : sets[size_t(Remainder(plays, sets.size()))].RoomIds) kept.RoomProgresses[room] = 0;
    Log::Info("Room SET WILL BE = " + std::to_string(plays));
    hoSceneSet = Remainder(plays + 1, sets.size());
    SetInt(PlaysKey(), plays + 1);
    SetInt(TriesKey, 0);
}

const RoomMap& SpeedEventRepository::GetRoomProgresses() {
    if (kept.RoomProgresses.empty()) InitRoomProgresses();
    return kept.RoomProgresses;
}

void SpeedEventRepository::AccumulateItems(int addItemsCount, int roomId) {
    const Shared<SpeedEventPlayer>& player = TheModel().Player.Value();
    // When the played room isn't in the kept set, the rooms of the model's player, if it has some,
    // replace the whole set. This must come before the reference best is taken, since replacing
    // the map would leave it dangling.
    if (!kept.RoomProgresses.contains(roomId) && player && !player->RoomProgresses.Value().empty())
        kept.RoomProgresses = player->RoomProgresses.Value();
    int& best = kept.RoomProgresses[roomId];
    // Compared before best is raised. With a best of 7, a play of 9 is a top result and sets best
    // to 9; another 9 isn't one, yet AccumulatedItems grows by 9 both times.
    isTopResult = addItemsCount > best && addItemsCount != 0;
    kept.AccumulatedItems += addItemsCount;
    best = std::max(best, addItemsCount);
}

void SpeedEventRepository::AccumulateItems(int addItemsCount, const RoomMap& roomProgresses) {
    kept.AccumulatedItems += addItemsCount;
    kept.RoomProgresses = roomProgresses;
    kept.TutorialStep = addItemsCount >= 1 ? SpeedEventTutorialStep::Done : SpeedEventTutorialStep::Initial;
    SaveData();
}

void SpeedEventRepository::CountTry() { SetInt(TriesKey, GetInt(TriesKey) + 1); }

int SpeedEventRepository::GetTotalItems() {
    const Shared<SpeedEventPlayer>& player = TheModel().Player.Value();
    return player ? player->Items.Value() : GetTotalProgressFromRooms();
}

bool SpeedEventRepository::IsExistUntrackedItems() const {
    const Shared<SpeedEventPlayer>& player = TheModel().Player.Value();
    return !player || GetLocalPlayerScore() > SumOf(player->RoomProgresses.Value());
}

// ---- The service

template <class TRequest> static TRequest RequestOf(const std::string& player) {
    TRequest request;
    request.Id = player;
    return request;
}

void SpeedEventRepository::GetActiveEvent(Action<bool, int64_t, DateTime> callback) {
    if (!IsConnectionAvailable()) return callback(false, 0, GetDateTimeNow());
    using Reply = ClientProgressGetResponseDTOSpeedEvents;
    const Action<Shared<Reply>> answer(this, [callback](const Shared<Reply>& reply) {
        if (!reply) return callback(false, 0, GetDateTimeNow());
        if (reply->Events.empty()) return callback(true, 0, GetDateTimeNow());
        // The last event of the list is taken. Its end is worked out on the device's clock, to be
        // comparable with GetDateTimeNow; -5 seconds left is raised to 0 and means now.
        const auto& event = reply->Events.back();
        callback(true, event.EventId,
                 GetDateTimeNow().AddSeconds(std::clamp<int64_t>(event.SecondsLeft, 0, INT32_MAX)));
    });
    LeagueServer::GetProgress(RequestOf<ClientProgressGetRequestDTOSpeedEvent>(GetPlayerId()), answer);
}

void SpeedEventRepository::GetEventRewards(Action<bool, std::vector<SpeedEventEventReward>> callback) {
    if (!IsConnectionAvailable()) return callback(false, {});
    using Reply = ClientRewardsGetResponseDTOSpeedEvent;
    const Action<Shared<Reply>> answer(this, [this, callback](const Shared<Reply>& reply) {
        if (!reply) return callback(false, {});
        std::vector<SpeedEventEventReward> states;
        bool owesWord = false;
        // An event counts as dispatched if either side says so. With 5 and 6 in PaidEvents and the
        // service reporting only 5 as paid, 5 leaves the list, 6 stays, both are returned as
        // dispatched and owesWord becomes true.
        for (const auto& [event, hasPaid] : reply->Rewards) {
            const bool wasPaidHere = std::ranges::count(kept.PaidEvents, event) > 0;
            owesWord |= wasPaidHere && !hasPaid;
            if (hasPaid) std::erase(kept.PaidEvents, event);
            states.emplace_back(event, hasPaid || wasPaidHere);
        }
        std::ranges::sort(states, {}, [](const SpeedEventEventReward& state) { return state.EventId.Value(); });
        // The game had ended before the service heard that rewards were taken.
        if (owesWord) PutEventRewards(states, {});
        // The states are moved away here, so PutEventRewards must come before. If that request
        // fails, the ids are still in PaidEvents and the next GetEventRewards sends them again.
        callback(true, std::move(states));
    });
    LeagueServer::GetRewards(RequestOf<ClientRewardsGetRequestDTOSpeedEvent>(GetPlayerId()), answer);
}

void SpeedEventRepository::PutEventRewards(const std::vector<SpeedEventEventReward>& rewardStates,
                                           Action<bool> callback) {
    if (!IsConnectionAvailable()) return callback(false);
    auto request = RequestOf<ClientRewardsSetRequestDTOSpeedEvent>(GetPlayerId());
    for (const SpeedEventEventReward& state : rewardStates)
        request.Rewards[state.EventId.Value()] = state.IsRewardDispatched.Value();
    LeagueServer::SetRewards(request, Action<bool>(this, [callback](bool success) { callback(success); }));
}

void SpeedEventRepository::PutItems(int64_t eventId, Action<bool> callback) {
    if (eventId < 1 || !IsConnectionAvailable()) return callback(false);
    auto request = RequestOf<ClientProgressInsertRequestDTOSpeedEvent>(GetPlayerId());
    request.EventId = eventId;
    request.ItemsCount = GetTotalProgressFromRooms();
    request.RoomProgresses = GetRoomProgresses();
    // Once the model has a player, having no finds means there is nothing to send and counts as
    // success. While it has none, the request goes out even with 0.
    if (request.ItemsCount <= 0 && TheModel().Player.Value()) return callback(true);
    isPutingItems = true;
    // The flag and the cache are settled before callback runs, so a GetLeague called from within
    // it asks the service instead of reusing an older reply.
    LeagueServer::InsertProgress(request, Action<bool>(this, [this, callback](bool success) {
                                     isPutingItems = false;
                                     if (success) ResetCache();
                                     callback(success);
                                 }));
}

void SpeedEventRepository::PutPlayerName(const std::string& playerName, Action<bool> callback) {
    kept.IsPlayerNameSaved = false;
    if (!IsConnectionAvailable()) return callback(false);
    auto request = RequestOf<ClientNickNameSetRequestDTOSpeedEvent>(GetPlayerId());
    request.NickNameInBase64String = engine::ToBase64(playerName);
    LeagueServer::SetName(request, Action<bool>(this, [this, playerName, callback](bool success) {
                              // The name may have been changed again while the request was under
                              // way. Then the service has the older one and the flag must stay
                              // false, although callback hears of a success.
                              kept.IsPlayerNameSaved = success && playerName == GetPlayerName();
                              if (success) ResetCache();
                              callback(success);
                          }));
}

void SpeedEventRepository::GetLeague(int64_t eventId, Action<bool, Shared<SpeedEventLeague>> callback) {
    if (eventId < 1 || !IsConnectionAvailable()) return callback(false, {});
    const std::string path = SpeedEventLeagueGetURL + std::to_string(eventId);
    // The raw reply is cached, not the league made of it. ReadLeague builds new players each time,
    // so finds made since the reply still count in the ranking.
    if (const auto cached = GetCachedResponse(path)) return callback(true, ReadLeague(eventId, *cached));
    using Reply = ClientLeaguesGetResponseDTOSpeedEvent;
    const Action<Shared<Reply>> answer(this, [=, this](const Shared<Reply>& reply) {
        if (!reply || !reply->League) return callback(false, {});
        cachedRequests[path] = {reply, GetDateTimeNow()};
        callback(true, ReadLeague(eventId, *reply));
    });
    auto request = RequestOf<ClientLeaguesGetRequestDTOSpeedEvent>(GetPlayerId());
    request.EventId = eventId;
    LeagueServer::GetLeague(path, request, answer);
}

Shared<ClientLeaguesGetResponseDTOSpeedEvent> SpeedEventRepository::GetCachedResponse(const std::string& path) const {
    const auto found = cachedRequests.find(path);
    if (found == cachedRequests.end()) return {};
    // In whole seconds: 29,999 ms gives 29 and the reply is still used, 30,000 ms gives 30 and it
    // isn't. An age of -1 or less, after the clock was set back, rules it out too.
    const int64_t age = (GetDateTimeNow().milliseconds - found->second.LastResponseTime.milliseconds) / 1000;
    return age >= 0 && age < DefaultCacheSecondsDuration ? found->second.Response
                                                         : Shared<ClientLeaguesGetResponseDTOSpeedEvent>();
}

// ---- A league. Its players come from others, so nothing in it is taken as it is.

static std::string NameFrom(const std::string& base64) {
    // Text that can't be decoded becomes empty and ends as the default name, as does one of
    // control characters alone. Those are dropped but still use up a turn of the loop: 5 of them
    // followed by 50 letters leave 35 letters.
    constexpr int MostLetters = 40;
    std::string name;
    const std::string text = engine::FromBase64(base64).value_or("");
    std::string_view rest = text;
    for (int letters = 0; letters < MostLetters && !rest.empty(); ++letters)
        if (const char32_t letter = engine::TakeCharacter(rest); letter >= U' ') engine::AppendUtf8(name, letter);
    return name.empty() ? GameSettingsData::DefaultName : name;
}

static RoomMap RoomsFrom(const WireRooms& rooms) {
    constexpr size_t MostRooms = 20;
    RoomMap taken;
    for (const auto& [room, items] : rooms)
        if (taken.size() < MostRooms) taken[room] = std::max(items, 0);
    return taken;
}

Shared<SpeedEventLeague> SpeedEventRepository::ReadLeague(int64_t eventId,
                                                          const ClientLeaguesGetResponseDTOSpeedEvent& reply) {
    constexpr size_t MostPlayers = 100;
    PlayerList players;
    for (const auto& player : reply.League->Players)
        if (players.size() < MostPlayers)
            players.push_back(MakeShared<SpeedEventPlayer>(
                player.PlayerId, NameFrom(player.PlayerNameBase64), std::max(player.ItemsCount, 0), player.Position,
                player.IsCurrentUser, false, RoomsFrom(player.RoomProgresses), player.VipTime));
    const auto type = reply.League->LeagueTypeId == int(LeagueTypes::PremierLeague) ? LeagueTypes::PremierLeague
                                                                                    : LeagueTypes::FirstLeague;
    const int group = int(std::clamp<int64_t>(reply.League->GroupId.value_or(0), 0, INT32_MAX));
    const auto league = MakeShared<SpeedEventLeague>(type, group, std::move(players));
    // Made-up players come in with place 1 and get their real one from the ranking, so they must
    // be added before it.
    FillEmptyPositionsByFakePlayers(eventId, *league);
    UpdatePlayerPositionInLeague(eventId, *league);
    return league;
}

void SpeedEventRepository::FillEmptyPositionsByFakePlayers(int64_t eventId, SpeedEventLeague& league) const {
    if (FakeNames().empty()) return;
    // The id picks the table, so an event gets the same made-up names at each reading. The cast
    // may turn a large id negative, which Remainder can take: with 3 tables, 7 gives table 1, and
    // 2147483648 becomes -2147483648 and gives 1 as well.
    const NameTable& table = FakeNames()[size_t(Remainder(int32_t(eventId), FakeNames().size()))];
    std::vector<std::pair<std::string, int>> sorted(table.begin(), table.end());
    std::ranges::stable_sort(sorted, std::greater(), &std::pair<std::string, int>::second);
    PlayerList players = league.Players.Collection();
    // The group is filled up to the table's size, from the weakest name upward, so real players
    // displace the strongest made-up ones first. With 30 names and 24 players, 6 are added: four
    // with 5, 4, 3 and 2 finds in place of their own, and two that keep theirs. The signed count
    // turns negative for a larger group and adds nobody.
    const int count = int(sorted.size()) - int(players.size());
    for (int i = 0; i < count; ++i) {
        const auto& [name, its] = sorted[sorted.size() - 1 - size_t(i)];
        const int items = i < NumFakeLooserPlayers ? MaxFakeLooserItemsCount - i : its;
        players.push_back(
            MakeShared<SpeedEventPlayer>(SpeedEventPlayer::FakeId, name, items, 1, false, true, RoomMap(), 0));
    }
    league.Players.SetCollection(std::move(players));
}

void SpeedEventRepository::UpdatePlayerPositionInLeague(int64_t eventId, SpeedEventLeague& league) {
    // What is on its way to the service counts already; after the end, by the service's clock, only what has arrived.
    const auto isIt = [eventId](const SpeedEventEventReward& finished) { return finished.EventId.Value() == eventId; };
    // An event in EventRewardsState is finished, so local finds no longer count. While it runs
    // they can only raise the number: 12 here against 9 from the service gives 12, but 5 here
    // leaves 9.
    const bool runs = eventId == kept.EventId && std::ranges::none_of(TheModel().EventRewardsState.Collection(), isIt);
    if (const auto player = league.CurrentPlayer(); player && runs)
        if (const int here = GetTotalProgressFromRooms(); here > player->Items.Value()) player->Items.SetValue(here);

    PlayerList players = league.Players.Collection();
    std::ranges::stable_sort(players, std::greater(), [](const auto& player) { return player->Items.Value(); });
    // Equal finds share a place and the next lower count takes the following one: 9, 9, 7 become
    // 1, 1, 2. Starting items at -1, below the counts ReadLeague lets in, gives the first player
    // place 1.
    int place = 0, items = -1;
    for (const Shared<SpeedEventPlayer>& player : players) {
        place += player->Items.Value() != items;
        items = player->Items.Value();
        player->Position.SetValue(place);
    }
    league.Players.SetCollection(std::move(players));
}

} // namespace SpeedEvents
