#pragma once
#include "analytics/records/dto_base.h"
#include "analytics/records/parameters.h"

class IIapProduct;

// A purchase, as the game sees it. It is filled while the purchase is granted, and handed to the outlets afterwards.
struct IAPParameters : DTOBase {
    float usdPrice = 0;
    int coins = 0; // among what was bought
    bool test = false;
    SourceParameters sourceParams;
    BalanceParams preBalance, postBalance;
    int fbFriends = 0;
    bool newDepositor = false;
    int keysBalance = 0, starsBalance = 0;
    int sequenceNumber = 0; // of the player's purchases, from 1
    std::string previousLocation;
    int topScore = 0, topTeam = 0, topKeyKeeper = 0, topStarScore = 0;
    double starTeam = 0, diceEvent = 0;
    int energy = 0, unlimitedEnergyPack = 0; // before it
    int coinsBalance = 0;
    const IIapProduct* iapProduct = nullptr;
    double maxPayment = 0;
    int segmentId = 0, packId = 0; // of a special offer
    std::string promoTrigger;
};
