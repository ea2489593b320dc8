#pragma once
#include "engine/ui/rect_transform.h"

namespace engine {

// Keeps its rectangle where no notch, rounded corner or gesture bar covers it, whatever the screen. For direct children
// of a canvas that fills the screen; the sides may be left out one by one.
class SafeArea : public Component {
public:
    static void Describe(ClassInfo<SafeArea>& c);
    bool left = true, right = true, top = true, bottom = true;
    // What else lies over the screen's lower edge, such as a banner, as a part of its height.
    static inline float covered = 0;

    void OnEnabled() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};

} // namespace engine
