#pragma once
#include "journal/belongings/pets_controller.h"
#include "journal/belongings/plantation.h"

struct CollectionBlock;
struct CollectionItemSave;

// A wardrobe outfit, as the box's list names it.
struct CharacterSkin : BaseLockedObject {
    std::string LocalizedName() const;
    static std::string UnavailableName();
    std::string LocalizedDescription() const;
};

// The box of belongings: outfits, pets, buildings, their looks and plants, by id and by name. Only the testers' panel
// opens one (Open), and with it the shop, pets and beds wake up; it forgets at the end of the session what is whose. In
// play there is none.
class MagicBoxController : public Watched {
public:
    static constexpr const char* XML_NAME = "magicbox";
    enum class FUEsShopStep : int { None = 0, FirstEnable = 1, OpenTab = 2, BuyElement = 4, All = 2147483647 };
    enum class UnlockItemsType { SkinsUnlock, PetsUnlock, GrowArea };

    static const Shared<MagicBoxController>& Current(); // or none
    static const Shared<MagicBoxController>& Open();    // the same one until the session ends
    static void Forget();

    // ---- Filling it. Each says what is missing, and leaves what was there.
    bool ReadXml() const; // whether the list of outfits can be read
    void ReadShopElementsData();
    void ReadPlantElementsData();
    void ApplyProgress(const CollectionBlock& saved);

    // ---- What is in it; an absent key gives none.
    std::vector<Shared<ShopElement>> GetAllCharacterSkins() const { return Values(characterSkins); }
    std::vector<Shared<ShopElement>> GetAllPetSkins() const { return Values(petSkins); }
    std::vector<Shared<ShopElement>> GetAnimals() const { return Values(animalShopElements); }
    std::vector<Shared<ShopElement>> GetUnlockedSkins(const std::string& petName) const;
    std::vector<Shared<ShopElement>> GetAllShopElements() const { return Values(shopElements); }
    const OrderedMap<std::string, Shared<ShopElement>>& GetAllShopElementsDict() const { return shopElements; }
    std::vector<Shared<ShopElement>> GetCollectionLots() const { return Lots(false); }
    std::vector<Shared<ShopElement>> GetWardrobeLots() const { return Lots(true); }
    std::vector<Shared<PlantElement>> GetAllPlantElements() const { return Values(plantElements); }
    Shared<AnimalCollectionElement> GetPetAnimalByName(const std::string& name) const;
    Shared<ShopElement> GetCharacterSkinById(const std::string& id) const { return At(characterSkins, id); }
    Shared<ShopElement> GetPetSkinById(const std::string& id) const { return At(petSkins, id); }
    Shared<ShopElement> GetShopElementById(const std::string& id) const { return At(shopElements, id); }
    Shared<PlantElement> GetPlantElementByName(const std::string& id) const { return At(plantElements, id); }
    Shared<ShopElement> GetObjectLotByName(const std::string& name) const { return At(shopElementsObjects, name); }
    Shared<ShopElement> GetShopElementForBuildingSkin(const std::string& building, const std::string& skin) const;
    using Skins = OrderedMap<std::string, OrderedMap<std::string, Shared<ShopElement>>>;
    const Skins& GetAllSkinsDictionary() const { return skinsDictionary; } // by the name of whose they are
    bool IsShowMagixBoxButton() const;

private:
    template <class T> static std::vector<Shared<T>> Values(const OrderedMap<std::string, Shared<T>>& all) {
        std::vector<Shared<T>> values;
        for (const auto& [key, value] : all) values.push_back(value);
        return values;
    }
    template <class T> static Shared<T> At(const OrderedMap<std::string, Shared<T>>& all, const std::string& key) {
        const auto at = all.find(key);
        return at == all.end() ? Shared<T>() : at->second;
    }
    std::vector<Shared<ShopElement>> Lots(bool dresses) const;
    void Add(const Shared<ShopElement>& element);
    void ApplyProgress(const Shared<ShopElement>& element, const CollectionItemSave& saved);

    OrderedMap<std::string, Shared<ShopElement>> characterSkins, petSkins, animalShopElements, shopElements,
        shopElementsObjects;
    OrderedMap<std::string, Shared<PlantElement>> plantElements;
    Skins skinsDictionary;
};
