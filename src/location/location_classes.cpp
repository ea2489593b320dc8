/*
 * Enters the location's classes in the table of names through which scenes and settings refer to
 * them. AddLocationClasses is one straight run of calls without a branch: it first hands over to
 * two helpers, for the garden steps and the decoration samples, and then names the remaining types
 * itself, block by block. Each entry pairs a C++ type with a text key, and the key is what stored
 * data has to match. The run has to come before such data is read, since a name can be resolved
 * only once it is known.
 */
#include "location/location_classes.h"

#include "location/animals/animal_movement.h"
#include "location/animals/animals_controller.h"
#include "location/animals/wandering_animal.h"
#include "location/buildings/building_interact.h"
#include "location/buildings/building_scenelet.h"
#include "location/buildings/drawn_building.h"
#include "location/buildings/new_looks.h"
#include "location/camera/camera_controller.h"
#include "location/camera/move_cam_to_building.h"
#include "location/changes/building_animations.h"
#include "location/changes/building_change.h"
#include "location/changes/building_transitions.h"
#include "location/changes/scriptable_animations.h"
#include "location/characters/animation_objects.h"
#include "location/characters/base_character.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/characters/outfit.h"
#include "location/characters/remarks.h"
#include "location/characters/shtick_control.h"
#include "location/characters/transfer_forward_speed.h"
#include "location/comics/comics.h"
#include "location/construction/building_elements_controller.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/construction/timer_element.h"
#include "location/customization/customization_dialogs.h"
#include "location/customization/customize_element.h"
#include "location/customization/ui_price.h"
#include "location/decorations/decorations.h"
#include "location/decorations/particle_sequences.h"
#include "location/decorations/pastimes.h"
#include "location/decorations/samples.h"
#include "location/environment/day_controller.h"
#include "location/environment/interactables.h"
#include "location/environment/visible_mesh.h"
#include "location/garden_steps.h"
#include "location/ground.h"
#include "location/icons/attached_element.h"
#include "location/icons/detail_reward_bubble.h"
#include "location/icons/dialogue_bubble.h"
#include "location/icons/scene_icons.h"
#include "location/location_asset_manager.h"
#include "location/passers/passers_controller.h"
#include "location/passers/passers_data.h"
#include "location/skins/building_skin_components.h"
#include "location/waypoints/scene_waypoints.h"
#include "location/waypoints/waypoint_system.h"

