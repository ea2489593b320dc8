#pragma once
#include "data/older_game/tutorial_data.h"
#include "hidden_object/classic/consumption.h"
#include "hidden_object/classic/ho_progress.h"

enum class ChargerId;

struct HORoomData {
    static void Describe(ClassInfo<HORoomData>& c);
    Shared<QZ::HO::HOProgress> GetProgress(int enterId); // added when there is none
    void SetProgress(const Shared<QZ::HO::HOProgress>& progress);
    bool Contains(int levelId) const;
    // Those that the other one has in another form, or not at all.
    std::vector<Shared<QZ::HO::HOProgress>> GetDiff(const HORoomData& saved) const;

    int roomId = 0; // 1 is the ordinary one; the others belong to events
    std::vector<Shared<QZ::HO::HOProgress>> hoData;
};

// The last level that paid a star.
struct LastReceivedStarLevel {
    static void Describe(ClassInfo<LastReceivedStarLevel>& c) { FIELDS(c, lastLevelId, lastRoomId); }
    int lastLevelId = 0, lastRoomId = 0;
};

// The player's progress in the classic levels. Rooms and levels that are asked for are added.
class HODataModel : public AbstarctDataModel {
public:
    HODataModel();
    HORoomData& GetRoomData(int roomId);
    bool IsRoomAdded(int roomId) const { return FindRoom(roomId); }
    bool IsRoomOpen(int roomId) const { return FindRoom(roomId); }
    int OpenedRooms() const { return int(hoRoomsData.size()); }
    const std::vector<HORoomData>& GetAllHOData() const { return hoRoomsData; }
    bool IsSceneOpen(int roomId, int sceneId) const;
    std::vector<int> GetOpenedGeneralLevels() const;
    Shared<QZ::HO::HOProgress> GetProgress(int roomId, int enterId); // to change: it counts as changed

    // In the active room (HOTempData).
    void UpdateProgress(const Shared<QZ::HO::HOProgress>& progress);
    void OpenRoom(int roomId, int enterId); // makes them the active ones
    void SetActiveHORoom(int roomId, int enterId);

    const ::LastReceivedStarLevel& LastReceivedStarLevel() const { return lastReceivedStarLevel; }
    void SetLastReceivedStarLevel(int roomId, int levelId);
    void SetHOStarsCheat(int levelId, int stars);
    void SetAttemptCount(int levelId, int attempt);
    // What a save's rooms, as JSON, lack of these.
    std::vector<HORoomData> GetMergeDiff(const std::string& savedRooms) const;
    void Reset();

private:
    bool Write() override;
    const HORoomData* FindRoom(int roomId) const;
    std::vector<HORoomData> hoRoomsData;
    ::LastReceivedStarLevel lastReceivedStarLevel;
};

enum class HiddenObjectEventMode { None, Default, Speed, Ar, Tamagochi };

// What the classic loop remembers as long as the game runs.
struct HOTempData {
    enum class Location {
        Map,
        InGameBoosterShop,
        PregameBoosterShop,
        EnergyShop,
        TimeIsUp,
        Renovation,
        ChargerItem,
        PinkEnergyShop,
    };
    int activeRoomId = 0, activeEnterId = 0;
    OrderedMap<int, int> lastItemPositions;
    bool goIsClicked = false, hoStartIsClicked = false, speedBonusBoosterSelected = false;
    HiddenObjectEventMode eventMode = HiddenObjectEventMode::None;
    TutorialType currentTutorial{}; // the lesson that goes on in the next scene, and its act
    int currentTutorialAct = -1;
    int openWindowTimeIsUP = 0, placement = 0, missTap = 0;
    bool isDepositor = false, renovationIsLoaded = false, hoIsLoaded = false;
    Location previousLocation = Location::Map;
    ChargerId lastClickedInChargerShop{};
    std::string collectionName;
    HiddenObjectConsumption Consumption;

    bool IsEventHO() const { return activeRoomId != 1; }
    void BeginLesson(TutorialType lesson) {
        currentTutorial = lesson;
        currentTutorialAct = 0;
    }
    void ResetBoosterUsing(); // a level begins
};

namespace HOSceneName {
std::string GetName(int sceneId, int levelId); // by the level's rules
std::string GetCurrentSceneName();             // of the active one
inline bool IsHOScene() { return false; }
} // namespace HOSceneName
