#pragma once
#include "economy/rewards/base_reward.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// What lies in a crate: things in a row, each with its number on a plate. Whatever its layout has too many is hidden.
class CrateView : public Component {
public:
    static void Describe(ClassInfo<CrateView>& c);
    void Show(const std::vector<RewardData>& contents);

private:
    std::vector<Ref<engine::Image>> things;
    std::vector<Ref<engine::Text>> numbers; // each on its plate
    bool big = false;                       // large pictures
    float roomyFor = 3;                     // with more things, all stand closer
};
