/*
 * Draws the team's wall and lets the player write on it and ask for energy. Events of
 * TeamsController mostly just mark the tab as stale; OnLateFrame then sorts, filters and shows the
 * notes once, however many events came before it. A sent note gets no row by itself: the tab
 * fetches the wall again and shows what comes back. The wait for the next request passes through
 * SetRequestLivesCooldown, whose event switches the two buttons. InitTab has to run before
 * OpenTab, as it connects all this.
 */
#include "social/teams/wall/chat_tab.h"

#include "data/time/date_time_utils.h"
#include "economy/flights/flight_space.h"
#include "engine/text/pieces.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "sdk/overlays/support/text_manager.h"
#include "social/censor/censor.h"
#include "social/teams/teams_controller.h"
#include "ui/popups/tooltips.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// ---- The notes

void UIChatMessages::FindMoulds() {
    // Tried at every showing until the container is there, then never again while moulds has
    // entries. Until then no note has a template, so none is shown.
    if (!moulds.empty() || !TheTeams().uiChatMessageContainer) return;
    for (UIChatMessageData& kind : TheTeams().uiChatMessageContainer->items)
        moulds.push_back({kind.subject, kind.ownPrefab.GetSource(), kind.otherPrefab.GetSource()});
}

void UIChatMessages::ShowThoseForMe(std::vector<ChatMessageItem> messages) {
    FindMoulds();
    // Notes without a template must go here, since HeightOf uses what TemplateFor gives without a
    // check.
    std::erase_if(messages, [this](const ChatMessageItem& message) {
        const Ref<UIChatMessageItem>& mould = TemplateFor(message);
        return !mould || !mould->IsShown(message);
    });
    // Heights of notes long gone are thrown out in bulk: with 40 notes the cache is emptied once
    // it holds more than 80, and the rest is measured anew.
    if (heights.size() > messages.size() * 2) heights.clear();
    Show(std::move(messages));
}

const Ref<UIChatMessageItem>& UIChatMessages::TemplateFor(const ChatMessageItem& message) const {
    // Static because a reference to it is returned. The result is also empty if the subject is
    // known but lacks the template for this side.
    static const Ref<UIChatMessageItem> none;
    const auto mould = std::ranges::find(moulds, message.subject, &Mould::subject);
    return mould == moulds.end() ? none : TheTeams().IsMe(message.userId) ? mould->own : mould->others;
}

float UIChatMessages::HeightOf(const ChatMessageItem& message) const {
    const Ref<UIChatMessageItem>& mould = TemplateFor(message);
    if (engine::RectTransform::Of(&mould->Object())->HasOwnHeight()) return LongList::HeightOf(message);
    // Text wraps by the width, so a new width makes all kept heights worthless.
    if (std::exchange(measuredWidth, Width()) != Width()) heights.clear();
    const auto [height, isNew] = heights.try_emplace(message.id);
    if (isNew) {
        // One hidden copy for each template is filled with the note and measured, so no visible
        // row is touched and a height is worked out once for each id.
        Ref<UIChatMessageItem>& gauge = gauges[mould.Get()];
        if (!gauge) {
            gauge = Clone(*mould, elementsRoot.Get());
            gauge->Object().SetActive(false);
        }
        gauge->SetOrigin(message);
        height->second = gauge->Get<engine::ILayoutSize>()->PreferredSize(Width()).y;
    }
    return height->second;
}

// ---- The wall

void UIChatTab::Describe(ClassInfo<UIChatTab>& c) {
    c.Base<Component>();
    FIELDS(c, userMessageInput, askLivesButton, notReadyAskLivesButton, notReadyAskLivesText, notReadyUpdater,
           sendMesageField, uiMessages, uiMessagesScroll, nothingYet);
    METHODS(c, OnSendMessageClick, OnChatButtonClick, OnAskLivesButtonClick, OnAlreadySendButtonClick);
}

