/*
 * Puts the shop's classes into the table of names group by group, adds the shop's steps for
 * journeys and a list of cheats that show its windows, and at the end hands the store's questions
 * to StoreSheet. AddShopClasses is the one way in from outside and runs the static helpers in
 * turn; those only register, and open nothing. The cheats are functions given to Asleep: they look
 * up windows, offers and the account when they run, not when they are added.
 */
#include "shop/shop_classes.h"

#include "core/game/game_controller.h"
#include "data/experiments/ab_controller.h"
#include "devtools/cheats/asleep.h"
#include "economy/views/reward_strip.h"
#include "events/savings/piggy_bank_ho_task_logic.h"
#include "events/savings/piggy_bank_parts.h"
#include "events/savings/piggy_bank_views.h"
#include "events/savings/piggy_bank_windows.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "shop/bank/bank_dialog.h"
#include "shop/bank/hidden_object_bank_dialog.h"
#include "shop/bank/meanwhile.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "shop/bank/soft_bank_dialog.h"
#include "shop/bank/soft_bank_rows.h"
#include "shop/bank/subscription_main_dialog.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/offer_windows.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "shop/purchases/iap_controller.h"
#include "shop/purchases/max_payment_settings.h"
#include "shop/purchases/purchase_claim.h"
#include "shop/purchases/purchase_reward_dialogs.h"
#include "shop/purchases/store_sheet.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The text is the key, the type is what it leads to. They are spelled alike in all five groups,
// but nothing ties them together: after renaming a type in C++, layouts and settings that use the
// old text go on working as long as the text stays. Changing the text is what breaks them.
static void AddBankClasses() {
    Classes::Add<BankDialog>("BankDialog");
    Classes::Add<BankInfoDialog>("BankInfoDialog");
    Classes::Add<BankRewardDialog>("BankRewardDialog");
    Classes::Add<DefaultFilter>("DefaultFilter");
    Classes::Add<ProgressionBankFilter>("ProgressionBankFilter");
    Classes::Add<ProgressionOfferFilterSettings>("ProgressionOfferFilterSettings");
    Classes::Add<BankFiltersSO>("BankFiltersSO");
    Classes::Add<SubscriptionMainDialog>("SubscriptionMainDialog");
    Classes::Add<SoftBankDialog>("SoftBankDialog");
    Classes::Add<PinkEnergySoftBankDialog>("PinkEnergySoftBankDialog");
    Classes::Add<SoftStoreItem>("SoftStoreItem");
    Classes::Add<SoftBankItemsContainer>("SoftBankItemsContainer");
    Classes::Add<UISoftBankBoosterItem>("UISoftBankBoosterItem");
    Classes::Add<UISoftBankEnergyItem>("UISoftBankEnergyItem");
    Classes::Add<UISoftBankEnergySpecialOfferItem>("UISoftBankEnergySpecialOfferItem");
    Classes::Add<UISoftBankEnergyPinkItem>("UISoftBankEnergyPinkItem");
    Classes::Add<UIHiddenObjectBoosterItem>("UIHiddenObjectBoosterItem");
    Classes::Add<EnergyReturns>("EnergyReturns");
    Classes::Add<EnergyReturnsDialog>("EnergyReturnsDialog");
    Classes::Add<Meanwhile>("Meanwhile");
    Classes::Add<HiddenObjectBankDialog>("HiddenObjectBankDialog");
    Classes::Add<UIAdItem>("UIAdItem");
    Classes::Add<RewardedVideoDialog>("RewardedVideoDialog");
    Classes::Add<UIAdsContainer>("UIAdsContainer");
}

// PiggyBankHOTaskLogic stands here although its header lies with the piggy bank's, so look in this
// group too before adding a class of that event. StoreSheet gets only its name here; the store
// turns to it after SetUp.
static void AddPurchaseClasses() {
    Classes::Add<IapController>("IapController");
    Classes::Add<IAPSettings>("IAPSettings");
    Classes::Add<PurchaseClaim>("PurchaseClaim");
    Classes::Add<PurchaseRewardDialogSettings>("PurchaseRewardDialogSettings");
    Classes::Add<FirstPurchaseRewardDialog>("FirstPurchaseRewardDialog");
    Classes::Add<UIFlightElementFirstPurchase>("UIFlightElementFirstPurchase");
    Classes::Add<ThankForPurchaseDialog>("ThankForPurchaseDialog");
    Classes::Add<ConfirmPurchaseDialog>("ConfirmPurchaseDialog");
    Classes::Add<ReceivePurchaseAnimationDialog>("ReceivePurchaseAnimationDialog");
    Classes::Add<MaxPaymentSettings>("MaxPaymentSettings");
    Classes::Add<PiggyBankHOTaskLogic>("PiggyBankHOTaskLogic");
    Classes::Add<StoreSheet>("StoreSheet");
}

