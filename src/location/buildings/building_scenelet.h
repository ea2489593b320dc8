#pragma once
#include "engine/scene/layout.h"
#include "location/buildings/building_state.h"
#include "location/camera/camera_controller.h"
#include "persistence/bundles/references/asset_kinds.h"

class Building;
namespace engine {
class Material;
class Renderer;
} // namespace engine

// One skin of a view: its template, and the object once it was needed.
struct Skin {
    static void Describe(ClassInfo<Skin>& c) { FIELDS(c, id, skin, assetReference); }
    std::string id;
    Ref<SceneObject> skin;
    AssetBundleScenelet assetReference;
    bool isLoading = false;
};

// What a building looks like in the location. Each of its skins is an object below it, made from its template when it
// is first shown; a change plays the transitions that lie on those objects. The garden's houses are `DrawnBuilding`.
class BuildingScenelet : public Component {
public:
    static void Describe(ClassInfo<BuildingScenelet>& c);

    std::string buildingName; // empty: the name of its object
    Ref<Building> building;   // none until the location is loaded
    int LocationIndex() const;
    bool isInteractable = false;          // people may remark on a tap
    std::vector<std::string> whoInteract; // who does; nobody named: the heroine

    // ---- Skins
    std::vector<Skin> skins;
    virtual void UpdateSkin(const std::string& skinName, BuildingTransitionType transition,
                            const std::string& prevSkinName = {});
    void SetSkin(const engine::Layout& loaded); // at once, the skin that is named like it
    const std::string& CurrentSkin() const { return currentSkin; }
    Ref<SceneObject> GetSkin(const std::string& id) const;
    bool IsReady() const { return isReady; } // it isn't waiting for the skin that it is to show
    float TransitionDuration() const;        // of the longest that lies on what it shows now
    Event<std::string> OnSkinChanged;
    virtual void OnStateChanged() {} // of its building, without a new skin
    virtual void Unload();

    // ---- Places in the world
    Ref<SceneObject> iconAttachPoint;
    virtual Vector3 Middle() const;
    virtual Vector3 TimedBuildButtonPosition() const;
    void AimCamera(CommandPriority priority, Vector3 offset) const;

    virtual void SetBuildingProgressActiveState(bool on); // a look is being built
    void SetGlowingEnabled(bool on);
    void AnimateBuildingTransition(BuildingTransitionType type, BuildingState newState, const std::string& newSkin,
                                   const std::string& prevSkin);
    void UpdateIcon();
    void UpdateWorkers();
    void OnBuildingPress();
    void OnBuildingClick();
    void OnCreated() override;

protected:
    BuildingState State() const;

    std::string currentSkin;
    bool isReady = true;
    Ref<SceneObject> buildingInProgressView;

private:
    Skin* FindSkin(const std::string& id);
    void Instantiate(Skin& skin, const engine::Layout& loaded);
    void SwitchSkins(BuildingTransitionType transition);

    Ref<SceneObject> skinsContainer;                                              // none: its own object
    std::vector<std::pair<Ref<engine::Renderer>, Ref<engine::Material>>> glowing; // and what they had before
};

// Where the buttons of a build stand, on the object of its view.
class BuildingRewardPointContainer : public Component {
public:
    static void Describe(ClassInfo<BuildingRewardPointContainer>& c);
    Ref<SceneObject> spawPoint;
};
