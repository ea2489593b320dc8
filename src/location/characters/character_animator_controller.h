#pragma once
#include "prelude.h"

class Gait;
class MovementController;
namespace engine {
class Animator;
}

// Lets a character act and pose. With an animator, names are its parameters. With a figure they are its clips: a
// trigger plays one once ("wave"), a bool holds one ("sit"), and any bool that ends in "Talking" holds "talk" for as
// long as there is no other pose.
class CharacterAnimatorController : public Component {
public:
    static void Describe(ClassInfo<CharacterAnimatorController>& c);

    void PlayBoolAnimation(const std::string& animName, bool isPlay);
    // One that it doesn't have has ended at once.
    void PlayTriggerAnimation(const std::string& animName, bool reverse = false);
    bool isSetAnimationEnd = false; // the last trigger's animation is over
    void AnimationEnd();
    const std::string& GetCurrentBoolParameter() const { return currentBoolParameter; }
    bool ContainsParam(const std::string& paramName) const;
    void AnimatorActivate(bool enable);
    void PlaySoundFromAnim(std::string clipName);

    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowPose();

    std::string forward = "forward", backward = "backward"; // parameters that get the walking speed
    std::vector<std::string> animationObjectsReseters;      // triggers that first take away what it holds

    Ref<engine::Animator> animator;
    Ref<Gait> gait;
    Ref<MovementController> movementAgent;
    std::string currentBoolParameter;
    bool isWaitEndAnimation = false, talks = false;
    double actEnd = 0; // of a figure
};
