/*
 * Steps through timed actions in each frame and calls them only once their start has passed.
 */
#include "economy/tweens/special_tween_manager.h"

void SpecialTweenManager::OnFrame() {
    std::erase_if(activeTweens, [](const SpecialTween& tween) { return tween.killOnNextFrame || !tween.target; });
    const double now = Clock::Now();
    // Backwards by index: what an action adds goes to the end and waits for the next frame.
    for (size_t i = activeTweens.size(); i-- > 0;) {
        activeTweens[i].killOnNextFrame = activeTweens[i].endTime < now;
        const SpecialTween tween = activeTweens[i]; // its action may add others
        if (tween.startTime < now && tween.target)
            engine::Guard(this, [&] { tween.action(*tween.target, float(now - tween.startTime) * tween.timeMul); });
    }
}
