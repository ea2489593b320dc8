#pragma once
#include "engine/animation/clip_player.h"
#include "engine/ui/scroll_rect.h"
#include "sdk/overlays/framework/window.h"
#include "sdk/overlays/support/text_manager.h"
#include "sdk/support/support_records.h"

// The help desk's lists, their rows, and the headers above them.
namespace QuillonSDK {

// Whether more than a page lies between what is read and the end at which a list grows.
bool IsFarFromEnd(const SceneObject& content, bool atTop);

// Rows that are used again and again. A long list grows over some frames, and only as far as one scrolls, so that none
// of them takes long.
template <class Row> class GrowingList {
public:
    using Fill = std::function<void(Row& row, size_t index)>;
    static constexpr size_t AtOnce = 8, AFrame = 3;

    // `fromEnd`: the last one comes first, for lists that stand on their end.
    void Show(Component& host, const Ref<Row>& prefab, SceneObject& content, size_t count, Fill fill,
              bool fromEnd = false) {
        growth.Stop();
        for (size_t i = std::min(count, AtOnce); i < rows.size(); ++i) rows[i]->Object().SetActive(false);
        growth = host.StartRoutine(Grow(prefab, &content, count, std::move(fill), fromEnd));
    }
    const std::vector<Ref<Row>>& Rows() const { return rows; }

private:
    Routine Grow(Ref<Row> prefab, Ref<SceneObject> content, size_t count, Fill fill, bool fromEnd) {
        for (size_t i = 0; i < count; ++i) {
            if (i >= AtOnce && i % AFrame == 0) do
                    co_await NextFrame();
                while (IsFarFromEnd(*content, fromEnd));
            if (i == rows.size()) rows.push_back(Clone(*prefab, content.Get()));
            SceneObject& row = rows[i]->Object();
            row.SetActive(true);
            if (fromEnd)
                row.SetFirstSibling();
            else
                row.SetLastSibling();
            fill(*rows[i], fromEnd ? count - 1 - i : i);
        }
    }

    std::vector<Ref<Row>> rows;
    RoutineHandle growth;
};

// ---- Rows

// "Today 17:05", "Yesterday 09:30", "2 December, 17:05"
std::string GetDateText(uint64_t milliseconds);

// Something to choose, by its id.
class SupportRow : public Component {
public:
    static void Describe(ClassInfo<SupportRow>& c);
    void SetData(std::string id, Action<const std::string&> onClick);
    void OnCreated() override;

private:
    std::string id;
    Action<const std::string&> onClick;
};

// A topic, a question, or one that was found.
class SupportButton : public SupportRow {
public:
    static void Describe(ClassInfo<SupportButton>& c);
    void SetTitle(const std::string& title, const Ref<engine::Sprite>& icon);

private:
    Ref<engine::Text> text;
    Ref<engine::Image> icon;
};

class TicketButton : public SupportRow {
public:
    static void Describe(ClassInfo<TicketButton>& c);
    void SetTicket(const Shared<EmojiService>& emoji, const Ticket& ticket);

private:
    Ref<TextManager> title, lastMessage;
    Ref<engine::Text> number, date, unreadCount;
    Ref<SceneObject> unreadIcon;
};

// What somebody wrote in a letter: the player on the right, all others on the left.
class MessageButton : public Component {
public:
    static void Describe(ClassInfo<MessageButton>& c);
    void SetMessage(const Shared<EmojiService>& emoji, const Message& message);

private:
    Ref<engine::Text> author, date;
    Ref<TextManager> message;
    Ref<SceneObject> agentMask, rateRoot;
    std::vector<Ref<SceneObject>> fillStarsIcons;
    Ref<engine::Image> note;
    Ref<engine::Sprite> leftNote, rightNote;
    engine::Border leftPadding, rightPadding;
};

// ---- Headers

class BaseSupportHeaderWindow : public Window {
public:
    static void Describe(ClassInfo<BaseSupportHeaderWindow>& c);
    virtual float Height() const { return height; } // where the page begins
    // What the back button and the back key do.
    virtual void BackButtonClick() { BackButtonClickEvent.Raise(); }
    Event<> BackButtonClickEvent;
    Event<>& QuitButtonClickEvent() const { return quitButton->onClick; }
    void OnCreated() override;

protected:
    float height = 106;

private:
    Ref<engine::Button> backButton, quitButton;
};

// With a search, and the way to one's letters.
class FaqHeaderWindow : public BaseSupportHeaderWindow {
public:
    static void Describe(ClassInfo<FaqHeaderWindow>& c);
    void SetData(const Shared<EmojiService>& emoji, const std::string& title, int ticketsCount);
    // While one reads, the search makes room.
    void SwitchAnimationState(bool isScrollState);
    void DisableFakeText() { searcher->SetActiveFakeText(false); }
    float Height() const override { return isScrolled ? scrolledHeight : height; }
    // First it only empties the search.
    void BackButtonClick() override;
    Event<>& TicketsClickEvent() const { return ticketsButton->onClick; }
    Event<std::string>& SearcherTextChangeEvent() const { return searcher->onValueChangedEvent; }
    void Open() override;

private:
    Ref<engine::Text> title, messagesUnreadCount;
    Ref<engine::Button> ticketsButton;
    Ref<SceneObject> messagesUnread;
    Ref<InputFieldManager> searcher;
    Ref<engine::ClipPlayer> search; // moves it
    float scrolledHeight = 106;
    bool isScrolled = false;
};

class TicketHeaderWindow : public BaseSupportHeaderWindow {
public:
    static void Describe(ClassInfo<TicketHeaderWindow>& c);
    void SetData(const Shared<EmojiService>& emoji, const std::string& subject, int issue);

private:
    Ref<TextManager> title;
    Ref<engine::Text> number;
};

// ---- Pages

// A list of answers, in whose place others stand while one searches.
class BaseFaqListWindow : public Window {
public:
    static void Describe(ClassInfo<BaseFaqListWindow>& c);
    // All of them, in the order in which they are found.
    void SetQuestions(const std::vector<Shared<Question>>& all);
    virtual void SearchText(const std::string& text);
    Event<std::string> ElementSelectEvent, SearchElementSelectEvent; // by their ids
    Event<bool> ScrollChangeStateEvent;                              // whether one reads further down
    Event<>& AskQuestionEvent() const { return askQuestionButton->onClick; }
    // Those whose title or search words hold all that was typed.
    static std::vector<Shared<Question>> Find(const std::vector<Shared<Question>>& all, const std::string& text);