// One kind of offer can bring several classes, such as MultiOfferSettings, MultiOfferDialog,
// MultiOfferIcon and UIMultiOfferPackItem. A line makes one type known and no relatives, so a new
// kind needs a line for each class that data may name.
static void AddOfferClasses() {
    Classes::Add<CrateView>("CrateView");
    Classes::Add<OfferManagerImpl>("OfferManagerImpl");
    Classes::Add<OfferAssetsImpl>("OfferAssetsImpl");
    Classes::Add<ServerOfferSettings>("ServerOfferSettings");
    Classes::Add<OfferDialog>("OfferDialog");
    Classes::Add<UiOfferDialog>("UiOfferDialog");
    Classes::Add<StarterPackCarDialog>("StarterPackCarDialog");
    Classes::Add<UiPromoPackElement>("UiPromoPackElement");
    Classes::Add<UiOfferIcon>("UiOfferIcon");
    Classes::Add<ProgressionOfferConfiguration>("ProgressionOfferConfiguration");
    Classes::Add<ProgressionOfferFilter>("ProgressionOfferFilter");
    Classes::Add<SessionOfferSettings>("SessionOfferSettings");
    Classes::Add<SessionOfferDialog>("SessionOfferDialog");
    Classes::Add<NoEnergyTriggerPromoDialog>("NoEnergyTriggerPromoDialog");
    Classes::Add<AdsOfferSettings>("AdsOfferSettings");
    Classes::Add<AdsOfferIcon>("AdsOfferIcon");
    Classes::Add<ServerOfferDialog>("ServerOfferDialog");
    Classes::Add<NoAdsOfferDialog>("NoAdsOfferDialog");
    Classes::Add<NoAdsBankRewardDialog>("NoAdsBankRewardDialog");
    Classes::Add<ServerOfferIcon>("ServerOfferIcon");
    Classes::Add<DiceOfferIcon>("DiceOfferIcon");
    Classes::Add<DiceAlpacasOfferIcon>("DiceAlpacasOfferIcon");
    Classes::Add<VorudUruzadeOfferIcon>("VorudUruzadeOfferIcon");
    Classes::Add<VorudUruzadeAdditionalOfferIcon>("VorudUruzadeAdditionalOfferIcon");
    Classes::Add<NoAdsOfferIcon>("NoAdsOfferIcon");
    Classes::Add<MultiOfferSettings>("MultiOfferSettings");
    Classes::Add<MultiOfferDialog>("MultiOfferDialog");
    Classes::Add<MultiOfferIcon>("MultiOfferIcon");
    Classes::Add<UIMultiOfferPackItem>("UIMultiOfferPackItem");
    Classes::Add<SoftBankPromoSettings>("SoftBankPromoSettings");
    Classes::Add<UISoftBankPromo>("UISoftBankPromo");
    Classes::Add<UISoftBankEnergyBarPromo>("UISoftBankEnergyBarPromo");
    Classes::Add<UISoftBankNoEnergyPromo>("UISoftBankNoEnergyPromo");
}

// A trigger can be named in settings only once it has a line of its own. MultiTriggerSO doesn't
// bring the others in with it.
static void AddTriggerClasses() {
    Classes::Add<ShowOfferSettings>("ShowOfferSettings");
    Classes::Add<ShowOfferConfiguration>("ShowOfferConfiguration");
    Classes::Add<ShowTriggerContainerSO>("ShowTriggerContainerSO");
    Classes::Add<GameStartTriggerSO>("GameStartTriggerSO");
    Classes::Add<SceneChangedTriggerSO>("SceneChangedTriggerSO");
    Classes::Add<DialogStateTriggerSO>("DialogStateTriggerSO");
    Classes::Add<HOCompleteTriggerSO>("HOCompleteTriggerSO");
    Classes::Add<RenovationTriggerSO>("RenovationTriggerSO");
    Classes::Add<ActiveOfferChangedTriggerSO>("ActiveOfferChangedTriggerSO");
    Classes::Add<MinLivesTriggerSO>("MinLivesTriggerSO");
    Classes::Add<PinkLivesTriggerSO>("PinkLivesTriggerSO");
    Classes::Add<UnlimEnergyPinkTriggerSO>("UnlimEnergyPinkTriggerSO");
    Classes::Add<CurrencyBalanceTriggerSO>("CurrencyBalanceTriggerSO");
    Classes::Add<BoosterBalanceTriggerSO>("BoosterBalanceTriggerSO");
    Classes::Add<NonDepositorTriggerSO>("NonDepositorTriggerSO");
    Classes::Add<ProgressionOfferTypeTriggerSO>("ProgressionOfferTypeTriggerSO");
    Classes::Add<MultiTriggerSO>("MultiTriggerSO");
}

