#include "location/buildings/building_scenelet.h"

#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "engine/draw/renderer.h"

using engine::Tween;

void BuildingScenelet::Describe(ClassInfo<BuildingScenelet>& c) {
    c.Base<Component>();
    FIELDS(c, buildingName, locationIndex, iconAttachPoint);
}

void BuildingScenelet::OnCreated() {
    scale = Object().LocalScale();
    for (const SceneObject* skin : Object().Children())
        if (skin->IsActiveSelf() && skin->Get<engine::SpriteRenderer>()) currentSkin = skin->Name();
}

Ref<SceneObject> BuildingScenelet::GetSkin(const std::string& id) const {
    for (SceneObject* skin : Object().Children())
        if (skin->Name() == id && skin->Get<engine::SpriteRenderer>()) return skin;
    return {};
}

void BuildingScenelet::UpdateSkin(const std::string& name, BuildingTransitionType transition, const std::string&) {
    const Ref<SceneObject> next = GetSkin(name);
    if (!next || name == currentSkin) return;
    if (const Ref<SceneObject> before = GetSkin(currentSkin)) before->SetActive(false);
    next->SetActive(true);
    currentSkin = name;
    OnSkinChanged.Raise(name);
    if (transition == BuildingTransitionType::None) return;
    Bounce(0.12f);
    const Rect shown = next->Get<engine::SpriteRenderer>()->Bounds();
    for (const float part : {0.2f, 0.5f, 0.8f})
        engine::ShowEffect("sparkle", Object().Parent(), {shown.x + shown.width * part, shown.Center().y});
}

// Round its foot: flatter and broader first, then back with less and less swing.
void BuildingScenelet::Bounce(float strength) {
    Tween::Kill(&Object());
    Object().SetLocalScale(scale);
    Tween::PunchScale(&Object(), scale * Vector3(strength * 0.6f, -strength), 0.6f, 5, 0.8f);
}
