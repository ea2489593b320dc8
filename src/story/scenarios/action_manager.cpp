#include "story/scenarios/action_manager.h"

#include "persistence/repair/progress_fixator.h"

namespace Assets::Scripts::Cutscene {

void ActionManager::ApplyFixes() {
    const struct Running {
        bool &flag, before;
        ~Running() { flag = before; }
    } running{isRunning, std::exchange(isRunning, true)};
    ProgressFixator().ApplyFixes();
}

} // namespace Assets::Scripts::Cutscene
