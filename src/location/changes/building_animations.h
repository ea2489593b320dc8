#pragma once
#include "location/changes/scriptable_animations.h"

// What a building does when it is tapped. It lies beside the building's BuildingInteract.
class BuildingAnimation : public Component {
public:
    virtual void AnimateClick(const Ref<SceneObject>& touched) = 0;
};

// It is squashed and comes back. Without a root, that of its spots is which was touched.
class DefaultBuildingTweenAnimation : public BuildingAnimation {
public:
    static void Describe(ClassInfo<DefaultBuildingTweenAnimation>& c);
    void AnimateClick(const Ref<SceneObject>& touched) override;

private:
    Ref<SceneObject> animRoot;
    float animDuration = 0.15f, minScaleX = 1.06f, minScaleY = 0.94f;
    engine::Tween squash;
};

// Any of its player's clips that it names, unless one is playing.
class BuildingAnimationClip : public BuildingAnimation {
public:
    static void Describe(ClassInfo<BuildingAnimationClip>& c);
    void AnimateClick(const Ref<SceneObject>& touched) override;

private:
    std::vector<std::string> clipsToPlay;
};

// Scriptable animations on its own object, unless the last ones are still playing.
class TemplateBuildingAnimation : public BuildingAnimation {
public:
    static void Describe(ClassInfo<TemplateBuildingAnimation>& c);
    void AnimateClick(const Ref<SceneObject>& touched) override;

private:
    std::vector<Ref<ScriptableAnimation>> templateAnimations;
    CachedScenelet currentGO;
    double endTime = 0;
};

// One of some people comes to a point, by the first walk of a special idle.
class BuildingAnimationGoTo : public BuildingAnimation {
public:
    static void Describe(ClassInfo<BuildingAnimationGoTo>& c);
    void AnimateClick(const Ref<SceneObject>& touched) override;

private:
    std::string objectName, pointName; // the idle, and the point
    int directionToLook = 0;
    std::vector<std::string> targets;
};
