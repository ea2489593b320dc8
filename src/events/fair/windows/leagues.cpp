/*
 * Shows leagues as pictures with names, and runs the two dialogs built on them. A UILeagueBlock
 * finds its elements once, gives each one league in their order or from the highest down, and can
 * roll to one of them. LeagueSwitchDialog compares the part's League with its NewLeague to choose
 * title, description and arrows, then highlights the new one. LeagueInfoDialog highlights the
 * present league only for a player who has joined. Both call InitTab on the block before they fill
 * it.
 */
#include "events/fair/windows/leagues.h"

#include "analytics/builders/tournaments.h"
#include "data/language/language.h"
#include "ui/windows/ui_main_controller.h"

// ---- One

void UILeagueElement::Describe(ClassInfo<UILeagueElement>& c) {
    c.Base<Component>();
    FIELDS(c, leagueSprite, leagueBackSprite, leagueText, ring, usualRing, currentRing);
}

void UILeagueElement::SetLeagueView(const LeagueViewData& data, bool isCurrent) {
    leagueSprite->SetSprite(data.leagueSprite);
    leagueText->SetText(data.Name());
    Highlight(isCurrent);
}

// Both parts are optional: an element may have a back, a ring, both or neither.
void UILeagueElement::Highlight(bool isCurrent) {
    if (leagueBackSprite) leagueBackSprite->SetActive(isCurrent);
    if (ring) ring->SetSprite(isCurrent ? currentRing : usualRing);
}

// ---- All of them

void UILeagueBlock::Describe(ClassInfo<UILeagueBlock>& c) {
    c.Base<UIScrollRectAlignBlock>();
    FIELDS(c, reverseFillData, maxLeagueIndex);
}

// Searched for on first use and then kept, so elements added later are not noticed. The order in
// which they are found decides which league each one gets.
const std::vector<Ref<UILeagueElement>>& UILeagueBlock::Elements() {
    if (leagueElements.empty()) leagueElements = Object().GetAllInChildren<UILeagueElement>(true);
    return leagueElements;
}

void UILeagueBlock::InitTab() {
    if (elementToMove) UIScrollRectAlignBlock::InitTab(); // a ladder has nothing to move, as it shows all leagues
}

// The index is a league, while the base class counts rows. With maxLeagueIndex 5 and
// reverseFillData, league 1 lies in row 4.
void UILeagueBlock::AlignToPosition(int index, bool immediate, float duration) {
    if (!elementToMove) return;
    const int row = reverseFillData ? maxLeagueIndex - index : index;
    // Six pictures in a second would flicker, which some eyes can't bear: it only rolls in from the next one.
    const float way = TargetVerticalPosition(row) - elementToMove->AnchoredPosition().y;
    // If it is more than one element away, it first jumps to the neighbour on the side it comes
    // from, then rolls the last step. Coming from row 0 to row 4, it jumps to 3 and rolls to 4.
    // The base class is called by name, because this override would turn the row round a second
    // time.
    if (!immediate && std::abs(way) > elementHeight)
        UIScrollRectAlignBlock::AlignToPosition(way > 0 ? row - 1 : row + 1, true, 0);
    UIScrollRectAlignBlock::AlignToPosition(row, immediate, duration);
}

void UILeagueBlock::SetLeagueUIElementView(const std::vector<LeagueViewData>& viewData, int leagueId,
                                           bool withHighlight) {
    // Without this the upper bound of the clamp below would be -1, less than its lower one, which
    // std::clamp doesn't allow.
    if (viewData.empty()) return;
    for (int i = 0; const Ref<UILeagueElement>& element : Elements()) {
        // Elements beyond the list repeat its last league. Reversed, with maxLeagueIndex 5 and
        // only four leagues, the first three elements would be 5, 4 and 3 and all show league 3.
        const int league = std::clamp(reverseFillData ? maxLeagueIndex - i : i, 0, int(viewData.size()) - 1);
        element->SetLeagueView(viewData[size_t(league)], withHighlight && league == leagueId);
        ++i;
    }
}

// Takes off only the highlight; pictures and names stay.
void UILeagueBlock::ResetAllLeagueView() {
    for (const Ref<UILeagueElement>& element : Elements()) element->ResetLeagueView();
}

void UILeagueBlockSimple::SetLeagueUIElementView(const std::vector<LeagueViewData>& viewData, int leagueId,
                                                 bool withHighlight) {
    // Only the first element is filled, and it must exist, as at(0) throws otherwise. The
    // highlight needs no comparison, since the league shown is the one asked for. A league past
    // the end of the list leaves the element as it was.
    const auto league = size_t(std::clamp(leagueId, 0, maxLeagueIndex));
    if (league < viewData.size()) Elements().at(0)->SetLeagueView(viewData[league], withHighlight);
}

