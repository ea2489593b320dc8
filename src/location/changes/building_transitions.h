#pragma once
#include "engine/animation/clip.h"
#include "location/buildings/building_state.h"
#include "location/changes/scriptable_animations.h"

// Something that a building does when it gets another skin. It lies on a skin's object and plays for the changes that
// it names.
class BuildingTransitionAnimation : public Component {
public:
    static void Describe(ClassInfo<BuildingTransitionAnimation>& c);

    BuildingTransitionType targetType = BuildingTransitionType::Progress;
    BuildingState targetState = BuildingState::Built;
    std::string targetSkinName, targetPrevSkinName; // empty: any

    virtual bool ShouldPlay(BuildingTransitionType type, BuildingState newState, const std::string& newSkinName,
                            const std::string& prevSkinName) const;
    virtual void PlayAnimation() = 0;
    float Duration() const { return duration; } // of the last play, for those that know it

protected:
    void After(float seconds, std::function<void()> call);
    float duration = 0;
};

// Plays a clip on its object, or on another one.
class BuildingPlayableTransition : public BuildingTransitionAnimation {
public:
    struct NamedEvent {
        static void Describe(ClassInfo<NamedEvent>& c) { FIELDS(c, name, call); }
        std::string name;
        engine::Wire call;
    };
    static void Describe(ClassInfo<BuildingPlayableTransition>& c);
    void PlayAnimation() override;
    void Event(std::string name); // for the clip to call

private:
    Ref<engine::AnimationClip> clipData;
    float startDelay = 0;
    bool disableOnComplete = false;
    Ref<SceneObject> parentRootObj; // none: its own
    std::vector<NamedEvent> events;
};

// Starts the tweens of its object anew that have an id.
class BuildingTweenTransition : public BuildingTransitionAnimation {
public:
    static void Describe(ClassInfo<BuildingTweenTransition>& c);
    void PlayAnimation() override;

private:
    std::string startId = "start";
    bool resetLocalScale = false, resetColor = false, resetVisibility = false; // to nothing, first
    bool cashT = false, cashRb = false;                                        // first to this place, these angles
    Vector3 cashTransform, cashRotation;
};

class BuildingParticlesTransition : public BuildingTransitionAnimation {
public:
    static void Describe(ClassInfo<BuildingParticlesTransition>& c);
    void PlayAnimation() override;

private:
    Ref<engine::ParticleSystem> targetParticleSystem; // none: the one on its object
    float delay = 0;
};

enum class AudioWrapMode { Once, Loop };
void Describe(EnumNames<AudioWrapMode>& names);

class BuildingAudioTransition : public BuildingTransitionAnimation {
public:
    static void Describe(ClassInfo<BuildingAudioTransition>& c);
    void PlayAnimation() override;

private:
    std::string audioClip;
    float volumeScale = 1, delay = 0;
    AudioWrapMode wrapMode = AudioWrapMode::Once;
};

// Makes copies of layouts below its object, for a while or until it is switched off.
class BuildingInstantiateObj : public BuildingTransitionAnimation {
public:
    struct ObjInfo {
        static void Describe(ClassInfo<ObjInfo>& c) { FIELDS(c, objData, destroyDelay, position, rotation); }
        Ref<engine::Layout> objData;
        float destroyDelay = 0;
        Vector3 position, rotation;
    };
    static void Describe(ClassInfo<BuildingInstantiateObj>& c);
    void PlayAnimation() override;
    void OnDisabled() override;

private:
    std::vector<ObjInfo> objs;
    bool disableOnComplete = false, destroyAfterDisable = false;
    float disableDelay = 0;
    std::vector<Ref<SceneObject>> created;
};

// Plays the same scriptable animations on a row of parts, one part after the other. All of them take their starting
// look at once, so that what comes late isn't seen before its turn.
class BuildingTemplateTransitionAnimation : public BuildingTransitionAnimation {
public:
    static void Describe(ClassInfo<BuildingTemplateTransitionAnimation>& c);
    bool ShouldPlay(BuildingTransitionType type, BuildingState newState, const std::string& newSkinName,
                    const std::string& prevSkinName) const override;
    void PlayAnimation() override;

    // ---- Its parts. Without any it takes the children of its object.
    void SetScenelets(std::vector<Ref<SceneObject>> parts);
    void FillForward();
    void FillBackward();
    void CreateCachedScenelets(); // as they look now
    const std::vector<Ref<SceneObject>>& GetScenelets() const { return scenelets; }
    const std::vector<CachedScenelet>& GetCachedScenelets() const { return cachedScenelets; }

    // ---- Its times
    float CalculateDuration() const;
    // Until those are over that it waits for, each for the next. A chain that comes back to itself ends there.
    float GetGlobalDelay() const;
    float EvaluateDelayValue(size_t index) const; // after that part
    float EvaluateDurationMultiplier(size_t index) const;
    Ref<BuildingTemplateTransitionAnimation> WaitForOther() const;

    void OnCreated() override;

private:
    float startDelay = 0, delay = 0;
    engine::Curve delayControlCurve, durationControlCurve; // factors along the row; empty: 1
    std::vector<Ref<SceneObject>> scenelets;
    std::vector<CachedScenelet> cachedScenelets;
    std::vector<Ref<ScriptableAnimation>> templateAnimations;
    bool dontPlayWhenInactive = false, disableOnComplete = false;
    std::string waitForOther; // the skin of the same building whose transition comes first
    Ref<engine::Layout> particleMould;
};
