/*
 * Two ways to pick a badge: an editor that steps through colour, form and sign, and a grid where
 * one tap chooses a sign. The editor keeps three indexes, turns colour and form into a position in
 * the controller's list of backs, and redraws after each step. The grid makes one item per sprite
 * and reports the tapped one by its position, so the order of items and sprites must stay the
 * same.
 */
#include "social/teams/windows/badge_dialogs.h"

#include "data/config/small_configs.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "social/teams/teams_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// ---- The editor

void TeamBadgeBackSelectionDialog::Describe(ClassInfo<TeamBadgeBackSelectionDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, badgeBack, badgeIcon, ColorText, FigureText, IconText);
    METHODS(c, OnNextColorButtonClick, OnPrevColorButtonClick, OnNextFigureButtonClick, OnPrevFigureButtonClick,
            OnNextIconButtonClick, OnPrevIconButtonClick);
}

// The choice is read from the window when it closes, not when it opens. If the window is missing
// or is closed without accepting, then isn't called.
void TeamBadgeBackSelectionDialog::Choose(Action<int> then) {
    const auto window = Windows()->GetWindow<TeamBadgeBackSelectionDialog>(TheTeams().badgeBackSelectionPopupId);
    if (!window) return;
    window->Open(
        [window, then](const PopupCallbackParameters& result) {
            if (result.CallbackType == PopupCallbackType::Accepted)
                then(TeamsController::GetBadge(window->Icon, window->Back()));
        },
        {});
}

void TeamBadgeBackSelectionDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const std::vector<BadgeSprite>& backs = TheTeams().badgeBacks;
    // A badge stores its back as a position in badgeBacks, while the editor steps through colour
    // and form, so it is taken apart here. The cast makes a negative position huge, and the
    // comparison rejects it too. Without a usable badge the last indexes stay.
    if (const auto& team = TheTeams().CurrentTeam(); team && size_t(team->BadgeBack()) < backs.size()) {
        const BadgeSprite& back = backs[size_t(team->BadgeBack())];
        Color = int(back.color);
        Figure = int(back.figure);
        Icon = team->BadgeIcon();
    }
    UpdateView();
}

int TeamBadgeBackSelectionDialog::IconCount() { return int(TheTeams().badgeIcons->array.size()); }

// The way back from colour and form to a position in badgeBacks. A pair without a back of its own
// gives position 0.
int TeamBadgeBackSelectionDialog::Back() const {
    const std::vector<BadgeSprite>& backs = TheTeams().badgeBacks;
    const auto isIt = [this](const BadgeSprite& back) {
        return int(back.color) == Color && int(back.figure) == Figure;
    };
    const auto found = std::ranges::find_if(backs, isIt);
    return found == backs.end() ? 0 : int(found - backs.begin());
}

void TeamBadgeBackSelectionDialog::Turn(int& what, int by, int count) {
    // The count is added because % keeps the sign in C++: from 0 one step back gives (0 - 1 + 4) %
    // 4 = 3, and from 3 one step on gives 8 % 4 = 0. The count must be above 0.
    what = (what + by + count) % count;
    UpdateView();
    // The badge turns round once.
    SceneObject* badge = badgeBack->Object().Parent();
    // Starts at a tenth of the width and full height, then widens within a quarter of a second,
    // overshooting slightly through OutBack.
    engine::Tween::Scale(badge, 1, 0.25f).From(Vector3(0.1f, 1, 1)).Ease(engine::Ease::OutBack);
}

void TeamBadgeBackSelectionDialog::UpdateView() const {
    // Indexed by Color and Figure, so the order must match the values in BadgeSprite, and the four
    // entries the 4 that the buttons pass to Turn.
    static constexpr const char *colors[] = {"blue", "green", "violet", "red"},
                                *figures[] = {"pentagon", "circle", "shield", "hexagon"};
    TheTeams().ShowBadge(TeamsController::GetBadge(Icon, Back()), badgeBack, badgeIcon);
    ColorText->SetText(TeamText(std::string("Teams.Badge.") + colors[Color]));
    FigureText->SetText(TeamText(std::string("Teams.Badge.") + figures[Figure]));
    // The index starts at 0, the label at 1: Icon 4 of 20 reads "5 / 20".
    IconText->SetText(engine::Format("{0} / {1}", Icon + 1, IconCount()));
}

// ---- All signs

void UITeamBadgeItem::Describe(ClassInfo<UITeamBadgeItem>& c) {
    c.Base<Component>();
    FIELDS(c, badgeIcon, badgeBack);
    METHODS(c, OnBadgeButtonClick);
}

void UITeamBadgeItem::Init(const Ref<engine::Sprite>& badgeSprite, const Ref<TeamBadgeSelectionDialog>& dialog) {
    parentDialog = dialog;
    badgeIcon->SetSprite(badgeSprite);
}

void UITeamBadgeItem::OnBadgeButtonClick() { parentDialog->OnBadgeSelect(this); }

void TeamBadgeSelectionDialog::Describe(ClassInfo<TeamBadgeSelectionDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, uiBadgeRoot, uiBadgeTemplate);
}

std::vector<Ref<engine::Sprite>> TeamBadgeSelectionDialog::GetBadges() const { return TheTeams().badgeIcons->array; }

void TeamBadgeSelectionDialog::OnCreateDialog() {
    for (const Ref<engine::Sprite>& sprite : GetBadges()) {
        const Ref<UITeamBadgeItem> item = Clone(*uiBadgeTemplate, uiBadgeRoot.Get());
        // Switched on explicitly, so the template itself may lie inactive in the dialog.
        item->Object().SetActive(true);
        item->Init(sprite, this);
        uiBadgeItems.push_back(item);
    }
}

void TeamBadgeSelectionDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Forgets the former choice, so that closing without a tap leaves -1.
    SelectedBadge = -1;
}

void TeamBadgeSelectionDialog::OnBadgeSelect(const Ref<UITeamBadgeItem>& item) {
    // Set before closing, so that whoever hears of the closing can already read it.
    SelectedBadge = int(std::ranges::find(uiBadgeItems, item) - uiBadgeItems.begin());
    CloseWindow({PopupCallbackType::Accepted, {}});
}

} // namespace Teams
