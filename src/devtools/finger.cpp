/*
 * Feeds made-up touches to the input over several frames, so that a tap, a drag or a pinch plays
 * as a routine.
 */
#include "devtools/finger.h"

#include "engine/input/input.h"

Routine MakeGesture(Gesture gesture, float settles) {
    using Phase = engine::Touch::Phase;
    const bool isPinch = gesture.spread != 0;
    const auto feed = [&](Phase phase, float part) {
        const Vector2 at = engine::Lerp(gesture.from, gesture.to, part);
        // With a spread of 200 each finger goes from 30 to 130 off the middle, with -200 from 130
        // to 30.
        const Vector2 apart{isPinch ? 30 + (gesture.spread > 0 ? part : part - 1) * gesture.spread / 2 : 0, 0};
        engine::Input::FeedTouch(1, phase, at - apart);
        if (isPinch) engine::Input::FeedTouch(2, phase, at + apart);
    };
    feed(Phase::Began, 0);
    co_await NextFrame();
    if (gesture.rests > 0) co_await Seconds(gesture.rests);
    // A plain tap has no moves.
    const int frames = isPinch || gesture.from != gesture.to ? std::max(4, int(0.2f / Clock::Delta())) : 0;
    for (int frame = 1; frame <= frames; ++frame) {
        feed(Phase::Moved, float(frame) / float(frames));
        co_await NextFrame();
    }
    if (settles > 0) co_await Seconds(settles);
    feed(Phase::Ended, 1);
    co_await NextFrame();
    co_await NextFrame();
}
