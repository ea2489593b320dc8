/*
 * Keeps the level reached in each additional match-3 set in one list of shared records, and notes
 * which level is being played. The constructor fills the list from the settings; later calls
 * search it from the front and append a record when none fits. Callers get the record that the
 * list holds, so a change to it is a change to what is saved.
 */
#include "persistence/match3/match3_block.h"

#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "match3/levels/level_load_controller.h"

Match3Block::Match3Block() {
    CleanMatch3Data();
    if (const auto settings = ResourceManager::GetMatch3Settings())
        for (const AdditionalMatch3Data& data : settings->match3List) {
            // The type alone decides here: when the settings name one type twice, the first entry
            // sets the level and the second is skipped.
            const bool known = std::any_of(additionalMatch3Levels->begin(), additionalMatch3Levels->end(),
                                           [&](const auto& level) { return level->type == data.type; });
            if (!known) AddMatch3Data(data.type, data.promoType, data.level);
        }
}

void Match3Block::SetMatch3LevelStarted(bool value) {
    levelStarted = value;
    // Stopping clears the flag but leaves the type and key of the last level as they were.
    if (!value || !LevelLoadController::HasInstance()) return;
    const Match3LevelType level = LevelLoadController::Instance()->GetMatch3LevelType();
    currentMatch3Type = level.match3Type;
    currentMatch3Key = level.key;
}

Shared<AdditionalMatch3Data> Match3Block::AddMatch3Data(Match3Type type, const std::string& promoType, int level) {
    CreateIfMissing(additionalMatch3Levels);
    return additionalMatch3Levels->emplace_back(MakeShared<AdditionalMatch3Data>(type, promoType, level));
}

Shared<AdditionalMatch3Data> Match3Block::GetMatch3Data(Match3Type type, const std::string& promoType) {
    if (additionalMatch3Levels)
        for (const auto& data : *additionalMatch3Levels)
            if (data->promoType == promoType && data->type == type) return data;
    return AddMatch3Data(type, promoType, 1);
}

// Unlike GetMatch3Data, this matches by promo type alone, so a record of another type is taken
// over: type and level are both replaced, and no second record is made.
void Match3Block::SaveMatch3Data(Match3Type type, const std::string& promoType, int level) {
    if (additionalMatch3Levels)
        for (const auto& data : *additionalMatch3Levels)
            if (data->promoType == promoType) {
                data->type = type;
                data->level = level;
                return;
            }
    AddMatch3Data(type, promoType, level);
}