// To make another class known, include its header above and add one entry with its type and its
// key. The compiler checks the type but not the text, so a mistyped key still builds and shows
// only when data asks for the class. A C++ class can be renamed without touching stored data as
// long as its key stays as it was; a changed key has to be changed in the scenes and settings that
// hold it too.
void AddLocationClasses() {
    // Two groups keep their entries in functions of their own, so look there before adding a
    // garden step or a decoration sample to the list below.
    AddGardenSteps();
    AddDecorationSamples();
    // LocationController reaches this one through Instance() and checks for null each time, so a
    // scene without it still loads: its buildings are then not joined with views, and
    // IsLocationReady depends on IsApplied alone.
    Classes::Add<LocationAssetManager>("LocationAssetManager");
    // This is an asset and not a component: a LocationStateController refers to it by bundle, and
    // ContainedSkinOf in the location controller searches it for a building's skin. The nested
    // BuildingData has a Describe of its own but no key here; it is a plain struct, held by value
    // in the container's vector.
    Classes::Add<LocationSkinContainer>("LocationSkinContainer");
    // ContainedSkinOf finds this component by going up from a building's view, so the buildings
    // have to stay below its object in the scene.
    Classes::Add<LocationStateController>("LocationStateController");
    Classes::Add<LocationTools>("LocationTools");
    Classes::Add<NewLooks>("NewLooks");
    Classes::Add<OnGround>("OnGround");

    // The header of this type lies with the characters, though its entry stands at the head of the
    // animals. When looking for a class, search by its key rather than by block.
    Classes::Add<TransferForwardSpeed>("TransferForwardSpeed");
    Classes::Add<AnimalData>("AnimalData");
    Classes::Add<AnimalsController>("AnimalsController");
    Classes::Add<AnimalsDataBase>("AnimalsDataBase");
    Classes::Add<BaseAnimalAI>("BaseAnimalAI");
    Classes::Add<BirdMovementAI>("BirdMovementAI");
    Classes::Add<WanderingAnimal>("WanderingAnimal");
    Classes::Add<WaypointsMovementAI>("WaypointsMovementAI");

    Classes::Add<BuildingAnimationInteract>("BuildingAnimationInteract");
    Classes::Add<BuildingContainer>("BuildingContainer");
    Classes::Add<BuildingInteract>("BuildingInteract");
    Classes::Add<BuildingRewardPointContainer>("BuildingRewardPointContainer");
    // The view of a building in the scene. LocationController::LinkBuildings joins it with the
    // Building whose name equals its buildingName, so that field has to agree with the building
    // configuration just as the key has to agree with the scene.
    Classes::Add<BuildingScenelet>("BuildingScenelet");
    Classes::Add<DrawnBuilding>("DrawnBuilding");
    Classes::Add<GateController>("GateController");

    Classes::Add<CameraController>("CameraController");
    Classes::Add<MoveCamToBuilding>("MoveCamToBuilding");

    // Several keys of this block differ by a single word, such as TweenMoveScriptableAnimation and
    // TweenMoveTripleScriptableAnimation, or ScriptablePSAnimation and ScriptablePSMouldAnimation.
    // A key paired with its neighbour's type would still build, so compare both halves after
    // copying a line.
    Classes::Add<AudioScriptableAnimation>("AudioScriptableAnimation");
    Classes::Add<BuildingAnimationClip>("BuildingAnimationClip");
    Classes::Add<BuildingAnimationGoTo>("BuildingAnimationGoTo");
    Classes::Add<BuildingAudioTransition>("BuildingAudioTransition");
    Classes::Add<BuildingChange>("BuildingChange");
    Classes::Add<BuildingInstantiateObj>("BuildingInstantiateObj");
    Classes::Add<BuildingParticlesTransition>("BuildingParticlesTransition");
    Classes::Add<BuildingPlayableTransition>("BuildingPlayableTransition");
    Classes::Add<BuildingTemplateTransitionAnimation>("BuildingTemplateTransitionAnimation");
    Classes::Add<BuildingTweenTransition>("BuildingTweenTransition");
    Classes::Add<DefaultBuildingTweenAnimation>("DefaultBuildingTweenAnimation");
    Classes::Add<MaterialScriptableAnimation>("MaterialScriptableAnimation");
    Classes::Add<MultipleTweenColorScriptableAnimation>("MultipleTweenColorScriptableAnimation");
    Classes::Add<ScriptablePSAnimation>("ScriptablePSAnimation");
    Classes::Add<ScriptablePSMouldAnimation>("ScriptablePSMouldAnimation");
    Classes::Add<TemplateBuildingAnimation>("TemplateBuildingAnimation");
    Classes::Add<TweenColorScriptableAnimation>("TweenColorScriptableAnimation");
    Classes::Add<TweenMoveScriptableAnimation>("TweenMoveScriptableAnimation");
    Classes::Add<TweenMoveTripleScriptableAnimation>("TweenMoveTripleScriptableAnimation");
    Classes::Add<TweenRotateScriptableAnimation>("TweenRotateScriptableAnimation");
    Classes::Add<TweenScaleScriptableAnimation>("TweenScaleScriptableAnimation");
    Classes::Add<TweenScaleTripleScriptableAnimation>("TweenScaleTripleScriptableAnimation");

    Classes::Add<AnimationObject>("AnimationObject");
    Classes::Add<AnimationObjectsActivator>("AnimationObjectsActivator");
    // PassersStopSystem asks whatever touches its trigger for this component and ignores things
    // that have none.
    Classes::Add<BaseCharacter>("BaseCharacter");
    Classes::Add<Outfit>("Outfit");
    Classes::Add<CallEvent>("CallEvent");
    Classes::Add<CallEventMult>("CallEventMult");
    Classes::Add<CarObject>("CarObject");
    Classes::Add<CatPerson>("CatPerson");
    Classes::Add<CharacterAnimatorController>("CharacterAnimatorController");
    Classes::Add<Gait>("Gait");
    Classes::Add<MainCharacterAI>("MainCharacterAI");
    // The passers are sent on their way through this component, and PassersStopSystem halts and
    // frees characters by its CanMove. Both check that the character has one, so a character
    // without it can still be created but stays where it was put.
    Classes::Add<MovementController>("MovementController");
    Classes::Add<OrvinaPerson>("OrvinaPerson");
    Classes::Add<ResetBoolValue>("ResetBoolValue");
    Classes::Add<SetRandomInt>("SetRandomInt");
    Classes::Add<ShtickControl>("ShtickControl");

    Classes::Add<BaseComics>("BaseComics");
    Classes::Add<BaseSpineComics>("BaseSpineComics");
    Classes::Add<ComicsSpineAnim>("ComicsSpineAnim");

    Classes::Add<UIBuildingBubbleController>("UIBuildingBubbleController");
    // LocationController::LoadLocation clears the current one of these before it links buildings
    // to views, so buttons left from the previous state do not outlive it.
    Classes::Add<UIBuildingElementsController>("UIBuildingElementsController");
    Classes::Add<UIBuildingRewardElement>("UIBuildingRewardElement");
    Classes::Add<UIBuildingSkipTimeElement>("UIBuildingSkipTimeElement");
    Classes::Add<UITimerElement>("UITimerElement");

    Classes::Add<CustomizationInfoPanelView>("CustomizationInfoPanelView");
    Classes::Add<CustomizeBuildingDialog>("CustomizeBuildingDialog");
    Classes::Add<PreviewDialog>("PreviewDialog");
    Classes::Add<SepiaEffectController>("SepiaEffectController");
    Classes::Add<SkinCustomizeDialog>("SkinCustomizeDialog");
    Classes::Add<UISkinCustomizePopUp>("UISkinCustomizePopUp");
    Classes::Add<UICustomizeBuildingHint>("UICustomizeBuildingHint");
    Classes::Add<UICustomizeElement>("UICustomizeElement");
    Classes::Add<UICustomizeElementWithSource>("UICustomizeElementWithSource");
    Classes::Add<UIPrice>("UIPrice");

    Classes::Add<AnimatedMaterial>("AnimatedMaterial");
    Classes::Add<AnimatedTriggeredObject>("AnimatedTriggeredObject");
    Classes::Add<BGSizeFix>("BGSizeFix");
    Classes::Add<Ball>("Ball");
    Classes::Add<BallController>("BallController");
    Classes::Add<ChessFigures>("ChessFigures");
    Classes::Add<ChessPlayer>("ChessPlayer");
    Classes::Add<DogBallAnimation>("DogBallAnimation");
    Classes::Add<DoorController>("DoorController");
    Classes::Add<GarlandAnimation>("GarlandAnimation");
    Classes::Add<GivesWay>("GivesWay");
    Classes::Add<OnStartEvent>("OnStartEvent");
    // The doubled letter belongs to the key. Correct the spelling here alone and data that holds
    // the old text no longer finds the class; the same goes for ParticleCreaterFromEvent below.
    Classes::Add<OnTriggerAnimatedObjectControll>("OnTriggerAnimatedObjectControll");
    Classes::Add<OscillatingMove>("OscillatingMove");
    Classes::Add<ParticleCreaterFromEvent>("ParticleCreaterFromEvent");
    Classes::Add<ParticleSequence>("ParticleSequence");
    Classes::Add<ParticleSystemsHolder>("ParticleSystemsHolder");
    Classes::Add<SetMaterialState>("SetMaterialState");
    Classes::Add<ShadowController>("ShadowController");
    Classes::Add<TweenDisabler>("TweenDisabler");

    Classes::Add<AnimalInteract>("AnimalInteract");
    Classes::Add<BuildingOnOffParticles>("BuildingOnOffParticles");
    Classes::Add<CharacterInteract>("CharacterInteract");
    // This type too has its header among the characters, while its entry stands with the
    // interactables.
    Classes::Add<Remarks>("Remarks");
    Classes::Add<DayController>("DayController");
    Classes::Add<GroundInteract>("GroundInteract");
    Classes::Add<LightElement>("LightElement");
    Classes::Add<LocationShadows>("LocationShadows");
    Classes::Add<VisibleMesh>("VisibleMesh");

    Classes::Add<BuildingInteriorIcon>("BuildingInteriorIcon");
    Classes::Add<OverTheLocation>("OverTheLocation");
    Classes::Add<UIAttachedElement>("UIAttachedElement");
    Classes::Add<UIBuildingArrowIcon>("UIBuildingArrowIcon");
    Classes::Add<UIBuildingIconBuildingState>("UIBuildingIconBuildingState");
    Classes::Add<UIBuildingIconsContainer>("UIBuildingIconsContainer");
    Classes::Add<UICharacterIconsContainer>("UICharacterIconsContainer");
    Classes::Add<UIDetailRewardBubble>("UIDetailRewardBubble");
    Classes::Add<UIDialogueBubble>("UIDialogueBubble");
    Classes::Add<UIMapAttachedElement>("UIMapAttachedElement");
    Classes::Add<UIPlantationIconsContainer>("UIPlantationIconsContainer");
    Classes::Add<UISceneIcon>("UISceneIcon");

    Classes::Add<PassersController>("PassersController");
    // The two types of the namespace Passers carry it in their keys, written with a dot where C++
    // has a double colon. They are the only keys here that differ from the type as written, so do
    // not copy the C++ spelling into data.
    Classes::Add<Passers::PassersData>("Passers.PassersData");
    // PassersController::Initialize takes this one from the data of the current scene and spawns
    // from its entries; a scene that has none simply gets no passers.
    Classes::Add<Passers::PassersDataBase>("Passers.PassersDataBase");
    Classes::Add<PassersStopSystem>("PassersStopSystem");

    Classes::Add<BuildingLocationComponent>("BuildingLocationComponent");
    Classes::Add<BuildingNonChildObjectEnabler>("BuildingNonChildObjectEnabler");
    Classes::Add<BuildingSkinFadeComponent>("BuildingSkinFadeComponent");
    Classes::Add<BuildingSkinHideChildItem>("BuildingSkinHideChildItem");
    Classes::Add<BuildingSkinMeshMaterialComponent>("BuildingSkinMeshMaterialComponent");
    Classes::Add<BuildingSkinMoveChildItem>("BuildingSkinMoveChildItem");
    Classes::Add<BuildingSkinScaleChildItem>("BuildingSkinScaleChildItem");
    Classes::Add<BuildingSkinScenelet>("BuildingSkinScenelet");
    Classes::Add<BuildingSkinWithChildsComponent>("BuildingSkinWithChildsComponent");
    Classes::Add<BuildingSmartCustomizableScenelet>("BuildingSmartCustomizableScenelet");
    Classes::Add<BuildingSmartScenelet>("BuildingSmartScenelet");
    Classes::Add<BuildingUpdater>("BuildingUpdater");

    // PassersController asks for its named points through the interface IWaypointSystem, which has
    // no entry here; only concrete types that data can name belong in the list.
    Classes::Add<PathfinderManager>("PathfinderManager");
    Classes::Add<ScriptableWaypointSystem>("ScriptableWaypointSystem");
    Classes::Add<WaypointLocker>("WaypointLocker");
    Classes::Add<WaypointNode>("WaypointNode");
    Classes::Add<WaypointPathfinder>("WaypointPathfinder");
    Classes::Add<WaypointQuestLocker>("WaypointQuestLocker");
    Classes::Add<WaypointSearchGroup>("WaypointSearchGroup");
}
