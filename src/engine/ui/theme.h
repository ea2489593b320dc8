#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// What controls and windows are made of when their layouts leave parts out: pictures named in the built-in theme.
namespace engine::Theme {

// "button_green"; none if the theme lacks it.
Ref<Sprite> Picture(std::string_view name);
// The same picture as it looks pressed, or none.
Ref<Sprite> Pressed(const Ref<Sprite>& picture);

// New parts of an element. They let fingers through.
RectTransform& AddPart(SceneObject& parent, std::string name);
Ref<Image> AddImage(SceneObject& parent, std::string name, std::string_view picture);
Ref<Text> AddText(SceneObject& parent, std::string name, const std::string& look, std::string text = {});

} // namespace engine::Theme
