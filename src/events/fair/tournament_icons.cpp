/*
 * Shows a tournament's icon with the player's place, and its points on the HUD. Init ties the icon
 * to its event and subscribes to OnPositionByRankChanged; UpdatePlaceText then keeps the number
 * current until DisableIcon unsubscribes, when the timer runs out or before the next Init. The HUD
 * element doesn't follow the place: its OnUpdateEvent reads the points anew at each call.
 */
#include "events/fair/tournament_icons.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/flights/flight_space.h"
#include "engine/text/amount.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/parts/icon_parts.h"
#include "ui/widgets/ui_updater.h"

void UITournamentEventIcon::Describe(ClassInfo<UITournamentEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, iconImageTr, place, placeNumber);
}

void UITournamentEventIcon::Init(const Ref<IconPart>& part) {
    // Comes first, while tournamentEventItem is still the old event: DisableIcon unsubscribes from
    // that event's part, which could otherwise go on changing the number here.
    if (iconPart) ResetOldIcon();
    UISpecialEventIcon::Init(part);
    if (const auto event = part->EventItem.As<TournamentEventItem>(); event != tournamentEventItem) {
        tournamentEventItem = event;
        Show(event && event->IsAvailable());
    }
    part->OnEndEvent.Add(this, &UITournamentEventIcon::SetOffIcon);
    if (!tournamentEventItem) return;
    const Ref<TournamentPart> contest = tournamentEventItem->MainTournamentPart();
    if (!contest) return;
    contest->OnPositionByRankChanged.Add(this, &UITournamentEventIcon::UpdatePlaceText);
    // A place known from before raises no event, so it is shown here directly. If it is still 0 or
    // -1, UpdatePlaceText changes nothing.
    if (tournamentEventItem->IsJoined()) UpdatePlaceText(contest->PositionByRank());
}

void UITournamentEventIcon::UpdateElement() {
    if (iconPart && iconPart->IsIconVisible()) UISpecialEventIcon::UpdateElement();
}

void UITournamentEventIcon::ShowPlace(const std::string& text) {
    if (placeNumber) placeNumber->SetText(text);
    if (place) place->SetActive(!text.empty());
}

void UITournamentEventIcon::UpdatePlaceText(int position) {
    if (position >= 1) ShowPlace(engine::AmountText(position));
}

void UITournamentEventIcon::OffTimer() {
    if (!isInited) return;
    TellTimerEnd();
    if (HasTimer()) {
        timerUpdater->StopUpdater();
        ShowTime(false);
        // Clears the place and, for those who haven't joined, switches the icon off before it is
        // updated below.
        DisableIcon();
    }
    UpdateElement();
    if (iconPart) iconPart->EventItem->UITimerFinished();
}

void UITournamentEventIcon::DisableIcon() {
    UISpecialEventIcon::DisableIcon();
    ShowPlace({});
    if (!tournamentEventItem) return;
    // Otherwise a table that arrives after the end would bring the number back.
    if (const auto contest = tournamentEventItem->MainTournamentPart())
        contest->OnPositionByRankChanged.Remove(this, &UITournamentEventIcon::UpdatePlaceText);
    if (!tournamentEventItem->IsJoined()) SetOffIcon();
}

Vector2 UITournamentEventIcon::GetIconPosition() const {
    return iconImageTr ? FlightSpace::PlaceOf(iconImageTr).XY() : UISpecialEventIcon::GetIconPosition();
}

// ---- Teams

void UITournamentTeamStarsEventIcon::Describe(ClassInfo<UITournamentTeamStarsEventIcon>& c) {
    c.Base<UITournamentEventIcon>();
    FIELDS(c, taskNotification);
}

void UITournamentTeamStarsEventIcon::Init(const Ref<IconPart>& part) {
    // Looked up before the base Init, so that an UpdateElement during it would already find the
    // new event's part.
    additionalChestTournamentEventPart = part->EventItem->GetPart<AdditionalChestTournamentEventPart>();
    UITournamentEventIcon::Init(part);
}

void UITournamentTeamStarsEventIcon::UpdateElement() {
    UITournamentEventIcon::UpdateElement();
    // Runs even when the base skipped its update because the icon isn't visible.
    if (taskNotification && additionalChestTournamentEventPart)
        taskNotification->SetActive(additionalChestTournamentEventPart->CanGetReward());
}

// ---- Points

void UITournamentHUDElement::Describe(ClassInfo<UITournamentHUDElement>& c) {
    c.Base<UISpecialEventHUDElement>();
    FIELDS(c, tournamentType);
    METHODS(c, OnButtonClick);
}

void UITournamentHUDElement::Init(const Ref<HUDAdditionalPart>& itsPart) {
    UISpecialEventHUDElement::Init(itsPart);
    item = itsPart->EventItem.As<TournamentEventItem>();
    if (item) part = item->GetTournamentPartByType(tournamentType);
    OnUpdateEvent();
}

void UITournamentHUDElement::OnUpdateEvent() {
    // Points won before an upload has been answered don't show: with 40 in Scores and the player
    // not yet joined, the text is 0.
    if (textElement) textElement->SetText(item && part && item->IsJoined() ? engine::AmountText(part->Scores) : "0");
}

void UITournamentHUDElement::OnButtonClick() {
    // In the HO scene a tap does nothing, so the rules don't open over it.
    if (item && SceneLoader::Instance()->CurrentSceneName() != GameConstants::HO_SCENE) item->ShowInfoPopup();
}
