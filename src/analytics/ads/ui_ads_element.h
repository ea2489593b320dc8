#pragma once
#include "prelude.h"

// Offers a reward for watching a video. So far there are no videos, so it hides.
class UIAdsElement : public Component {
public:
    void UpdateElement() { Object().SetActive(false); }
};
