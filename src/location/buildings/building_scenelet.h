#pragma once
#include "location/environment/interactables.h"

enum class BuildingTransitionType { None, Progress, FreeCustomization, MakeCustomizable, PreviewCustomization };

// What a building looks like in the location. Below its object stands one object for each of its skins, named like it;
// one of them is seen.
class BuildingScenelet : public Component {
public:
    static void Describe(ClassInfo<BuildingScenelet>& c);

    std::string buildingName;
    int locationIndex = 1;
    Ref<SceneObject> iconAttachPoint; // where its icons hang; none: at its foot

    // With a transition, the building bounces and sparkles. One that has no such skin stays as it is.
    void UpdateSkin(const std::string& name, BuildingTransitionType transition, const std::string& prevSkin = {});
    const std::string& CurrentSkin() const { return currentSkin; }
    Ref<SceneObject> GetSkin(const std::string& id) const;
    Event<std::string> OnSkinChanged;

    // As things do that are tapped or put down.
    void Bounce(float strength);
    void OnCreated() override;

private:
    std::string currentSkin;
    Vector3 scale;
};

// A tap on it lets the building bounce.
class BuildingInteract : public BaseInteractableScenelet {
protected:
    void OnClick(engine::PointerEvent& e) override { Get<BuildingScenelet>()->Bounce(0.04f); }
};
