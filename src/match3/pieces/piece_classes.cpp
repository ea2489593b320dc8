/*
 * Ties the names of piece classes, as text, to their C++ types, which lets a template name a class
 * by its string, as PieceLook is named in one. A single function makes one Classes::Add call per
 * type and returns nothing. The types come from the headers included here, so a new kind needs its
 * include as well as its entry. Other code leans on such strings too: PatchBorder finds the
 * neighbours of a patch by the kinds listed in its joins.
 */
#include "match3/pieces/piece_classes.h"

#include "match3/pieces/boxes/spawn_box.h"
#include "match3/pieces/covers/layers.h"
#include "match3/pieces/covers/water.h"
#include "match3/pieces/covers/yogurt.h"
#include "match3/pieces/creatures/animal.h"
#include "match3/pieces/creatures/butterfly.h"
#include "match3/pieces/creatures/lizard.h"
#include "match3/pieces/creatures/snail.h"
#include "match3/pieces/creatures/turtle.h"
#include "match3/pieces/goods/brought_down.h"
#include "match3/pieces/goods/cellphone.h"
#include "match3/pieces/goods/touched.h"
#include "match3/pieces/goods/umbrella.h"
#include "match3/pieces/obstacles/household.h"
#include "match3/pieces/obstacles/iceberg.h"
#include "match3/pieces/obstacles/moss.h"
#include "match3/pieces/obstacles/worn_down.h"
#include "match3/pieces/piece_look.h"
#include "match3/pieces/underlays/collector.h"
#include "match3/pieces/underlays/grass.h"
#include "match3/pieces/underlays/portal.h"
#include "match3/pieces/underlays/transporter.h"
#include "match3/pieces/vessels/boat.h"
#include "match3/pieces/vessels/color_bottle.h"
#include "match3/pieces/vessels/liquid.h"

namespace Match3Engine {

// The type and its string are written out separately and the compiler doesn't compare them, so a
// slip in the string still builds. The strings here match the C++ names letter for letter.
void AddPieceClasses() {
    Classes::Add<Fruitbox>("Fruitbox");
    Classes::Add<GardenBox>("GardenBox");
    Classes::Add<DunmarsChest>("DunmarsChest");
    Classes::Add<PopcornBag>("PopcornBag");
    Classes::Add<PopcornMiniLogic>("PopcornMiniLogic");

    Classes::Add<Block>("Block");
    Classes::Add<Ice>("Ice");
    Classes::Add<Stone>("Stone");
    Classes::Add<Soil>("Soil");
    Classes::Add<LockAbility>("LockAbility");
    Classes::Add<Statue>("Statue");
    Classes::Add<StatueMiniLogic>("StatueMiniLogic");
    Classes::Add<Lifebuoy>("Lifebuoy");
    Classes::Add<LifebuoyMiniLogic>("LifebuoyMiniLogic");
    Classes::Add<Water>("Water");
    Classes::Add<Yogurt>("Yogurt");
    Classes::Add<YogurtMiniLogic>("YogurtMiniLogic");

    Classes::Add<AnimalRoad>("AnimalRoad");
    Classes::Add<Animal>("Animal");
    Classes::Add<ButterflyAbility>("ButterflyAbility");
    Classes::Add<ButterflyMiniLogic>("ButterflyMiniLogic");
    Classes::Add<Lizard>("Lizard");
    Classes::Add<LizardHole>("LizardHole");
    Classes::Add<LizardMiniLogic>("LizardMiniLogic");
    Classes::Add<Snail>("Snail");
    Classes::Add<SnailMiniLogic>("SnailMiniLogic");
    Classes::Add<Turtle>("Turtle");

    Classes::Add<Juice>("Juice");
    Classes::Add<JuiceMiniLogic>("JuiceMiniLogic");
    Classes::Add<DunmarsChestItem>("DunmarsChestItem");
    Classes::Add<AlarmClock>("AlarmClock");
    Classes::Add<Cellphone>("Cellphone");
    Classes::Add<CellphoneMiniLogic>("CellphoneMiniLogic");
    Classes::Add<Popcorn>("Popcorn");
    Classes::Add<Shovel>("Shovel");
    Classes::Add<Nut>("Nut");
    Classes::Add<BerryWithStar>("BerryWithStar");
    Classes::Add<NutsMiniLogic>("NutsMiniLogic");
    Classes::Add<BerryWithStarMiniLogic>("BerryWithStarMiniLogic");
    Classes::Add<Umbrella>("Umbrella");
    Classes::Add<UmbrellaMiniLogic>("UmbrellaMiniLogic");

    Classes::Add<Candle>("Candle");
    Classes::Add<CoffeeTray>("CoffeeTray");
    Classes::Add<Cap>("Cap");
    Classes::Add<Toaster>("Toaster");
    Classes::Add<Empty>("Empty");
    Classes::Add<Iceberg>("Iceberg");
    Classes::Add<IcebergMiniLogic>("IcebergMiniLogic");
    Classes::Add<Moss>("Moss");
    Classes::Add<MossMiniLogic>("MossMiniLogic");
    // These three share the base WornChip, which has no entry: its Crush is pure virtual, so it
    // can't be created by itself.
    Classes::Add<Ground>("Ground");
    Classes::Add<ColorBlock>("ColorBlock");
    Classes::Add<Bottle>("Bottle");

    // A Collector takes nothing until CollectorMiniLogic calls its TryCollectTarget, so the two
    // entries belong together. Transporter depends on its mini logic in the same way to move its
    // load, while Grass and Portal act through their own methods.
    Classes::Add<Collector>("Collector");
    Classes::Add<CollectorMiniLogic>("CollectorMiniLogic");
    Classes::Add<Grass>("Grass");
    Classes::Add<Portal>("Portal");
    Classes::Add<Transporter>("Transporter");
    Classes::Add<TransporterMiniLogic>("TransporterMiniLogic");

    // Boats and colour bottles get their filling through their mini logics, which pass the data of
    // a collected chip on to a vessel that wants it.
    Classes::Add<Boat>("Boat");
    Classes::Add<BoatsMiniLogic>("BoatsMiniLogic");
    Classes::Add<ColorBottle>("ColorBottle");
    Classes::Add<ColorBottleMiniLogic>("ColorBottleMiniLogic");
    Classes::Add<LiquidBottle>("LiquidBottle");

    // These two are components that sit in the template of a piece, not pieces themselves.
    Classes::Add<PieceLook>("PieceLook");
    Classes::Add<PatchBorder>("PatchBorder");
}

} // namespace Match3Engine
