/*
 * Fills the desk's windows and turns what the player does in them into events, which carry the
 * data and leave the sending to whoever listens. SetData or SetQuestion puts the content in, and
 * small helpers such as ShowWaysOn, ShowRating and ShowErrors then decide which parts are visible.
 * That visibility is partly used as state: the form reads its error marks to decide whether it may
 * be sent, and the letter's layout reads which rows are active. Work that depends on time, focus
 * or text height is done in the frame methods.
 */
#include "sdk/overlays/support/support_windows.h"

#include "data/device/app_utils.h"
#include "data/time/date_time_utils.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/text/regex.h"
#include "engine/text/unicode.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/support/support_server.h"

namespace QuillonSDK {

using engine::RectTransform;
using Textures = std::vector<Shared<engine::Texture>>;

static std::string WordsOfDesk(const std::string& key) {
    return LocalizationManager::GetText(key, SupportConstants::SUPPORT_SHEET);
}

// ---- Boards

void FaqLoadingWindow::Describe(ClassInfo<FaqLoadingWindow>& c) {
    c.Base<Window>();
    FIELDS(c, closeButton);
}

void NotificationWindow::Describe(ClassInfo<NotificationWindow>& c) {
    c.Base<Window>();
    FIELDS(c, text, closeButton);
}

void NotificationWindow::OnCreated() {
    closeButton->onClick.Add(this, [this] {
        Close();
        // RaiseOnce lets this and OnDisabled both report the closing, while the listener hears of
        // it a single time.
        onClosed.RaiseOnce();
    });
}

void NotificationWindow::OnDisabled() {
    Window::OnDisabled();
    // Covers a window that is closed by other means than its button. If the object itself is going
    // away, nobody is called.
    if (Object().IsPresent()) onClosed.RaiseOnce();
}

void NotificationWindow::SetData(int code, const std::string& message) {
    std::string words = message;
    // Code 0 means that no HTTP status came, and the message only decides between the timeout text
    // and the one for no connection. 404 becomes "[404] " and the 4xx text, 503 the same with the
    // 5xx text. Any other code keeps its own message.
    if (code == 0)
        words = WordsOfDesk(message.find("Request timeout") != message.npos ? "Support.TicketForm.RequestTimeout"
                                                                            : "Support.TicketForm.NoInternet");
    else if (code >= 400 && code < 600)
        words = engine::Format("[{0}] {1}", code,
                               WordsOfDesk(code < 500 ? "Support.TicketForm.4xx" : "Support.TicketForm.5xx"));
    // The window never stays blank: a code outside those ranges with an empty message, or a
    // missing translation, falls back to this text.
    if (words.empty()) words = WordsOfDesk("Support.TicketForm.4xx");
    QuillonDebug::LogWarning(SupportConstants::LOG_TYPE, [&] { return engine::Format("code: {0}, {1}", code, words); });
    text->SetText(words);
}

void TicketConfirmWindow::Describe(ClassInfo<TicketConfirmWindow>& c) {
    c.Base<Window>();
    FIELDS(c, createNewTicketButton, cancelButton, closeButton);
}

void TicketConfirmWindow::OnCreated() {
    for (const Ref<engine::Button>& button : {createNewTicketButton, cancelButton, closeButton})
        button->onClick.Add(this, &TicketConfirmWindow::Close);
}

// ---- Pictures

void ImagesScrollHelper::Describe(ClassInfo<ImagesScrollHelper>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, imagePrefab, togglePrefab, scrollView, imageRoot, toggleRoot);
}

void ImagesScrollHelper::SetData(const Textures& sprites) {
    // The images below get bare pointers, so this copy keeps the textures alive as long as they
    // are shown.
    textures = sprites;
    // The prefab may lie under the same root and must survive, as the new images are cloned from
    // it.
    for (SceneObject* old : imageRoot->Children())
        if (old != &imagePrefab->Object()) old->Destroy();
    for (const Ref<engine::Image>& old : toggles) old->Object().Destroy();
    toggles.clear();
    const Vector2 room = scrollView->Transform().Size();
    for (const Shared<engine::Texture>& texture : textures) {
        const Ref<engine::RawImage> image = Clone(*imagePrefab, imageRoot.Get());
        image->Object().SetActive(true);
        image->SetTexture(texture.get());
        const float width = float(texture->Width()), height = float(texture->Height());
        // The smaller ratio makes the whole picture fit with its proportions kept. In a room of
        // 600 by 400, a picture of 1200 by 400 gets min(0.5, 1) and is shown at 600 by 200.
        const float scale = std::min(room.x / width, room.y / height);
        image->Transform().SetSizeDelta({width * scale, height * scale});
        // A single picture gets no toggle, and an empty toggle list is what makes OnFrame do
        // nothing.
        if (textures.size() < 2) break;
        toggles.push_back(Clone(*togglePrefab, toggleRoot.Get()));
        toggles.back()->Object().SetActive(true);
    }
}

