#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/formats/records.h"

enum class TypeMessage;

// The plain web side of the game's server, for which nobody logs in: which app versions it wants, and which bundles
// there are.
class Server : public MonoSingleton<Server> {
public:
    void Init() override;

    int LatestVersion = 0, CriticalVersion = 0; // builds, as the last check found them

    // Calls back when the start may go on: at once, also without an answer, or when the player has seen that there is a
    // newer version. A build that may no longer be played stays at the window that says so.
    void CheckVersion(Action<> callback);

    // Calls back when a list of bundles is in place: the server's, else the one that it sent last, else the shipped
    // one. Without any the player is asked for a connection, and it starts anew.
    void GetBundleList(Action<> callback);

    // The action runs when the player has closed the window.
    void ShowLostConnectionPopup(Action<> onReconnect);

    // The answer's text, or what went wrong.
    using Answer = Action<std::string, std::string>;
    // Any method, with a body or with patience for so many seconds.
    void Request(const std::string& path, std::optional<engine::JsonValue> json, Answer callback);
    void Request(const std::string& path, Answer callback, double timeOut);
    // These tell whether there was an answer, and its text.
    void GetSpecialOffers(Action<bool, std::string> callback);
    void GetAdvertising(Action<bool, std::string> callback);
    // A line in the server's log.
    void SaveMoney(const std::string& id, const std::string& money, const std::string& code, const std::string& usd);

private:
    // An answer after the time-out goes to `late`.
    Routine Get(std::string path, Answer callback, double timeOut, Action<std::string> late);
    void ShowMessage(TypeMessage message, Action<> onClosed);
    void OnVersions(const Action<>& callback, const std::string& text);
    void OnBundleList(const Action<>& callback, const std::string& text, const std::string& error);
};
