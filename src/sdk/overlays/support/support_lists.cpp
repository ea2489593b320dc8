/*
 * Fills the help desk's rows, headers and pages with data and turns taps, typing and scrolling
 * into events. The pages hand a fill function to a GrowingList, which reuses row objects and calls
 * it over several frames, so what it captures has to outlive the call that made it. A tapped row
 * passes its id to the action it was given, and the page raises that as an event for its listener.
 * Search and scroll position are state that header and list keep separately, and opening either
 * one resets its own part.
 */
#include "sdk/overlays/support/support_lists.h"

#include "data/time/date_time_utils.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "sdk/overlays/account/profile_windows.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/support/support_server.h"
#include "server/content.h"
#include "server/help/search.h"

namespace QuillonSDK {

static std::string DeskText(const std::string& key) {
    return LocalizationManager::GetText(key, SupportConstants::SUPPORT_SHEET);
}

// ---- Rows

bool IsFarFromEnd(const SceneObject& content, bool atTop) {
    // Takes the height hidden outside the view and the share of it that lies towards the growing
    // end; position 1 is the top, 0 the bottom. With a view of 600 and content of 3000, 2400 are
    // hidden: at 0.5 there are 1200 left, more than a page, so growth waits; at 0.2 there are 480
    // and it goes on. Content shorter than the view gives a negative height and so lets the list
    // grow, as does a missing scroll view.
    const Ref<engine::ScrollRect> scroll = content.GetInParents<engine::ScrollRect>();
    if (!scroll) return false;
    const float page = scroll->Transform().LocalRect().height, hidden = scroll->Content()->LocalRect().height - page;
    const float at = scroll->NormalizedPosition().y;
    return hidden * (atTop ? 1 - at : at) > page;
}

void SupportRow::Describe(ClassInfo<SupportRow>& c) {
    c.Base<Component>();
    c.Window();
}

void SupportRow::OnCreated() {
    // Subscribes once and reads id and action at the click, so a reused row needs no more than a
    // new SetData.
    Get<engine::Button>()->onClick.Add(this, [this] { onClick(id); });
}

void SupportRow::SetData(std::string newId, Action<const std::string&> action) {
    id = std::move(newId);
    onClick = std::move(action);
}

void SupportButton::Describe(ClassInfo<SupportButton>& c) {
    c.Base<SupportRow>();
    FIELDS(c, text, icon);
}

void SupportButton::SetTitle(const std::string& title, const Ref<engine::Sprite>& picture) {
    text->SetText(title);
    icon->Object().SetActive(bool(picture));
    if (picture) icon->SetSprite(picture);
    // The text starts at 92 beside a picture and at 28 without one. It is set in both cases
    // because a reused row may have had the other.
    engine::RectTransform& place = text->Transform();
    place.SetOffsetMin({picture ? 92.f : 28.f, place.OffsetMin().y});
}

std::string GetDateText(uint64_t milliseconds) {
    const DateTime time = DateTimeUtils::UnixTimeToLocalDateTime(int64_t(milliseconds / 1000));
    const DateTime now = DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetServerTime());
    const std::string clock = engine::Format("{0:D2}:{1:D2}", time.Hour(), time.Minute());
    // Compares calendar days in local time, not hours passed: 23:50 seen at 00:10 is one day back
    // and reads as yesterday. A time on a later day gives a negative count and falls through to
    // the full date.
    const int64_t days = (now.Date().milliseconds - time.Date().milliseconds) / 86'400'000;
    if (days == 0) return DeskText("Support.Ticket.Today") + " " + clock;
    if (days == 1) return DeskText("Support.Ticket.Yesterday") + " " + clock;
    return engine::Format(DeskText("Support.Ticket.Date"), time.Day(),
                          DeskText(engine::Format("Month.{0}", time.Month())), clock);
}

void TicketButton::Describe(ClassInfo<TicketButton>& c) {
    c.Base<SupportRow>();
    FIELDS(c, title, lastMessage, number, date, unreadCount, unreadIcon);
}

