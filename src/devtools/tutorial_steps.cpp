/*
 * Lets a scripted journey find out what a tutorial wants and do it with made-up touches.
 * TutorialWish turns the state of the garden's or the match-3 tutorial into a Gesture, MakeGesture
 * feeds that to the input frame by frame, and ObeyTutorial repeats the two. If both tutorials run,
 * the garden's goes first. AddTutorialSteps gives the journey its words for this.
 */
#include "devtools/tutorial_steps.h"

#include "engine/app/journey.h"
#include "engine/input/input.h"
#include "persistence/player/strings_block.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/steps/step.h"
#include "tutorial/steps/step_window.h"

#include <sstream>

static Ref<UIRichFUEObject> GardenTutorial() {
    const Ref<GameFUEDialog> window = GameFUEDialog::Running();
    return window ? window->CurrentFUEObject() : nullptr;
}

bool IsTutorialRunning() { return GardenTutorial() || Match3Engine::FUEController::IsFueActive(); }

// An empty result doesn't mean that the tutorial is over, only that no touch is wanted at this
// moment. Callers wait and ask again for as long as IsTutorialRunning holds.
std::optional<Gesture> TutorialWish() {
    if (const Ref<UIRichFUEObject> inGarden = GardenTutorial()) {
        const std::optional<Vector2> place = inGarden->WantedTouch();
        if (!place) return {};
        return Gesture{*place, *place, 0, inGarden->GetcurrentStage().asks == FUEAsks::Hold ? 1.2f : 0};
    }
    const auto& inLevel = Match3Engine::FUEController::fueInProgress;
    if (!inLevel || !inLevel->action || !inLevel->action->IsShown() || !inLevel->popup->TakesTaps()) return {};
    return inLevel->action->GetActionFinishCondition().isFinished ? std::nullopt : inLevel->action->Wish();
}

Routine MakeGesture(Gesture gesture) {
    using Phase = engine::Touch::Phase;
    const bool isPinch = gesture.spread != 0;
    // A tap takes frame 0 to begin, 1 to move and 2 to end. A swipe or pinch has twelve moving
    // frames and ends on frame 13.
    const int frames = isPinch || gesture.from != gesture.to ? 12 : 1;
    for (int frame = 0; frame <= frames + 1; ++frame) {
        const Phase phase = frame == 0 ? Phase::Began : frame <= frames ? Phase::Moved : Phase::Ended;
        // On the last frame a swipe would reach 13/12 of its way; the limit of 1 lifts the finger
        // exactly at the goal.
        const float part = std::min(float(frame) / float(frames), 1.f);
        const Vector2 at = engine::Lerp(gesture.from, gesture.to, part);
        // Half the distance between two fingers. With a spread of 200 it grows from 30 to 130,
        // with -200 it shrinks from 130 to 30, so the fingers never meet.
        const Vector2 apart{isPinch ? 30 + (gesture.spread > 0 ? part : part - 1) * gesture.spread / 2 : 0, 0};
        engine::Input::FeedTouch(1, phase, at - apart);
        if (isPinch) engine::Input::FeedTouch(2, phase, at + apart);
        co_await NextFrame();
        // The rest comes after the touch has begun and before it moves, which makes it a hold.
        if (frame == 0 && gesture.rests > 0) co_await Seconds(gesture.rests);
    }
    co_await NextFrame();
}

static Routine ObeyTutorial(bool toItsEnd) {
    // The limit of 18 seconds covers the whole call, not each gesture. A round without a wish
    // still waits one frame, because `continue` runs the loop's own NextFrame.
    for (const double start = Clock::Now(); IsTutorialRunning(); co_await NextFrame()) {
        // No step may have been left to its patience.
        if (Clock::Now() - start > 18) throw std::runtime_error("the tutorial doesn't come to its end");
        const std::optional<Gesture> wish = TutorialWish();
        if (!wish) continue;
        co_await MakeGesture(*wish);
        if (!toItsEnd) break;
        co_await Seconds(0.3);
    }
}

static void UnseeTutorials(const std::string& keys) {
    // "all" clears the whole list; otherwise the keys are separated by spaces and removed one by
    // one.
    if (keys == "all") return Save()->SavesData()->sb->scheduledFUEs->clear();
    std::istringstream words(keys);
    for (std::string key; words >> key;) Save()->SavesData()->RemoveShowedFUE(key);
}

void AddTutorialSteps() {
    using engine::Journey;
    Journey::AddQuestion("tutorial", [](const std::string& key) {
        const auto& inLevel = Match3Engine::FUEController::fueInProgress;
        const Ref<UIRichFUEObject> inGarden = GardenTutorial();
        // The wish is asked for first. If there is one and no garden tutorial, it came from the
        // level, so `inLevel` can be followed without a check of its own.
        return TutorialWish() && (key.empty() || key == (inGarden ? inGarden->Object().Name() : inLevel->currentFUE));
    });
    Journey::AddQuestion("seen", [](const std::string& key) { return Save()->SavesData()->IsFUEShowed(key); });
    Journey::AddLongStep("obey", [](const std::string&) { return ObeyTutorial(false); });
    Journey::AddLongStep("follow", [](const std::string&) { return ObeyTutorial(true); });
    Journey::AddStep("unsee", UnseeTutorials);
}
