/*
 * Lets a scripted journey play, question and reset tutorials, both in the garden and in a level.
 * TutorialWish turns the running step into a gesture, ObeyTutorial carries such gestures out, and
 * AddTutorialSteps ties them to the journey's words. The garden is asked first throughout.
 */
#include "tutorial/tutorial_steps.h"

#include "engine/app/journey.h"
#include "engine/text/pieces.h"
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

std::optional<Gesture> TutorialWish() {
    if (const Ref<UIRichFUEObject> inGarden = GardenTutorial()) {
        const std::optional<Vector2> place = inGarden->WantedTouch();
        if (!place) return {};
        // Begins and ends at the same place, so it is a tap, or a hold of 1.2 seconds.
        return Gesture{*place, *place, 0, inGarden->GetcurrentStage().asks == FUEAsks::Hold ? 1.2f : 0};
    }
    const auto& inLevel = Match3Engine::FUEController::fueInProgress;
    // While the popup is deaf to taps there is no wish, as a gesture made then might not count.
    if (!inLevel || !inLevel->action || !inLevel->action->IsShown() || !inLevel->popup->TakesTaps()) return {};
    return inLevel->action->GetActionFinishCondition().isFinished ? std::nullopt : inLevel->action->Wish();
}

static Routine ObeyTutorial(bool toItsEnd) {
    // The limit of 18 seconds spans the whole run, not a single step, and is checked between
    // gestures.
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

// "Combo Miss unseen"
static void UnseeTutorials(const std::string& text) {
    if (text == "all unseen") return Save()->SavesData()->sb->scheduledFUEs->clear();
    std::istringstream words(text);
    // "Combo Miss unseen" forgets Combo and Miss, then stops at the last word.
    for (std::string key; words >> key && key != "unseen";) Save()->SavesData()->RemoveShowedFUE(key);
}

// "Combo", "Combo seen" or nothing
static bool IsTutorialSo(const std::string& text) {
    std::string_view how = text;
    // Takes the key off the front: "Combo seen" leaves "seen" in how.
    const std::string key(engine::TakeUntil(how, ' '));
    if (how == "seen") return Save()->SavesData()->IsFUEShowed(key);
    const auto& inLevel = Match3Engine::FUEController::fueInProgress;
    const Ref<UIRichFUEObject> inGarden = GardenTutorial();
    // The wish must be tested first: if there is one and no garden tutorial, inLevel is set and
    // can be read.
    return TutorialWish() && (key.empty() || key == (inGarden ? inGarden->Object().Name() : inLevel->currentFUE));
}

void AddTutorialSteps() {
    using engine::Journey;
    Journey::AddQuestion("tutorial", IsTutorialSo);
    Journey::AddStep("tutorial", UnseeTutorials);
    Journey::AddLongStep("obey", [](const std::string&) { return ObeyTutorial(false); });
    Journey::AddLongStep("follow", [](const std::string&) { return ObeyTutorial(true); });
}
