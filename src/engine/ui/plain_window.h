#pragma once
#include "engine/scene/component.h"

// Windows whose layout says little or nothing. Each field that the layout doesn't fill gets an element of its name, in
// a tidy column in the theme: the title on a ribbon, texts, pictures, lists, controls, and a button for each operation
// that a finger may want. So a window works from the day on which its class exists, and its layout file only says what
// should look better. The base class of all windows says c.Window().
namespace engine {

// A whole window for a class without a layout file.
std::unique_ptr<SceneObject> MakePlainWindow(const Class& itsClass);

// Gives one window what it lacks. If its layout has elements of its own, the rest goes into one named "rest" (made if
// it isn't there; active="false" hides it all). `unwanted`: the fields that its layout gives as "", which stay none.
void FillWindow(Component& window, std::span<const Field* const> unwanted = {});

// Keeps the panel of such a window as high as what it holds; what is too high gets smaller before it scrolls.
class PlainPanel : public Component {
public:
    void OnEnabled() override { fitted = -1; }
    void OnLateFrame() override;

private:
    float fitted = -1; // the height that was seen last
};

// "OnCollectButtonClick" -> "Collect", "OutOfTimeDialog" -> "Out of time".
std::string WordsOf(std::string_view name);

} // namespace engine