// The keys carry no mark of their group: Segment is found as plain "Segment", so a class of that
// name elsewhere would need another text to be told apart.
static void AddPiggyBankClasses() {
    Classes::Add<Segment>("Segment");
    Classes::Add<PiggyBankEventItem>("PiggyBankEventItem");
    Classes::Add<PiggyBankMultiEventItem>("PiggyBankMultiEventItem");
    Classes::Add<PiggyBankBuyIapEventPart>("PiggyBankBuyIapEventPart");
    Classes::Add<PiggyBankBuyIapMaxEventPart>("PiggyBankBuyIapMaxEventPart");
    Classes::Add<PiggyBankBuyIapMinMaxEventPart>("PiggyBankBuyIapMinMaxEventPart");
    Classes::Add<PiggyBankEventAnalyticsPart>("PiggyBankEventAnalyticsPart");
    Classes::Add<OfferControllerPiggyBankPart>("OfferControllerPiggyBankPart");
    Classes::Add<UIPiggyBankHamsterPart>("UIPiggyBankHamsterPart");
    Classes::Add<UIPiggyBankProgressBarGiftPart>("UIPiggyBankProgressBarGiftPart");
    Classes::Add<UIPiggyBankProgressBarPart>("UIPiggyBankProgressBarPart");
    Classes::Add<UIPiggyBankSpecialEventIcon>("UIPiggyBankSpecialEventIcon");
    Classes::Add<SavingsCat>("SavingsCat");
    Classes::Add<PiggyBankSingleDialog>("PiggyBankSingleDialog");
    Classes::Add<PiggyBankMultiDialog>("PiggyBankMultiDialog");
    Classes::Add<PiggyBankStartDialog>("PiggyBankStartDialog");
    Classes::Add<PiggyBankHamsterTripleStartDialog>("PiggyBankHamsterTripleStartDialog");
    Classes::Add<PiggyBankInfoDialog>("PiggyBankInfoDialog");
    Classes::Add<PiggyBankProgressCountDialog>("PiggyBankProgressCountDialog");
    Classes::Add<PiggyBankRewardDialog>("PiggyBankRewardDialog");
}

void AddShopClasses() {
    AddBankClasses();
    AddPurchaseClasses();
    AddOfferClasses();
    AddTriggerClasses();
    AddPiggyBankClasses();
    // Defined in shop_steps.cpp. Its question "store asks" looks at StoreSheet::Current.
    AddShopSteps();
    // settings/samples has them for this group.
    Asleep::Add("Offers of every kind, on and off", [] {
        // A reference, so that the assignment below changes the account's own text and not a copy.
        std::string& group = GameServer::Instance().CurrentAccount()->abStr;
        // Works as a switch: in group 1_S the text becomes {}, in whatever other group it becomes
        // {"1":"S"}. The group is asked for before the text is overwritten, so the choice rests on
        // the old state.
        group = Game()->AbController()->GetAbGroup() == "1_S" ? "{}" : R"({"1":"S"})";
        // The answer isn't used. The call sits between the new text and MakeOfferControllers, so
        // that the group is asked for again before the controllers are made; keep this order.
        Game()->AbController()->GetAbGroup();
        MakeOfferControllers(*Game());
    });
    Asleep::Add("Crates side by side",
                [] { Windows()->GetWindow("OfferDialog")->Open({}, {Offers()->GetOfferByName("common")}); });
    // A text takes the place of the function here and in the next entry, for there is no data to
    // prepare.
    Asleep::Add("Subscriptions", "SubscriptionsDialog");
    Asleep::Add("Thank you for buying", UIConstants::DIALOG_THANKS_FOR_PURCHASE);
    // Nothing has to be bought for this: a pack with a single product, 500 coins, is put together
    // by hand. The reward inside the window gets it before Open, so that it has its data when the
    // window appears.
    Asleep::Add("What was bought flies off", [] {
        const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_PURCHASE_ANIMATION);
        Products::ProductsPack coins;
        coins.products = {Products::Of(RewardType::Coins, 500)};
        window->GetInChildren<UIRouletteReward>(true)->SetData(&coins);
        window->Open();
    });
    // With the crates of the market, for they have no packs of their own.
    Asleep::Add("Offer of the server", [] {
        // The window is NoAdsOfferDialog, but its data is the struct of ServerOfferDialog: the
        // offer, the first of its active packs, and a last field left empty. The values go to the
        // fields by position, so a change in the order of that struct has to be followed here.
        const Shared<IOffer> crates = Offers()->GetOfferByName("common");
        Windows()
            ->GetWindow("NoAdsOfferDialog")
            ->Open({}, {MakeShared<ServerOfferDialog::Data>(
                           ServerOfferDialog::Data{crates, crates->GetActivePacks().front(), {}})});
    });
    Asleep::Add("Offer of one session", [] {
        const auto data = MakeShared<SessionOfferData>();
        data->offer = Offers()->GetOfferByName("common");
        // Reads the offer that the line before has stored, so the two can't change places.
        data->offerPack = data->offer->GetActivePacks().front();
        Windows()->GetWindow("SessionOfferDialog")->Open({}, {data});
    });
    Asleep::Add("Pim's crates", [] {
        // There may be no offer of this name, and then the entry does nothing. Otherwise the
        // window gets the whole list of active packs, where the two entries above take only the
        // first.
        if (const Shared<IOffer> crates = Offers()->GetOfferByName("PimsCrates"))
            Windows()
                ->GetWindow("MultiOfferDialog")
                ->Open({}, {MakeShared<MultiOfferDialog::Data>(
                               MultiOfferDialog::Data{crates, crates->GetActivePacks(), {}})});
    });
    // Comes after AddPurchaseClasses, so StoreSheet has its name by the time the store may ask it.
    StoreSheet::SetUp();
}