    void Open() override;
    void OnFrame() override;

protected:
    virtual Ref<engine::ScrollRect> Scroll() const { return scrollView; }
    struct Entry {
        std::string id, title;
        Ref<engine::Sprite> icon;
    };
    void ShowList(std::vector<Entry> entries);
    Ref<engine::Button> askQuestionButton;
    Ref<SceneObject> list; // active unless one searches

private:
    Ref<SupportButton> supportButtonPrefab;
    Ref<engine::ScrollRect> scrollView, searchScrollView;
    Ref<SceneObject> contentRoot, searchContentRoot, resultPanel, askQuestionPanel;
    Ref<engine::Text> resulText;
    float minimalZone = 12, maximalZone = 130; // how far one has to scroll, back and forth

    GrowingList<SupportButton> supportButtonsPool, buttonsPool; // the list's, and what was found
    std::vector<Shared<Question>> questions;
    bool isMinimizeState = false;
};

class FaqListWindow : public BaseFaqListWindow {
public:
    static void Describe(ClassInfo<FaqListWindow>& c);
    void SetTopics(const std::vector<Topic>& topics);

private:
    std::vector<Ref<engine::Sprite>> icons; // of the topics, in their order
};

class TopicWindow : public BaseFaqListWindow {
public:
    void SetTopic(const Topic& topic);
};

class TicketsListWindow : public Window {
public:
    static void Describe(ClassInfo<TicketsListWindow>& c);
    void SetTickets(const Shared<EmojiService>& emoji, const std::vector<Ticket>& tickets,
                    bool isSaveNormalizePosition);
    Event<std::string> ElementSelectEvent;
    Event<> RefreshDataEvent; // now and then, since an answer may have come
    Event<>& CreateTicketEvent() const { return createNewTicket->onClick; }
    void Open() override;
    void OnFrame() override;

private:
    Ref<TicketButton> supportButtonPrefab;
    Ref<engine::ScrollRect> scrollView;
    Ref<SceneObject> contentRoot, empty;
    Ref<engine::Button> createNewTicket;
    float refreshDataTime = 20; // seconds
    double nextRefresh = 0;
    GrowingList<TicketButton> rows;
};

} // namespace QuillonSDK
