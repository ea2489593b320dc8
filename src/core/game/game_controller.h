#pragma once
#include "core/singletons/mono_singleton.h"

class AbController;
class AssetBundlesTaskController;
class LocationController;
class ScheduleController;

// The root of a session: features reach each other's controllers through it, at each use.
class GameController : public MonoSingleton<GameController> {
public:
    GameController();
    ~GameController() override;

    // Made at the first use.
    const Shared<::AbController>& AbController();
    const Shared<::AssetBundlesTaskController>& AssetBundlesTaskController() const {
        return assetBundlesTaskController;
    }
    const Shared<::ScheduleController>& ScheduleController() const { return scheduleController; }
    const Shared<LocationController>& Locations() const { return locations; }

    // What the player typed when asked for it, such as "name".
    std::string GetUserInput(std::string_view key) const { return {}; }

private:
    Shared<::AbController> abController;
    Shared<::AssetBundlesTaskController> assetBundlesTaskController;
    Shared<::ScheduleController> scheduleController;
    Shared<LocationController> locations;
};
