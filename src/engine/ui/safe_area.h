#pragma once
#include "engine/ui/rect_transform.h"

namespace engine {

// Keeps its rectangle where no notch, rounded corner or gesture bar covers it, whatever the screen. For direct children
// of a canvas that fills the screen; the sides may be left out one by one.
class SafeArea : public Component {
public:
    static void Describe(ClassInfo<SafeArea>& c);
    bool left = true, right = true, top = true, bottom = true;

    void OnEnabled() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};

} // namespace engine
