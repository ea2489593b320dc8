/*
 * Registers steps, questions and numbers with Journey, by which a script sets up the garden, acts
 * in it and checks it. Each takes its argument as text, finds the building, quest or waypoint and
 * calls the same controllers as the game. Unknown names throw, so a misspelt step fails there
 * instead of passing unnoticed. The steps need a running game with a loaded location.
 */
#include "location/garden_steps.h"

#include "core/game/game_controller.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "location/buildings/looks.h"
#include "location/buildings/new_looks.h"
#include "location/characters/characters_controller.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/construction/payments.h"
#include "location/environment/day_controller.h"
#include "location/location_asset_manager.h"
#include "location/location_controller.h"
#include "location/waypoints/wp_controller.h"
#include "persistence/storage_controller.h"
#include "story/quests/quests_database.h"

#include <sstream>

namespace garden_steps {

// Splits at white space: "house tower" gives house and tower. A missing second word stays empty,
// and further words are ignored.
template <class T> std::pair<T, T> Both(const std::string& text) {
    std::pair<T, T> both;
    std::istringstream(text) >> both.first >> both.second;
    return both;
}

// The reference doesn't keep the building alive; it is meant for use within the step, while the
// location still owns it.
Building& Named(const std::string& name) {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(name);
    if (!building) throw std::runtime_error("there is no building " + name);
    return *building;
}

const QuestsDatabase::QuestInfo& ChangesOf(const std::string& quest) {
    const auto& all = engine::AssetStore::Get<QuestsDatabase>("settings", "QuestsDatabase")->quests;
    // "bloom" stands for the last quest in the list, which therefore mustn't be empty.
    const auto found = quest == "bloom" ? all.end() - 1 : std::ranges::find(all, quest, &QuestsDatabase::QuestInfo::id);
    if (found == all.end()) throw std::runtime_error("there is no quest " + quest);
    return *found;
}

void Come(const std::string& text) {
    const auto [name, place] = Both<std::string>(text);
    const IWaypointNode* point = Game()->WayPoints()->WaypointSystem()->GetPointById(place);
    if (!point) throw std::runtime_error("there is no point " + place);
    Game()->Characters()->CreateCharacterInScene(name, point->Position(), {}, true, {});
}

// Does one thing for each call: it collects or hurries at the first building that offers either,
// reward before skip. Only when no building has such a button does it buy, and a look that can't
// be unlocked gives way to the next.
void Renovate() {
    const UIBuildingElementsController& buttons = *UIBuildingElementsController::Current();
    for (const auto& [name, building] : Game()->Locations()->GetBuildings()) {
        if (const auto reward = buttons.GetUIElement<UIBuildingRewardElement>(building->saveId))
            return reward->ButtonClick();
        if (const auto skip = buttons.GetUIElement<UIBuildingSkipTimeElement>(building->saveId))
            return skip->ButtonClick();
    }
    for (const auto& [house, skin] : LooksToGet(Way::Buy))
        if (house->UnlockCustomiazation(skin)) return house->BuildSkin(skin->name);
}

// The garden's, also while the player is in a valley that has none.
int LooksBought() {
    static int known = 0;
    static std::weak_ptr<SavesData> garden;
    // The weak pointer is empty once its save is gone, so a new save at the same address isn't
    // taken for the old one. Another save starts again from 0.
    if (garden.lock() != Save()->SavesData()) {
        garden = Save()->SavesData();
        known = 0;
    }
    int count = 0;
    for (const auto& [name, building] : Game()->Locations()->GetBuildings())
        for (const auto& [look, skin] : building->skinOptions) count += skin->purchased || skin->buildStarted;
    // A count of 0 falls back on the last one for this save: after 3 in the garden, a valley
    // without looks still answers 3.
    return count ? known = count : known;
}

} // namespace garden_steps

void AddGardenSteps() {
    using namespace garden_steps;
    using engine::Journey;
    Journey::AddStep("garden", [](const std::string& quest) {
        // Passing the id found turns "bloom" into a real quest. The progress is made before the
        // location is loaded anew, and saved last.
        Game()->Locations()->CheatsProgress(ChangesOf(quest).id);
        Game()->Locations()->LoadLocation();
        Save()->SaveAll(false);
    });
    Journey::AddStep("change", [](const std::string& quest) {
        for (const QuestsDatabase::QuestBuilding& entry : ChangesOf(quest).buildings)
            Game()->Locations()->ProgressBuilding(entry.name, entry.progressSkin);
    });
    Journey::AddStep("camera", [](const std::string& name) {
        Game()->GetMainCamera()->MoveCameraByTargetPositionImmediately(Named(name).buildingView->Middle(),
                                                                       CommandPriority::Default);
    });
    Journey::AddStep("person", Come);
    Journey::AddStep("light", [](const std::string& time) {
        // Any word but evening and night means morning, with the circle round Orvina.
        DayController& day = *LocationAssetManager::Instance()->dayController;
        if (time == "evening")
            day.SetEvening();
        else if (time == "night")
            day.SetNight({});
        else
            day.SetMorning("Orvina");
    });
    Journey::AddQuestion("light", [](const std::string& time) {
        // Answers as soon as the change has begun, since isNight doesn't wait for the fade.
        return LocationAssetManager::Instance()->dayController->isNight == (time == "evening");
    });
    Journey::AddStep(
        "hour", [](const std::string& hour) { DayController::hourOfPlayer = [now = std::stoi(hour)] { return now; }; });
    Journey::AddStep("look", [](const std::string& building) {
        if (building == "next")
            Renovate();
        else if (building == "new")
            NewLooks::Hurry();
        else
            Named(building).OpenCustomizationWindow();
    });
    Journey::AddQuestion("look", [](const std::string& text) {
        const auto [name, skin] = Both<std::string>(text);
        // Data and view must both have the look, so waiting for it lasts until the view has caught
        // up.
        return Named(name).CurrentSkin() == skin && Named(name).buildingView->CurrentSkin() == skin;
    });
    Journey::AddNumber("looks", LooksBought);
}
