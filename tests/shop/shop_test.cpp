/*
 * Plays purchases through on a started game, from the order to the coins, and checks how offers,
 * parcels and triggers choose their moment. The fixture opens a rehearsal store in its
 * constructor, and Buy runs frames until a purchase has ended one way or the other. Tests that
 * need the server's offers rebuild them from the content file and, where the store must know their
 * products, open it again afterwards. Save, progress, clock and store are reached through
 * singletons and statics, so the steps of a test build on one another and can't be reordered
 * freely.
 */
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/hud_counters.h"
#include "economy/lives/lives_controller.h"
#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/formats/records.h"
#include "engine/ui/text.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "services/store/canvas_payments.h"
#include "shop/bank/bank_dialog.h"
#include "shop/bank/coin_purchase.h"
#include "shop/bank/soft_bank_items.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/progression_offer_controller.h"
#include "shop/offers/server_offers.h"
#include "shop/offers/show_offer_controller.h"
#include "shop/purchases/payment_systems.h"
#include "shop/purchases/purchase_claim.h"
#include "support/started_game.h"

namespace {

// The store answers without its stage.
struct ShopGame : StartedGame {
    ShopGame() : StartedGame("settled") {
        RehearsalStore::ask = nullptr;
        RehearsalStore::show = nullptr;
        OpenStore();
    }
    // It knows what was on offer when it opened.
    void OpenStore() {
        // A test that rebuilds the offers has to call this again, or the products of the new list
        // are unknown to the store. Opening takes some frames, hence the wait.
        store.InitializePaymentSystem();
        FramesUntil([this] { return store.IsInitialized(); });
    }
    TXN_RESULT Buy(const std::string& key) {
        std::optional<TXN_RESULT> last;
        // The callback may come more than once, with results in between, so the last one is kept
        // and the wait goes on until it is Completed or an error. If no callback comes before the
        // wait gives up, the answer is NoResult.
        store.BuyProductID(store.GetProduct(key), [&last](Shared<IIapProduct>, TXN_RESULT result) { last = result; });
        FramesUntil([&] { return last && (*last == TXN_RESULT::Completed || TXN_RESULT_EXTENTION::IsError(*last)); });
        return last.value_or(TXN_RESULT::NoResult);
    }
    static ServerOffersDto ServersOffers() {
        ServerOffersDto offers;
        // Reads the list that lies with the server's content, so that the tests check real names,
        // keys and prices instead of a copy that could grow old.
        engine::FromJson(*engine::Files::Read(SOURCE_DIR "/server/content/offers.json"), offers);
        return offers;
    }
    // Both references are bound after StartedGame has been built and before the constructor's body
    // runs. That is why OpenStore can already use the store there, and why the save must exist by
    // the end of the base's constructor.
    IapController& store = *IapController::Instance();
    IAPHistory& past = *Save()->IAPHistory();
};

} // namespace

TEST_F(ShopGame, APaymentIsGrantedOnceHoweverOftenTheStoreTellsOfIt) {
    const int coins = progress->Coins();
    const auto torches = [this] { return game->GetBoosterCount(BoosterType::FlashLight); };
    const int before = torches();
    ASSERT_EQ(Buy("coins_bag"), TXN_RESULT::Completed);
    EXPECT_EQ(progress->Coins(), coins + 280);
    EXPECT_EQ(torches(), before + 3) << "the first purchase brings a present";
    EXPECT_EQ(RehearsalStore::Instance()->MoneyLeft(), RehearsalStore::AMonth - 199);

    // Tells of the same sale a second time, with the same transaction id and payload. OnPaid still
    // says true, but the coins stay at 280 above the start.
    const RehearsalStore::Transaction sold = RehearsalStore::Instance()->Transactions().back();
    StoreProduct again = *RehearsalStore::Instance()->WithId("coins_bag");
    again.transactionId = sold.id;
    again.payload = sold.payload;
    EXPECT_TRUE(store.OnPaid(again));
    EXPECT_EQ(progress->Coins(), coins + 280);

    // A new purchase of the same product has its own transaction and is granted: 280 + 280 = 560.
    // The present belongs to the first purchase, so the torches stay at 3 more, and the history
    // counts 2 since the repeated message was no purchase.
    ASSERT_EQ(Buy("coins_bag"), TXN_RESULT::Completed);
    EXPECT_EQ(progress->Coins(), coins + 560);
    EXPECT_EQ(torches(), before + 3);
    EXPECT_EQ(past.GetPurchaseCount("coins_bag"), 2);
}

