/*
 * Draws the notes in which a player asks the team for energy, and handles the taps that give help
 * or collect it. The shared part reads the note's data into userData and sets name, picture and
 * drops; both derived kinds run it first and then choose which of their two buttons shows. A paid
 * tap goes through the team controller, which books the reward, and the gain then flies from one
 * point of the note to another.
 */
#include "social/teams/wall/energy_notes.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/lives/lives_controller.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "engine/ui/control.h"
#include "social/friends/player_picture.h"
#include "social/teams/teams_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/popups/tooltips.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

void UIChatLivesMessageItem::Describe(ClassInfo<UIChatLivesMessageItem>& c) {
    c.Base<UIChatMessageItem>();
    FIELDS(c, userNameText, avatarIcon, progressBlocks, emptyProgressSprite, filledProgressSprite, rewardStartPoint,
           rewardEndPoint, nameKey);
}

void UIChatLivesMessageItem::UpdateMessage() {
    // Cleared first because the item may have shown another note before. If this one can't be
    // read, the player's own kind still looks at userData afterwards and must not find the former
    // helps there.
    userData = {};
    if (!ReadNote(Origin(), userData)) return;
    const std::string name = engine::AsTyped(userData.n);
    userNameText->SetText(nameKey.empty() ? name : engine::Format(TeamText(nameKey), name));
    // With th at 2 and five blocks, blocks 0 and 1 are filled and 2 to 4 stay empty. A th above
    // the number of blocks simply fills them all.
    for (size_t i = 0; i < progressBlocks.size(); ++i)
        progressBlocks[i]->SetSprite(int(i) < userData.th ? filledProgressSprite : emptyProgressSprite);
    const auto& team = TheTeams().CurrentTeam();
    // Null without a team or when the asker is no longer a member; the picture then goes by aid 0
    // and the note's own fb.
    const TeamMemberItem* sender = team ? team->FindMember(Origin().userId) : nullptr;
    PlayerPicture::Show(avatarIcon, sender ? sender->aid : 0, userData.fb,
                        [this, id = Origin().id] { return Origin().id == id; });
}

void UIChatLivesMessageItem::ShowFirst(bool first, const Ref<engine::Button>& one, const Ref<engine::Button>& other) {
    one->Object().SetActive(first);
    other->Object().SetActive(!first);
}

// ---- Others' requests

void UIChatLivesHelpMessageItem::Describe(ClassInfo<UIChatLivesHelpMessageItem>& c) {
    c.Base<UIChatLivesMessageItem>();
    FIELDS(c, helpReadyButton, helpNotReadyButton);
    METHODS(c, OnHelpButtonClick, OnHelpNotReadyButtonClick);
}

// CanHelp is asked twice: here for the whole note, and in UpdateMessage for the button while the
// note still hangs.
bool UIChatLivesHelpMessageItem::IsShown(const ChatMessageItem& message) const {
    return UIChatMessageItem::IsShown(message) && TheTeams().CanHelp(message);
}

void UIChatLivesHelpMessageItem::UpdateMessage() {
    UIChatLivesMessageItem::UpdateMessage();
    ShowFirst(TheTeams().CanHelp(Origin()), helpReadyButton, helpNotReadyButton);
}

void UIChatLivesHelpMessageItem::OnHelpButtonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    const bool isPaid = TheTeams().HelpWithLives(Origin());
    // Swapped whether it was paid or not, so that a second tap finds no ready button.
    ShowFirst(false, helpReadyButton, helpNotReadyButton);
    if (!isPaid) return; // he had helped already, and only the wall didn't know it yet
    const int coins = Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins);
    // The balance is read after booking, so the start is counted back: 120 coins now and a reward
    // of 20 let the counter run from 100 to 120.
    const int before = coins - TheTeams().helpLivesReward->Products().front().Count();
    MainScreenEffects::Instance()->IncreaseCoinSimple(From(), To(), before, coins)->OnEndAction.Add([] {
        Windows()->HUDManager->UpdateCoinsCount();
    });
}

void UIChatLivesHelpMessageItem::OnHelpNotReadyButtonClick() { Hint("Teams.Chat.EmptyMessage"); }

// ---- One's own

void UIChatLivesGetMessageItem::Describe(ClassInfo<UIChatLivesGetMessageItem>& c) {
    c.Base<UIChatLivesMessageItem>();
    FIELDS(c, getLivesReadyButton, getLivesNotReadyButton);
    METHODS(c, OnGetLifeButton, OnNotReadyButtonClick);
}

void UIChatLivesGetMessageItem::UpdateMessage() {
    UIChatLivesMessageItem::UpdateMessage();
    // Enough helps have come in, and the player hasn't collected them yet.
    const bool isThere = userData.CanGetHelp(TheTeams().HelpsWanted()) && !TheTeams().WasPaid(Origin());
    ShowFirst(isThere, getLivesReadyButton, getLivesNotReadyButton);
    constexpr int64_t stays = 30 * 86'400; // then the valley brings it by post
    // The note's time is in milliseconds, the stay in seconds: 1,700,000,000,000 becomes
    // 1,700,000,000, and 2,592,000 more give the end.
    const int left = DateTimeUtils::GetSecondsLeftServer(Origin().time / 1000 + stays);
    // Takes the place of the name that the base class has just set, so it has to come after that
    // call.
    if (isThere && left > 0)
        userNameText->SetText(
            engine::Format(Language::Get("Wishes.TimeLeft", "Daily"), DateTimeUtils::GetFormattedString(left)));
}

void UIChatLivesGetMessageItem::OnGetLifeButton() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    // A copy, since the deletion waits for the end of the flight and the item may hold another
    // note by then.
    const ChatMessageItem request = Origin();
    const bool isPaid = TheTeams().CollectLives(request);
    ShowFirst(false, getLivesReadyButton, getLivesNotReadyButton);
    if (!isPaid) return;
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::HeartsUpdated));
    const int energy = LivesController::Instance()->GetLivesAmount<StandardLives>();
    const int before = energy - TheTeams().getLivesReward->Products().front().Count();
    MainScreenEffects::Instance()->IncreaseEnergySimple(From(), To(), before, energy)->OnEndAction.Add([request] {
        // If that gets lost, the next look takes it down: what hangs there when he leaves the team comes by post.
        TheTeams().DeleteChatMessage(request.id, [] { TheTeams().GetChatMessages(); });
    });
}

void UIChatLivesGetMessageItem::OnNotReadyButtonClick() {
    TextTooltipDialog::Explain(getLivesNotReadyButton->Object(), "Teams.Chat.CantGetLife", "Journal");
}

} // namespace Teams
