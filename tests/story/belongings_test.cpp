// The box of belongings that the testers' panel opens.
#include "engine/assets/asset_store.h"
#include "engine/formats/xml.h"
#include "journal/belongings/magic_box_controller.h"
#include "journal/belongings/my_shop_controller.h"
#include "location/construction/payments.h"
#include "support/started_game.h"
#include "ui/hud/badges/ui_notifications_controller.h"

namespace {

// The base class is built first, so the game already runs from the "settled" save when Open()
// fills the box.
struct BoxOfBelongings : StartedGame {
    BoxOfBelongings() : StartedGame("settled"), box(MagicBoxController::Open()) {}
    const Shared<MagicBoxController> box;
};

} // namespace

TEST_F(BoxOfBelongings, SellsEachThingOnce) {
    const auto dove = box->GetShopElementById("dove");
    const Price price = dove->data->prices.at(0);
    // The coins are counted before both purchases. With 200 coins and a price of 50, 150 must be
    // left after the loop, not 100.
    const int coins = Payments::Coins();
    for (int i = 0; i < 2; ++i) MyShopController::Buy(price, dove);
    EXPECT_EQ(Payments::Coins(), coins - price.value);
    // The next session's box has forgotten it, but the garden hasn't.
    MagicBoxController next;
    // The elements are read first and the saved progress is laid over them second, as the locks
    // belong to elements that must exist by then.
    next.ReadShopElementsData();
    next.ApplyProgress(*Save()->SavesData()->mbb);
    EXPECT_FALSE(next.GetShopElementById("dove")->locked);
    // This one wasn't bought. Without it, a box that simply unlocked everything would pass too.
    EXPECT_TRUE(next.GetShopElementById("OrvinaBaker")->locked);
}

TEST_F(BoxOfBelongings, ListsAgree) {
    std::map<int, std::string> offered, numbered;
    std::map<std::string, std::string> outfits, sewn;
    for (const auto& item : UIShopData::Find()->AllElements()) {
        offered[item->saveId] = item->id;
        if (item->shopElementType == ShopElementType::CharacterSkin) outfits[item->skinId] = item->elementName;
    }
    for (const auto& [number, id] : UIShopData::Find()->GetSaveIdMappings()) numbered[number] = id;
    // Comparing whole maps works both ways: a number that only one list knows fails just like one
    // that leads to another id.
    EXPECT_EQ(numbered, offered);
    const auto list = engine::AssetStore::Get<engine::TextAsset>("settings", MagicBoxController::XML_NAME);
    const auto root = engine::XmlElement::Parse(list->Text());
    for (const auto& wardrobe : root.FindAll("wardrope"))
        for (const auto& outfit : wardrobe.FindAll("characterskin"))
            sewn[std::string(outfit.Get("id"))] = outfit.Get("characterName");
    EXPECT_EQ(sewn, outfits);
}

TEST_F(BoxOfBelongings, ReadsWhatItCanOfTheSavesNumbers) {
    engine::ExpectedErrors errors;
    // The first lot with a number keeps it, so 1 stays with "a" and "c" is reported. "b" has no
    // number and is left out, and "d" shows that reading goes on after both.
    const auto items = UIShopData::ReadSaveIdMappings(
        R"(<magicbox><lots><lot saveId="1" lotId="a"/><lot lotId="b"/><lot saveId="1" lotId="c"/><lot saveId="3" lotId="d"/></lots></magicbox>)");
    EXPECT_EQ(items, (OrderedMap<int, std::string>{{1, "a"}, {3, "d"}}));
    EXPECT_TRUE(errors.Contains("saveId 1 stands there twice"));
}

TEST_F(BoxOfBelongings, TellsWhatIsNewOnce) {
    // A function and not a value, because the flag has to be read anew after each update.
    const auto hasNews = [] { return Save()->Progress()->CheckUINotificationFlags(UINotificationsFlags::NewShopItem); };
    MyShopController shop;
    shop.UpdateShopElementsStatus(box->GetAllShopElementsDict());
    EXPECT_TRUE(hasNews());
    EXPECT_GT(shop.GetShowedItemsCount(), 0);
    Game()->UINotifications()->SetViewedNotifier(UIConstants::UI_NOTIFICATION_KEY_SHOP, true);
    // The same elements come in again. As the shop has been viewed, they must not raise the flag a
    // second time.
    shop.UpdateShopElementsStatus(box->GetAllShopElementsDict());
    EXPECT_FALSE(hasNews());
}

TEST_F(BoxOfBelongings, ABedWithoutAWaitIsReadyAtOnce) {
    PlantElementData data;
    data.id = "Watermelon";
    data.pourCount = 2;
    PlantElement plant(data, 0);
    Game()->Plantation()->RecalculateTimer(plant);
    EXPECT_EQ(plant.currentPourState, PlantElement::PlantPourStatus::NeedWater);
    // Two pourings are due and none was done, hence NeedWater above. With 2 of 2 done the reward
    // is next, with no waiting state between, but only another recalculation brings the state up
    // to date.
    plant.currentPourCount = 2;
    Game()->Plantation()->RecalculateTimer(plant);
    EXPECT_EQ(plant.currentPourState, PlantElement::PlantPourStatus::GetReward);
}
