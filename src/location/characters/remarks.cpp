/*
 * Picks what the neighbours say and keeps account of it in the save, where a counter for each
 * remark holds the minute at which it was made, or 0 if it never was. OnFrame waits for quiet,
 * gathers the people in sight, and lets the one whose remark Next returns say it. Remember writes
 * the times by which Next tells new remarks from old ones.
 */
#include "location/characters/remarks.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/camera.h"
#include "engine/scene/world.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/environment/interactables.h"
#include "location/story_state.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_stage.h"
#include "tutorial/fue_controller.h"
#include "ui/windows/ui_main_controller.h"

static const std::string Said = "said/"; // in the save's counters
// This one holds a day, not a minute.
static const std::string LatestNews = Said + "new";
static constexpr int ADay = 24 * 60;

static int MinutesNow() { return int(DateTimeUtils::GetCurrentTimeLocal() / 60); }

static bool CanBeMade(const ActionNode& remark) {
    // A remark without actions can always be made; all the actions of one that has them must be
    // conditions.
    return std::ranges::all_of(remark.actions, [](const Shared<ScBase>& item) {
        const auto condition = item.As<ScConditionBase>();
        condition->Update();
        return condition->GetState();
    });
}

std::string Remarks::Next(const std::vector<std::string>& people, bool isTapped) {
    const auto all = engine::AssetStore::Get<StageNode>("settings", "Remarks");
    const StringsBlock& made = *Save()->SavesData()->sb;
    const int now = MinutesNow(), today = now / ADay;
    std::string news, oldest;
    int mostNews = 0;
    int oldestTime = std::numeric_limits<int>::max();
    for (const std::string& person : people) {
        std::string first;
        int count = 0;
        for (const ActionNode& remark : all->stages) {
            if (!remark.stageName.starts_with(person + ".") || !CanBeMade(remark)) continue;
            const int time = made.GetValueByKey(Said + remark.stageName);
            // The count goes up only for remarks never made, and the first of them in the order of
            // the stages is kept.
            if (time == 0 && ++count == 1) first = remark.stageName;
            if (time > 0 && time < oldestTime) {
                oldest = remark.stageName;
                oldestTime = time;
            }
        }
        // On a tie, whoever comes earlier in the list speaks.
        if (count > mostNews) {
            news = first;
            mostNews = count;
        }
    }
    const bool hasRested = oldestTime < now - 7 * ADay;
    // In the first months there is enough else that is new.
    const int daysBetween = std::max(3 - Save()->Progress()->retention / 45, 1);
    // With a retention of 50 the gap is 2 days: after news on day 9, day 11 brings some again, but
    // day 12 would not, being divisible by 4. The absolute value lets news through as well when
    // the stored day lies far ahead.
    const bool isNewsDue =
        !StoryState::IsTold() || (today % 4 != 0 && std::abs(today - made.GetValueByKey(LatestNews)) >= daysBetween);
    if (!news.empty() && (isNewsDue || (isTapped && !hasRested))) return news;
    // Somebody tapped may repeat even a recent remark; unasked, only one older than 7 days comes
    // back.
    return hasRested || isTapped ? oldest : std::string();
}

void Remarks::Remember(const std::string& remark) {
    StringsBlock& made = *Save()->SavesData()->sb;
    const int now = MinutesNow();
    // Has to come before the new time is written, since 0 is what marks a first time.
    if (made.GetValueByKey(Said + remark) == 0) made.SetKeyValuePair(LatestNews, now / ADay);
    // Each has a minute of its own, so that one who is tapped quickly goes through all that he knows.
    int latest = 0;
    for (const ActionNode& each : engine::AssetStore::Get<StageNode>("settings", "Remarks")->stages)
        if (const int time = made.GetValueByKey(Said + each.stageName); time < now + ADay)
            latest = std::max(latest, time);
    // If the clock says 1000 and the latest remark has 1000 too, this one gets 1001 and so goes to
    // the end of the row. Times a day or more ahead were left out above, so they don't drag new
    // ones along.
    made.SetKeyValuePair(Said + remark, std::max(now, latest + 1));
}

void Remarks::OnFrame() {
    if (!Game()->GameStarted() || Windows()->HasOpenedWindows() || Game()->FUE()->IsFUEDialogOpened() ||
        StoryState::IsScenarioRunning())
        quietSince = Clock::Now();
    // Two seconds of quiet are needed, and besides that 20 seconds after a remark or 1 after a
    // vain try.
    if (Clock::Now() < std::max(quietSince + 2, nextTry)) return;
    std::map<std::string, Ref<CharacterInteract>> near;
    std::vector<std::string> names;
    for (const Ref<CharacterInteract>& one : engine::World::Get().FindAll<CharacterInteract>()) {
        const auto movement = one->Get<MovementController>();
        const auto mind = one->Get<MainCharacterAI>();
        if (movement && movement->IsMoving() && !mind->GetCurrentAction()) continue; // the player has sent her
        if (!engine::Camera::Main()->Sees(one->Object().Position() + Vector3(0, 0.6f), 0)) continue;
        names.push_back(one->Object().Name());
        near[names.back()] = one;
    }
    const std::string remark = Next(names, false);
    // The part before the dot is the speaker's object name, the key under which he was stored
    // above.
    const bool isSaid = !remark.empty() && near[remark.substr(0, remark.find('.'))]->Say(remark);
    nextTry = Clock::Now() + (isSaid ? 20 : 1);
}
