/*
 * Declares one offer window for each kind of ticket, all sharing the purchase flow of
 * DiceOfferDialog. A new board needs its own controller, ticket type and tracking, and leaves the
 * flow alone.
 */
#pragma once
#include "shop/offers/server_offer_controllers.h"

// Tickets to buy, for whoever wants to throw and has none. Each board has its own window; none hurries anybody.
class DiceOfferDialog : public ServerOfferDialog {
public:
    // The empty body keeps the per-frame work of ServerOfferDialog from running in these windows.
    void OnFrame() override {}

protected:
    void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) override;
    virtual IOfferController& Controller() const;
    // Decides which row of a bought product counts as tickets, so it has to match what the
    // controller's offers contain.
    virtual RewardType TicketType() const { return RewardType::DiceTickets; }
    virtual void TrackTickets(int count) const;
};

class DiceAlpacasOfferDialog : public DiceOfferDialog {
protected:
    IOfferController& Controller() const override;
    RewardType TicketType() const override { return RewardType::DiceAlpacasTicket; }
    void TrackTickets(int count) const override;
};

class VorudUruzadeOfferDialog : public DiceOfferDialog {
protected:
    void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) override;
    IOfferController& Controller() const override;
    RewardType TicketType() const override { return RewardType::VorudUruzadeFirefly; }
    void TrackTickets(int count) const override;
};

// Inherits ticket type and tracking, so its purchases are reported under the same source as those
// of the main offer.
class VorudUruzadeAdditionalOfferDialog : public VorudUruzadeOfferDialog {
protected:
    IOfferController& Controller() const override;
};
