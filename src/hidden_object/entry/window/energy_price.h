#pragma once
#include "prelude.h"

namespace engine {
class Text;
}

// What a level costs, on the button that starts it; while energy is endless, the sign of that instead.
class UIEnergyPrice : public Component {
public:
    static void Describe(ClassInfo<UIEnergyPrice>& c);
    void Show(int cost);

private:
    Ref<engine::Text> energyPriceText;
    Ref<SceneObject> energyImage, unlimEnergyImage;
};
