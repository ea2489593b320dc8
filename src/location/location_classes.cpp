#include "location/location_classes.h"

#include "location/animation_object.h"
#include "location/camera/camera_controller.h"
#include "location/characters/animals_controller.h"
#include "location/characters/base_character.h"
#include "location/characters/passers_controller.h"
#include "location/waypoints/wp_controller.h"

void AddLocationClasses() {
    Classes::Add<AnimalsController>("AnimalsController");
    Classes::Add<AnimationObject>("AnimationObject");
    Classes::Add<BaseCharacter>("BaseCharacter");
    Classes::Add<CameraController>("CameraController");
    Classes::Add<MainCharacterAI>("MainCharacterAI");
    Classes::Add<MovementController>("MovementController");
    Classes::Add<PassersController>("PassersController");
    Classes::Add<WaypointSystem>("WaypointSystem");
}
