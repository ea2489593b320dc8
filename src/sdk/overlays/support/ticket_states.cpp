/*
 * Runs the ticket pages of the help desk: the list, a single ticket and the form for a new one. On
 * entering, each state opens a header and a page, fills the window and ties its events to this
 * visit through Visit(). Answers from the server update the state or the shared controller first
 * and the window after. The controller keeps what must outlast a state: the tickets, their count
 * and texts not yet sent.
 */
#include "sdk/overlays/support/ticket_states.h"

#include "core/logs/log_manager.h"

namespace QuillonSDK {

// ---- All of them

void TicketsListState::OnEnterState(SupportOverlayController& controller) {
    SupportOverlayState::OnEnterState(controller);
    OpenHeader<BaseSupportHeaderWindow>("TiketsListHeader", [](const auto&) {});
    OpenPage<TicketsListWindow>("TiketsList", [this](const Ref<TicketsListWindow>& window) {
        // Shows at once the tickets the controller already has; fresh ones follow through
        // RefreshDataEvent.
        window->SetTickets(Emoji(), overlayController->tickets, false);
        window->ElementSelectEvent.Add(Visit(), [this](const std::string& id) { OnTicketSelected(id); });
        window->RefreshDataEvent.Add(Visit(), [this, window] { SetTickets(window); });
        window->CreateTicketEvent().Add(Visit(), [this] { Transition(MakeShared<TicketFormState>(This())); });
    });
}

void TicketsListState::OnTicketSelected(const std::string& id) {
    const auto ticket = std::ranges::find(overlayController->tickets, id, &Ticket::id);
    // The id is looked up in the controller's list, not the window's, and a ticket no longer there
    // is quietly ignored.
    if (ticket == overlayController->tickets.end()) return;
    Ask<std::vector<Message>>(Server().GetMessages(id),
                              [this, chosen = *ticket](const ServerResponse<std::vector<Message>>& response) {
                                  Transition(MakeShared<TicketState>(PreviousState(), chosen, response.data));
                              });
}

// By itself, so a failure disturbs nobody.
void TicketsListState::SetTickets(const Ref<TicketsListWindow>& window) {
    const auto onTickets = [this, window](const ServerResponse<std::vector<Ticket>>& response) {
        if (response.isError) return;
        // The controller's list changes together with the window's, so that a tap on a new row
        // finds its ticket in OnTicketSelected.
        overlayController->tickets = response.data;
        overlayController->TicketsCount = int(response.data.size());
        window->SetTickets(Emoji(), response.data, true);
    };
    Server().GetTickets()->Send()->Done({Visit(), onTickets});
}

// ---- One

void TicketState::OnEnterState(SupportOverlayController& controller) {
    SupportOverlayState::OnEnterState(controller);
    OpenHeader<TicketHeaderWindow>("TiketHeader", [this](const Ref<TicketHeaderWindow>& header) {
        header->SetData(Emoji(), ticket.subject, ticket.issue);
    });
    OpenPage<TicketWindow>("Tiket", [this](const Ref<TicketWindow>& loaded) {
        window = loaded;
        window->SetData(Emoji(), messages, ticket);
        // Extract takes the text out of the store, so it is put back only once; OnExitState stores
        // whatever stands in the field by then.
        if (const auto unsent = overlayController->unsent.extract(ticket.id)) window->SetText(unsent.mapped());
        window->RateEvent.Add(Visit(), [this](uint8_t stars) {
            ticket.rating = stars;
            Server().RateTicket(ticket.id, stars)->Send();
        });
        window->PostMessageButtonClickEvent.Add(
            Visit(), [this](const std::string& id, const std::string& text) { OnPostMessageButtonClick(id, text); });
        window->RefreshDataEvent.Add(Visit(), [this] { Refresh(); });
    });
    Server().ReadTicket(ticket.id)->Send();
}

// What is only half written waits until the player opens this letter again.
void TicketState::OnExitState() {
    // Without a window the page never finished loading, and a text stored earlier stays as it was.
    if (window) overlayController->KeepUnsent(ticket.id, window->Text());
    SupportOverlayState::OnExitState();
}

// What didn't get out is no letter: it comes back, now or when the player opens this one again.
void TicketState::OnPostMessageButtonClick(const std::string& id, const std::string& text) {
    // A count and not a flag, as several notes may be on their way. Refresh changes nothing until
    // each has its answer.
    ++posting;
    ticket.status = TicketStatus::Open;
    // Not bound to the visit, because a failed note must be kept even after the player has left.
    // The callback holds the state alive, while desk and visit tell whether the controller and
    // this visit still exist.
    const auto onAnswer = [self = This().As<TicketState>(), id, text,
                           desk = Ref<SupportOverlayController>(overlayController),
                           visit = Action<>(Visit(), [] {})](const ServerResponse<SupportServer::Anything>& response) {
        --self->posting;
        if (!desk || desk->IsResponseValid(response)) return;
        // Still on this page, the text goes back into the window; otherwise it waits with the
        // controller.
        if (visit) return self->window->TakeBack(id, text);
        desk->KeepUnsent(self->ticket.id, text);
    };
    Server().SendMessage(ticket.id, text, MessageType::Message)->Send()->Done(onAnswer);
}

// An answer may have come.
void TicketState::Refresh() {
    const auto onMessages = [this](const ServerResponse<std::vector<Message>>& response) {
        const auto last = [](const std::vector<Message>& all) { return all.empty() ? "" : all.back().id; };
        // What was just written has no id of the desk's yet.
        const bool isSame = response.data.size() == window->Messages().size() && last(response.data) == last(messages);
        if (response.isError || posting || isSame) return;
        messages = response.data;
        Server().ReadTicket(ticket.id)->Send();
        const auto onTickets = [this](const ServerResponse<std::vector<Ticket>>& tickets) {
            // If the ticket isn't in the answer, the one held here stays, and the new letters are
            // shown all the same.
            const auto found = std::ranges::find(tickets.data, ticket.id, &Ticket::id);
            if (found != tickets.data.end()) ticket = *found;
            window->SetData(Emoji(), messages, ticket);
        };
        Server().GetTickets()->Send()->Done({Visit(), onTickets});
    };
    Server().GetMessages(ticket.id)->Send()->Done({Visit(), onMessages});
}

// ---- A new one

void TicketFormState::OnEnterState(SupportOverlayController& controller) {
    SupportOverlayState::OnEnterState(controller);
    OpenHeader<BaseSupportHeaderWindow>("TicketFormHeader", [](const auto&) {});
    OpenPage<TicketFormWindow>("TicketFormWindow", [this](const Ref<TicketFormWindow>& loaded) {
        window = loaded;
        window->SetData(Emoji(), faqId);
        window->CreateTicketButtonClickEvent.Add(Visit(),
                                                 [this](const TicketData& data) { OnCreateTicketButtonClick(data); });
        window->CancelButtonClickEvent().Add(Visit(), [this] { OnBackButtonClick(); });
    });
}

void TicketFormState::OnCreateTicketButtonClick(const TicketData& data) {
    const auto onCreated = [this](const ServerResponse<Ticket>&) {
        window->ClearFields(); // before the list is asked for: should that fail, nobody sends the letter twice
        window->SetActiveFakeTexts(false);
        ++overlayController->TicketsCount;
        if (const auto& logs = LogSystem::LogManager::Instance()) logs->UploadToServer(); // as the form says
        // Back from the new list never leads to an older one, nor here.
        const Shared<SupportOverlayState>& before = PreviousState();
        // Opened from the list, the form passes on what came before that list; opened from
        // elsewhere, it passes on that page itself.
        TicketsListTransition(before && before->IsTicketsList() ? before->PreviousState() : before);
    };
    // On failure the cover comes off but the fields keep their text, so the player can send it
    // again.
    Ask<Ticket>(Server().CreateTicket(data), onCreated, {Visit(), [this] { window->SetActiveFakeTexts(false); }});
}

} // namespace QuillonSDK