TEST_F(ShopGame, ThePurseSaysNoAndNothingIsTaken) {
    const int coins = progress->Coins();
    // The crate uses up so much of the purse that the pile can't be paid afterwards. With a full
    // purse the pile can be bought, as the test of the triggers does.
    ASSERT_EQ(Buy("crate_holidays"), TXN_RESULT::Completed);
    const int after = progress->Coins();
    EXPECT_GT(after, coins);
    EXPECT_TRUE(TXN_RESULT_EXTENTION::IsError(Buy("coins_pile")));
    EXPECT_EQ(progress->Coins(), after);
    EXPECT_EQ(past.GetTotalDepositsCount(), 1);
    EXPECT_FALSE(Save()->SavesData()->claims) << "what wasn't bought is forgotten";
}

TEST_F(ShopGame, ThePurseIsFullAgainOnThePlayersOwnFirst) {
    // The number is 15:00 UTC on 30 June 2025, which is midnight of 1 July in Tokyo.
    constexpr double July = 1'751'295'600; // in Tokyo, where it begins nine hours before it does in UTC
    const auto left = [] { return RehearsalStore::Instance()->MoneyLeft(); };
    // POSIX counts zones westward, so JST-9 lies nine hours ahead of UTC. The C library takes up
    // the changed variable with tzset.
    setenv("TZ", "JST-9", 1);
    tzset();
    // Ten minutes before midnight it is still June in Tokyo, so the bag is paid from June's purse.
    Clock::SetCalendar(July - 600);
    EXPECT_EQ(Buy("coins_bag"), TXN_RESULT::Completed);
    EXPECT_EQ(left(), RehearsalStore::AMonth - 199);
    Clock::SetCalendar(July);
    EXPECT_EQ(left(), RehearsalStore::AMonth);
    EXPECT_EQ(Buy("crate_holidays"), TXN_RESULT::Completed);
    // At the same moment it is still 30 June in UTC, so June's purse is shown again. It lacks the
    // 199 of the bag but not the price of the crate, which stays with July, where it was paid. The
    // zone holds for the whole process; since the checks before are EXPECTs, this line is reached
    // even when one fails.
    setenv("TZ", "UTC", 1);
    tzset();
    EXPECT_EQ(left(), RehearsalStore::AMonth - 199) << "whoever flies west has what is left of June";
}

TEST_F(ShopGame, NothingIsBoughtOnAFullDisk) {
    const int coins = progress->Coins();
    // A directory under the name of the new file keeps that file from being written there,
    // whatever rights the user of the test has.
    std::filesystem::create_directory(folder + "/datamp.json.new"); // the save can't be written
    engine::ExpectedErrors errors;
    EXPECT_TRUE(TXN_RESULT_EXTENTION::IsError(Buy("coins_pile")));
    // The background that blocks the screen during a purchase has to go after a failure too, or
    // the player could do nothing more.
    EXPECT_FALSE(Windows()->IsOpened(UIConstants::DIALOG_WAIT_BACKGROUND));
    // Now the disk has room again. Saving and thirty more frames give a purchase that was left
    // lying the chance to go through, and the next check shows that none does.
    std::filesystem::remove(folder + "/datamp.json.new");
    Save()->SaveAll(true);
    Frame(30);
    EXPECT_TRUE(RehearsalStore::Instance()->Transactions().empty()) << "nor later, when nobody expects it";
    EXPECT_EQ(progress->Coins(), coins);
}

