/*
 * Declares the help desk's windows: small boards for waiting, notices, a confirmation and
 * pictures, and full pages for an answer, a ticket's letters and the form for a new ticket. The
 * pages get their content through calls such as SetData and report back through events, so
 * requests and changes of page stay with whoever listens. For TicketWindow and TicketFormWindow
 * those listeners are TicketState and TicketFormState. The boards turn Escape into a click on one
 * of their own buttons, so key and tap share one path; the pages declare no Escape handling of
 * their own.
 */
#pragma once
#include "engine/ui/dropdown.h"
#include "sdk/overlays/support/support_lists.h"

// The help desk's other pages, and the small boards that lie over them.
namespace QuillonSDK {

// ---- Boards

// The snail is on her way. Whoever doesn't want to wait closes it.
class FaqLoadingWindow : public Window {
public:
    static void Describe(ClassInfo<FaqLoadingWindow>& c);
    // Hands out the button's own click event, not a copy, so a listener added here also hears of
    // an Escape, which OnEscape passes on as a click.
    Event<>& CancelEvent() const { return closeButton->onClick; }
    void OnEscape() override { closeButton->Click(); }

private:
    Ref<engine::Button> closeButton;
};

// What went wrong, in words of its own for what happens often.
class NotificationWindow : public Window {
public:
    static void Describe(ClassInfo<NotificationWindow>& c);
    void SetData(int code, const std::string& message);
    // Adds to the actions already waiting and replaces none of them. The action is moved in, so
    // the caller's copy is used up.
    void Ask(Action<> closed) { onClosed.Add(std::move(closed)); }
    void OnEscape() override { closeButton->Click(); }
    void OnCreated() override;
    void OnDisabled() override;

private:
    Ref<engine::Text> text;
    Ref<engine::Button> closeButton;
    Event<> onClosed;
};

// Before the very first letter.
class TicketConfirmWindow : public Window {
public:
    static void Describe(ClassInfo<TicketConfirmWindow>& c);
    Event<>& CreateTicketClickEvent() const { return createNewTicketButton->onClick; }
    // Escape presses cancel, never create, so leaving by key can't begin a ticket.
    void OnEscape() override { cancelButton->Click(); }
    void OnCreated() override;

private:
    Ref<engine::Button> createNewTicketButton, cancelButton, closeButton;
};

// ---- Pictures

// Several pictures side by side, with a mark for each. One swipes from one to the next.
class ImagesScrollHelper : public Component {
public:
    static void Describe(ClassInfo<ImagesScrollHelper>& c);
    void SetData(const std::vector<Shared<engine::Texture>>& sprites);
    void OnFrame() override;

private:
    Ref<engine::RawImage> imagePrefab;
    Ref<engine::Image> togglePrefab;
    Ref<engine::ScrollRect> scrollView;
    Ref<SceneObject> imageRoot, toggleRoot;
    std::vector<Shared<engine::Texture>> textures; // as long as they are shown
    std::vector<Ref<engine::Image>> toggles;
};

class ImageWindow : public Window {
public:
    static void Describe(ClassInfo<ImageWindow>& c);
    // The window keeps no pictures of its own; the pager holds the shared textures, which keeps
    // them alive while they are on show.
    void SetSprites(const std::vector<Shared<engine::Texture>>& sprites) { pager->SetData(sprites); }
    void OnEscape() override { closeButton->Click(); }
    void OnCreated() override;

private:
    Ref<ImagesScrollHelper> pager;
    Ref<engine::Button> closeButton;
};

// ---- An answer

using ImagesByUrl = std::map<std::string, Shared<engine::Texture>>;

class QuestionWindow : public BaseFaqListWindow {
public:
    static void Describe(ClassInfo<QuestionWindow>& c);
    // The pictures come as finished textures, keyed by their URL, so they must have been loaded
    // before this is called.
    void SetQuestion(const Shared<EmojiService>& emoji, const Shared<Question>& question, const ImagesByUrl& images);
    void SearchText(const std::string& text) override;
    void LikeClick();
    void DislickeClick();
    Event<bool> EvaluateQuestionEvent;
    Event<std::string> LinkClickEvent; // another answer
    Event<std::vector<Shared<engine::Texture>>> OpenImageEvent;
    Event<>& CreateNewTicketEvent() const { return createTicketButton->onClick; }

protected:
    // Gives the base class the scroll view of this page, since the base can't know which one a
    // derived window uses.
    Ref<engine::ScrollRect> Scroll() const override { return questionScroll; }

private:
    void CreateArticles(const ImagesByUrl& images);
    void CreateTextElement(std::string text);
    void CreateImageElement(const Article& article, const ImagesByUrl& images);
    void SwitchLikeState(bool isLike);
    void ShowWaysOn();