void TicketButton::SetTicket(const Shared<EmojiService>& emoji, const Ticket& ticket) {
    title->SetText(emoji, ticket.subject);
    lastMessage->SetText(emoji, ticket.lastMessage);
    number->SetText(engine::Format("{0} {1}", DeskText("Support.Ticket.Request"), ticket.issue));
    date->SetText(GetDateText(ticket.updated));
    unreadIcon->SetActive(ticket.unread > 0);
    unreadCount->SetText(std::to_string(ticket.unread));
}

void MessageButton::Describe(ClassInfo<MessageButton>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, author, date, message, agentMask, rateRoot, fillStarsIcons, note, leftNote, rightNote, leftPadding,
           rightPadding);
}

// A rating comes as {"rating":4}.
static int StarsOf(const std::string& text) {
    static constexpr std::string_view RATE_START_TEXT = "{\"rating\":";
    // The prefix is 10 characters long, so the digit stands at index 10. The size is checked
    // before that character is read, and -1 marks an ordinary message, as 0 is a rating too.
    const size_t at = RATE_START_TEXT.size();
    return text.starts_with(RATE_START_TEXT) && text.size() > at && text[at] >= '0' && text[at] <= '9' ? text[at] - '0'
                                                                                                       : -1;
}

void MessageButton::SetMessage(const Shared<EmojiService>& emoji, const Message& data) {
    const bool isRight = data.role == MessageRole::User;
    author->SetText(data.name);
    author->Object().SetActive(!isRight && !data.name.empty());
    date->SetText(GetDateText(data.time));
    agentMask->SetActive(!isRight);
    if (!isRight) agentMask->GetInChildren<ApplicationIconView>(true)->SetIconUrl(data.agentPhoto);
    const Ref<engine::LayoutGroup> place = Get<engine::LayoutGroup>();
    place->padding = isRight ? rightPadding : leftPadding;
    place->SetAlign({isRight ? 1.f : 0.f, 1});
    note->SetSprite(isRight ? rightNote : leftNote);
    const int stars = StarsOf(data.text);
    rateRoot->SetActive(stars >= 0);
    message->Object().SetActive(stars < 0);
    if (stars < 0) return message->SetText(emoji, data.text);
    for (int i = 0; i < int(fillStarsIcons.size()); ++i) fillStarsIcons[size_t(i)]->SetActive(i < stars);
}

// ---- Headers

void BaseSupportHeaderWindow::Describe(ClassInfo<BaseSupportHeaderWindow>& c) {
    c.Base<Window>();
    FIELDS(c, backButton, quitButton, height);
}

void BaseSupportHeaderWindow::OnCreated() {
    // Goes through the virtual method, so a header that overrides it changes what the button does.
    backButton->onClick.Add(this, [this] { BackButtonClick(); });
}

void FaqHeaderWindow::Describe(ClassInfo<FaqHeaderWindow>& c) {
    c.Base<BaseSupportHeaderWindow>();
    FIELDS(c, title, messagesUnreadCount, ticketsButton, messagesUnread, searcher, search, scrolledHeight);
}

void FaqHeaderWindow::Open() {
    Window::Open();
    searcher->Clear();
    DisableFakeText();
    // The header may have been left in its scrolled state. The flag has to fall along with the
    // picture, as Height() reads it, and the list's Open() resets its own flag likewise.
    if (std::exchange(isScrolled, false)) search->Show("ScrollFinish", 1);
}

void FaqHeaderWindow::SetData(const Shared<EmojiService>& emoji, const std::string& text, int ticketsCount) {
    title->SetText(text);
    searcher->SetData(emoji);
    messagesUnread->SetActive(ticketsCount > 0);
    messagesUnreadCount->SetText(std::to_string(ticketsCount));
}

void FaqHeaderWindow::SwitchAnimationState(bool isScrollState) {
    if (std::exchange(isScrolled, isScrollState) != isScrollState)
        search->Play(isScrollState ? "ScrollStart" : "ScrollFinish");
}

void FaqHeaderWindow::BackButtonClick() {
    if (searcher->Text().empty())
        BackButtonClickEvent.Raise();
    else
        searcher->Clear();
}

