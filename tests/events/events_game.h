#pragma once
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "engine/formats/json.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/special_events_controller.h"
#include "support/started_game.h"

// The real game with events of a test's own.
struct EventsGame : StartedGame {
    static constexpr int OneDay = 86400;
    EventsGame() : StartedGame("settled") {
        settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>("settings",
                                                                                              "SpecialEventSettings");
        settings->items.clear();
    }
    // As content has it.
    Shared<SpecialEventItem> Describe(const std::string& json) {
        Shared<SpecialEventItem> event;
        engine::FromJson(json, event, engine::RecordStyle::Content);
        settings->items.push_back(event);
        return kept.emplace_back(event);
    }
    // The server's last list, as the game finds it at its next start.
    static void Announce(const std::vector<std::string>& ids, int start = -OneDay, int end = OneDay) {
        std::vector<SpecialEventDTO> list;
        const int64_t now = DateTimeUtils::GetServerTime();
        for (const std::string& id : ids)
            list.push_back({.id = id, .start = (now + start) * 1000, .end = (now + end) * 1000, .order = 4});
        CachedEvents().Save(list);
    }
    void Restart() {
        game->Reset();
        Windows()->AutoCloseAllWindow();
        game->GardenSceneGameEventsQueue()->SetActive(true); // the garden is there all the time
        FramesUntil([&] { return !Windows()->HasOpenedWindows(); });
        Frame(20); // until the schedule has started everything
    }
    SpecialEventsController& Events() const { return *game->SpecialEvents(); }
    Shared<SpecialEventItem> Event(std::string_view id = "Fair") const { return Events().GetSpecialItemById(id); }

    Ref<SpecialEventSettings> settings;
    std::vector<Shared<SpecialEventItem>> kept;
};