// Without a finger it comes to rest on the nearest picture.
void ImagesScrollHelper::OnFrame() {
    if (toggles.empty()) return;
    // Toggles exist only for two pictures or more, so `last` is at least 1 and the division below
    // is sound. With three pictures a position of 0.6 gives 1.2, nearest to picture 1.
    const float last = float(toggles.size() - 1), at = scrollView->NormalizedPosition().x * last;
    // Scrolled beyond either end, the position still counts as the first or last picture.
    const float nearest = std::round(std::clamp(at, 0.f, last));
    for (size_t i = 0; i < toggles.size(); ++i)
        toggles[i]->SetColor(Color::Hex(float(i) == nearest ? 0xf39a2b : 0xd9bd86));
    if (!engine::Input::Touches().empty() || std::abs(at - nearest) < 0.001f) return;
    // Covers a share of the remaining way in each frame, about 0.23 at 60 frames a second: from
    // 1.2 towards 1 it moves to about 1.15. The limit of 1 keeps a long frame from overshooting.
    scrollView->SetHorizontalPosition((at + (nearest - at) * std::min(1.f, Clock::UnscaledDelta() * 14)) / last);
}

void ImageWindow::Describe(ClassInfo<ImageWindow>& c) {
    c.Base<Window>();
    FIELDS(c, pager, closeButton);
}

void ImageWindow::OnCreated() { closeButton->onClick.Add(this, &ImageWindow::Close); }

// ---- An answer

void QuestionWindow::Describe(ClassInfo<QuestionWindow>& c) {
    c.Base<BaseFaqListWindow>();
    FIELDS(c, topicTitle, title, rateRoot, articleRoot, rateAnimation, createTicketButton, questionScroll, textPrefab,
           imagesPrefab);
    METHODS(c, LikeClick, DislickeClick);
}

void QuestionWindow::SetQuestion(const Shared<EmojiService>& emoji, const Shared<Question>& shown,
                                 const ImagesByUrl& images) {
    emojiService = emoji;
    question = shown;
    topicTitle->SetText(question->TopicTitle);
    title->SetText(question->title);
    for (const Ref<SceneObject>& element : articlesElements) element->DestroyNow();
    articlesElements.clear();
    CreateArticles(images);
    ShowWaysOn();
    // The flag must agree with the animation set on the next line, because SwitchLikeState plays
    // only on a change.
    isLikeState = true;
    rateAnimation->Show("ShowLike", 1);
    questionScroll->SetVerticalPosition(1);
}

void QuestionWindow::CreateArticles(const ImagesByUrl& images) {
    // The elements are made in the article's order. A numbered list starts at "1. ", other lists
    // have "- " before each entry, and each entry is a text element of its own, so links work
    // there too.
    for (const Article& article : question->article) {
        if (article.type == ArticleType::Text) CreateTextElement(article.text);
        if (article.type == ArticleType::Image) CreateImageElement(article, images);
        if (article.type == ArticleType::List)
            for (size_t i = 0; i < article.list.size(); ++i)
                CreateTextElement((article.listType == ListType::Number ? std::to_string(i + 1) + ". " : "- ") +
                                  article.list[i]);
    }
}

// <a href="keys">words</a> leads to that answer, or to a page.
void QuestionWindow::CreateTextElement(std::string text) {
    static const engine::Regex link("<a href=\"([^\"]*)\">(.*?)</a>");
    std::vector<Action<>> actions;
    // Each link leaves its words in brackets and one action: `See <a href="12">this</a>` becomes
    // "See [this]", with an action that raises LinkClickEvent with "12".
    text = link.Replace(text, [&](const engine::Regex::Match& match) {
        const std::string target(match.groups[1]);
        // Only a target with one of these beginnings is opened as a page; anything else is passed
        // on as the key of an answer.
        const bool isPage = target.starts_with("https://") || target.starts_with("http://");
        actions.push_back(isPage ? Action<>([target] { AppUtils::OpenLinkInNewTab(target); })
                                 : Action<>(this, [this, target] { LinkClickEvent.Raise(target); }));
        return engine::Format("[{0}]", match.groups[2]);
    });
    const Ref<ActionTextHelper> element = Clone(*textPrefab, articleRoot.Get());
    element->Object().SetActive(true);
    element->SetData(emojiService, std::move(actions), text);
    articlesElements.push_back(&element->Object());
}