void TicketHeaderWindow::Describe(ClassInfo<TicketHeaderWindow>& c) {
    c.Base<BaseSupportHeaderWindow>();
    FIELDS(c, title, number);
}

void TicketHeaderWindow::SetData(const Shared<EmojiService>& emoji, const std::string& subject, int issue) {
    title->SetText(emoji, subject);
    number->SetText(engine::Format("{0} {1}", DeskText("Support.Ticket.Request"), issue));
}

// ---- Answers

void BaseFaqListWindow::Describe(ClassInfo<BaseFaqListWindow>& c) {
    c.Base<Window>();
    FIELDS(c, supportButtonPrefab, scrollView, searchScrollView, contentRoot, searchContentRoot, list, resultPanel,
           askQuestionPanel, resulText, askQuestionButton, minimalZone, maximalZone);
}

void BaseFaqListWindow::Open() {
    Window::Open();
    isMinimizeState = false;
    SearchText("");
}

void BaseFaqListWindow::ShowList(std::vector<Entry> entries) {
    const Action<const std::string&> select(this, [this](const std::string& id) { ElementSelectEvent.Raise(id); });
    // Taken before the entries are moved into the fill function, which leaves the vector without
    // them.
    const size_t count = entries.size();
    const auto fill = [select, entries = std::move(entries)](SupportButton& row, size_t index) {
        row.SetData(entries[index].id, select);
        row.SetTitle(entries[index].title, entries[index].icon);
    };
    supportButtonsPool.Show(*this, supportButtonPrefab, *contentRoot, count, fill);
    scrollView->SetVerticalPosition(1);
}

void BaseFaqListWindow::SetQuestions(const std::vector<Shared<Question>>& all) { questions = all; }

std::vector<Shared<Question>> BaseFaqListWindow::Find(const std::vector<Shared<Question>>& all,
                                                      const std::string& text) {
    std::vector<server::Findable> texts;
    // One text per question in the same order, since the indexes that come back are used on the
    // questions themselves.
    for (const Shared<Question>& question : all) texts.push_back({question->title, question->keywords});
    std::vector<Shared<Question>> found;
    const std::string little = server::Said(LocalizationManager::LanguageCode(), "finch", "little");
    for (const size_t index : server::Search(texts, text, little)) found.push_back(all[index]);
    return found;
}

void BaseFaqListWindow::SearchText(const std::string& text) {
    // Blank input, spaces included, counts as not searching and brings the list back. Otherwise
    // either the results or the offer to ask is shown. OnFrame picks the scroll view it watches by
    // whether the result panel is active.
    const bool isSearching = !engine::Trim(text).empty();
    list->SetActive(!isSearching);
    const std::vector<Shared<Question>> found = isSearching ? Find(questions, text) : std::vector<Shared<Question>>();
    resultPanel->SetActive(!found.empty());
    askQuestionPanel->SetActive(isSearching && found.empty());
    if (found.empty()) return;
    resulText->SetText(
        engine::Format(DeskText(found.size() == 1 ? "Support.Coincidence" : "Support.Coincidences"), found.size()));
    const Action<const std::string&> select(this,
                                            [this](const std::string& id) { SearchElementSelectEvent.Raise(id); });
    const auto fill = [select, found](SupportButton& row, size_t index) {
        row.SetData(found[index]->id, select);
        row.SetTitle(found[index]->title, {});
    };
    // Stops the growth of the previous results first, so fast typing doesn't mix rows of two
    // searches.
    buttonsPool.Show(*this, supportButtonPrefab, *searchContentRoot, found.size(), fill);
    searchScrollView->SetVerticalPosition(1);
}

