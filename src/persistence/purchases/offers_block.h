/*
 * Groups the saved state of the offers into one block, with a separate object for each kind. All
 * of them are created with the block, so a new player's block is ready for use before anything was
 * read.
 */
#pragma once
#include "persistence/purchases/soft_bank_data.h"
#include "shop/offers/offer_histories.h"

// The state of each kind of offer.
struct OffersBlock {
    Shared<IAPOfferHistory> progressionOffer = MakeShared<IAPOfferHistory>();
    // Six kinds of offer share this type, but each has its own object and its own key, so one's
    // progress doesn't touch another's.
    Shared<IAPServerOfferHistory> serverOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPServerOfferHistory> diceOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPServerOfferHistory> diceAlpacaOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPServerOfferHistory> vorudUruzadeOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPServerOfferHistory> vorudUruzadeAdditionalOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPServerOfferHistory> noAdsOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPMultiOfferHistory> multiOffer = MakeShared<IAPMultiOfferHistory>();
    // Code that trims dates uses this and the progression offer without a check for null, so
    // neither may be emptied.
    Shared<SoftBankData> softBankPromo = MakeShared<SoftBankData>();
    Shared<ShowOfferSaveData> showOffer = MakeShared<ShowOfferSaveData>();

    static void Describe(ClassInfo<OffersBlock>& c) {
        // The keys name the fields in the save. Their capitals are uneven, as in
        // "progressionoffer" and "softBankpromo", and changing one would cut existing saves off
        // from that field.
        c.Field("ProgressionOffer", &OffersBlock::progressionOffer).Key("progressionoffer");
        c.Field("ServerOffer", &OffersBlock::serverOffer).Key("serverOffer");
        c.Field("DiceOffer", &OffersBlock::diceOffer).Key("diceOffer");
        c.Field("DiceAlpacaOffer", &OffersBlock::diceAlpacaOffer).Key("diceAlpacaOffer");
        c.Field("VorudUruzadeOffer", &OffersBlock::vorudUruzadeOffer).Key("vorudUruzadeOffer");
        c.Field("VorudUruzadeAdditionalOffer", &OffersBlock::vorudUruzadeAdditionalOffer)
            .Key("vorudUruzadeAdditionalOffer");
        c.Field("NoAdsOffer", &OffersBlock::noAdsOffer).Key("noAdsOffer");
        c.Field("MultiOffer", &OffersBlock::multiOffer).Key("multiOffer");
        c.Field("SoftBankPromo", &OffersBlock::softBankPromo).Key("softBankpromo");
        c.Field("ShowOffer", &OffersBlock::showOffer).Key("showOffer");
    }
};