    Ref<engine::Text> topicTitle, title;
    Ref<SceneObject> rateRoot, articleRoot;
    Ref<engine::ClipPlayer> rateAnimation;
    Ref<engine::Button> createTicketButton;
    Ref<engine::ScrollRect> questionScroll;
    Ref<ActionTextHelper> textPrefab;
    Ref<ImagesScrollHelper> imagesPrefab;
    Shared<EmojiService> emojiService;
    Shared<Question> question;
    std::vector<Ref<SceneObject>> articlesElements;
    bool isLikeState = true;
};

// ---- Letters

class TicketWindow : public Window {
public:
    static void Describe(ClassInfo<TicketWindow>& c);
    // Takes the letters by value, because this list lives apart from the one in TicketState.
    // TicketState calls it when the page opens and again whenever Refresh finds something new.
    void SetData(const Shared<EmojiService>& emoji, std::vector<Message> messages, const Ticket& ticket);
    // May hold more than TicketState's own list, namely notes just written here. Refresh relies on
    // that: it compares the server's count with this list, but the last id with its own.
    const std::vector<Message>& Messages() const { return messages; }
    // The note didn't get out: it goes, and its text is there to be sent again.
    void TakeBack(const std::string& id, const std::string& text);
    void SetText(const std::string& text) { message->SetText(text); }
    const std::string& Text() const { return message->Text(); }
    void PostMessageButtonClick();
    void RateClick(int stars);
    void SendRate();
    // The id travels with the text so that a failed note can be named again: TicketState hands
    // both back to TakeBack.
    Event<std::string, std::string> PostMessageButtonClickEvent; // the note's id here, and its text
    // RateClick takes an int, but this passes a uint8_t, so a rating has to lie between 0 and 255
    // to arrive unchanged.
    Event<uint8_t> RateEvent;
    // Only a request. TicketState::Refresh asks the server and calls SetData if the answer
    // differs, but drops that answer while a note is still on its way.
    Event<> RefreshDataEvent;

    void Open() override;
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void ShowMessages();
    void ShowRating(bool isAsked);

    Ref<MessageButton> messagePrefab;
    Ref<engine::ScrollRect> scrollView;
    Ref<SceneObject> contentRoot, rateRoot, thanksRoot, chat;
    Ref<engine::RectTransform> bottomRoot;
    Ref<InputFieldManager> message;
    Ref<engine::Button> sendMessageButton, sendRateButton;
    std::vector<Ref<SceneObject>> fillStarsIcons;
    float bottomRootMinHeight = 86, bottomRootMaxHeight = 190, messageSpace = 40, refreshDataTime = 10;

    Shared<EmojiService> emojiService;
    std::vector<Message> messages;
    GrowingList<MessageButton> rows;
    int idCount = 0, tempRate = 0;
    double nextRefresh = 0;
};

class TicketFormWindow : public Window {
public:
    static void Describe(ClassInfo<TicketFormWindow>& c);
    void SetData(const Shared<EmojiService>& emoji, const std::string& faqId);
    // TicketFormState calls this with false after success and after failure alike; a way out that
    // forgot it would leave the form covered.
    void SetActiveFakeTexts(bool active);
    // It was sent: the next one begins empty.
    void ClearFields();
    TicketData GetTicketRequestData() const;
    // Carries the whole filled-in data, so the listener needn't read the fields, which ClearFields
    // may have emptied by the time an answer comes.
    Event<TicketData> CreateTicketButtonClickEvent;
    Event<>& CancelButtonClickEvent() const { return cancelButton->onClick; }

    // Static, like the check for the address, so both depend on nothing but the string they are
    // given.
    static bool IsNameValid(const std::string& name);
    static bool IsEmailValid(const std::string& email); // or left out
    void Open() override;
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowErrors(bool alsoMessage);

    Ref<engine::Dropdown> type;
    Ref<InputFieldManager> nameField, email, message;
    Ref<SceneObject> nameError, emailError, messageError;
    Ref<engine::Button> createTicketButton, cancelButton;
    Ref<engine::ScrollRect> scrollView;
    std::string faqId;
    Ref<InputFieldManager> focusedObject;
};

} // namespace QuillonSDK
