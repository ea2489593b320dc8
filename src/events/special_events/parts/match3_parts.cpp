#include "events/special_events/parts/match3_parts.h"

#include "core/game/game_controller.h"
#include "match3/levels/level_load_controller.h"
#include "story/scenarios/action_manager.h"

void LevelEventPart::Describe(ClassInfo<LevelEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, match3Data, mechanicsSettingsSO);
}

void LevelEventPart::UpdateEvent() {
    if (LevelLoadController::PromoType == match3Data.promoType &&
        LevelLoadController::GetMatch3Type() == match3Data.type)
        UpdateFromLevel(Game()->GetWinningStreakValue() != 0);
}

void LevelEventPart::UpdateFromLevel(bool) {
    if (!Assets::Scripts::Cutscene::ActionManager::IsPlaying()) EventItem->TryShowPopup();
}
