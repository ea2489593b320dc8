#pragma once
#include "hidden_object/data/scene_config.h"

namespace engine {
class Atlas;
}

// What answers a tap without being looked for. That is no miss.
class Tappable : public Component {
public:
    virtual void Click() = 0;
};

// A door, a lid or a drawer in the room: a tap opens it, the next one shuts it.
class InteractiveObjectMB : public Tappable {
public:
    static constexpr const char *TAG = "HOInteractive", *LOCK_TAG = "HOLock";
    enum class State { open, closed };

    // Shut, with its six pictures from the atlas.
    static Ref<InteractiveObjectMB> CreateInteractiveObject(const InteractiveObjectConfigNoSprite& config,
                                                            const Ref<engine::Atlas>& atlas, SceneObject& parent);
    void Click() override;
    void Interactive(bool open);
    State state = State::closed;

private:
    std::vector<Ref<SceneObject>> closedParts, openedParts;
};

// The cat. It does at once what it else does now and then.
class PurringCat : public Tappable {
public:
    void Click() override;
};
