/*
 * Builds the box of belongings from the shop's data and the list of plants, sorts it into maps by
 * id, name and skin, and answers lookups from them. Open runs the steps in a fixed order: the
 * units for pets and beds, the elements and plants, the saved progress, and at last the beds get
 * their plants. One static pointer holds the box, and a reset of the game drops it together with
 * both units.
 */
#include "journal/belongings/magic_box_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "devtools/cheats/asleep.h"
#include "engine/assets/asset_store.h"
#include "engine/formats/xml.h"
#include "engine/text/format.h"
#include "location/characters/characters_controller.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/collection_block.h"
#include "ui/windows/ui_main_controller.h"

// The outfit that is open to everybody: ApplyProgress unlocks it and ignores what the save says of
// it, and it doesn't count when the box's button is decided.
static constexpr const char* DefaultOutfit = "Orvina0";

// The id goes into the key, so "Orvina0" with the name's key asks for "WardropeSkin.Orvina0.Name".
static std::string OutfitText(const char* key, const std::string& id) {
    return Language::Get(engine::Format(key, id), "Journal");
}
std::string CharacterSkin::LocalizedName() const { return OutfitText("WardropeSkin.{0}.Name", id); }
std::string CharacterSkin::UnavailableName() { return Language::Get("WardropeSkin.Unavailable.Name", "Journal"); }
std::string CharacterSkin::LocalizedDescription() const { return OutfitText("WardropeSkin.{0}.Desc", id); }

// ---- One at a time

static Shared<MagicBoxController> current;

const Shared<MagicBoxController>& MagicBoxController::Current() { return current; }
// Drops only the box; the pets and beds stay with the game.
void MagicBoxController::Forget() { current = nullptr; }

const Shared<MagicBoxController>& MagicBoxController::Open() {
    GameController& game = *Game();
    // The box alone isn't enough, because its pets and beds live in the game: without MyPets all
    // of it is built again.
    if (current && game.MyPets()) return current;
    // Both units come before ApplyProgress, which hands each unlocked pet that has no character
    // yet to MyPets.
    game.MyPets = MakeShared<PetsController>();
    game.Plantation = MakeShared<PlantationController>();
    // The list of units gets a bare pointer, while MyPets and Plantation of the game keep the
    // object alive.
    game.AddGameUnit(game.MyPets().get());
    game.AddGameUnit(game.Plantation().get());
    current = MakeShared<MagicBoxController>();
    // A list that can't be read doesn't stop the opening, since the answer isn't used here.
    current->ReadXml();
    current->ReadShopElementsData();
    current->ReadPlantElementsData();
    // Saved items are looked up among the elements, so these have to be read by now.
    current->ApplyProgress(*Save()->SavesData()->mbb);
    game.Plantation()->Init(current->GetAllPlantElements());
    // The callback captures nothing and goes through the static pointer and Game(), so it holds no
    // box alive by itself.
    game.OnReset.Add(Action<>([] {
        current = nullptr;
        Game()->MyPets = nullptr;
        Game()->Plantation = nullptr;
        ResourceManager::GetJournalSettings()->disableShoptTab = true;
    }));
    return current;
}

// ---- Filling it

bool MagicBoxController::ReadXml() const {
    const auto file = engine::AssetStore::Get<engine::TextAsset>("settings", XML_NAME);
    if (!file) {
        Log::Info("Problem loading magic box XML");
        return false;
    }
    try {
        // Checks only that the attributes are there; nothing from the file is kept, and the
        // elements come from UIShopData.
        const auto needs = [](const engine::XmlElement& e, std::initializer_list<const char*> names) {
            for (const char* name : names)
                if (!e.Has(name)) e.Fail(std::string(name) + " is missing");
        };
        const engine::XmlElement root = engine::XmlElement::Parse(file->Text());
        for (const engine::XmlElement& wardrobe : root.FindAll("wardrope"))
            for (const engine::XmlElement& outfit : wardrobe.FindAll("characterskin"))
                needs(outfit, {"id", "characterName"});
        for (const engine::XmlElement& pets : root.FindAll("petanimals"))
            for (const engine::XmlElement& skin : pets.FindAll("skin")) needs(skin, {"skinId", "elName"});
        return true;
    } catch (const std::exception& e) {
        Log::Error(e.what());
        return false;
    }
}

void MagicBoxController::ReadShopElementsData() {
    const Ref<UIShopData> shop = UIShopData::Find();
    if (!shop) return Log::Error("UIShopData not found!");
    shopElements.clear();
    for (const Shared<UIShopElementData>& data : shop->AllElements())
        if (const Shared<ShopElement> element = ShopElement::Make(data)) Add(element);
}

// The first of a name stays.
void MagicBoxController::Add(const Shared<ShopElement>& element) {
    // A second element with a known id is left out of all the maps, not only of this one. The maps
    // below also keep the first of a key: of two outfits with the same SkinId,
    // GetCharacterSkinById finds the one that was read first.
    if (!shopElements.emplace(element->id, element).second) return;
    switch (element->data->shopElementType) {
    case ShopElementType::Pet:
        // A pet is filed twice, as an animal by its name and as a look by its skin id, so
        // GetUnlockedSkins also returns the look that it comes with.
        animalShopElements.emplace(element->elementName, element);
        petSkins.emplace(element->SkinId(), element);
        break;
    case ShopElementType::PetSkin:
        petSkins.emplace(element->SkinId(), element);
        break;
    case ShopElementType::CharacterSkin:
        characterSkins.emplace(element->SkinId(), element);
        break;
    default:
        break;
    }
    // Objects are found by their name alone. Everything else goes under the name of its wearer or
    // building and then by skin id, and the inner map appears with the first skin of that name.
    if (element->IsObject())
        shopElementsObjects.emplace(element->elementName, element);
    else
        skinsDictionary[element->elementName].emplace(element->SkinId(), element);
}