TEST_F(ShopGame, CoinsAndWhatTheyBuyGoTogether) {
    const auto items = SoftBankItemsContainer::Named("HiddenObjectBoosterOffers");
    // Ties the 90 used below to the content: if the cheapest magnet gets another price there, this
    // line says so first.
    EXPECT_EQ(items->GetLowestBoosterPrice(BoosterType::Magnet), 90);
    progress->SetCoins(90);
    const int magnets = game->GetBoosterCount(BoosterType::Magnet);
    const std::vector<Products::Product> one = {Products::Of(RewardType::BoosterMagnet, 1)};
    // The 90 coins pay for exactly one magnet. The second call finds 0 coins, must refuse, and may
    // change neither the coins nor the magnets.
    EXPECT_TRUE(Shop::BuyForCoins(90, one));
    EXPECT_FALSE(Shop::BuyForCoins(90, one));
    EXPECT_EQ(progress->Coins(), 0);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), magnets + 1);
}

TEST_F(ShopGame, TheCaptainCountsAnewWhatIsLacking) {
    progress->SetCoins(100);
    const auto stall = Windows()->GetWindow<BankDialog>("BankDialog");
    // The qualified name calls the Open of BaseDialog itself. 900 is what is lacking while the
    // player has 100 coins, so the goal is 1000.
    stall->BaseDialog::Open({}, {SourceParameters(), true, 900});
    // Sets the coins, lets the counter show them and reads the slogan afterwards. With 160 coins
    // 1000 - 160 = 840 are lacking; with 1000 nothing is, and the sentence has to change
    // altogether.
    const auto saysWith = [&](int coins) {
        progress->SetCoins(coins);
        HudCounters::ShowBalance(HudCounters::Coins);
        return stall->Object().FindBelow("sloganText")->Get<engine::Text>()->GetText();
    };
    EXPECT_TRUE(saysWith(100).starts_with("Still 900 "));
    EXPECT_TRUE(saysWith(160).starts_with("Still 840 "));
    EXPECT_FALSE(saysWith(1000).starts_with("Still "));
}

// Offers and packs are found by a piece of their names.
TEST_F(ShopGame, NoNameLiesInAnother) {
    Offers().As<OfferManagerImpl>()->Rebuild(ServersOffers());
    std::vector<std::string> names, keys;
    for (const Shared<IOffer>& offer : Offers()->GetOffers()) {
        names.push_back(offer->Name());
        for (const Shared<IOfferPack>& pack : offer->GetPacks()) {
            // An ASSERT, because the next line goes through the product.
            ASSERT_TRUE(pack->GetIapProduct()) << offer->Name();
            keys.push_back(pack->GetIapProduct()->Key());
            EXPECT_TRUE(Language::Has(keys.back() + ".Title", "SpecialOffers")) << keys.back();
        }
    }
    // An empty or badly shortened list would pass the comparison below without a word, so a least
    // size is asked for.
    EXPECT_GT(keys.size(), 14u);
    // Names are compared with names and keys with keys. An entry is skipped by its address and not
    // by its text, so the same name twice fails as well. A key "parcel_a" beside "parcel_ab" would
    // fail, since a search for the first could find the second.
    for (const auto* list : {&names, &keys})
        for (const std::string& one : *list)
            for (const std::string& other : *list)
                EXPECT_TRUE(&one == &other || one.find(other) == std::string::npos) << one << " holds " << other;
}