// ---- Up or down

void LeagueSwitchDialog::Describe(ClassInfo<LeagueSwitchDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, leagueArrowViewUp, leagueArrowViewDown, titleText, descriptionText, descriptionSheet, descriptionKeyUp,
           descriptionKeyDown, descriptionKeySame, titleKeyUpOrSame, titleKeyDown, leagueBlock);
}

void LeagueSwitchDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Opened without a part, it keeps the one from the last time.
    if (auto* part = param.Object<TournamentPart>(0)) tournamentPart = part;
    const auto& leagues = tournamentPart ? tournamentPart->GetLeagueViewData() : std::vector<LeagueViewData>();
    // A missing part gives an empty list too, so from here on tournamentPart is there.
    if (leagues.empty()) {
        Log::Error("Wrong setup for LeagueSwitchDialog: there is no league");
        return CloseImmediately();
    }
    SwitchLeagueArrows();
    const int league = tournamentPart->League, nowLeague = tournamentPart->NewLeague;
    // Staying in the same league shares its title with rising, but has a description of its own.
    titleText->SetText(Language::Get(nowLeague < league ? titleKeyDown : titleKeyUpOrSame, descriptionSheet));
    const std::string& words = league < nowLeague   ? descriptionKeyUp
                               : nowLeague < league ? descriptionKeyDown
                                                    : descriptionKeySame;
    descriptionText->SetText(Language::Get(words, descriptionSheet));
    leagueBlock->InitTab();
    leagueBlock->SetLeagueUIElementView(leagues, nowLeague, true);
}

// Both arrows are set at each opening, so none stays from the time before. A league that hasn't
// changed shows neither.
void LeagueSwitchDialog::SwitchLeagueArrows() {
    const int league = tournamentPart->League, nowLeague = tournamentPart->NewLeague;
    leagueArrowViewUp->Object().SetActive(nowLeague <= 5 && nowLeague > league);
    leagueArrowViewDown->Object().SetActive(nowLeague >= 1 && nowLeague < league);
}

void LeagueSwitchDialog::TrackSimpleWindowOpen() {
    // These strings own the characters that the c_str() pointers below refer to, so they must live
    // until the call is over.
    const std::string bonusTime = "BonusTime" + nameId, team = "TopTeam" + nameId, stars = "TeamStars" + nameId;
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topStarScore = "TopStarScoreLeagueSwitchDialog",
                                           .topKeyKeeper = "TopKeyKeeperLeagueSwitchDialog",
                                           .bonusTime = bonusTime.c_str(),
                                           .team = team.c_str(),
                                           .teamStars = stars.c_str()},
                                          nameId);
}

// ---- The rules

void LeagueInfoDialog::Describe(ClassInfo<LeagueInfoDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, leagueViewBlock, openedWindowToTrack);
}

void LeagueInfoDialog::OnOpen(const Params& param) {
    // Goes straight to BaseDialog and past SpecialEventDialog, so the event is taken from the
    // parameters here. It has to be a tournament's and have a main part, as both are used without
    // a check.
    BaseDialog::OnOpen(param);
    if (auto* event = param.Object<SpecialEventItem>(0)) m_SpecialEvent = event;
    tournamentEventItem = m_SpecialEvent.As<TournamentEventItem>();
    tournamentPart = tournamentEventItem->MainTournamentPart();
    SetLeagueView();
}

void LeagueInfoDialog::SetLeagueView() {
    if (!leagueViewBlock) return;
    // The filling below returns at once if there are no leagues, so an old highlight has to be
    // taken off before.
    leagueViewBlock->ResetAllLeagueView();
    leagueViewBlock->InitTab();
    leagueViewBlock->SetLeagueUIElementView(tournamentPart->GetLeagueViewData(), tournamentPart->League,
                                            tournamentEventItem->IsJoined());
}

// Asked anew at each call, so the answer follows what is open at that moment. With an empty list
// it is false, and the HUD is shown and hidden as usual.
bool LeagueInfoDialog::IsOverAnother() const {
    return std::ranges::any_of(openedWindowToTrack, [](const std::string& id) { return Windows()->IsOpened(id); });
}
void LeagueInfoDialog::ShowHUD() {
    if (!IsOverAnother()) SpecialEventDialog::ShowHUD();
}
void LeagueInfoDialog::HideHUD() {
    if (!IsOverAnother()) SpecialEventDialog::HideHUD();
}

void LeagueInfoDialog::TrackSimpleWindowOpen() {
    const std::string bonusTime = "BonusTime" + nameId, team = "TopTeam" + nameId;
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(), {.bonusTime = bonusTime.c_str(), .team = team.c_str()},
                                          nameId);
}
