#pragma once
#include "sdk/overlays/framework/orientation_locker.h"
#include "sdk/overlays/framework/overlay_impl.h"
#include "sdk/overlays/framework/overlay_navigation.h"
#include "sdk/support/emoji_service.h"
#include "sdk/support/support_records.h"

namespace QuillonSDK {

class SupportOverlayState;
class SupportService;

// The help desk's windows, one opening at a time, and what it knows: the answers, and how many letters there are.
class SupportOverlayController : public Watched {
public:
    explicit SupportOverlayController(SupportService& service);

    void InitFaq(); // brings the copy on this device up to date, without a window
    void ShowFaq();
    void ShowCreateTicket();
    void Transition(Shared<SupportOverlayState> nextState);
    void Close();
    bool IsShown() const { return navigation.IsRunning(); }
    SupportService& Service() const { return supportService; }

    // An answer that holds something. Else the player is told, and `closed` called when he has read it.
    template <class T> bool IsResponseValid(const ServerResponse<T>& response, Action<> closed = {}) {
        if (!response.isError && !response.byteData.empty() && response.byteData != "null") return true;
        Notify(response, std::move(closed));
        return false;
    }
    // What the log says of a failure that no player sees.
    static void LogFailure(const ServerOutcome& outcome);

    // ---- Answers. In each language they are kept in a file of their own.
    void SetTopics(std::vector<Topic> topics);
    const std::vector<Topic>& Topics() const { return topics; }
    const std::vector<Shared<Question>>& Questions() const { return questions; } // of all topics
    Shared<Question> FindQuestion(const std::string& id) const;                  // or none
    static std::string FaqName();
    static std::string FaqFile();
    static int FaqVersion();
    bool keepsFaq = false; // whether the server wants answers and their pictures to stay on the device
    // Writes down what came, so that it needn't be fetched again until there is something newer.
    static void KeepFaq(const std::string& bytes, int version);

    // ---- Letters
    std::vector<Ticket> tickets;
    int TicketsCount = 0;
    std::map<std::string, std::string> unsent; // by their letters: notes that are half written, or didn't get out
    void KeepUnsent(const std::string& letter, const std::string& text);

    const Shared<EmojiService> emojiService = MakeShared<EmojiService>();
    Shared<OverlayImpl> CurrentOverlay; // none before the first opening

private:
    void OpenOverlayWithState(Shared<SupportOverlayState> initialState);
    void LoadCanvas(const Shared<SupportOverlayState>& initialState);
    void Notify(const ServerOutcome& outcome, Action<> closed);

    SupportService& supportService; // which owns this
    OrientationLocker orientationLocker;
    OverlayNavigation<SupportOverlayController> navigation{*this};
    GameWaits gameWaits;
    Shared<OverlayImpl> portraitOverlay, landscapeOverlay;
    std::vector<Topic> topics;
    std::vector<Shared<Question>> questions;
    bool isBusy = false;
};

} // namespace QuillonSDK
