/*
 * Leads the player from loading the answers through topics and questions to a single answer, or to
 * writing a letter. The loading state puts topics, ticket count and caching flag into the overlay
 * controller, from which the later pages read them. BaseFaqState opens the header, and Connect
 * ties a page's list to it, so search, scrolling and taps are handled in one place. A tapped
 * question first gathers its pictures, then opens as a new page with the present one as its
 * previous state.
 */
#include "sdk/overlays/support/faq_states.h"

#include "sdk/core/quillon_debug.h"
#include "sdk/overlays/framework/icons_manager.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/overlays/support/ticket_states.h"
#include "sdk/support/cache_utility.h"

namespace QuillonSDK {

// ---- Where the answers come from

void FaqLoadingScreenState::OnEnterState(SupportOverlayController& controller) {
    SupportOverlayState::OnEnterState(controller);
    Ask<Faq>(Server().Init(), [this](const ServerResponse<Faq>& response) { OnInit(response); },
             {Visit(), [this] { OnFailure(); }});
}

// Kept answers will do when their version is at least the server's: with version 5 kept, a
// modified of 5 reads the cache and 6 downloads. A cache that gives nothing, or an empty list,
// falls through to the download.
void FaqLoadingScreenState::OnInit(const ServerResponse<Faq>& response) {
    const auto [address, isKept, count] = response.data;
    // Both have to be set before a page opens: the header and Confirm read the count, LoadImages
    // reads keepsFaq.
    overlayController->TicketsCount = count;
    overlayController->keepsFaq = isKept;
    if (isKept && SupportOverlayController::FaqVersion() >= address.modified) {
        if (auto topics = CacheUtility::LoadDataFromCache<std::vector<Topic>>(SupportOverlayController::FaqFile());
            topics && !topics->empty())
            return Show(std::move(*topics));
        QuillonDebug::LogWarning(SupportConstants::LOG_TYPE, "Error: faq data is null! Try load faq.");
    }
    // Runs after OnInit has returned, so it holds its own copies of the flag and the version.
    const auto onFaq = [this, isKept = isKept,
                        version = address.modified](const ServerResponse<std::vector<Topic>>& faq) {
        if (isKept) SupportOverlayController::KeepFaq(faq.byteData, version);
        Show(faq.data);
    };
    // Without an address the request fails, and the player hears of it.
    Ask<std::vector<Topic>>(Server().LoadFaq(address.url), onFaq, {Visit(), [this] { OnFailure(); }});
}

// The topics go to the controller first, since FaqListState takes them from there.
void FaqLoadingScreenState::Show(std::vector<Topic> topics) {
    overlayController->SetTopics(std::move(topics));
    Transition(MakeShared<FaqListState>());
}

void FaqLoadingScreenState::OnFailure() { Transition(MakeShared<TicketFormState>()); }

// ---- What all pages have in common

void BaseFaqState::OnEnterState(SupportOverlayController& controller) {
    SupportOverlayState::OnEnterState(controller);
    // Later pages hold this one as their previous state, so it may be entered again. Pictures
    // under way and the window of an earlier visit must not reach into the new one.
    opening.reset();
    list = nullptr;
    OpenHeader<FaqHeaderWindow>("FaqHeader", [this](const Ref<FaqHeaderWindow>& header) {
        header->SetData(Emoji(), Title(), overlayController->TicketsCount);
        header->SearcherTextChangeEvent().Add(Visit(), [this](const std::string& text) {
            // The header can be ready before Connect has set the list; what is typed until then is
            // dropped.
            if (list) list->SearchText(text);
        });
        header->TicketsClickEvent().Add(Visit(), [this] { TransitionToListWithConfirm(); });
    });
}

void BaseFaqState::Connect(const Ref<BaseFaqListWindow>& window) {
    list = window;
    list->SetQuestions(overlayController->Questions());
    list->SearchElementSelectEvent.Add(Visit(), [this](const std::string& id) { OnQuestionSelected(id); });
    list->AskQuestionEvent().Add(Visit(), [this] { TransitionToFormWithConfirm(); });
    list->ScrollChangeStateEvent.Add(Visit(), [this](bool isMinimized) {
        CanvasWindow& canvas = *overlayController->CurrentOverlay->Canvas();
        const Ref<FaqHeaderWindow> header = canvas.GetInChildren<FaqHeaderWindow>();
        // The header has to switch first, because Height() depends on its state. The list measures
        // how far it was moved as soon as the event returns, so the rebuild must happen within
        // this handler.
        header->SwitchAnimationState(isMinimized);
        canvas.RebuildByHeader(header->Height());
    });
}

// Before the very first letter Finch says how that works.
void BaseFaqState::Confirm(Action<> goOn) {
    if (overlayController->TicketsCount > 0) return goOn();
    overlayController->CurrentOverlay->LoadWindow<TicketConfirmWindow>("TicketDialogueWindow")
        ->Done({Visit(), [this, goOn](const Ref<TicketConfirmWindow>& window) {
                    // Two quick taps may load the window twice; the second finds it open and
                    // leaves it with the first goOn.
                    if (window->IsOpen()) return;
                    window->Open();
                    window->CreateTicketClickEvent().RemoveAll(Visit());
                    window->CreateTicketClickEvent().Add(Visit(), [goOn] { goOn(); });
                }});
}

void BaseFaqState::TransitionToFormWithConfirm() {
    Confirm([this] { Transition(MakeShared<TicketFormState>(This(), FaqId())); });
}

void BaseFaqState::TransitionToListWithConfirm() {
    if (overlayController->TicketsCount > 0) return TicketsListTransition(This());
    Confirm([this] { Transition(MakeShared<TicketFormState>(This())); });
}

// ---- Opening an answer, with its pictures

void BaseFaqState::OnQuestionSelected(const std::string& questionId) {
    const Shared<Question> question = overlayController->FindQuestion(questionId);
    if (!question)
        return QuillonDebug::LogError(SupportConstants::LOG_TYPE, "The question was not found: " + questionId);
    if (question->article.empty()) return Log::Error("The question does not contain articles!");
    LoadImages(question);
}

void BaseFaqState::LoadImages(const Shared<Question>& question) {
    opening = std::make_unique<Watched>(); // forgets who waits for the pictures of an earlier tap
    images.clear();
    loadCount = 0;
    std::vector<std::string> urls;
    for (const Article& article : question->article)
        if (article.type == ArticleType::Image)
            for (const std::string& url : article.images)
                if (std::ranges::count(urls, url) == 0) urls.push_back(url);
    // One more than there are pictures. The last line gives the extra one back, so kept pictures
    // that settle inside the loop can't open the page too early, and a question without pictures
    // still opens. With two urls, one of them kept: 3, then 2 in the loop, 1 at the end, 0 when
    // the download settles.
    loadCount = urls.size() + 1;
    for (const std::string& url : urls) {
        const std::string name = CacheUtility::ConvertUrlToPath(url);
        const std::string path = name.empty() ? "" : SupportConstants::SupportImageCacheFolder() + "/" + name;
        if (const auto kept = path.empty() ? nullptr : CacheUtility::LoadTextureFromCache(path)) {
            images[url] = kept;
            OnImageSettled(question);
            continue;
        }
        if (!IsWaiting()) StartWaiting();
        const std::string keptAs = overlayController->keepsFaq ? path : "";
        FetchImage(url,
                   {opening.get(),
                    [this, url, question](int, const Shared<engine::Texture>& texture) {
                        // A failed picture settles too, otherwise the answer would not open; it is
                        // just absent from the map.
                        if (texture) images[url] = texture;
                        OnImageSettled(question);
                    }},
                   keptAs);
    }
    OnImageSettled(question);
}

// Must be called once per counted part: loadCount is unsigned, so a call too many would wrap
// round.
void BaseFaqState::OnImageSettled(const Shared<Question>& question) {
    if (--loadCount == 0) Transition(MakeShared<QuestionState>(This(), question, images));
}

// ---- The pages

static std::string HeaderText(const char* key) {
    return LocalizationManager::GetText(key, SupportConstants::SUPPORT_SHEET);
}

std::string FaqListState::Title() const { return HeaderText("Support.FAQ"); }
std::string QuestionState::Title() const { return HeaderText("Support.Category"); }

void FaqListState::OnEnterState(SupportOverlayController& controller) {
    BaseFaqState::OnEnterState(controller);
    OpenPage<FaqListWindow>("FaqList", [this](const Ref<FaqListWindow>& window) {
        Connect(window);
        window->SetTopics(overlayController->Topics());
        // These ids are those of topics; on a topic's page the same event carries those of
        // questions. An unknown id does nothing.
        window->ElementSelectEvent.Add(Visit(), [this](const std::string& id) {
            const auto& topics = overlayController->Topics();
            const auto topic = std::ranges::find(topics, id, &Topic::Id);
            if (topic != topics.end()) Transition(MakeShared<TopicState>(This(), *topic));
        });
    });
}

void TopicState::OnEnterState(SupportOverlayController& controller) {
    BaseFaqState::OnEnterState(controller);
    OpenPage<TopicWindow>("Topic", [this](const Ref<TopicWindow>& window) {
        Connect(window);
        window->SetTopic(topic);
        window->ElementSelectEvent.Add(Visit(), [this](const std::string& id) { OnQuestionSelected(id); });
    });
}

void QuestionState::OnEnterState(SupportOverlayController& controller) {
    BaseFaqState::OnEnterState(controller);
    Server().ViewQuestion(question->id)->Send();
    OpenPage<QuestionWindow>("Question", [this](const Ref<QuestionWindow>& window) {
        Connect(window);
        window->SetQuestion(Emoji(), question, shownImages);
        window->EvaluateQuestionEvent.Add(Visit(), [this](bool like) {
            (like ? Server().LikeQuestion(question->id) : Server().DislikeQuestion(question->id))->Send();
        });
        window->LinkClickEvent.Add(Visit(), [this](const std::string& id) { OnQuestionSelected(id); });
        window->OpenImageEvent.Add(Visit(), [this](const auto& sprites) { OnImageClick(sprites); });
        // FaqId gives this question's id here, so the letter is tied to the answer that was read.
        window->CreateNewTicketEvent().Add(Visit(), [this] { TransitionToFormWithConfirm(); });
    });
}

void QuestionState::OnImageClick(const std::vector<Shared<engine::Texture>>& sprites) {
    // The pictures are copied into the callback, since the window may arrive after the caller's
    // vector is gone.
    overlayController->CurrentOverlay->LoadWindow<ImageWindow>("OpenImage")
        ->Done({Visit(), [sprites](const Ref<ImageWindow>& window) {
                    window->Open();
                    window->SetSprites(sprites);
                }});
}

} // namespace QuillonSDK
