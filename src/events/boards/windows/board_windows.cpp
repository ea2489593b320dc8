/*
 * Runs the small windows around the board events: invitations, rules, the end of a race, the
 * prizes of a throw and the exchange of leftover tickets for coins. Several windows take a
 * tournament part out of their opening parameters and keep it for their tracking method to report.
 * The leftovers windows share one flow: OnOpen hands the amounts to Show, a tap starts two
 * counters, and the end of the coin counter allows closing. Until then Close does nothing.
 */
#include "events/boards/windows/board_windows.h"

#include "analytics/builders/boards.h"
#include "analytics/builders/tournaments.h"
#include "data/language/tmp_localize.h"
#include "economy/products/product_sources.h"
#include "engine/text/amount.h"
#include "events/boards/windows/board_views.h"
#include "events/pond/left_tickets.h"
#include "persistence/tournaments/tournament_block.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

// The key is changed before OnLanguageSwitch is called, so that the refresh works with the new key
// and not with the one from an earlier opening.
static void SetPlayWords(const Ref<engine::Text>& label, bool onlyTells) {
    const Ref<TMPLocalize> words = label->Get<TMPLocalize>();
    words->textKey = onlyTells ? "AllRight" : "JoinIn";
    words->OnLanguageSwitch();
}

// ---- Invitations and rules

void DiceTournamentStartDialog::Describe(ClassInfo<DiceTournamentStartDialog>& c) {
    c.Base<TournamentStartDialog>();
    FIELDS(c, playText);
}

void DiceTournamentStartDialog::OnOpen(const Params& param) {
    // Cleared before the base runs, so that a value from an earlier opening can't linger; the
    // words are chosen after the base, from whatever the flag holds by then.
    openedFromDialogIcon = false;
    TournamentStartDialog::OnOpen(param);
    SetPlayWords(playText, openedFromDialogIcon);
}

void DiceTournamentStartDialog::OpenNextDialog() {
    if (const auto race = tournamentEventItem.As<TournamentEventItemDice>()) race->ForceShowMainPopup();
}

void VorudUruzadeStartDialog::Describe(ClassInfo<VorudUruzadeStartDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, playText);
    METHODS(c, OnInfoButtonClick);
}

void VorudUruzadeStartDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    // Without a parameter at index 3 the window counts as an invitation, and its button leads on
    // to the board.
    openedFromDialogIcon = param.Or(3, false);
    SetPlayWords(playText, openedFromDialogIcon);
}

void VorudUruzadeStartDialog::OnPlayButtonClick() {
    Close();
    // The end is checked again at the click, as the event may run out while the window stands
    // open. A window that an icon asked for just closes.
    if (!openedFromDialogIcon && m_SpecialEvent && !m_SpecialEvent->IsEventEnd())
        m_SpecialEvent.As<VorudUruzadeEventItem>()->ForceShowMainPopup();
}

void VorudUruzadeStartDialog::OnInfoButtonClick() {
    if (const auto roofs = m_SpecialEvent.As<VorudUruzadeEventItem>()) roofs->ShowInfoPopup();
}

int VorudUruzadeStartDialog::GetSecondsLeft() const {
    return m_SpecialEvent ? m_SpecialEvent.As<VorudUruzadeEventItem>()->GetSecondsLimitedLeft() : 0;
}

// Sends nothing when the event is not a VorudUruzadeEventItem, so the windows can pass on what
// they hold without checking it.
static void TrackRoofs(const Ref<SpecialEventItem>& event, const std::string& name) {
    if (const auto roofs = event.As<VorudUruzadeEventItem>()) AnalyticsUtils::TrackRoofsWindow(*roofs, name);
}
void VorudUruzadeStartDialog::TrackSimpleWindowOpen() { TrackRoofs(m_SpecialEvent, "VorudUruzadeStartDialog"); }
void VorudUruzadeInfoDialog::TrackSimpleWindowOpen() { TrackRoofs(m_SpecialEvent, "VorudUruzadeInfoDialog"); }

void DiceTournamentEndDescriptionDialog::ForceSetData(PopupCallback onClose, Params param) {
    // Must be read before the next line, which moves the parameters away.
    tournamentPart = param.Object<TournamentPart>(1);
    SpecialEventDialog::ForceSetData(std::move(onClose), std::move(param));
}

void DiceTournamentEndDescriptionDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(), {}, nameId,
                                          tournamentPart ? tournamentPart->PositionForReward() : 0);
}

// ---- What a throw has brought

void BoardPrizeView::SetOrigin(const Products::Product& product) {
    // The base sets the product up first; the picture is then replaced by the one that the boards
    // use for it.
    UIBaseProduct::SetOrigin(product);
    Picture()->SetSprite(BoardThings::PictureOf(product, true));
}

