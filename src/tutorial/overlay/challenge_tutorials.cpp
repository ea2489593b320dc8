/*
 * Leads the player through three lessons of the daily challenge and moves DailyChallengeSystem's
 * step along with them. The base class calls OnSwitchStage with 0 first and, once the stages have
 * run through, with StageCount(); a lesson that is closed early misses that last call.
 * AddChallengeTutorials registers the classes by name.
 */
#include "events/challenge/daily_challenge_system.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

// The daily challenge's lessons; those that only say something need no kind of their own.
namespace {

using ChallengeStep = DailyChallengeSystem::FUEsStep;

class UIFUEDCChest : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        Follow([] { return FueTargets::AreaOf(Windows()->HUDManager->MagicBoxButton()); });
        // Tied to the closing and not to a stage, so the step moves on even if the lesson ends
        // early.
        WhenClosed([] { DailyChallengeSystem::ChangeFUEStep(ChallengeStep::ClosedChestPopUp); });
    }
};

class UIFUEDCEnterMatch3 : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index == 1) DailyChallengeSystem::ChangeFUEStep(ChallengeStep::PreWin);
    }
};

// A pet that was won.
class UIFUEDCDogWin : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index == 0) {
            const auto about = fueWindow->Parameters().As<DCFUEParams>();
            // Asked before the camera is frozen: without a known pet nothing is held here, and the
            // stage goes on without this target.
            if (!about || !Game()->Characters()->HasCharacterWithName(about->PetName)) return;
            Follow([pet = about->PetName] { return FueTargets::AreaOfCharacter(pet); });
            const Ref<CameraController> camera = Game()->GetMainCamera();
            camera->IsFreezed = true;
            WhenClosed([camera] {
                if (camera) camera->IsFreezed = false;
            });
        } else if (index == StageCount()) {
            // SwitchStage() tells this window to close before it makes this call, so the next
            // lesson is asked for after that.
            DailyChallengeSystem::ChangeFUEStep(ChallengeStep::FedHisDog);
            const auto dog = MakeShared<DCFUEParams>();
            dog->PetName = "Dog";
            DailyChallengeSystem::ShowFUE(FUEConstants::FUE_DOG_FEED, dog);
        }
    }
};

} // namespace

void AddChallengeTutorials() {
    Classes::Add<UIFUEDCChest>("UIFUEDCChest");
    Classes::Add<UIFUEDCDogWin>("UIFUEDCDogWin");
    Classes::Add<UIFUEDCEnterMatch3>("UIFUEDCEnterMatch3");
}
