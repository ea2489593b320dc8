#include "location/location_classes.h"

#include "location/animals/wandering_animal.h"
#include "location/animation_object.h"
#include "location/buildings/building_scenelet.h"
#include "location/camera/camera_controller.h"
#include "location/characters/animals_controller.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/characters/passers_controller.h"
#include "location/customization/customization_dialogs.h"
#include "location/environment/day_controller.h"
#include "location/environment/visible_mesh.h"
#include "location/ground.h"
#include "location/icons/scene_icons.h"
#include "location/location_asset_manager.h"

void AddLocationClasses() {
    Classes::Add<AnimalInteract>("AnimalInteract");
    Classes::Add<AnimalsController>("AnimalsController");
    Classes::Add<AnimationObject>("AnimationObject");
    Classes::Add<VisibleMesh>("VisibleMesh");
    Classes::Add<BaseCharacter>("BaseCharacter");
    Classes::Add<BuildingInteract>("BuildingInteract");
    Classes::Add<BuildingScenelet>("BuildingScenelet");
    Classes::Add<CameraController>("CameraController");
    Classes::Add<CharacterInteract>("CharacterInteract");
    Classes::Add<DayController>("DayController");
    Classes::Add<Gait>("Gait");
    Classes::Add<GroundInteract>("GroundInteract");
    Classes::Add<MainCharacterAI>("MainCharacterAI");
    Classes::Add<MovementController>("MovementController");
    Classes::Add<OnGround>("OnGround");
    Classes::Add<Passers::PassersData>("Passers.PassersData");
    Classes::Add<Passers::PassersDataBase>("Passers.PassersDataBase");
    Classes::Add<PassersController>("PassersController");
    Classes::Add<ScriptableWaypointSystem>("ScriptableWaypointSystem");
    Classes::Add<ThingsInteract>("ThingsInteract");
    Classes::Add<WanderingAnimal>("WanderingAnimal");
    Classes::Add<CustomizeBuildingDialog>("CustomizeBuildingDialog");
    Classes::Add<PreviewDialog>("PreviewDialog");
    Classes::Add<UIBuildingElementsController>("UIBuildingElementsController");
    Classes::Add<UIBuildingIconsContainer>("UIBuildingIconsContainer");
    Classes::Add<UICharacterIconsContainer>("UICharacterIconsContainer");
    Classes::Add<UIDialogueBubble>("UIDialogueBubble");
    Classes::Add<UIPlantationIconsContainer>("UIPlantationIconsContainer");
    Classes::Add<LocationAssetManager>("LocationAssetManager");
}
