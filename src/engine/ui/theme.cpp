/*
 * Finds pictures under "builtin/" and builds child objects with an image or a text, switched off
 * as pointer targets so that the control around them gets the touch.
 */
#include "engine/ui/theme.h"

namespace engine::Theme {

Ref<Sprite> Picture(std::string_view name) { return FindAsset<Sprite>("builtin/" + std::string(name)); }

Ref<Sprite> Pressed(const Ref<Sprite>& picture) {
    // The path decides, not the name: "a/b" leads to "a/b_pressed". A picture without a path has
    // no pressed one.
    return picture && !picture->AssetPath().empty() ? FindAsset<Sprite>(picture->AssetPath() + "_pressed") : nullptr;
}

RectTransform& AddPart(SceneObject& parent, std::string name) {
    return *SceneObject::Create(std::move(name), &parent)->Add<RectTransform>();
}

Ref<Image> AddImage(SceneObject& parent, std::string name, std::string_view picture) {
    const Ref<Image> image = AddPart(parent, std::move(name)).Object().Add<Image>();
    if (!picture.empty()) image->SetSprite(Picture(picture)); // else a plain area
    image->raycastTarget = false;
    return image;
}

Ref<Text> AddText(SceneObject& parent, std::string name, const std::string& look, std::string text) {
    const Ref<Text> added = AddPart(parent, std::move(name)).Object().Add<Text>();
    added->SetLook(look);
    added->SetText(std::move(text));
    added->raycastTarget = false;
    return added;
}

} // namespace engine::Theme
