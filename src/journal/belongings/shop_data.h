#pragma once
#include "location/customization/ui_price.h"
#include "persistence/bundles/references/asset_kinds.h"
#include "story/conditions/chest_unlocker_node.h"

enum class ShopElementType { Pet = 0, CharacterSkin = 1, Building = 2, PetSkin = 4, BuildingSkin = 5 };
void Describe(EnumNames<ShopElementType>& names);

// One thing that the journal's shop may offer, as its settings have it.
struct UIShopElementData {
    virtual ~UIShopElementData() = default;
    static void Describe(ClassInfo<UIShopElementData>& c);

    ShopElementType shopElementType = ShopElementType::Pet;
    int saveId = -1; // in the save, and in the map of the items
    std::string id, elementName, skinId, questToStartId;
    AssetBundleSprite assetBundleSprite;
    bool isSale = false, isNew = false;
    std::vector<Price> prices;
    std::vector<Shared<ConditionNode>> canBuyConditions, canShowConditions;
    std::vector<Shared<EventUnlockerNodeBase>> unlockingEvents;
};

struct AnimalShopElementData : UIShopElementData {
    static void Describe(ClassInfo<AnimalShopElementData>& c);
    Vector3 startPosition;
};

struct ChestConditionImageReference {
    static void Describe(ClassInfo<ChestConditionImageReference>& c) { FIELDS(c, chestType, assetBundleSprite); }
    ChestType chestType = ChestType::Bronze;
    AssetBundleSprite assetBundleSprite;
};

// All that the journal's shop may offer.
class UIShopData : public engine::Asset {
public:
    static void Describe(ClassInfo<UIShopData>& c);
    static Ref<UIShopData> Find(); // or none

    std::vector<Shared<UIShopElementData>> AllElements() const;
    Ref<engine::Sprite> GetSpriteForChest(ChestType type);

    // The save's numbers of the items: <magicbox><lots><lot saveId="3" lotId="dove"/>...
    OrderedMap<int, std::string> GetSaveIdMappings() const;
    static OrderedMap<int, std::string> ReadSaveIdMappings(std::string_view xml);

private:
    std::vector<Shared<UIShopElementData>> decorations, transport, animals, wardrobe;
    std::vector<ChestConditionImageReference> chestConditionImages;
    std::string assetName = "magicbox";
};
