/*
 * Looks up kinds of energy by class and carries out what concerns several of them: updates,
 * charges and the lock on saving.
 */
#include "economy/lives/lives_controller.h"

#include "persistence/storage_controller.h"

BaseLives* LivesController::Find(const std::type_info& kind) const {
    for (const Shared<BaseLives>& each : allLives)
        if (const BaseLives& lives = *each; typeid(lives) == kind) return each.get();
    return nullptr;
}

void LivesController::ForAll(void (BaseLives::*operation)()) {
    // The size is read again at each step, so an operation may add a kind without breaking the
    // loop.
    for (size_t i = 0; i < allLives.size(); ++i) (*allLives[i].*operation)();
}

bool LivesController::Charge(const Ref<BaseLives>& lives, int value, bool refreshUI) {
    // Endless time that has just run out must not pay for this charge.
    UpdateInfiniteLives();
    if (!lives || value < 0 || lives->LivesAmount() < value) return false;
    if (!lives->IsInfiniteLivesActive()) lives->RemoveLives(value, refreshUI);
    return true;
}

void LivesController::LockLivesSaveAll() {
    for (const Shared<BaseLives>& lives : allLives) lives->SaveAllAvailable = false;
}

void LivesController::UnlockLivesSaveAll() {
    for (const Shared<BaseLives>& lives : allLives) lives->SaveAllAvailable = true;
    if (!allLives.empty()) Save()->SaveAll();
}