void QuestionWindow::CreateImageElement(const Article& article, const ImagesByUrl& images) {
    Textures shown;
    // Pictures that are not in the map are left out, and if none is found the article gets no
    // picture element at all.
    for (const std::string& url : article.images)
        if (const auto found = images.find(url); found != images.end()) shown.push_back(found->second);
    if (shown.empty()) return;
    const Ref<ImagesScrollHelper> element = Clone(*imagesPrefab, articleRoot.Get());
    element->Object().SetActive(true);
    element->SetData(shown);
    element->Get<engine::Button>()->onClick.Add(this, [this, shown] { OpenImageEvent.Raise(shown); });
    articlesElements.push_back(&element->Object());
}

void QuestionWindow::SearchText(const std::string& text) {
    BaseFaqListWindow::SearchText(text);
    // Comes after the base's search, because it looks at whether the list is active.
    ShowWaysOn();
}

// Whether this answer helped is asked once, and only while it is seen. Else one may write.
void QuestionWindow::ShowWaysOn() {
    // The rating and the button for writing exclude each other. Before the first SetQuestion there
    // is no question, so the button is shown.
    const bool isAsked = question && !question->IsHelpful && list->IsActiveSelf();
    rateRoot->SetActive(isAsked);
    askQuestionButton->Object().SetActive(!isAsked);
}

void QuestionWindow::SwitchLikeState(bool isLike) {
    if (std::exchange(isLikeState, isLike) != isLike) rateAnimation->Play(isLike ? "ShowLike" : "ShowDislike");
}

void QuestionWindow::LikeClick() {
    // Set before ShowWaysOn, which reads it to take the rating away.
    question->IsHelpful = true;
    ShowWaysOn();
    EvaluateQuestionEvent.Raise(true);
}

// Leads on to a letter.
void QuestionWindow::DislickeClick() {
    SwitchLikeState(false);
    question->IsHelpful = false;
    EvaluateQuestionEvent.Raise(false);
}

// ---- A letter and its answers

void TicketWindow::Describe(ClassInfo<TicketWindow>& c) {
    c.Base<Window>();
    FIELDS(c, messagePrefab, scrollView, contentRoot, rateRoot, thanksRoot, chat, bottomRoot, message,
           sendMessageButton, sendRateButton, fillStarsIcons, bottomRootMinHeight, bottomRootMaxHeight, messageSpace,
           refreshDataTime);
    METHODS(c, PostMessageButtonClick, RateClick, SendRate);
}

void TicketWindow::OnCreated() {
    message->onValueChangedEvent.Add(
        this, [this](const std::string& text) { sendMessageButton->SetInteractable(!text.empty()); });
}

void TicketWindow::Open() {
    Window::Open();
    thanksRoot->SetActive(false);
    message->SetActiveFakeText(false);
    message->Clear();
    sendMessageButton->SetInteractable(false);
    // The first refresh comes a full interval after opening, not in the first frame.
    nextRefresh = Clock::UnscaledNow() + refreshDataTime;
}

void TicketWindow::SetData(const Shared<EmojiService>& emoji, std::vector<Message> shown, const Ticket& ticket) {
    emojiService = emoji;
    messages = std::move(shown);
    message->SetData(emoji);
    // Writing and rating are decided apart. A solved letter without a rating offers both, a closed
    // one only the rating, and a closed one that was rated neither.
    bottomRoot->Object().SetActive(ticket.status != TicketStatus::Closed);
    const bool isSolved = ticket.status == TicketStatus::Solved || ticket.status == TicketStatus::Closed;
    ShowRating(isSolved && !ticket.rating);
    ShowMessages();
}

void TicketWindow::ShowMessages() {
    rows.Show(
        *this, messagePrefab, *contentRoot, messages.size(),
        [this](MessageButton& row, size_t index) { row.SetMessage(emojiService, messages.at(index)); }, true);
    // 0 is the lower end, where the last note stands.
    scrollView->SetVerticalPosition(0);
}

