/*
 * Fits a layout to a building, hands the parts that come in to the template transitions and starts
 * all transitions below it. The longest of them, or the leaving time, decides when the whole
 * object destroys itself; Finish cuts that short.
 */
#include "location/changes/building_change.h"

#include "engine/assets/asset_store.h"
#include "location/changes/building_transitions.h"

void BuildingChange::Describe(ClassInfo<BuildingChange>& c) {
    c.Base<Component>();
    FIELDS(c, leaveDelay, leaveSeconds, fitted, cloth, poles);
}

void BuildingChange::Play(const Subject& subject) {
    coming = subject.coming;
    for (const auto& [object, part] : {std::pair{cloth, "_cloth"}, std::pair{poles, "_poles"}})
        if (const auto picture = object ? object->Get<engine::SpriteRenderer>() : nullptr) {
            picture->SetSprite(engine::AssetStore::Get<engine::Sprite>("gardenscene", subject.scaffold + part));
            picture->SetSortingOrder(subject.order);
        }
    if (fitted) {
        // Half the mean side, as the layout is made for 2 units: an area 3 wide and 5 high gives
        // 2, the upper limit.
        const float size = std::clamp((subject.area.width + subject.area.height) / 4, 0.4f, 2.f);
        fitted->SetPosition({subject.area.Center().x, subject.area.y});
        fitted->SetLocalScale(Vector3(1, 1, 1) * (size / Object().WorldScale().y));
    }
    float longest = leaveDelay + leaveSeconds;
    for (const auto& transition : Object().GetAllInChildren<BuildingTransitionAnimation>(true)) {
        // Parts go in before PlayAnimation, which works on the row cached from them.
        if (const auto row = transition.As<BuildingTemplateTransitionAnimation>()) row->SetScenelets(coming);
        transition->targetSkinName = subject.skinName;
        transition->PlayAnimation();
        longest = std::max(longest, transition->Duration());
    }
    Object().DestroyLater(longest + 3); // the last petals have fallen by then
}

void BuildingChange::Finish() {
    for (const Ref<SceneObject>& part : coming)
        if (part) engine::Tween::Complete(part);
    Object().Destroy();
}