TEST_F(ShopGame, AnEditedListMakesNoTreasure) {
    const ServerProductDto honest = ServersOffers().offers.front().products.front();
    // Every case edits a fresh copy of a sound product, so a refusal comes from that one edit. The
    // first case changes nothing and proves that the product was sound to begin with.
    const auto is = [&](auto&& edit) {
        ServerProductDto edited = honest;
        edit(edited);
        return ServerOfferPack::IsSound(edited);
    };
    EXPECT_TRUE(is([](auto&) {}));
    EXPECT_FALSE(is([](auto& pack) { pack.androidPrice = 0; }));
    // NAN has a case of its own because each comparison by size with it is false: a test for a
    // price of 0 or less would let it through.
    EXPECT_FALSE(is([](auto& pack) { pack.androidPrice = NAN; }));
    EXPECT_FALSE(is([](auto& pack) { pack.rewards.front().amount = 900'000; }));
    EXPECT_FALSE(is([](auto& pack) { pack.rewards.front().amount = -1; }));
    EXPECT_FALSE(is([](auto& pack) { pack.rewards.clear(); }));
}

TEST_F(ShopGame, TheRoofsParcelsTakeTurns) {
    Offers().As<OfferManagerImpl>()->Rebuild(ServersOffers());
    OpenStore();
    std::string shown;
    for (int i = 0; i < 3; ++i) {
        // The same trigger is pulled three times, and the two dialogs have to take turns.
        ASSERT_TRUE(game->ShowOfferController()->ProcessTriggers({"VorudUruzade"}));
        for (const auto& [id, size] :
             {std::pair{"VorudUruzadeOfferDialog", "small "}, {"VorudUruzadeAdditionalOfferDialog", "large "}})
            if (const Ref<BaseDialog> window = Windows()->GetWindow(id); window->IsOpened()) {
                // Closed at once, so that the next round doesn't count this window again. Two
                // windows in one round would make the string too long and fail the check at the
                // end.
                shown += size;
                window->CloseImmediately();
            }
    }
    EXPECT_EQ(shown, "small large small ");
}

// Three days of a parcel, a week of none, then the next; two weeks after a purchase a dearer one.
TEST_F(ShopGame, ParcelsComeOneAfterTheOther) {
    constexpr int Day = 86400;
    Offers().As<OfferManagerImpl>()->Rebuild(ServersOffers());
    OpenStore();
    ProgressionOfferController& parcels = *game->ProgressionOfferController();
    // The record may still name a parcel whose time is over, so the id counts only while the offer
    // is active by time.
    const auto now = [&] { return parcels.IsOfferActiveByTime() ? past.activeOffer->activeOfferId : std::string(); };
    const auto later = [&](int days) {
        Clock::Advance(days * Day);
        // One leap of days gets two updates, so that a change that takes a second one is done
        // before the check.
        parcels.Update();
        parcels.Update();
    };
    EXPECT_EQ(now(), "") << "it isn't day 10 yet";
    parcels.SetActiveOffer("parcel_ysolde");
    EXPECT_EQ(now(), "parcel_ysolde");
    // Counted from the start of ysolde: on day 2 it still runs, on day 4 its three days are over,
    // and on day 11 the week of none that began on day 3 has passed, so teodor comes.
    later(2);
    EXPECT_EQ(now(), "parcel_ysolde");
    later(2);
    EXPECT_EQ(now(), "");
    later(7);
    EXPECT_EQ(now(), "parcel_teodor");
    ASSERT_EQ(Buy("parcel_teodor"), TXN_RESULT::Completed);
    EXPECT_EQ(now(), "");
    // 13 days after the purchase are too few, 13 + 2 = 15 are more than the two weeks, and maud
    // comes.
    later(13);
    EXPECT_EQ(now(), "");
    later(2);
    EXPECT_EQ(now(), "parcel_maud");
    ASSERT_EQ(Buy("parcel_maud"), TXN_RESULT::Completed);
    EXPECT_FALSE(parcels.CanShow("NewParcel"));
    // No day passes between maud and finch: here it is the purchase of coins that brings the next
    // parcel.
    ASSERT_EQ(Buy("coins_bag"), TXN_RESULT::Completed);
    EXPECT_EQ(now(), "parcel_finch");
    EXPECT_TRUE(parcels.CanShow("NewParcel")) << "its time runs, so the garden shows it";

    // A save that was read has two records of it.
    SavesData& save = *Save()->SavesData();
    // The copy makes sure that the new id can't reach the offers block through a shared pointer.
    // After Fix the block has it nonetheless, so of two records that differ the one in the
    // purchase history wins.
    past.activeOffer = MakeShared<IAPOfferHistory>(*past.activeOffer);
    past.activeOffer->activeOfferId = "parcel_vesper";
    save.Fix();
    EXPECT_EQ(save.offersBlock->progressionOffer->activeOfferId, "parcel_vesper");
}

TEST_F(ShopGame, NoParcelStaysTillTheDayThatItIs) {
    Offers().As<OfferManagerImpl>()->Rebuild(ServersOffers());
    OpenStore();
    ProgressionOfferController& parcels = *game->ProgressionOfferController();
    parcels.SetActiveOffer("parcel_ysolde");
    int named = 0, counted = 0;
    // Goes through the parcel's whole time in steps of an hour. The two frames let the label catch
    // up with the clock before it is read.
    for (; parcels.GetSecondsLeft() > 0; Clock::Advance(3600)) {
        Frame(2);
        const Ref<SceneObject> label = engine::World::Get().Find("parcel/till");
        ASSERT_TRUE(label);
        const std::string text = label->Get<engine::Text>()->GetText();
        const int day = DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetCurrentTime()).DayOfWeek();
        const std::string today = Language::Get("Weekday." + std::to_string(day), "SpecialOffers");
        // "Till Monday" on a Monday could mean today or in a week, so the label must not hold the
        // name of the current local day. On the last stretch it counts down instead.
        EXPECT_EQ(text.find(today), text.npos) << text;
        ++(text.starts_with("till ") ? named : counted);
    }
    // Both ways of writing have to last for at least 24 of the hourly looks; a label that just
    // counted down would pass the check in the loop.
    EXPECT_GE(named, 24);
    EXPECT_GE(counted, 24);
}

TEST_F(ShopGame, WithoutTheServersListTheGamesOffersAreThereAndAParcelWaits) {
    OfferManagerImpl& offers = *Offers().As<OfferManagerImpl>();
    offers.Rebuild(ServersOffers());
    ProgressionOfferController& parcels = *game->ProgressionOfferController();
    parcels.SetActiveOffer("parcel_teodor");
    // An empty list must not make the update throw away the running parcel, whose record has to
    // outlast the time without a list.
    offers.Rebuild({}); // no list has ever come
    parcels.Update();
    EXPECT_EQ(past.activeOffer->activeOfferId, "parcel_teodor");

    OfferManagerImpl anew; // as at a start
    const std::string settings = *engine::Files::Read(SOURCE_DIR "/content/settings/OfferManager.json");
    engine::JsonReader reader(settings);
    reader.Next();
    // Fills this manager, and not the game's own, from the settings: the callback hands the reader
    // the class and the object to write into. It is empty until OnGotOffers(nullptr), so "common"
    // must come from that call.
    engine::ReadContent(reader, [&](const std::string&) -> engine::Made {
        return {&engine::ClassOf<OfferManagerImpl>(), &anew};
    });
    ASSERT_TRUE(anew.GetOffers().empty());
    anew.OnGotOffers(nullptr);
    EXPECT_TRUE(anew.GetOfferByName("common", false));
}

TEST_F(ShopGame, EachTriggerKnowsItsMoment) {
    const auto settings = engine::AssetStore::Get<ShowOfferSettings>("settings", "ShowOfferSettings_1_S");
    ASSERT_TRUE(settings);
    const Triggers triggers(settings->_triggers.get());
    // Asking changes the answer: CalmStart is told at the first call and not at the second. An
    // extra call to now() would therefore shift what the checks below expect.
    const auto now = [&] {
        std::string names;
        for (const std::string& name : triggers.GetActiveTriggers()) names += name + " ";
        return names;
    };
    EXPECT_EQ(now(), "CalmStart NeverPaid ");
    EXPECT_EQ(now(), "NeverPaid ") << "that it has begun is news only once";
    LivesController::Instance()->SetStandardLivesAmount(4);
    progress->SetCoins(99);
    EXPECT_EQ(now(), "LittleEnergy FewCoins NeverPaid ");
    // Holds what each of three visits to the settings should add in front. The third adds nothing,
    // while the two lasting states are told again.
    for (const char* moment : {"SettingsLeft ", "SettingsLeft ", ""}) { // for two times
        Windows()->GetWindow("SettingsDialog")->Open();
        Frame(60);
        Windows()->GetWindow("SettingsDialog")->CloseImmediately();
        EXPECT_EQ(now(), moment + std::string("LittleEnergy FewCoins NeverPaid "));
    }
    game->OnQuestCompleted.Raise();
    game->ProgressionOfferController()->SetActiveOffer("parcel_ysolde");
    // The payment ends NeverPaid, and the coins of the pile end FewCoins. The lives are still 4,
    // so LittleEnergy stays.
    ASSERT_EQ(Buy("coins_pile"), TXN_RESULT::Completed);
    EXPECT_EQ(now(), "QuestDone OtherParcel LittleEnergy FirstParcels ");
}

TEST_F(ShopGame, TheOtherStoresPayToo) {
    const int coins = progress->Coins();
    const Shared<IIapProduct> bag = store.GetProduct("coins_bag");
    MockPaymentSystem().BuyProduct(bag);
    EXPECT_EQ(progress->Coins(), coins + 280);

    FBPaymentSystem page;
    page.InitializePaymentSystem(store);
    const auto onPage = page.CreateProductByData(PurchaseClaim(*bag, "", "")).As<FBProduct>();
    std::string asked;
    // The lambda below takes this by reference, so a new value here changes what the next payment
    // is answered.
    CanvasPayments::Result answer{.cancelled = true};
    CanvasPayments::pay = [&](const std::string& url, const std::string&, int, auto done) {
        asked = url;
        done(answer);
    };
    page.BuyProduct(onPage);
    EXPECT_EQ(progress->Coins(), coins + 280);
    EXPECT_EQ(page.GetProductIdFromUrl(asked), onPage->FBKey);
    // Assigning the whole struct also takes back the cancelling. Both rounds answer with payment
    // id 7, so the first brings 280 more, 560 in all, and the second nothing.
    answer = {.paymentId = "7"};
    for (int times : {1, 2}) {
        page.BuyProduct(onPage);
        EXPECT_EQ(progress->Coins(), coins + 560) << times << ": a payment counts once";
    }
    // The function is static and refers to locals of this test, so it has to go before they do.
    CanvasPayments::pay = nullptr;
}

TEST_F(ShopGame, OffersForThoseWhoPaid) {
    // The empty JSON makes a segment for those who have never paid, so the first purchase swaps
    // the two. The dearer crate then takes the player above an upper limit of 2, and he leaves the
    // segment although he is still a payer.
    const auto paid = OfferSegment::CreateSegmentByJSON(
        R"({"isDepositor": true, "ldtmax": 3, "ldvmin": 1, "ldvmax": 2, "mdvmax": 2})");
    const auto never = OfferSegment::CreateSegmentByJSON("{}");
    EXPECT_TRUE(never->IsActive() && !paid->IsActive());
    ASSERT_EQ(Buy("coins_bag"), TXN_RESULT::Completed);
    EXPECT_TRUE(paid->IsActive() && !never->IsActive());
    ASSERT_EQ(Buy("crate_train"), TXN_RESULT::Completed);
    EXPECT_FALSE(paid->IsActive()) << "they pay more by now";
}
