#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// How many stars a player may have from each scene on each day of the story.
class PlayerProgressSO : public engine::Asset {
public:
    struct HOProgress {
        int hoId = 0;
        int starProgress = 0;

        static void Describe(ClassInfo<HOProgress>& c) { FIELDS(c, hoId, starProgress); }
    };
    struct GameDayProgress {
        int gameDay = 0;
        std::vector<HOProgress> hoProgresses;

        // Null when the scene has none.
        const HOProgress* GetHOProgress(int hoId) const {
            const auto scene = std::ranges::find(hoProgresses, hoId, &HOProgress::hoId);
            return scene == hoProgresses.end() ? nullptr : &*scene;
        }

        static void Describe(ClassInfo<GameDayProgress>& c) { FIELDS(c, gameDay, hoProgresses); }
    };
    std::vector<GameDayProgress> gameDayProgresses;

    // Null when the day has none.
    const GameDayProgress* GetGameDayProgress(int day) const {
        for (const GameDayProgress& progress : gameDayProgresses)
            if (progress.gameDay == day) return &progress;
        return nullptr;
    }

    static void Describe(ClassInfo<PlayerProgressSO>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, gameDayProgresses);
    }
};