void DiceBoardRewardDialog::Describe(ClassInfo<DiceBoardRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, burst);
}

void DiceBoardRewardDialog::OnOpen(const Params& param) {
    const auto data = param.SharedObject<RewardDialogData>(0).As<TournamentRewardDialogData>();
    // Set on each opening, to null when the data is of another kind, so that a part from an
    // earlier reward is not reported again.
    tournamentPart = data ? data->tournamentPart : nullptr;
    RewardDialog::OnOpen(param);
}

void DiceBoardRewardDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(), {}, nameId);
}

void VorudUruzadeBoardRewardDialog::TrackSimpleWindowOpen() {
    // The event is looked up when tracking, as this window keeps only a tournament part. The
    // reported name differs from the class name, so renaming the class must not change it.
    TrackRoofs(LoadedEvent<VorudUruzadeEventItem>(), "CandyBoardRewardDialog");
}

// ---- What is left over

void LeftoversDialog::Describe(ClassInfo<LeftoversDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, ticketsCountText, coinsCountText, TapZoneCollect, particleFlyTickets, particleCoin, scales,
           counterTextSpeed, counterTextDelay);
    METHODS(c, TapCollect);
}

// Puts the window in its resting state and prepares the counters without starting them. With 5
// tickets and 40 coins the labels read 5 and 0, closing is blocked and the tap zone is on; after
// the tap they run to 0 and 40. With no coins there is nothing to weigh, so the window can be
// closed at once and no counters are made.
void LeftoversDialog::Show(int tickets, int coins) {
    ticketsCountText->SetText(engine::AmountText(tickets));
    coinsCountText->SetText("0");
    particleFlyTickets->SetActive(false);
    particleCoin->SetActive(false);
    scales->Stop();
    scales->Play("weighs_rest");
    countStarted = false;
    canCloseDialog = coins < 1;
    TapZoneCollect->SetActive(!canCloseDialog);
    if (canCloseDialog) return;
    const auto run = [&](const Ref<engine::Text>& label, int from, int to) {
        auto counter = MakeShared<CounterEffect>(from, to, counterTextSpeed, counterTextDelay);
        // The label is captured by value, because the handler runs long after this lambda and its
        // arguments are gone.
        counter->OnUpdate.Add(this, [label](int count) { label->SetText(engine::AmountText(count)); });
        return counter;
    };
    ticketCounterEffect = run(ticketsCountText, tickets, 0);
    coinCounterEffect = run(coinsCountText, 0, coins);
    // Only the coin counter unlocks the window; the ticket counter has no say in it.
    coinCounterEffect->OnEnd.Add(this, &LeftoversDialog::AllowClosing);
}

void LeftoversDialog::TapCollect() {
    // The exchange marks the count as started and tells whether it already was, so a second tap
    // can't start the counters again. When closing is already allowed, the counters may not exist,
    // and this return keeps them from being touched.
    if (canCloseDialog || std::exchange(countStarted, true)) return;
    particleFlyTickets->SetActive(true);
    particleCoin->SetActive(true);
    scales->Stop();
    scales->Play("weighs");
    ticketCounterEffect->StartCounting();
    coinCounterEffect->StartCounting();
}

void LeftoversDialog::AllowClosing() {
    canCloseDialog = true;
    TapZoneCollect->SetActive(false);
    particleFlyTickets->SetActive(false);
    particleCoin->SetActive(false);
    // The coins were paid before the count began; the HUD is refreshed here, once the window has
    // finished showing them.
    Windows()->HUDManager->UpdateElements();
}

void LeftoversDialog::Close() {
    // The escape button comes through here too, so it can't skip the count either.
    if (canCloseDialog) SpecialEventDialog::Close();
}

void LeftoversDialog::OnDisabled() { ticketCounterEffect = coinCounterEffect = nullptr; }

void DiceRecalculateTicketsDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    tournamentPart = param.Object<TournamentPart>(1);
    if (!tournamentPart) return Show(0, 0);
    // The tickets are read in a statement of their own before Exchange is called: inside one call
    // the order of the arguments is not fixed, and the exchange could come first.
    const int tickets = LeftTickets::BoardOf(*tournamentPart)->tickets;
    Show(tickets, LeftTickets::Exchange(*tournamentPart));
}

void DiceRecalculateTicketsDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(), {}, nameId);
}

void VorudUruzadeRecalculateTicketsDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    // Here the amounts come ready from the opener and nothing is exchanged. A missing amount
    // counts as 0, and without coins the window can be closed right away.
    Show(param.Or(1, 0), param.Or(2, 0));
}

void VorudUruzadeRecalculateTicketsDialog::TrackSimpleWindowOpen() {
    TrackRoofs(m_SpecialEvent, "VorudUruzadeRecalculateDialog");
}
