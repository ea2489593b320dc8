#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

struct Quest;

// A banner that slides into an upper corner with a quest's picture and name, and out again.
class UIQuestNotification : public Component {
public:
    static void Describe(ClassInfo<UIQuestNotification>& c);
    // A second one takes the place of the first.
    void ShowNotification(const Quest& quest, float duration, bool right);
    bool IsTweenerPlaying() const { return tweener.IsPlaying(); }

private:
    Ref<engine::Image> questIconImage;
    Ref<engine::Text> textElement;
    Vector2 rightActivePosition, rightHiddenPosition, leftActivePosition, leftHiddenPosition;
    float animDuration = 0.3f;
    engine::Tween tweener;
};
