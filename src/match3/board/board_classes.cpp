/*
 * Enters the classes of the match-3 board in the class table, each under a text name: first the
 * managers and assistants, then settings, board pieces and features, and last what belongs to the
 * looks. The names are plain strings that the compiler does not compare with the types. Renaming a
 * type therefore leaves its entry under the old name, and changing a string breaks whatever still
 * asks for the former one.
 */
#include "match3/board/board_classes.h"

#include "match3/board/field_assistant.h"
#include "match3/board/gravity.h"
#include "match3/input/control_assistant.h"
#include "match3/input/image_mask_controller.h"
#include "match3/kinds/berry.h"
#include "match3/kinds/features.h"
#include "match3/kinds/mechanics.h"
#include "match3/kinds/mini_logic.h"
#include "match3/looks/bordered_tile.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"
#include "match3/powerups/rainbow.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

void Match3Engine::AddBoardClasses() {
    // The only entry here with a prefix in its name. A lookup must spell it in full, as plain
    // "PoolManager" is a different string. The types themselves need no prefix, because names in
    // this body are looked up in Match3Engine first.
    Classes::Add<PoolManager>("Match3Engine.PoolManager");
    Classes::Add<SessionAssistant>("SessionAssistant");
    Classes::Add<ControlAssistant>("ControlAssistant");
    Classes::Add<FieldAssistant>("FieldAssistant");
    Classes::Add<GravityAssistant>("GravityAssistant");
    Classes::Add<AnimationAssistant>("AnimationAssistant");
    Classes::Add<MiniLogicAssistant>("MiniLogicAssistant");
    Classes::Add<MechanicsManager>("MechanicsManager");
    Classes::Add<ContentAssistant>("ContentAssistant");
    Classes::Add<MechanicsAssistant>("MechanicsAssistant");
    Classes::Add<FieldCamera>("FieldCamera");
    Classes::Add<BackgroundScaler>("BackgroundScaler");
    Classes::Add<UIImageMaskController>("UIImageMaskController");

    Classes::Add<MechanicsSettings>("MechanicsSettings");
    Classes::Add<MechanicSet>("MechanicSet");
    Classes::Add<Slot>("Slot");
    Classes::Add<Wall>("Wall");
    Classes::Add<Berry>("Berry");
    Classes::Add<Bomb>("Bomb");
    Classes::Add<DoubleBomb>("DoubleBomb");
    Classes::Add<LineBomb>("LineBomb");
    Classes::Add<BombRocket>("BombRocket");
    Classes::Add<Rocket>("Rocket");
    Classes::Add<Rainbow>("Rainbow");
    Classes::Add<GravityFeature>("GravityFeature");
    Classes::Add<ImpulsFeature>("ImpulsFeature");

    // A new class for the looks needs its header included above as well as a line here, since Add
    // takes the type itself and not just its name.
    Classes::Add<ArtRootVerticalGroup>("ArtRootVerticalGroup");
    Classes::Add<ChipAnimations>("ChipAnimations");
    Classes::Add<ChipAnimationController>("ChipAnimationController");
    Classes::Add<BorderedTile>("BorderedTile");
    Classes::Add<PathBorderedTile>("PathBorderedTile");
    Classes::Add<FieldBorder>("FieldBorder");
    Classes::Add<EffectBase>("EffectBase");
    Classes::Add<ParticleEffectBase>("ParticleEffectBase");
    Classes::Add<SlotsParticleEffect>("SlotsParticleEffect");
    Classes::Add<SmoothLightning>("SmoothLightning");
    Classes::Add<CollectItemFlyAnimation>("CollectItemFlyAnimation");
    Classes::Add<CollectCoinFlyAnimation>("CollectCoinFlyAnimation");
    Classes::Add<CollectEnergyFlyAnimation>("CollectEnergyFlyAnimation");
}
