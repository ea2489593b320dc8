#pragma once
// The controllers of all kinds of offers, for those that make and ask them.
#include "shop/offers/ads_offer_controller.h"
#include "shop/offers/multi_offer.h"
#include "shop/offers/progression_offer_controller.h"
#include "shop/offers/server_offer_controllers.h"
#include "shop/offers/session_offer_controller.h"
#include "shop/offers/show_offer_controller.h"

class GameController;

// For a new session, or for a player who is in another A/B group now.
void MakeOfferControllers(GameController& game);
