#pragma once
#include "data/older_game/local_data.h"
#include "data/time/date_time_text.h"
#include "hidden_object/classic/league/speed_event_model.h"

namespace SpeedEvents {

class SpeedEventData;
struct ClientLeaguesGetResponseDTOSpeedEvent;

// What the league keeps on this device, its settings, and the way to its service. Between Init and DeInit what is kept
// follows the model. Each question to the service is answered once, at once where there is no connection.
class SpeedEventRepository : public AbstarctDataModel {
public:
    bool IsBackFromHoEventEnd = false; // the event ended while a level was played

    void Init();
    void DeInit();
    void Reset(); // nothing was ever played
    void ResetCache() { cachedRequests.clear(); }

    // ---- Finds
    // The best of each room of the present set, which is chosen here if there is none yet.
    const RoomMap& GetRoomProgresses();
    void InitRoomProgresses(); // the next set
    void AccumulateItems(int addItemsCount, int roomId);
    void AccumulateItems(int addItemsCount, const RoomMap& roomProgresses); // from another account
    const RoomMap& GetLoaclRoomProgresses() const { return kept.RoomProgresses; }
    int GetLocalPlayerScore() const { return SumOf(kept.RoomProgresses); }
    int GetTotalProgressFromRooms() { return SumOf(GetRoomProgresses()); }
    int GetTotalItems();
    bool IsExistUntrackedItems() const; // that the service hasn't counted
    bool IsLastBestResult() const { return isTopResult; }
    static void CountTry(); // one more of the present set
    int HOSceneSet() const { return hoSceneSet + 1; }
    bool IsPutingItems() const { return isPutingItems; }

    // ---- What is kept
    int64_t GetEventId() const { return kept.EventId; }
    SpeedEventTutorialStep GetTutorial() const { return kept.TutorialStep; }
    DateTime GetRewardCollectTime() const { return kept.RewardCollectTime; }
    bool IsPlayerNameSaved() const { return kept.IsPlayerNameSaved; }
    int DisplayedPlace() const { return kept.DisplayedPlace; }
    void SetDisplayedPlace(int place) { kept.DisplayedPlace = place; }
    DateTime GetExpirationTime(int64_t eventId) const; // now, when it isn't known
    void RemoveEventExpirationTime(int64_t eventId) { kept.ExpirationEventTimes.erase(eventId); }
    // Puts the coins into the older game's purse, once for each event, and saves both together.
    void PayReward(int64_t eventId, int64_t coins);

    // ---- Settings
    std::vector<SpeedEventReward> GetRewards() const;
    int GetPlayerInLeagueGroup() const;
    int GetMaxRewardedPosition() const;
    int GetRequiredDay() const;
    int GetRequiredQuest() const;
    int64_t GetRewardOverdueTime() const; // seconds
    // Whether the story has come to the league. Without rooms or names for it there is none.
    bool IsQuestCondition() const;

    const std::string& GetPlayerName() const;
    const std::string& GetPlayerId() const;
    static DateTime GetDateTimeNow(); // the device's
    static bool IsConnectionAvailable();
    // Whether a finished event's reward was collected so lately that the event still counts.
    bool IsRewardFresh() const;

    // ---- The service
    void GetActiveEvent(Action<bool, int64_t, DateTime> callback); // success, event or 0, its end
    void GetEventRewards(Action<bool, std::vector<SpeedEventEventReward>> callback);
    void PutEventRewards(const std::vector<SpeedEventEventReward>& rewardStates, Action<bool> callback);
    void PutItems(int64_t eventId, Action<bool> callback);
    void PutPlayerName(const std::string& playerName, Action<bool> callback);
    void PutVip(int64_t eventId, Action<bool> callback) {} // nobody sells it
    // The group, filled up with made-up players and ranked; none when it failed.
    void GetLeague(int64_t eventId, Action<bool, Shared<SpeedEventLeague>> callback);
    // Whether an initialisation may ask the service: while a tester runs the league.
    bool AllowStartRemoteInit() const { return allowsRemoteInit; }
    void SetAllowNextRemoteInit() { allowsRemoteInit = true; }
    void SendWindowOpenAnalytics(const std::string& windowType) {}

private:
    static constexpr const char* SpeedEventDataPath = "GameConfiguration/SpeedEvent";
    static constexpr const char* SpeedEventFileName = "SpeedEventEventMemory";
    static constexpr const char* SpeedEventLeagueGetURL = "spevent/league/get";
    static constexpr int NumFakeLooserPlayers = 4, MaxFakeLooserItemsCount = 5;
    static constexpr int DefaultCacheSecondsDuration = 30;

    struct EventProgressSnapshot {
        static void Describe(ClassInfo<EventProgressSnapshot>& c);
        int64_t EventId = 0;
        int AccumulatedItems = 0; // over all plays
        DateTime RewardCollectTime;
        SpeedEventTutorialStep TutorialStep = SpeedEventTutorialStep::Initial;
        OrderedMap<int64_t, DateTime> ExpirationEventTimes;
        int DisplayedPlace = 0;
        bool IsPlayerNameSaved = false;
        RoomMap RoomProgresses;
        std::vector<int64_t> PaidEvents; // of which the service may not have heard yet
    };
    struct CachedRequestData {
        Shared<ClientLeaguesGetResponseDTOSpeedEvent> Response;
        DateTime LastResponseTime;
    };
    using NameTable = OrderedMap<std::string, int>; // a made-up player's finds

    bool HasToWrite() const override { return isLoaded; } // never an empty one over what is stored
    bool Write() override { return SaveRecord(SpeedEventFileName, kept); }
    void Follow(SpeedEventModel& model);
    static const SpeedEventData& Settings(); // blank where there are none
    static const std::vector<NameTable>& FakeNames();
    static int LeaguePackIndex();
    static std::string PlaysKey() { return "SpeedEventPlays_" + std::to_string(LeaguePackIndex()); }

    Shared<SpeedEventLeague> ReadLeague(int64_t eventId, const ClientLeaguesGetResponseDTOSpeedEvent& reply);
    void FillEmptyPositionsByFakePlayers(int64_t eventId, SpeedEventLeague& league) const;
    void UpdatePlayerPositionInLeague(int64_t eventId, SpeedEventLeague& league);
    Shared<ClientLeaguesGetResponseDTOSpeedEvent> GetCachedResponse(const std::string& path) const;

    EventProgressSnapshot kept;
    bool isInited = false, isLoaded = false;
    OrderedMap<std::string, CachedRequestData> cachedRequests; // by their paths
    bool isTopResult = false, isPutingItems = false, allowsRemoteInit = false;
    int hoSceneSet = 0; // the next one
};

} // namespace SpeedEvents