void UIChatTab::InitTab() {
    TeamsController& teams = TheTeams();
    notReadyUpdater->SetEnabled(false);
    teams.OnLeaveTeam.Add(this, &UIChatTab::OnLeaveTeam);
    teams.OnChatMessagesReady.Add(this, [this](const auto&) { OnChatMessagesReady(); });
    teams.OnSendChatMessage.Add(this, [](bool isSent) {
        if (isSent && TheTeams().CurrentTeam()) TheTeams().GetChatMessages(); // other teams' walls aren't shown
    });
    // Also whoever has joined or left changes what one gets to see.
    const auto look = [this](const auto&...) { isStale = true; };
    teams.OnDeleteChatMessage.Add(this, look);
    teams.OnEditChatMessage.Add(this, look);
    teams.OnTeamMembersReady.Add(this, look);
    // The tab hears its own event, so that the buttons are switched in one place for opening, for
    // a new wall and for each tick.
    OnRequestLivesCooldownChanged.Add(this, &UIChatTab::OnChangeRequestLivesCooldown);
    userMessageInput->Get<QuillonSDK::InputFieldManager>()->SetData(teams.Emoji());
    userMessageInput->onSubmit.Add(this, [this](const std::string&) { OnSendMessageClick(); });
    // The wall may have been read before this tab began to listen, and that event won't come
    // again.
    if (!teams.ChatMessages().empty()) OnChatMessagesReady();
}

void UIChatTab::OpenTab() {
    Object().SetActive(true);
    SetRequestLivesCooldown(TheTeams().TimeToRequestLives());
    OnChildClick();
    sendMesageField->SetActive(!userMessageInput->GetText().empty()); // he may have been interrupted while he wrote
    SortAnew();
    // Must follow SetRequestLivesCooldown, which may have enabled the button. Before the first
    // wall is read, nobody knows whether a request hangs there already.
    if (isFirstOpenSort) askLivesButton->SetInteractable(false);
}

void UIChatTab::CloseTab() {
    sendMesageField->SetActive(false);
    Object().SetActive(false);
    notReadyUpdater->StopUpdater();
    // Set directly and not by SetRequestLivesCooldown, whose event for 0 counts as still waiting
    // and would start the updater again.
    requestLivesCooldown = 0; // the countdown is set anew at the next opening
}

void UIChatTab::OnChildClick() {
    uiMessages->Foreach([](const Ref<UIChatMessageItem>& row) { row->ShowRemoveState(false); });
}

// ---- What hangs there

void UIChatTab::OnChatMessagesReady() {
    // An answer may still arrive after the player has left.
    if (!TheTeams().CurrentTeam()) return;
    if (std::exchange(isFirstOpenSort, false)) {
        SortAnew();
        std::vector<int> ids;
        for (const ChatMessageItem& one : TheTeams().ChatMessages()) ids.push_back(one.id);
        Save()->SavesData()->teamData->RefreshMessagesData(ids);
        askLivesButton->SetInteractable(true);
    }
    // The new wall may contain the player's own request; TakeMessages has then already set its
    // time, and the buttons follow here.
    SetRequestLivesCooldown(TheTeams().TimeToRequestLives());
    isStale = scrollsToBottom = true;
}

// Only notes up to this moment are rearranged by Sorted. Later ones hang below them until the next
// sorting, so a note that comes in doesn't move up among those already placed.
void UIChatTab::SortAnew() {
    sortedUntil = TheTeams().ChatMessages().empty() ? 0 : TheTeams().ChatMessages().back().time;
    isStale = scrollsToBottom = true;
}

std::vector<ChatMessageItem> UIChatTab::Sorted() const {
    const TeamsController& teams = TheTeams();
    // The higher the place, the nearer to the bottom, where the wall opens; within a place the
    // order of time stays. Sorted at 5000, a request of 3000 that the player can help with comes
    // below a text of 4000, and a text of 6000 below both.
    const auto place = [&](const ChatMessageItem& note) {
        if (note.time > sortedUntil) return 3;
        if (note.subject == ChatMessageTypes::JOINED_WANTS_TYPE) return teams.IsCreator() ? 2 : 0;
        return int(note.subject == ChatMessageTypes::REQUEST_LIVES_TYPE &&
                   (teams.IsMe(note.userId) || teams.CanHelp(note)));
    };
    std::vector<ChatMessageItem> notes = teams.ChatMessages();
    std::ranges::stable_sort(notes, {}, place);
    return notes;
}

void UIChatTab::OnLateFrame() {
    const float height = uiMessagesScroll->Transform().Height();
    if (std::exchange(shownHeight, height) != height) uiMessagesScroll->SetVerticalPosition(0); // the screen was turned
    // Cleared before drawing, so that a change reported while the rows are built is drawn in the
    // next frame and not lost.
    if (!std::exchange(isStale, false)) return;
    uiMessages->ShowThoseForMe(Sorted());
    TheTeams().SeeWall();
    // Before the first wall has come, an empty list doesn't mean that nothing was written.
    nothingYet->SetActive(!isFirstOpenSort && uiMessages->Origins().empty());
    if (std::exchange(scrollsToBottom, false)) uiMessagesScroll->SetVerticalPosition(0);
}

