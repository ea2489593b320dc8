/*
 * Gathers the names and numbers that the board code shares. The strings are keys: FieldAssistant
 * passes many of them to the content lookup when it makes a piece, and others name substrates,
 * effects, clips and render layers. A changed string therefore has to match the content it names.
 * The numbers set distances, limits and speeds.
 */
#pragma once
#include "match3/board/chip_type.h"
#include "prelude.h"

namespace Match3Engine::Constants {

// Names of content: a number follows those of fruit, lizards and bombs.
inline constexpr char EMPTY_SLOT[] = "SlotEmpty";
inline constexpr char FIELD_BORDER[] = "FieldBorder";
inline constexpr char WALL[] = "Wall";
inline constexpr char EMPTY_CHIP[] = "EmptyChip";
inline constexpr char BERRY[] = "Berry";
// BERRY is the beginning of this name, so a test for that prefix matches both.
inline constexpr char BERRYWS[] = "BerryWS";
inline constexpr char RAINBOW[] = "Rainbow";
// A prefix, not a whole name: AddPowerup appends the radius, so radius 3 asks for "Bomb_R3".
inline constexpr char BOMB[] = "Bomb_R";
// It also begins with the text of BOMB, so a prefix test for bombs matches the rocket too, though
// no radius follows.
inline constexpr char BOMB_ROCKET[] = "Bomb_Rocket";
// A separate key from BOMB_ROCKET, which is the one FieldAssistant uses to place a rocket on the
// board.
inline constexpr char ROCKET[] = "Rocket";

// Chips
inline constexpr char COLOR_BLOCK[] = "ColorBlock";
inline constexpr char BOTTLE[] = "Bottle";
inline constexpr char FRUITBOX[] = "FruitBox";
inline constexpr char GARDENBOX[] = "GardenBox";
inline constexpr char GROUND[] = "Ground";
// The content is called "Juice", while goals count it under ChipType::Jam. A search for one name
// won't find the other.
inline constexpr char JAM[] = "Juice";
inline constexpr char CAP[] = "Cap";
inline constexpr char UMBRELLA[] = "Umbrella";
inline constexpr char CELLPHONE[] = "Cellphone";
inline constexpr char NUT[] = "Nut";
inline constexpr char SHOVEL[] = "Shovel";
inline constexpr char LIZARD[] = "Lizard";
inline constexpr char TURTLE[] = "Turtle";
// Not to be confused with BOTTLE, whose key is a different string.
inline constexpr char COLOR_BOTTLE[] = "ColorBottle";
inline constexpr char ANIMAL[] = "Animal";
inline constexpr char ALARM_CLOCK[] = "AlarmClock";
inline constexpr char POPCORN[] = "Popcorn";
// Here too the string differs from the constant: the content name ends in "Box", not "Bag".
inline constexpr char POPCORN_BAG[] = "PopcornBox";
inline constexpr char ICEBERG[] = "Iceberg";
inline constexpr char CANDLE[] = "Candle";
inline constexpr char COFFEE_TRAY[] = "CoffeeTray";
inline constexpr char TOASTER[] = "Toaster";
inline constexpr char BOAT[] = "Boat";
inline constexpr char MOSS[] = "Moss";
inline constexpr char DUNMARs_CHEST[] = "DunmarsChest";
// The chest's own name is the beginning of this one, so compare whole strings to tell them apart.
inline constexpr char DUNMARs_CHEST_ITEM[] = "DunmarsChestItem";

// Abilities
inline constexpr char WATER[] = "Water";
inline constexpr char BLOCK[] = "Block";
inline constexpr char STONE[] = "Stone";
inline constexpr char YOGURT[] = "Yogurt";
// SetIce makes its ability under this name and sets its power at once, so the content must
// implement IPower.
inline constexpr char ICE[] = "Ice";
inline constexpr char SOIL[] = "Soil";
inline constexpr char LOCK_ABILITY[] = "LockAbility";
inline constexpr char SNAIL[] = "Snail";
inline constexpr char LIFEBUOY[] = "Lifebuoy";
inline constexpr char STATUE[] = "Statue";
inline constexpr char BUTTERFLY_ABILITY[] = "Butterfly";

// Substrates
inline constexpr char GRASS[] = "Grass";
inline constexpr char COLLECTOR[] = "Collector";
inline constexpr char PORTAL[] = "Portal";
// FieldAssistant::IsSlotLocked looks for a substrate of this name when transporters are to be left
// out.
inline constexpr char TRANSPORTER[] = "Transporter";
inline constexpr char LIZARD_HOLE[] = "LizardHole";
inline constexpr char ANIMAL_ROAD[] = "AnimalRoad";

// Effects
inline constexpr char SWAP_CHIP_EFFECT[] = "MatchEffect";
inline constexpr char POKE_CHIP_EFFECT[] = "PokeEffect";
inline constexpr char TAP_EFFECT[] = "Tap";
inline constexpr char MOSS_DESTROY_EFFECT[] = "MossDestroyEffect";
inline constexpr char MOSS_LEVEL_UP_EFFECT[] = "MossLevelUpEffect";
inline constexpr char MOSS_LEVEL_DOWN_EFFECT[] = "MossLevelDownEffect";
inline constexpr char MOSS_TAP_EFFECT[] = "MossTapEffect";
inline constexpr char MIX_RAINBOWS_EFFECT[] = "MixRainbowsEffect";
inline constexpr char GROUND_TAP_EFFECT[] = "GroundTapEffect";

// Clips that most pieces have
inline constexpr char CHIP_APPEAR_ANIM[] = "Appear";
inline constexpr char CHIP_COME_ANIM[] = "Come";
inline constexpr char CHIP_IDLE_ANIM[] = "Idle";
inline constexpr char CHIP_BUMPDOWN_ANIM[] = "BumpDown";
inline constexpr char CHIP_HINT_ANIM[] = "Hint";
inline constexpr char CHIP_FADEIN_ANIM[] = "FadeIn";
inline constexpr char CHIP_FADEOUT_ANIM[] = "FadeOut";
inline constexpr char CHIP_DESTROY_ANIM[] = "Destroy";
inline constexpr char CHIP_TAP_ANIM[] = "ChipTapSquash";
inline constexpr char CHIP_DAMAGE_ANIM[] = "Damage";
inline constexpr char CHIP_LOCKED_ANIM[] = "Locked";
inline constexpr char CHIP_DEFEAT_ANIM[] = "Defeat";

// What is drawn over what
inline constexpr char DEFAULT_RENDER_LAYER[] = "Default";
inline constexpr char PARTICLES_RENDER_LAYER[] = "Particles";
// The same layer as the particles, so the order 200 below ranks the booster among them and not
// among the chips of the default layer.
inline constexpr char SWAP_BOOSTER_SORTING_LAYER[] = "Particles";
inline constexpr int DEFAULT_RENDER_LAYER_ORDER = 20, DEFAULT_BOMB_ROCKET_ORDER = 30, SWAP_BOOSTER_SORTING_ORDER = 200;
// White with no alpha, so a blend from it to opaque white changes the alpha alone.
inline constexpr Color TRANSPARENT_COLOR{1, 1, 1, 0};

// From the middle of a cell to that of the next. The drawings of 96 units fill it at the scale 0.89.
inline constexpr float SLOT_DISTANCE = 0.855f;

// The plain fruits have the ids 0 to 5, Cherry to Raspberry. Photo is 10 and lies above this
// limit, although IsColor accepts it. The value -1 matches no id in ChipType.
inline constexpr int BERRY_MAX_ID = 5, OUT_OF_RANGE_COLOR = -1;
inline constexpr int BOMB_BARREL_RADIUS = 4, BOMB_MAX_RADIUS = 4, BOMBS_MAX_CHAIN = 5;
inline constexpr float BOMBS_CHAIN_ENERGY_BOOST = 1.5f, WAIT_BOMB_APPEAR_EFFECT = 0.6f;
inline constexpr int FRUITBOX_CHIP_CHANGE_COUNT = 5, FRUITBOX_MAX_LEVEL = 3;
inline constexpr int GARDENBOX_CHIP_CHANGE_COUNT = 5, GARDENBOX_MAX_LEVEL = 3;
// Emptying is four times as fast as filling.
inline constexpr float COLOR_BOTTLE_FILLING_SPEED = 10, COLOR_BOTTLE_UNFILLING_SPEED = 40;
inline constexpr float VERTICAL_GRAVITATION_MAX_SPEED = 25, VERTICAL_GRAVITATION_ACCELERATION = 30;
// Sideways it takes 35 / 40, about 0.88 seconds.
inline constexpr float SIDE_GRAVITATION_MAX_SPEED = 35, SIDE_GRAVITATION_ACCELERATION = 40;

// What a power-up pays after the level is won, by its id. Others pay by their radius.
inline constexpr std::pair<int, int> CoinsForBomb[] = {{ChipType::Bomb_R0, 1},  {ChipType::Bomb_R1, 1},
                                                       {ChipType::Bomb_R2, 1},  {ChipType::Bomb_R3, 2},
                                                       {ChipType::FruitMix, 2}, {ChipType::Bomb_Rocket, 1}};

} // namespace Match3Engine::Constants
