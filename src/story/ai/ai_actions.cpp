/*
 * Keeps a list of scenario names for each character name, without repeats and in the order they
 * were added, and on replay hands the whole list to that character's AI without emptying it.
 */
#include "story/ai/ai_actions.h"

#include "core/game/game_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "story/scenarios/sc_action_base.h"

void AIActions::AddActionsToPool(const std::string& characterName, const std::string& scenario) {
    std::vector<std::string>& pool = actionsPool[characterName];
    if (std::find(pool.begin(), pool.end(), scenario) == pool.end()) pool.push_back(scenario);
}

void AIActions::ReplayActions(const std::string& characterName) {
    // Uses find and not [], so that asking about an unknown character leaves no empty pool behind.
    const auto pool = actionsPool.find(characterName);
    const Ref<BaseCharacter> character = Game()->Characters()->GetCharacterByName(characterName);
    if (pool == actionsPool.end() || !character || !character->CharacterAI()) return;
    for (const std::string& scenario : pool->second)
        character->CharacterAI()->AddActionStage(scenario, false, false, ActionPriorityWeight::Default);
}
