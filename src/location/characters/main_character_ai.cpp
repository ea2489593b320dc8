#include "location/characters/main_character_ai.h"

#include "location/characters/base_character.h"
#include "location/characters/movement_controller.h"

void MainCharacterAI::Describe(ClassInfo<MainCharacterAI>& c) {
    c.Base<Component>();
    FIELDS(c, MainCharacter, acts, rest);
}

void MainCharacterAI::Enable(bool enable, bool inSave) {
    enabled = enable;
    if (inSave) enabledInSave = enable;
}

void MainCharacterAI::OnFrame() {
    if (!enabled || paused || acts.empty()) return;
    const auto movement = Get<MovementController>();
    const bool walks = movement && movement->IsMoving();
    if (nextAct == 0 || walks) nextAct = Clock::Now() + (lastAct < 0 && !walks ? 1.2f : Random::Range(rest.x, rest.y));
    if (Clock::Now() < nextAct) return;
    nextAct = 0;
    // The first one greets the player; then never the same one twice in a row.
    int act = 0;
    if (lastAct >= 0 && acts.size() > 1) {
        act = Random::Range(0, int(acts.size()) - 1);
        act += act >= lastAct;
    }
    Get<BaseCharacter>()->Play(acts[size_t(lastAct = act)]);
}
