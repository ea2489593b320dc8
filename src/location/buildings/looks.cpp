/*
 * Finds, lists and hands out the looks of the garden's buildings. A Look pairs a building with one
 * of its skins, and the functions here pass it on: LooksToGet gathers those that can be had, Win
 * makes one the player's, TryOn opens the window for it, and ShowInGarden lets the view catch up.
 */
#include "location/buildings/looks.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "engine/animation/particles.h"
#include "location/buildings/building_scenelet.h"
#include "location/camera/camera_controller.h"
#include "location/customization/customize_element.h"
#include "location/location_controller.h"
#include "shop/bank/bank_parameters.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

Look LookNamed(const std::string& house, const std::string& skin) {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(house);
    // Without the building the skin is none as well, so callers can test just the skin.
    return {building, building ? building->GetBuildingSkinOptionById(skin) : nullptr};
}

Ref<engine::Sprite> PictureOf(const Look& look) {
    return look.skin ? UICustomizeElement::PictureOf(*look.skin) : nullptr;
}

// Nobody wins by the way what he saves for.
static constexpr int DearestPrize = 800;

std::vector<Look> LooksToGet(Way way) {
    std::vector<Look> all;
    for (const auto& [house, building] : Game()->Locations()->GetBuildings()) {
        // A build in progress keeps a building out of the shop's list, but not out of the prizes.
        if (!building->IsCustomizable() || (way == Way::Buy && building->buildInProgress)) continue;
        for (const auto& [name, skin] : building->skinOptions) {
            const Look look{building, skin};
            // To buy are those that name no source; as prizes serve those priced above 0 and up to
            // 800, that price included.
            const bool canGet = way == Way::Buy ? skin->source.empty() : skin->price > 0 && skin->price <= DearestPrize;
            if (look.IsToGet() && !skin->notPurchasable && canGet) all.push_back(look);
        }
    }
    return all;
}

Look CheapestLook() {
    const std::vector<Look> looks = LooksToGet(Way::Buy);
    // Of equally cheap looks the first in the list is taken.
    const auto cheapest = std::ranges::min_element(looks, {}, [](const Look& look) { return look.skin->price; });
    return cheapest != looks.end() ? *cheapest : Look();
}

void Win(const Look& look) {
    const auto& [house, skin] = look;
    if (skin->buildStarted) house->BuildCompleteForce(skin->name); // it was paid for, and so are its stars
    house->MakeSkinOptionPurchaised(skin);
    if (house->IsCustomizable())
        house->SetInitialSkin(skin->name);
    else
        house->OpenForWonLook();
}

void TryOn(const Look& look) {
    Windows()->HUDManager->OpenCustomizeBuildingWindow(look.house, {}, false, {}, look.skin, {{}, "self"});
}

void ChooseLookOf(const Shared<Building>& house) { TryOn({house, {}}); }

void ShowInGarden(const Shared<Building>& house) {
    if (!house->buildingView) return;
    const Vector3 place = house->buildingView->Middle();
    Game()->GetMainCamera()->MoveCameraByQuestTargetPosition(place, 1, CameraController::CommandPriority::Default);
    // Runs 1.2 seconds after this function has returned, so building and place are held by value.
    InvokeHelper::Invoke(Action<>([house, place] {
                             engine::ShowEffect("sparkle", nullptr, place);
                             house->UpdateSceneletCurrentSkin(BuildingTransitionType::MakeCustomizable);
                         }),
                         1.2f);
}