// Nothing moves away below a finger. What the list gains at its top it is moved up by, so that its rows stay where they
// are.
void BaseFaqListWindow::OnFrame() {
    const Ref<engine::ScrollRect> scroll = resultPanel->IsActiveSelf() ? searchScrollView : Scroll();
    if (!scroll || !scroll->IsActive() || !engine::Input::Touches().empty()) return;
    engine::RectTransform& content = *scroll->Content();
    const float y = content.AnchoredPosition().y;
    // Two thresholds keep the header from flickering. With 12 and 130, it shrinks at 131, stays
    // small while one scrolls back to 60, and opens again at 11. The gap has to be wider than the
    // shift made below, or that shift alone would flip the state back.
    const bool isMinimized = isMinimizeState ? y >= minimalZone : y > maximalZone;
    // A view of 600 needs content of at least 730 to shrink the header. A shorter list gets past
    // 130 just by being pulled beyond its end.
    if (isMinimized == isMinimizeState ||
        (isMinimized && content.Height() < scroll->Transform().Height() + maximalZone))
        return;
    isMinimizeState = isMinimized;
    // The listener moves the view during Raise, so its top edge is noted before and compared
    // after, both in the view's own units. If the top rises by 40, a position of 150 becomes 110
    // and the rows stay put on the screen; when the header grows again the difference is negative
    // and the position increases. Zero is the lower limit, so no gap opens above the first row.
    const float top = scroll->Transform().WorldCorners()[1].y;
    ScrollChangeStateEvent.Raise(isMinimized);
    const float moved = scroll->Transform().ToLocal({0, scroll->Transform().WorldCorners()[1].y, 0}).y -
                        scroll->Transform().ToLocal({0, top, 0}).y;
    content.SetAnchoredPosition({content.AnchoredPosition().x, std::max(0.f, y - moved)});
}

void FaqListWindow::Describe(ClassInfo<FaqListWindow>& c) {
    c.Base<BaseFaqListWindow>();
    FIELDS(c, icons);
}

void FaqListWindow::SetTopics(const std::vector<Topic>& topics) {
    std::vector<Entry> entries;
    // Icons belong to topics by position. With 3 icons and 5 topics, the last two rows get an
    // empty picture, which SetTitle hides.
    for (size_t i = 0; i < topics.size(); ++i)
        entries.push_back({topics[i].Id, topics[i].title, i < icons.size() ? icons[i] : Ref<engine::Sprite>()});
    ShowList(std::move(entries));
}

void TopicWindow::SetTopic(const Topic& topic) {
    std::vector<Entry> entries;
    // The ids are those of questions, so a listener can't look them up among the topics.
    for (const Shared<Question>& question : topic.questions) entries.push_back({question->id, question->title, {}});
    ShowList(std::move(entries));
}

// ---- Letters

void TicketsListWindow::Describe(ClassInfo<TicketsListWindow>& c) {
    c.Base<Window>();
    FIELDS(c, supportButtonPrefab, scrollView, contentRoot, empty, createNewTicket, refreshDataTime);
}

void TicketsListWindow::Open() {
    Window::Open();
    nextRefresh = Clock::UnscaledNow() + refreshDataTime;
}

void TicketsListWindow::OnFrame() {
    if (Clock::UnscaledNow() < nextRefresh) return;
    // Counted from now, not from the time that was due, so a long pause brings one refresh and no
    // burst. With 20 seconds, opening at 100 makes it due at 120; if the next frame comes at 175,
    // it fires once and then waits until 195.
    nextRefresh = Clock::UnscaledNow() + refreshDataTime;
    RefreshDataEvent.Raise();
}

void TicketsListWindow::SetTickets(const Shared<EmojiService>& emoji, const std::vector<Ticket>& tickets,
                                   bool isSaveNormalizePosition) {
    const Action<const std::string&> select(this, [this](const std::string& id) { ElementSelectEvent.Raise(id); });
    const auto fill = [select, emoji, tickets](TicketButton& row, size_t index) {
        row.SetData(tickets[index].id, select);
        row.SetTicket(emoji, tickets[index]);
    };
    rows.Show(*this, supportButtonPrefab, *contentRoot, tickets.size(), fill);
    empty->SetActive(tickets.empty());
    // A refresh can ask to keep the reader's place; otherwise the list starts at its top.
    if (!isSaveNormalizePosition) scrollView->SetVerticalPosition(1);
}

} // namespace QuillonSDK