void TicketWindow::ShowRating(bool isAsked) {
    rateRoot->SetActive(isAsked);
    sendRateButton->SetInteractable(false);
    // SendRate refuses a rate of 0, so nothing can be sent until a star is chosen anew.
    tempRate = 0;
    for (const Ref<SceneObject>& star : fillStarsIcons) star->SetActive(false);
}

void TicketWindow::PostMessageButtonClick() {
    const std::string text = message->Text();
    // The send button only checks that the field isn't empty; text of nothing but spaces and line
    // breaks is stopped here.
    if (text.find_first_not_of(" \n") == text.npos) return;
    // The note is shown before the server knows it, under a name made here: "unknown0", then
    // "unknown1". The listener gets the same id, and TakeBack needs it to remove that note.
    const std::string id = engine::Format("unknown{0}", idCount++);
    messages.push_back(
        {.id = id, .time = uint64_t(DateTimeUtils::GetServerTime()) * 1000, .text = text, .role = MessageRole::User});
    message->Clear();
    thanksRoot->SetActive(false);
    ShowRating(false); // the letter is open again
    ShowMessages();
    PostMessageButtonClickEvent.Raise(id, text);
}

void TicketWindow::TakeBack(const std::string& id, const std::string& text) {
    std::erase_if(messages, [&](const Message& note) { return note.id == id; });
    ShowMessages();
    // What failed to go out is put before anything typed since, on a line of its own, so neither
    // text is lost.
    message->SetText(message->Text().empty() ? text : text + "\n" + message->Text());
}

void TicketWindow::RateClick(int stars) {
    if (stars < 1 || stars > int(fillStarsIcons.size())) return;
    tempRate = stars;
    // Stars count from 1 and icons from 0: a click on 3 lights icons 0, 1 and 2 and puts out the
    // rest.
    for (int i = 0; i < int(fillStarsIcons.size()); ++i) fillStarsIcons[size_t(i)]->SetActive(i < stars);
    sendRateButton->SetInteractable(true);
}

void TicketWindow::SendRate() {
    if (!tempRate) return;
    // Must come before ShowRating, which sets tempRate back to 0.
    RateEvent.Raise(uint8_t(tempRate));
    ShowRating(false);
    thanksRoot->SetActive(true);
}

void TicketWindow::OnFrame() {
    if (Clock::UnscaledNow() < nextRefresh) return;
    // Counted from now rather than from the missed moment, so a long pause is followed by one
    // refresh and not by a row of them.
    nextRefresh = Clock::UnscaledNow() + refreshDataTime;
    RefreshDataEvent.Raise();
}

// The place to write grows with the text, and the notes make room for it.
void TicketWindow::OnLateFrame() {
    const bool isWritable = bottomRoot->Object().IsActiveSelf();
    // With a text height of 50, a space of 20 and limits of 60 and 200, the height is 70. An empty
    // field still gets the minimum, and a long text stops at the maximum.
    const float height = std::clamp(message->TextHeight() + messageSpace, bottomRootMinHeight, bottomRootMaxHeight);
    const float foot = isWritable ? height : 0;
    const float above = rateRoot->IsActiveSelf() || thanksRoot->IsActiveSelf() ? 96.f : 0;
    if (isWritable && bottomRoot->Height() != height) bottomRoot->SetHeight(height);
    for (const Ref<SceneObject>& row : {rateRoot, thanksRoot})
        RectTransform::Of(row.Get())->SetAnchoredPosition({0, foot + 4});
    RectTransform& notes = *RectTransform::Of(chat.Get());
    // Goes on only when the room has changed. Without this check the scroll below would pull the
    // player to the last note in every frame. A height of 70 with the rating shown gives 70 + 96 +
    // 6 = 172.
    if (notes.OffsetMin().y == foot + above + 6) return;
    notes.SetOffsetMin({notes.OffsetMin().x, foot + above + 6});
    scrollView->SetVerticalPosition(0);
}

// ---- A new letter

void TicketFormWindow::Describe(ClassInfo<TicketFormWindow>& c) {
    c.Base<Window>();
    FIELDS(c, type, nameField, email, message, nameError, emailError, messageError, createTicketButton, cancelButton,
           scrollView);
}

bool TicketFormWindow::IsNameValid(const std::string& name) {
    // Reads whole characters, not bytes. Those above 0xffff, as many emoji are, or counted as
    // other symbols make the name invalid; an empty name passes.
    for (std::string_view rest = name; !rest.empty();)
        if (const char32_t c = engine::TakeCharacter(rest); c > 0xffff || engine::IsOtherSymbol(c)) return false;
    return true;
}

