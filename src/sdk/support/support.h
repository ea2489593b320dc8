#pragma once
#include "prelude.h"

namespace QuillonSDK {

class SupportOverlayController;
class SupportServer;
class QuillonIdService;

// Owns what the help desk needs for the whole run: who asks it, and its windows.
class SupportService : public Watched {
public:
    explicit SupportService(Ref<QuillonIdService> accountService);
    ~SupportService() override;
    // Nothing happens before the account is known.
    void InitFaq();
    void ShowFaq();
    void ShowCreateTicket();

    // Changes with the account, so ask for it at each request.
    const Shared<SupportServer>& Server() const { return server; }
    const Shared<SupportOverlayController>& Overlay() const { return overlay; } // none before it was needed

private:
    bool TryCreateOverlay();
    void CreateServer();

    const Ref<QuillonIdService> accountService;
    Shared<SupportServer> server;
    Shared<SupportOverlayController> overlay;
};

// The help desk: what its makers know already, and letters to them.
struct Support {
    static void InitFaq(); // fetches newer answers beside the game
    static void ShowFaq();
    static void ShowCreateTicket(); // straight to a new letter
    static const Shared<SupportService>& Service();
    static void OverrideService(Shared<SupportService> service);
};

} // namespace QuillonSDK
