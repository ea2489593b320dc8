#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace engine {
class Sprite;
}

enum class EventUIPointsType {
    NONE,
    MAGNIFIER,
    HOURGLASS,
    SCORES,
    KEYS,
    STARS,
    DICE_TICKET,
    CANDY_TICKET,
    DICE_ALPACA_HAY
};
void Describe(EnumNames<EventUIPointsType>& names);

// One kind of points that events count in levels, and its pictures.
class EventUIPoints : public engine::Asset {
public:
    static void Describe(ClassInfo<EventUIPoints>& c);
    EventUIPointsType pointsType = EventUIPointsType::NONE;
    Ref<engine::Sprite> earnedItemSprite, earnedItemSpriteBig;
};

// The same with the events that count it.
class EventUIPointsData : public EventUIPoints {
public:
    static void Describe(ClassInfo<EventUIPointsData>& c);
    std::vector<std::string> relatedEventIds;
};

class SpecialEventPointsUISettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SpecialEventPointsUISettings>& c);
    Ref<EventUIPoints> GetUIPointsData(const std::string& eventId) const; // or none
    std::vector<Shared<EventUIPointsData>> eventUIPoints;
};

// What one event earned in a level.
struct EarnPointsData {
    int points = 0;
    Ref<EventUIPoints> uiEventPoints;
};

// Collects for one level which kinds of points its windows show, and what was earned. Two events may count the same
// kind: it is shown once.
class EventUIPointsHOManager {
public:
    std::vector<Ref<EventUIPoints>> PointsToShow;
    void AddPointsToShow(const Ref<EventUIPoints>& points);
    // True for the first who asks for a kind.
    bool CanShowCollectPoints(EventUIPointsType pointsType);
    void AddCompleteEarnPointsData(const EarnPointsData& pointsData) {
        if (pointsData.points > 0) completeEarnPointsData.push_back(pointsData);
    }
    void ShowPointsProcessPopup() const; // in the queue of windows, if there was any gain

private:
    std::vector<EventUIPointsType> collectPointsToShow;
    std::vector<EarnPointsData> completeEarnPointsData;
};
