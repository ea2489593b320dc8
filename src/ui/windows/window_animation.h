#pragma once
#include "core/audio/audio_manager.h"

class UITweenMoveAnimation;

// How a window comes and goes. Found on the window's own object; without one it just appears and is gone.
class UIBaseWindowAnimation : public Component {
public:
    static void Describe(ClassInfo<UIBaseWindowAnimation>& c);
    virtual void PlayOpenAnimation() = 0;
    virtual void PlayCloseAnimation() = 0;
    virtual void UpdateAnimation() {}
    virtual bool IsAnimationPlaying() = 0;
    virtual void HideImmediately() = 0;
    virtual void ShowImmediately() = 0;
    virtual void StopAnimation() {}
    // After elements were added or replaced.
    virtual void UpdateAnimationComponent() {}

    void PlayOpenAudio() const { PlayAudio(openClipType); }
    void PlayCloseAudio() const { PlayAudio(closeClipType); }

    AudioClipType openClipType = AudioClipType::DefaultWindowOpen;
    AudioClipType closeClipType = AudioClipType::DefaultWindowClose;

private:
    static void PlayAudio(AudioClipType type);
};

// Plays the tweens that are set up on the window's elements under the ids "open" and "close".
class UITweenWindowAnimation : public UIBaseWindowAnimation {
public:
    static constexpr const char *OPEN_ANIMATION_NAME = "open", *CLOSE_ANIMATION_NAME = "close";
    static void Describe(ClassInfo<UITweenWindowAnimation>& c);
    void PlayOpenAnimation() override;
    void PlayCloseAnimation() override;
    bool IsAnimationPlaying() override; // endless ones don't count
    void HideImmediately() override { Complete(CLOSE_ANIMATION_NAME); }
    void ShowImmediately() override { Complete(OPEN_ANIMATION_NAME); }
    void StopAnimation() override { Complete({}); }
    void UpdateAnimationComponent() override;
    void OnCreated() override;

    std::vector<Ref<SceneObject>> goTargets; // none: all elements that have such tweens

private:
    void Complete(const std::string& id);
};

// Slides the window's panel in and out.
class UIFUEWindowAnimation : public UIBaseWindowAnimation {
public:
    static void Describe(ClassInfo<UIFUEWindowAnimation>& c);
    void PlayOpenAnimation() override;
    void PlayCloseAnimation() override;
    bool IsAnimationPlaying() override;
    void HideImmediately() override;
    void ShowImmediately() override;

    Ref<UITweenMoveAnimation> tween;
};
