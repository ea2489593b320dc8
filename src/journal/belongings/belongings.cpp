/*
 * Opens the belongings' windows outside their usual course and registers their classes, test rows
 * and the journey's numbers and questions. OpenBox works only with a box that already exists,
 * which it gets from Current. The test rows call MagicBoxController::Open first and so bring their
 * own. The wardrobe and the garden are then opened with what that box holds.
 */
#include "journal/belongings/belongings.h"

#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/world.h"
#include "journal/belongings/garden_list.h"
#include "journal/belongings/magic_box_controller.h"
#include "journal/belongings/my_shop_controller.h"
#include "journal/belongings/pet_views.h"
#include "journal/belongings/shop_page.h"
#include "journal/belongings/wardrobe_dialog.h"
#include "journal/journal_dialog.h"
#include "location/characters/characters_controller.h"
#include "persistence/location/characters_block.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void Belongings::OpenBox() {
    const auto& box = MagicBoxController::Current();
    if (!box) return Log::Error("MAGIC BOX HAS BEEN DISABLED");
    // Lifted before the journal opens, so that the shop tab isn't disabled when OpenShopTab is
    // called below.
    ResourceManager::GetJournalSettings()->disableShoptTab = false;
    const auto journal = Windows()->GetWindow<JournalDialog>(UIConstants::DIALOG_JOURNAL);
    // A journal that is already open is reused, and the items go into its shop container either
    // way.
    if (!journal->IsOpened()) journal->Open();
    for (const Shared<ShopElement>& item : box->GetAllShopElements())
        if (MyShopController::CanShowInMyShop(*item)) journal->ShopContainer()->Add(item);
    // Comes last, when the container has its items.
    journal->OpenShopTab(true);
}

static void OpenWardrobe() {
    std::vector<Shared<BaseLockedObject>> outfits;
    // Copied one by one because a vector of Shared<ShopElement> doesn't convert to a vector of
    // Shared<BaseLockedObject>, though each element does.
    for (const Shared<ShopElement>& outfit : MagicBoxController::Open()->GetWardrobeLots()) outfits.push_back(outfit);
    Windows()->GetWindow(UIConstants::WINDOW_WARDROBE)->Open({}, {outfits});
}

// The bed is there as long as the box is.
static void OpenBeds() {
    const auto& box = MagicBoxController::Open();
    // Built only if the layout is found and there is no such plantation yet, so opening the window
    // a second time doesn't put another bed on top of the first.
    if (const auto bed = engine::AssetStore::Get<engine::Layout>("gardenscene", "kinds/melons");
        bed && !Game()->Plantation()->GetPlantationById("Watermelon")) {
        bed->Make()->SetPosition({12.6f, 67.4f, 0});
        // The plants are handed over before any of them is unlocked.
        Game()->Plantation()->Init(box->GetAllPlantElements());
        for (const Shared<PlantElement>& plant : box->GetAllPlantElements())
            Game()->Plantation()->UnlockPlantation(plant);
    }
    // Outside the condition: the window opens also when the bed was there before.
    Windows()->GetWindow("MyGardenDialog")->Open();
}

void AddBelongings() {
    AddJournalSamples();
    // Each name repeats its type's name as a string, which the compiler can't compare. Whoever
    // renames a class has to decide about the string as well.
    Classes::Add<UIShopElementData>("UIShopElementData");
    Classes::Add<AnimalShopElementData>("AnimalShopElementData");
    Classes::Add<UIShopData>("UIShopData");
    Classes::Add<MyGardenPlantsData>("MyGardenPlantsData");
    Classes::Add<PetCharacter>("PetCharacter");
    Classes::Add<Plant>("Plant");
    Classes::Add<Plantation>("Plantation");
    Classes::Add<UICollectionElement>("UICollectionElement");
    Classes::Add<UIShopContainer>("UIShopContainer");
    Classes::Add<EventConditionController>("EventConditionController");
    Classes::Add<UICharacterSkin>("UICharacterSkin");
    Classes::Add<UIWardrobeContainer>("UIWardrobeContainer");
    Classes::Add<WardrobeDialog>("WardrobeDialog");
    Classes::Add<UIPlantElement>("UIPlantElement");
    Classes::Add<UIGardenContainer>("UIGardenContainer");
    Classes::Add<UIGardenRewardWindow>("UIGardenRewardWindow");
    Classes::Add<MyGardenDialog>("MyGardenDialog");
    Classes::Add<UIPetRewardPopup>("UIPetRewardPopup");
    Classes::Add<UIWardrobeProgressElement>("UIWardrobeProgressElement");
    Classes::Add<UIPetProgressElement>("UIPetProgressElement");
    Asleep::Add("Belongings (forgotten at the end)", [] {
        // OpenBox asks for the current box and gives up with an error line if there is none, so
        // one is opened first.
        MagicBoxController::Open();
        Belongings::OpenBox();
    });
    Asleep::Add("Wardrobe", OpenWardrobe);
    Asleep::Add("Beds to water", OpenBeds);
    engine::Journey::AddNumber("pets", [] {
        // Counts by the name in the garden's save, not by what stands in the scene: PetCat, Anna
        // and PetDog give 2. The match is case-sensitive.
        const auto& people = *Save()->SavesData()->GetSceneSave(GameConstants::GARDEN_SCENE)->cb->charactersData;
        return std::ranges::count_if(people, [](const auto& one) { return one.name.starts_with("Pet"); });
    });
    engine::Journey::AddQuestion("outfit", [](const std::string& name) {
        // True only for the exact skin name, not for a part of it.
        return Game()->Characters()->mainCharacter->GetCurrentCharacterSkin() == name;
    });
    // Waterings since the last harvest. The box forgets them, so that no kill run may count them.
    engine::Journey::AddQuestion("watered", [](const std::string& times) {
        // Looks at the first plant alone, so there must be one, and the text must start with a
        // number, or std::stoi throws.
        return Game()->Plantation()->Plants().at(0)->currentPourCount == std::stoi(times);
    });
}
