/*
 * Opens and closes the help desk and holds what its pages share: the topics, a flat list of their
 * questions, the letters and unsent text. An opening goes from OpenOverlayWithState to LoadCanvas,
 * which picks a canvas by the screen's shape and then starts the navigation with the first state;
 * IsShown follows that navigation until Close stops it. Notify puts a failed request before the
 * player in a window on the current canvas. InitFaq works apart from all this: it compares the
 * server's version of the answers with the stored one, saves a newer copy, and only logs its
 * failures.
 */
#include "sdk/overlays/support/support_overlay_controller.h"

#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/overlays/support/faq_states.h"
#include "sdk/overlays/support/ticket_states.h"
#include "sdk/support/cache_utility.h"
#include "sdk/support/support.h"
#include "sdk/support/support_server.h"

namespace QuillonSDK {
namespace {

constexpr const char* DeskPart = SupportConstants::LOG_TYPE;

// Where the windows' layouts lie. One for both ways but for the canvas.
constexpr std::pair<std::string_view, const char*> SupportWindowPaths[] = {
    {"LoadingScreen", "Prefabs/Support/Window - FaqLoadingScreen"},
    {"FaqHeader", "Prefabs/Support/Header - Faq"},
    {"FaqList", "Prefabs/Support/Window - FaqList"},
    {"Topic", "Prefabs/Support/Window - Topic"},
    {"Question", "Prefabs/Support/Window - Question"},
    {"OpenImage", "Prefabs/Support/Window - OpenImage"},
    {"TiketsListHeader", "Prefabs/Support/Header - TicketsList"},
    {"TiketsList", "Prefabs/Support/Window - TicketsList"},
    {"TiketHeader", "Prefabs/Support/Header - Ticket"},
    {"Tiket", "Prefabs/Support/Window - Ticket"},
    {"TicketFormHeader", "Prefabs/Support/Header - TicketForm"},
    {"TicketFormWindow", "Prefabs/Support/Window - TicketForm"},
    {"TicketDialogueWindow", "Prefabs/Support/Window - TicketConfirm"},
    {"Notification", "Prefabs/Support/Window - Notification"},
};

template <bool isPortrait> std::string GetResourcePath(std::string_view key) {
    // The canvas is the one key whose path depends on the template argument. A key that is in
    // neither place gives an empty path.
    if (key == "Canvas") return isPortrait ? "Prefabs/Support/SupportCanvasPortrait" : "Prefabs/Support/SupportCanvas";
    for (const auto& [name, path] : SupportWindowPaths)
        if (name == key) return path;
    return {};
}

} // namespace

SupportOverlayController::SupportOverlayController(SupportService& service) : supportService(service) {}

void SupportOverlayController::ShowFaq() { OpenOverlayWithState(MakeShared<FaqLoadingScreenState>()); }
void SupportOverlayController::ShowCreateTicket() { OpenOverlayWithState(MakeShared<TicketFormState>()); }
void SupportOverlayController::Transition(Shared<SupportOverlayState> nextState) {
    navigation.Transition(std::move(nextState));
}

// A phone is held upright for this, and takes a moment.
void SupportOverlayController::OpenOverlayWithState(Shared<SupportOverlayState> initialState) {
    // The two checks cover different spans: isBusy from here until the canvas has come or failed,
    // IsShown from the start of the navigation to its stop. A request in either span is dropped,
    // not queued.
    if (isBusy || IsShown()) return;
    isBusy = true;
    gameWaits.Begin();
    // With no orientation to lock, the canvas is loaded at once. Otherwise the load waits half a
    // second, because LoadCanvas measures the screen and must see it after the turn.
    if (engine::Screen::Held() == engine::Screen::Orientation::None) return LoadCanvas(initialState);
    orientationLocker.LockePortraitMode(true);
    const Action<> load(this, [this, initialState] { LoadCanvas(initialState); });
    CoreInteractor::GetInstance()->CallLater(0.5, [load] { load(); });
}

void SupportOverlayController::LoadCanvas(const Shared<SupportOverlayState>& initialState) {
    // Judged by the measured size, not by the lock: 1080 by 1920 is portrait, 1920 by 1080
    // landscape, and a square counts as landscape.
    const bool isPortrait = engine::Screen::Width() < engine::Screen::Height();
    Shared<OverlayImpl>& overlay = isPortrait ? portraitOverlay : landscapeOverlay;
    // Each shape gets its own overlay on first use, and later openings in that shape take the same
    // one again.
    if (!overlay) overlay = MakeShared<OverlayImpl>(isPortrait ? &GetResourcePath<true> : &GetResourcePath<false>);
    CurrentOverlay = overlay;
    const auto onCanvas = [this, initialState](const Ref<CanvasWindow>& canvas) {
        isBusy = false;
        // Close also serves here, though no state has started: it releases the orientation lock
        // and ends the wait begun in OpenOverlayWithState. isBusy is cleared first, so that the
        // desk can be opened again after a failure.
        if (!canvas) return Close();
        canvas->Open();
        navigation.Start(initialState);
    };
    CurrentOverlay->LoadCanvas()->Done({this, onCanvas});
}

void SupportOverlayController::Close() {
    // The navigation may not be running, as after a canvas that failed to load; the steps below
    // are needed all the same.
    if (IsShown()) navigation.Stop();
    if (CurrentOverlay && CurrentOverlay->Canvas()) CurrentOverlay->Canvas()->Close();
    orientationLocker.LockePortraitMode(false);
    gameWaits.End();
}

void SupportOverlayController::Notify(const ServerOutcome& outcome, Action<> closed) {
    // An error on the client's side goes before the HTTP status, for the code and the text alike.
    // Both are copied out here, since the outcome is only a reference and the window is loaded
    // later.
    const int code = outcome.internalClientError ? outcome.internalClientError->code : int(outcome.httpStatusCode);
    const std::string text = outcome.internalClientError ? outcome.internalClientError->msg : outcome.errorText;
    // With no desk on the screen there is nothing to read, so the caller goes on at once.
    if (!IsShown()) return closed();
    CurrentOverlay->LoadWindow<NotificationWindow>("Notification")
        ->Done({this, [code, text, closed](const Ref<NotificationWindow>& window) {
                    window->SetData(code, text);
                    window->Open();
                    window->Ask(closed);
                }});
}

void SupportOverlayController::KeepUnsent(const std::string& letter, const std::string& text) {
    if (text.empty()) return;
    // Indexing creates the entry if there is none. Keeping "a" and then "b" for the same letter
    // leaves "a", a line break and "b".
    std::string& kept = unsent[letter];
    kept += (kept.empty() ? "" : "\n") + text;
}

// ---- Answers

void SupportOverlayController::SetTopics(std::vector<Topic> newTopics) {
    topics = std::move(newTopics);
    questions.clear();
    for (size_t i = 0; i < topics.size(); ++i) {
        // The Id is the place in the list, "0" for the first topic, so it holds only until the
        // next SetTopics.
        topics[i].Id = std::to_string(i);
        for (const Shared<Question>& question : topics[i].questions) {
            if (!question) continue;
            // The first question with an id wins. A later one stays in its topic but gets no
            // TopicTitle and can't be found by FindQuestion. Empty pointers were skipped above, as
            // the search reads the id of each entry in the list.
            if (FindQuestion(question->id)) {
                QuillonDebug::LogError(DeskPart, "A second answer is called " + question->id);
                continue;
            }
            question->TopicTitle = topics[i].title;
            questions.push_back(question);
        }
    }
}

Shared<Question> SupportOverlayController::FindQuestion(const std::string& id) const {
    const auto found = std::ranges::find(questions, id, [](const Shared<Question>& question) { return question->id; });
    return found == questions.end() ? nullptr : *found;
}

// One name serves as the key of the stored version and as the stem of the file, so the two stay
// paired by language: "en" gives FAQ_en and FAQ_en.byte.
std::string SupportOverlayController::FaqName() { return "FAQ_" + LocalizationManager::LanguageCode(); }
std::string SupportOverlayController::FaqFile() {
    return SupportConstants::SupportCacheFolder() + "/" + FaqName() + ".byte";
}
int SupportOverlayController::FaqVersion() { return engine::Preferences::GetInt(FaqName()); }

void SupportOverlayController::KeepFaq(const std::string& bytes, int version) {
    // The version is written last. If the work breaks off before that, the old number remains and
    // InitFaq fetches the answers again.
    CacheUtility::SaveDataToCache(bytes, FaqFile());
    // The new answers may come with other drawings under the same names.
    const std::string pictures = SupportConstants::SupportImageCacheFolder();
    for (const std::string& name : engine::Files::List(pictures)) engine::Files::Delete(pictures + "/" + name);
    engine::Preferences::SetInt(FaqName(), version);
    engine::Preferences::Save();
}

void SupportOverlayController::LogFailure(const ServerOutcome& outcome) {
    QuillonDebug::LogError(DeskPart, [&]() -> std::string {
        if (!outcome.internalClientError) return "No internet connection! Initialization is failed";
        return engine::Format("Error code: {0}", outcome.internalClientError->code);
    });
}

void SupportOverlayController::InitFaq() {
    // Carries the version from the first response into the handler of the second, so that KeepFaq
    // stores the number belonging to the bytes that came.
    const auto onFaq = [](int version) {
        return [version](const ServerResponse<std::vector<Topic>>& response) {
            if (response.isError) return LogFailure(response);
            KeepFaq(response.byteData, version);
        };
    };
    const auto onInit = [this, onFaq](const ServerResponse<Faq>& response) {
        if (response.isError) return LogFailure(response);
        const auto& [address, isKept, count] = response.data;
        // Only a strictly newer version is fetched: with 5 stored, 5 ends here and 6 goes on.
        // Nothing is loaded either if the server doesn't want a copy kept or names no address.
        if (!isKept || address.url.empty() || FaqVersion() >= address.modified) return;
        supportService.Server()->LoadFaq(address.url)->Send()->Done({this, onFaq(address.modified)});
    };
    supportService.Server()->Init()->Send()->Done({this, onInit});
}

} // namespace QuillonSDK
