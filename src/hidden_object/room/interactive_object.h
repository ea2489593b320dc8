#pragma once
#include "hidden_object/data/scene_config.h"

namespace engine {
class Atlas;
}

// A door, a lid or a drawer in the room: a tap opens it, the next one shuts it. Neither is a miss.
class InteractiveObjectMB : public Component {
public:
    static constexpr const char *TAG = "HOInteractive", *LOCK_TAG = "HOLock";
    enum class State { open, closed };

    // Shut, with its six pictures from the atlas.
    static Ref<InteractiveObjectMB> CreateInteractiveObject(const InteractiveObjectConfigNoSprite& config,
                                                            const Ref<engine::Atlas>& atlas, SceneObject& parent);
    void Click();
    void Interactive(bool open);
    State state = State::closed;

private:
    std::vector<Ref<SceneObject>> closedParts, openedParts;
};
