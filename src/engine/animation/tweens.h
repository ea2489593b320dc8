#pragma once
#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/layout.h"

namespace engine {

// A tween as layouts write it.
struct AuthoredTween {
    static void Describe(ClassInfo<AuthoredTween>& c);

    std::string id;
    Ref<SceneObject> target; // none = the component's own object
    std::string field = "position", from, to;
    float seconds = 1, delay = 0;
    engine::Ease ease = Ease::Default;
    Curve curve;
    int loops = 1;
    Loop loop = Loop::Again;
    bool relative = false, unscaled = false;
    bool plays = false; // by itself, when the object is first active
    Wire onStart, onEnd;

    Tween Make(const Component& owner) const;
};

// The tweens of an object that are set up in its layout. Until they are played they change nothing. They are also found
// by Tween::Restart(object, id) and its likes.
//     <Image name="sun" with="Tweens">
//         <tweens>
//             <tween field="angle" to="360" seconds="8" ease="Linear" loops="-1" plays="true"/>
//             <tween id="open" field="scale" from="0" to="1" seconds="0.3" ease="OutBack"/>
class Tweens : public Component {
public:
    static void Describe(ClassInfo<Tweens>& c);

    std::vector<AuthoredTween> tweens;

    // In their order. Here and below no id means all.
    std::vector<Tween> All(std::string_view id = {}) const;
    void Restart(std::string id); // with their delays
    void PlayBackwards(std::string id);
    void Complete(std::string id);
    void Stop(std::string id);
    bool Has(std::string_view id) const;
    bool IsPlaying(std::string_view id = {}) const; // endless ones don't count
    float Duration(std::string_view id) const;      // of the longest, with delay and loops
    // Forgets where they started, as when the layout round them has changed.
    void Renew();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    std::vector<Tween> made;
};

} // namespace engine