void MagicBoxController::ReadPlantElementsData() {
    const auto beds = engine::AssetStore::Get<MyGardenPlantsData>("settings", "MyGardenPlantsData");
    if (!beds) return Log::Error("MyGardenPlantsData not found!");
    plantElements.clear();
    // Outside a production build, or with Asleep::isListed set, every plant waits 20 between
    // waterings, whatever its data says.
    const bool isQuick = Asleep::isListed || !ResourceManager::GetGeneralSettings()->IsProductionBuild();
    for (const PlantElementData& data : beds->plants)
        plantElements.emplace(data.id, MakeShared<PlantElement>(data, isQuick ? 20 : data.timeBetweenWatering));
}

// The order matters: first the default outfit, then the saved flags, and only then the garden's
// own save. Were the last two swapped, a saved Locked flag could lock again what the garden
// already has.
void MagicBoxController::ApplyProgress(const CollectionBlock& saved) {
    if (const auto outfit = GetCharacterSkinById(DefaultOutfit)) {
        outfit->available = true;
        outfit->locked = false;
    }
    const Ref<UIShopData> shop = UIShopData::Find();
    // The save knows an item by its saveId, and the shop translates that into the element's id. A
    // saveId without a translation is logged and skipped; an id whose element isn't in the box is
    // skipped silently.
    if (saved.collectionItemSave && shop) {
        const auto ids = shop->GetSaveIdMappings();
        for (const CollectionItemSave& item : *saved.collectionItemSave) {
            const auto id = ids.find(item.saveId);
            if (id == ids.end())
                Log::Error("should always contain a key mapping in xml");
            else if (const auto element = GetShopElementById(id->second))
                ApplyProgress(element, item);
        }
    }
    // The box forgets, but the garden's save has what it sold: that isn't for sale again.
    for (const auto& [id, element] : shopElements)
        if (element->locked && element->IsInGarden()) element->UnlockElementSilent();
    // One notice after the whole pass, so that windows don't redraw for each element.
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::MagicBoxUpdated));
}

void MagicBoxController::ApplyProgress(const Shared<ShopElement>& element, const CollectionItemSave& saved) {
    using Flags = CollectionItemSave::SaveFlags;
    // The default outfit was opened by the caller, and a saved Locked flag must not close it
    // again.
    if (element->SkinId() == DefaultOutfit) return;
    // The flag is set before the status is refreshed.
    element->locked = saved.CheckFlags(Flags::Locked);
    element->ChangeLockedObjectStatus();
    // Only the looks of pets take their availability from the save; other kinds keep what they
    // had.
    if (element->data->shopElementType == ShopElementType::PetSkin)
        element->available = saved.CheckFlags(Flags::IsAvailable);
    // Only an unlocked pet gets a character, and only if the cache has none of its name; otherwise
    // each opening of the box would bring the same pet again.
    if (element->data->shopElementType != ShopElementType::Pet || element->locked ||
        Game()->Characters()->IsCharacterInCacheByName(element->elementName))
        return;
    Game()->MyPets()->UnlockPetAndCreateCharacter(element.As<AnimalCollectionElement>(), false);
}

// ---- What is in it

Shared<AnimalCollectionElement> MagicBoxController::GetPetAnimalByName(const std::string& name) const {
    return At(animalShopElements, name).As<AnimalCollectionElement>();
}

// Works on the copy that GetAllPetSkins returns, so erasing leaves the box as it was. A pet with
// no open looks gives an empty list.
std::vector<Shared<ShopElement>> MagicBoxController::GetUnlockedSkins(const std::string& petName) const {
    auto skins = GetAllPetSkins();
    std::erase_if(skins, [&](const auto& skin) { return skin->elementName != petName || skin->locked; });
    return skins;
}

std::vector<Shared<ShopElement>> MagicBoxController::Lots(bool dresses) const {
    auto lots = GetAllShopElements();
    std::erase_if(lots, [&](const auto& lot) { return lot->IsDress() != dresses; });
    return lots;
}

// Looks through all the elements, as no map has the building's name and the skin together as its
// key. The first match wins, and no match gives null.
Shared<ShopElement> MagicBoxController::GetShopElementForBuildingSkin(const std::string& building,
                                                                      const std::string& skin) const {
    const auto found = std::ranges::find_if(shopElements, [&](const auto& one) {
        return one.second->elementName == building && one.second->SkinId() == skin;
    });
    return found == shopElements.end() ? nullptr : found->second;
}

// True as soon as one outfit besides the default, one pet or one active bed is there. With only
// Orvina0 open it stays false, and unlocked buildings or looks of pets alone don't change that.
bool MagicBoxController::IsShowMagixBoxButton() const {
    const auto isUnlocked = [](const auto& one) { return !one.second->locked; };
    return std::ranges::any_of(characterSkins,
                               [&](const auto& one) { return one.first != DefaultOutfit && isUnlocked(one); }) ||
           std::ranges::any_of(animalShopElements, isUnlocked) ||
           (Game()->Plantation() && Game()->Plantation()->CheckIfOnePlantationActive());
}
