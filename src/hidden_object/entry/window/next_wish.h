#pragma once
#include "prelude.h"

namespace engine {
class Image;
class Slider;
class Text;
} // namespace engine

// What the keys of the coming search are for: the next quest, and how many of them there are already.
class UINextWish : public Component {
public:
    static void Describe(ClassInfo<UINextWish>& c);
    void Show(); // nothing when the story waits for something else
    void Explain();

private:
    Ref<engine::Image> wishPicture; // may be missing, like the title
    Ref<engine::Text> wishTitle, wishKeysText;
    Ref<engine::Slider> wishKeys;
};
