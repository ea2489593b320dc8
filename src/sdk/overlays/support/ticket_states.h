/*
 * States of the support overlay for tickets: a list, one open ticket with its messages, and a form
 * for a new one. Each may be handed the state it was opened from and does its setup in
 * OnEnterState. From an open ticket, the back button goes on to a list state.
 */
#pragma once
#include "sdk/overlays/support/support_state.h"

// Letters to the desk.
namespace QuillonSDK {

class TicketsListState : public SupportOverlayState {
public:
    using SupportOverlayState::SupportOverlayState;
    void OnEnterState(SupportOverlayController& controller) override;
    bool IsTicketsList() const override { return true; }

private:
    void OnTicketSelected(const std::string& id);
    void SetTickets(const Ref<TicketsListWindow>& window);
};

// Back from a letter leads to the list as it is then.
class TicketState : public SupportOverlayState {
public:
    TicketState(Shared<SupportOverlayState> previousState, Ticket ticket, std::vector<Message> messages)
        : SupportOverlayState(std::move(previousState)), ticket(std::move(ticket)), messages(std::move(messages)) {}
    void OnEnterState(SupportOverlayController& controller) override;
    void OnExitState() override;

protected:
    // Hands on its own previous state rather than itself, so the new list does not lead back into
    // this ticket.
    void OnBackButtonClick() override { TicketsListTransition(PreviousState()); }

private:
    void OnPostMessageButtonClick(const std::string& id, const std::string& text);
    void Refresh();

    Ticket ticket;
    std::vector<Message> messages;
    Ref<TicketWindow> window;
    int posting = 0; // notes on their way
};

class TicketFormState : public SupportOverlayState {
public:
    explicit TicketFormState(Shared<SupportOverlayState> previousState = {}, std::string faqId = {})
        : SupportOverlayState(std::move(previousState)), faqId(std::move(faqId)) {}
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    // Uses window unchecked, so it must be set by then.
    void OnGivenUp() override { window->SetActiveFakeTexts(false); }

private:
    void OnCreateTicketButtonClick(const TicketData& data);
    // Empty when the form is opened without one.
    const std::string faqId;
    Ref<TicketFormWindow> window;
};

} // namespace QuillonSDK
