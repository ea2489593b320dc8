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

// One kind of points that an event counts in a level, and its picture.
class EventUIPoints : public engine::Asset {
public:
    EventUIPointsType pointsType = EventUIPointsType::NONE;
    Ref<engine::Sprite> earnedItemSprite;
};

// Collects the kinds of points that a level's windows show. So far it has no window of its own.
class EventUIPointsHOManager {
public:
    std::vector<Ref<EventUIPoints>> PointsToShow;
    void ShowPointsProcessPopup() {}
};

// Brings the tournaments' points to the server. So far there are none.
namespace TournamentPointsController {
inline void UploadPoints() {}
} // namespace TournamentPointsController
