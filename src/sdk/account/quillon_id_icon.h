#pragma once
#include "events/special_events/hud/special_event_icons.h"

namespace engine {
class Image;
}

// The account over the garden, with the coins that wait for whoever registers.
class UIQuillonIdSpecialEventIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UIQuillonIdSpecialEventIcon>& c);
    void UpdateElement() override;

private:
    Ref<engine::Image> iconImage;
    Ref<SceneObject> coinsObj;
    Ref<engine::Text> rewardCountText;
};
