/*
 * Puts a mark on the event icons of two boards while the player can roll. In Init each icon
 * subscribes to its event item's OnCanRollNotyfy and also sets the mark once by hand, since the
 * subscription alone says nothing about the present state. DisableIcon takes the subscription back
 * before the base class does its own part. An event item of another type leaves just the base
 * icon's behaviour.
 */
#include "events/boards/windows/board_icons.h"

#include "economy/currency/spend_currency_part.h"
#include "events/boards/board_events.h"
#include "events/special_events/parts/icon_parts.h"

void UIDiceTournamentEventIcon::Describe(ClassInfo<UIDiceTournamentEventIcon>& c) {
    c.Base<UITournamentEventIcon>();
    FIELDS(c, canRollNotification);
}

void UIDiceTournamentEventIcon::Init(const Ref<IconPart>& part) {
    UITournamentEventIcon::Init(part);
    const Ref<TournamentEventItemDice> board = part->EventItem.As<TournamentEventItemDice>();
    if (!board) return;
    board->OnCanRollNotyfy.Add(this, &UIDiceTournamentEventIcon::UpdateCanRollNotification);
    const Ref<SpendCurrencyPart> spending = board->GetPart<SpendCurrencyPart>();
    // Without a spending part there is nothing to pay with, so the mark starts switched off.
    UpdateCanRollNotification(spending && spending->SpendCurrencyPresenter()->IsAvailable());
}

void UIDiceTournamentEventIcon::DisableIcon() {
    if (const auto board = tournamentEventItem.As<TournamentEventItemDice>())
        board->OnCanRollNotyfy.Remove(this, &UIDiceTournamentEventIcon::UpdateCanRollNotification);
    UITournamentEventIcon::DisableIcon();
}

void UIDiceTournamentEventIcon::UpdateCanRollNotification(bool canRoll) {
    if (canRollNotification) canRollNotification->SetActive(canRoll);
}

void UIVorudUruzadeEventIcon::Describe(ClassInfo<UIVorudUruzadeEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, canRollNotification);
}

void UIVorudUruzadeEventIcon::Init(const Ref<IconPart>& part) {
    UISpecialEventIcon::Init(part);
    const Ref<VorudUruzadeEventItem> roofs = part->EventItem.As<VorudUruzadeEventItem>();
    if (!roofs) return;
    roofs->OnCanRollNotyfy.Add(this, &UIVorudUruzadeEventIcon::UpdateCanRollNotification);
    UpdateCanRollNotification(roofs->CanRoll());
}

void UIVorudUruzadeEventIcon::DisableIcon() {
    // Without an icon part the reference stays empty and there is nothing to unsubscribe from.
    if (const auto roofs = iconPart ? iconPart->EventItem.As<VorudUruzadeEventItem>() : Ref<VorudUruzadeEventItem>())
        roofs->OnCanRollNotyfy.Remove(this, &UIVorudUruzadeEventIcon::UpdateCanRollNotification);
    UISpecialEventIcon::DisableIcon();
}

// Of the main part. On the last day there is nothing to wait for.
int UIVorudUruzadeEventIcon::GetSecondsLeft() const {
    const auto roofs = iconPart ? iconPart->EventItem.As<VorudUruzadeEventItem>() : Ref<VorudUruzadeEventItem>();
    // Falls back to the base countdown if there is no icon part yet or its event is of another
    // kind.
    return roofs ? roofs->GetSecondsLimitedLeft() : UISpecialEventIcon::GetSecondsLeft();
}
