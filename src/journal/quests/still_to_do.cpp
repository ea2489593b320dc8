/*
 * Measures three pursuits that outlast the story and hands out a look as the prize for each.
 * HeadwayOf counts them afresh from the player's progress whenever it is asked, so no tally is
 * kept here. OnEnabled draws the card from that count, Go leads to the place where the pursuit
 * goes on, and TakePrize gives the look through the gifts' window.
 */
#include "journal/quests/still_to_do.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/gifts.h"
#include "economy/products/product_sources.h"
#include "economy/views/product_view.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "location/buildings/looks.h"
#include "location/buildings/new_looks.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "ui/windows/base_dialog.h"

namespace {

struct Headway {
    int done = 0, all = 0;
    // Nothing to count, 0 of 0, is done as well.
    bool IsDone() const { return done >= all; }
};

Headway HeadwayOf(StillToDo::Pursuit pursuit) {
    Headway sum;
    switch (pursuit) {
    case StillToDo::Pursuit::Rooms:
        for (const Shared<HOEnterData>& room : HOEnter().UnlockHoLogic->GetUnlockedHOList(false)) {
            // Capped for each room, so that surplus stars in one can't make up for those lacking
            // in another.
            sum.done += std::min(room->starsEarned, UnlockHoLogic::StarsOfARoom);
            sum.all += UnlockHoLogic::StarsOfARoom;
        }
        break;
    case StillToDo::Pursuit::Stall:
        sum.all = ResourceManager::GetGameSettings()->playableLevelsLimit;
        // The level the player stands at isn't won yet: at level 41 of 100 the count is 40. The
        // clamp keeps it at the limit for those who have gone beyond.
        sum.done = std::clamp(Save()->Progress()->match3Level - 1, 0, sum.all);
        break;
    case StillToDo::Pursuit::Looks:
        for (const auto& [name, building] : Game()->Locations()->GetBuildings()) {
            Headway here;
            for (const auto& [look, skin] : building->skinOptions) {
                if (skin->notPurchasable || NewLooks::IsOne(*skin) || !skin->source.empty())
                    continue; // prizes and looks of later days neither lack nor count
                here.done += skin->purchased;
                ++here.all;
            }
            // A house with four looks that count, two of them bought, adds 2 of 4; a house with a
            // single one adds nothing, even if that is bought.
            if (here.all > 1) { // else there is nothing to choose
                sum.done += here.done;
                sum.all += here.all;
            }
        }
        break;
    }
    return sum;
}

// Where the cheapest one is that the player lacks.
void OfferALook() {
    // Without such a look nothing opens, and Go has merely closed the window.
    if (const Look look = CheapestLook(); look.house) ChooseLookOf(look.house);
}

} // namespace

void Describe(EnumNames<StillToDo::Pursuit>& names) {
    using enum StillToDo::Pursuit;
    names.Add("Rooms", Rooms).Add("Stall", Stall).Add("Looks", Looks);
}

void StillToDo::Describe(ClassInfo<StillToDo>& c) {
    c.Base<Component>();
    FIELDS(c, pursuit, bar, tally, untilDone, whenDone, prizeHouse, prizeSkin, prizePicture, takePrize);
    METHODS(c, Go, TakePrize);
}

// Whether the prize was taken is asked of the look itself; the card keeps no mark of its own.
bool StillToDo::IsPrizeEarned() const {
    return HeadwayOf(pursuit).IsDone() && LookNamed(prizeHouse, prizeSkin).IsToGet();
}

// Asks the cards in the template, so the answer is there before any window is opened. That works
// because IsPrizeEarned needs only the pursuit and the prize's names, and nothing that OnEnabled
// sets. Quests still to be done, or a template that isn't found, mean no.
bool StillToDo::HasPrize() {
    if (QuestSystem::Instance()->GetNotCompeledQuestCount() > 0) return false;
    const Ref<engine::RowLayout> all = TemplateOf<engine::RowLayout>("base_ui/journal/still_to_do");
    return all && std::ranges::any_of(all->Object().GetAllInChildren<StillToDo>(true),
                                      [](const Ref<StillToDo>& one) { return one->IsPrizeEarned(); });
}

void StillToDo::OnEnabled() {
    const Headway headway = HeadwayOf(pursuit);
    // The 1 guards against dividing by zero: with nothing to count the bar stays empty, though the
    // headway is done.
    bar->SetValue(float(headway.done) / float(std::max(headway.all, 1)));
    tally->SetText(engine::Format("{0}/{1}", headway.done, headway.all));
    const bool isDone = headway.IsDone(), isToBeTaken = IsPrizeEarned();
    if (const auto picture = PictureOf(LookNamed(prizeHouse, prizeSkin))) prizePicture->SetSprite(picture);
    takePrize->SetActive(isToBeTaken);
    // Some looks wait for what is being built, and new ones come when all were there.
    const bool isToGo = pursuit == Pursuit::Looks ? !LooksToGet(Way::Buy).empty() : !isDone;
    // The prize comes before both of these, and the way onward before the word that all is done.
    // For the looks both can be hidden: say 7 of 9 are bought and none can be bought right now.
    if (untilDone) untilDone->SetActive(isToGo && !isToBeTaken);
    if (whenDone) whenDone->SetActive(isDone && !isToGo && !isToBeTaken);
}

void StillToDo::TakePrize() {
    // Kept here, as products only point at their source.
    static std::map<std::string, Shared<Products::BuildingSkinSource>> sources;
    const Look prize = LookNamed(prizeHouse, prizeSkin);
    if (!prize.IsToGet()) return;
    // The first call for a look leaves an empty entry here, which is then filled; later calls find
    // the same source again. The map is static because the product holds a bare pointer, which
    // must stay good after this method has returned.
    Shared<Products::BuildingSkinSource>& source = sources[prizeHouse + "/" + prizeSkin];
    if (!source) {
        source = MakeShared<Products::BuildingSkinSource>();
        source->id = source->productName = "BuildingCustomization";
        source->rewardType = RewardType::BuildingCustomization;
        source->buildingNameId = prizeHouse;
        source->skinNameId = prizeSkin;
    }
    Products::Product product;
    product.source = source.get();
    product.count = 1;
    GetInParents<BaseDialog>()->Close();
    // The house is copied into the callback, which runs after this method's own variables are
    // gone.
    Gifts::Give({product}, {"StillToDo"},
                {.closed = [house = prize.house](PopupCallbackParameters) { ShowInGarden(house); }, .inTurn = true});
}

// The window is closed first, so that the next one or the garden isn't opened beneath it.
void StillToDo::Go() {
    GetInParents<BaseDialog>()->Close();
    switch (pursuit) {
    case Pursuit::Rooms:
        return Game()->ShowHOEnterWindow();
    case Pursuit::Stall:
        return LevelLoadController::OpenStall();
    case Pursuit::Looks:
        return OfferALook();
    }
}
