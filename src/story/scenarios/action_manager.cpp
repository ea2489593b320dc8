#include "story/scenarios/action_manager.h"

namespace Assets::Scripts::Cutscene {

void ActionManager::ApplyFixes() {}

} // namespace Assets::Scripts::Cutscene
