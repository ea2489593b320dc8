/*
 * Leads the player from an event's row of levels back to the event's window. Starting the event
 * saves where its row begins; each completed level then queues a garden event, and when that
 * plays, UpdateEvent checks whether the level was of this row before the popup is tried.
 */
#include "events/special_events/parts/match3_parts.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/match3/match3_block.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"

void LevelEventPart::Describe(ClassInfo<LevelEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, match3Data, mechanicsSettingsSO);
}

void LevelEventPart::StartEvent() {
    Save()->SavesData()->match3Block->SaveMatch3Data(match3Data.type, match3Data.promoType, match3Data.level);
}

void LevelEventPart::EndEvent() {
    // The exchange empties the field as it hands the mechanics over, so a second EndEvent removes
    // nothing.
    if (mechanics)
        Match3Engine::MechanicsManager::Instance()->RemoveEventMechanicsSO(std::exchange(mechanics, nullptr));
}

void LevelEventPart::UpdateEvent() {
    // Both have to match, or a level of another row would bring up this window. A streak of 0 is
    // passed on as a loss, 3 as a win.
    if (LevelLoadController::PromoType == match3Data.promoType &&
        LevelLoadController::GetMatch3Type() == match3Data.type)
        UpdateFromLevel(Game()->GetWinningStreakValue() != 0);
}

// The stall is no scene from which one returns, so events aren't brought up to date after it.
void LevelEventPart::OnGameEvent(const GameEventArgs& args) {
    struct AfterLevelGameEvent : MakeActionGameEvent { // one for each event
        explicit AfterLevelGameEvent(LevelEventPart& part)
            : MakeActionGameEvent({&part, &LevelEventPart::UpdateEvent}, nullptr, GameEventsPriority::Normal),
              name("AfterLevel." + part.EventItem->id) {}
        std::string GetName() const override { return name; }
        const std::string name;
    };
    // Queued whatever row the level belonged to; the filter is in UpdateEvent.
    if (args.eventType == GameEventType::LevelCompleted)
        Game()->GardenSceneGameEventsQueue()->Enqueue(MakeShared<AfterLevelGameEvent>(*this));
}

void LevelEventPart::UpdateFromLevel(bool) {
    if (!Assets::Scripts::Cutscene::ActionManager::IsPlaying()) EventItem->TryShowPopup();
}
