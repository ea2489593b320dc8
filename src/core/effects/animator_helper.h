#pragma once
#include "prelude.h"

// Passes on what the animation beside it says: its events call AnimationHandler with a text.
class AnimatorHelper : public Component {
public:
    static void Describe(ClassInfo<AnimatorHelper>& c) {
        c.Base<Component>();
        FIELDS(c, id);
        METHODS(c, AnimationHandler);
    }
    const std::string& ID() const { return id; }
    const std::string& Message() const { return message; } // the last one

    void AnimationHandler(const std::string& text) {
        message = text;
        AnimationStaticEvent.Raise(message);
        AnimationStaticEventReferance.Raise(this);
        AnimationEvent.Raise(message);
        AnimationEventReferance.Raise(this);
    }
    void OnStarted() override { AnimatorHelperEnableEvent.Raise(this); }

    // Of this one.
    Event<std::string> AnimationEvent;
    Event<Ref<AnimatorHelper>> AnimationEventReferance;
    // Of all of them.
    static inline Event<Ref<AnimatorHelper>> AnimatorHelperEnableEvent;
    static inline Event<std::string> AnimationStaticEvent;
    static inline Event<Ref<AnimatorHelper>> AnimationStaticEventReferance;

private:
    std::string id, message;
};