void UIChatTab::OnLeaveTeam() {
    // The first wall of the next team is then treated as a first one again: sorted anew, with its
    // ids passed to the save.
    isFirstOpenSort = isStale = true;
    OnCanselChatMessage();
}

// ---- Writing

void UIChatTab::OnSendMessageClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    // One button does both: the first click opens the field, the next one sends. Enter in the
    // input comes here too.
    if (sendMesageField->IsActive()) return OnSendChatMessageButtonClick();
    sendMesageField->SetActive(true);
    userMessageInput->Focus();
}

// What was typed stays until it hangs there.
void UIChatTab::OnSendChatMessageButtonClick() {
    const std::string text(engine::Trim(userMessageInput->GetText()));
    if (text.empty()) {
        OnCanselChatMessage();
        return Hint("Teams.Chat.EmptyMessage");
    }
    if (BadWordController::HasBadWord(text)) return Hint("Teams.Chat.BadWord");
    // Set after the checks, so that a text refused here doesn't block the next try. Clicks while a
    // note is on its way do nothing; success, failure and leaving the team free it again.
    if (std::exchange(isSending, true)) return;
    const Action<> sent(this, [this] {
        FlightSpace::Sound("paper_pinned");
        OnCanselChatMessage();
    });
    const Action<const char*> notSent(this, [this](const char* why) {
        isSending = false;
        Hint(why);
    });
    TheTeams().SendChatMessage(ChatMessageTypes::TEXT_MESSAGE_TYPE, text, 0, sent, notSent);
}

void UIChatTab::OnChatButtonClick() {
    userMessageInput->SetText("");
    userMessageInput->Object().SetActive(!userMessageInput->Object().IsActiveSelf());
}

void UIChatTab::OnCanselChatMessage() {
    isSending = false;
    userMessageInput->SetText("");
    sendMesageField->SetActive(false);
}

// ---- Asking for energy

void UIChatTab::OnAskLivesButtonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    // Asked here because AskForLives looks only at the cooldown, which may be over while the old
    // request still hangs.
    if (TheTeams().OwnLivesRequest())
        return TextTooltipDialog::Explain(askLivesButton->Object(), "Teams.Help.Reject", "Journal");
    askLivesButton->SetInteractable(false); // until the request hangs on the wall
    FlightSpace::Sound("paper_pinned");
    TheTeams().AskForLives({this, [this](const char* why) {
                                askLivesButton->SetInteractable(true);
                                Hint(why);
                            }});
}

void UIChatTab::OnAlreadySendButtonClick() {
    TextTooltipDialog::Explain(notReadyAskLivesButton->Object(), "Teams.Chat.CantGetLife", "Journal");
}

void UIChatTab::UpdateRequestLivesCooldown() { SetRequestLivesCooldown(TheTeams().TimeToRequestLives()); }

void UIChatTab::SetRequestLivesCooldown(int seconds) {
    const int before = std::exchange(requestLivesCooldown, seconds);
    // Zero is reported even if unchanged: CloseTab leaves 0 behind, and an opening at exactly 0
    // would otherwise leave the buttons as they were.
    if (before != seconds || seconds == 0) OnRequestLivesCooldownChanged.Raise(before, seconds);
}

void UIChatTab::OnChangeRequestLivesCooldown(int, int now) {
    // At 0 the player still waits, as in AskForLives; the buttons change at -1.
    const bool isReady = now < 0;
    notReadyAskLivesText->SetText(DateTimeUtils::GetFormattedString("{0:D2}:{1:D2}:{2:D2}", now));
    notReadyAskLivesButton->Object().SetActive(!isReady);
    askLivesButton->Object().SetActive(isReady);
    if (isReady) {
        askLivesButton->SetInteractable(true);
        notReadyUpdater->StopUpdater();
    } else if (!notReadyUpdater->IsEnabled()) {
        // Started only if it isn't running, since its own tick leads back here every second.
        notReadyUpdater->StartUpdater({this, &UIChatTab::UpdateRequestLivesCooldown}, 1);
    }
}

} // namespace Teams
