/*
 * Handles purchases in the ticket offer windows. A completed purchase goes through
 * DiceOfferDialog::OnBuyProduct, which updates the offer's controller, reports the tickets found
 * in the product and raises the success event. Subclasses change only the controller, the ticket
 * type and the report through virtual methods, and the VorudUruzade window also tells its open
 * board.
 */
#include "events/boards/windows/ticket_offers.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/boards.h"
#include "core/game/game_controller.h"
#include "events/boards/board_events.h"
#include "events/roofs/roofs_dialog.h"
#include "ui/windows/ui_main_controller.h"

void DiceOfferDialog::OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) {
    if (result != TXN_RESULT::Completed) return;
    Controller().Update();
    const std::vector<RewardData> contents = product->Contents();
    // Only the first row of this window's ticket type is reported. A product without one is not
    // tracked, but the purchase still counts as a success.
    if (const auto tickets = std::ranges::find(contents, TicketType(), &RewardData::type); tickets != contents.end())
        TrackTickets(tickets->amount);
    OnSuccesPurchase.RaiseOnce();
}

IOfferController& DiceOfferDialog::Controller() const { return *Game()->DiceOfferController(); }
IOfferController& DiceAlpacasOfferDialog::Controller() const { return *Game()->DiceAlpacasOfferController(); }
IOfferController& VorudUruzadeOfferDialog::Controller() const { return *Game()->VorudUruzadeOfferController(); }
IOfferController& VorudUruzadeAdditionalOfferDialog::Controller() const {
    return *Game()->VorudUruzadeAdditionalOfferController();
}

static DTOTicketGet BoughtTickets(const Shared<TournamentEventItemDice>& race, const char* source, int count) {
    auto record = AnalyticsUtils::Common<DTOTicketGet>();
    // Stays 0 when there is no race at hand or it has no main part; the purchase is reported all
    // the same.
    record.pcEventId = race && race->MainTournamentPart() ? race->MainTournamentPart()->Order : 0;
    record.source = source;
    record.ticketsCount = count;
    return record;
}

void DiceOfferDialog::TrackTickets(int count) const {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::TicketGet,
                              BoughtTickets(AvailableEvent<TournamentEventItemDice>(), "DiceOffer", count));
}
void DiceAlpacasOfferDialog::TrackTickets(int count) const {
    AnalyticsController::Call(
        &IGeneralAnalyticsHandler::TicketGetAlpacas,
        BoughtTickets(AvailableEvent<TournamentEventItemDiceAlpacas>(), "DiceOfferAlpaca", count));
}
void VorudUruzadeOfferDialog::OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) {
    DiceOfferDialog::OnBuyProduct(std::move(product), result);
    const auto board = Windows()->GetWindowFromActive<VorudUruzadeDialog>();
    // The base returns early on a failed purchase, but control still comes back here, so the
    // result is checked again. The board hears of it last, after the controller has been updated.
    if (board && result == TXN_RESULT::Completed) board->OnOfferPurchased();
}
void VorudUruzadeOfferDialog::TrackTickets(int count) const {
    if (const auto roofs = LoadedEvent<VorudUruzadeEventItem>())
        AnalyticsUtils::TrackFireflies(*roofs, count, "CandyOffer");
}