bool TicketFormWindow::IsEmailValid(const std::string& text) {
    static const engine::Regex valid("^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\\.[a-zA-Z]{2,}$");
    return text.empty() || valid.Matches(text);
}

void TicketFormWindow::OnCreated() {
    for (const Ref<InputFieldManager>& field : {nameField, email, message})
        field->onValueChangedEvent.Add(this, [this](const std::string&) { ShowErrors(false); });
    createTicketButton->onClick.Add(this, [this] {
        // The marks are brought up to date first, because the next line takes them as the result
        // of the check.
        ShowErrors(true);
        if (nameError->IsActiveSelf() || emailError->IsActiveSelf() || messageError->IsActiveSelf()) return;
        const TicketData data = GetTicketRequestData();
        SetActiveFakeTexts(true);
        CreateTicketButtonClickEvent.Raise(data);
    });
}

void TicketFormWindow::ShowErrors(bool alsoMessage) {
    nameError->SetActive(!IsNameValid(nameField->Text()));
    // While the player is still typing an address it isn't called wrong; the mark comes when he
    // leaves the field or tries to send.
    emailError->SetActive(!IsEmailValid(email->Text()) && (alsoMessage || !email->IsFocused()));
    const bool isEmpty = message->Text().find_first_not_of(" \n") == std::string::npos;
    // Without alsoMessage an empty message never gets a new mark. One that is already shown stays
    // until something is written.
    messageError->SetActive(isEmpty && (alsoMessage || messageError->IsActiveSelf()));
}

void TicketFormWindow::Open() {
    Window::Open();
    std::vector<std::string> types;
    // The order matters: GetTicketRequestData casts the chosen index to TicketType, so these names
    // must stand in the order of that type's values.
    for (const char* name : {"Unknown", "Purchases", "TechnicalIssues", "Gameplay", "Update", "Other"})
        types.push_back(WordsOfDesk(engine::Format("Support.TicketForm.{0}", name)));
    type->SetOptions(std::move(types));
    scrollView->SetVerticalPosition(1);
    // Has to come before ShowErrors(false), which would keep a mark left from the last time if the
    // message is empty.
    messageError->SetActive(false);
    ShowErrors(false);
    SetActiveFakeTexts(false);
}

void TicketFormWindow::SetData(const Shared<EmojiService>& emoji, const std::string& id) {
    faqId = id;
    for (const Ref<InputFieldManager>& field : {nameField, email, message}) field->SetData(emoji);
}

void TicketFormWindow::SetActiveFakeTexts(bool active) {
    for (const Ref<InputFieldManager>& field : {nameField, email, message}) field->SetActiveFakeText(active);
}

void TicketFormWindow::ClearFields() {
    for (const Ref<InputFieldManager>& field : {nameField, email, message}) field->Clear();
    // Back to the first entry, "Unknown". The id of the answer goes too, so a later letter isn't
    // tied to it unless SetData names one again.
    type->SetValueQuietly(0);
    faqId.clear();
    messageError->SetActive(false);
}

TicketData TicketFormWindow::GetTicketRequestData() const {
    return {.faqId = faqId,
            .type = TicketType(type->Value()),
            .name = nameField->Text(),
            .subject = {},
            .email = email->Text(),
            .message = message->Text()};
}

// Where the keyboard takes half the screen, the field that is written in comes into view.
void TicketFormWindow::OnFrame() {
    Ref<InputFieldManager> focused;
    for (const Ref<InputFieldManager>& field : {nameField, email, message})
        if (field->IsFocused()) focused = field;
    // The rest runs only when the focus moves, so the player can scroll freely while he stays in
    // one field.
    if (focused == focusedObject) return;
    focusedObject = focused;
    // Leaving the email field is noticed here, and this is where a wrong address gets its mark
    // without any further typing.
    ShowErrors(false);
    if (!focused || !engine::Device::HasScreenKeyboard()) return;
    RectTransform& content = *scrollView->Content();
    // How far the field's upper edge lies below the top of the content. The content then moves up
    // by that less 34: 200 gives 166, and 20 gives 0, so it never moves below its start.
    const float top =
        content.LocalRect().Top() - content.ToLocal(RectTransform::Of(&focused->Object())->WorldCorners()[1]).y;
    content.SetAnchoredPosition({content.AnchoredPosition().x, std::max(0.f, top - 34)});
}

} // namespace QuillonSDK
