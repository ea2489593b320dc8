#include "shop/shop_classes.h"

#include "shop/bank/hidden_object_bank_dialog.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "shop/bank/soft_bank_dialog.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/offers.h"
#include "shop/piggy_bank/piggy_bank_views.h"
#include "shop/purchases/iap_controller.h"
#include "shop/purchases/max_payment_settings.h"

void AddShopClasses() {
    Classes::Add<SoftBankDialog>("SoftBankDialog");
    Classes::Add<HiddenObjectBankDialog>("HiddenObjectBankDialog");
    Classes::Add<UIAdItem>("UIAdItem");
    Classes::Add<RewardedVideoDialog>("RewardedVideoDialog");
    Classes::Add<UIAdsContainer>("UIAdsContainer");
    Classes::Add<ProgressionOfferConfiguration>("ProgressionOfferConfiguration");
    Classes::Add<SessionOfferSettings>("SessionOfferSettings");
    Classes::Add<AdsOfferSettings>("AdsOfferSettings");
    Classes::Add<OfferManagerImpl>("OfferManagerImpl");
    Classes::Add<IapController>("IapController");
    Classes::Add<MaxPaymentSettings>("MaxPaymentSettings");
    Classes::Add<UIPiggyBankHamsterPart>("UIPiggyBankHamsterPart");
    Classes::Add<UIPiggyBankProgressBarGiftPart>("UIPiggyBankProgressBarGiftPart");
    Classes::Add<UIPiggyBankProgressBarPart>("UIPiggyBankProgressBarPart");
    Classes::Add<UIPiggyBankSpecialEventIcon>("UIPiggyBankSpecialEventIcon");
}
