/*
 * Ties the shop's settings to their field names and answers questions about them: all items in one
 * list, the picture for a chest, and which save number belongs to which item. The numbers come
 * from a separate XML text, whose name is itself a setting. Errors in that text are logged and
 * cost as little of the map as possible.
 */
#include "journal/belongings/shop_data.h"

#include "engine/assets/asset_store.h"
#include "engine/formats/xml.h"

void Describe(EnumNames<ShopElementType>& names) {
    names.Add("Pet", ShopElementType::Pet)
        .Add("CharacterSkin", ShopElementType::CharacterSkin)
        .Add("Building", ShopElementType::Building)
        .Add("PetSkin", ShopElementType::PetSkin)
        .Add("BuildingSkin", ShopElementType::BuildingSkin);
}

void UIShopElementData::Describe(ClassInfo<UIShopElementData>& c) {
    FIELDS(c, shopElementType, saveId, id, elementName, skinId, questToStartId, assetBundleSprite, isSale, isNew,
           prices, canBuyConditions, canShowConditions, unlockingEvents);
}

void AnimalShopElementData::Describe(ClassInfo<AnimalShopElementData>& c) {
    c.Base<UIShopElementData>();
    FIELDS(c, startPosition);
}

void UIShopData::Describe(ClassInfo<UIShopData>& c) {
    c.Base<Asset>();
    FIELDS(c, decorations, transport, animals, wardrobe, chestConditionImages, assetName);
}

Ref<UIShopData> UIShopData::Find() { return engine::AssetStore::Get<UIShopData>("settings", "UIShopData"); }

// The order is fixed: decorations, transport, animals, wardrobe. The vector is new, but its
// elements are the shared ones, so a change to one is seen by all holders.
std::vector<Shared<UIShopElementData>> UIShopData::AllElements() const {
    std::vector<Shared<UIShopElementData>> all;
    for (const auto* shelf : {&decorations, &transport, &animals, &wardrobe})
        all.insert(all.end(), shelf->begin(), shelf->end());
    return all;
}

// If a chest type is listed twice, the first entry wins; a type that isn't listed gives an empty
// reference.
Ref<engine::Sprite> UIShopData::GetSpriteForChest(ChestType type) {
    const auto image = std::ranges::find(chestConditionImages, type, &ChestConditionImageReference::chestType);
    return image == chestConditionImages.end() ? Ref<engine::Sprite>() : image->assetBundleSprite.GetSource();
}

OrderedMap<int, std::string> UIShopData::GetSaveIdMappings() const {
    if (const auto file = engine::AssetStore::Get<engine::TextAsset>("settings", assetName))
        return ReadSaveIdMappings(file->Text());
    // The caller gets an empty map, just as for a text without lots; the log tells the two apart.
    Log::Error("Problem loading collections XML");
    return {};
}

// A line that can't be read, or a number that stands there already, is passed over.
OrderedMap<int, std::string> UIShopData::ReadSaveIdMappings(std::string_view xml) {
    OrderedMap<int, std::string> items;
    // Used at two depths: the outer call catches a text that can't be parsed, the inner one a
    // single bad lot, so that the loop goes on with the next.
    const auto guarded = [](auto&& read) {
        try {
            read();
        } catch (const std::exception& e) {
            Log::Error(e.what());
        }
    };
    guarded([&] {
        for (const engine::XmlElement& lots : engine::XmlElement::Parse(xml).FindAll("lots"))
            for (const engine::XmlElement& lot : lots.Children("lot"))
                guarded([&] {
                    if (!lot.Has("saveId")) lot.Fail("saveId is missing");
                    const int saveId = lot.Int("saveId");
                    // The first lot keeps the number: 3=dove, 3=cat, 4=dog ends as 3=dove, 4=dog,
                    // with one error line.
                    if (items.contains(saveId)) lot.Fail("saveId " + std::to_string(saveId) + " stands there twice");
                    // The right side is evaluated first, so a lotId that throws leaves no empty
                    // entry behind.
                    items[saveId] = lot.Get("lotId");
                });
    });
    return items;
}
